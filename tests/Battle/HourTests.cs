namespace Tests;

/// <summary>Memory is that of the whole process: nothing else runs meanwhile.</summary>
[CollectionDefinition(nameof(HourTests), DisableParallelization = true), Collection(nameof(HourTests))]
public class HourTests
{
    [Fact]
    [Trait("Length", "long")]
    public void An_hour_of_play_leaves_nothing_behind_but_progress()
    {
        using var test = PlayTest.Start(shared: true);
        using var fight = new FightClient(test);
        var hour = new LongPlay(fight);
        hour.Play(1 / 3.0, pause: 3);
        LongPlay.Load before = hour.Measure();
        hour.Play(2 / 3.0, pause: 10);
        LongPlay.Load after = hour.Measure();
        Assert.InRange(after.Nodes - before.Nodes, -50, 400); // lists keep their longest length; a node for each monster would be thousands
        Assert.InRange(after.Tasks - before.Tasks, -10, 5);
        Assert.InRange(after.Tweens - before.Tweens, -60, 30);
        Assert.InRange(after.Listeners - before.Listeners, -50, 100); // a relic that is found listens from then on
        Assert.InRange(after.Megabytes - before.Megabytes, -50, 5);

        Assert.Equal("", hour.Difference());
        Assert.True(PaceMeasures.Stage >= 150 && hour.Purchases > 500, $"stage {PaceMeasures.Stage} and {hour.Purchases} purchases");
    }

    [Fact]
    [Trait("Length", "long")]
    public void A_game_that_is_killed_loses_at_most_the_time_since_the_last_upload()
    {
        using var test = PlayTest.Start();
        System.Numerics.BigInteger kills = 0;
        var victim = new Thread(() =>
        {
            var fight = new FightClient(test); // never let go, like a process that was killed
            fight.Run(631);
            kills = Data.p_info.monster_kill;
        });
        victim.Start();
        victim.Join();
        using var again = new FightClient(test);
        Assert.InRange((int)(kills - Data.p_info.monster_kill), 0, 62);
        Assert.True(Data.p_info.monster_kill > 60, $"{Data.p_info.monster_kill} of {kills}");
    }
}
