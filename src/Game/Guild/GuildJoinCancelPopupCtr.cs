/*
 * Keeps the request given to Open until the player confirms, then hides itself and sends the
 * cancellation; the answer goes to Renew of the waiting list's panel.
 */
namespace Game;

/// <summary>Asks before a request is taken back.</summary>
public sealed class GuildJoinCancelPopupCtr : GuildQuestion
{
    p_guild_request request = null!;

    public void Open(p_guild guild, p_guild_request which)
    {
        request = which;
        Ask(Message.GetMessage("GUILD_JOIN_REQUEST_CANCEL_PANEL_TEXT", [guild.guild_name]));
    }

    protected override void Confirm(Node button)
    {
        Node.Active = false;
        Requests.GuildRequestCancel(request.request_id, Guild.Panel<WaitToJoinGuildListPanelCtr>().Renew);
    }
}
