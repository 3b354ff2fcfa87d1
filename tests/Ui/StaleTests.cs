/*
 * Walks through the game's panels by paths of buttons, records all labels and sprites shown there,
 * and compares two such records. Views lists where to look, Changes what happens while a view is
 * open, and Deeds what the player does himself. Close() and Open() lead from one view to the next,
 * Look() records the screen and Differences() pairs two records by path. One comparison reopens
 * the view in the same client, the other starts a new client on the same server state. Rows that a
 * test changes at the server reach a running client through another login, so that has to come
 * before the view is opened.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Server;
using SkiaSharp;

namespace Tests;

/// <summary>
/// What the screen says is true: whatever changes while something is open, it then looks as if it had been opened just now, and everything as
/// after a fresh start.
/// </summary>
public sealed partial class StaleTests : GameTest
{
    /// <summary>
    /// Lobby is a path below the Guild panel, Builders one below TavinInfo. At() starts from the
    /// panel that a view names first.
    /// </summary>
    const string Lobby = "BasePanel/MainPanel/Lobby/Info/Bottom/Buttons/", Builders = "HideOut/Popup/BuilderPopup/ScrollView/Table/";

    /// <summary>What there is to look at: a panel, and the buttons that lead further in.</summary>
    static readonly string[][] Views =
    [
        ["TavinInfo", "Button/Level"], ["TavinInfo", "Button/Enhance"], ["TavinInfo", "Button/Skill"],
        ["TavinInfo", "Button/Expedition"], ["TavinInfo", "Button/Expedition", "HideOut/ButtonHelp"], ["TavinInfo", "Button/Expedition", "HideOut/Tab/Table/Slot1"],
        .. new[] { "ButtonEnhance", "Info/ButtonMaterialChange", "Info/ButtonGetEffectChange" }.Select(b => new[] { "TavinInfo", "Button/Expedition", "HideOut/Tab/Table/Slot1", $"{Builders}Builder1/{b}" }),
        ["UnitList", "Button/ButtonAttack"], ["UnitList", "Button/ButtonDeffence"],
        .. new[] { "Enhance", "Change", "GoodBye" }.Select(b => new[] { "UnitList", "Button/ButtonAttack", "ScrollView/Table/PF_Unit", "UnitPopup/Button/Button" + b }),
        ["UnitList", "Button/ButtonAttack", "ScrollView/Table/PF_Unit", "UnitPopup/Button/ButtonEnhance", "UnitPopup/Enhance/ButtonLink"],
        ["TavinEquip", "Button/Equip", "Equip/Top/ButtonEnhance"], ["TavinEquip", "Button/Equip", "Equip/Top/ButtonFix"], ["TavinEquip", "Button/Costume"],
        ["TavinEquip", "Button/Costume", "Costume/ScrollView/Table/PF_Costume/ButtonView"],
        ["Contents"], ["Quest"], ["Relics", "Button/Jewel"], ["Relics", "Button/Ancient"], ["Relics", "Button/Ancient", "Ancient/Bottom/EquipBG/InfoButton"],
        ["Relics", "Button/Ancient", "Ancient/Bottom/ScrollView/Grid/Set1/InfoButton"], ["Relics", "Button/Ancient", "Ancient/Bottom/ScrollView/Grid/Set1/Grid/Cell1"],
        .. new[] { "Dia", "Item", "Coin", "Elixir" }.Select(page => new[] { "Shop", "ShopObjs/Button/" + page }),
        ["Shop", "ShopObjs/Button/Item", "ShopObjs/ItemScrollView/Grid/7814004/BuyButton"],
        ["GolemDungeon"], ["GolemDungeon", "ScrollView/Table/Dungeon/ButtonJoin"], ["GolemDungeon", "ScrollView/Table/Dungeon/ButtonSweep"],
        ["Expedition"], ["Expedition", "CurExpedition/ButtonJoin"], ["Expedition", "BeforeExpedition/ButtonSweep"],
        ["Explore"], ["Explore", "List/Table/Attack/Open/UnitSelect"], ["Explore", "List/Table/Attack/Open/TimeSelect"],
        ["Arena", "Button/ArenaBattle"], ["Arena", "Button/ArenaRecord"], ["Arena", "Button/ArenaRanking"], ["Arena", "Button/ArenaBattle", "Battle/ScrollView/Table/PF_Arena/BattleButton"],
        ["Guild"], ["Guild", Lobby + "AttendanceButton"], ["Guild", Lobby + "TreasureButton"], ["Guild", Lobby + "EffectButton"], ["Guild", "BasePanel/MainPanel/Lobby/Info/Bottom/MemberCount"],
        ["Guild", "BasePanel/MainPanel/TabButton/MissionButton/Normal"], ["Guild", "BasePanel/MainPanel/TabButton/FoodGatheringButton/Normal"],
        ["Mission"], ["Mission", "Popup/TabButton/AchievementsButton/Normal"], ["Story"], ["Story", "Select/Main"], ["Mail"], ["Attendance"], ["Inventory"], ["Inventory", "Popup/ScrollView/Grid/#0"], ["Ranking"], ["Setting"],
        ["Gacha", "ButtonAttacker"], ["Gacha", "ButtonDeffender"], ["Gacha", "ButtonAncient"],
        .. new[] { "Limit", "Daily", "Weekly", "Monthly", "Term" }.Select(page => new[] { "EventShop", "Popup/Button/" + page }), ["WelcomeShop"],
        ["FrogShop"], ["FrogShop", "Button/WeeklyRank"], ["FrogShop", "Button/Store"],
        ["Profile"], ["Profile", "Button/Stage"], ["Chatting"],
        .. new[] { "Icon", "Nickname", "Gender" }.Select(b => new[] { "Profile", $"StatView/Table/Player/{b}Button" }),
    ];

    /// <summary>What may happen, with the state of things before it.</summary>
    static readonly Dictionary<string, (Action<StaleTests> Before, Action<StaleTests> Happens)> Changes = new()
    {
        ["goods come by mail"] = (t => t.Own(0), t => t.TakeMail()),
        ["the purse fills"] = (t => t.EmptyPurse(), _ => FillPurse()),
        ["a night's sleep"] = (t => t.UseUp(), t => t.Sleep()),
        ["the account rises"] = (t => t.test.Change("p_account", ("player_level", 1), ("player_exp", 0)), _ => Rise()),
        ["the fight gets on"] = (t => t.Forget(), _ => Fight()),
    };

    /// <summary>
    /// Each key becomes a test case of its own, so a new entry in Changes is run against all Views
    /// without further code.
    /// </summary>
    public static TheoryData<string> Names => [.. Changes.Keys];

    /// <summary>What the player does: the buttons on the way, and the last one.</summary>
    static readonly Dictionary<string, string[][]> Deeds = new()
    {
        ["the hero grows"] = [["TavinInfo", "Button/Level", "Level/LevelUp/LevelUpButton_100"], ["TavinInfo", "Button/Enhance", "Enhance/Enhance/ButtonEnhance"],
            ["TavinInfo", "Button/Skill", "Skill/Bottom/ScrollView/Grid/PF_SkillInfo#2/UpButton"]],
        ["a companion grows"] = [["UnitList", "Button/ButtonAttack", "ScrollView/Table/PF_Unit", "UnitPopup/Button/ButtonGoodBye", "UnitPopup/GoodBye/ButtonChange"],
            ["UnitList", "Button/ButtonAttack", "ScrollView/Table/PF_Unit", "UnitPopup/Button/ButtonEnhance", "UnitPopup/Enhance/ButtonEnhance"]],
        ["equipment is bought"] = [["TavinEquip", "Button/Equip", "Equip/Top/ButtonEnhance", "Equip/Skill/LimitBreak/UpButton"]],
        ["a costume is bought"] = [["TavinEquip", "Button/Costume", "Costume/ScrollView/Table/PF_Costume#2/ButtonBuy"], ["TavinEquip", "Button/Costume", "Costume/ScrollView/Table/PF_Costume#2/ButtonWear"]],
        ["relics rise"] = [["Relics", "Button/Jewel", "Jewel/ScrollView/Table/PF_Jewel/UpButton"], ["Relics", "Button/Jewel", "Jewel/Top/Find/BuyButton"],
            ["Relics", "Button/Ancient", "Ancient/Bottom/ScrollView/Grid/Set1/Grid/Cell1", "Ancient/LevelUp/ElixerButton/ElixerButton"]],
        ["a builder builds"] = [["TavinInfo", "Button/Expedition", "HideOut/Tab/Table/Slot1", Builders + "Builder1/ButtonStart", "HideOut/Popup/BuildStartPopup/ButtonStart"]],
        ["companions are summoned"] = [["Gacha", "ButtonAttacker", "AttackerSummon/Summon/#0/ButtonDia"]],
    };

    public static TheoryData<string> DeedNames => [.. Deeds.Keys];

    /// <summary>
    /// Gold is left out because it gets amounts of its own: 10^30 in the constructor and 20 in
    /// EmptyPurse(). The mail of TakeMail() therefore carries none either.
    /// </summary>
    static readonly int[] Goods = [.. PlayTest.World.r_item_list.Select(i => i.item_id).Where(i => i != Items.Gold)];

    /// <summary>
    /// Gives the account something to show in the views: levels, relics, builders, a guild. The
    /// rows are written before Begin(), so the client starts with them; what is added later needs a
    /// new login.
    /// </summary>
    public StaleTests() : base(new DateTime(2026, 5, 17, 22, 0, 0))
    {
        test.Change("p_account", ("player_level", 300));
        Own(500_000);
        // Comes on top of Own(), which doesn't touch gold.
        test.SetItem(Items.Gold, BigInteger.Pow(10, 30));
        test.Give("p_unit", Ids.FirstCompanion, ("enhance_lv", CompanionRule.LinkLevel), ("amount", 500));
        foreach (r_treasure relic in PlayTest.World.r_treasure_list.Take(3)) test.Give("p_treasure", relic.treasure_id, ("level", 5));
        foreach (r_ancient_equip piece in PlayTest.World.r_ancient_equip_list.Take(4)) test.Give("p_ancient_equip", piece.ancient_equip_id, ("enhance_lv", 9), ("amount", 99));
        foreach (int builder in (int[])[541001, 541002]) test.Client.Play("api/HideOut/BuyBuilderEX", ("builder_id", builder), ("cost_amount", "0"));
        test.Change("p_info", ("last_chapter_id", PlayTest.World.r_dungeon_list[0].need_chapter_id));
        test.Change("p_expedition", ("expedition_id", 3));
        test.Change("p_tavin", ("tavin_level", 300));
        test.Give("p_dungeon", 1, ("max_monster_kill", 123));
        GuildHome.Join(test, GUILD_TIER.VICE_MASTER);
        Begin(new GameClient(test) { MayDiffer = true });
    }

    [Fact]
    public void There_is_a_way_to_each_view()
    {
        // LookAtAll() gives an empty record for a view that couldn't be opened, so an empty one
        // means that a button on the way was hidden, locked or absent. The other tests skip such
        // views, and without this check a wrong path in Views would go unnoticed there.
        string closed = string.Join("\n", LookAtAll().Where(view => view.Value.Count == 0).Select(view => view.Key));
        Assert.True(closed == "", closed);
    }

    /// <summary>What a button costs belongs to the button.</summary>
    [Fact]
    public void Each_items_icon_explains_itself()
    {
        // A sprite that shows an item bears the item's id as the name of its image, which is how
        // icons are told from other sprites.
        HashSet<string?> items = [.. PlayTest.World.r_item_list.Select(item => $"{item.item_id}")];
        // Views share many nodes; the set names each path once, and in a steady order.
        var silent = new SortedSet<string>();
        foreach (string[] view in Views)
        {
            Close();
            if (!Open(view)) continue;
            foreach (Node icon in Ui.Node.All<Sprite>().Where(sprite => items.Contains(sprite.Image)).Select(sprite => sprite.Node))
                if (icon.IsShown && icon.TryGet<ToolTipItem>() == null && !IsOnButton(icon)) silent.Add(icon.Path);
        }
        Assert.True(silent.Count == 0, string.Join("\n", silent));

        // Climbs from the icon itself to the root. A click handler or a Button on any step makes
        // it part of a button; running out of parents means it isn't.
        static bool IsOnButton(Node? node) => node != null && (node.Clicked != null || node.TryGet<Button>() != null || IsOnButton(node.Parent));
    }

    /// <summary>Its button is marked for them.</summary>
    [Fact]
    public void The_bag_opens_where_boxes_wait()
    {
        // Changed in the client's own data, so no login is needed, and one would not be wanted
        // here.
        Data.item_list.Values.Last().item_category = 2;
        // Leaves the bag on the resource page. When it is opened again it has to choose the page
        // with the marked cells by itself, instead of keeping the last one.
        Open(["Inventory", "Popup/MenuTap/Resource"]);
        Close();
        Open(["Inventory"]);
        Assert.Contains(Ui.Child("Inventory/Popup/ScrollView/Grid").Children, cell => cell.Child("RedDot").IsShown);
    }

    /// <summary>With an empty purse, one button of each kind is tapped.</summary>
    [Fact]
    public void A_button_that_does_nothing_looks_like_it()
    {
        EmptyPurse();
        // EmptyPurse() has changed only the server's rows. The login brings them to the client,
        // and the 0.2 seconds leave time for the answer.
        Requests.Login("first", LoginDataManager.Password, login_server: 1, _ => { });
        game.Run(0.2);
        // The key is path and image together, so a button that is reached through several views is
        // tapped once, but again when it shows another image.
        HashSet<string> tried = [], faults = [];
        string[] unpaid = ["TavinEquip", "Button/Costume", "Costume/ScrollView/Table/PF_Costume#2/ButtonView"];
        foreach (string[] view in Views.Append(unpaid))
        {
            Close();
            // A tap may change anything, so the view is opened anew for each button. The filter
            // also does the marking: tried.Add() is true only the first time, and it stands behind
            // IsButton() so that nothing is marked that can't be tapped now. The loop ends when
            // the view has no new button left or no longer opens.
            while (Open(view) && Ui.Node.All<Sprite>().FirstOrDefault(s => IsButton(s.Node) && tried.Add($"{s.Node.Path} [{s.Image}]")) is { Node: var button, Image: var image } sprite)
            {
                // Decided before the tap, which may itself dim the button. Alive means fully
                // opaque, untinted, not beside an active Highlight and not listed in Still().
                bool looksAlive = !Still().IsMatch($"{button.Path} [{image}]") && button.ShownAlpha == 1 && sprite.Colour == SKColors.White
                    && button.Parent!.Find("Highlight") is not { Active: true };
                Dictionary<string, string> before = Look();
                int asked = game.Sent.Count;
                button.Clicked!(button);
                game.Run(0.5);
                // A request that was sent counts as an effect even if the screen stays the same.
                // Only a button that looks alive, sends nothing and changes nothing is a fault.
                if (looksAlive && game.Sent.Count == asked && !Differences(before, Look()).Any()) faults.Add($"{button.Path} [{image}]");
                Close();
            }
        }
        game.Host.Log.ForgetErrors(); // the fight is switched off, and some buttons are about it
        Assert.True(faults.Count == 0, string.Join("\n", faults));

        // The hit test at the button's middle has to end on something belonging to it, so a button
        // covered by another node is passed over. Icons with a tooltip are left out, since a tap
        // isn't their purpose.
        bool IsButton(Node node) => node is { Clicked: not null, IsShown: true, Touchable: true } && node.TryGet<ToolTipItem>() == null
            && node.Name is not ("ButtonJoin" or "BattleButton") // from a fight, no way leads to the other views
            && Input.Hit(game.Host.Stage, GameClient.Middle(node))?.IsBelow(node) == true;
    }

    /// <summary>
    /// What looks chosen or switched off. And what is right to do nothing now: counters at their end, gauges that aren't full, ways back to what is,
    /// an empty message, pages that the browser shows.
    /// </summary>
    [GeneratedRegex(@"\[(btn_(?!up|lvUp)\w+_on|arena_tab_on|btn_(up|lvUp)_off|character_btn1_off|ok_btn(2_off|3)|equipment_btn\w*_b\])|/(Count/\w+|Mileage|ReturnButton|SendButton|CenterButton|CommunityButton) ")]
    private static partial Regex Still();

    /// <summary>
    /// Each view gets the change while it is open, is recorded, closed, opened again and recorded
    /// once more. The second record is what the first should have shown already.
    /// </summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void What_is_open_shows_what_has_changed(string change)
    {
        var faults = new List<string>();
        foreach (string[] view in Views)
        {
            Close();
            // Set up again for each view, because the change has used up its starting point in the
            // view before: the mail is taken, the level has risen.
            Changes[change].Before(this);
            Requests.Login("first", LoginDataManager.Password, login_server: 1, _ => { });
            game.Run(0.2);
            if (!Open(view)) continue;
            Changes[change].Happens(this);
            game.Run(1.1); // the marks of the frame follow each second
            // The change may have closed the panel, and after it the way there may be shut. In
            // both cases there is nothing to compare.
            if (!Ui.Child(view[0]).IsShown) continue;
            Dictionary<string, string> seen = Look();
            Close();
            if (!Open(view)) continue;
            faults.AddRange(Differences(seen, Look()).Select(fault => $"{string.Join(" > ", view)}, after {change}: {fault}"));
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
        Assert.Equal(0, game.Host.Log.Errors);
    }

    [Theory]
    [Trait("Length", "long")]
    [MemberData(nameof(DeedNames))]
    public void What_has_been_open_before_shows_the_same_as_after_a_fresh_start(string deed)
    {
        // Opens each view once before the deed, so that whatever a panel keeps from its first
        // opening is out of date afterwards and shows up if it isn't renewed.
        LookAtAll();
        foreach (string[] way in Deeds[deed])
        {
            Close();
            // The last element of a way is the deed itself. The ones before it must open, or the
            // test would compare two screens on which nothing was done.
            Assert.True(Open(way[..^1]), string.Join(" > ", way));
            Tap(At(way[0], way[^1])!, wait: 8);
        }
        Data.RefreshPlayerData(); // with every upload the game hears of fulfilled missions
        Dictionary<string, Dictionary<string, string>> seen = LookAtAll();
        game.Dispose();
        // The new client works on the same server state as the old one, so it shows what is due.
        // The old one is disposed first, and its records are already taken.
        Begin(new GameClient(test) { MayDiffer = true });
        Dictionary<string, Dictionary<string, string>> due = LookAtAll();
        // Both records have the same keys, as LookAtAll() keeps an entry also for views that don't
        // open. Such a view on one side only appears as "nothing" for each of its widgets.
        List<string> faults = [.. seen.SelectMany(view => Differences(view.Value, due[view.Key]).Select(fault => $"{view.Key}, after {deed}: {fault}"))];
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// <summary>
    /// The joined path is the key, so the same view listed twice in Views would throw here.
    /// </summary>
    Dictionary<string, Dictionary<string, string>> LookAtAll() => Views.ToDictionary(view => string.Join(" > ", view), view =>
    {
        Close();
        return Open(view) ? Look() : [];
    });

    /// <summary>A node below a panel; "#" and a number names a child by its place.</summary>
    static Node? At(string panel, string path) => path.Split('/').Aggregate((Node?)Ui.Child(panel), (at, name) =>
        name[0] == '#' ? at?.Children[name[1] - '0'] : name.Split('#') is [var plain, var number] ? at?.Children.Where(c => c.Name == plain).ElementAtOrDefault(number[0] - '1') : at?.Find(name));

    [Fact]
    public void Clocks_have_gone_on_in_a_sleep_also_while_the_server_is_away()
    {
        // Ten hours less nine of sleep leave 3600 seconds, and ten seconds are allowed for what
        // runs in between. Being offline, the client can't have its clock set by an answer and
        // must have carried it on itself.
        DateTime end = Data.serverTime.Reset_Time.AddHours(10);
        game.Offline = true;
        game.Sleep(TimeSpan.FromHours(9));
        Assert.InRange(Data.SecondsUntil(end), 3590, 3600);
    }

    /// <summary>A build is over at the server already: its end costs nothing. The next way of the exploration does.</summary>
    [Fact]
    public void The_top_bar_tells_of_the_dia_that_were_really_taken()
    {
        Label told = Ui.Child<Label>("TopUI/TopInfo/Dia/LabelGet");
        // The build ended a minute ago, yet the request names a balance lower by 10 dia. The label
        // has to follow what the server took, not what the client expected.
        test.Give("p_build_effect", 541001, ("complete", BuildRule.Running), ("complete_time", test.Now.AddMinutes(-1)));
        Requests.NowCompleteBuild(541001, Items.Dia, Data.GetMarkItemAmount(Items.Dia) - 10, _ => { });
        game.Run(0.2);
        Assert.Equal("", told.Text);
        // The counterpart, in which dia are really taken: it shows that the label does speak up
        // when there is something to tell.
        Requests.BuyExploreSlot(2, _ => { });
        game.Run(0.2);
        Assert.EndsWith($"-{ExploreRule.WayPrice}", told.Text);
    }

    void Close()
    {
        // Calls the topmost back handler until none is left, reading the list anew each time
        // because a handler takes entries off it. The limit of 30 keeps a handler that stays in
        // the list from hanging the test. AllClose() then closes what has no back handler.
        for (int i = 0; Scene.BackButtonList.Count > 0 && i < 30; i++)
        {
            Scene.BackButtonList[^1](null);
            game.Run(0.02);
        }
        Ui.AllClose();
    }

    /// <summary>False when the way there is closed now.</summary>
    bool Open(string[] view)
    {
        // A panel in Tabs is opened by its place there, any other one by its name.
        if (Array.IndexOf(Tabs, view[0]) is var tab and >= 0) Ui.Open((UIManager.State)tab);
        else Ui.OpenScreen(view[0]);
        game.Run(0.5);
        foreach (string tap in view.Skip(1))
        {
            // At() reads two kinds of numbers, each of one digit: "#0" is the first of all
            // children, while "PF_Costume#2" is the second child of that name, hidden ones
            // included. A button that is absent, hidden, locked or without a handler closes the
            // way, and the caller gets false.
            if (At(view[0], tap) is not { IsShown: true, Touchable: true, Clicked: not null } button) return false;
            button.Clicked(button);
            game.Run(0.3);
        }
        game.Run(0.3);
        // The last tap may have led out of the panel, which counts as not opened.
        return Ui.Child(view[0]).IsShown;
    }

    /// <summary>
    /// The order must match the values of UIManager.State, since Open() casts the index: "Quest"
    /// stands at index 4 and opens state 4.
    /// </summary>
    static readonly string[] Tabs = ["TavinInfo", "UnitList", "TavinEquip", "Contents", "Quest", "Relics", "Shop"];

    void Own(BigInteger amount)
    {
        // The two dungeon tickets get one more than the rest, so Own(0) still leaves one of each.
        foreach (int item in Goods) test.SetItem(item, item is Items.GolemTicket or Items.ExpeditionTicket ? amount + 1 : amount);
    }

    void EmptyPurse()
    {
        // Own() goes first, as it would overwrite the elixir set below.
        Own(0);
        test.SetItem(Items.Gold, 20);
        test.SetItem(Items.Elixir, 10);
    }

    // Missions count what is earned, and hear of it with the next upload.
    static void FillPurse()
    {
        // Taking away a negative amount adds it, so this is a gain of 10^15 gold in the running
        // client, without a login.
        Data.MinusGold(-BigInteger.Pow(10, 15), effect: false);
        Data.MinusElixir(-BigInteger.Pow(10, 12), effect: false);
    }

    void TakeMail()
    {
        var s = new Session(test.Server, test.Data, new Passwords());
        // Five goods go into a letter: twelve would make three letters of 5, 5 and 2. They are
        // sent at the server directly.
        foreach (int[] some in Goods.Chunk(5)) Mailbox.Send(s, test.Client.Uid, "coupon", [.. some.Select(item => (item, (BigInteger)5000))]);
        // Received only once the list has been loaded, from within the answer.
        Requests.LoadMail(_ => Requests.ReceiveAllMail((_, _) => { }));
    }

    /// <summary>All that a day gives is used up, and some things are under way that end in the night, others later.</summary>
    void UseUp()
    {
        // Goes to the next 22:00, also when the clock is past it after an earlier view's night. At
        // 21:00 the two added hours stay on the same day, which gives one hour of sleep; at 23:00
        // they reach the next day, which gives 23. Without them the second case would be a
        // negative time.
        game.Sleep(test.Now.AddHours(2).Date.AddHours(22) - test.Now); // it is late in the evening
        foreach (s_daily ticket in PlayTest.World.s_daily_list) test.SetItem(ticket.item_id, 1);
        test.Data.Delete("p_mail", ("player_uid", test.Client.Uid));
        test.Change("p_gift", ("amount", 50));
        test.Change("p_build_change_free", ("material", 1), ("effect", 1));
        // Only goods with a limit that is reset at some time; they are entered as sold out, so
        // that the night can bring them back.
        foreach (r_shop goods in PlayTest.World.r_shop_list.Where(r => r.buy_limit > 0 && r.reset_type > 0))
            test.Give("p_shop", goods.shop_id, ("buy_amount", goods.buy_limit), ("remaining", 0), ("buyTime", test.Now));
        // Sleep() lasts nine hours and lies between the two. From 22:00, early is 03:00 and over
        // by the morning at 07:00, while late is 10:00 and still running. Changing one of the
        // three lengths can undo this.
        DateTime early = test.Now.AddHours(5), late = test.Now.AddHours(12);
        test.Change("p_special_gift", ("reward_time", early));
        test.Change("p_buff", ("attack_up", late), ("speed_up", early), ("get_gold", late), ("explore_buff", late));
        test.Give("p_build_effect", 541001, ("complete", BuildRule.Running), ("complete_time", early));
        test.Give("p_build_effect", 541002, ("complete", BuildRule.Running), ("complete_time", late));
    }

    void Sleep()
    {
        game.Sleep(TimeSpan.FromHours(9));
        game.Run(3); // the game sees it at its clock's next second, and then uploads what belongs to the old day
    }

    /// <summary>
    /// Adds just what is lacking to the next level, again and again, so the account climbs step by
    /// step to 60 instead of in one leap. Changes puts it back to level 1 first.
    /// </summary>
    static void Rise()
    {
        while (Data.p_account.player_level < 60) Data.AddAccountExp((int)(Data.p_account.next_exp - Data.p_account.player_exp));
    }

    /// <summary>
    /// Puts chapter, stories and missions back at the server, so that Fight() has something to
    /// clear and to open for each view anew.
    /// </summary>
    void Forget()
    {
        test.Change("p_info", ("last_chapter_id", PlayTest.World.r_stage_list[0].chapter_id));
        foreach (r_story story in PlayTest.World.r_story_list) test.Give("p_story", story.story_id, ("reward_type", p_story.Closed));
        foreach (SavedRow mission in test.Data.Rows("p_mission", ("player_uid", test.Client.Uid)))
        {
            (mission["current_count"], mission["get_reward"]) = ("0", 0);
            test.Data.Save(mission);
        }
    }

    /// <summary>Monsters fall, and with the last of them a chapter is cleared, which opens a story.</summary>
    static void Fight()
    {
        // Kills are kept in two places, the count for missions and the player's total, and both
        // have to move.
        Data.mission_count.CountMonsterKill(100_000);
        Data.p_info.monster_kill += 100_000;
        // Finds the row of the chapter that the player is in. Its stage value is then set as his
        // current one, so that NextStage() finishes the chapter.
        r_stage chapter = Data.r_stage_list.First(s => s.continent_id == Data.p_stage.continent_id && s.chapter == Data.p_stage.chapter);
        Data.p_stage.cur_stage = chapter.stage;
        Data.NextStage(ref chapter);
        // Asks about the chapter of the first stage row, the one that Forget() enters as the last
        // chapter.
        Requests.CheckStoryOpen(Data.r_stage_list[0].chapter_id);
    }

    /// <summary>All that is shown: each widget's place in the tree, and how it looks.</summary>
    static Dictionary<string, string> Look()
    {
        var all = new Dictionary<string, string>();
        Read(Ui.Node, "");
        // The keys are copied into a list before the first one is removed.
        foreach (string path in all.Keys.Where(path => Asked().IsMatch(path)).ToList()) all.Remove(path);
        return all;

        void Read(Node node, string path)
        {
            // A node that is hidden or nearly transparent ends the walk there, so nothing below it
            // is recorded either.
            if (!node.IsShown || node.ShownAlpha < 0.05 || node.Name == "StagetInfoCtr") return; // the fight tells of itself
            string look = string.Join(' ', node.Components.Select(LookOf).OfType<string>());
            // A lock is part of the look, so a button that changes only in whether it can be
            // touched still counts as different.
            if (node.Clicked != null && !node.Touchable) look += " locked";
            if (look != "") all[path] = look;
            // Active siblings of the same name are numbered from the second on, or they would
            // overwrite each other's entry. Hidden ones don't count: if the first of three is
            // hidden, the other two are recorded as plain name and "#2".
            foreach (var alike in node.Children.GroupBy(child => child.Name))
                foreach ((int i, Node child) in alike.Where(child => child.Active).Index()) Read(child, $"{path}/{child.Name}{(i > 0 ? $"#{i + 1}" : "")}");
        }

        // Components that yield null, such as a disabled sprite, are dropped by OfType() and leave
        // no trace.
        static string? LookOf(Component part) => part switch
        {
            Label label => $"\"{label.Text}\" {label.Colour}",
            Sprite { Enabled: true } sprite => $"[{sprite.Image}] {sprite.Colour}",
            _ => null,
        };
    }

    /// <summary>
    /// Goes over the paths of both records, so a widget that has appeared or vanished is told as
    /// well as one that has changed.
    /// </summary>
    static IEnumerable<string> Differences(Dictionary<string, string> seen, Dictionary<string, string> due) =>
        from path in seen.Keys.Union(due.Keys)
        let was = seen.GetValueOrDefault(path, "nothing")
        let now = due.GetValueOrDefault(path, "nothing")
        where !Same(was, now)
        select $"{path} shows {was} for {now}";

    /// <summary>Who stands where, how many days a letter stays and when somebody was here: all as it was when the player asked.</summary>
    [GeneratedRegex("Ranking/(ScrollView|My|Popup)|PF_Mail.*Remain|ConnectTime")]
    private static partial Regex Asked();

    /// <summary>
    /// Hours are optional: "1:02:05" fills all three groups, "2:05" only the last two. Same() takes
    /// these times out of both texts, wants the rest to be equal, and lets each pair of times
    /// differ by less than 400 seconds: 2:05 matches 8:44 (399 apart) but not 8:45.
    /// </summary>
    [GeneratedRegex(@"(?:(\d+) ?: ?)?(\d+) ?: ?(\d\d)")]
    private static partial Regex Time();

    /// <summary>Clocks have gone on while the view was opened anew.</summary>
    static bool Same(string a, string b) => a == b
        || Time().IsMatch(a) && Time().Replace(a, "") == Time().Replace(b, "") && Time().Matches(a).Zip(Time().Matches(b)).All(two => Math.Abs(Seconds(two.First) - Seconds(two.Second)) < 400);

    /// <summary>
    /// Skips the group of the whole match and builds the sum from the left, with missing hours as
    /// 0: "1:02:05" goes 1, 62, 3725, and "2:05" goes 0, 2, 125.
    /// </summary>
    static int Seconds(Match time) => time.Groups.Values.Skip(1).Aggregate(0, (sum, part) => 60 * sum + (part.Success ? int.Parse(part.Value, CultureInfo.InvariantCulture) : 0));
}
