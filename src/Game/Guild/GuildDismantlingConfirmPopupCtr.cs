/*
 * Asks for confirmation by the guild's name, so Open needs a guild, then hides itself and leaves
 * the answer to Guild.Left, which closes the screen or gives the refusal.
 */
namespace Game;

/// <summary>Asks before the master dissolves the guild.</summary>
public sealed class GuildDismantlingConfirmPopupCtr : GuildQuestion
{
    public void Open() => Ask(Message.GetMessage("GUILD_DISMANTLING_INFO", [Data.Guild!.guild_name]));

    protected override void Confirm(Node button)
    {
        Node.Active = false;
        Requests.GuildDismantling(Data.Guild!.guild_uid, code => Guild.Left(code, "GUILD_TEXT_DISMANTLING_FAIL_RAMAIN_MEMBER"));
    }
}
