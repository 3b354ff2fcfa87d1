using System.Collections;

namespace Game;

// The player comes back after the machine slept.
public sealed partial class SceneManager
{
    /// <summary>Seconds away from which on there is an offline reward.</summary>
    internal const int LongAway = 120;

    Routine? waking;
    bool hasSlept;

    /// <summary>The server hasn't said yet how long the sleep was.</summary>
    internal bool IsWaking => waking is { IsRunning: true };

    protected override void OnResumed()
    {
        if (uiManager == null) return;
        hasSlept = true;
        if (!IsWaking) waking = Run(Wake());
        Data.serverTime.SetReset_Time(Data.serverTime.Reset_Time + Host.Clock.Slept); // the server may take a while to say how late it is
    }

    // The server counts from the last save, and one may get there before the question. The game's own clock stands still in a sleep.
    IEnumerator Wake()
    {
        (DateTime before, double since) = (Data.serverTime.Reset_Time, Host.Clock.Real);
        int answer = 0;
        while (hasSlept)
        {
            hasSlept = false;
            yield return Requests.GetOfflineTime(code => answer = code).Task;
        }
        if (answer != 1) yield break;
        Data.offline_time = Math.Max(Data.offline_time, -Data.SecondsUntil(before.AddSeconds(Host.Clock.Real - since)));
        uiManager!.Reload();
        bool isLong = Data.offline_time > LongAway;
        if (IsSaving) Events.PostNotification(isLong ? EVENT_TYPE.CLOSE_SAVING : EVENT_TYPE.REFRESH_SAVING, this);
        if (isLong) uiManager.OpenOfflinePopup();
    }
}
