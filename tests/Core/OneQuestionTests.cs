using System.Numerics;

namespace Tests;

/// <summary>
/// Whoever plays on a bad line: an answer hangs, and what the game asks after it passes it. What he has used up or paid comes back to him,
/// what he finds later gets lost, and his clock falls behind.
/// </summary>
public sealed class OneQuestionTests : GameTest
{
    const int Box = 710215, Explorer = 111016;
    const string Boxes = "boxes are opened, and one more is found";

    static readonly r_quest Quest = PlayTest.World.r_quest_list[0];
    static readonly r_tutorial_mission Goal = PlayTest.World.r_tutorial_mission_list[0];

    /// <summary>Whose answer hangs, what goes on meanwhile, and by how much both change which purse.</summary>
    static readonly Dictionary<string, (string Hangs, Action Ask, Action Meanwhile, int Item, BigInteger Change)> Cases = new()
    {
        [Boxes] = ("Inventory/UseInventoryItem", () => Requests.UseInventoryItem(Box, 0, Items.MemoryStone, 1000, _ => { }),
            () => Requests.SaveItem([new(Box, 1, false)]), Box, -49),
        ["a quest is raised, and the regular upload is due"] = ("Quest/QuestLevelUp",
            () => Requests.QuestLevelUp(Quest.quest_id, 0, 1, Data.GetMarkItemAmount(Items.Gold) - Quest.CostAt(0), _ => { }),
            () => Data.RefreshPlayerData(), Items.Gold, -Quest.CostAt(0)),
        ["a goal's reward is taken, and another way is bought"] = ("Mission/TutorialReward", () => Ui.Child("TopUI/TutorialInfoCtr/Complete").Clicked!(null),
            () => Requests.BuyExploreSlot(2, _ => { }), Items.Dia, Goal.reward_count - ExploreRule.WayPrice),
    };

    /// <summary>What sets the game's clock.</summary>
    static readonly Dictionary<string, Action> Timed = new()
    {
        ["a gift box"] = () => Requests.RewardGift(new(Items.Dia, 10, false), Data.r_gift_list.Find(g => g.IsFound && g.item_id == Items.Dia)!.gift_id, false, _ => { }),
        ["the special gift"] = () => Requests.SpecialRewardGift(new(Items.Dia, 10, false), Data.p_special_gift.gift_id, 0, _ => { }),
        ["an exploration"] = () => Requests.StartExplore(1, 0, Explorer, 7200, _ => { }),
    };

    public OneQuestionTests()
    {
        test.Change("p_account", ("player_level", 300), ("player_exp", 5L));
        test.Change("p_special_gift", ("reward_time", test.Now));
        test.Give("p_tutorial_mission", Goal.tutorial_mission_id, ("cur_count", Goal.target_count), ("complete", p_tutorial_mission.Reached));
        test.Give("p_unit", Explorer);
        foreach (int item in (ReadOnlySpan<int>)[Items.Gold, Items.Dia]) test.SetItem(item, 100_000);
        test.SetItem(Box, 50);
        Begin();
    }

    public static TheoryData<string> Names => [.. Cases.Keys];

    public static TheoryData<string> TimedNames => [.. Timed.Keys];

    /// <summary>Plays a case. The result lets the answer arrive at last.</summary>
    Action Play(string name)
    {
        TaskCompletionSource? hanging = null;
        game.Way = (path, back) => hanging == null && back && path == $"api/{Cases[name].Hangs}EX" ? (hanging = new()).Task : null;
        Cases[name].Ask();
        game.Run(1);
        Cases[name].Meanwhile();
        game.Run(15);
        return () =>
        {
            hanging!.SetResult();
            game.Run(5);
        };
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void Nothing_passes_an_answer_that_hangs(string name)
    {
        int item = Cases[name].Item;
        BigInteger left = test.Client.Balance(item) + Cases[name].Change;
        Action arrive = Play(name);
        Assert.Equal(left, test.Client.Balance(item)); // he may quit now
        arrive();
        Assert.Equal(left, Data.GetMarkItemAmount(item));
    }

    /// <summary>Game and server disagree about the boxes from then on, and a save with fewer of them than the server knows is refused as a whole.</summary>
    [Fact]
    public void He_gets_all_that_the_night_after_it_has_brought()
    {
        Play(Boxes)();
        BigInteger before = Finds();
        game.Sleep(TimeSpan.FromHours(9));
        game.Run(10);
        Assert.NotEqual(before, Finds());

        BigInteger Finds() => PlayTest.World.r_offline_reward_list.Aggregate(BigInteger.Zero, (sum, find) => sum + test.Client.Balance(find.reward_id));
    }

    /// <summary>He is sent back to the start, or goes there, and begins anew. What hangs is asked for again before.</summary>
    [Theory]
    [InlineData(1, 12)]
    [InlineData(3, 75)]
    public void Whoever_logs_in_behind_an_answer_that_hangs_gets_in(int lost, double seconds)
    {
        Hang(lost);
        Requests.MoveStart();
        int? code = null;
        Requests.Login("first", LoginDataManager.Password, login_server: 1, answer => code = answer);
        game.Run(seconds);
        Assert.Equal(1, code);
    }

    [Fact]
    public void What_waits_behind_an_answer_that_never_comes_can_be_given_up()
    {
        Hang(int.MaxValue);
        Ui.SaveInfoOpen();
        game.Run(0.5);
        game.Touch(Ui.Child("TavinInfo/Level/LevelUp/LevelUpButton_1"), 60);
        Assert.True(IsCovered());
        game.Host.Input.Add(new(InputKind.Back));
        game.Run(0.3);
        Assert.False(IsCovered());

        static bool IsCovered() => Scene.Child("ClickPrevention").IsShown;
    }

    void Hang(int times)
    {
        game.Way = (path, back) => back && path == "api/Common/AdsLoadFailEX" && times-- > 0 ? new TaskCompletionSource().Task : null;
        Requests.AdsLoadFail("");
        game.Run(0.5);
    }

    /// <summary>The server repeats an answer that got lost, with the time at which it was first given.</summary>
    [Theory]
    [MemberData(nameof(TimedNames))]
    public void Whoever_had_no_line_for_a_while_is_not_paid_for_it_as_for_a_sleep(string name)
    {
        game.LosesAnswers = true;
        Timed[name]();
        game.Run(0.5);
        (game.LosesAnswers, game.Offline) = (false, true);
        game.Run(300);
        game.Offline = false;
        game.Run(10);
        Assert.InRange(Data.SecondsUntil(test.Now), -5, 5);
        game.Sleep(TimeSpan.FromSeconds(15));
        game.Run(3);
        Assert.Empty(Scene.popup_top.All<PF_OfflinePopupCtr>());
    }

    /// <summary>He taps without a pause on a far server. His hero fights on meanwhile, and what he finds is saved.</summary>
    [Fact]
    public void Steady_taps_hold_up_neither_the_fight_nor_a_find()
    {
        var line = new SlowWay(game, seed: 1, longest: 1);
        double start = game.Host.Clock.Real, known = 0, saved = 0;
        bool taps = true;
        Tap();
        line.Run(1);
        Requests.GetStageHp(() => known = game.Host.Clock.Real - start);
        Requests.SaveItem([new(Box, 1, false)], _ => saved = game.Host.Clock.Real - start);
        line.Run(20);
        taps = false;
        line.Settle();
        Assert.InRange(known, 1, 5);
        Assert.InRange(saved, 1, 15);

        void Tap() => Requests.Ask(new("api/Profile/SetIntroEX") { Covers = true, Keys = () => new() { Data.player_uid, { "", "intro" } }, Done = _ => { if (taps) Tap(); } });
    }
}
