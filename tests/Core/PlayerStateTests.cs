/*
 * Checks the rules of the player's state in Data on the test host, without a running game. Most
 * tests write records straight into Data, call one operation and compare balances, records or the
 * events that Heard has noted in their order. Others put a copy into the host's Preferences first,
 * as loading weighs such a copy against the record in Data. The copies belong to player 7, who is
 * also the player of the test host, and a different number makes them foreign.
 */
using System.Numerics;
using static Model.State;

namespace Tests;

/// <summary>Balances, progress, copies on the device and counters.</summary>
public sealed class PlayerStateTests : CoreTest
{
    /// <summary>
    /// The 20,000 reach the balance at once, the next two single coins are held back, and the third
    /// brings all three, which makes 20,003. In the list of events 28 is the changed balance and 29
    /// the effect: the first gain asks for no effect, the two held back show only theirs, and the
    /// third causes both.
    /// </summary>
    [Fact]
    public void Small_gains_reach_the_balance_together_and_show_each_time()
    {
        var heard = Heard(EVENT_TYPE.GET_GOLD, EVENT_TYPE.GET_GOLD_EFFECT);
        Data.AddGold(20_000, effect: false);
        for (int i = 0; i < 2; i++) Data.AddGold(1);
        Assert.Equal(20_000, Balance(Items.Gold));
        Data.AddGold(1);
        Assert.Equal(20_003, Balance(Items.Gold));
        Assert.Equal(20_003, Data.mission_count.Total_gold_get_count);
        Assert.Equal("28 29 29 28 29", string.Join(' ', heard.Select(h => (int)h.Type)));

        Data.MinusGold(3);
        Assert.Equal(20_000, Balance(Items.Gold));
        // The copy on the device is up to date right after spending, and it keeps the amount as
        // text.
        Assert.Contains("\"amountList\":\"20000\"", host.Preferences.Text("item_gold"));
    }

    [Fact]
    public void An_event_reaches_its_listeners_only_with_what_it_carries()
    {
        var heard = Heard(EVENT_TYPE.GET_DIA_EFFECT, EVENT_TYPE.BOSS_APPEAR, EVENT_TYPE.GET_DIA);
        Events.PostNotification(EVENT_TYPE.GET_DIA_EFFECT, null, 30);
        // The number is posted as an int and arrives as a BigInteger.
        Assert.Equal((EVENT_TYPE.GET_DIA_EFFECT, new BigInteger(30)), heard.Single());
        // A float in place of the int, no number at all, one value too few and one too many. Each
        // is refused where it is posted, before a listener is called.
        foreach (object?[] values in (object?[][])[[60f, null], [null, null], [60], [60, null, 1]])
            Assert.Throws<ArgumentException>(() => Events.PostNotification(EVENT_TYPE.BOSS_APPEAR, null, values));
        Assert.Throws<ArgumentException>(() => Events.PostNotification(EVENT_TYPE.GET_DIA, null, 30));
        Assert.Single(heard);
    }

    [Fact]
    public void A_hot_time_raises_what_is_earned()
    {
        // The first factor applies to gold and the second to elixir, so 50 become 100 and 75. The
        // late closing time keeps the hot time running.
        Data.r_hot_time_list = [new(Row.Blank) { close_time = DateTime.MaxValue, increase_value1 = 2, increase_value2 = 1.5f }];
        Data.AddGold(50);
        Data.AddElixir(50);
        Assert.Equal((100, 75), ((int)Balance(Items.Gold), (int)Balance(Items.Elixir)));
    }

    [Theory]
    [InlineData("1 3 7", "1 3 7")]
    [InlineData("1 4 1", "1 4 1")]
    [InlineData("1 3 5", "1 3 5")]
    [InlineData("2 1 1", "1 3 5")]
    [InlineData("2 3 6", "2 3 6")]
    public void The_kept_stage_wins_when_it_is_further_on(string kept, string expected)
    {
        // The kept place is saved first, then 1 3 5 takes its place as the server's record, and
        // loading decides between them. A later chapter outweighs the stage, so 1 4 1 wins, while
        // a higher continent alone is not enough: 2 1 1 leaves 1 3 5 standing.
        Data.r_stage_list = Chapters;
        Data.p_stage = Place(kept);
        Data.StageDataSave();
        Data.p_stage = Place("1 3 5");
        Data.StageDataLoad();
        Assert.Equal(expected, $"{Data.p_stage.continent_id} {Data.p_stage.chapter} {Data.p_stage.cur_stage}");

        static p_stage Place(string place)
        {
            int[] parts = [.. place.Split(' ').Select(int.Parse)];
            return new(Row.Blank) { continent_id = parts[0], chapter = parts[1], cur_stage = parts[2] };
        }
    }

    /// <summary>
    /// The tuples hold continent, chapter and chapter id. Each chapter has 10 stages, so stage 11,
    /// chapter 9 and chapter id 8 do not exist in this world.
    /// </summary>
    static List<r_stage> Chapters => [.. new[] { (1, 3, 3), (1, 4, 4), (2, 1, 5), (2, 3, 7) }
        .Select(c => new r_stage(Row.Blank) { continent_id = c.Item1, chapter = c.Item2, chapter_id = c.Item3, stage = 10 })];

    /// <summary>A copy of another version, or a broken one, must not keep the player from his game.</summary>
    [Theory]
    [InlineData("p_stage", """{"Continent_Id":1,"Chapter":4,"Cur_Stage":2,"player_uid":7}""")]
    [InlineData("p_stage", """{"Continent_Id":1,"Chapter":9,"Cur_Stage":2,"boss_kill":1,"player_uid":7}""")]
    [InlineData("p_stage", """{"Continent_Id":1,"Chapter":4,"Cur_Stage":11,"boss_kill":1,"player_uid":7}""")]
    [InlineData("p_stage", """{"Continent_Id":1,"Chapter":"?","Cur_Stage":2,"boss_kill":1,"player_uid":7}""")]
    [InlineData("p_info", """{"play_time":9,"monster_kill":"9","last_chapter_id":4,"stage":1,"player_uid":7}""")]
    [InlineData("p_info", """{"play_time":0,"monster_kill":"0","last_chapter_id":8,"stage":1,"my_report_count":0,"report_cool_time":"01/01/2026 00:00:00","report_chat_count":0,"ban_end_time":"01/01/2026 00:00:00","player_uid":7}""")]
    public void A_copy_that_cannot_be_used_leaves_the_servers_record(string key, string copy)
    {
        // The copies fail in different ways: fields are missing, a chapter or its id is unknown,
        // the stage lies beyond the last one, or a number cannot be read.
        Data.r_stage_list = Chapters;
        (Data.p_stage.continent_id, Data.p_stage.chapter, Data.p_stage.cur_stage) = (1, 3, 5);
        (Data.p_info.last_chapter_id, Data.p_info.stage) = (3, 5);
        // Both loads run in every case, but only the record named by the key has a copy.
        host.Preferences.Set(key, $$"""{"{{key}}":[{{copy}}]}""");
        Data.StageDataLoad();
        Data.InfoDataLoad();
        Assert.Equal((1, 3, 5), (Data.p_stage.continent_id, Data.p_stage.chapter, Data.p_stage.cur_stage));
        // The first p_info copy says 9 for the play time; the 0 shows that nothing is taken over
        // from a copy that is refused.
        Assert.Equal((0, 3, 5), (Data.p_info.play_time, Data.p_info.last_chapter_id, Data.p_info.stage));
        host.Log.ForgetErrors();
    }

    /// <summary>
    /// The copy holds 500 seconds and 12 kills, the record then 400 and 13. For player 8 the copy
    /// is foreign and changes nothing. For player 7 each value is weighed by itself and the higher
    /// one stays, hence 500 and 13. The text that breaks off in the middle leaves both as they are.
    /// </summary>
    [Fact]
    public void Copies_of_other_players_and_damaged_ones_are_left_alone()
    {
        Data.p_info.play_time = 500;
        Data.p_info.monster_kill = 12;
        Data.InfoDataSave();
        (Data.p_info.play_time, Data.p_info.monster_kill) = (400, 13);
        Data.p_account.player_uid = 8;
        Data.InfoDataLoad();
        Assert.Equal(400, Data.p_info.play_time);
        Data.p_account.player_uid = 7;
        Data.InfoDataLoad();
        Assert.Equal((500, 13), (Data.p_info.play_time, (int)Data.p_info.monster_kill));
        host.Preferences.Set("p_info", "{\"p_info\":[{\"play_ti");
        Data.InfoDataLoad();
        Assert.Equal(500, Data.p_info.play_time);
        host.Log.ForgetErrors();
    }

    [Fact]
    public void A_cleared_stage_leads_through_chapters_and_continents_to_the_end_of_the_world()
    {
        server.Answer("User/UpdateUserData", _ => null);
        r_stage Chapter(int continent, int chapter, int id) => new(Row.Blank) { continent_id = continent, chapter = chapter, chapter_id = id, stage = 2 };
        // Three chapters of two stages each, the last one on another continent. Seven calls are
        // two more than the way is long, so the last two must stay at 21/2.
        Data.r_stage_list = [Chapter(1, 1, 11), Chapter(1, 2, 12), Chapter(2, 1, 21)];
        r_stage row = Data.r_stage_list[0];
        (Data.p_stage.continent_id, Data.p_stage.chapter, Data.p_stage.cur_stage) = (1, 1, 1);
        var way = new List<string>();
        for (int i = 0; i < 7; i++)
        {
            // The row is passed by reference and exchanged when a chapter ends. NEXT_CONTINENT is
            // reported for a new chapter on the same continent too, as from 11 to 12.
            EVENT_TYPE next = Data.NextStage(ref row);
            way.Add($"{next}:{row.chapter_id}/{Data.p_stage.cur_stage}");
        }
        Assert.Equal("NEXT_STAGE:11/2 NEXT_CONTINENT:12/1 NEXT_STAGE:12/2 NEXT_CONTINENT:21/1 NEXT_STAGE:21/2 NEXT_STAGE:21/2 NEXT_STAGE:21/2", string.Join(' ', way));
        Assert.Equal((21, 2), (Data.p_info.last_chapter_id, Data.p_info.stage));
    }

    [Fact]
    public void Experience_lifts_the_account_by_one_level_a_time_up_to_the_last()
    {
        Data.r_account_level_list = [.. new long[] { 0, 100, 250 }.Select((exp, i) => new r_account_level(Row.Blank) { account_lv = i + 1, account_exp = exp })];
        Data.p_account.player_level = 1;
        // Has to follow the setting of the level, from which it works out the experience needed
        // for the next one.
        Data.p_account.NextExpSetting(Data.r_account_level_list);
        var heard = Heard(EVENT_TYPE.GET_EXP);
        // 300 is beyond the thresholds of both level 2 (100) and level 3 (250), yet one gain lifts
        // by one level only. The next point brings level 3 at 301; the two after it are dropped
        // without an event, so two events are heard in all.
        Data.AddAccountExp(300);
        Assert.Equal(2, Data.p_account.player_level);
        for (int i = 0; i < 3; i++) Data.AddAccountExp(1);
        Assert.Equal((3, 301L, 2), (Data.p_account.player_level, Data.p_account.player_exp, heard.Count));
    }

    [Fact]
    public void Bonuses_add_up_with_the_guilds_treasure()
    {
        static p_option Bonus(long value) => new(OPTION.ATTACK_UP, value, 1, 1);
        Data.p_option_list.AddRange([Bonus(1_500_000), Bonus(2_000_000)]);
        Assert.Equal(3_500_000, Common.OptionValueSum(OPTION.ATTACK_UP));

        Data.Guild = new p_guild(Row.Blank);
        // The player's treasure carries the value and the reference row the effect; they are
        // joined by the treasure id.
        Data.r_guild_treasure_list.Add(new r_guild_treasure(Row.Blank) { treasure_id = 7101, effect_id = OPTION.ATTACK_UP });
        Data.p_guild_treasure_list.Add(new p_guild_treasure(Row.Blank) { treasure_id = 7101, treasure_value = 5_000 });
        // One unit of treasure counts as 1,000,000 of an option's value: 5,000 make 5,000,000,000,
        // and the 3,500,000 from before are added.
        Assert.Equal(5_003_500_000, Common.OptionValueSum(OPTION.ATTACK_UP));
        List<p_option> mate = [Bonus(1)];
        mate[0].player_uid = 9;
        Data.p_guild_member_list.Add(new p_guild_member(Row.Blank) { player_uid = 9 });
        Assert.Equal(1, Common.OptionValueSum(OPTION.ATTACK_UP, mate)); // the server has added the treasure's
    }

    [Theory]
    [InlineData("0", "350", 0)]
    [InlineData("120", "350", 350)]
    [InlineData("400", "350", 400)]
    public void Todays_kills_go_on_from_the_higher_count_unless_the_day_is_new(string atServer, string kept, int expected)
    {
        // Set before the counter is created, because its constructor reads the kept count and the
        // mission. A 0 at the server means a new day and drops the kept 350; otherwise the higher
        // count wins, 350 over 120 and 400 over 350.
        host.Preferences.Set("today_monster_kill_count", kept);
        Data.p_mission_list = [new(Row.Blank) { mission_id = 810107, current_count = atServer }];
        Assert.Equal(expected, new mission_count().Today_monster_kill_count);
    }

    [Theory]
    [InlineData("hello!", true)]
    [InlineData("안녕 ♡", true)]
    [InlineData("レベル１００、あと９！", true)]
    [InlineData("   ", false)]
    [InlineData("two\nlines", false)]
    [InlineData("so bad", false)]
    [InlineData("so BAD", true)]
    public void Texts_are_checked_before_others_see_them(string text, bool allowed)
    {
        // The forbidden word is found inside a longer text, but only in the same case, so "so BAD"
        // passes. Blank texts and line breaks are refused whatever the list says.
        Data.r_ng_word_chat_list = [new(Row.Blank) { word = "bad" }];
        Assert.Equal(allowed, Data.CheckNGWord(text));
    }

    [Fact]
    public void Texts_come_in_the_players_language_with_their_values()
    {
        Data.r_translation_dic["X"] = new(Row.Blank) { keyword = "X", kr = "#value1/#value2", jp = "J#value1" };
        Assert.Equal("3/4", Message.GetMessage("X", ["3", "4"]));
        var label = new Node("Label", host.Stage.Root).Add<Label>();
        var bound = label.Node.Add<LabelTranslationCtr>();
        bound.SetTranslation("X", ["5"]);
        // Changing the setting alone does not touch the label. The event makes it fetch its text
        // again, with the value 5 remembered from SetTranslation.
        host.Preferences.Set("Translation", "JP");
        Events.PostNotification(EVENT_TYPE.LANGUAGE_CHANGE, null);
        Assert.Equal("J5", label.Text);
        // A text that is no keyword comes back unchanged, and its values are ignored.
        Assert.Equal("what is no keyword", Message.GetMessage("what is no keyword", ["1"]));
    }
}
