/*
 * Runs fourteen visits against one PlayTest server, each with a new GameClient. Prepare comes
 * first and gives the account what it needs for three ways and three builders. The first visit
 * only starts jobs, and each later one collects those of the visit before and starts them again,
 * with explored, built and spent keeping count. At the end these totals are held against the
 * server's balances and rows, so that a job paid twice, lost or stuck shows up.
 */
using System.Numerics;
using static Model.State;

namespace Tests;

/// <summary>
/// A player who looks in twice a day, for a week: takes what is done and starts everything anew, on all ways and with all builders. The server
/// dies twice in the middle of it, and one day its clock is three days behind.
/// </summary>
public sealed class WeekTests : IDisposable
{
    const int Visits = 14;

    /// <summary>
    /// The order of the builders matters: Build finds the job of a card by the card's position in
    /// this list.
    /// </summary>
    static readonly int[] Materials = [Items.Plank, Items.Nail, Items.Brick], Builders = [541001, 541002, 541003];

    readonly PlayTest test = PlayTest.Start();
    GameClient game = null!;

    /// <summary>The material that the cards named.</summary>
    BigInteger spent;
    int explored, built;

    public void Dispose() => test.Dispose();

    [Fact]
    public void A_week_pays_everything_once_and_nothing_stands_still()
    {
        Prepare();
        BigInteger materials = Held;
        for (int visit = 0; visit < Visits; visit++)
        {
            using (game = new GameClient(test))
            {
                game.Run(2);
                BattleSceneManager.Ins.Node.Active = false;
                Explore(isFirst: visit == 0, dies: visit == 4);
                Build(isFirst: visit == 0, dies: visit == 9);
                Assert.Empty(SameState.Differences(test));
                Assert.Equal(0, game.Host.Log.Errors);
            }
            // After visit 6 the clock goes back by three days, so visit 7 comes before the jobs
            // that it collects were started. They must be ready all the same, or Tap fails.
            test.Now = test.Now.AddHours(visit == 6 ? -72 : 12.5);
        }
        // The first visit collects nothing, so 13 visits with three jobs each make 39 of both.
        Assert.Equal((3 * (Visits - 1), 3 * (Visits - 1)), (explored, built));
        // The materials of all 14 starts count, those of the last visit included, although nobody
        // collects its jobs.
        Assert.Equal(spent, materials - Held);
        Assert.Equal(built, test.Data.Rows("p_build_effect_value").Sum(row => row.Int("build_count")));
    }

    BigInteger Held => Materials.Aggregate(BigInteger.Zero, (sum, item) => sum + test.Client.Balance(item));

    void Prepare()
    {
        // The server's data is changed before the first client logs in, so every game finds the
        // account ready.
        var account = test.Data.Find("p_account", test.Client.Uid)!;
        (account["nickname"], account["player_level"]) = ("Tavin", 300);
        test.Data.Save(account);
        foreach (int item in (ReadOnlySpan<int>)[Items.Dia, .. Materials]) test.SetItem(item, 100_000);
        foreach (int unit in (ReadOnlySpan<int>)[111016, 121001, 121015]) test.Give("p_unit", unit, ("enhance_lv", 90));
        // Only the second and third way are bought, as the first is usable without it.
        foreach (int way in (ReadOnlySpan<int>)[2, 3]) Assert.Equal(1, test.Client.Play("api/Explore/BuyExploreSlotEX", ("explore_type", way)).Int("rt_type"));
        foreach (int id in Builders) Assert.Equal(1, test.Client.Play("api/HideOut/BuyBuilderEX", ("builder_id", id), ("cost_amount", "0")).Int("rt_type"));
    }

    void Tap(Node button, bool dies = false)
    {
        Assert.True(button is { IsShown: true, Touchable: true }, $"{button.Path} at {test.Now}");
        // The order matters: the answers are cut off before the click, and the server gets 0.3
        // seconds to do the work before it is killed. Then the game has three seconds to find out
        // what became of its request.
        game.LosesAnswers = dies;
        button.Clicked!(button);
        game.Run(0.3);
        if (!dies) return;
        test.Kill();
        game.LosesAnswers = false;
        game.Run(3);
    }

    /// <param name="dies">The server does what it is asked, and dies before it can say so.</param>
    void Explore(bool isFirst, bool dies)
    {
        Scene.uiManager!.ExploreOpen();
        game.Run(0.1);
        // These become the expected totals: each reward is added by rule before its button is
        // tapped, and the sums are compared with the server once all ways are done.
        BigInteger stones = test.Client.Balance(Items.MemoryStone), waffles = test.Client.Balance(Items.Waffle);
        Node panel = Scene.uiManager.Child("Explore"), popup = panel.Child("Popup/RewardPopup_Add");
        foreach ((int i, Node way) in panel.Child("List/Table").Children.Index())
        {
            if (isFirst)
            {
                Tap(way.Child("Open/UnitSelect"));
                Tap(panel.Child("UnitList/ScrollView/Table").Children[0]);
                Tap(way.Child("Open/TimeSelect"));
                Tap(panel.Child("Popup/TimeSelect/Time").Children[i]);
                Tap(way.Child("Open/ButtonStart"));
            }
            else
            {
                p_explore past = Data.p_explore_list[i];
                r_unit unit = Data.r_unit_list.Find(u => u.unit_id == past.unit_id)!;
                stones += ExploreRule.Stones(Data, unit, Data.p_unit_list[past.unit_id].enhance_lv, i, 0);
                waffles += ExploreRule.Waffles(Data, unit, i);
                explored++;
                // On the visit with dies set, this happens on all three ways. A repeated request
                // must not pay again, or the totals below would be too high.
                Tap(way.Child("Explore/ButtonReward"), dies);
                Tap(popup.Child("ReTryButton"));
            }
            Assert.True(way.Child("Explore/ButtonStop").IsShown);
        }
        Assert.Equal((stones, waffles), (test.Client.Balance(Items.MemoryStone), test.Client.Balance(Items.Waffle)));
        // No companion may be on two ways at once, although the first visit picks the first entry
        // of the list each time.
        Assert.Equal(3, Data.p_explore_list.Select(way => way.unit_id).Distinct().Count());
    }

    /// <inheritdoc cref="Explore"/>
    void Build(bool isFirst, bool dies)
    {
        Scene.uiManager!.SaveInfoOpen();
        Node hero = Scene.uiManager.Child("TavinInfo"), popups = hero.Child("HideOut/Popup");
        Tap(hero.Child("Button/Expedition"));
        Tap(hero.Child("HideOut/Tab/Table/Slot1"));
        foreach (Node builder in popups.Child("BuilderPopup/ScrollView/Table").Children)
        {
            if (!isFirst)
            {
                built++;
                p_build_effect job = Data.p_build_effect_list.Find(job => job.builder_id == Builders[builder.Index])!;
                // Read before the button is tapped, so the check after it sees exactly one
                // effect_value more. Finishing the job twice would add it twice.
                BigInteger bonus = Common.OptionValueSum((OPTION)job.effect_id);
                Tap(builder.Child("ButtonComplete"), dies);
                Assert.Equal(bonus + job.effect_value * Num.division, Common.OptionValueSum((OPTION)job.effect_id));
            }
            // The card's text has one sign before the number, which is cut off: "x50" would give
            // 50. Taking the cost from the card also proves that the player pays what he was
            // shown.
            spent += int.Parse(builder.Child<Label>("Info/LabelMaterial").Text[1..]);
            Tap(builder.Child("ButtonStart"));
            Tap(popups.Child("BuildStartPopup/ButtonStart"));
            Assert.True(builder.Child("ButtonNowComplete").IsShown);
        }
    }
}
