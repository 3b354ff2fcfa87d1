/*
 * Buys levels by sending finger input to the buttons of the main scene, then compares what the
 * game holds in Data with the rows its server has stored. The constructor lets the fight run for
 * three seconds and then adds up in paid what the game reports as spent. Two further tests leave
 * the screen aside: one sends the server requests it must refuse, the other checks the arithmetic
 * of the prices.
 */
using System.Numerics;

namespace Tests;

/// <summary>Levels of quests and of the hero, bought with the finger at a real server.</summary>
public sealed class BuyingTests : IDisposable
{
    readonly FightClient fight = new();
    BigInteger paid;

    public BuyingTests()
    {
        fight.Run(3);
        // The value is unboxed, so the event must carry exactly a BigInteger; another number type
        // would throw here.
        Events.AddListener(EVENT_TYPE.CONSUM_GOLD_EFFECT, (_, _, values) => paid += (BigInteger)values[0]!);
    }

    public void Dispose() => fight.Dispose();

    static BigInteger Gold => Data.GetMarkItemAmount(Items.Gold);
    static r_quest Quest => Data.r_quest_list[0];

    /// <summary>
    /// A quest that was never bought has no entry in the game and no row at the server; both sides
    /// then count as level 0.
    /// </summary>
    static int QuestLevel => Data.p_quest_list.TryGetValue(Quest.quest_id, out p_quest? quest) ? quest.quest_level : 0;
    int ServerLevel => fight.Test.Data.Find("p_quest", fight.Test.Client.Uid, Quest.quest_id)?.Int("quest_level") ?? 0;
    int ServerHero => fight.Test.Data.Find("p_tavin", fight.Test.Client.Uid)!.Int("tavin_level");

    /// <summary>Taps a button faster than the server answers.</summary>
    void Tap(string button, int times = 1)
    {
        Node target = Host.Current.Stage.Root.Child("MainScene/SceneManager/UI/" + button);
        // The middle of the button in its own coordinates, carried by its World matrix to where
        // the finger has to land.
        var at = Vector2.Transform(target.Corner + target.Size / 2, target.World);
        for (int i = 0; i < times; i++)
        {
            // A tap takes 4/60 s, so 40 of them last under 3 s. Time passes through Game.Run,
            // without the checks of fight.Run.
            Host.Current.Input.Add(new(InputKind.Down, at));
            fight.Game.Run(3 / 60.0);
            Host.Current.Input.Add(new(InputKind.Up, at));
            fight.Game.Run(1 / 60.0);
        }
        fight.Game.Run(0.3); // a panel that it opened is in its place then
    }

    [Fact]
    public void Every_tap_buys_one_level_until_the_gold_is_spent()
    {
        Data.AddGold(1_000_000);
        Tap("BottomUI/Button/ButtonQuest");
        Tap("Quest/Quest/ScrollView/Table/PF_Quest/ButtonLevelUp", 40);
        fight.Run(1);
        Assert.Equal((40, 40), (QuestLevel, ServerLevel));
        // Forty levels from 0 cost CostAt(0) to CostAt(39); paid must be that sum exactly, so no
        // tap is charged twice or at a stale price.
        Assert.Equal(Enumerable.Range(0, 40).Aggregate(BigInteger.Zero, (sum, level) => sum + Quest.CostAt(level)), paid);

        Tap("BottomUI/Button/ButtonTavin");
        Tap("TavinInfo/Level/LevelUp/LevelUpButton_10", 20);
        fight.Run(1);
        Assert.Equal((81, 81), (Data.p_tavin.Tavin_Level, ServerHero));
        // The gold ends the buying before the 20 taps do: it may not fall below zero, and what is
        // left is at most 13 times cost_gold.
        Assert.InRange(Gold, 0, Data.r_tavin_level_cost.cost_gold * 13);
        Assert.Equal(0, fight.Game.Host.Log.Errors);
    }

    [Fact]
    public void A_lost_answer_costs_neither_gold_nor_the_level_nor_the_button()
    {
        Data.AddGold(10_000);
        BigInteger before = Gold;
        Tap("BottomUI/Button/ButtonQuest");
        fight.Game.LosesAnswers = true;
        Tap("Quest/Quest/ScrollView/Table/PF_Quest/ButtonLevelUp");
        // The server has booked the level, but the game doesn't know it yet.
        Assert.Equal((0, 1), (QuestLevel, ServerLevel));
        Data.AddGold(500);

        // The game asks again until it knows; what it has earned meanwhile stays.
        fight.Game.LosesAnswers = false;
        fight.Run(1);
        Assert.Equal((1, 1, Quest.CostAt(0)), (QuestLevel, ServerLevel, paid));
        // Not an equality, because the fight goes on earning gold while the game asks again.
        Assert.True(Gold >= before + 500 - paid);
        Tap("Quest/Quest/ScrollView/Table/PF_Quest/ButtonLevelUp");
        Assert.Equal((2, 2), (QuestLevel, ServerLevel));
    }

    [Fact]
    public void Quests_pay_on_a_hidden_panel()
    {
        Data.AddGold(1000);
        Tap("BottomUI/Button/ButtonQuest");
        Tap("Quest/Quest/ScrollView/Table/PF_Quest/ButtonLevelUp");
        Tap("BottomUI/Button/ButtonContents");
        BigInteger earned = 0, known = Gold, reward = Num.MultiplyRound(Quest.RewardAt(1), BigInteger.Zero);
        // A payment counts only if the gold rose by exactly the reward of level 1; other income
        // just moves known. The right side is evaluated first, so the comparison still sees the
        // old known.
        Events.AddListener(EVENT_TYPE.GET_GOLD, (_, _, _) => (earned, known) = (earned + (Gold - known == reward ? 1 : 0), Gold));
        // The extra tenth lets a payment due at 20 s still arrive.
        fight.Run(20.1);
        Assert.Equal(20 / Quest.quest_time, earned);
        Assert.Equal(reward / Quest.quest_time, Data.QuestIncome);
    }

    [Theory]
    [InlineData(0, 0, 1)] // no level at all
    [InlineData(0, 101, 1)] // more than a step may be
    [InlineData(5, 1, 1)] // from a level that the player doesn't have
    [InlineData(0, 1, -1)] // more than he can pay
    public void The_server_sells_nothing_that_is_not_for_sale(int before, int levels, int left)
    {
        // A snapshot of the server's data, compared after the refusal to show that nothing was
        // written.
        string all = fight.Test.Everything();
        Row reply = fight.Test.Client.Play("api/Quest/QuestLevelUpEX",
            ("quest_id", Quest.quest_id), ("cur_level", before), ("level", levels), ("gold", left.ToString()), ("log_gold", ""));
        Assert.Equal(0, reply.Int("rt_type"));
        Assert.Empty(reply.Rows("p_item"));
        Assert.Equal(all, fight.Test.Everything());
    }

    [Theory]
    [InlineData(100, 1.1f, 0, "100 210 331 464", 1584)]
    [InlineData(100, 1.1f, 20, "83 174 274 384", 1314)]
    [InlineData(1000, 1.1f, 10, "909 1909 3009 4219", 14480)]
    [InlineData(1000, 1f, 0, "1000 2001 3003 4006", 10045)] // it rises by 1 at least
    [InlineData(0, 1f, 0, "1 2 4 7", 46)] // nothing is free
    public void Prices_of_the_levels_ahead(int next, float growth, int percent, string first, int ten)
    {
        var sums = new BigInteger[11];
        // sums[n] is the price of the next n levels together. 100 growing by 1.1 gives 100, 110,
        // 121, 133, hence 100, 210, 331, 464. A percentage divides each price and rounds down: at
        // 20, 100 / 1.2 gives 83 and 110 / 1.2 gives 91, hence 174.
        Num.SumPrices(next, growth, percent * Num.division, sums);
        Assert.Equal(first, string.Join(' ', sums[1..5]));
        Assert.Equal(ten, sums[10]);
    }
}
