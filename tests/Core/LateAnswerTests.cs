/*
 * Plays the game against the test server while single messages are stopped on their way, to see
 * what happens when others overtake them. A test calls Hold for a path, sends the request, does
 * something else in the meantime, and lets the message go with Arrive. Touch and Back act like the
 * player and respect whatever covers the screen. In the end Agree or SameState compares the
 * client's state with the server's, or the test looks at which popups are open. The constructor
 * makes the player rich and far enough for all of this before the game begins.
 */
using System.Numerics;
using Server;

namespace Tests;

/// <summary>An answer comes late, and meanwhile the player is elsewhere or something else has changed his purse.</summary>
public sealed class LateAnswerTests : GameTest
{
    const int Horn = 710201, StoneBox = 710215, First = 111001, Second = 111002;

    /// <summary>
    /// Keyed by path and direction. With Back false the question hasn't reached the server yet,
    /// with true the server has acted and only its answer is missing.
    /// </summary>
    readonly Dictionary<(string Path, bool Back), TaskCompletionSource> held = [];

    public LateAnswerTests()
    {
        // All of this has to stand before Begin, because the client reads its purse and companions
        // from the server when it starts.
        test.Change("p_account", ("player_level", 300));
        foreach (int item in (ReadOnlySpan<int>)[Items.Dia, Items.MemoryStone, Items.ArenaTicket, Items.Plank, Items.Nail, Items.Brick, 710121, 710122, 710120]) test.SetItem(item, 10_000);
        // A step may also cost Dia, which keeps the 10,000 from above. The other materials get
        // enough for any step.
        foreach (r_builder_effect level in PlayTest.World.r_builder_effect_list) test.SetItem(level.enhance_cost, level.enhance_cost == Items.Dia ? 10_000 : 10_000_000);
        test.SetItem(Horn, 10);
        test.SetItem(StoneBox, 10);
        foreach (int unit in (int[])[First, Second, 111003]) test.Give("p_unit", unit, ("enhance_lv", 100), ("amount", 50));
        foreach (r_builder builder in PlayTest.World.r_builder_list.Take(2)) test.Client.Play("api/HideOut/BuyBuilderEX", ("builder_id", builder.builder_id), ("cost_amount", "0"));
        test.SetItem(Items.GolemTicket, 20);
        test.Give("p_dungeon", 1, ("max_monster_kill", 123));
        test.Change("p_info", ("last_chapter_id", PlayTest.World.r_dungeon_list[1].need_chapter_id));
        Begin();
        // Looks into held at each message, so a Hold made later works too. Null lets a message
        // pass at once.
        game.Way = (path, back) => held.TryGetValue((path, back), out var arrival) ? arrival.Task : null;
    }

    /// <summary>
    /// Must be called before the request is sent. A second Hold for the same path and direction
    /// replaces the first, whose message could then not be released any more.
    /// </summary>
    void Hold(string path, bool back = true) => held[($"api/{path}EX", back)] = new();

    /// <summary>
    /// Throws if nothing is held there. The entry is removed before the message is released, so
    /// later ones on that path pass freely, and the second of running gives the client time to act
    /// on it.
    /// </summary>
    void Arrive(string path, bool back = true)
    {
        TaskCompletionSource arrival = held[($"api/{path}EX", back)];
        held.Remove(($"api/{path}EX", back));
        arrival.SetResult();
        game.Run(1);
    }

    /// <summary>A finger on a button, if it reaches it.</summary>
    bool Touch(Node? button, double wait = 0.3)
    {
        // A hidden button returns at once and no time passes. A covered one isn't clicked, but the
        // wait still runs, so a test can try and go on.
        if (button is not { IsShown: true }) return false;
        Vector2 at = Vector2.Transform(button.Corner + button.Size / 2, button.World);
        // The middle of the button is carried over to the stage, and whatever lies on top there
        // must be the button or something inside it. A popup or the click prevention above it
        // makes the touch fail, as it would for a finger.
        bool reached = button.Touchable && Input.Hit(game.Host.Stage, at) is { } hit && hit.IsBelow(button);
        if (reached) button.Clicked!(button);
        game.Run(wait);
        return reached;
    }

    void Back()
    {
        // The key only lies in the queue until the game runs, so the step after it is needed.
        game.Host.Input.Add(new(InputKind.Back));
        game.Run(0.3);
    }

    /// <summary>The player can't do anything until the answer has come.</summary>
    bool IsCovered => game.Host.Stage.Root.All<Widget>().Select(w => w.Node).FirstOrDefault(n => n.Name == "ClickPrevention") is { IsShown: true }
        || Scene.Node.Find("ClickPrevention") is { IsShown: true };

    static BigInteger Has(int item) => Data.GetMarkItemAmount(item);

    /// <summary>
    /// The amount is given as a number of its own, because client and server could also agree on a
    /// wrong one.
    /// </summary>
    void Agree(int item, BigInteger amount) => Assert.Equal((amount, amount), (Has(item), test.Client.Balance(item)));

    /// <summary>Whoever taps "challenge" and then thinks better of it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_waits_can_be_left(bool byCross)
    {
        const string Join = "api/Arena/ArenaJoinEX";
        Node opponent = Ui.Child("Arena/BattlePopup"), sign = AdsManager.Ins.Node;
        void Leave()
        {
            if (byCross) game.Touch(opponent.Child("CloseButton"), 0.3);
            else Back();
        }

        OpenOpponent(0);
        Assert.DoesNotContain(sign.Children, panel => panel.IsShown);
        // The check of the line is held before it reaches the server, so the join itself hasn't
        // been sent and leaving must still be free.
        Hold("Common/verifyNetworkState", back: false);
        // Waits a whole second, since the sign that he waits doesn't have to show at once.
        Touch(opponent.Child("Popup/BattleButton"), 1);
        Assert.True(IsCovered && sign.Children.Any(panel => panel.IsShown), "he doesn't see that he waits");
        Leave();
        Assert.False(opponent.Active || IsCovered, "he can't go, though nothing has been asked");
        Arrive("Common/verifyNetworkState", back: false);
        // The check has come through after he left, and must not send the join after all.
        Assert.DoesNotContain(Join, game.Sent);

        // Once the server has been asked he learns what came of it.
        Ui.Child("Arena").Child("CloseButton").Clicked!(null);
        OpenOpponent(0);
        Hold("Arena/ArenaJoin");
        Touch(opponent.Child("Popup/BattleButton"));
        Leave();
        Assert.True(opponent.Active && IsCovered);
        // This time the server has already taken the join, so he had to stay, and its answer leads
        // into the fight.
        Arrive("Arena/ArenaJoin");
        Assert.True(BattleSceneManager.Ins.isArena && !opponent.Active);
        game.MayDiffer = true;
    }

    /// <summary>
    /// The request names what should be left, 10 - 3 = 7, but the found horn reaches the server
    /// first. Taken literally the 7 would swallow it. Right is 10 + 1 - 3 = 8, on both sides.
    /// </summary>
    [Fact]
    public void A_horn_found_while_others_are_blown()
    {
        Hold("Gacha/GachaSummons", back: false);
        int stones = 0;
        Requests.GachaSummons(10, 3, Horn, 7, Has(Items.MemoryStone) + stones, _ => { });
        game.Run(0.3);
        Requests.SaveItem([new(Horn, 1, false)]);
        game.Run(0.3);
        Arrive("Gacha/GachaSummons", back: false);
        Data.RefillOptions();
        Agree(Horn, 8);
    }

    /// <summary>
    /// The same sum the other way round: the horns are blown while the find is still on its way to
    /// the server.
    /// </summary>
    [Fact]
    public void A_find_on_its_way_while_horns_are_blown()
    {
        Hold("Inventory/SaveItem", back: false);
        Requests.SaveItem([new(Horn, 1, false)]);
        game.Run(0.3);
        Requests.GachaSummons(10, 3, Horn, 7, Has(Items.MemoryStone), _ => { });
        game.Run(0.3);
        Arrive("Inventory/SaveItem", back: false);
        Data.RefillOptions();
        Agree(Horn, 8);
    }

    /// <summary>
    /// Here the server already has 11 boxes while the client, still without its answer, reckons
    /// with 10 and asks for 8 to be left. Two are opened, so 9 must remain, and the 40 stones come
    /// on top of 10,000.
    /// </summary>
    [Fact]
    public void A_box_found_while_others_are_opened()
    {
        Hold("Inventory/SaveItem");
        Requests.SaveItem([new(StoneBox, 1, false)]);
        game.Run(0.3);
        Requests.UseInventoryItem(StoneBox, Has(StoneBox) - 2, Items.MemoryStone, Has(Items.MemoryStone) + 40, _ => { });
        game.Run(0.3);
        Arrive("Inventory/SaveItem");
        Agree(StoneBox, 9);
        Agree(Items.MemoryStone, 10_040);
    }

    /// <summary>It hangs for longer than anything else is waited for.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Boxes_that_are_opened_while_a_find_hangs_do_not_come_back(bool back)
    {
        // Held in either direction: the server has heard nothing of the find, or it has booked it
        // and the client doesn't know.
        Hold("Inventory/SaveItem", back);
        Requests.SaveItem([new(StoneBox, 1, false)]);
        game.Run(2);
        // All ten boxes are opened, so only the found one may remain.
        Requests.UseInventoryItem(StoneBox, 0, Items.MemoryStone, Has(Items.MemoryStone) + 200, _ => { });
        // Taken out of held without being released: the first message goes on hanging, but another
        // try on the same path gets through during the 23 seconds.
        held.Remove(("api/Inventory/SaveItemEX", back), out TaskCompletionSource? first);
        game.Run(23);
        Agree(StoneBox, 1);
        // Now the first message comes as well. The find must not be counted a second time, nor may
        // an old balance bring the opened boxes back.
        first!.SetResult();
        game.Run(1);
        Agree(StoneBox, 1);
    }

    [Fact]
    public void A_level_bought_while_the_heros_strength_is_asked_for()
    {
        Data.AddGold(1_000_000);
        game.Run(0.3);
        Ui.SaveInfoOpen();
        // The strength is asked for before the level is bought, so its answer may still tell of
        // the level before. What counts in the end is the attack at level 2.
        Requests.GetSaveStatInfo();
        Click(Ui.Child("TavinInfo/Level/LevelUp/LevelUpButton_1"), 1);
        Assert.Equal(Prices.HeroStat(PlayTest.World, 2)["attack"], Data.r_tavin_stat.Attack);
    }

    /// <summary>
    /// The 80 stones of the boxes are booked at the server, but their answer is held. Meanwhile a
    /// horn brings more, and the client names a total without the 80. Neither gain may get lost.
    /// </summary>
    [Fact]
    public void Stones_from_two_sides()
    {
        Hold("Inventory/UseInventoryItem");
        Requests.UseInventoryItem(StoneBox, Has(StoneBox) - 4, Items.MemoryStone, Has(Items.MemoryStone) + 80, _ => { });
        game.Run(0.3);
        Requests.GachaSummons(10, 1, Horn, 9, Has(Items.MemoryStone) + 1, _ => { });
        game.Run(0.3);
        Arrive("Inventory/UseInventoryItem");
        Data.RefillOptions();
        Assert.Empty(SameState.Differences(test));
        // The horn's box_reward_id leads to its offer, and memory_min there says how many stones
        // one horn brings, at least 1.
        r_gacha offer = Data.r_gacha_list.First(g => g.gacha_origin_id == Data.r_item_list.First(i => i.item_id == Horn).box_reward_id);
        Agree(Items.MemoryStone, 10_080 + BigInteger.Max(1, offer.memory_min));
    }

    /// <param name="queue">Both have waited for a third answer until their patience ended.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Dia_answers_overtake_each_other(bool queue)
    {
        // The answer about the slot is held and the one about the treasure overtakes it. When the
        // older one arrives last, its balance is out of date and must not replace the newer one.
        Hold("Explore/BuyExploreSlot");
        if (queue)
        {
            // With the queue, a call for the mail is stuck in front of both purchases, and the 12
            // seconds below outlast the wait for it.
            Hold("Mail/LoadMail");
            Requests.LoadMail(_ => { });
            game.Run(0.3);
        }
        Requests.BuyExploreSlot(2, _ => { });
        game.Run(0.3);
        Requests.BuyTreasure(0, (_, _) => { });
        game.Run(queue ? 12 : 0.3);
        Arrive("Explore/BuyExploreSlot");
        if (queue) Arrive("Mail/LoadMail");
        Data.RefillOptions();
        Assert.Equal(test.Client.Balance(Items.Dia), Has(Items.Dia));
    }

    /// <summary>
    /// The quest's price is taken from a balance that doesn't contain the 500 still on their way.
    /// Right after the find arrives, and without another upload, both sides must have the old
    /// amount plus 500 minus the price.
    /// </summary>
    [Fact]
    public void Gold_from_two_sides_is_at_the_server_before_the_next_upload()
    {
        Data.AddGold(100_000);
        // Uploads the 100,000 first, so that client and server start from the same amount.
        Data.RefreshPlayerData();
        game.Run(0.5);
        BigInteger before = Has(Items.Gold);
        BigInteger price = Data.r_quest_list[0].CostAt(0);
        Hold("Inventory/SaveItem", back: false);
        Requests.SaveItem([new(Items.Gold, 500, false)]);
        game.Run(0.3);
        Requests.QuestLevelUp(Data.r_quest_list[0].quest_id, 0, 1, Has(Items.Gold) - price, _ => { });
        game.Run(0.3);
        Arrive("Inventory/SaveItem", back: false);
        Agree(Items.Gold, before + 500 - price);
    }

    /// <summary>
    /// The answer is held on its way back, so the ticket is already spent. Whether the cross can be
    /// reached doesn't matter here: the fight has to begin either way.
    /// </summary>
    [Fact]
    public void An_arena_opponent_who_was_left()
    {
        OpenOpponent(0);
        Hold("Arena/ArenaJoin");
        Touch(Ui.Child("Arena/BattlePopup/Popup/BattleButton"));
        Touch(Ui.Child("Arena/BattlePopup/CloseButton"));
        Arrive("Arena/ArenaJoin");
        Assert.True(BattleSceneManager.Ins.isArena, "the ticket is gone and there is no fight");
        game.MayDiffer = true;
    }

    [Fact]
    public void An_arena_opponent_in_anothers_place()
    {
        Node[] rows = OpenOpponent(0);
        Hold("Arena/ArenaJoin");
        Touch(Ui.Child("Arena/BattlePopup/Popup/BattleButton"));
        // Remembered before the popup can be closed and filled with the next opponent. The event
        // tells whom the fight is really against, and that must be the one who was asked.
        string asked = Ui.Child<Label>("Arena/BattlePopup/Popup/Name").Text;
        Touch(Ui.Child("Arena/BattlePopup/CloseButton"));
        Touch(rows[1]);
        p_account_arena? met = null;
        Events.AddListener(EVENT_TYPE.ARENA_BATTLE_JOIN, (_, _, values) => met = (p_account_arena)values[2]!);
        Arrive("Arena/ArenaJoin");
        Assert.Equal(asked, met?.nickname);
        game.MayDiffer = true;
    }

    /// <summary>
    /// The lists are visited while fresh news is held back. He scrolls to the middle, and the news
    /// must leave him there.
    /// </summary>
    [Fact]
    public void Who_looks_through_a_list_is_not_thrown_back_when_the_answer_comes()
    {
        OpenOpponent(0);
        Back();
        Back();
        Look("Contents/List/Arena", "Arena/Battle/ScrollView", "Arena/GetArenaData");
        Back();
        Ui.OpenScreen("FrogShop");
        game.Run(1);
        Look("FrogShop/Button/WeeklyRank", "FrogShop/Ranking/ScrollView", "FrogShop/LoadFrogShopMission");

        // Half of what can be scrolled is neither the top nor the end, so a list that is set back
        // to either shows itself.
        void Look(string button, string path, string news)
        {
            Hold(news);
            Assert.True(Touch(Ui.Child(button)));
            Scroll list = Ui.Child<Scroll>(path);
            float seen = list.Most / 2;
            list.MoveTo(seen);
            // A list too short to scroll would have seen at 0 and prove nothing, so that fails as
            // well.
            Assert.True(list.Node.IsShown && seen > 0);
            Arrive(news);
            Assert.Equal(seen, list.Offset);
        }
    }

    /// <summary>
    /// Leads from the contents to the opponent's popup and returns the last three visible rows, so
    /// that a test can touch another one later. The index counts within these three.
    /// </summary>
    Node[] OpenOpponent(int which)
    {
        BattleSceneManager.Ins.Node.Active = true; // the arena takes its place
        Ui.ContentsOpen();
        game.Run(0.3);
        Touch(Ui.Child("Contents/List/Arena"), 1);
        Node[] rows = [.. Ui.Child("Arena/Battle/ScrollView/Table").Children.Where(row => row.Active).Select(row => row.Child("BattleButton")).TakeLast(3)];
        Assert.True(Touch(rows[which]));
        return rows;
    }

    /// <summary>
    /// A change to one companion waits for its answer, and the player tries to open the popup of
    /// 111003 meanwhile. The answer may close the popup it belongs to, but not this one.
    /// </summary>
    [Theory]
    [InlineData("Enhance", "Link/ButtonLink", "UnitLink")]
    [InlineData("Change", "ButtonChange", "UnitChange")]
    [InlineData("Enhance", "ButtonJoin", "UnitJoin")]
    public void A_companions_popup_that_shows_another(string page, string button, string action)
    {
        Node popup = Ui.Child("UnitList/UnitPopup");
        void Open(int unit) => Touch(Ui.Child("UnitList").All<UnitInfoCtr>().Single(card => card.Unit.unit_id == unit).Node);
        Ui.UnitListOpen();
        game.Run(0.3);
        // Joining is tried with the second companion, the other actions with the first.
        int first = action == "UnitJoin" ? Second : First;
        Open(first);
        Touch(popup.Child("Button/Button" + page));
        if (button.StartsWith("Link", StringComparison.Ordinal)) Assert.True(Touch(popup.Child("Enhance/ButtonLink")));
        Hold("Unit/" + action);
        Assert.True(Touch(popup.Child(page + "/" + button)));
        while (Scene.BackButtonList.Count > 0 && !IsCovered) Back();
        Open(111003);
        Touch(popup.Child("Button/Button" + page));
        if (button.StartsWith("Link", StringComparison.Ordinal)) Touch(popup.Child("Enhance/ButtonLink"));
        // If the cover didn't let him get to the other popup, there is nothing that could close
        // wrongly, and only the state is compared.
        bool another = popup.Active && popup.Child<Label>("LabelName").Text == Message.GetMessage(Data.r_unit_list.First(u => u.unit_id == 111003).unit_name_tk);
        (int, int)? told = null;
        Events.AddListener(EVENT_TYPE.UNIT_CHANGE, (_, _, values) => told = (((r_unit)values[0]!).unit_id, ((r_unit)values[1]!).unit_id));
        Arrive("Unit/" + action);
        Assert.Empty(SameState.Differences(test));
        if (another) Assert.True(popup.Active && (!button.StartsWith("Link", StringComparison.Ordinal) || popup.Child("Enhance/Link").Active), "another one's popup has closed");
        // Where a change was announced, the first of the two companions in it must be the one with
        // the id First.
        if (told is { } pair) Assert.Equal(First, pair.Item1);
    }

    /// <summary>
    /// He backs out of the builder's popups as far as he can while the enhancement waits. Its
    /// answer must raise the level to 2 without leaving a popup behind that the back key can't
    /// close.
    /// </summary>
    [Fact]
    public void The_builders_popup_stays_closed()
    {
        Ui.SaveInfoOpen();
        game.Run(0.2);
        Touch(Ui.Child("TavinInfo/Button/Expedition"));
        Touch(Ui.Child("TavinInfo/HideOut/Tab/Table/Slot1"));
        Assert.True(Touch(Ui.Child("TavinInfo/HideOut/Popup/BuilderPopup/ScrollView/Table/Builder1/ButtonEnhance")));
        Hold("HideOut/EnhanceBuilder");
        Assert.True(Touch(Ui.Child("TavinInfo/HideOut/Popup/BuilderEnhancePopup/Builder/ButtonEnhance")));
        while (Scene.BackButtonList.Count > 0 && !IsCovered) Back();
        Arrive("HideOut/EnhanceBuilder");
        Assert.Equal(2, Data.p_builder_list.Max(b => b.enhance_lv));
        // Three tries at most, so a popup that never closes fails the check below instead of
        // keeping the loop going for ever.
        for (int i = 0; i < 3 && Scene.BackButtonList.Count > 0; i++) Back();
        Assert.False(Ui.Child("TavinInfo/HideOut/Popup/BuilderPopup").Active, "it is open and the back key doesn't close it");
    }

    [Fact]
    public void An_item_in_anothers_place()
    {
        // The cells carry no item id that could be asked for, so the right one is found by its
        // picture, which is named after the id.
        void Open(int item) => Touch(Ui.Child("Inventory/Popup/ScrollView/Grid").Children.First(c => c.Active && c.All<Sprite>().Any(s => s.Image == $"{item}")));
        Ui.OpenScreen("Inventory");
        game.Run(0.3);
        Open(StoneBox);
        Node detail = game.Host.Stage.Root.All<InventoryDetailCtr>().First().Node;
        Hold("Inventory/UseInventoryItem");
        Assert.True(Touch(detail.Child("UsePanel/Use")));
        Touch(detail.Child("CloseButton"));
        Open(Horn);
        // Only if the horn's detail could really be opened in the meantime is it checked that the
        // box's answer leaves it open.
        bool another = detail.IsShown && detail.Child<Label>("Title/Label").Text == Message.GetMessage(Data.r_item_list.First(i => i.item_id == Horn).item_name_tk);
        Arrive("Inventory/UseInventoryItem");
        if (another) Assert.True(detail.IsShown, "another thing's popup has closed");
    }

    /// <summary>
    /// The detail is filled while he has 10 boxes. The find of 3 must change the open count to 13
    /// without the popup being opened again.
    /// </summary>
    [Fact]
    public void A_find_that_comes_while_its_detail_is_open()
    {
        Ui.OpenScreen("Inventory");
        Ui.Child<InventoryDetailCtr>("Inventory/Detail").Init(Data.r_item_list.Single(item => item.item_id == StoneBox));
        Requests.SaveItem([new(StoneBox, 3, false)]);
        game.Run(0.3);
        Assert.Equal(Message.GetMessage("COMMON_COUNT", ["13"]), Ui.Child<Label>("Inventory/Detail/Info/Count").Text);
    }

    /// <summary>
    /// The first screen opens only when its answer is there. By then he has gone to the inventory,
    /// so the late answer must not open it on top.
    /// </summary>
    [Theory]
    [InlineData("Ranking", "Ranking/LoadStageRanking")]
    [InlineData("Mail", "Mail/LoadMail")]
    public void A_screen_that_comes_late(string screen, string action)
    {
        Hold(action);
        Ui.OpenScreen(screen);
        game.Run(0.3);
        Ui.OpenScreen("Inventory");
        game.Run(0.3);
        Arrive(action);
        Assert.False(Ui.Child(screen).Active, "it opens over something else");
    }

    [Fact]
    public void One_tap_too_many_costs_no_second_ticket()
    {
        BattleSceneManager.Ins.Node.Active = true; // the golems take its place
        Ui.OpenScreen("GolemDungeon");
        game.Run(0.3);
        Node join = Ui.Child("GolemDungeon/Popup/DungeonJoin/ButtonJoin");
        // Tries the buttons with Join in their name until one brings up the popup with the last
        // one. The list is copied first because each touch may change the tree it is read from.
        foreach (Node button in Ui.Child("GolemDungeon").All<Widget>().Select(w => w.Node).Distinct().Where(n => n.Clicked != null && n.Name.Contains("Join") && n != join).ToList())
            if (Touch(button) && join.IsShown) break;
        Hold("Dungeon/GolemDungeonJoin");
        // Read before the first touch. Since only the answer is held, the server takes the ticket
        // during the touch, and a second join would cost another one before Arrive.
        BigInteger before = test.Client.Balance(Items.GolemTicket);
        Assert.True(Touch(join));
        for (int i = 0; i < 3; i++) Touch(join);
        Arrive("Dungeon/GolemDungeonJoin");
        Assert.Equal(before - 1, test.Client.Balance(Items.GolemTicket));
        game.MayDiffer = true;
    }

    [Fact]
    public void The_time_away_is_not_ended_by_a_find_that_overtakes_the_question()
    {
        Data.p_account.player_exp = 5;
        Data.RefreshPlayerData();
        game.Run(0.5);
        // The server last saw him two hours ago, and that is what the time away is reckoned from.
        // The find below arrives before the question does, and must not move that moment to now.
        test.Change("s_player", ("seen", test.Now.AddHours(-2)));
        Hold("Profile/GetOfflineTime", back: false);
        game.Host.PauseAndResume();
        game.Run(0.3);
        Requests.SaveItem([new(Horn, 1, false)]);
        game.Run(0.3);
        Arrive("Profile/GetOfflineTime", back: false);
        Assert.True(Scene.popup_top.All<PF_OfflinePopupCtr>().Any(), "nothing is paid for the time away");
    }

    [Fact]
    public void What_the_time_away_has_brought_can_be_closed_while_it_is_saved()
    {
        // The time away is set directly to 7200 seconds, two hours, so the popup has something to
        // pay without any real waiting.
        Data.p_account.player_exp = 5;
        Data.offline_time = 7200;
        Hold("Inventory/SaveItem");
        Ui.OpenOfflinePopup();
        game.Run(0.3);
        Node popup = Scene.popup_top.All<PF_OfflinePopupCtr>().Single().Node;
        Assert.True(Touch(popup.Child("Panel/GetButton")));
        Assert.True(popup.IsDestroyed, "it stays until the answer comes");
        Arrive("Inventory/SaveItem");
        // The answer comes for a popup that is already destroyed. Anything that still reaches for
        // it would show up as an error in the log.
        Assert.Equal(0, game.Host.Log.Errors);
    }

    /// <summary>
    /// The master accepts him straight at the server, so the client isn't told. It still believes
    /// in an open request when the waiting list is opened, and has to find out from the answer that
    /// he is a member.
    /// </summary>
    [Fact]
    public void Whom_a_guild_has_taken_in_meanwhile_is_led_in()
    {
        TestClient master = test.Join("master");
        SavedRow account = test.Data.Find("p_account", master.Uid)!;
        (account["player_level"], account["nickname"]) = (300, "master");
        // His level and Dia are written straight into the tables, as he has no game running that
        // could earn them.
        test.Data.Save(account);
        test.Data.Save(new SavedRow(Tables.Of("p_item")) { ["player_uid"] = master.Uid, ["item_id"] = Items.Dia, ["amount"] = 1000 });
        Assert.Equal(1, master.Play("api/Guild/GuildCreate2EX", ("guild_name", "등대지기"), ("join_level_type", 0), ("join_type", 0), ("create_cost", "0"), ("log_cost", "0")).Int("RT"));
        int guild = test.Data.Rows("p_guild_member", ("player_uid", master.Uid)).Single().Int("guild_uid");
        Ui.OpenScreen("Guild");
        game.Run(0.5);
        Requests.GuildRequest(guild, (_, _) => { });
        game.Run(0.5);
        int request = test.Data.Rows("p_guild_request", ("player_uid", test.Client.Uid)).Single().Int("request_id");
        Assert.Equal(1, master.Play("api/Guild/GuildRequestConfirmEX", ("request_id", request)).Int("RT"));
        GuildCtr screen = Ui.Panel<GuildCtr>()!;
        // Everything is closed first, so the main panel can only be visible if opening the waiting
        // list has led there.
        screen.AllPanelClose();
        screen.Panel<WaitToJoinGuildListPanelCtr>().Open();
        game.Run(0.5);
        Assert.True(screen.Panel<GuildMainPanelCtr>().Node.IsShown, "it says that there are no requests");
    }

    /// <summary>Neighbours answer a request when somebody asks for it.</summary>
    [Fact]
    public void Whom_neighbours_take_in_is_led_in()
    {
        test.Change("p_account", ("player_level", 300));
        test.Join("another").Play("api/Guild/GuildRecommendListEX");
        int guild = test.Data.Rows("p_guild").First(g => g.Int("join_type") == (int)JOIN_TYPE.NEED_PERMISSION).Int("guild_uid");
        Requests.GuildRequest(guild, (_, _) => { });
        game.Run(0.5);
        var request = test.Data.Rows("p_guild_request", ("player_uid", test.Client.Uid)).Single();
        // The request is made two hours old, which spares the test the time neighbours take. The
        // answer then falls when the client asks about its requests.
        request["request_time"] = test.Now.AddHours(-2);
        test.Data.Save(request);
        Ui.OpenScreen("Guild");
        game.Run(0.5);
        GuildCtr screen = Ui.Panel<GuildCtr>()!;
        screen.AllPanelClose();
        screen.Panel<WaitToJoinGuildListPanelCtr>().Open();
        game.Run(0.5);
        Assert.True(screen.Panel<GuildMainPanelCtr>().Node.IsShown, "it says that there are no requests");
    }
}
