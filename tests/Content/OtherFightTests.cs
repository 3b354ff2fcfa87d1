/*
 * Plays the golem dungeon and the expedition by tapping the game's own buttons against a PlayTest
 * server, and compares what the screen shows with what the server has booked. Start creates the
 * server and the client, so it comes before everything else in a test. Most tests then enter with
 * Visit or Climb, fix the hero's strength with MakeHero, let Wait run until the result popup is
 * shown, and check the way back with Leave. The profile directory outlives a single client, so
 * StartAgain and Kill can open a second game on the preferences that the first one left.
 */
using System.Numerics;

namespace Tests;

/// <summary>Visits to the golems and expeditions, from the button that opens the screen back to the stage, at a real server.</summary>
public sealed class OtherFightTests : IDisposable
{
    const string Golems = "GolemDungeon", Stairs = "Expedition", GolemResult = "GolemDungeonBattle/Popup/DungeonResult", StairsResult = "ExpeditionBattle/Popup/ExpeditionResult";

    readonly string profile = Directory.CreateTempSubdirectory("profile").FullName;
    PlayTest test = null!;
    FightClient fight = null!;

    /// <summary>
    /// The client uses both the server and the directory, so it goes first and the directory last.
    /// Start must have run, as both fields are null until then.
    /// </summary>
    public void Dispose()
    {
        fight.Dispose();
        test.Dispose();
        Directory.Delete(profile, recursive: true);
    }

    /// <summary>A player who may enter everything, with so many tickets.</summary>
    void Start(DateTime? at = null, int tickets = 12)
    {
        test = PlayTest.Start(at: at);
        // These rows are changed before the client exists, so it reads them at its login and both
        // sides begin with the same numbers.
        test.Change("p_account", ("player_level", 160));
        test.Change("p_info", ("last_chapter_id", PlayTest.World.r_dungeon_list[1].need_chapter_id));
        // Step 2 is the one to climb next, which is why the tests take its pay from
        // r_expedition_list[1].
        test.Change("p_expedition", ("expedition_id", 2));
        test.SetItem(Items.GolemTicket, tickets);
        test.SetItem(Items.ExpeditionTicket, tickets);
        fight = new FightClient(test, profile: profile);
        fight.Rest(2);
        // Opens the list in which Visit and Climb look for their entries.
        Tap("BottomUI/Button/ButtonContents");
    }

    static Node Ui(string path) => Scene.uiManager!.Child(path);

    static Node Quarry(int number) => Ui("GolemDungeon/ScrollView/Table").Children[number];

    void Tap(string path) => Tap(Ui(path));

    void Tap(Node button)
    {
        // A hidden or blocked button fails here with its path, instead of a click that quietly
        // does nothing.
        Assert.True(button is { IsShown: true, Touchable: true }, button.Path);
        Script.Play(fight.Game.Host, "click " + button.Path);
        fight.Rest(0.5);
    }

    void Visit()
    {
        // The list entry is tapped only while the screen is closed, so a call also works when the
        // screen is already open.
        if (!Ui(Golems).Active) Tap("Contents/List/Dungeon");
        Tap(Quarry(0).Child("ButtonJoin"));
        Tap("GolemDungeon/Popup/DungeonJoin/ButtonJoin");
    }

    void Climb()
    {
        if (!Ui(Stairs).Active) Tap("Contents/List/Expedition");
        Tap("Expedition/CurExpedition/ButtonJoin");
        Tap("Expedition/Popup/ExpeditionJoin/ButtonJoin");
    }

    /// <summary>Waits for the end; gives the seconds until then.</summary>
    double Wait(string result)
    {
        // Looks every half second, so the time it gives can be about half a second too long. After
        // 90 seconds it gives up, and the assertion below fails.
        double begin = fight.Game.Host.Clock.Real;
        while (!Ui(result).IsShown && fight.Game.Host.Clock.Real < begin + 90) fight.Rest(0.5);
        Assert.True(Ui(result).IsShown);
        return fight.Game.Host.Clock.Real - begin;
    }

    /// <summary>The hero is back on his stage, and both sides know the same.</summary>
    void Leave(string result, string screen)
    {
        Tap(result + "/ButtonConfirm");
        fight.Run(10);
        Assert.True(Ui(screen).IsShown && Ui("ChatPanel/ChatBtn").Active && Ui("BottomUI/Panel").Active);
        Assert.Empty(SameState.Differences(test));
        // A result that still waits to be sent would stand in this preference, so empty text means
        // that the server has taken it.
        Assert.Equal("", fight.Game.Host.Preferences.Text("fight_results"));
    }

    /// <summary>
    /// The arguments are counts of zeros, not values: 40 gives a 1 with 40 zeros, and 0 would give
    /// 1. The stats go into the data of the running game, so a client must have started, and the
    /// notification tells its listeners of the change.
    /// </summary>
    static void MakeHero(int attack, int hp)
    {
        Data.r_tavin_stat.SettingTavinLevel(Row.Parse($$"""{"attack":"1{{new string('0', attack)}}","hp":"1{{new string('0', hp)}}"}"""));
        Events.PostNotification(EVENT_TYPE.TAVIN_ENHANCE_UP, null);
    }

    static string Text(string label) => Ui(label).Get<Label>().Text;

    [Fact]
    public void A_visit_to_the_golems_lasts_its_time_pays_for_all_and_can_be_repeated()
    {
        Start();
        Visit();
        MakeHero(attack: 40, hp: 40);
        Assert.InRange(Wait(GolemResult), 44, 50);
        p_dungeon best = Data.p_dungeon_list.Single();
        // This is the player's only visit, so the best kill counts are those of this fight, and
        // the pay can be worked out from them without a bonus.
        BigInteger[] gifts = FightPay.Of(Data.r_dungeon_list[0], best.Max_Monster_Kill, best.Max_Boss_Kill, _ => 0);
        Assert.True(best.Max_Monster_Kill > 20, $"{best.Max_Monster_Kill}");
        Assert.Equal("x" + Num.MarkNum(gifts[0]), Text(GolemResult + "/RewardInfo/Reward/Reward1/LabelBG/Label"));
        Assert.Equal(gifts[0], test.Client.Balance(Items.SoulStone));
        Leave(GolemResult, Golems);

        Tap(Quarry(0).Child("ButtonSweep10"));
        Tap("GolemDungeon/Popup/DungeonSweep/ButtonSweep");
        Assert.Equal("x" + Num.MarkNum(gifts[0] * 10), Text("GolemDungeon/Popup/DungeonSweepResult/RewardInfo/Reward/Reward1/LabelBG/Label"));
        Tap("GolemDungeon/Popup/DungeonSweepResult/ButtonConfirm");
        // Of the 12 tickets one went into the visit and ten into the sweep, which leaves 1. The
        // visit paid once and the sweep ten times, hence 11 times the gifts.
        Assert.Equal((gifts[0] * 11, gifts[2] * 11, 1), (test.Client.Balance(Items.SoulStone), test.Client.Balance(Items.Essence), test.Client.Balance(Items.GolemTicket)));
        Assert.Empty(SameState.Differences(test));
        Scene.BackButtonList[^1](null);
        Assert.Empty(Scene.BackButtonList);
    }

    /// <summary>The hero beats all three, falls, or is too slow.</summary>
    [Theory]
    [InlineData(60, 60, 3, 0, 25)]
    [InlineData(1, 1, 0, 0, 25)]
    [InlineData(1, 60, 0, 60, 66)]
    public void An_expedition_is_won_lost_or_runs_out_of_time(int attack, int hp, int beaten, double shortest, double longest)
    {
        Start();
        Climb();
        MakeHero(attack, hp);
        Assert.InRange(Wait(StairsResult), shortest, longest);
        // Only the beaten share of the three is paid: everything for 3, nothing for 0.
        BigInteger reward = FightPay.Part(FightPay.Of(Data.r_expedition_list[1], 0), beaten);
        Assert.Equal($"x{reward}", Text(StairsResult + "/Reward/Count/Label"));
        // Adding up the three balances spares the test from knowing which material this step pays.
        Assert.Equal(reward, test.Client.Balance(Items.Plank) + test.Client.Balance(Items.Nail) + test.Client.Balance(Items.Brick));
        // The step moves on from 2 to 3 only when all three are beaten. A partial result leaves
        // the player where he was.
        Assert.Equal(beaten == 3 ? 3 : 2, Data.p_expedition.expedition_id);
        Leave(StairsResult, Stairs);
    }

    [Fact]
    public void A_step_that_was_climbed_can_be_repeated_and_the_stairs_have_an_end()
    {
        Start();
        // One past the last step means that nothing is left to climb. The client has already
        // logged in, so its own copy has to be set as well.
        test.Change("p_expedition", ("expedition_id", Data.r_expedition_list.Count + 1));
        Data.p_expedition.expedition_id = Data.r_expedition_list.Count + 1;
        BigInteger bonus = 50 * Num.division;
        Data.p_option_list.Add(new p_option(State.OPTION.EXPEDITION_MATERIAL_GET_UP, bonus, 1, 0));
        Tap("Contents/List/Expedition");
        Assert.True(Ui("Expedition/End").IsShown && !Ui("Expedition/CurExpedition").IsShown);
        Tap("Expedition/BeforeExpedition/ButtonSweep10");
        // The server gets the same bonus as the game before the sweep is confirmed, so that both
        // work out the same pay.
        test.Give("p_option", (int)State.OPTION.EXPEDITION_MATERIAL_GET_UP, ("value", bonus));
        Tap("Expedition/Popup/ExpeditionSweep/ButtonSweep");
        Tap("Expedition/Popup/ExpeditionResult/ButtonConfirm");
        Assert.Equal(10 * FightPay.Of(Data.r_expedition_list[^1], bonus), test.Client.Balance(Items.Plank) + test.Client.Balance(Items.Nail) + test.Client.Balance(Items.Brick));
        Data.RefillOptions(); // without the bonus from nowhere
        Assert.Empty(SameState.Differences(test));
    }

    /// <summary>The player goes on, and what he has won comes when the server is back: to this game or to the next one.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void A_result_that_cannot_be_sent_is_kept(bool golems, bool endsBefore)
    {
        Start();
        if (golems) Visit(); else Climb();
        fight.Rest(1);
        // The connection goes while the fight is still on, so the entry has reached the server but
        // the result can't.
        fight.Game.Offline = true;
        MakeHero(attack: 60, hp: 60);
        string result = golems ? GolemResult : StairsResult;
        Wait(result);
        Assert.Equal(Message.GetMessage("FIGHT_RESULT_KEPT"), Text(result + "/Note"));
        // He is told that the connection is lost. A tap beside it, and he is left alone for a while.
        Node beside = Scene.popup_top.Child("PF_CommonMsg/BG");
        beside.Clicked!(beside);
        fight.Rest(3);
        Tap(result + "/ButtonConfirm");
        fight.Run(5);
        // In this case the result has to survive in the profile, because the game that won it is
        // gone before the server can be reached again.
        if (endsBefore) StartAgain();
        fight.Game.Offline = false;
        fight.Rest(15);
        Assert.Equal("", fight.Game.Host.Preferences.Text("fight_results"));
        if (golems) Assert.True(Data.p_dungeon_list.Single().Max_Monster_Kill > 10);
        else Assert.Equal(3, Data.p_expedition.expedition_id);
        Assert.Empty(SameState.Differences(test));
    }

    /// <summary>
    /// An orderly end, unlike Kill: the client is disposed and a new one opens the same profile at
    /// the same server.
    /// </summary>
    void StartAgain()
    {
        fight.Dispose();
        fight = new FightClient(test, profile: profile);
    }

    /// <summary>The game is gone all at once: only what was on the disk a moment after the last blow is left. The fight stands still until then.</summary>
    void Kill()
    {
        const string key = "fight_unfinished";
        // The value in memory is what the file has to catch up with before the game may go.
        string file = Path.Combine(profile, "preferences.json"), stands = fight.Game.Host.Preferences.Text(key);
        byte[] left = [];
        ChatPlayer.Until(IsKept, () => fight.Game.Host.Preferences.SaveNowAndThen(fight.Game.Host.Clock.Real));
        fight.Dispose();
        // Whatever Dispose has left in the file is overwritten with the bytes that were read
        // before it, as if the game had never closed properly.
        File.WriteAllBytes(file, left);
        fight = new FightClient(test, profile: profile);

        bool IsKept()
        {
            // Each look keeps the bytes it has read, so when the condition holds, they are exactly
            // those that were checked.
            try { left = File.ReadAllBytes(file); }
            catch (FileNotFoundException) { return false; } // just being replaced
            return Row.Parse(left) is { } kept && kept.Has(key) && kept.Text(key) == stands;
        }
    }

    /// <summary>What it has come to by then counts: leaving neither costs everything nor saves a ticket.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_fight_may_end_with_the_game(bool golems)
    {
        Start();
        if (golems) Visit(); else Climb();
        MakeHero(attack: 60, hp: 60);
        int met = 0;
        // Counts the kills as the game announces them, so that it can be ended right after the
        // second one.
        Events.AddListener(golems ? EVENT_TYPE.GOLEM_KILL : EVENT_TYPE.EXPEDITION_KILL, (_, _, _) => met++);
        while (met < 2) fight.Rest(0.1);
        Kill();
        fight.Run(5);
        BigInteger planks = Data.GetMarkItemAmount(Items.Plank) + Data.GetMarkItemAmount(Items.Nail) + Data.GetMarkItemAmount(Items.Brick);
        // Two golems count and one of the 12 tickets is gone. On the stairs two of three are paid,
        // but the step stays at 2.
        if (golems) Assert.Equal((2, 11), (Data.p_dungeon_list.Single().Max_Monster_Kill, Data.GetMarkItemAmount(Items.GolemTicket)));
        else Assert.Equal((2, FightPay.Part(FightPay.Of(Data.r_expedition_list[1], 0), 2)), (Data.p_expedition.expedition_id, planks));
        Assert.Empty(test.Data.Rows("s_fight"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_day_may_begin_in_the_middle(bool golems)
    {
        // It is ten seconds before five, and the fight lasts far longer, so the day changes while
        // it is on.
        Start(new DateTime(2026, 5, 15, 4, 59, 50), tickets: 1);
        if (golems) Visit(); else Climb();
        // These strengths let either fight run its full time: about 45 seconds with the golems,
        // and at least 60 on the stairs, where an attack of 10 beats nobody.
        MakeHero(attack: golems ? 40 : 1, hp: 60);
        Wait(golems ? GolemResult : StairsResult);
        // The player came with one ticket and has entered a fight, so 3 or 2 can only be there if
        // the new day has brought some.
        Assert.Equal(golems ? 3 : 2, Data.GetMarkItemAmount(golems ? Items.GolemTicket : Items.ExpeditionTicket));
        Assert.True(Data.p_reset.Reset_Time > Data.serverTime.Reset_Time);
        Leave(golems ? GolemResult : StairsResult, golems ? Golems : Stairs);
    }
}
