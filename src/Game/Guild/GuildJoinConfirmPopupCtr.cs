/*
 * Keeps the guild handed to Open until Confirm hides this popup and the guild's info popup and
 * passes it to Guild.Join, so Open has to come first.
 */
namespace Game;

/// <summary>Asks before the player joins a guild.</summary>
public sealed class GuildJoinConfirmPopupCtr : GuildQuestion
{
    p_guild guild = null!;

    public void Open(p_guild which)
    {
        guild = which;
        Ask(Message.GetMessage("GUILD_JOIN_TEXT", [guild.guild_name]));
    }

    protected override void Confirm(Node button)
    {
        Node.Active = false;
        Guild.Panel<GuildInfoPopupCtr>().Node.Active = false;
        Guild.Join(guild);
    }
}
