/*
 * Walks the whole game as an impatient player, with choices drawn from a seed, once on a good line
 * and once on one that changes. Play enriches the account, starts the client and takes the ways in
 * shuffled order: Follow taps along a way, Fidget disturbs what comes of it, GoHome clears
 * everything away, and Check compares the state and looks for leftovers. Tap, Back and Line record
 * their steps in trail, which Fault attaches to each new message. The faults are collected and
 * asserted only at the end, so one run can report several.
 */
using System.Numerics;
using System.Text.RegularExpressions;

namespace Tests;

/// <summary>
/// Somebody who can't wait: he spends, and in the middle of whatever follows he presses the back key, closes messages and taps again, while
/// the line comes and goes. Afterwards he has what he paid for, and everything still works.
/// RESTLESS_SEEDS names other seeds, as "7" or "1-40".
/// </summary>
public sealed class RestlessPlayerTests : IDisposable
{
    /// <summary>
    /// A way is a row of steps parted by " &gt; ". Each step is a regular expression for the end of
    /// a button's path, so dots and brackets in these pieces are pattern signs.
    /// </summary>
    const string Contents = "ButtonContents > Contents/List/", Gacha = "ButtonGacha > Gacha/Button", Hero = "ButtonTavin > TavinInfo/Button/",
        Companion = "ButtonFriend > ButtonAttack > UnitList.*PF_Unit > UnitPopup/Button/Button", Builders = Hero + "Expedition > HideOut.*Slot1 > ",
        Guild = Contents + "Guild > ", Menu = "ButtonIconView > TopRightInfo.*/Button", Shop = "ButtonShop > ShopObjs/Button/";

    /// <summary>From the bottom bar to something that costs or pays: how the paths of the buttons end.</summary>
    static readonly string[] Ways =
    [
        Contents + "Dungeon > Dungeon/ButtonJoin > DungeonJoin/ButtonJoin",
        Contents + "Dungeon > Dungeon/ButtonSweep(10)? > DungeonSweep/ButtonSweep",
        Contents + "Expedition > CurExpedition/ButtonJoin > ExpeditionJoin/ButtonJoin",
        Contents + "Expedition > BeforeExpedition/ButtonSweep(10)? > ExpeditionSweep/ButtonSweep",
        Contents + "Arena > PF_Arena/BattleButton > Popup/BattleButton",
        Contents + "Explore > UnitSelect > UnitList.*PF_Unit > Open/TimeSelect > Time/Way. > Open/ButtonStart",
        Gacha + "(Attacker|Deffender) > Summon/.*/Button(Dia|Ticket|Elixir)",
        Gacha + "Ancient > Summon/.*/Button(Dia|Ticket)",
        Gacha + "(Attacker|Deffender|Ancient) > ButtonAds",
        Shop + "(Item|Coin|Elixir) > Grid/.*/BuyButton > ShopItemPopup.*BuyButton",
        Shop + "Dia > Grid/.*/BuyButton > ShopPackagePopup.*BuyButton > YesButton",
        Shop + "Dia > AdButton",
        "SpecialGift > Popup/(Ads|Reward)Button",
        "SLEEP > Panel/AdButton",
        "SLEEP > Panel/GetButton > " + Contents + "Explore > Explore/ButtonReward",
        "SLEEP > Panel/GetButton > " + Builders + "Builder./ButtonComplete",
        "TutorialInfoCtr/Complete",
        "FrogShop > FrogShop.*Feed.*",
        "FrogShop > Button/Store > FrogStore/BuyButton > Confirm.*(Buy|Ok|Yes).*",
        "ButtonOoparts > Button/Jewel > Find/BuyButton",
        "ButtonOoparts > Button/Ancient > Set./Grid/Cell. > ElixerButton",
        Hero + "Level > LevelUpButton_.*",
        Hero + "Enhance > ButtonEvolution",
        Hero + "Enhance > Enhance/ButtonEnhance",
        Builders + "ButtonStart > BuildStartPopup/ButtonStart",
        Builders + "ButtonEnhance > Builder/ButtonEnhance",
        Companion + "Enhance > Enhance/Button(Enhance|Join)",
        Companion + "Enhance > Enhance/ButtonLink > Link/ButtonLink",
        Companion + "Change > Change/ButtonChange",
        Companion + "GoodBye > GoodBye/ButtonChange",
        "ButtonEquip > Button/Costume > PF_Costume/ButtonBuy > YesButton",
        "ButtonEquip > Button/Equip > Top/ButtonEnhance > LimitBreak/UpButton",
        "ButtonQuest > Quest/.*Button.*",
        Menu + "Inventory > Inventory.*Grid/.* > UsePanel/Use",
        Menu + "Mail > Mail.*ReceiveButton",
        Menu + "Mission > AchievementsButton/Normal > Mission.*Reward.*",
        Guild + "AttendanceButton > Buttons/.*Attendance",
        Guild + "FoodGatheringButton/Normal > Buttons/FoodGatheringButton",
        Guild + "TreasureButton > GuildTreasurePopup.*Button",
    ];

    /// <summary>
    /// Compared with the whole node name. Fidget taps these, and Check takes one that is still
    /// reachable at home for something the back key failed to close.
    /// </summary>
    static readonly string[] Crosses = ["Close", "CloseButton", "ButtonClose", "CloseBtn", "BtnClose", "btnClose", "Veil", "BlackBG"];

    /// <summary>
    /// Seconds; 0.02 and 0.3 stand twice and are therefore drawn twice as often.
    /// </summary>
    static readonly double[] Pauses = [0.02, 0.02, 0.1, 0.3, 0.3, 0.7, 1.5, 3];

    readonly PlayTest test = PlayTest.Start();
    readonly List<string> trail = [], faults = [];

    /// <summary>What his taps have asked for and made him wait for, and the buttons that they have switched off, with their pictures.</summary>
    readonly List<ServerRequest> awaited = [];
    /// <summary>
    /// The picture is kept as it was just after the tap, so that Check can tell a button that shows
    /// its change from one that looks untouched.
    /// </summary>
    readonly Dictionary<Node, string?> switchedOff = [];

    GameClient game = null!;
    Random luck = null!;
    SlowWay line = null!;
    bool isFar;
    /// <summary>
    /// Fights joined since the last end, summons begun less those finished, and the count of logged
    /// errors at the last Check.
    /// </summary>
    int fights, summons, errors;

    public void Dispose() => test.Dispose();

    public static TheoryData<int> Seeds
    {
        get
        {
            // A single number serves as both ends: "7" gives only 7, while "1-3" gives 1, 2 and 3.
            int[] ends = [.. (Environment.GetEnvironmentVariable("RESTLESS_SEEDS") ?? "1-3").Split('-').Select(int.Parse)];
            return [.. Enumerable.Range(ends[0], ends[^1] - ends[0] + 1)];
        }
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void He_breaks_nothing_at_home(int seed) => Play(seed, far: false);

    [Theory]
    [MemberData(nameof(Seeds))]
    public void He_breaks_nothing_on_a_bad_line(int seed) => Play(seed, far: true);

    void Play(int seed, bool far)
    {
        (luck, isFar) = (new(seed), far);
        // Must come before the client is made, so that the game starts with these possessions.
        Enrich();
        using GameClient client = game = new(test, luck: seed, bundles: [Studio.Project.Build("skeletons")]) { MayDiffer = true };
        line = new(game, seed, longest: 6) { IsSlow = false };
        // Any end sets the count back to 0, so a fault means two joins with no end between them.
        Events.AddListener((_, _, _) => { if (++fights > 1) Fault("two fights at once"); }, EVENT_TYPE.GOLEMDUNGEON_JOIN, EVENT_TYPE.EXPEDITION_JOIN, EVENT_TYPE.ARENA_BATTLE_JOIN);
        Events.AddListener((_, _, _) => fights = 0, EVENT_TYPE.GOLEMDUNGEON_END, EVENT_TYPE.EXPEDITION_END, EVENT_TYPE.ARENA_BATTLE_END);
        Events.AddListener((type, _, _) => summons += type == EVENT_TYPE.GACHA ? 1 : -1, EVENT_TYPE.GACHA, EVENT_TYPE.GACHA_FINISH);
        line.Run(3);
        string[] ways = [.. Ways];
        // Shuffles a copy, because Fidget relies on the order of Ways itself.
        luck.Shuffle(ways);
        foreach (string way in ways)
        {
            Reachable("ButtonQuest").ForEach(Tap);
            line.Run(0.5);
            // Cleared after the tap on the quest button, so that a fault names only the steps of
            // the present way.
            trail.Clear();
            Follow(way);
            // Draws 2 to 11 disturbances, or 22 to 31 when the way's text contains "Join" or
            // "Arena".
            for (int i = luck.Next(2, 12) + (way.Contains("Join") || way.Contains("Arena") ? 20 : 0); i > 0; i--) Fidget(way);
            // The line has to be good again before GoHome, which waits for requests under way to
            // finish.
            Line("back");
            // Without the bottom bar the remaining ways could not begin, so the walk stops and
            // reports what it has.
            if (!GoHome()) break;
            Check();
        }
        Assert.True(faults.Count == 0, $"seed {seed}:\n" + string.Join("\n", faults));
    }

    void Enrich()
    {
        test.Change("p_account", ("nickname", "Somebody"), ("player_level", 300));
        foreach (r_item item in PlayTest.World.r_item_list) test.SetItem(item.item_id, item.item_id is Items.Gold or Items.Elixir ? BigInteger.Pow(10, 12) : 50_000);
        foreach (r_unit unit in PlayTest.World.r_unit_list.Take(12)) test.Give("p_unit", unit.unit_id, ("enhance_lv", CompanionRule.LinkLevel), ("amount", 500));
        // Leaves out index 0 and every further multiple of AncientRule.Pieces.
        foreach (r_ancient_equip piece in PlayTest.World.r_ancient_equip_list.Where((_, i) => i % AncientRule.Pieces > 0)) test.Give("p_ancient_equip", piece.ancient_equip_id, ("enhance_lv", 1), ("amount", 9));
        foreach (r_builder builder in PlayTest.World.r_builder_list.Take(2)) test.Client.Play("api/HideOut/BuyBuilderEX", ("builder_id", builder.builder_id), ("cost_amount", "0"));
        test.Change("p_info", ("last_chapter_id", PlayTest.World.r_dungeon_list[1].need_chapter_id));
        test.Change("p_tavin", ("tavin_enhance", 10));
        test.Change("p_expedition", ("expedition_id", 3));
        test.Change("p_special_gift", ("reward_time", test.Now));
        foreach (r_dungeon quarry in PlayTest.World.r_dungeon_list.Take(2)) test.Give("p_dungeon", quarry.dungeon_id, ("max_monster_kill", 123));
        GuildHome.Join(test);
    }

    // The line may change just before his last tap, or within the few steps in which that is asked and answered.
    void Follow(string way)
    {
        string[] steps = way.Split(" > ");
        foreach ((int i, string step) in steps.Index())
        {
            bool isLast = i == steps.Length - 1, changesFirst = luck.Next(2) == 0;
            // The menu button is skipped when the next step can be reached already. Looking one
            // step ahead holds only because this step is never the last of a way.
            if (step == "ButtonIconView" && Reachable(steps[i + 1]).Count > 0) continue;
            if (step == "SLEEP")
            {
                trail.Add(step);
                // One to twelve hours, since the upper bound of Next is exclusive.
                game.Sleep(TimeSpan.FromHours(luck.Next(1, 13)));
                line.Run(1);
                continue;
            }
            List<Node> fitting = Reachable(step);
            if (fitting.Count == 0)
            {
                // A step that can't be reached is no fault; the way ends here and the trail shows
                // where.
                trail.Add($"(no {step})");
                return;
            }
            if (isLast && changesFirst) ChangeLine();
            Tap(fitting[luck.Next(fitting.Count)]);
            // After the last tap only 0, 1 or 2 frames pass, so that a change of line can still
            // meet the request on its way; earlier steps get half a second to open.
            line.Run(isLast ? luck.Next(3) / 60.0 : 0.5);
            if (isLast && !changesFirst) ChangeLine();
        }
    }

    void Fidget(string way)
    {
        line.Run(Pauses[luck.Next(Pauses.Length)]);
        // In one case of four he waits for a running fight to end, for at most 400 half seconds.
        if (luck.Next(4) == 0) // he is back for the fight's end
            for (int i = 0; i < 400 && BattleSceneManager.Ins.InMode; i++) line.Run(0.5);
        int what = luck.Next(12);
        // Of several messages the last one found is closed, three times in four; the action drawn
        // above still follows.
        if (Reachable("PF_CommonMsg/(BG|Panel/CloseButton)") is [.., var message] && luck.Next(4) > 0) Tap(message);
        // Of twelve equal draws, four go back, two tap any button, one a cross, three a step of
        // this way, one changes the line and one starts another way. The steps are tried from the
        // last backwards, so he taps the deepest one on show.
        if (what < 4) Back();
        else if (what < 6) Any(Buttons());
        else if (what < 7) Any(Buttons(throughCover: true).FindAll(button => Crosses.Contains(button.Name)));
        else if (what < 10) Any(way.Split(" > ").Reverse().Select(step => Reachable(step, throughCover: true)).FirstOrDefault(found => found.Count > 0) ?? []);
        else if (what < 11) ChangeLine();
        else
        {
            for (int i = 0; i < 3 && Scene.BackButtonList.Count > 0; i++) Back();
            // Half of the time the choice falls among the first five ways, the joins and sweeps of
            // dungeon and expedition and the arena, so what stands at the head of Ways matters.
            Follow(Ways[luck.Next(luck.Next(2) == 0 ? 5 : Ways.Length)]);
        }

        void Any(List<Node> buttons)
        {
            if (buttons.Count > 0) Tap(buttons[luck.Next(buttons.Count)]);
        }
    }

    void Tap(Node button)
    {
        trail.Add(Name(button));
        Vector2 at = GameClient.Middle(button);
        game.Host.Input.Add(new(InputKind.Down, at));
        line.Run(2 / 60.0);
        // Taken between press and release, so that only requests which the release starts are put
        // down to this tap.
        List<ServerRequest> before = [.. Requests.UnderWay];
        bool wasOn = button.Touchable;
        game.Host.Input.Add(new(InputKind.Up, at));
        line.Run(1 / 60.0);
        // Only a button that this very release switched off is noted.
        if (wasOn && !button.Touchable) switchedOff[button] = button.TryGet<Sprite>()?.Image;
        if (Requests.UnderWay.Except(before).FirstOrDefault(request => request.Covers) is not { } asked) return;
        // A covering request should keep him from asking again, so a second one while an earlier
        // still runs is a fault.
        if (awaited.Exists(earlier => earlier is { IsRunning: true, Covers: true })) Fault("he asks for more while he still waits for an answer");
        awaited.Add(asked);
    }

    void Back()
    {
        trail.Add("BACK");
        game.Host.Input.Add(new(InputKind.Back));
        line.Run(2 / 60.0);
    }

    void ChangeLine()
    {
        // Of seven equal draws, three cut the line, two slow it, one loses answers and one
        // restores it. On the good line nothing is drawn or changed.
        if (isFar) Line(((string[])["back", "slow", "slow", "away", "away", "away", "deaf"])[luck.Next(7)]);
    }

    void Line(string state)
    {
        // The three flags are set together, so one state replaces another; "back" matches none of
        // them and clears all.
        if (isFar) trail.Add($"[{state}]");
        (line.IsSlow, game.Offline, game.LosesAnswers) = (state == "slow", state == "away", state == "deaf");
    }

    /// <summary>Sees answers, fights and advertisements to their end and closes everything, until nothing more comes.</summary>
    bool GoHome()
    {
        // Gives up after 400 half seconds. Home must be seen three times in a row, because an
        // answer or popup may still follow the first calm look.
        for (int i = 0, calm = 0; i < 400; i++)
        {
            line.Run(0.5);
            bool isHome = Scene.BackButtonList.Count == 0 && !PopupManager.Ins.IsOpen && Requests.UnderWay.Count == 0 && !BattleSceneManager.Ins.IsElsewhere
                && Reachable("ButtonContents").Count > 0;
            calm = isHome ? calm + 1 : 0;
            if (calm == 3) return true;
            // Waits while requests run; during a fight he acts only in every eighth round, that is
            // every four seconds.
            if (isHome || Requests.UnderWay.Count > 0 || BattleSceneManager.Ins.InMode && i % 8 > 0) continue;
            int known = trail.Count;
            if (Reachable("PF_CommonMsg/Panel/CloseButton") is [var close, ..]) Tap(close);
            else if (Scene.BackButtonList.Count > 0 && !BattleSceneManager.Ins.InMode) Back();
            // From round 21 on, the steps of clearing up are dropped again, which keeps the trail
            // short enough to read.
            if (i > 20) trail.RemoveRange(known, trail.Count - known);
        }
        Fault($"no way back to the bottom bar; he reaches {string.Join(", ", Buttons().Select(Name).Distinct().Take(8))}");
        return false;
    }

    void Check()
    {
        foreach (string difference in SameState.Differences(test)) Fault(difference);
        // Compared with the count at the last Check, so an error is charged to the way that caused
        // it.
        if (game.Host.Log.Errors > errors) Fault("an error was logged");
        foreach (var fight in test.Data.Rows("s_fight")) Fault($"a ticket had no fight: {fight.Text("kind")}");
        if (summons > 0) Fault("he never saw what a summon brought");
        if (AdsManager.Ins.Node.Children.Any(sign => sign.IsShown)) Fault("the waiting sign stays");
        // Dead means still shown, not touchable and with the same picture as when it was switched
        // off; a changed picture is accepted.
        foreach ((Node button, string? image) in switchedOff)
            if (button is { IsDestroyed: false, IsShown: true, Touchable: false } && button.TryGet<Sprite>()?.Image == image) Fault($"{Name(button)} looks as before and is dead");
        if (Buttons().Find(button => Crosses.Contains(button.Name)) is { } open) Fault($"the back key doesn't reach {Name(open)}");
        // At home the back key must open a popup, and the second back closes it again before the
        // next way.
        Back();
        if (!PopupManager.Ins.IsOpen) Fault("the back key is dead");
        else Back();

        // Clears leftovers and counters so that the next way isn't blamed for this one.
        test.Data.Delete("s_fight", ("player_uid", test.Client.Uid));
        (summons, errors) = (0, game.Host.Log.Errors);
        switchedOff.Clear();
        awaited.Clear();
    }

    void Fault(string what)
    {
        // The message is compared up to its line break, so the same fault is kept once, with the
        // trail of its first occurrence.
        if (!faults.Exists(known => known.StartsWith($"* {what}\n", StringComparison.Ordinal))) faults.Add($"* {what}\n    after {string.Join(" > ", trail)}");
    }

    /// <summary>
    /// The pattern must start at a path segment: "Contents" fits "A/Contents" but not
    /// "A/ButtonContents". The inner brackets keep alternatives in a step together.
    /// </summary>
    List<Node> Reachable(string end, bool throughCover = false) => Buttons(throughCover, new($"(^|/)({end})$"));

    /// <summary>What a finger would reach now. The game's end and the settings, which log out, would end the walk.</summary>
    List<Node> Buttons(bool throughCover = false, Regex? named = null)
    {
        Node cover = Scene.Child("ClickPrevention");
        List<Node> found = [];
        // Lifts the click cover only for the search. It is touchable again before any tap, so a
        // button found through it may still be shielded when Tap presses there.
        cover.Touchable = !throughCover;
        Look(game.Host.Stage.Root);
        cover.Touchable = true;
        return found;

        void Look(Node node)
        {
            // Returning here leaves out the node together with everything below it.
            if (!node.Active || node == cover || node.Name.Contains("Setting") || node.Name == "OkButton" && node.Path.Contains("GameQuit")) return;
            // A button counts when its middle lies in the scene and the hit test there ends at it,
            // so one hidden behind something else is left out. Without a pattern any path will do.
            if (node is { Clicked: not null, Touchable: true } && named?.IsMatch(node.Path) != false && Scene.Node.Contains(GameClient.Middle(node))
                && Input.Hit(game.Host.Stage, GameClient.Middle(node)) is { } hit && hit.IsBelow(node)) found.Add(node);
            foreach (Node child in node.Children) Look(child);
        }
    }

    /// <summary>
    /// Cuts the path after the first "UI/", so "TopUI/Info/Button" becomes "Info/Button"; a path
    /// without it stays whole.
    /// </summary>
    static string Name(Node button) => button.Path[(button.Path.IndexOf("UI/", StringComparison.Ordinal) is var at and >= 0 ? at + 3 : 0)..];
}
