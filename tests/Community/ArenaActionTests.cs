/*
 * Plays the arena's requests against a test server and checks places, tickets, letters and records
 * in its data. The constructor gives the player the level he needs and three tickets. Put seats
 * somebody at a chosen place, Join begins a fight and returns its number, and Report sends the
 * result under that number. Time passes only where a test moves test.Now.
 */
using Server;

namespace Tests;

/// <summary>Places in the arena, and what they earn.</summary>
public sealed class ArenaActionTests : IDisposable
{
    readonly PlayTest test = PlayTest.Start();

    public ArenaActionTests()
    {
        test.Change("p_account", ("player_level", ArenaRule.Level));
        test.SetItem(Items.ArenaTicket, 3);
    }

    public void Dispose() => test.Dispose();

    int Uid => test.Client.Uid;

    (int Tier, int Ranking) Place(int uid) => test.Data.Find("p_arena_ranking", uid) is { } row ? (row.Int("tier"), row.Int("ranking")) : default;

    /// <summary>
    /// Single makes the test fail if a place is empty or held by two.
    /// </summary>
    int Who(int tier, int ranking) => test.Data.Between("p_arena_ranking", "ranking", ranking, ranking, ("tier", tier)).Single().Int("player_uid");

    /// <summary>
    /// Sends the same gain for the three rewards. Without a client in "by" the test's own player
    /// reports.
    /// </summary>
    Row Report(int opponent, int fight, int won, int gain = 5, TestClient? by = null) => (by ?? test.Client).Play("api/Arena/ArenaResultEX",
        ("deffender_uid", opponent), ("battle_uid", fight), ("battle_result", won), ("battle_reward1", 0), ("battle_reward2", 0), ("battle_reward3", 0),
        ("battle_reward1_amount", gain), ("battle_reward2_amount", gain), ("battle_reward3_amount", gain));

    /// <summary>
    /// A number above zero is the fight that Report needs; zero means that the server refused.
    /// </summary>
    int Join(int opponent, TestClient? by = null) => (by ?? test.Client).Play("api/Arena/ArenaJoinEX", ("deffender_uid", opponent)).Int("rt_type");

    void Put(int tier, int ranking, TestClient? player = null)
    {
        player ??= test.Client;
        // Asking for the page comes first, since the swap needs the player's own row in the
        // ranking.
        player.Play("api/Arena/GetArenaDataEX");
        // Whoever held the place gets the player's former one, so no place is doubled or left
        // empty.
        ArenaPlaces.Swap(new(test.Server, test.Data, new Passwords()), test.Data.Find("p_arena_ranking", player.Uid)!, test.Data.Find("p_arena_ranking", Who(tier, ranking))!);
    }

    [Fact]
    public void The_page_shows_everybody_near_the_player_once()
    {
        Put(2, 120);
        Row page = test.Client.Play("api/Arena/GetArenaDataEX");
        var places = page.Table(row => new p_arena_ranking(row));
        // The page reaches 25 places beyond his own: 120 + 25 = 145. The order is checked too.
        Assert.Equal(Enumerable.Range(1, 145), places.Select(p => p.Ranking));
        Assert.Equal(places.Select(p => p.player_uid), page.Rows("p_account").Select(row => row.Int("player_uid")));
        // Somebody may have several costumes, so players are counted and not rows.
        Assert.Equal(places.Count, page.Rows("p_costume").Select(row => row.Int("player_uid")).Distinct().Count());
        Assert.Equal(ArenaPlaces.Count(new(test.Server, test.Data, new Passwords()), 2), page.Int("ALL_RANKING"));
        Assert.All(page.Rows("p_account"), row => Assert.False(row.Has("account_id")));
    }

    [Theory]
    [InlineData(100, 1, 100)] // above him, won: they swap
    [InlineData(100, 0, 120)]
    [InlineData(130, 1, 120)] // below him
    public void Only_a_win_over_somebody_above_moves_places_and_it_counts_once(int opponentAt, int won, int after)
    {
        Put(1, 120);
        int opponent = Who(1, opponentAt);
        int fight = Join(opponent);
        Assert.True(fight > 0);
        // The ticket is gone as soon as the fight begins, whatever its result.
        Assert.Equal(2, test.Client.Balance(Items.ArenaTicket));
        Assert.Equal(after, Report(opponent, fight, won, gain: 1_000_000).Rows("p_arena_ranking").Single().Int("ranking"));
        Assert.Equal((1, after), Place(Uid));
        // If the attacker still has 120, the opponent stays where he was; otherwise he has taken
        // over 120.
        Assert.Equal((1, after == 120 ? opponentAt : 120), Place(opponent));
        // A reported gain of a million is cut to the highest reward of the list, after a defeat as
        // well.
        Assert.Equal(PlayTest.World.r_arena_reward_list[0].Battle_Reward1_Max, test.Client.Balance(PlayTest.World.r_arena_reward_list[0].Battle_Reward1));

        string all = test.Everything();
        // The second report claims a win even where the first was a defeat. It must be refused and
        // leave the data exactly as it was.
        Assert.Equal(0, Report(opponent, fight, 1).Int("rt_type"));
        Assert.Equal(all, test.Everything());
        var record = test.Client.Play("api/Arena/GetArenaRecordDataEX").Table(row => new p_arena_record(row)).Single();
        Assert.Equal((Uid, opponent, 120, after, won), (record.attacker_player_uid, record.deffender_player_uid, record.before_ranking, record.after_ranking, record.battle_result));
    }

    /// <summary>A result can come days after the fight, when the winner's game finds its server again.</summary>
    [Theory]
    [InlineData(1, true, 5)]
    [InlineData(24 * 60, false, 100)]
    [InlineData(24 * 60, true, 120)]
    public void A_late_win_throws_nobody_down_from_where_he_has_climbed_to(int minutes, bool climbs, int after)
    {
        // The loser begins at 100 and may climb to 5 between the fight and its late result. After
        // a minute the winner still takes 5. After a day he takes 100 if the loser stayed there,
        // but remains at 120 if the loser has climbed.
        TestClient loser = test.Join("loser");
        SavedRow account = test.Data.Find("p_account", loser.Uid)!;
        account["player_level"] = ArenaRule.Level;
        test.Data.Save(account);
        Put(1, 120);
        Put(1, 100, loser);
        // This fight has to begin before the climb, so that its result meets a loser who has moved
        // on.
        int fight = Join(loser.Uid), best = Who(1, 5);
        if (climbs) Report(best, Join(best, loser), won: 1, by: loser);
        int before = Place(loser.Uid).Ranking;
        test.Now = test.Now.AddMinutes(minutes);
        Report(loser.Uid, fight, won: 1);
        // When the winner got the loser's place, the loser has 120; otherwise he keeps what he
        // had.
        Assert.Equal(((1, after), (1, after == before ? 120 : before)), (Place(Uid), Place(loser.Uid)));
    }

    [Fact]
    public void Without_a_ticket_or_too_far_away_there_is_no_fight()
    {
        Put(1, 1);
        Assert.Equal(0, Join(Uid));
        // The 27th is 26 places away from the first, one more than the page reaches in the test
        // above.
        Assert.Equal(0, Join(Who(1, 27)));
        Assert.Equal(0, Join(Who(2, 1)));
        // The second is near enough, so only the missing ticket can be the reason here.
        test.SetItem(Items.ArenaTicket, 0);
        Assert.Equal(0, Join(Who(1, 2)));
    }

    /// <summary>
    /// Titles in the order of their arrival, only those that the mail list uses for the arena;
    /// other letters would spoil the counts.
    /// </summary>
    string[] Letters() => [.. test.Data.Rows("p_mail", ("player_uid", Uid)).OrderBy(m => m.Int("mail_uid")).Select(m => m.Text("mail_title"))
        .Where(title => PlayTest.World.s_mail_list.Any(m => m.kind.StartsWith("arena", StringComparison.Ordinal) && m.mail_title == title))];

    /// <summary>The test begins on a Friday.</summary>
    [Fact]
    public void Each_morning_pays_and_on_Monday_the_best_rise()
    {
        Put(1, 10);
        int above = ArenaPlaces.Count(new(test.Server, test.Data, new Passwords()), 2), next = Who(1, 11);
        test.Now = test.Now.AddDays(1);
        test.Client.Play("api/User/UserDayResetEX");
        test.Client.Play("api/Arena/GetArenaDataEX");
        // Day reset and arena page were both asked for on this morning, yet there is one letter.
        Assert.Single(Letters());
        Assert.Equal((1, 10), Place(Uid));

        // Nobody is there on Sunday.
        test.Now = test.Now.AddDays(2);
        Row page = test.Client.Play("api/Arena/GetArenaDataEX");
        // Saturday's letter and three more, which this single visit brings although nothing was
        // asked on Sunday.
        Assert.Equal(4, Letters().Length);
        // The tenth rises to the place numbered like tier 2's former size, while the eleventh
        // stays: the line runs between them.
        Assert.Equal((2, above), Place(Uid));
        Assert.Equal((1, 11), Place(next));
        Assert.Equal(2, page.Rows("b_arena_season").Single().Int("season"));
        Assert.Equal(new DateTime(2026, 5, 25, 5, 0, 0), page.Rows("b_arena_season").Single().Date("close_time"));
        Assert.All(test.Data.Rows("p_mail"), m => Assert.Equal(Uid, m.Int("player_uid")));
    }

    [Fact]
    public void A_clock_that_was_ahead_pays_no_more_than_a_month_and_holds_no_season_up()
    {
        test.Client.Play("api/Arena/GetArenaDataEX");
        var today = test.Now;
        test.Now = today.AddYears(2);
        test.Client.Play("api/Arena/GetArenaDataEX");
        int paid = Letters().Length;
        // Two years have passed on the clock, but the letters stay near a month's worth.
        Assert.InRange(paid, 30, 37);
        test.Now = today;
        // With the clock set back the season closes soon again and not two years ahead.
        Assert.Equal(new DateTime(2026, 5, 18, 5, 0, 0), test.Client.Play("api/Arena/GetArenaDataEX").Rows("b_arena_season").Single().Date("close_time"));
        test.Now = today.AddDays(1);
        test.Client.Play("api/Arena/GetArenaDataEX");
        // The next real morning pays one letter, so the days paid ahead don't block it.
        Assert.Equal(paid + 1, Letters().Length);
    }
}
