/*
 * Asks with the guild's name, then sends GuildLeave for the player's own member row with isFire
 * false and hands the code to Guild.Left.
 */
namespace Game;

/// <summary>Asks before the player leaves the guild.</summary>
public sealed class GuildLeaveConfirmPopupCtr : GuildQuestion
{
    public void Open() => Ask(Message.GetMessage("GUILD_LEAVE_INFO", [Data.Guild!.guild_name]));

    protected override void Confirm(Node button)
    {
        Node.Active = false;
        Requests.GuildLeave(GuildCtr.Me, isFire: false, code => Guild.Left(code, "GUILD_TEXT_LEAVE_FAIL_FOR_GUILD_MASTER"));
    }
}
