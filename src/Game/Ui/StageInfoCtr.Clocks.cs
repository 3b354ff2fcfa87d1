/*
 * Counts down the time of a boss, a dungeon or an expedition in routines, one pass a second, and
 * shows it on labels and bars. StartBossTime begins the boss's clock at once; the other two begin
 * when the curtain has opened on their land. A clock that runs out posts an event, one that is
 * stopped posts none.
 */
using System.Collections;
using SkiaSharp;

namespace Game;

// The three clocks of the fight: a boss's, the dungeon's and the expedition's.
public sealed partial class StageInfoCtr
{
    const int LastSeconds = 5;

    static readonly Wait wait = Wait.Seconds(1);
    static readonly SKColor Calm = new(42, 24, 56), Late = new(212, 44, 44);

    Label bossTimeText = null!, dungeonTime = null!, expeditionTime = null!;
    Sprite bossTimeBar = null!, expeditionBar = null!;
    Routine? cBossTime, c, cExpedition;
    /// <summary>
    /// Seconds left, for dungeon and expedition alike: the join event sets it for a dungeon,
    /// ExpeditionTimeUpdate for an expedition.
    /// </summary>
    int battleTime;

    void FindClocks()
    {
        bossTimeText = bossTime.Child<Label>("Label");
        bossTimeBar = bossTime.Child<Sprite>("ForeSprite");
        dungeonTime = Child<Label>("Dungeon/Time/Label");
        expeditionTime = Child<Label>("Expedition/Time/Label");
        expeditionBar = Child<Sprite>("Expedition/Time/ForeSprite");
    }

    void StartBossTime(int seconds)
    {
        // A countdown left running would write to the same label and post a second
        // BOSS_KILL_CHANGE.
        StopBossTime();
        ShowBoss(true);
        cBossTime = Run(BossTimeUpdate(seconds));
    }

    void StopBossTime()
    {
        cBossTime?.Stop();
        ShowBoss(false);
    }

    // Whatever fight begins, the clock of the one before says nothing any more.
    void StopClocks()
    {
        StopBossTime();
        c?.Stop();
        cExpedition?.Stop();
    }

    /// <summary>The boss wins when his time is over: the player stays on the stage from then on.</summary>
    IEnumerator BossTimeUpdate(int seconds)
    {
        // Runs down to -1, so zero stays for two passes: 30 seconds take 32. Without a connection
        // the inner loop waits on and left stands still.
        for (int left = seconds; left >= -1; left--)
        {
            bossTimeText.ShowMinutes(Math.Max(0, left));
            Show(bossTimeBar, left, seconds);
            do yield return wait;
            while (!Data.isConnectNetwork); // no hit counts then
        }
        Data.StageBossKillChage(0);
        ShowCard("", Message.GetMessage("BOSS_TIME_OVER"), Message.GetMessage("BOSS_TIME_OVER_HINT", [$"{Math.Max(1, percentLeft)}"]), LongCard);
        Events.PostNotification(EVENT_TYPE.BOSS_KILL_CHANGE, this);
    }

    static void Show(Sprite bar, int left, int all)
    {
        // Guards against dividing by zero, and takes -1 left as empty. 15 of 30 fills half; the
        // full bar is set at once instead of creeping up.
        float part = all > 0 ? Math.Max(0, (float)left / all) : 0;
        if (left == all) bar.Fill = part;
        else bar.FillSmoothly(part);
    }

    IEnumerator DungeonTimeUpdate()
    {
        for (; battleTime >= 0; battleTime--)
        {
            ShowBattleTime(dungeonTime);
            yield return wait;
        }
        Events.PostNotification(EVENT_TYPE.GOLEMDUNGEON_BATTLE_END, this);
    }

    IEnumerator ExpeditionTimeUpdate(int seconds)
    {
        for (battleTime = seconds; battleTime >= 0; battleTime--)
        {
            ShowBattleTime(expeditionTime);
            Show(expeditionBar, battleTime, seconds);
            yield return wait;
        }
        Events.PostNotification(EVENT_TYPE.EXPEDITION_TIMEOVER, this);
    }

    // The last seconds call for one more blow.
    void ShowBattleTime(Label label)
    {
        label.SetText($"{battleTime / 60:D2} : {battleTime % 60:D2}");
        // Six passes are late, 5 down to 0, and the last sounds lower.
        bool isLate = battleTime <= LastSeconds;
        label.Colour = isLate ? Late : Calm;
        if (!isLate) return;
        label.Node.Bounce(0.25f, 0.3);
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_CLICK_BTN, battleTime == 0 ? 0.7f : 1.4f);
    }
}
