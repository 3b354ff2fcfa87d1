/*
 * Checks the computer-made players that fill a server: their places in the arena, their names,
 * their accounts and their equipment. xUnit makes a new instance for each test, so `test` is a
 * fresh world every time and Dispose closes it. Most tests call `Neighbours.Gather` directly with
 * a session from `Ask`, while the one about language lets ordinary requests bring them in. `Arena`
 * and `Power` then read the outcome from the stored rows.
 */
using System.Numerics;
using Server;

namespace Tests;

/// <summary>The people on a server of one's own.</summary>
public sealed class NeighbourTests : IDisposable
{
    readonly PlayTest test = PlayTest.Start();

    public void Dispose() => test.Dispose();

    /// <summary>
    /// A new session on the same server and data, which lets a test call the server's own methods
    /// without sending a request.
    /// </summary>
    Session Ask() => new(test.Server, test.Data, new Passwords());

    /// <summary>
    /// Runs from the highest tier down to 1 and by ranking within each, so the first entry is the
    /// best of all. It reads the data anew on each use, hence the tests copy what they want to
    /// compare later.
    /// </summary>
    List<SavedRow> Arena => [.. Enumerable.Range(1, ArenaRule.Tiers).Reverse().SelectMany(tier => test.Data.Between("p_arena_ranking", "ranking", 1, 10_000, ("tier", tier)))];

    BigInteger Power(SavedRow player) => test.Data.Find("p_account", player.Int("player_uid"))!.Big("attack_power");

    [Fact]
    public void They_stand_along_the_whole_road_and_walk_on_without_overtaking_each_other()
    {
        Neighbours.Gather(Ask());
        var first = Arena;
        Assert.InRange(first.Count, 450, 663);
        // OrderByDescending is stable, so players of equal power may stand in either order.
        Assert.Equal(first.OrderByDescending(Power), first);
        // Places in each tier must be 1, 2, 3 and so on, with no gap and none held twice.
        Assert.All(first.GroupBy(p => p.Int("tier")), tier => Assert.Equal(Enumerable.Range(1, tier.Count()), tier.Select(p => p.Int("ranking"))));
        // Integer division cuts off the chapter's last two digits and leaves the continent:
        // 31010105 / 100 = 310101.
        var chapters = test.Data.Rows("p_info").CountBy(info => info.Int("last_chapter_id") / 100).ToDictionary();
        Assert.Equal(PlayTest.World.r_continent_list.Count, chapters.Count);
        Assert.All(chapters.Values, people => Assert.True(people > 20));

        var before = Arena.ConvertAll(Power);
        test.Now = test.Now.AddDays(300);
        Neighbours.Gather(Ask());
        Assert.Equal(Arena.OrderByDescending(Power), Arena);
        // Compares place with place, not person with person: more than 400 places must be held by
        // somebody stronger than 300 days earlier.
        Assert.True(Arena.Zip(before).Count(p => Power(p.First) > p.Second) > 400);
        Assert.True(test.Data.Rows("p_info").Count(info => info.Int("last_chapter_id") < 31010200) > 50, "no beginners are left");
    }

    [Fact]
    public void They_leave_a_player_his_name_and_nobody_logs_in_as_one()
    {
        string name = PlayTest.World.s_neighbour_name_list[5].name;
        test.Client.Play("api/User/SetNicknameGenderEX", ("nickname", name), ("gender", "0"));
        // Nobody has been gathered yet. An account name of this form must be refused for login and
        // for linking even before there is a neighbour behind it.
        int next = test.Client.Uid + 2;
        Assert.Equal(-1, test.Join($"neighbour-{next}").LoginReply.Int("rt_type"));
        Assert.Equal(0, test.Client.Play("api/Login/Account_LinkEX", ("userId", $"neighbour-{next}"), ("userPw", "")).Int("rt_type"));
        Neighbours.Gather(Ask());
        Assert.Equal(test.Client.Uid, test.Data.Rows("p_account", ("nickname", name)).Single().Int("player_uid"));

        // Takes a neighbour that really exists and tries his account with the usual secret and
        // with an empty one.
        int neighbour = test.Data.Highest("s_neighbour", "player_uid", 1).Single().Int("player_uid");
        string account = test.Data.Find("p_account", neighbour)!.Text("account_id");
        Assert.Equal(-1, test.Join(account).LoginReply.Int("rt_type"));
        Assert.Equal(-1, test.Join(account, "").LoginReply.Int("rt_type"));
    }

    [Fact]
    public void With_the_first_Japanese_player_people_who_speak_his_language_move_in()
    {
        test.Client.Play("api/Guild/GuildRecommendListEX");
        // The level must be there before the arena is asked for, and his ranking row before Swap,
        // which is handed that row.
        test.Change("p_account", ("player_level", ArenaRule.Level));
        test.Client.Play("api/Arena/GetArenaDataEX");
        ArenaPlaces.Swap(Ask(), Arena[0], test.Data.Find("p_arena_ranking", test.Client.Uid)!); // he has won against everybody
        var before = test.Data.Rows("s_neighbour").ConvertAll(n => Name(n.Int("player_uid")));

        test.Change("s_player", ("jp", 1));
        test.Client.Play("api/Guild/GuildRecommendListEX");
        var people = test.Data.Rows("s_neighbour");
        // Those who were there first must keep both their order and their names; the newcomers
        // come after them.
        Assert.Equal(before, people.Take(before.Count).Select(n => Name(n.Int("player_uid"))));
        // The range takes in kana and Chinese characters but neither Latin letters nor Hangul
        // syllables, which begin at '가'. One such letter is enough for a name to count.
        Assert.True(people.Skip(before.Count).Count(n => Name(n.Int("player_uid")).Any(letter => letter > '\u3040' && letter < '가')) > 550);
        Assert.Contains(test.Data.Rows("p_guild"), guild => guild.Text("guild_notice").Contains("です"));
        Assert.All(Arena.GroupBy(p => p.Int("tier")), tier => Assert.Equal(Enumerable.Range(1, tier.Count()), tier.Select(p => p.Int("ranking"))));
        Assert.Equal(test.Client.Uid, Arena[0].Int("player_uid"));

        int guild = Guild.Found(Ask(), "Lamps", test.Client.Uid, 0, JOIN_TYPE.FREE_JOIN).Uid;
        // The guild is new, so a day goes by and its data is asked for before guests are looked
        // for.
        test.Now += TimeSpan.FromDays(1);
        test.Client.Play("api/Guild/GuildDataGetEX");
        int[] guests = [.. test.Data.Rows("p_guild_member", ("guild_uid", guild)).Select(m => m.Int("player_uid")).Where(uid => uid != test.Client.Uid)];
        Assert.NotEmpty(guests);
        Assert.All(guests, guest => Assert.Equal(1, test.Data.Find("s_neighbour", guest)!.Int("jp")));

        string Name(int uid) => test.Data.Find("p_account", uid)!.Text("nickname");
    }

    [Fact]
    public void Who_is_looked_at_closely_has_all_that_a_fighter_needs()
    {
        Neighbours.Gather(Ask());
        // Every fiftieth is enough: those at 0, 50, 100 and so on. Meet has to come before the
        // checks, as it is what is tested here.
        foreach (int uid in test.Data.Rows("s_neighbour").Where((_, i) => i % 50 == 0).Select(n => n.Int("player_uid")))
        {
            Neighbours.Meet(Ask(), uid);
            Assert.True(test.Data.Find("p_tavin", uid)!.Int("tavin_level") > 0);
            Assert.NotNull(test.Data.Find("p_buff", uid));
            Assert.NotEmpty(test.Data.Rows("p_unit", ("player_uid", uid)));
            Assert.Contains(test.Data.Rows("p_option", ("player_uid", uid)), o => o.Int("option_id") == (int)State.OPTION.HP_UP);
            Assert.Single(test.Data.Rows("p_costume", ("player_uid", uid), ("wear", 1)));
        }
    }

    [Fact]
    public void Their_names_could_be_a_player_s() => Assert.All(PlayTest.World.s_neighbour_name_list,
        who => Assert.Equal(NameRule.Fits, NameRule.Check(who.name, "", PlayTest.World.r_ng_word_name_list)));
}
