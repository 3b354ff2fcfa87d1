namespace Tests;

/// <summary>
/// Who taps again within half a second feeds the frog twice, misses what a companion says, sees him without the look that he has just paid for, or
/// the stage's signs over the next fight.
/// </summary>
public sealed class QuickHandTests : GameTest
{
    const int Companion = 111002;
    const string Enhance = "UnitList/UnitPopup/Enhance/";

    void OpenCompanion()
    {
        foreach (int item in (ReadOnlySpan<int>)[Items.MemoryStone, 710120, 710121, 710122]) test.SetItem(item, 1_000_000);
        test.Give("p_unit", Companion, ("enhance_lv", CompanionRule.LinkLevel));
        Begin();
        Ui.UnitListOpen();
        game.Run(0.5);
        Tap(Ui.Child("UnitList").All<UnitInfoCtr>().Single(card => card.Unit.unit_id == Companion).Node, 0.5);
    }

    [Fact]
    public void Two_taps_on_ten_waffles_feed_ten()
    {
        test.SetItem(Items.Waffle, 100);
        Begin();
        Ui.OpenScreen("FrogShop");
        game.Run(0.5);
        var arrival = new TaskCompletionSource();
        game.Way = (_, _) => arrival.Task;
        for (int i = 0; i < 2; i++) game.Touch(Ui.Child("FrogShop/Feed/TenButton"));
        game.Way = null;
        arrival.SetResult();
        game.Run(6);
        Assert.Equal(90, test.Client.Balance(Items.Waffle));
    }

    /// <summary>
    /// He means what lies there meanwhile: the next page, but not the companion's next level, whose button lies under the one that links him. Seconds
    /// after his tap, and how often he taps until the answer comes.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(0.2, 5)]
    public void Who_taps_on_while_he_waits_buys_nothing_that_the_answer_uncovers(double pause, int taps)
    {
        OpenCompanion();
        Tap(Ui.Child(Enhance + "ButtonLink"), 0.5);
        Node link = Ui.Child(Enhance + "Link/ButtonLink"), page = Ui.Child("UnitList/UnitPopup/Button/ButtonChange");
        TapOn(link, link);
        Assert.Equal((1, CompanionRule.LinkLevel), (Data.p_unit_list[Companion].link, Data.p_unit_list[Companion].enhance_lv));
        game.Run(1);
        TapOn(Ui.Child(Enhance + "ButtonEnhance"), page);
        Assert.True(Ui.Child("UnitList/UnitPopup/Change").IsShown);

        void TapOn(Node first, Node then)
        {
            var arrival = new TaskCompletionSource();
            game.Way = (_, _) => arrival.Task;
            game.Touch(first, pause);
            for (int i = 0; i < taps; i++) game.Touch(then);
            game.Way = null;
            arrival.SetResult();
            game.Run(0.1);
            game.Touch(then);
        }
    }

    /// <summary>After a tap it leads back to the chapter whose reward it gave, into the fight that the hero has left, or pays for another effect than the one seen.</summary>
    [Fact]
    public void A_double_click_is_not_meant_for_what_a_button_has_become()
    {
        const string effect = "TavinInfo/HideOut/Popup/GetEffectChangePopup/ButtonComplete2";
        test.SetItem(Items.Dia, 10_000);
        test.Change("p_account", ("player_level", 300));
        test.Change("p_info", ("last_chapter_id", PlayTest.World.r_stage_list[1].chapter_id));
        test.Change("p_stage", ("chapter", 2));
        test.Change("p_build_change_free", ("effect", 1));
        test.Client.Play("api/HideOut/BuyBuilderEX", ("builder_id", 541001), ("cost_amount", "0"));
        Begin(fights: true);
        int fought = Data.p_stage.boss_kill;
        Twice(Ui.Child("TopRightUI/TopRightInfo/ButtonRetreat"));
        Assert.NotEqual(fought, Data.p_stage.boss_kill);

        Script.Play(game.Host, "click TavinIconSprite\nwait 0.5\nclick Profile/Button/Stage\nwait 0.5");
        Twice(Ui.Child("Profile/StageView/ScrollView/Chapter").All<ChapterInfoCtr>().First(c => c.Child("Button").IsShown).Child("Button"));
        Assert.False(PopupManager.Ins.IsOpen);

        Script.Play(game.Host, "back\nwait 0.5\nclick ButtonTavin\nwait 0.5\nclick TavinInfo/Button/Expedition\nwait 0.5\nclick HideOut/Tab/Table/Slot1\nwait 0.5\nclick Info/ButtonGetEffectChange\nwait 0.5");
        Twice(Ui.Child(effect));
        Assert.Single(game.Sent, path => path.EndsWith("ChangeBuildGetEffectEX", StringComparison.Ordinal));

        void Twice(Node button)
        {
            for (int i = 0; i < 2; i++) game.Touch(button);
        }
    }

    /// <summary>All that are left would be chosen then. Who clicks once more a little later gives away as many again.</summary>
    [Theory]
    [InlineData("GoodBye", 1)]
    [InlineData("Change", CompanionRule.Exchange)]
    public void A_double_click_gives_away_no_more_copies_than_were_chosen(string page, int given)
    {
        test.Give("p_unit", Companion, ("amount", 100));
        OpenCompanion();
        Tap(Ui.Child("UnitList/UnitPopup/Button/Button" + page));
        Tap(Ui.Child($"UnitList/UnitPopup/{page}/Count/MinusMax"));
        Node button = Ui.Child($"UnitList/UnitPopup/{page}/ButtonChange");
        for (int i = 0; i < 2; i++) game.Touch(button);
        Assert.Equal(100 - given, Data.p_unit_list[Companion].Amount);
        game.Run(0.3);
        game.Touch(button);
        Assert.Equal(100 - 2 * given, Data.p_unit_list[Companion].Amount);
    }

    /// <summary>Three taps a second are no double click, but he can't stop at once when the rewards are gone, and the next purchase lies right there.</summary>
    [Theory]
    [InlineData("Gacha", "AttackerSummon/Summon/Ten/ButtonDia", "GachaEX")]
    [InlineData("FrogShop", "Feed/TenButton", "GachaFrogShopEX")]
    public void Who_taps_the_rewards_away_pays_for_no_more(string screen, string button, string path)
    {
        foreach (int item in (ReadOnlySpan<int>)[Items.Dia, Items.Waffle]) test.SetItem(item, 10_000);
        Begin();
        game.Host.Preferences.Set("SETTING_DIRECT_ANIMA", 0);
        Ui.OpenScreen(screen);
        game.Run(0.5);
        Node rewards = Ui.itemGetPopUpCtr!.Node, buy = Ui.Child($"{screen}/{button}");
        while (!rewards.IsShown) game.Touch(buy, 0.28);
        while (rewards.IsShown) game.Touch(buy, 0.28);
        game.Touch(buy, 0.35);
        Assert.Single(game.Sent, sent => sent.EndsWith("/" + path, StringComparison.Ordinal));
        game.Touch(buy);
        Assert.Equal(2, game.Sent.Count(sent => sent.EndsWith("/" + path, StringComparison.Ordinal)));
    }

    [Fact]
    public void A_companions_words_stay_while_he_speaks()
    {
        OpenCompanion();
        Tap(Ui.Child(Enhance + "Unit"), 0.5);
        Node detail = Ui.Child(Enhance + "Detail/CharUI");
        Tap(detail.Child("AnchorBottom/btnVoice"));
        Events.PostNotification(EVENT_TYPE.UNIT_DETAIL_VOICE_FINISH, null); // he has said something else
        game.Run(0.2);
        Tap(detail.Child("AnchorBottom/Voice/table/General"), 0.5);
        Assert.True(detail.Child("VoiceTextBG").IsShown);
    }

    [Fact]
    public void A_linked_companion_looks_linked_after_a_glance_at_another_page()
    {
        OpenCompanion();
        Tap(Ui.Child(Enhance + "ButtonLink"), 0.5);
        Tap(Ui.Child(Enhance + "Link/ButtonLink"));
        Tap(Ui.Child("UnitList/UnitPopup/Button/ButtonChange"));
        Tap(Ui.Child("UnitList/UnitPopup/Button/ButtonEnhance"), 1);
        Assert.Equal(1, Data.p_unit_list[Companion].link);
        Assert.True(Ui.Child(Enhance + "Linked").IsShown);
    }

    [Theory]
    [InlineData(EVENT_TYPE.GOLEMDUNGEON_END, EVENT_TYPE.GOLEMDUNGEON_JOIN)]
    [InlineData(EVENT_TYPE.EXPEDITION_END, EVENT_TYPE.EXPEDITION_JOIN)]
    public void The_next_fight_is_on_no_stage(EVENT_TYPE leave, EVENT_TYPE enter)
    {
        Begin(fights: true);
        Events.PostNotification(leave, null);
        game.Run(0.3);
        Events.PostNotification(enter, null, enter == EVENT_TYPE.EXPEDITION_JOIN ? [Data.r_expedition_list[0]] : [Data.r_dungeon_list[0], 45, 5f, 1]);
        game.Run(2);
        Assert.False(Ui.Child("TopUI/StagetInfoCtr/StageLabel").IsShown);
    }
}
