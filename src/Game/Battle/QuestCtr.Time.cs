namespace Game;

// The payments. A chain of seconds that runs as long as the scene, also while the row is hidden.
public sealed partial class QuestCtr
{
    int rewardTime, curTime;
    bool isQuestUpdateStart;
    float from, to;
    Action<float>? moveBar;
    Action? secondOver;

    /// <summary>Shortens the interval by so many seconds. A payment under way comes sooner, but never later.</summary>
    void TimeInfoUpdate(int reduceTime)
    {
        rewardTime = r_quest.SecondsWith(reduceTime);
        curTime = isQuestUpdateStart ? Math.Min(curTime, rewardTime) : rewardTime;
    }

    void StartPaying()
    {
        if (!isQuestUpdateStart) QuestTimeUIUpdate();
    }

    void QuestTimeUIUpdate()
    {
        timeText.ShowHours(curTime);
        if (Level == 0) return;
        isQuestUpdateStart = true;
        from = bar.Fill >= 1 ? 0 : bar.Fill;
        to = Math.Max(0, (rewardTime - curTime + 1f) / rewardTime);
        Host.Tweens.Run(this, 1, moveBar ??= part => bar.Fill = from + (to - from) * part).Eased(Ease.Linear).OnDone(secondOver ??= SecondOver);
    }

    void SecondOver()
    {
        if (--curTime <= 0)
        {
            curTime = rewardTime;
            Data.AddGold(rewardGold, effect: false);
            if (Node.IsShown) coin.Bounce();
        }
        QuestTimeUIUpdate();
    }
}
