/*
 * Buys growth for the hero through the game's own buttons and checks after each purchase that game
 * and server agree. The constructor fills the purse at the server before the game begins. AtServer
 * and InGame write the same facts as text, one from the tables and one from the game's Data, and
 * Buys compares the two after a tap along with the price on the button. The tests build on this:
 * single purchases, buying until nothing is left, answers that get lost, a button held down, and
 * requests that the server must refuse.
 */
using System.Numerics;
using Server;

namespace Tests;

/// <summary>Enhances, evolutions, skills and costumes, bought at a real server until the purse is empty.</summary>
public sealed class GrowthTests : GameTest
{
    /// <summary>
    /// The items whose amounts are compared between game and server; a price in another item would
    /// go unnoticed there.
    /// </summary>
    static readonly int[] Purse = [Items.Dia, Items.Elixir, Items.HighElixir, Items.SoulStone, Items.Essence];

    public GrowthTests()
    {
        // Elixir and soul stones are spent in far larger amounts than the rest, hence 3,000,000
        // against 6,000.
        foreach (int item in Purse) test.SetItem(item, item is Items.Elixir or Items.SoulStone ? 3_000_000 : 6_000);
        test.Change("p_tavin", ("tavin_level", 300));
        // Comes last, so that the game starts with the purse and the level set above.
        Begin();
    }

    static Node Page(string name) => Scene.uiManager!.Child(name);

    /// <summary>
    /// Must keep the same parts, order and format as InGame, since the two texts are compared as a
    /// whole. A new kind of purchase has to be added to both, or a difference in it stays hidden.
    /// </summary>
    string AtServer() => string.Join('\n',
        Lines(Purse, item => $"{item}: {test.Client.Balance(item)}"),
        Lines(Rows("p_tavin"), t => $"{t.Int("tavin_level")} {t.Int("tavin_enhance")} {t.Int("tavin_evolution")}"),
        Lines(Rows("p_tavin_skill"), s => $"{s.Int("skill_id")}: {s.Int("skill_level")}"),
        Lines(Rows("p_costume"), c => $"{c.Int("costume_id")}: {c.Int("costume_level")} {c.Int("wear")}"));

    static string InGame() => string.Join('\n',
        Lines(Purse, item => $"{item}: {Data.GetMarkItemAmount(item)}"),
        $"{Data.p_tavin.Tavin_Level} {Data.p_tavin.Tavin_Enhance} {Data.p_tavin.Tavin_Evolution}",
        Lines(Data.p_tavin_skill_list.Values, s => $"{s.skill_id}: {s.skill_level}"),
        Lines(Data.p_costume_list.Values, c => $"{c.costume_id}: {c.costume_level} {c.wear}"));

    List<SavedRow> Rows(string table) => test.Data.Rows(table, ("player_uid", test.Client.Uid));

    /// <summary>
    /// Sorted by text, because the tables and the game's lists need not hold their rows in the same
    /// order.
    /// </summary>
    static string Lines<T>(IEnumerable<T> rows, Func<T, string> text) => string.Join('\n', rows.Select(text).Order(StringComparer.Ordinal));

    /// <summary>Taps a button. True when something was bought, for the price that it showed; game and server know the same then.</summary>
    bool Buys(Node button, int item, string price)
    {
        // A hidden or grey button is not tapped and counts as nothing bought, which is what ends
        // the buying loops.
        if (!button.IsShown || !button.Touchable) return false;
        // Both are read before the tap, as the price on the button may be that of the next level
        // afterwards. Some labels put an x before the number.
        string before = InGame(), said = button.Child<Label>(price).Text.TrimStart('x');
        BigInteger held = Data.GetMarkItemAmount(item);
        Click(button);
        // Checked even when the tap bought nothing, since a refusal must not leave the two apart
        // either.
        Assert.Equal(AtServer(), InGame());
        if (before == InGame()) return false;
        // The price that was shown must be what really left the purse, written in the same short
        // form.
        Assert.Equal(said, Num.MarkNum(held - Data.GetMarkItemAmount(item)));
        return true;
    }

    void OpenCostumes()
    {
        Scene.uiManager!.EquipOpen();
        Click(Page("TavinEquip/Button/Costume"));
    }

    [Fact]
    public void A_costume_is_looked_at_bought_and_put_on_in_one_place()
    {
        OpenCostumes();
        // The second row is a costume that he has yet to buy.
        Node row = Page("TavinEquip/Costume/ScrollView/Table").Children[1], detail = Page("TavinEquip/Costume/Detail");
        Click(row.Child("ButtonView"));
        Assert.Equal(row.Child<Label>("ButtonBuy/LabelCost").Text, detail.Child<Label>("Paper/Buy/Cost").Text);
        // A tap on the figure closes the detail, so it has to be opened again for the purchase.
        game.Touch(detail.Child("Paper/Figure"));
        Assert.False(detail.Active);
        Click(row.Child("ButtonView"));
        Click(detail.Child("Paper/Buy"));
        Assert.False(detail.Child("Paper/Buy").Active);
        Click(detail.Child("Paper/Wear"));
        Assert.True(row.Child("Costume/SpriteWear").Active && detail.Child("Paper/Worn").Active);
        // The detail goes away by itself within three seconds of the change and may leave nothing
        // behind for the back button.
        game.Run(3);
        Assert.False(detail.Active);
        Assert.Empty(Scene.BackButtonList);
    }

    /// <summary>He has bought them, and pays for the change too.</summary>
    [Fact]
    public void Costumes_outlast_a_change_of_gender()
    {
        OpenCostumes();
        Node row = Page("TavinEquip/Costume/ScrollView/Table").Children[1];
        // Bought first, as only then can it be raised and worn; afterwards level, bonus and wear
        // all differ from the start.
        foreach (string button in (string[])["ButtonBuy", "ButtonElixirEnhance", "ButtonWear"]) Click(row.Child(button));
        string before = Look();
        Scene.uiManager!.changeCharNickCtr!.CharPopUpSetting(first: false);
        foreach (string button in (string[])["CharPopup/Popup/Boy", "CharPopup/Popup/Change/Change", "CharConfirmPopup/Popup/Change/Complete"]) Click(Page("ChangeCharNick").Child(button));
        // Boy is gender 0. The same row must show the same level, elixir bonus and wear as before
        // the change.
        Assert.Equal((0, before), (Data.p_account.gender, Look()));

        string Look() => $"{row.Child<Label>("LabelLevel").Text}, {Common.OptionValueSum(State.OPTION.ELIXIR_GET_UP)}, worn: {row.Child("Costume/SpriteWear").Active}";
    }

    [Fact]
    public void Each_level_of_a_skill_or_relic_shows()
    {
        // Two levels with the same text, for example because a small step was lost in rounding,
        // would make the list less than distinct. At most the first 50 levels are compared.
        foreach (r_treasure relic in Data.r_treasure_list)
            Assert.Distinct(Enumerable.Range(1, relic.max_level).Take(50).Select(level => JewelItemCtr.Held(Data.r_option_list.Single(o => o.option_id == relic.hold_effect), BonusRule.Of(relic, level))));
        foreach (r_tavin_skill skill in Data.r_tavin_skill_list)
            Assert.Distinct(Enumerable.Range(1, skill.skill_effect_max_level).Take(50).Select(level => SkillBonus.Held(SkillBonus.OptionOf(skill), BonusRule.Of(skill, level))));
    }

    /// <summary>For the quests' gold as for those who fight against the hero.</summary>
    [Fact]
    public void What_a_costume_brings_counts_at_once()
    {
        // A costume that raises quest rewards and that the hero's gender can buy.
        r_costume costume = Data.r_costume_list.First(c => c.frame_effect == State.OPTION.QUEST_REWARD_UP && c.gender == Data.p_account.gender);
        // Pays for the levels of the quest, whose income is then measured.
        Data.AddGold(1_000_000);
        Scene.uiManager!.QuestOpen();
        for (int i = 0; i < 20; i++) Click(Page("Quest/Quest/ScrollView/Table").Children[0].Child("ButtonLevelUp"));
        double before = Income();
        OpenCostumes();
        // The table lists the costumes of his gender alone, so the row's place is counted among
        // those and not in the whole list.
        Click(Page("TavinEquip/Costume/ScrollView/Table").Children[Data.r_costume_list.FindAll(c => c.gender == costume.gender).IndexOf(costume)].Child("ButtonBuy"));
        // A value of 25 must make the income 1.25 times as high, compared to two decimals. The
        // costume is only bought here, not put on.
        Assert.Equal(1 + costume.frame_effect_value / 100.0, Income() / before, 2);
        // The server must hold the same sum, in the option that it keeps for the player.
        Assert.Equal(Common.OptionValueSum(costume.frame_effect), Rows("p_option").Single(o => o.Int("option_id") == (int)costume.frame_effect).Big("value"));

        double Income()
        {
            // The income is what the purse gains in 300 seconds, so nothing may be bought with
            // gold in between.
            BigInteger held = Data.GetMarkItemAmount(Items.Gold);
            game.Run(300);
            return (double)(Data.GetMarkItemAmount(Items.Gold) - held);
        }
    }

    /// <summary>The fight goes on behind the question, and may bring more high elixir.</summary>
    [Fact]
    public void As_many_levels_are_sold_as_the_question_has_named()
    {
        HaveHighElixir(3);
        OpenCostumes();
        Node costumes = Page("TavinEquip/Costume"), row = costumes.Child("ScrollView/Table").Children[0];
        // Ten levels are chosen, but three high elixirs only pay for three.
        Click(costumes.Child("Top/LevelUpTen"));
        row.Child("ButtonHighElixirEnhance").Clicked!(row.Child("ButtonHighElixirEnhance"));
        // Two more arrive while the question is open; the answer must still buy the three levels
        // that it named.
        HaveHighElixir(5);
        Script.Play(game.Host, "click YesButton\nwait 0.1");
        // From level 1 three levels lead to 4, and 5 - 3 = 2 high elixirs remain. Ten chosen
        // levels cut to the new amount would have given 6 and 0.
        Assert.Equal((4, 2), (Data.p_costume_list.Values.Single(c => c.Wear == 1).costume_level, Data.GetMarkItemAmount(Items.HighElixir)));

        void HaveHighElixir(int amount)
        {
            // The amount is set at the server and in the game, and the notice tells the open page
            // about it, as a drop from the fight would.
            test.SetItem(Items.HighElixir, amount);
            Data.item_list[Items.HighElixir].SetAmountList(amount);
            Events.PostNotification(EVENT_TYPE.GET_HIGH_ELIXIR, null);
        }
    }

    /// <summary>However full the purse is, the enhance button is grey then.</summary>
    [Fact]
    public void At_the_tenth_enhance_the_page_says_that_an_evolution_is_due()
    {
        Node page = Page("TavinInfo/Enhance"), button = page.Child("Enhance/ButtonEnhance");
        Click(Page("TavinInfo/Button/Enhance"));
        Label price = button.Child<Label>("Cost/Label"), next = page.Child<Label>("Evolution/LabelAbleEvolution");
        // The colour of a price that he can pay, kept to see that it changes.
        var able = price.Colour;
        while (button.Touchable) Click(button);
        Assert.Equal(10, Data.p_tavin.Tavin_Enhance);
        // The purse still holds enough, so the colour must follow the evolution that is due and
        // not the money.
        Assert.NotEqual(able, price.Colour);
        Assert.True(next.Node.IsShown);
        Assert.Contains("+10", next.Text, StringComparison.Ordinal);
    }

    [Fact]
    public void From_a_full_purse_to_an_empty_one()
    {
        Node hero = Page("TavinInfo"), enhance = hero.Child("Enhance"), skills = hero.Child("Skill"), costumes = Page("TavinEquip/Costume");
        Click(hero.Child("Button/Enhance"));
        // An evolution is tried only when no enhance can be bought; it opens the way to further
        // enhances. The loop ends when neither sells.
        while (BuysEnhance() || Buys(enhance.Child("Evolution/ButtonEvolution"), Items.Essence, "Cost2/Label")) { }
        // Makes sure that the loop did not stop early and leave the rest of the test with little
        // to check.
        Assert.True(Data.p_tavin.Tavin_Evolution > 2, InGame());

        OpenCostumes();
        Click(costumes.Child("Top/LevelUpHundred"));
        var rows = costumes.Child("ScrollView/Table").Children;
        // Count taps each row in every pass, where Any would stop at the first sale. A pass
        // without a sale ends the loop.
        while (rows.Count(row => Buys(row.Child("ButtonBuy"), Items.Dia, "LabelCost")) > 0) { }
        while (rows.Count(row => Buys(row.Child("ButtonHighElixirEnhance"), Items.HighElixir, "LabelCost")) > 0) { }
        // Only two rows, and no further once a million or less is left, so that elixir remains for
        // the skills below.
        while (rows.Take(2).Count(row => Buys(row.Child("ButtonElixirEnhance"), Items.Elixir, "LabelCost")) > 0 && Data.GetMarkItemAmount(Items.Elixir) > 1_000_000) { }

        // The wear button shows on costumes that he has, so this adds up the percentages of those
        // alone.
        decimal shown = rows.Where(row => row.Child("ButtonWear").IsShown).Sum(row => decimal.Parse(row.Child<Label>("LabelValue").Text.TrimEnd('%')));
        // The labels show percent, the game stores the values multiplied by Num.division.
        Assert.Equal(new BigInteger(shown * Num.division), Data.p_costume_option_list.Aggregate(BigInteger.Zero, (sum, o) => sum + o.valueList));

        Scene.uiManager!.SaveInfoOpen();
        Click(hero.Child("Button/Skill"));
        Click(skills.Child("Top/LevelUpTen"));
        // From here on, rows means the skills and no longer the costumes.
        rows = skills.Child("Bottom/ScrollView/Grid").Children;
        while (rows.Count(row => Buys(row.Child("UpButton"), Items.Elixir, "PriceBG/Label")) > 0) { }
        // High elixir must be used up entirely, while of dia and elixir a rest too small for
        // another purchase may stay.
        Assert.Equal([true, true, true], [Data.GetMarkItemAmount(Items.Dia) < 1000, Data.GetMarkItemAmount(Items.HighElixir) == 0, Data.GetMarkItemAmount(Items.Elixir) < 1000]);
        Assert.Equal(Num.MarkNum(BattleSceneManager.Ins.unitCtr_Player.GetBattleUnit()!.Attack), enhance.Child<Label>("Attack/BeforeAttackLabel").Text);
        // Each bonus that the server has stored must equal the one that the game reckons for
        // itself.
        foreach (SavedRow known in Rows("p_option")) Assert.Equal(Common.OptionValueSum((State.OPTION)known.Int("option_id")), known.Big("value"));
        Assert.Equal(0, game.Host.Log.Errors);

        bool BuysEnhance()
        {
            battle_unit fighter = BattleSceneManager.Ins.unitCtr_Player.GetBattleUnit()!;
            // Read before the purchase, because afterwards nextAttack already speaks of the level
            // after.
            BigInteger promised = fighter.nextAttack;
            if (!Buys(enhance.Child("Enhance/ButtonEnhance"), Items.SoulStone, "Cost/Label")) return false;
            // One percent either way is allowed: a promise of 1000 is kept by 990 to 1010.
            Assert.InRange(fighter.Attack, promised * 99 / 100, promised * 101 / 100);
            return true;
        }
    }

    [Fact]
    public void What_a_lost_answer_has_sold_is_paid_once()
    {
        OpenCostumes();
        // The costume's purchase comes before its enhance, which needs the costume to be there.
        Node hero = Page("TavinInfo"), costume = Page("TavinEquip/Costume/ScrollView/Table").Children[1];
        (string Tab, Node Button)[] purchases =
        [
            ("Enhance", hero.Child("Enhance/Enhance/ButtonEnhance")), ("Skill", hero.Child("Skill/Bottom/ScrollView/Grid").Children[0].Child("UpButton")),
            ("", costume.Child("ButtonBuy")), ("", costume.Child("ButtonHighElixirEnhance")),
        ];
        foreach ((string tab, Node button) in purchases)
        {
            // An empty tab means that the button is on the costume page, which is already open.
            if (tab != "") Click(hero.Child("Button/" + tab));
            game.LosesAnswers = true;
            // Taken before the tap; the game must still show this while the server has already
            // sold.
            string before = InGame();
            Click(button);
            Assert.Equal(before, InGame());
            string sold = AtServer();
            Assert.NotEqual(before, sold);
            game.LosesAnswers = false;
            game.Run(1);
            // The server's state must not move again when the answers come through, or the
            // purchase would have been paid twice; the game has to catch up with it.
            Assert.Equal((sold, sold), (AtServer(), InGame()));
        }
    }

    [Fact]
    public void A_button_that_is_held_goes_on_and_each_level_is_paid_once()
    {
        Node skills = Page("TavinInfo/Skill"), row = skills.Child("Bottom/ScrollView/Grid").Children[0];
        Click(Page("TavinInfo/Button/Skill"));
        r_tavin_skill skill = Data.r_tavin_skill_list[0];
        BigInteger left = Data.GetMarkItemAmount(Items.Elixir);
        // A skill that was never bought has no entry and counts as level 0.
        int Level() => Data.p_tavin_skill_list.TryGetValue(skill.skill_id, out p_tavin_skill? known) ? known.skill_level : 0;

        Script.Play(game.Host, $"press {row.Path}/UpButton 2");
        // Read right after the release; the second that follows must add no level.
        int bought = Level();
        game.Run(1);
        // Two seconds of holding must buy many levels, but at a limited pace.
        Assert.InRange(bought, 10, 25);
        Assert.Equal((bought, AtServer()), (Level(), InGame()));
        // Each level has its own price: 12 levels from 0 cost CostAt(0) to CostAt(11), each
        // counted once.
        Assert.Equal(left - Enumerable.Range(0, bought).Aggregate(BigInteger.Zero, (sum, level) => sum + skill.CostAt(level)), Data.GetMarkItemAmount(Items.Elixir));
    }

    /// <summary>
    /// Sent straight to the server, past the buttons that would not offer such things: 101 levels
    /// at once, a negative count or cost, a price of 1 for a hundred levels. The cost named by the
    /// client may not decide what is sold.
    /// </summary>
    [Theory]
    [InlineData("api/Tavin/TavinEnhanceEX", "tavin_enhance=1")] // not there yet
    [InlineData("api/Tavin/TavinEvolutionEX", "tavin_evolution=0")] // no enhance asks for it
    [InlineData("api/Tavin/TavinSkillLevelUpEX", "skill_id=261002 level_up=101 cur_level=0 cost=1")]
    [InlineData("api/Tavin/TavinSkillLevelUpEX", "skill_id=261002 level_up=1 cur_level=0 cost=-1")]
    [InlineData("api/Tavin/TavinSkillLevelUpEX", "skill_id=261008 level_up=1 cur_level=0 cost=1")] // needs an enhance
    [InlineData("api/Costume/BuyCostumeEX", "costume_id=100012 cost=1")] // for the other gender
    [InlineData("api/Costume/BuyCostumeEX", "costume_id=110028 cost=1")] // not for sale
    [InlineData("api/Costume/CostumeWearEX", "costume_id=110012")]
    [InlineData("api/Costume/CostumeEnhanceEX", "costume_id=110011 cur_level=1 levelUp=100 cost_id=710101 cost=1")]
    [InlineData("api/Costume/CostumeEnhanceEX", "costume_id=110011 cur_level=1 levelUp=-1 cost_id=710106 cost=1")]
    public void What_can_not_be_had_changes_nothing(string path, string keys) => IsRefused(path, keys);
}
