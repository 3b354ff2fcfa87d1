/*
 * Drives the panels around the fight by events: a test posts what the fight would tell, lets the
 * game run for some seconds and reads labels, nodes or the events heard in return. Many waits end
 * just before and just after the moment when something is due, so the lengths given to Run add up
 * and must be changed together. Dispose also fails a test whose game has logged an error.
 */
using static Model.State;

namespace Tests;

/// <summary>The panels around the fight: what they show, and what the fight hears from them.</summary>
public sealed class FrameTests : IDisposable
{
    readonly PlayTest test = PlayTest.Start();
    readonly GameClient game;

    // Nobody fights before the player has a name.
    public FrameTests() => game = new GameClient(test);

    /// <summary>
    /// The errors are counted while the game still exists and compared last, so that a failure does
    /// not keep either object from being disposed.
    /// </summary>
    public void Dispose()
    {
        int errors = game.Host.Log.Errors;
        game.Dispose();
        test.Dispose();
        Assert.Equal(0, errors);
    }

    void Run(double seconds) => game.Run(seconds);

    static UIManager Ui => Scene.uiManager!;

    /// <summary>
    /// Gives "" for a node that is missing, hidden or empty, so a comparison with "" means that
    /// nothing is to be read there.
    /// </summary>
    static string Text(string path) => Ui.Find(path) is { IsShown: true } node ? node.Get<Label>().Text : "";

    static void Post(EVENT_TYPE type, params object?[] values) => Events.PostNotification(type, null, values);

    /// <summary>
    /// The list stays connected: later events of these types are added to it, so it has to be
    /// fetched before they are due.
    /// </summary>
    static List<EVENT_TYPE> Heard(params EVENT_TYPE[] types)
    {
        List<EVENT_TYPE> heard = [];
        Events.AddListener((type, _, _) => heard.Add(type), types);
        return heard;
    }

    /// <summary>
    /// Sets a unit if the fight has none yet. Tests that only write Assert.NotNull(Hero) do so for
    /// this effect.
    /// </summary>
    static UnitCtr Hero
    {
        get
        {
            UnitCtr hero = BattleSceneManager.Ins.unitCtr_Player;
            if (hero.GetBattleUnit() == null) hero.SetUnit();
            return hero;
        }
    }

    [Fact]
    public void A_new_land_stays_hidden_until_its_rings_open()
    {
        Assert.NotNull(Hero);
        Node rings = Ui.Child("TopUI/StagetInfoCtr/Rings");
        // The second visit shows that the rings, opened by the first, are closed again.
        for (int visit = 0; visit < 2; visit++)
        {
            Post(EVENT_TYPE.NEXT_CONTINENT, Data.p_stage.Continent_Id);
            // Goes on frame by frame, for at most 5 seconds, and stops in the frame where the
            // rings appear. A longer step could miss the moment when each Hole must still be 0.
            for (int step = 0; step < 300 && !rings.Active; step++) Run(1 / 60.0);
            Assert.True(rings.Active);
            Assert.All(rings.Children, ring => Assert.Equal(0, ring.Get<Plain>().Hole));
            Run(2);
        }
    }

    /// <summary>The land would flash up between the question and the other fight.</summary>
    [Fact]
    public void The_curtain_takes_a_popups_place_at_once()
    {
        Assert.NotNull(Hero);
        PopupManager.Ins.PopupCommonMsg("");
        Run(0.5);
        PopupManager.Ins.DestroyPopUpOneBtn(null);
        Post(EVENT_TYPE.GOLEMDUNGEON_JOIN, Data.r_dungeon_list[0], 45, 5f, 1);
        // One frame only: a curtain that faded in slowly would not have reached 0.8 yet.
        Run(1 / 60.0);
        Assert.InRange(Ui.Child("TopUI/StagetInfoCtr/CurtainSprite").Alpha, 0.8f, 1);
    }

    [Fact]
    public void What_opens_is_announced_and_its_card_says_until_then_when_it_will()
    {
        const string title = "TopUI/StagetInfoCtr/Card/Title", golems = "Contents/List/Dungeon/";
        Ui.ContentsOpen();
        Assert.Contains($"{Data.r_stage_list[1].chapter}", Text(golems + "Lock/TitleBG/Label"));
        // Two levels below the arena's: the first Rise must announce nothing, the second reaches
        // ArenaRule.Level.
        Data.p_account.SetPlayer_Level(ArenaRule.Level - 2);
        Rise();
        Assert.Equal("", Text(title));
        Rise();
        Assert.Contains(Message.GetMessage("UI_CONTENTS_ARENA"), Text(title));
        Assert.True(Ui.Child("Contents/List/Arena/Open").IsShown);

        Assert.NotNull(Hero); // he goes on into the new chapter
        Data.p_stage.SetChapter(2);
        Data.p_info.last_chapter_id = Data.r_dungeon_list[0].Need_Chapter_Id;
        Post(EVENT_TYPE.NEXT_CONTINENT, Data.p_stage.Continent_Id);
        Post(EVENT_TYPE.BOSS_KILL_CHANGE);
        Run(1);
        Assert.Equal(Message.GetMessage(Data.r_dungeon_list[0].dungeon_name_tk), Text(title));
        Ui.ContentsOpen();
        Assert.True(Ui.Child(golems + "Open").IsShown);

        // A new land tells its own name first.
        r_stage land = Data.r_stage_list.First(s => s.chapter == 1 && Data.r_dungeon_list.Exists(quarry => quarry.Need_Chapter_Id == s.chapter_id));
        // A quarry needs the first chapter of this land, so two cards are due at once: the land's
        // name and the quarry's. The quarry's must still come after ShowOpened has put another
        // card in between.
        Data.p_stage.SetContinent_Id(land.continent_id);
        Data.p_stage.SetChapter(1);
        Data.p_info.last_chapter_id = land.chapter_id;
        Post(EVENT_TYPE.NEXT_CONTINENT, land.continent_id);
        Post(EVENT_TYPE.BOSS_KILL_CHANGE);
        Run(1);
        Assert.Equal(Message.GetMessage(Data.r_continent_list.Find(c => c.continent_id == land.continent_id)!.continent_name), Text(title));
        Ui.stageInfoCtr!.ShowOpened(ExploreRule.FirstLevel); // takes its place
        Run(6);
        Assert.Equal(Message.GetMessage(Data.r_dungeon_list.Find(quarry => quarry.Need_Chapter_Id == land.chapter_id)!.dungeon_name_tk), Text(title));

        // Adds just what is missing to the next level, so each call raises the player by one.
        static void Rise() => Data.AddAccountExp((int)(Data.p_account.next_exp - Data.p_account.player_exp));
    }

    [Fact]
    public void The_quarry_that_pays_best_is_in_sight()
    {
        Node list = Ui.Child("GolemDungeon/ScrollView");
        // The last chapter is set to the one that the quarry at this index needs. All three are
        // visited in one game, so the list has to find its place anew at each opening.
        foreach (int best in (ReadOnlySpan<int>)[0, 3, 6]) // weeks may lie between, in the same run of the game
        {
            Data.p_info.last_chapter_id = Data.r_dungeon_list[best].Need_Chapter_Id;
            Ui.AllClose();
            Ui.OpenScreen("GolemDungeon");
            Run(0.5);
            Assert.True(list.Contains(GameClient.Middle(list.Child("Table").Children[best].Child("ButtonJoin"))));
        }
    }

    [Fact]
    public void A_boss_who_stands_to_the_end_of_his_time_sends_the_player_back()
    {
        const string clock = "TopUI/StagetInfoCtr/BossInfoCtr/BossTime/Label", stage = "TopUI/StagetInfoCtr/StageLabel";
        Post(EVENT_TYPE.NEXT_FILED, 12, 10);
        Assert.EndsWith(" 10/10", Text(stage));
        Post(EVENT_TYPE.BOSS_APPEAR, 75, Hero);
        Assert.Equal("01:15", Text(clock));
        Post(EVENT_TYPE.UNIT_DEAD, Hero.GetBattleUnit());
        Assert.Equal("", Text(clock));

        // Either event ends the boss's fight. The player is sent back 2 seconds after the time is
        // up, here after 1 + 2 = 3, so an end at 2.9 still comes early enough, and the further
        // second shows that nothing follows.
        foreach (Action end in (Action[])[() => Post(EVENT_TYPE.UNIT_DEAD_EFFECT, Hero.GetBattleUnit()), () => Post(EVENT_TYPE.MONSTER_APPEAR, Hero)])
        {
            Post(EVENT_TYPE.BOSS_APPEAR, 1, Hero);
            Run(2.9);
            end();
            Run(1);
            Assert.Equal(1, Data.p_stage.boss_kill);
        }

        // The 5 seconds without a network do not count. After that 30 + 2 = 32 must pass: at 31.9
        // the clock shows 00:00 and boss_kill is still 1, at 32.1 it is 0.
        Post(EVENT_TYPE.BOSS_APPEAR, 30, Hero);
        Data.isConnectNetwork = false; // no hit counts, nor does the time
        Run(5);
        Data.isConnectNetwork = true;
        Run(31.9);
        Assert.Equal(("00:00", 1), (Text(clock), Data.p_stage.boss_kill));
        Run(0.2);
        Assert.Equal(0, Data.p_stage.boss_kill);
        Assert.EndsWith(" ∞", Text(stage));
        Assert.NotEqual("", Text("TopUI/StagetInfoCtr/Card/Line")); // what would help
    }

    public static TheoryData<EVENT_TYPE, EVENT_TYPE, EVENT_TYPE, EVENT_TYPE> OtherFights => new()
    {
        { EVENT_TYPE.GOLEMDUNGEON_JOIN, EVENT_TYPE.GOLEMDUNGEON_MAP_CHANGE, EVENT_TYPE.GOLEMDUNGEON_BATTLE_END, EVENT_TYPE.GOLEMDUNGEON_END },
        { EVENT_TYPE.ARENA_BATTLE_JOIN, EVENT_TYPE.ARENA_BATTLE_MAP_CHANGE, EVENT_TYPE.ARENA_BATTLE_RESULT, EVENT_TYPE.ARENA_BATTLE_END },
        { EVENT_TYPE.EXPEDITION_JOIN, EVENT_TYPE.EXPEDITION_MAP_CHANGE, EVENT_TYPE.EXPEDITION_BATTLE_END, EVENT_TYPE.EXPEDITION_END },
    };

    [Theory]
    [MemberData(nameof(OtherFights))]
    public void After_another_fight_the_frame_is_as_it_was(EVENT_TYPE join, EVENT_TYPE changed, EVENT_TYPE over, EVENT_TYPE end)
    {
        Run(1.1);
        // Shown leaves out the nodes of BossTime, so the clock of the boss who appears below makes
        // no difference to this picture.
        string before = Shown();
        var heard = Heard(changed, over, EVENT_TYPE.BOSS_KILL_CHANGE);
        // If it ran on, this clock would send the player back after 3 + 2 seconds.
        // BOSS_KILL_CHANGE is listened to only to show that it does not come.
        Post(EVENT_TYPE.BOSS_APPEAR, 3, Hero);
        var player = new p_account_arena(Row.Blank) { player_level = 1 };
        Data.p_arena_tavin = Data.p_tavin;
        if (join == EVENT_TYPE.ARENA_BATTLE_JOIN) Post(join, player, null, player, null, null);
        else if (join == EVENT_TYPE.EXPEDITION_JOIN) Post(join, Data.r_expedition_list[0]);
        else Post(join, Data.r_dungeon_list[0], 5, 12.5f, 1);
        // The arena is looked at in the middle of its fight. The others run 3 seconds beyond the
        // expedition's battle_time, so that their clock has run out.
        Run(join == EVENT_TYPE.ARENA_BATTLE_JOIN ? 20 : Data.r_expedition_list[0].battle_time + 3);
        Assert.NotEqual(before, Shown());
        // The boss's clock has stopped; that of the other fight has told its end once. The arena's still runs.
        Assert.Equal(over == EVENT_TYPE.ARENA_BATTLE_RESULT ? [changed] : [changed, over], heard);
        Post(end);
        Run(1.2);
        while (Scene.BackButtonList.Count > 0) Scene.BackButtonList[^1](null); // the screen that led there
        Run(0.5);
        Assert.Equal(before, Shown());
    }

    /// <summary>What is seen of the heads-up panels.</summary>
    static string Shown() => string.Join('\n', ((string[])["TopLeftUI", "TopRightUI", "TopUI"]).SelectMany(panel => Ui.Child(panel).All<Widget>())
        .Where(w => w.Node is { IsShown: true, ShownAlpha: > 0 } node && !node.Path.Contains("BossTime", StringComparison.Ordinal)).Select(w => w.Node.Path).Distinct());

    [Fact]
    public void The_anima_rise_waits_lasts_and_waits_again()
    {
        r_tavin_skill skill = Data.r_tavin_skill_list.First(s => s.skill_id == Ids.AnimaRise);
        var heard = Heard(EVENT_TYPE.ANIMARISE_READY, EVENT_TYPE.ANIMARISE_END);
        Post(EVENT_TYPE.TAVIN_INFO_UPDATE, Hero.GetBattleUnit());
        Run(1);
        Assert.Empty(heard);

        // The rows below are put into the client's data alone, so it may differ from the server's.
        // The option of 20,000,000 shortens the wait to ccol_time / 1.2: 600 seconds would become
        // 500.
        game.MayDiffer = true;
        Data.p_tavin_skill_list[Ids.AnimaRise] = new p_tavin_skill(Row.Blank) { skill_id = Ids.AnimaRise, skill_level = 1 };
        Data.p_option_list.Add(new p_option(OPTION.ANIMA_RISE_COOL_DOWN, 20_000_000, 1, 0));
        Post(EVENT_TYPE.TAVIN_INFO_UPDATE_OPTION, Hero.GetBattleUnit(), skill.skill_effect);
        Run(0.2);
        Assert.Equal([EVENT_TYPE.ANIMARISE_READY], heard);

        // Not sent through Post, which gives null as the sender, because here the Hero goes along.
        Events.PostNotification(EVENT_TYPE.ANIMARISE_USE, Hero);
        Run(skill.maintain_time - 0.3);
        Assert.Single(heard);
        Run(0.6);
        Assert.Equal(EVENT_TYPE.ANIMARISE_END, heard[^1]);
        // The wait counts from the end of the skill, not from its use. About 0.3 seconds of it
        // have passed, so this stops 0.7 before it is over, and the 1.5 below lead 0.8 beyond.
        Run(skill.ccol_time / 1.2 - 1);
        Assert.Equal(2, heard.Count);
        Run(1.5);
        Assert.Equal(EVENT_TYPE.ANIMARISE_READY, heard[^1]);
    }

    [Fact]
    public void Equipment_acts_by_itself_after_its_own_wait()
    {
        game.MayDiffer = true;
        foreach (int id in (int[])[Ids.GiftNet, Ids.FistOfPatience, Ids.NotebookOfTwenty])
            Data.p_equip_list.Add(new p_equip(Row.Blank) { equip_id = id, equip_effect_level = [20, 0, 0] });
        List<EVENT_TYPE> strikes = Heard(EVENT_TYPE.TAVIN_DPS_ABLE), heard = Heard(EVENT_TYPE.GET_GIFT_AUTO_ABLE, EVENT_TYPE.BOSS_20KILL_GET);
        Post(EVENT_TYPE.TAVIN_INFO_UPDATE, Hero.GetBattleUnit());
        Assert.Equal([EVENT_TYPE.GET_GIFT_AUTO_ABLE], heard);

        // 300 seconds less 1.5 for each of 20 levels, and one more in which 00:00 is shown.
        Post(EVENT_TYPE.GET_GIFT_AUTO);
        Assert.Equal("04:30", Text("TopLeftUI/Skill/GiftGetAuto/Label"));
        // The first strike is due 8 seconds after the update: none at 7.9, one at 8.1.
        Run(7.9);
        Assert.Empty(strikes);
        Run(0.2);
        Assert.Single(strikes);
        // Makes 270.5 seconds since the gift was taken, just short of the 271; one more second
        // leads past them. The last Run ends at 1201.5, when BOSS_20KILL_GET must be the newest
        // event.
        Run(270.5 - 8.1);
        Assert.Single(heard);
        Run(1);
        Assert.Equal(2, heard.Count);
        Run(1201 - 271);
        Assert.Equal(EVENT_TYPE.BOSS_20KILL_GET, heard[^1]);
    }

    [Fact]
    public void Of_two_hot_times_the_later_one_counts_until_it_closes()
    {
        DateTime now = Data.serverTime.Reset_Time;
        r_hot_time Hours(int from, int to, float gold) => new(Row.Blank) { open_time = now.AddSeconds(from), close_time = now.AddSeconds(to), increase_value1 = gold };
        // From 10 to 20 both are open, and the one that opened later counts, although it stands
        // first in the list. This gives 0, then 2 from 5, 3 from 10, 2 again from 20 and 0 after
        // 30.
        Data.r_hot_time_list = [Hours(10, 20, 3), Hours(5, 30, 2)];
        var factors = new List<float>();
        for (int second = 0; second < 32; second++)
        {
            Run(1);
            factors.Add(Data.HotTime?.Increase_Value1 ?? 0);
        }
        // Equal neighbours are drawn together, so the sequence is checked and not the exact second
        // of a change.
        Assert.Equal([0, 2, 3, 2, 0], factors.Aggregate(new List<float>(), (runs, f) => { if (runs.Count == 0 || runs[^1] != f) runs.Add(f); return runs; }));
    }

    [Fact]
    public void The_next_day_begins_by_itself_also_after_an_hour_without_a_server()
    {
        // The day ends after 3 seconds, within the hour offline. The clock then waits at zero, and
        // the gift of 7 must be gone once the server can be reached again.
        Data.p_reset.SetReset_Time(Data.serverTime.Reset_Time.AddSeconds(3));
        Data.p_gift = new p_gift(Row.Blank) { amount = 7 };
        game.Offline = true;
        Run(3600);
        Assert.Equal("00:00:00", Text("TopLeftUI/AirGia/ResetTimeLabel"));
        game.Offline = false;
        Run(10);
        Assert.Equal(0, Data.p_gift.Amount);
        Assert.NotEmpty(Data.item_list);
        // The following reset lies about 17 hours after the start of the test, so an hour and 10
        // seconds later some 15:59:50 are left.
        Assert.StartsWith("15:59:", Text("TopLeftUI/AirGia/ResetTimeLabel"));
        // An answer that holds no tables must not empty the player's items.
        Data.NextDay(Row.Parse("{}"));
        Assert.NotEmpty(Data.item_list);
    }

    /// <summary>The server's clock was a day ahead, and is put right.</summary>
    [Fact]
    public void The_next_day_comes_in_time_when_the_clock_has_been_put_back()
    {
        // The reset is moved a day too far. After 10 seconds the label must count from under 17
        // hours again, not from under 41.
        Data.p_reset.SetReset_Time(Data.p_reset.Reset_Time.AddDays(1));
        Run(10);
        Assert.StartsWith("16:59:", Text("TopLeftUI/AirGia/ResetTimeLabel"));
    }

    [Fact]
    public void The_chat_button_shows_the_newest_message_that_the_player_wants_to_see()
    {
        p_chat_data Said(string text, int second, int channel = 1) =>
            new() { player_name = "Yeoul", chat_text = text, chat_time = test.Now.AddSeconds(second), channel_num = channel };
        (Data.optionChat, Data.optionGuildChat) = (true, false);
        string shown = "";
        // "late" has the same second as "a" and does not replace it. The guild's message is newer
        // but switched off, and leaves the button empty until "c" comes.
        foreach (p_chat_data data in (p_chat_data[])[Said("a", 1), Said("late", 1), Said("b", 2), Said("guild", 3, 100), Said("c", 4)])
        {
            Ui.SetChatBtnTxt(data);
            shown += Text("ChatPanel/ChatBtn/Txt") + "|";
        }
        Assert.Equal("Yeoul: a|Yeoul: a|Yeoul: b||Yeoul: c|", shown);
        Data.optionChat = false;
        Ui.RefreshLastChatState();
        Assert.Equal("", Text("ChatPanel/ChatBtn/Txt"));
    }

    [Fact]
    public void A_gain_is_shown_for_a_moment_and_the_balance_counts_to_its_new_value()
    {
        const string purse = "TopUI/TopInfo/Gold/";
        Data.MinusGold(Data.GetMarkItemAmount(Items.Gold));
        Run(1);
        Data.AddGold(5000);
        Run(0.1);
        // After 0.1 seconds the balance is still on its way from 0 to 5000, while the gain already
        // stands there in full.
        Assert.InRange(int.Parse(Text(purse + "LabelAmount")), 1, 4999);
        Assert.Equal("[98FD60]+5000", Text(purse + "LabelGet"));
        Data.MinusGold(1000);
        // The loss takes the gain's place without waiting for it to fade. After 0.3 seconds it is
        // still fully seen and the balance has arrived at 4000; after 0.7 it is gone.
        Run(0.3);
        Assert.Equal(("4000", "[005AFF]-1000", 1f), (Text(purse + "LabelAmount"), Text(purse + "LabelGet"), Ui.Child(purse + "LabelGet").Alpha));
        Run(0.4);
        Assert.Equal(0, Ui.Child(purse + "LabelGet").Alpha);
    }
}
