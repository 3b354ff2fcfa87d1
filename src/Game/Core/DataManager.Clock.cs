using System.Collections;

namespace Game;

// The server's clock as the client keeps it. Every countdown compares with serverTime.
public sealed partial class DataManager
{
    static readonly Wait Second = Wait.RealSeconds(1);

    Routine? coTimer;
    int updateTime;

    /// <summary>Whole seconds from now on; below 0 it is over.</summary>
    public int SecondsUntil(DateTime time) => (int)Math.Clamp(Math.Round((time - serverTime.Reset_Time).TotalSeconds), int.MinValue, int.MaxValue);

    /// <summary>Starts the clock, or lets it go on a full second from now after the server has told the time.</summary>
    public void ServerTimeUpdate()
    {
        coTimer?.Stop();
        coTimer = Host.Routines.Start(CoServerTimeUpdate());
    }

    /// <summary>The player has left his account: nothing of it is counted, kept or sent any more.</summary>
    public void StopClock() => coTimer?.Stop();

    IEnumerator CoServerTimeUpdate()
    {
        Action tick = Tick;
        while (true)
        {
            yield return Second;
            Host.Log.Guard("clock", tick);
        }
    }

    void Tick()
    {
        serverTime.SetReset_Time(serverTime.Reset_Time.AddSeconds(1));
        p_info.play_time++;
        InfoDataSave();
        updateTime++;
        Scene.uiManager?.CheckDots();
        if (updateTime <= b_data_save_time.delaytime_sec) return;
        updateTime = 0;
        RefreshPlayerData();
    }
}
