namespace Game;

// The player comes back after the machine slept.
public sealed partial class SceneManager
{
    /// <summary>Seconds away from which on there is an offline reward.</summary>
    internal const int LongAway = 120;

    protected override void OnResumed()
    {
        if (uiManager == null) return;
        Data.serverTime.SetReset_Time(Data.serverTime.Reset_Time + Host.Clock.Slept); // the server may take a while to say how late it is
        Requests.GetOfflineTime(OnBack);
    }

    void OnBack(int code)
    {
        if (code != 1 || IsDestroyed) return;
        uiManager!.Reload();
        bool isLong = Data.offline_time > LongAway;
        if (IsSaving) Events.PostNotification(isLong ? EVENT_TYPE.CLOSE_SAVING : EVENT_TYPE.REFRESH_SAVING, this);
        if (isLong) uiManager!.OpenOfflinePopup();
    }
}
