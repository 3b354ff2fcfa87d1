/*
 * Tests the frog's shop first on the server, through requests of one or more test clients, and at
 * the end in the game's own screens with a GameClient. The clock starts on a Friday at noon, and
 * the weekly errand is followed by moving test.Now past Monday at five. Load asks for the state of
 * the week and Kill reports monsters for the errand. In the game test every purchase ends with a
 * comparison of the game's state and the server's.
 */
using System.Numerics;
using Server;

namespace Tests;

/// <summary>The frog's shop: waffles, errands and cakes.</summary>
public sealed class FrogShopTests : IDisposable
{
    readonly PlayTest test = PlayTest.Start(at: new DateTime(2026, 5, 15, 12, 0, 0));

    public void Dispose() => test.Dispose();

    Row Load(TestClient who) => who.Play("api/FrogShop/LoadFrogShopMissionEX");

    /// <summary>
    /// The number is the day's total so far and not an addition, so reporting the same one twice
    /// changes nothing.
    /// </summary>
    static void Kill(TestClient who, int kills) => who.Play("api/User/UpdateUserDataEX", who.Progress(("today_monster_kill", $"{kills}")));

    /// <summary>Fridays' and Saturday's kills count, each once; on Monday each place is paid, once, and the next errand begins.</summary>
    [Fact]
    public void The_server_counts_the_errand_and_pays_for_the_week()
    {
        string title = PlayTest.World.s_mail_list.Single(m => m.kind == "frog_week").mail_title;
        // Ten players who report 1000, 900 and so on down to 100, so no two are level on Friday.
        TestClient[] players = [test.Client, .. Enumerable.Range(0, 9).Select(i => test.Join($"player {i}"))];
        for (int i = 0; i < players.Length; i++) Kill(players[i], 1000 - 100 * i);
        Kill(test.Client, 1000);
        test.Now = test.Now.AddDays(1);
        foreach (TestClient player in players) player.Login();
        // On the new day the total starts again, so the second player comes to 900 + 250 = 1150
        // for the week and overtakes the first.
        Kill(players[1], 250);
        Row week = Load(test.Client);
        Assert.Equal([1000, 1150, 800], players.Take(3).Select(player => Own(player).Int("my_mission_count")));
        // The places are counted among many more than the ten who play here, but never among more
        // than there are accounts.
        Assert.InRange(Own(players[1]).Int("total_ranking_count"), 600, test.Data.Count("p_account"));
        Assert.True(Own(players[1]).Int("my_ranking_count") < Own(players[0]).Int("my_ranking_count"));
        Assert.Equal(week.Rows("p_account_frogshop").OrderByDescending(row => row.Int("current_count")).Select(row => row.Text("nickname")),
            week.Rows("p_account_frogshop").Select(row => row.Text("nickname")));
        Assert.Equal(new DateTime(2026, 5, 18, 5, 0, 0), week.Rows("b_frog_shop_rank").Single().Date("close_time"));

        // One second before the close, asking for the week must not pay anybody yet.
        test.Now = new DateTime(2026, 5, 18, 4, 59, 59);
        Load(test.Client);
        Assert.All(players, player => Assert.Equal(0, Paid(player)));
        // Worked out before the close, because afterwards the places are those of the new week.
        int[] earned = [.. players.Select(Reward)];
        test.Now = test.Now.AddSeconds(1);
        // All ask at once after the close, so several requests may meet the unpaid week together;
        // each player must still get one reward.
        players.AsParallel().ForAll(player => Load(player));
        Assert.Equal(earned, players.Select(Paid));
        Row next = Load(test.Client);
        Assert.Equal((2, MissionId.Waffles, 0), (next.Rows("b_frog_shop_rank").Single().Int("season"), next.Rows("b_frog_shop_rank").Single().Int("mission_id"),
            next.Rows("p_mission_my_rank").Single().Int("total_ranking_count")));

        Row Own(TestClient player) => Load(player).Rows("p_mission_my_rank").Single();
        int Reward(TestClient player) => PlayTest.World.r_frog_shop_rank_list
            .Find(r => r.IsFor(Own(player).Int("my_ranking_count"), Own(player).Int("total_ranking_count")))!.season_reward_amount;
        // A sum shows both mistakes: no mail gives 0, and a second one gives double the reward.
        int Paid(TestClient player) => test.Data.Rows("p_mail", ("player_uid", player.Uid), ("mail_title", title)).Sum(mail => int.Parse(mail.Text("reward1_amount")));
    }

    [Fact]
    public void An_update_in_the_middle_of_the_week_renames_its_errand()
    {
        string name = Load(test.Client).Rows("b_frog_shop_rank").Single().Text("mission_name_tk");
        // The stored week gets another name behind the server's back; the next request must show
        // the current one again.
        SavedRow week = test.Data.Rows("b_frog_shop_rank").Single();
        week["mission_name_tk"] = "as it was called before";
        test.Data.Save(week);
        Assert.Equal(name, Load(test.Client).Rows("b_frog_shop_rank").Single().Text("mission_name_tk"));
    }

    /// <summary>
    /// Place 2 of 2 still has a reward of its own, while later places go by their share: 4 of 40 is
    /// exactly 10 percent and earns index 3, 4 of 39 is a little more and earns index 4. Comparing
    /// the whole list also shows that no two rewards claim the same place.
    /// </summary>
    [Theory]
    [InlineData(0, 9, -1)]
    [InlineData(2, 2, 1)]
    [InlineData(4, 40, 3)]
    [InlineData(4, 39, 4)]
    [InlineData(6, 10, 5)]
    [InlineData(100, 100, 6)]
    public void Each_place_earns_one_reward(int place, int players, int reward) =>
        Assert.Equal(reward < 0 ? [] : [reward], PlayTest.World.r_frog_shop_rank_list.Index().Where(r => r.Item.IsFor(place, players)).Select(r => r.Index));

    /// <summary>What the game says that the frog gave for one or ten waffles, and what the server makes of it; none when it refuses.</summary>
    [Theory]
    [InlineData(1, Items.Dia, 30, 30)]
    [InlineData(1, Items.Dia, 1_000_000, 500)]
    [InlineData(1, Items.Dia, -50, 10)]
    [InlineData(10, Items.Cake, 12, 12)]
    [InlineData(10, Items.Waffle, 10, null)]
    [InlineData(5, Items.Dia, 30, null)]
    [InlineData(-10, Items.Dia, 30, null)]
    public void The_frog_gives_no_more_than_he_has(int waffles, int item, int said, int? given)
    {
        test.SetItem(Items.Waffle, 10);
        // Read after the waffles are set, because in one case the prize asked for is the waffle
        // itself.
        BigInteger before = test.Client.Balance(item);
        var line = new Fields { ["reward_id"] = item, ["reward_amount_dia"] = said, ["reward_amount"] = "0", ["log_reward_amount"] = "0" };
        Assert.Equal(given == null ? 0 : 1, test.Client.Play("api/FrogShop/GachaFrogShopEX", ("count", waffles), ("reward_list", new[] { line })).Int("RT"));
        // What is said is held within limits: for one waffle a million becomes 500 and -50 becomes
        // 10. A refusal adds nothing.
        Assert.Equal(before + (given ?? 0), test.Client.Balance(item));
        Assert.Equal(given == null ? 10 : 10 - waffles, test.Client.Balance(Items.Waffle));
    }

    [Fact]
    public void Waffles_and_cakes_are_spent_in_the_game()
    {
        // Enough for three times ten and two single ones, so the taps below also reach the point
        // where nothing is left.
        test.SetItem(Items.Waffle, 32);
        test.SetItem(Items.Cake, 20);
        test.Client.Play("api/User/SetNicknameGenderEX", ("gender", "1"), ("nickname", "Tavin"));
        using var game = new GameClient(test);
        game.Run(1);
        UIManager ui = Scene.uiManager!;
        BattleSceneManager.Ins.Node.Active = false;
        ui.OpenScreen("FrogShop");
        game.Run(0.2);
        Tap("Feed/TenButton");
        Assert.Equal(10, ui.itemGetPopUpCtr!.Node.Child("ScrollView/Grid").Children.Count(box => box.Active));
        // The server takes these ten waffles, but the game does not hear of it. In the five
        // seconds that follow it has to settle the request without paying twice.
        game.LosesAnswers = true;
        Tap("Feed/TenButton");
        game.LosesAnswers = false;
        game.Run(5);
        // Twelve waffles are left. The first tap takes ten and the next three do nothing; then two
        // single taps empty the purse and two more do nothing.
        for (int i = 0; i < 4; i++) Tap("Feed/TenButton");
        for (int i = 0; i < 4; i++) Tap("Feed/OneButton");
        Assert.Equal(("0", "ok_btn3"), (ui.Child<Label>("FrogShop/Feed/Waffle/Label").Text, ui.Child<Sprite>("FrogShop/Feed/OneButton").Image));
        Same();

        Data.mission_count.CountMonsterKill(12);
        Node ranking = ui.Child("FrogShop/Button/WeeklyRank");
        // Clicked without Tap, which would let time pass, because the next check is about the
        // moment before the answer comes.
        ranking.Clicked!(ranking);
        Assert.True(ui.Child("FrogShop/Ranking").IsShown); // no page is empty until its news have come
        game.Run(0.3);
        Assert.Equal($"{Data.mission_count.Today_monster_kill_count}", ui.Child<Label>("FrogShop/Ranking/My/Count").Text);
        Tap("Button/Store");
        r_shop[] goods = [.. Data.r_shop_list.Where(r => r.category == 4)];
        for (int i = 0; i < goods.Length; i++)
        {
            BigInteger cakes = Data.GetMarkItemAmount(Items.Cake), before = Data.GetMarkItemAmount(goods[i].item_id[0]);
            // Decided anew for each item, since every purchase leaves fewer cakes; what is too
            // dear must not even open the question.
            bool able = cakes >= goods[i].price_amount;
            // The boxes of the grid stand in the same order as the filtered list, so one index
            // serves both.
            ui.Child("FrogShop/Exchange/ScrollView/Grid").Children[i].Child("BuyButton").Clicked!(null);
            Assert.Equal(able, ui.Child("FrogShop/Confirm").Active);
            if (!able) continue;
            Tap("Confirm/Popup/BuyButton");
            Assert.Equal((cakes - goods[i].price_amount, before + goods[i].item_amount[0]), (Data.GetMarkItemAmount(Items.Cake), Data.GetMarkItemAmount(goods[i].item_id[0])));
            Same();
        }

        // The time after the click lets the request be answered before the next step looks at the
        // result.
        void Tap(string button)
        {
            Node node = ui.Child("FrogShop/" + button);
            node.Clicked!(node);
            game.Run(0.3);
        }

        void Same()
        {
            Assert.Empty(SameState.Differences(test));
            Assert.Equal(0, game.Host.Log.Errors);
        }
    }
}
