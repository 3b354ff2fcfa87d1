/*
 * Brings a player to the very edge of a level or chapter, lets him cross it inside the running
 * game, and at once uses what has opened. Openings pairs each level with the request that needs
 * it, and the first test runs through all of them while the answer to an upload with the old level
 * is held back. The second watches a list that is already open. Both set the server's rows before
 * Begin, since the client takes its state from there.
 */
using static Model.State;

namespace Tests;

/// <summary>Whoever has just come far enough for something reads that it is open now, goes there, and is turned away without a word.</summary>
public sealed class JustOpenedTests : GameTest
{
    const int Companion = 111002, Builder = 541001;

    /// <summary>What a level opens, and how the game asks for it. An answer above 0 is a yes.</summary>
    static readonly Dictionary<string, (int Level, Action<Action<int>> Ask)> Openings = new()
    {
        ["a fight in the arena"] = (ArenaRule.Level, done => Requests.GetArenaData(() => Requests.ArenaJoin(Other, done))),
        ["a report from the chat"] = (ChatRule.ReportLevel, done => Requests.GetArenaData(() => Requests.ChatUserReport(Other, done))),
        ["the exploration"] = (ExploreRule.FirstLevel, done => Requests.StartExplore(1, 0, Companion, 3600, done)),
        ["another way to explore"] = (ExploreRule.MoreLevel, done => Requests.BuyExploreSlot(2, done)),
        ["a builder"] = (BuildRule.FirstLevel, done => Requests.BuyBuilder(Builder, 0, done)),
        ["a guild of one's own"] = (b_guild_system.FirstLevel, done => Requests.GuildCreate("등대지기", 0, JOIN_TYPE.FREE_JOIN, done)),
    };

    public static TheoryData<string> Names => [.. Openings.Keys];

    /// <summary>
    /// The ranking has to be loaded first, which is why both openings that use this ask inside the
    /// callback of GetArenaData.
    /// </summary>
    static int Other => Data.p_arena_ranking_list.First(place => place.player_uid != Data.player_uid).player_uid;

    /// <summary>Even when an upload that doesn't know of the level yet is on its way.</summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void What_a_level_opens_is_open_at_once(string name)
    {
        (int level, Action<Action<int>> ask) = Openings[name];
        // He is given plenty of what the requests may cost, so that a refusal points to the level.
        foreach (int item in (ReadOnlySpan<int>)[Items.Dia, Items.ArenaTicket]) test.SetItem(item, 100_000);
        test.Give("p_unit", Companion);
        // One level and one point short, so the single point added below lifts him exactly to the
        // level.
        test.Change("p_account", ("player_level", level - 1), ("player_exp", PlayTest.World.r_account_level_list.Single(l => l.account_lv == level).account_exp - 1));
        Begin();
        var arrival = new TaskCompletionSource();
        // Holds only the way back of the upload, and lets everything else pass.
        game.Way = (path, back) => back && path == "api/User/UpdateUserDataEX" ? arrival.Task : null;
        Data.RefreshPlayerData();
        game.Run(0.1);
        Data.AddAccountExp(1);
        Assert.Equal(level, Data.p_account.player_level);
        // Stays 0 if the callback is never called, so silence fails just like a refusal.
        int answer = 0;
        ask(code => answer = code);
        game.Run(0.5);
        arrival.SetResult();
        game.Run(1);
        Assert.True(answer > 0);
    }

    [Fact]
    public void A_quarry_opens_while_the_player_looks_at_the_list()
    {
        // The last stage before the chapter that the second dungeon needs. One NextStage crosses
        // the border.
        r_stage place = PlayTest.World.r_stage_list.Last(s => s.chapter_id < PlayTest.World.r_dungeon_list[1].need_chapter_id);
        test.Change("p_info", ("last_chapter_id", place.chapter_id), ("stage", place.stage));
        test.Change("p_stage", ("continent_id", place.continent_id), ("chapter", place.chapter), ("cur_stage", place.stage));
        Begin();
        Ui.GolemDungeonOpen();
        game.Run(0.5);
        Data.NextStage(ref place);
        game.Run(1);
        // The row is read without opening the screen again, so the open list must have renewed
        // itself.
        Assert.True(Ui.Child("GolemDungeon/ScrollView/Table").Children[1].Child("ButtonJoin").IsShown);
    }
}
