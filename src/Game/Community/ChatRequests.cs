/*
 * Sends the requests to report, block or unblock another player, all by way of AboutOther, which
 * adds both players' ids. Each brings its own step for an accepted reply: a report hands it to
 * Data.ReportSetting, while the other two change the blacklist by which ChatManager.IsBlocked
 * hides messages. The caller's callback gets the result code.
 */
namespace Game;

// What a player can do about others whom he reads in the chat.
public sealed partial class DataUpdateManager
{
    /// <summary>Reports a player.</summary>
    public ServerRequest ChatUserReport(int _uid, Action<int> OnConnectionFinish) =>
        AboutOther("api/Profile/ChatUserReportEX", _uid, OnConnectionFinish, Data.ReportSetting);

    /// <summary>Hides what a player says.</summary>
    public ServerRequest ChatUserBan(int _uid, Action<int> OnConnectionFinish) =>
        AboutOther("api/Profile/ChatUserBanEX", _uid, OnConnectionFinish, reply =>
        {
            foreach (p_chat_blacklist blocked in reply.Table(row => new p_chat_blacklist(row)))
            {
                // An entry for the same player is replaced, so blocking him twice leaves him in
                // the list once.
                Data.p_chat_blacklist_list.RemoveAll(b => b.ban_user_uid == blocked.ban_user_uid);
                Data.p_chat_blacklist_list.Add(blocked);
            }
        });

    /// <summary>Shows it again.</summary>
    public ServerRequest ChatUserBanCancel(int _uid, Action<int> OnConnectionFinish) =>
        AboutOther("api/Profile/ChatUserBanCancelEX", _uid, OnConnectionFinish, _ => Data.p_chat_blacklist_list.RemoveAll(b => b.ban_user_uid == _uid));

    ServerRequest AboutOther(string path, int target_uid, Action<int> done, Action<Row> accepted) =>
        Request(path, failed: 0, done, keys: new() { player_uid, target_uid }, accepted: accepted, busy: is_commu);
}
