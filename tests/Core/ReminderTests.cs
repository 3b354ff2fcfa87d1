namespace Tests;

public sealed class ReminderTests : CoreTest, INotificationService
{
    readonly List<DateTime> waiting = [];

    void INotificationService.Schedule(string title, string text, DateTime at) => waiting.Add(at);

    void INotificationService.CancelAll() => waiting.Clear();

    /// <summary>
    /// Steps: "u" the window goes out of sight, "s" it is back, "p" the machine sleeps; "d" and "n" switch off notifications by day and by night.
    /// </summary>
    [Theory]
    [InlineData("u", 5, true, 1)]
    [InlineData("us", 5, true, 0)]
    [InlineData("up", 5, true, 1)]
    [InlineData("p", 5, true, 0)]
    [InlineData("u", -5, true, 0)]
    [InlineData("u", 5, false, 0)]
    [InlineData("nu", 5, true, 0)]
    [InlineData("du", 5, true, 1)]
    [InlineData("nu", 600, true, 1)]
    [InlineData("du", 600, true, 0)]
    public void The_special_gift_is_announced_while_nobody_sees_the_game(string steps, int minutes, bool wanted, int expected)
    {
        PushManager.Ins.Reminders = this;
        PushManager.Ins.init();
        Data.optionTimeReward = wanted;
        DateTime ready = Data.serverTime.reset_time.AddMinutes(minutes);
        Data.p_special_gift = new p_special_gift(Row.Blank) { reward_time = ready };
        foreach (char step in steps)
        {
            if (step == 'p') host.PauseAndResume();
            else if (step == 'd') Data.optionWeeklyPush = false;
            else if (step == 'n') Data.optionNightPush = false;
            else host.IsSeen = step == 's';
        }
        Assert.Equal(Enumerable.Repeat(ready, expected), waiting);
    }
}
