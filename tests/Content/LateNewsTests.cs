using static Model.State;

namespace Tests;

/// <summary>What the server knows already reaches the game a moment later. Until then it offers what is gone, or forgets what has come.</summary>
public sealed class LateNewsTests : GameTest
{
    const int Step = 3;

    /// <summary>He looks at his missions at five in the morning. How far the new ones are takes its time.</summary>
    [Fact]
    public void Yesterdays_reward_goes_with_the_day()
    {
        test.Now = new(2026, 5, 16, 4, 59, 50);
        Begin();
        Data.mission_count.CountMonsterKill(200);
        Ui.OpenScreen("Mission");
        game.Run(1);
        Assert.True(IsOffered());
        var arrival = new TaskCompletionSource();
        game.Way = (path, _) => path == "api/Mission/MissionDataLoadEX" && game.Sent.Contains("api/User/UserDayResetEX") ? arrival.Task : null;
        game.Run(10);
        Assert.False(IsOffered());
        arrival.SetResult();

        static bool IsOffered() => Ui.Child("Mission").All<Button>().Any(button => button.Node is { Name: "RewardGetButton", IsShown: true });
    }

    /// <summary>He has won, and the server hears of it while he is asked about the same step again.</summary>
    [Theory]
    [InlineData("CurExpedition/ButtonJoin", "ExpeditionJoin")]
    [InlineData("BeforeExpedition/ButtonSweep", "ExpeditionSweep")]
    public void Nobody_is_asked_about_a_step_that_he_has_left(string button, string question)
    {
        test.Change("p_expedition", ("expedition_id", Step));
        test.SetItem(Items.ExpeditionTicket, 9);
        Begin();
        Requests.JoinExpedition(Step, Items.ExpeditionTicket, 8, _ => { });
        game.Run(1);
        game.Offline = true;
        Requests.ExpeditionResult(Step, new(Items.Plank, 10), 1, _ => { });
        Ui.OpenScreen("Expedition");
        game.Run(0.5);
        Tap(Ui.Child("Expedition/" + button), 0.5);
        Node asked = Ui.Child("Expedition/Popup/" + question);
        Assert.True(asked.IsShown);
        game.Offline = false;
        game.Run(12);
        Assert.Equal(Step + 1, Data.p_expedition.Expedition_Id);
        Assert.False(asked.IsShown);
    }

    /// <summary>On a far server he has done what a goal asks for before the last one is paid.</summary>
    [Theory]
    [InlineData(22)]
    [InlineData(39)]
    public void Each_goal_is_paid_however_late_the_answers_come(int seed)
    {
        test.Change("p_tavin", ("tavin_level", 20)); // the fifth goal is reached already
        Begin();
        var line = new SlowWay(game, seed, longest: 4);
        Node reward = Ui.Child("TopUI/TutorialInfoCtr/Complete");
        foreach ((TUTORIAL deed, int times) in (ReadOnlySpan<(TUTORIAL, int)>)
            [(TUTORIAL.MONSTER_KILL, 5), (TUTORIAL.QUEST_LEVEL_UP, 3), (TUTORIAL.ATTACK_ANIMA_SUMMON, 1), (TUTORIAL.ATTACK_ANIMA_ENHANCE, 1)])
        {
            for (int i = 0; i < 100 && !Ui.Panel<TutorialInfoCtr>()!.QuestTypeCompare(deed); i++) TakeReward();
            for (int i = 0; i < times; i++)
            {
                Events.PostNotification(EVENT_TYPE.TUTORIAL_CHECK, null, deed, 1);
                TakeReward();
            }
        }
        for (int i = 0; i < 200; i++) TakeReward();
        line.Settle();
        Assert.Equal(5, Data.p_tutorial_mission_list.Count(goal => goal.Complete == p_tutorial_mission.Taken));

        void TakeReward()
        {
            line.Run(0.1);
            if (reward is { IsShown: true, Touchable: true }) reward.Clicked!(reward);
        }
    }
}
