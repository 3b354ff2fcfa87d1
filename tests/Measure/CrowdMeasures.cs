using System.Diagnostics;
using Server;
using static Tests.EngineMeasures;

namespace Tests;

/// <summary>What it costs that many play on one server.</summary>
public static class CrowdMeasures
{
    const int Few = 200, Many = 10_000, Times = 60, Place = 75;

    static readonly (string Name, string Path)[] Lists =
    [
        ("stage ranking", "api/Ranking/LoadStageRankingEX"), ("arena list", "api/Arena/GetArenaDataEX"), ("arena ranking", "api/Arena/GetArenaRankingDataEX"),
    ];

    /// <summary>Lists of players with many accounts over the same with few.</summary>
    public static IEnumerable<(string name, double value, string goal, bool ok)> Crowd()
    {
        using PlayTest few = Peopled(Few), many = Peopled(Many);
        foreach ((string name, string path) in Lists)
        {
            var times = (Few: new List<double>(), Many: new List<double>());
            for (int i = 0; i < Times; i++)
            {
                times.Few.Add(Time(few, path));
                times.Many.Add(Time(many, path));
            }
            yield return Most($"{name}, {Many} accounts over {Few}", times.Many.Order().ElementAt(Times / 4) / times.Few.Order().ElementAt(Times / 4), 2);
        }
    }

    static double Time(PlayTest test, string path)
    {
        long start = Stopwatch.GetTimestamp();
        test.Client.Play(path);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>A server with so many real players and no neighbours, all in one tier. The one who asks sees as many on either, and has come less far than all others.</summary>
    static PlayTest Peopled(int accounts)
    {
        PlayTest test = PlayTest.Start();
        test.Data.Begin();
        // Who has been made already isn't made again.
        test.Data.Save(new SavedRow(Tables.Of("s_neighbour")) { ["player_uid"] = test.Client.Uid, ["day"] = test.Now.Date });
        test.Change("p_account", ("player_level", 150));
        for (int i = 1; i <= accounts; i++)
        {
            int uid = i == Place ? test.Client.Uid : 1_000_000 + i;
            r_stage chapter = i == Place ? PlayTest.World.r_stage_list[0] : PlayTest.World.r_stage_list[^(1 + i * 98 / accounts)];
            Put("p_info", uid, ("last_chapter_id", chapter.chapter_id), ("stage", 1 + i % 100));
            Put("p_arena_ranking", uid, ("tier", 1), ("ranking", i));
            if (uid == test.Client.Uid) continue;
            Put("p_account", uid, ("account_id", $"account {i}"), ("nickname", $"Player{i}"), ("player_level", 150), ("char_icon", Ids.BaseCostume));
            test.Data.Save(new SavedRow(Tables.Of("p_costume")) { ["player_uid"] = uid, ["costume_id"] = 100011, ["wear"] = 1 });
        }
        test.Data.Commit();
        return test;

        void Put(string table, int uid, params (string Column, object Value)[] values)
        {
            SavedRow row = test.Data.Find(table, uid) ?? new(Tables.Of(table)) { ["player_uid"] = uid };
            foreach ((string column, object value) in values) row[column] = value;
            test.Data.Save(row);
        }
    }
}
