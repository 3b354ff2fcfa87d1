using System.Collections;

namespace Game;

// The gate before every request: it waits until the server can be reached, and sends a player away whom it doesn't serve.
public sealed partial class DataUpdateManager
{
    const double CheckTimeout = 5, CheckPause = 2.5;

    static readonly Wait BetweenChecks = Wait.RealSeconds(CheckPause);

    /// <summary>Of all requests that wait for the server, this one tells the player. If each did, he could never go on meanwhile.</summary>
    Return_status? teller;

    /// <summary>Waits until the server answers. For the start scene.</summary>
    public IEnumerator GetNetworkState(bool onlySeverCheck) => GetNetworkState(new Return_status(), onlySeverCheck);

    /// <summary>
    /// Waits until the server answers and puts into the state whether it serves this player: 1, or the reason why it doesn't. The player
    /// is back in the start scene then.
    /// </summary>
    /// <param name="onlySeverCheck">Asks for nobody: it is enough that the server answers.</param>
    /// <param name="quiet">A refusal leaves a player alone who is in the start scene already.</param>
    public IEnumerator GetNetworkState(Return_status state, bool onlySeverCheck, bool quiet = false)
    {
        state.rt_type = -2;
        SceneManager scene = Scene;
        double patience = 2;
        Node? popup = null;
        try
        {
            while (true)
            {
                var letter = new Letter("api/Common/verifyNetworkStateEX", CheckKeys(onlySeverCheck), changes: false);
                WebRequest web = letter.Send(CheckTimeout);
                yield return web;
                if (onlySeverCheck ? web.Error == null : ReadState(letter.Open(web), state))
                {
                    if (IsAway) ChatManager.Ins.Reconnect(); // its line is as dead, or waits longer
                    (Data.isConnectNetwork, IsAway) = (true, false);
                    if (popup is { IsDestroyed: false }) popup.Destroy();
                    if (onlySeverCheck) state.rt_type = 1;
                    break;
                }
                IsAway = true;
                foreach (ServerRequest request in UnderWay) request.Eager = null; // a tap isn't kept until the server is back
                patience -= CheckPause;
                if (!Data.IsRefusal(web) && !Data.IsProfileClosed && patience < 0 && popup is null or { IsDestroyed: true } && (teller ?? state) == state)
                {
                    teller = state;
                    popup = PopupManager.Ins.PopupCommonMsg(Message.GetMessage("UI_CONNECTION_LOST"), _ => patience = 5);
                    if (popup != null) Data.isConnectNetwork = false;
                }
                yield return BetweenChecks;
            }
        }
        finally
        {
            if (teller == state) teller = null;
        }
        bool disturbs = !scene.IsDestroyed && !(quiet && Host.Stage.SceneName == SceneManager.S_START_SCENE);
        if (state.rt_type is not (1 or -2) && disturbs) BackToStart(state.rt_type);
    }

    static Fields CheckKeys(bool onlySeverCheck) => new()
    {
        { onlySeverCheck ? 0 : player_uid, "pi" },
        { onlySeverCheck ? "" : LoginDataManager.Ins.deviceID, "pw" },
        { Define.Ins.store_type == STORE_TYPE.EDITOR ? "" : Define.Ins.StoreName, "store_type" },
    };

    static bool ReadState(Row? reply, Return_status state)
    {
        if (reply == null) return false;
        try
        {
            foreach (Row row in reply.Rows("server_state")) state.rt_type = row.Int("rt");
            foreach (Row row in reply.Rows("b_data_save_time")) Data.b_data_save_time.SetTime(row.Int("delaytime_sec"));
            Data.FollowClock(reply);
            return true;
        }
        catch (InvalidDataException e)
        {
            Host.Log.Error("the server's state", e);
            return false;
        }
    }

    void BackToStart(int reason)
    {
        SceneManager.serviceState = reason;
        AdsManager.Ins.EndLoadingEffect();
        Events.PostNotification(EVENT_TYPE.BACK_TO_START, this);
        MoveStart();
    }
}
