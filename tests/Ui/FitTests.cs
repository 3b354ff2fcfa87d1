/*
 * Walks through the main scene and notes in faults the texts that had to shrink too far and the
 * buttons that something else covers. Long names and high numbers are set before the GameClient is
 * made, so the screens open with wide texts. A screen is opened, examined by Look and then led by
 * TapThrough along its path in Within, with another Look at what each tap brings to the front. The
 * faults are asserted only at the end, so one run lists them together, and errors in the game's
 * log fail the test too.
 */
using System.Numerics;

namespace Tests;

/// <summary>Every tab and screen of the main scene, in both languages, on short and tall screens: words fit their places, and nothing lies over a button.</summary>
public sealed class FitTests : IDisposable
{
    /// <summary>How much smaller than meant letters may become.</summary>
    const float Smallest = 0.8f;

    /// <summary>
    /// The first test raises this unit to LinkLevel and puts it in the party, since the tour of
    /// UnitListCtr goes on to ButtonLink.
    /// </summary>
    const int WithLongestEffects = 111035;

    /// <summary>
    /// Builder ends in a slash and takes a name directly, as in Builder + "ButtonStart". Builders
    /// is itself a popup to look at, so a path below it brings its own slash.
    /// </summary>
    const string Builders = "HideOut/Popup/BuilderPopup", Builder = Builders + "/ScrollView/Table/Builder1/";

    /// <summary>
    /// Both end in a slash and are looked up from the node of GuildCtr.
    /// </summary>
    const string Popups = "BasePanel/AnchorCenter/", Lobby = "BasePanel/MainPanel/Lobby/Info/Bottom/";

    /// <summary>What lies within a screen, or comes forward over it: the buttons in the order in which they are tapped, and what they bring to the front.</summary>
    static readonly Dictionary<string, (string Tap, string Front)[]> Within = new()
    {
        [nameof(UnitListCtr)] =
        [
            ("ScrollView/Table/PF_Unit", "UnitPopup"), ("UnitPopup/Button/ButtonChange", "UnitPopup"), ("UnitPopup/Button/ButtonGoodBye", "UnitPopup"),
            ("UnitPopup/Button/ButtonEnhance", "UnitPopup"), ("UnitPopup/Enhance/ButtonLink", "UnitPopup/Enhance/Link"),
            ("UnitPopup/Enhance/Unit", "UnitPopup/Enhance/Detail"), ("UnitPopup/Enhance/Detail/CharUI/AnchorBottom/btnVoice", "UnitPopup/Enhance/Detail"),
        ],
        [nameof(TavinInfoCtr)] =
        [
            ("Button/Expedition", "HideOut"), ("HideOut/ButtonHelp", "HideOut/Popup/HideOutInfoPopup"), ("HideOut/Popup/HideOutInfoPopup/Close", "HideOut"),
            ("HideOut/Tab/Table/Slot1", Builders), (Builders + "/ScrollView/Table/Builder3/ButtonBuy", "HideOut/Popup/BuilderBuyPopup"),
            ("HideOut/Popup/BuilderBuyPopup/Close", Builders), (Builder + "Info/ButtonMaterialChange", "HideOut/Popup/ConsumMaterialChangePopup"),
            ("HideOut/Popup/ConsumMaterialChangePopup/Close", Builders), (Builder + "Info/ButtonGetEffectChange", "HideOut/Popup/GetEffectChangePopup"),
            ("HideOut/Popup/GetEffectChangePopup/ButtonComplete", "HideOut/Popup/GetEffectChangePopup"), ("HideOut/Popup/GetEffectChangePopup/Close", Builders),
            (Builder + "ButtonEnhance", "HideOut/Popup/BuilderEnhancePopup"), ("HideOut/Popup/BuilderEnhancePopup/Close", Builders),
            (Builder + "ButtonStart", "HideOut/Popup/BuildStartPopup"), ("HideOut/Popup/BuildStartPopup/ButtonStart", Builders),
            (Builder + "ButtonNowComplete", "HideOut/Popup/NowBuildCompletePopup"),
        ],
        [nameof(ExploreCtr)] =
        [
            ("List/Table/Attack/Open/UnitSelect", "UnitList"), ("UnitList/ScrollView/Table/PF_Unit", "List"), ("List/Table/Attack/Open/TimeSelect", "Popup/TimeSelect"),
            ("Popup/TimeSelect/Time/Way3", "List"), ("List/Table/Attack/Open/GetReward/ButtonHelp", "Popup/Help"), ("Popup/Help/CloseButton", "List"),
            ("List/Table/Attack/Open/ButtonStart", "List"), ("List/Table/Attack/Explore/ButtonStop", "Popup/ExploreCancel"),
        ],
        [nameof(ShopCtr)] =
        [
            ("ShopObjs/Button/Item", "ShopObjs"), ("ShopObjs/ItemScrollView/Grid/7814004/BuyButton", "ShopItemPopup"), ("ShopItemPopup/Popup/CloseBtn", "ShopObjs"),
            ("ShopObjs/Button/Coin", "ShopObjs"), ("ShopObjs/Button/Elixir", "ShopObjs"), ("ShopObjs/Button/Dia", "ShopObjs"),
            ("ShopObjs/DiaScrollView/Grid/7811002/BuyButton", "ShopPackagePopup"), ("ShopPackagePopup/Popup/BuyButton", "PF_ToyStore"),
        ],
        [nameof(Event_Shop_Popup_Ctr)] =
        [
            ("Popup/Button/Daily", "Popup"), ("Popup/Button/Weekly", "Popup"), ("Popup/Button/Monthly", "Popup"), ("Popup/Button/Term", "Popup"),
        ],
        [nameof(RelicsCtr)] =
        [
            ("Jewel/ScrollView/Table/PF_Jewel/UpButton", "Jewel"), ("Button/Ancient", "Ancient"), ("Ancient/Bottom/EquipBG/InfoButton", "Ancient/AncientPowerInfo"),
            ("Ancient/AncientPowerInfo/CloseButton", "Ancient"), ("Ancient/Bottom/ScrollView/Grid/Set1/InfoButton", "Ancient/Detail"), ("Ancient/Detail/CloseButton", "Ancient"),
            ("Ancient/Bottom/ScrollView/Grid/Set1/Grid/Cell1", "Ancient/LevelUp"), ("Ancient/LevelUp/CloseButton", "Ancient"), ("Button/Jewel", "Jewel"),
        ],
        [nameof(ChattingCtr)] =
        [
            ("InfoButton", "InfoPopup"), ("InfoPopup/Popup/CloseButton", "Button"), ("ScrollView/Table/PF_Chat/Other/IconArea", "UserInfo/Panel"),
            ("UserInfo/Panel/banBtn", "UserInfo/chattingUserBanPopup"), ("UserInfo/chattingUserBanPopup/Panel/BtnClose", "UserInfo/Panel"),
            ("UserInfo/Panel/reportBtn", "UserInfo/chattingReportPopup"), ("UserInfo/chattingReportPopup/Panel/BtnClose", "UserInfo/Panel"),
            ("UserInfo/Panel/BtnClose", "Button"), ("BanListButton", "UserBanList"),
            ("UserBanList/Panel/ScrollView/Grid/goBanlist/BtnBanCancel", "UserBanList/chattingUserBanCancelPopup"),
        ],
        [nameof(FrogShopCtr)] =
        [
            ("Button/WeeklyRank", "Ranking"), ("Ranking/My/RewardButton", "RewardDetail"), ("RewardDetail/Popup/CloseButton", "Ranking"),
            ("Button/Store", "Exchange"), ("Exchange/ScrollView/Grid/FrogStore/BuyButton", "Confirm"),
        ],
        [nameof(ProfileCtr)] =
        [
            ("StatView/Table/Player/IntroButton", "IntroPopup"), ("IntroPopup/Panel/BtnClose", "StatView"),
            ("StatView/Table/Player/IconButton", "IconPopup"), ("IconPopup/Panel/BtnClose", "StatView"), ("Button/Stage", "StageView"),
        ],
        [nameof(ArenaCtr)] =
        [
            ("Button/ArenaRecord", "Record"), ("Button/ArenaRanking", "Ranking"), ("Ranking/Button/ButtonTier3", "Ranking"), ("Button/ArenaBattle", "Battle"),
            ("Battle/InfoButton", "RewardInfo"), ("RewardInfo/Popup/Reward/WeeklyButton", "RewardInfo"), ("RewardInfo/Popup/Tier/Three", "RewardInfo"),
            ("RewardInfo/CloseButton", "Battle"), ("Battle/ScrollView/Table/PF_Arena/BattleButton", "BattlePopup"), ("BattlePopup/CloseButton", "Battle"),
        ],
        [nameof(GolemDungeonCtr)] =
        [
            ("ScrollView/Table/Dungeon/ButtonJoin", "Popup/DungeonJoin"), ("Popup/DungeonJoin/ButtonClose", "ScrollView"),
            ("ScrollView/Table/Dungeon/ButtonSweep", "Popup/DungeonSweep"), ("Popup/DungeonSweep/ButtonSweep", "Popup/DungeonSweepResult"),
        ],
        [nameof(GuildCtr)] =
        [
            (Lobby + "Buttons/EffectButton", Popups + "GuildLevelEffectPopup"), (Popups + "GuildLevelEffectPopup/Panel/CloseButton", "BasePanel"),
            (Lobby + "Buttons/AttendanceButton", Popups + "AttendanceCheckPopup"),
            (Popups + "AttendanceCheckPopup/Panel/Main/Buttons/SpecialAttendance", Popups + "SpecialAttendancePopup"),
            (Popups + "SpecialAttendancePopup/Panel/CloseButton", Popups + "AttendanceCheckPopup"), (Popups + "AttendanceCheckPopup/Panel/CloseButton", "BasePanel"),
            (Lobby + "Buttons/TreasureButton", Popups + "GuildTreasurePopup"), (Popups + "GuildTreasurePopup/Panel/CloseButton", "BasePanel"),
            ("BasePanel/MainPanel/Lobby/Info/Master/MasterButton/GuildNoticeButton", Popups + "WriteNoticePopup"), (Popups + "WriteNoticePopup/Panel/CloseButton", "BasePanel"),
            ("BasePanel/MainPanel/TabButton/MissionButton/Normal", "BasePanel"), ("BasePanel/MainPanel/TabButton/FoodGatheringButton/Normal", "BasePanel"),
            ("BasePanel/FoodGatheringPanel/Time/ReflashButton", Popups + "InitGatheringListPopup"), (Popups + "InitGatheringListPopup/Panel/CloseButton", "BasePanel"),
            ("BasePanel/FoodGatheringPanel/TabButton/SupportButton/Normal", "BasePanel"),
        ],
        [nameof(ExpeditionCtr)] =
        [
            ("CurExpedition/ButtonJoin", "Popup/ExpeditionJoin"), ("Popup/ExpeditionJoin/ButtonClose", "CurExpedition"),
            ("BeforeExpedition/ButtonSweep", "Popup/ExpeditionSweep"), ("Popup/ExpeditionSweep/ButtonSweep", "Popup/ExpeditionResult"),
        ],
    };

    /// <summary>Those that the frame opens, in the order of its states: it puts the chat button on their edge.</summary>
    static readonly string[] Tabs = ["TavinInfo", "UnitList", "TavinEquip", "Contents", "Quest", "Relics", "Shop"];

    readonly PlayTest test = PlayTest.Start();
    /// <summary>
    /// Filled by Look and read at the end of a test. An assertion on the spot would stop at the
    /// first fault and hide the others.
    /// </summary>
    readonly List<string> faults = [];

    public void Dispose() => test.Dispose();

    [Theory]
    [InlineData("KR", 16)]
    [InlineData("JP", 16)]
    [InlineData("JP", 21)]
    public void Words_fit_and_buttons_can_be_touched(string language, float height)
    {
        test.SetItem(Items.Dia, 1000);
        // The introduction repeats four letters and a space, so that its lines can break, up to
        // ChatRule.LongestIntro. The division drops a remainder, so it may end up to four letters
        // short of the limit.
        test.Change("p_account", ("nickname", "여덟글자이름이야"), ("player_level", 300), ("intro", string.Concat(Enumerable.Repeat("다섯글자 ", ChatRule.LongestIntro / 5))));
        test.Give("p_unit", Ids.FirstCompanion, ("is_join", 0));
        test.Give("p_unit", WithLongestEffects, ("enhance_lv", CompanionRule.LinkLevel), ("is_join", p_unit.InParty));
        test.SetItem(Items.Cake, 9);
        test.Give("p_chat_blacklist", 10, ("ban_user_nickname", "여덟글자이름이야"));
        // A relic's level stops at its own max_level: one that ends at 50 gets 50, and those that
        // go further get 199, a number of three digits.
        foreach (r_treasure relic in PlayTest.World.r_treasure_list) test.Give("p_treasure", relic.treasure_id, ("level", Math.Min(relic.max_level, 199)));
        foreach (r_ancient_equip piece in PlayTest.World.r_ancient_equip_list) test.Give("p_ancient_equip", piece.ancient_equip_id, ("enhance_lv", 99), ("amount", 99));
        test.Give("p_unit", 111002, ("enhance_lv", 150));
        foreach (int item in (ReadOnlySpan<int>)[Items.Dia, Items.Plank, Items.Nail, Items.Brick]) test.SetItem(item, 10_000);
        test.Client.Play("api/HideOut/BuyBuilderEX", ("builder_id", 541001), ("cost_amount", "0"));
        // The chapter that the first quarry needs counts as reached, so that GolemDungeonCtr has a
        // ButtonJoin to tap.
        test.Change("p_info", ("last_chapter_id", PlayTest.World.r_dungeon_list[0].need_chapter_id));
        test.Change("p_expedition", ("expedition_id", 3));
        test.Give("p_dungeon", 1, ("max_monster_kill", 123));
        test.Give("p_quest", PlayTest.World.r_quest_list[0].quest_id, ("quest_level", 50));
        // As a member of a guild the player finds the lobby, where the path of GuildCtr in Within
        // begins. The door for those without a guild has a test of its own.
        GuildHome.Join(test, GUILD_TIER.VICE_MASTER);
        using var game = new GameClient(test);
        game.Host.Preferences.Set("Translation", language);
        // The case gives the height for a width of 9: 16 makes 1.78, and 21 a tall screen of 2.33.
        game.Host.Screen.Proportion = height / 9;
        Scene.LoadScene(SceneManager.S_MAIN_SCENE);
        game.Run(2);
        // The path of ChattingCtr taps the icon of an Other line, which needs a message by
        // somebody else. This one has the greatest length allowed.
        ChatManager.Ins.chat_data_list_1.Add(new() { player_uid = 9, player_name = "여덟글자이름이야", guild_name = "여덟글자길드이름", chat_text = new('가', ChatRule.Longest) });
        Data.p_info.my_report_count = 3;

        UIManager ui = Scene.uiManager!;
        Look(ui.Node, "the frame");
        // Copied into a list first, because opening and tapping may add nodes to the tree while
        // the loop still walks it.
        foreach (Component screen in ui.Node.All<Component>().Where(c => c is IScreen).ToList())
        {
            ui.AllClose();
            // A tab is opened by its state, and the number of that state is the tab's index in
            // Tabs: Relics stands at 5 and opens (UIManager.State)5. Whoever changes the order of
            // the states must change Tabs as well. The other screens open themselves.
            if (Array.IndexOf(Tabs, screen.Node.Name) is var tab and >= 0) ui.Open((UIManager.State)tab);
            else ((IScreen)screen).Open();
            game.Run(1);
            if (!screen.Node.IsShown) continue; // another player's profile opens with his records alone
            Look(screen.Node, screen.GetType().Name);
            // A screen without an entry in Within has had its only look already. What the tour
            // leaves open is then closed through the back list, newest first; each call has to
            // take its entry off, or the loop would not end.
            TapThrough(game, screen, Within.GetValueOrDefault(screen.GetType().Name) ?? []);
            while (Scene.BackButtonList.Count > 0) Scene.BackButtonList[^1](null);
        }
        // Each voice line is put in turn into this one label. No Run lies between, so the check
        // relies on LetterSize following a new text at once.
        Label said = ui.Child<Label>("UnitList/UnitPopup/Enhance/Detail/CharUI/VoiceTextBG/LabelVoiceText");
        foreach (r_voice line in Data.r_voice_list)
        {
            said.Text = Message.GetMessage(line.voice_text_tk);
            if (!Fits(said)) faults.Add($"{line.unit_id} says too much at once: {said.Text}");
        }
        // The faults are asserted before the log, so a failure shows the readable list first.
        Assert.True(faults.Count == 0, string.Join("\n", faults));
        Assert.Equal(0, game.Host.Log.Errors);
    }

    /// <summary>The guild's door, and what only a master sees.</summary>
    [Theory]
    [InlineData("KR")]
    [InlineData("JP")]
    public void Words_fit_for_who_has_no_guild_and_for_who_leads_one(string language)
    {
        test.SetItem(Items.Dia, 1000);
        test.Change("p_account", ("nickname", "여덟글자이름이야"), ("player_level", 300));
        using var game = new GameClient(test) { MayDiffer = true }; // who joins changes the others' lists at their next visit
        game.Host.Preferences.Set("Translation", language);
        Scene.LoadScene(SceneManager.S_MAIN_SCENE);
        game.Run(2);
        GuildCtr screen = Scene.uiManager!.Panel<GuildCtr>()!;
        screen.Open();
        game.Run(1);
        const string page = "BasePanel/", popup = page + "AnchorCenter/", list = page + "GuildListPanel/";
        // The tour goes from the door to the list with its popups, back to the door, and ends at
        // the founding popup. Popups are closed on the way, since one left open would lie over the
        // buttons that the next Look examines.
        TapThrough(game, screen,
        [
            (page + "JoinSelect/GuildJoinButton", list + "Buttons"), (list + "Buttons/SearchButton", popup + "GuildSearchPopup"),
            (popup + "GuildSearchPopup/Panel/CloseButton", list + "Scrollview"), (list + "Scrollview/Table/GuildListItem/JoinButton", popup + "GuildInfoPopup"),
            (popup + "GuildInfoPopup/Panel/Main/JoinButton", popup + "GuildJoinConfirmPopup"), (popup + "GuildJoinConfirmPopup/Panel/CloseButton", popup + "GuildInfoPopup"),
            (popup + "GuildInfoPopup/Panel/CloseButton", list + "Scrollview"), (list + "Buttons/WaitToJoinButton", page + "WaitToJoinGuildListPanel"),
            (page + "WaitToJoinGuildListPanel/Title/CloseButton", list + "Buttons"), (list + "Title/CloseButton", page + "JoinSelect"),
            (page + "JoinSelect/GuildCreateButton", popup + "GuildCreatePopup"),
        ]);
        // Create is called directly, without the popup's button, and makes the player a guild
        // master. The guild asks for permission because the tour below confirms a request to join.
        screen.Create("여덟글자길드이름", 300, JOIN_TYPE.NEED_PERMISSION);
        game.Run(1);
        screen.Panel<GuildManagementPopupCtr>().Open();
        game.Run(1);
        // The list of requests is a panel of the page itself, while the other two lie among the
        // popups under AnchorCenter.
        const string options = popup + "GuildManagementPopup/Panel/Main/OptionList/", members = popup + "GuildMemberPopup/Panel/Main/", people = page + "RequestJoinUesrListPanel/";
        // The tour returns to GuildManagementPopup before each next option, because the
        // SettingButtons are there. The members come last, and the confirmation at the end is left
        // unanswered.
        TapThrough(game, screen,
        [
            (options + "GuildJoinConditionSet/SettingButton", popup + "GuildJoinConditionPopup"), (popup + "GuildJoinConditionPopup/Panel/CloseButton", popup + "GuildManagementPopup"),
            (options + "ViceMasterAuthoritySetting/SettingButton", popup + "ViceGuildMasterManagementPopup"), (popup + "ViceGuildMasterManagementPopup/Panel/CloseButton", popup + "GuildManagementPopup"),
            (options + "GuildDisband/SettingButton", popup + "GuildDismantlingConfirmPopup"), (popup + "GuildDismantlingConfirmPopup/Panel/CloseButton", popup + "GuildManagementPopup"),
            (options + "JoinManaging/SettingButton", people + "Scrollview"), (people + "Scrollview/Table/RequestJoinUserItem/Buttons/ConfirmButton", people + "Title"),
            (people + "Title/CloseButton", popup + "GuildManagementPopup"), (options + "MemberManagement/SettingButton", popup + "GuildMemberPopup"),
            (members + "SortButton", popup + "GuildSortPopup"), (popup + "GuildSortPopup/Panel/CloseButton", popup + "GuildMemberPopup"),
            (members + "GuildMasterButton/FireButton", popup + "GuildMemberPopup"), (members + "Scrollview/Grid/GuildMemberItem/SelectButton", popup + "GuildManagingConfirmPopup"),
        ]);
        Assert.True(faults.Count == 0, string.Join("\n", faults));
        Assert.Equal(0, game.Host.Log.Errors);
    }

    /// <summary>
    /// The steps build on each other: a tap may need what the one before has opened, so the order
    /// within an entry matters. A path is sought in the screen first and then from the UI manager,
    /// for what lies outside the screen.
    /// </summary>
    void TapThrough(GameClient game, Component screen, (string Tap, string Front)[] taps)
    {
        foreach ((string tap, string front) in taps)
        {
            Node button = screen.Find(tap) ?? Scene.uiManager!.Child(tap);
            // The handler is called directly, not by a touch at the button's place, so a covered
            // button still works here and only Look finds the cover. A button without a handler
            // throws at this point and ends the test.
            button.Clicked!(button);
            game.Run(0.5);
            Look(screen.Find(front) ?? Scene.uiManager!.Child(front), "after " + tap);
        }
    }

    /// <summary>
    /// Takes only what is shown and not fully transparent, and of the buttons only those that have
    /// a handler and accept touches, so a closed popup brings no faults.
    /// </summary>
    void Look(Node below, string where)
    {
        foreach (Label label in below.All<Label>())
            if (label.Node is { IsShown: true, ShownAlpha: > 0 } && !Fits(label)) faults.Add($"{where}: \"{label.Text}\" is too long for {label.Node.Path}");
        foreach (Node button in below.All<Button>().Select(b => b.Node))
            if (button is { IsShown: true, Clicked: not null, Touchable: true, ShownAlpha: > 0 } && Cover(button) is string cover) faults.Add($"{where}: {cover} lies over {button.Path}");
    }

    static bool Fits(Label label)
    {
        // A FontSize of 0 leaves the size to the label's style.
        float meant = label.FontSize > 0 ? label.FontSize : Host.Current.Service<Styles>().Text(label.Style).Size;
        // Only labels that shrink can fail. With a meant size of 30 the limit is 24: 25 passes, 23
        // is a fault.
        return label.Overflow != Overflow.Shrink || label.Text == "" || label.LetterSize >= Smallest * meant;
    }

    // What is scrolled out of sight may be covered.
    static string? Cover(Node button)
    {
        // The middle of the button, brought from its own coordinates into those of the stage. A
        // cover counts only if it lies over this point.
        Vector2 at = Vector2.Transform(button.Corner + button.Size / 2, button.World);
        // Climbs through all parents, because a clipping panel at any height can hide the button.
        // If the middle lies outside one of them, the button is out of sight and there is nothing
        // to report.
        for (Node? up = button.Parent; up != null; up = up.Parent)
            if (up.TryGet<Panel>() is { Clips: true } && !up.Contains(at)) return null;
        Node? hit = Input.Hit(Host.Current.Stage, at);
        // A hit on the button itself, on something within it or on a node that holds it gives
        // null, which means no fault. Any other node is named by its path, and "nothing" says that
        // no node takes a touch there, which Look reports as well.
        return hit == null ? "nothing" : hit.IsBelow(button) || button.IsBelow(hit) ? null : hit.Path;
    }
}
