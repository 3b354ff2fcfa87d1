/*
 * Compares the time of three arena and ranking requests on a server with 10,000 added players and
 * on one with 100. Crowd lets Fill build both and divides their medians: about 1 means that the
 * crowd hardly matters, above 2 misses the goal. Fill saves its players straight into the data as
 * altered copies of the client's own rows.
 */
using System.Diagnostics;
using Model;
using Server;

namespace Tests;

/// <summary>What it costs that many play on one server.</summary>
public static class CommunityMeasures
{
    const int Few = 100, Many = 10_000, Rounds = 15;

    static readonly string[] Lists = ["api/Arena/GetArenaDataEX", "api/Arena/GetArenaRankingDataEX", "api/Ranking/LoadStageRankingEX"];

    /// <summary>The lists of arena and ranking on a server with many players over those with few.</summary>
    public static IEnumerable<(string Name, double Value, string Goal, bool Ok)> Crowd()
    {
        using PlayTest few = Fill(Few), many = Fill(Many);
        foreach (string path in Lists)
        {
            double ratio = Median(many, path) / Median(few, path);
            yield return ($"{path.Split('/')[^1]} with {Many} players over {Few}", ratio, "at most 2", ratio <= 2);
        }
    }

    /// <summary>A server with so many players besides the neighbours. Who asks stands amidst a tier.</summary>
    static PlayTest Fill(int players)
    {
        PlayTest test = PlayTest.Start();
        var session = new Session(test.Server, test.Data, new Passwords());
        Neighbours.Gather(session);
        // Indexed by tier. The loop raises a count before using it, so a tier that counts 3 gives
        // its next player ranking 4.
        int[] count = [.. Enumerable.Range(0, ArenaRule.Tiers + 1).Select(tier => ArenaPlaces.Count(session, tier))];
        SavedRow[] patterns = [.. ((string[])["p_account", "p_info", "p_costume"]).Select(table => test.Data.Rows(table, ("player_uid", test.Client.Uid))[0])];
        for (int i = 0; i < players; i++)
        {
            int uid = test.Data.Next("player_uid"), tier = i % ArenaRule.Tiers + 1;
            foreach (SavedRow pattern in patterns)
            {
                var row = new SavedRow(pattern.Table, [.. pattern.Values]) { ["player_uid"] = uid };
                if (pattern.Table.Name == "p_account") (row["account_id"], row["nickname"]) = ($"crowd {i}", $"crowd {i}");
                if (pattern.Table.Name == "p_info") row["stage"] = i % 100;
                test.Data.Save(row);
            }
            test.Data.Save(new SavedRow(Tables.Of("p_arena_ranking")) { ["player_uid"] = uid, ["tier"] = tier, ["ranking"] = ++count[tier] });
        }
        // Single throws unless exactly one row of tier 2 has ranking 175, so the smaller server
        // must reach that far too.
        SavedRow own = ArenaPlaces.Mine(session), amidst = test.Data.Between("p_arena_ranking", "ranking", 175, 175, ("tier", 2)).Single();
        ArenaPlaces.Swap(session, own, amidst);
        return test;
    }

    /// <summary>
    /// The first play isn't timed. Of the 15 timed ones, sorted, the eighth is taken, so a few slow
    /// ones don't move the result.
    /// </summary>
    static double Median(PlayTest test, string path)
    {
        test.Client.Play(path);
        return Enumerable.Range(0, Rounds).Select(_ =>
        {
            long start = Stopwatch.GetTimestamp();
            test.Client.Play(path);
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }).Order().ElementAt(Rounds / 2);
    }
}
