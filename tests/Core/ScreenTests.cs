/*
 * Plays the screens of the main scene by script and checks what they show, store and send. Play
 * runs clicks, drags and waits against node paths, Run lets time pass, and the tests then read the
 * nodes, the preferences or the fake server's list of requests. Ui, Scene, Events and Data are
 * static and belong to the game that is running, which is why the test that brings its own fight
 * first disposes of the inherited host.
 */
using SkiaSharp;

namespace Tests;

/// <summary>Consent, settings, power saving and help, touched as a player would.</summary>
public sealed class ScreenTests : MainSceneTest
{
    /// <summary>Boxes in the order all, group, terms, privacy, day, night.</summary>
    [Theory]
    [InlineData("TermOfService", "--t---")]
    [InlineData("TermOfService Privacy", "-gtp--")]
    [InlineData("PrivacyAndService Notification Nighttime", "agtpdn")]
    [InlineData("All_Agree TermOfService", "---pdn")]
    [InlineData("All_Agree PrivacyAndService", "----dn")]
    [InlineData("All_Agree All_Agree", "------")]
    public void Consent_boxes_follow_each_other(string clicks, string expected)
    {
        var popup = host.Service<Layouts>().Make("PF_TermPopup", Scene.popup_top).Get<PF_TermPopupCtr>();
        popup.OpenPopup(null);
        Play(string.Join("; ", clicks.Split(' ').Select(box => $"click {box}/Box")));
        // The order must be that of the letters "agtpdn" below, as each tick is named by its
        // index.
        Node[] ticks =
        [
            popup.all_AgreeCheckIconObj, popup.privacyAndServiceCheckIconObj, popup.termOfServiceCheckIconObj, popup.privacyCheckIconObj,
            popup.notificationCheckIconObj, popup.nighttimeCheckIconObj,
        ];
        // For "All_Agree TermOfService" the first click ticks all six; the second takes away the
        // terms and with them the group and the box for all, which leaves "---pdn".
        Assert.Equal(expected, string.Concat(ticks.Select((tick, i) => tick.Active ? "agtpdn"[i] : '-')));
    }

    [Fact]
    public void A_second_may_end_while_the_scene_appears()
    {
        // No time passes between the two calls, so the dots are checked while the scene is still
        // coming up. There is nothing to assert: an exception is what would fail the test.
        host.Service<Layouts>().ShowScene(SceneManager.S_MAIN_SCENE);
        Ui.CheckDots();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Listeners_that_are_gone_are_forgotten(bool comeInEvents)
    {
        int before = Events.Listeners.Count();
        // Makes listeners come and go in the middle of a notification as well, when the list of
        // listeners is in use. It is added after the count, and the range leaves room for it.
        Events.AddListener(EVENT_TYPE.BACK_TO_START, (_, _, _) => Pass());
        for (int i = 0; i < 2000; i++)
            if (comeInEvents) Events.PostNotification(EVENT_TYPE.BACK_TO_START, null);
            else Pass();
        // Some that are gone may linger for a while, so up to 1000 more are allowed; if none were
        // dropped, 2000 passes would leave more than that.
        Assert.InRange(Events.Listeners.Count() - before, 0, 1000);

        static void Pass()
        {
            var node = new Node("passing", Scene.popup_top);
            node.Add<Label>();
            node.Add<LabelTranslationCtr>();
            node.Add<Listener>();
            node.Destroy();
        }
    }

    sealed class Listener : Component
    {
        /// <summary>
        /// Registers for two events and does not take itself off again, so its entries can go only
        /// if Events notices that the node is destroyed.
        /// </summary>
        protected override void OnCreated() => Events.AddListener((_, _, _) => Node.Destroy(), EVENT_TYPE.JEWEL_10, EVENT_TYPE.JEWEL_100);
    }

    [Theory]
    [InlineData("Chatting/Normal/Button", "OptionChat", "0")]
    [InlineData("Chatting/Normal/Button; click Chatting/ReturnButton", "OptionChat", "1")]
    [InlineData("Graphic/30", "SETTING_FPS", "30")]
    [InlineData("Graphic/30; click Graphic/ReturnButton", "SETTING_FPS", "60")]
    [InlineData("Voice/KR", "SETTING_CHAR_VOICE", "0")]
    [InlineData("Direct/Drop/Button", "SETTING_DIRECT_DROP", "0")]
    [InlineData("Direct/Drop/Button; click Direct/ReturnButton", "SETTING_DIRECT_DROP", "1")]
    [InlineData("Sound/Voice/ProgressBar", "SETTING_SOUND_VOICE", "0.5")]
    [InlineData("Sound/Voice/ProgressBar; click Sound/ReturnButton", "SETTING_SOUND_VOICE", "1")]
    public void A_setting_is_kept_and_can_be_set_back(string click, string key, string expected)
    {
        // Each row clicks one setting, or clicks it and then the ReturnButton of its section,
        // which must bring the default back. The stored text is compared first. Then the chat
        // option and the frame rate in use must agree with the store in every row, with 1 and 60
        // standing in where nothing is stored.
        Ui.settingCtr!.Open();
        Play($"wait 0.3; click Tap/Preference; click {click}");
        Assert.Equal(expected, host.Preferences.Text(key));
        Assert.Equal(host.Preferences.Int("OptionChat", 1) == 1, Data.optionChat);
        Assert.Equal(host.Preferences.Int("SETTING_FPS", 60), host.Clock.Rate);
    }

    [Fact]
    public void A_volume_reads_as_a_whole_number_wherever_its_slider_stops()
    {
        Ui.settingCtr!.Open();
        Play("wait 0.3; click Tap/Preference; drag Sound/SFX/ProgressBar 55 0");
        // Digits alone may show, so a fraction left by the slider's position, such as a decimal
        // point, fails here.
        Assert.Matches("^[0-9]+$", Ui.settingCtr.Child<Label>("Popup/Under/Preference/Sound/SFX/Label").Text);
    }

    [Fact]
    public void A_coupon_is_sent_once_and_its_answer_shown()
    {
        server.Answer("User/UseCoupon", _ => new Fields { ["rt_type"] = new[] { -3 } });
        Ui.settingCtr!.Open();
        // The first ConfirmButton is clicked with nothing typed. Assert.Single below shows that
        // this sent nothing and that "SPRING" went out once.
        Play("click CouponButton; click CouponPopup/Popup/ConfirmButton; click CouponPopup/Popup/Input; type SPRING; click CouponPopup/Popup/ConfirmButton; until PF_CommonMsg");
        Assert.Equal("SPRING", Assert.Single(server.Asked("User/UseCoupon")).Text("coupon"));
        Assert.Equal(Message.GetMessage("COUPON_ALERT_03"), Scene.popup_top.Child<Label>("PF_CommonMsg/Panel/Label").Text);
    }

    [Fact]
    public void The_power_saving_screen_tells_when_free_rewards_are_ready()
    {
        host.Screen.Around = "19101"; // in a wide window
        Data.p_gacha_list.Add(new p_gacha(Row.Blank) { gacha_id = 9004, last_buy_time = Noon.AddHours(-3) });
        Data.p_gacha_list.Add(new p_gacha(Row.Blank) { gacha_id = 9104, last_buy_time = Noon.AddHours(-3).AddSeconds(-1) });
        Data.ServerTimeUpdate();
        Ui.settingCtr!.Open();
        Play("click SavingButton");
        SavingCtr saving = Ui.savingCtr!;
        string Ready() => string.Concat(saving.Child("Ads/AdsBG/Table").Children.Select(row => row.Child("Check").Active ? 'x' : '-'));
        // One mark for each row of the table. Three are ready at once, the third row joins within
        // 1.2 seconds and the first within the next 89, so the marks must be renewed while the
        // screen stays open.
        Assert.Equal("-x-xx", Ready());
        Run(1.2);
        Assert.Equal("-xxxx", Ready());
        Run(89);
        Assert.Equal("xxxxx", Ready());
        Assert.EndsWith("∞", saving.Child<Label>("Stage").Text);
        Play("back");
        // The back button must not end power saving: the surroundings stay cleared. The screen's
        // own button ends it and puts back the value from before.
        Assert.Equal((true, null), (saving.isSavingOn, host.Screen.Around));
        Play("click Saving/Button");
        Assert.Equal((false, "19101"), (saving.isSavingOn, host.Screen.Around));
    }

    /// <summary>The server has sent him there.</summary>
    [Fact]
    public void The_start_is_as_bright_as_ever_after_the_power_saving_screen()
    {
        host.Screen.Around = "19101";
        Ui.settingCtr!.Open();
        Play("click SavingButton");
        // Leaves without the button that closes the power saving screen, so the change of scene
        // has to restore the surroundings.
        host.Service<Layouts>().ShowScene(SceneManager.S_START_SCENE);
        Assert.Equal("19101", host.Screen.Around);
    }

    [Fact]
    public void While_power_is_saved_the_fight_goes_on_and_next_to_nothing_is_painted()
    {
        host.Dispose();
        using var fight = new FightClient();
        fight.Run(3);
        var pixels = new SKSizeI(540, 960);
        using SKSurface surface = SKSurface.Create(new SKImageInfo(pixels.Width, pixels.Height));
        using var renderer = new Renderer(fight.Game.Host);
        // Steps the game at 60 frames a second of its own clock and counts the steps for which
        // Paint reports that it has drawn.
        int Painted(double seconds)
        {
            int painted = 0;
            for (double end = fight.Game.Host.Clock.Real + seconds; fight.Game.Host.Clock.Real < end;)
            {
                fight.Run(1 / 60.0);
                if (renderer.Paint(surface.Canvas, pixels)) painted++;
            }
            return painted;
        }
        int before = Painted(3);
        Events.PostNotification(EVENT_TYPE.OPEN_SAVING, null);
        // Of about 600 steps in 10 seconds at most 100 may be painted, while more than 100 of the
        // 180 steps in the 3 seconds before had to be.
        Assert.InRange(Painted(10), 0, 100);
        Assert.True(before > 100);

        Data.p_stage.continent_id++;
        // The land changes while the screen is dark. After closing, the background must be that of
        // the new continent, not the one from when saving began.
        Events.PostNotification(EVENT_TYPE.MAP_CHANGE, null, Data.p_stage.continent_id);
        Events.PostNotification(EVENT_TYPE.CLOSE_SAVING, null);
        Assert.Equal($"{Data.p_stage.continent_id}", BattleSceneManager.Ins.battleBackGroundCtr.Picture);
    }

    [Fact]
    public void Help_opens_its_pages_in_the_game()
    {
        Ui.helpCtr!.Init();
        Play("back");
        // Opened a second time on purpose: rows added again without clearing the first ones would
        // make the count twice the list.
        Ui.helpCtr.Init();
        Assert.Equal(Data.r_help_list.Count, Ui.helpCtr.Child("Popup/ScrollView/Table").Children.Count);
        Play("click PF_Help/BtnShortcut");
        Label page = Ui.helpCtr.Child<Label>("PF_Webview/Page/ScrollView/Table/Text");
        Assert.True(page.Text.Length > 100);
        Play("back; back");
        // The two steps back close the page and then the help. An entry left here would swallow a
        // later press of the back button.
        Assert.Empty(Scene.BackButtonList);
    }
}
