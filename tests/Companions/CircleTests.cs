/*
 * Plays companions through the unit screens and checks after the steps that game and server hold
 * the same state. The constructor stocks the materials and starts the game; Do taps a button of
 * the open unit popup, waits and compares both sides, while OpenCard brings that popup up. One
 * long test takes a summoned companion through his whole career, so each step needs the one
 * before. The others look at the order of the cards and at a player who leaves before the answer.
 */
using Server;

namespace Tests;

/// <summary>The circle of companions, touched as a player would, against a real server.</summary>
public sealed class CircleTests : GameTest
{
    const int Buttons = 710121, Thread = 710122, Planks = 710120;

    public CircleTests()
    {
        foreach (int item in (ReadOnlySpan<int>)[Items.Dia, Items.MemoryStone, Buttons, Thread, Planks]) test.SetItem(item, 1_000_000);
        Begin();
    }

    Node Popup => Ui.Child("UnitList/UnitPopup");

    /// <summary>Taps, waits, and sees that both sides know the same.</summary>
    void Do(string button)
    {
        Tap(Popup.Child(button), 0.3);
        Assert.Empty(SameState.Differences(test));
        Assert.Equal(0, game.Host.Log.Errors);
    }

    /// <summary>
    /// Single throws if the companion has no card or more than one, so a wrong list fails here
    /// already.
    /// </summary>
    void OpenCard(int unit) => Tap(Ui.Child("UnitList").All<UnitInfoCtr>().Single(card => card.Unit.unit_id == unit).Node);

    string Text(string label) => Popup.Child<Label>(label).Text;

    /// <summary>The newcomer with the most copies.</summary>
    static p_unit Best => Data.p_unit_list.Values.Where(u => u.unit_id != Ids.FirstCompanion).MaxBy(u => u.amount) ?? new(Row.Blank);

    [Fact]
    public void A_companion_comes_joins_grows_and_is_linked_and_his_copies_are_exchanged_and_seen_off()
    {
        Ui.OpenScreen("Gacha");
        // Seven copies are enough for the end of the test: an exchange takes 5, and of the 2 left
        // one is seen off and one stays.
        while (Best.amount < 7)
        {
            Tap(Ui.Child("Gacha/AttackerSummon/Summon/Thirty/ButtonDia"), 4);
            // What the summons put on top is closed, down to the last entry, which belongs to the
            // summon screen and is closed after the loop.
            while (Scene.BackButtonList.Count > 1)
            {
                Scene.BackButtonList[^1](null);
                game.Run(0.1);
            }
        }
        Scene.BackButtonList[^1](null);
        Assert.Empty(SameState.Differences(test));

        // Best is worked out anew at each call and could name somebody else once copies are spent,
        // so the choice is held here.
        p_unit unit = Best;
        Ui.UnitListOpen();
        OpenCard(unit.unit_id);
        Do("Enhance/ButtonJoin");
        Assert.Equal([Ids.FirstCompanion, unit.unit_id], BattleSceneManager.Ins.joinUnitList.Select(u => u.unit_id).Order());
        Assert.False(Popup.Active);

        OpenCard(unit.unit_id);
        string next = Popup.Child("Enhance/GetOption/Option").Children[0].Child<Label>("Next").Text;
        Do("Enhance/ButtonEnhance");
        Assert.Equal(next, "→ " + Popup.Child("Enhance/GetOption/Option").Children[0].Child<Label>("Value").Text);
        while (unit.enhance_lv < 100) Tap(Popup.Child("Enhance/ButtonEnhance"));
        // One tap more at level 100 must change nothing, as the link is still missing.
        Tap(Popup.Child("Enhance/ButtonEnhance"));
        Assert.Equal((100, "100"), (unit.enhance_lv, Text("Enhance/LabelLevel")));

        Tap(Popup.Child("Enhance/ButtonLink"));
        Do("Enhance/Link/ButtonLink");
        Do("Enhance/ButtonEnhance");
        Assert.Equal((1, 101), (unit.link, unit.enhance_lv));

        int copies = unit.amount;
        Tap(Popup.Child("Button/ButtonChange"));
        Tap(Popup.Child("Change/Count/MinusMax"));
        Do("Change/ButtonChange");
        Tap(Popup.Child("Button/ButtonGoodBye"));
        // The page offers all copies that the exchange has left. One Minus keeps a single copy
        // back, which the last check finds.
        Assert.Equal($"{copies - 5}", Text("GoodBye/Count/Amount/Label"));
        Tap(Popup.Child("GoodBye/Count/Minus"));
        Do("GoodBye/ButtonChange");
        Assert.Equal((1, "1/5"), (unit.amount, Text("Change/BeforeUnit/Amount/Label")));

        Scene.BackButtonList[^1](null);
        Assert.Empty(Scene.BackButtonList);
    }

    [Fact]
    public void Who_has_just_come_stands_with_those_who_are_here()
    {
        Ui.UnitListOpen();
        Ui.OpenScreen("Gacha");
        Tap(Ui.Child("Gacha/AttackerSummon/Summon/Thirty/ButtonDia"), 4);
        var cards = Ui.Child("UnitList/ScrollView/Table").Children.Select(card => card.Get<UnitInfoCtr>().Unit.unit_id);
        Assert.InRange(Data.p_unit_list.Count, 2, int.MaxValue);
        // TakeWhile stops at the first card of somebody not owned. With 4 owned and a stranger in
        // third place it counts 2, and the test fails.
        Assert.Equal(Data.p_unit_list.Count, cards.TakeWhile(Data.p_unit_list.ContainsKey).Count());
    }

    [Theory]
    [InlineData("Enhance", "ButtonJoin")]
    [InlineData("Enhance", "Link/ButtonLink")]
    [InlineData("Change", "ButtonChange")]
    [InlineData("GoodBye", "ButtonChange")]
    public void Who_leaves_before_the_answer_finds_everything_done(string page, string button)
    {
        const int unit = 111002;
        // Level 100 allows the link and 5 copies pay for an exchange, so one row serves all four
        // cases. It goes to the server and, as a parsed copy, into the game, so that both start
        // equal.
        var row = new SavedRow(Tables.Of("p_unit")) { ["player_uid"] = Data.player_uid, ["unit_id"] = unit, ["enhance_lv"] = 100, ["amount"] = 5 };
        test.Data.Save(row);
        Data.p_unit_list[unit] = new p_unit(Row.Parse(Json.Text(row)));
        Data.RefillOptions();
        Ui.UnitListOpen();
        OpenCard(unit);
        Tap(Popup.Child("Button/Button" + page));
        if (button.StartsWith("Link", StringComparison.Ordinal)) Tap(Popup.Child("Enhance/ButtonLink"));
        Tap(Popup.Child(page + "/" + button), 0);
        Ui.SaveInfoOpen();
        game.Run(0.5);
        // Without this check a tap that did nothing would pass too, since both sides would still
        // agree.
        Assert.NotEqual(Json.Text(row), Json.Text(test.Data.Find("p_unit", Data.player_uid, unit)!));
        Assert.Empty(SameState.Differences(test));
        Assert.Equal(0, game.Host.Log.Errors);
    }
}
