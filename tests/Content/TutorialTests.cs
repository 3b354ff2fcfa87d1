/*
 * Tests the tutorial goals from three sides: the table itself, the server that counts and pays,
 * and the line on the screen. The table tests rely on TutorialInfoCtr.QuestType, which turns a
 * goal's id into the kind of thing that the game counts. The server tests send reports and claims
 * through test.Client, and the screen tests run a client and look at the TutorialInfoCtr node. The
 * last test plays the whole line with a SimplePlayer and needs by far the longest time.
 */
using System.Numerics;
using static Model.State;

namespace Tests;

/// <summary>The goals over the fight.</summary>
public class TutorialTests
{
    const string Count = "api/Mission/TutorialMissionCountEX", Reward = "api/Mission/TutorialRewardEX";

    [Fact]
    public void Every_goal_fits_its_line()
    {
        using var test = PlayTest.Start();
        using var game = new GameClient(test);
        Node line = Scene.uiManager!.Child("TopUI/TutorialInfoCtr");
        line.Child("Complete").Active = true;
        List<string> faults = [];
        foreach (string language in (ReadOnlySpan<string>)["KR", "JP"])
        {
            game.Host.Preferences.Set("Translation", language);
            foreach (r_tutorial_mission goal in Data.r_tutorial_mission_list)
                foreach (string face in (ReadOnlySpan<string>)["Progress/LabelName", "Complete/LabelName"])
                {
                    var label = line.Child<Label>(face);
                    label.Text = Message.GetMessage(goal.name_tk);
                    // Letters smaller than 19.2, four fifths of 24, count as a fault. The faults
                    // are collected, so one run names every goal that is too long, in both
                    // languages.
                    if (label.LetterSize < 0.8f * 24) faults.Add($"{goal.tutorial_mission_id} {label.LetterSize:0.0} {label.Text}");
                }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>The table says what a goal asks for, and the game knows by its id what it counts.</summary>
    [Fact]
    public void Goals_of_a_kind_ask_for_the_same()
    {
        var japanese = Row.Parse(PlayTest.World.Document).Rows("r_translation").ToDictionary(row => row.Text("keyword"), row => row.Text("jp"));
        // Pairs each kind with its wording in both languages and drops repeated pairs. If kinds
        // and wordings belong together one to one, neither can occur twice in what is left.
        var asked = PlayTest.World.r_tutorial_mission_list
            .Select(goal => (Kind: TutorialInfoCtr.QuestType(goal.tutorial_mission_id), Words: Asked(goal.name_tk) + Asked(japanese[goal.name_tk]))).Distinct().ToList();
        // A kind that occurs twice has goals with different wordings. A wording that occurs twice
        // is used for two kinds, so the player would read the same request for different things.
        Assert.Distinct(asked.Select(goal => goal.Kind));
        Assert.Distinct(asked.Select(goal => goal.Words));

        // Keeps what stands before the first comma and drops the digits, so goals that differ only
        // in their number look alike: "Win 20, then rest" becomes "Win ".
        static string Asked(string name) => string.Concat(name.TakeWhile(c => c is not (',' or '、')).Where(c => !char.IsDigit(c)));
    }

    /// <summary>Whoever spends his dia on companions would otherwise stand before such a goal for hours.</summary>
    [Fact]
    public void The_goal_before_pays_for_a_relic()
    {
        var goals = PlayTest.World.r_tutorial_mission_list;
        // Zipping the list with itself shifted by one puts each goal beside the one before it. The
        // earlier one must pay in dia, and at least the price of a relic.
        foreach (var (paying, _) in goals.Zip(goals.Skip(1)).Where(pair => TutorialInfoCtr.QuestType(pair.Second.tutorial_mission_id) == TUTORIAL.TREASURE_GET))
            Assert.True(paying.reward == Items.Dia && paying.reward_count >= r_treasure.Price, $"{paying.tutorial_mission_id}");
    }

    /// <summary>No goal leads to the golems, so whoever only follows the line has no other soul stones and essence.</summary>
    [Fact]
    public void The_goals_pay_for_the_enhances_that_they_ask_for()
    {
        ReferenceData world = PlayTest.World;
        BigInteger stones = 0, essence = 0;
        // Both levels carry over from goal to goal, so a goal of +10 after one of +5 costs only
        // the five steps between them.
        int enhance = 0, evolution = 0;
        foreach (r_tutorial_mission goal in world.r_tutorial_mission_list)
        {
            for (; TutorialInfoCtr.QuestType(goal.tutorial_mission_id) == TUTORIAL.TAVIN_ENHANCE && enhance < goal.target_count; enhance++)
            {
                // A due evolution is paid before the next enhance. The level goes up only after
                // both of its costs have been taken.
                if (HeroGrowth.IsEvolutionDue(enhance, evolution))
                {
                    stones -= world.r_tavin_enhance.EvolutionCostAt(evolution);
                    essence -= world.r_tavin_evolution.CostAt(evolution++);
                }
                stones -= world.r_tavin_enhance.CostAt(enhance);
                // Checked after each step, since a later reward could hide a shortage in the
                // middle. The loop hasn't counted this step yet, hence the + 1.
                Assert.True(stones >= 0 && essence >= 0, $"{goal.tutorial_mission_id}: {stones} soul stones and {essence} essence after +{enhance + 1}");
            }
            // The reward is added after the costs, so no goal can be paid for with its own reward.
            if (goal.reward == Items.SoulStone) stones += goal.reward_count;
            if (goal.reward == Items.Essence) essence += goal.reward_count;
        }
    }

    /// <summary>Reports overtake each other, and claims come twice.</summary>
    [Fact]
    public void A_goal_only_gets_further_and_pays_once()
    {
        using var test = PlayTest.Start();
        var goals = PlayTest.World.r_tutorial_mission_list;
        int first = goals[0].tutorial_mission_id, target = goals[0].target_count;
        var dia = test.Client.Balance(Items.Dia);
        // Nothing has been reported yet, so the claim is refused and the goal stays open.
        Assert.Equal((0, 0), Claim(first));
        Report(first, target, 1);
        // An older report that arrives late. It must take back neither the count nor the
        // completion.
        Report(first, target - 1, 0);
        Report(first + 1, 99, 1); // its turn hasn't come
        Assert.Equal((1, 2), Claim(first));
        // The second claim pays nothing, but still answers that the goal has been taken.
        Assert.Equal((0, 2), Claim(first));
        Report(first, 1, 0);
        // The first goal keeps its full count in spite of the late reports, and the second stands
        // at zero, so the early report of 99 has left no trace.
        Assert.Equal([(target, 2), (0, 0)], test.Data.Rows("p_tutorial_mission", ("player_uid", test.Client.Uid)).Take(2).Select(row => (row.Int("cur_count"), row.Int("complete"))));
        Assert.Equal(dia + goals[0].reward_count, test.Client.Balance(Items.Dia));

        void Report(int id, int count, int complete) => test.Client.Play(Count, ("tutorial_mission_id", id), ("cur_count", count), ("complete", complete));

        (int, int) Claim(int id)
        {
            // The amount is far too high on purpose. The balance checked above may grow only by
            // the reward in the table.
            var reply = test.Client.Play(Reward, ("tutorial_mission_id", id), ("reward_id", Items.Dia), ("reward_amount", "999999"), ("log_reward_amount", ""));
            return (reply.Int("rt_type"), reply.Rows("p_tutorial_mission").Single().Int("complete"));
        }
    }

    [Fact]
    public void A_goal_that_an_update_has_shortened_can_be_taken()
    {
        using var test = PlayTest.Start();
        r_tutorial_mission goal = PlayTest.World.r_tutorial_mission_list[0];
        test.Change("p_account", ("nickname", "Tavin"));
        // The count lies beyond the target but the goal isn't marked complete, as when the target
        // was higher at the time of counting.
        test.Give("p_tutorial_mission", goal.tutorial_mission_id, ("cur_count", goal.target_count + 20));
        using var game = new GameClient(test);
        Script.Play(game.Host, "wait 1\nclick TutorialInfoCtr/Complete\nwait 1");
        Assert.Equal(p_tutorial_mission.Taken, test.Data.Find("p_tutorial_mission", test.Client.Uid, goal.tutorial_mission_id)!.Int("complete"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_goal_gives_way_to_a_boss_until_it_is_reached_or_the_player_moves_away(bool moves)
    {
        using var test = PlayTest.Start();
        test.Give("p_tutorial_mission", PlayTest.World.r_tutorial_mission_list[0].tutorial_mission_id, ("complete", p_tutorial_mission.Taken));
        test.Change("p_stage", ("cur_stage", 5));
        using var fight = new FightClient(test);
        Node line = Scene.uiManager!.Child("TopUI/TutorialInfoCtr");
        bool facesBoss = false;
        // The last of the two events decides: a boss that appears sets the flag, and any death
        // clears it.
        Events.AddListener((type, _, _) => facesBoss = type == EVENT_TYPE.BOSS_APPEAR, EVENT_TYPE.BOSS_APPEAR, EVENT_TYPE.UNIT_DEAD);
        while (!facesBoss) fight.Run(0.1);
        fight.Run(1);
        Assert.Equal(0, line.Alpha);
        // The two ways to get the line back: the player leaves the boss by moving, or a level of 3
        // is announced that reaches the goal.
        if (moves) Requests.SaveMoveStage(Data.r_stage_list[0], _ => Data.StageMove());
        else Events.PostNotification(EVENT_TYPE.TUTORIAL_CHECK, null, TUTORIAL.QUEST_LEVEL_UP, 3);
        fight.Run(0.6);
        // The flag must still be set. Otherwise a death might have brought the line back, and the
        // test would prove nothing.
        Assert.Equal((true, 1), (facesBoss, line.Alpha));
    }

    /// <summary>A new account, the real server and every button on the way: each goal can be reached soon after the one before, and pays.</summary>
    [Fact]
    [Trait("Length", "long")]
    public void The_line_leads_a_new_player_through_all_eighty_goals()
    {
        const double longest = 8;
        using var fight = new FightClient();
        var player = new SimplePlayer(fight);
        double looked = 0;
        while (SimplePlayer.Goal is { } goal)
        {
            // The limit is measured anew for each goal, in hours of the game's clock.
            double end = fight.Game.Host.Clock.Real + longest * 3600;
            // The pauses start at 3 seconds and grow by a fifth up to a minute: 3, 3.6, 4.32 and
            // so on. Short goals are played closely, and long ones don't need countless steps.
            for (double pause = 3; SimplePlayer.Goal == goal; pause = Math.Min(60, pause * 1.2))
            {
                player.Play(pause, pause);
                // About once an hour on the game's clock the player does what he does on arriving,
                // also in the middle of a goal.
                if (fight.Game.Host.Clock.Real > looked + 3600)
                {
                    player.Arrive(fight);
                    looked = fight.Game.Host.Clock.Real;
                }
                Assert.True(fight.Game.Host.Clock.Real < end, $"{goal.tutorial_mission_id} takes more than {longest} hours");
            }
        }
        // With no goal left, neither face of the line may stay on the screen.
        Assert.DoesNotContain(Scene.uiManager!.Child("TopUI/TutorialInfoCtr").Children, face => face.Active);
        Assert.Equal("", new LongPlay(fight).Difference());
    }
}
