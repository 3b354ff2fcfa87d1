/*
 * Buys relics and tools through the game's own buttons and holds the game's state against the
 * server's. The constructor fills the purse with known sums before the game begins, then opens the
 * relic screen whose node the tests share. Buys is the common step: it taps, compares both sides
 * and tells whether anything was paid. SeesWhatItHas ends the longer tests by comparing the option
 * sums that the server keeps. The last tests lose an answer on purpose and send requests that must
 * be refused.
 */
using System.Numerics;
using Server;

namespace Tests;

/// <summary>Relics and the old theatre's tools, bought at a real server until the purse is empty.</summary>
public sealed class RelicTests : GameTest
{
    readonly Node relics;

    public RelicTests()
    {
        // Pays for exactly 24 relics; the first test expects the other 299 to be left over.
        test.SetItem(Items.Dia, 24 * r_treasure.Price + 299);
        test.SetItem(Items.Elixir, 3_000_000);
        test.SetItem(Items.HighElixir, 400);
        test.SetItem(Items.AncientTicket, 3000);
        foreach (r_ancient_equip piece in PlayTest.World.r_ancient_equip_list.Take(8)) test.Give("p_ancient_equip", piece.ancient_equip_id, ("enhance_lv", 1), ("amount", 12));
        Begin();
        Scene.uiManager!.RelicsOpen();
        game.Run(0.5);
        relics = Scene.uiManager.Child("Relics");
    }

    IReadOnlyList<Node> Rows => relics.Child("Jewel/ScrollView/Table").Children;

    /// <summary>Taps a button. True when something was bought, for the price that it showed; game and server know the same then.</summary>
    bool Buys(Node button, int item, string price)
    {
        // A hidden button counts as nothing bought, which lets the buying loops end.
        if (!button.IsShown) return false;
        BigInteger held = Data.GetMarkItemAmount(item);
        // Read before the tap, because a purchase may change the label to the price of the next
        // level.
        string said = button.Child<Label>(price).Text;
        Tap(button);
        // Compared even when nothing was bought, so a refused tap must not leave the two sides
        // apart either.
        Assert.Empty(SameState.Differences(test));
        Assert.Equal(test.Client.Balance(item), Data.GetMarkItemAmount(item));
        BigInteger paid = held - Data.GetMarkItemAmount(item);
        if (paid > 0) Assert.Equal(said, Num.MarkNum(paid));
        return paid > 0;
    }

    [Fact]
    public void From_a_full_purse_to_an_empty_one()
    {
        Node find = relics.Child("Jewel/Top/Find/BuyButton"), reveal = relics.Child("Jewel/RelicsGetEffect");
        // Ends at the first tap that buys nothing. Until then the counter equals the number of
        // relics owned, the active rows and the number on the label.
        for (int found = 1; Buys(find, Items.Dia, "PriceBG/Label"); found++)
        {
            Assert.Equal((found, found, $"{found}/24"), (Data.p_treasure_list.Count, Rows.Count(row => row.Active), relics.Child<Label>("Jewel/Top/Find/LabelCount").Text));
            // The first step back leaves the reveal open; only the second one, after 2.6 seconds,
            // closes it.
            Scene.BackButtonList[^1](null);
            Assert.True(reveal.Active);
            game.Run(2.6);
            Scene.BackButtonList[^1](null);
            Assert.False(reveal.Active);
        }
        Assert.Equal((24, 299), (Data.p_treasure_list.Count, (int)Data.GetMarkItemAmount(Items.Dia)));

        // The steps go from large to small, so the smaller ones spend what no longer pays for a
        // larger one. That is why at most 100,000 elixir may remain at the end.
        foreach (string step in (ReadOnlySpan<string>)["Hundred", "Ten", "One"])
        {
            Tap(relics.Child("Jewel/Top/Level/LevelUp" + step));
            if (step == "Ten") Assert.True(Buys(Rows[2].Child("PremiumButton"), Items.HighElixir, "PriceBG/Label"));
            // Count taps all four rows in each pass, where Any would stop at the first success.
            // The loop ends after a pass in which no row sold anything.
            while (Rows.Take(4).Count(row => Buys(row.Child("UpButton"), Items.Elixir, "PriceBG/Label")) > 0) { }
        }
        Assert.InRange(Data.GetMarkItemAmount(Items.Elixir), 0, 100_000);
        // Each stored option value must equal the bonus worked out afresh from some relic at its
        // present level.
        foreach (p_option given in Data.p_treasure_option_list) Assert.Contains(given.valueList, Data.r_treasure_list.Select(r => BonusRule.Of(r, Data.p_treasure_list[r.treasure_id].level)));
        SeesWhatItHas();
    }

    [Fact]
    public void Tools_grow_with_their_copies_and_make_the_theatre_strong()
    {
        Tap(relics.Child("Button/Ancient"));
        Node cells = relics.Child("Ancient/Bottom/ScrollView/Grid/Set1/Grid"), popup = relics.Child("Ancient/LevelUp");
        Tap(cells.Child("Cell1"));
        Tap(popup.Child("TenButton"));
        // Each level uses up one copy, so the twelve copies take the tool from level 1 to level 13
        // over these two purchases, and the third finds none.
        Assert.True(Buys(popup.Child("ElixerButton/ElixerButton"), Items.Elixir, "CostBG/LabelCost"));
        Assert.True(Buys(popup.Child("HighElixerButton/HighElixerButton"), Items.HighElixir, "CostBG/LabelCost"));
        Assert.False(Buys(popup.Child("ElixerButton/ElixerButton"), Items.Elixir, "CostBG/LabelCost")); // no copies are left
        Assert.Equal(("Lv.13", "0/1"), (cells.Child<Label>("Cell1/LabelLevel").Text, cells.Child<Label>("Cell1/LabelAmount").Text));
        Assert.Equal("200 / 272", relics.Child<Label>("Ancient/Bottom/EquipBG/LabelValue").Text);
        Tap(popup.Child("CloseButton"));

        // The best two have level 7 between them, the best four 4, all six 3.
        Assert.Equal("ATTACK_UP 700, ADD_ATTACK_UP 200, FINAL_ATTACK_UP 15, CRITICAL_DAMAGE_UP 50",
            string.Join(", ", Data.p_ancient_equip_set_option_list.Select(o => $"{o.option_id} {o.valueList / Num.division}")));
        // Values are stored multiplied by Num.division and are divided here to give readable
        // numbers. The joined text checks the order of the options as well.
        Assert.Equal("ATTACK_UP 150, QUEST_REWARD_UP 5", string.Join(", ", Data.p_ancient_power_option_list.Select(o => $"{o.option_id} {o.valueList / Num.division}")));
        SeesWhatItHas();
    }

    /// <summary>Other players fight against what the server knows of the hero.</summary>
    void SeesWhatItHas()
    {
        // Gives the game a second to send its values before the server's rows are read.
        game.Run(1);
        foreach (SavedRow known in test.Data.Rows("p_option", ("player_uid", test.Client.Uid)))
            Assert.Equal(Common.OptionValueSum((State.OPTION)known.Int("option_id")), known.Big("value"));
        Assert.Equal(0, game.Host.Log.Errors);
    }

    [Fact]
    public void Every_complete_set_is_celebrated_when_its_rewards_have_been_seen()
    {
        // A set is complete when it has a level for each of its pieces.
        static int Complete() => Data.r_ancient_equip_set_list.Count(set => AncientBonus.LevelsOf(set).Count == AncientRule.Pieces);
        Node? Feast() => Scene.popup_top.Find("AncientComplete");
        Scene.uiManager!.OpenScreen("Gacha");
        Tap(Scene.uiManager.Child("Gacha/ButtonAncient"));
        // Draws until all sets are complete, however many draws that takes, so the constructor's
        // tickets have to last. The count from before the draw is kept to tell how many sets this
        // draw has finished.
        for (int before; (before = Complete()) < AncientRule.Sets;)
        {
            Tap(Scene.uiManager.Child("Gacha/AcientSummon/Summon/Thirty/ButtonTicket"), 8);
            // While the drawn items are still being shown, no celebration may cover them.
            Assert.Null(Feast());
            while (Scene.uiManager.itemGetPopUpCtr!.Node.Active) Back(0.1);
            // Each newly complete set has its own celebration, one after the other: going from 2
            // to 4 sets needs two, each closed before the next is awaited. After the last one none
            // may follow.
            for (int expected = Complete() - before; expected > 0; expected--)
            {
                game.Run(3);
                Assert.NotNull(Feast());
                Back(0.5);
            }
            Assert.Null(Feast());
        }
        SeesWhatItHas();

        void Back(double wait)
        {
            // Calls the last entry of the list, so it closes whatever registered its back action
            // most recently.
            Scene.BackButtonList[^1](null);
            game.Run(wait);
        }
    }

    [Fact]
    public void A_held_button_sells_level_after_level_and_never_asks_twice_at_once()
    {
        Tap(relics.Child("Jewel/Top/Find/BuyButton"), 2.6);
        Scene.BackButtonList[^1](null);
        BigInteger left = Data.GetMarkItemAmount(Items.Elixir);
        (p_treasure owned, r_treasure relic) = (Data.p_treasure_list.Values.Single(), Data.r_treasure_list.Single(r => Data.p_treasure_list.ContainsKey(r.treasure_id)));
        List<BigInteger> balances = [];
        // Notes the balance at each elixir event, which gives the order in which the answers took
        // effect.
        Events.AddListener(EVENT_TYPE.GET_ELIXIR, (_, _, _) => balances.Add(Data.GetMarkItemAmount(Items.Elixir)));
        Script.Play(game.Host, "press Relics/Jewel/ScrollView/Table/PF_Jewel/UpButton 2");
        // Read right after the button is released. The second that follows must add no level,
        // which shows that no purchase was still under way.
        int bought = owned.level - 1;
        game.Run(1);
        Assert.InRange(bought, 12, 30);
        Assert.Equal(bought + 1, owned.level);
        // The balance may only fall. A rise in between would mean that an older answer had
        // overwritten a newer one.
        Assert.Equal(balances.OrderDescending(), balances);
        // Going from level n to n + 1 costs CostAt(n), so 12 purchases cost CostAt(1) to
        // CostAt(12) and end at level 13.
        Assert.Equal(left - Enumerable.Range(1, bought).Aggregate(BigInteger.Zero, (sum, level) => sum + relic.CostAt(level)), balances[^1]);
        Assert.Empty(SameState.Differences(test));
    }

    [Fact]
    public void What_a_lost_answer_has_sold_is_paid_once()
    {
        Tap(relics.Child("Button/Ancient"));
        Tap(relics.Child("Ancient/Bottom/ScrollView/Grid/Set1/Grid/Cell1"));
        Node raise = relics.Child("Ancient/LevelUp/ElixerButton/ElixerButton");
        game.LosesAnswers = true;
        Tap(raise);
        // With the answer outstanding the button must be dead, or a second tap could buy again.
        Assert.False(raise.Touchable);
        game.LosesAnswers = false;
        game.Run(1);
        // One level, one copy and 1000 elixir are gone: the purchase was neither lost nor made
        // twice, though its answer went missing.
        Assert.Equal((2, 11, 3_000_000 - 1000), (Data.p_ancient_equip_list[0].enhance_lv, Data.p_ancient_equip_list[0].amount, (int)Data.GetMarkItemAmount(Items.Elixir)));
        Assert.Empty(SameState.Differences(test));
    }

    /// <summary>
    /// These requests are written by hand and bypass the buttons, so the server alone has to refuse
    /// them. The constructor gives tools at level 1 but no relic.
    /// </summary>
    [Theory]
    [InlineData("TreasureLevelUp", "treasure_id=420001 type=0 level_up=1 cur_level=1 elixir=1")] // nobody has found it
    [InlineData("AncientEquipLevelUp", "ancient_equip_id=430101 type=0 level_up=1 cur_level=2 elixir=1")] // not there yet
    [InlineData("AncientEquipLevelUp", "ancient_equip_id=430101 type=0 level_up=-1 cur_level=1 elixir=1")]
    [InlineData("AncientEquipLevelUp", "ancient_equip_id=430101 type=0 level_up=1 cur_level=1 elixir=-1")]
    [InlineData("AncientEquipLevelUp", "ancient_equip_id=430101 type=2 level_up=1 cur_level=1 elixir=1")]
    [InlineData("AncientEquipLevelUp", "ancient_equip_id=430206 type=1 level_up=1 cur_level=0 elixir=1")]
    public void What_can_not_be_had_changes_nothing(string action, string keys) => IsRefused($"api/Relics/{action}EX", keys);
}
