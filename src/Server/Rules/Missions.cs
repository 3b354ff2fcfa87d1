using System.Numerics;
using Model;

namespace Server;

/// <summary>The player's missions: one row for each level of each mission, all levels counting together.</summary>
static class Missions
{
    public const int Running = 0, Reached = 1, Taken = 2;
    const int Daily = 1;

    /// <summary>So many devices of a player are remembered.</summary>
    const int Devices = 10;

    /// <summary>
    /// Gives the player the missions that he doesn't have yet, and the present targets and rewards of those under way. A new level goes on
    /// from the count of the others. What is reached stays reached, and pays what it promised.
    /// </summary>
    public static void Complete(Session s)
    {
        var known = s.Rows("p_mission").ToDictionary(row => row.Int("mission_uid"));
        var counts = known.Values.ToLookup(row => row.Int("mission_id"), row => row.Big("current_count"));
        bool isDone = false;
        foreach (var rule in s.World.r_mission_list)
        {
            var row = known.GetValueOrDefault(rule.mission_rid);
            if (row != null && (row.Int("get_reward") != Running || Says(row, rule))) continue;
            var count = counts[rule.mission_id].DefaultIfEmpty().Max();
            row ??= s.New("p_mission", rule.mission_rid);
            row["target_count"] = rule.target_count;
            row["target_count_unit"] = rule.target_count_unit;
            bool reached = count >= Target(row);
            isDone |= reached && rule.mission_type == MISSION_TYPE.DAILY_MISSION;
            s.Save(row, ("mission_rid", rule.mission_rid), ("mission_id", rule.mission_id), ("mission_type", rule.mission_type), ("mission_level", rule.mission_level),
                ("item_id", rule.item_id), ("item_count", rule.item_count), ("current_count", count.ToString()), ("get_reward", reached ? Reached : Running),
                ("get_date", s.Now));
        }
        if (isDone) CountDone(s);
    }

    static bool Says(SavedRow row, r_mission rule) => (row.Int("target_count"), row.Int("target_count_unit"), row.Int("item_id"), row.Int("item_count"))
        == (rule.target_count, rule.target_count_unit, rule.item_id, rule.item_count);

    static BigInteger Target(SavedRow row) => row.Int("target_count") * BigInteger.Pow(1000, row.Int("target_count_unit"));

    /// <summary>Takes over what the game has counted: a total, or what has come on top.</summary>
    public static void Report(Session s, int mission, BigInteger count, bool isMore = false)
    {
        var rows = Rows(s, mission);
        var before = rows.Select(row => row.Big("current_count")).DefaultIfEmpty().Max();
        var more = isMore ? count : count - before;
        if (more.Sign > 0) Count(s, mission, before + Earnings.CutDeeds(s, mission, more), rows);
    }

    static List<SavedRow> Rows(Session s, int mission) => s.Data.Rows("p_mission", ("player_uid", s.Uid), ("mission_id", mission));

    /// <summary>Raises a mission's progress to this total. It never falls within a day.</summary>
    static void Count(Session s, int mission, BigInteger total, List<SavedRow> rows)
    {
        BigInteger more = 0;
        foreach (var row in rows)
        {
            if (total <= row.Big("current_count")) continue;
            more = BigInteger.Max(more, total - row.Big("current_count"));
            row["current_count"] = total.ToString();
            bool reached = row.Int("get_reward") == Running && total >= Target(row);
            if (reached) row["get_reward"] = Reached;
            s.Save(row);
            if (reached && mission != MissionId.AllDone && row.Int("mission_type") == Daily) CountDone(s);
        }
        if (more > 0) FrogWeek.Count(s, mission, more);
    }

    /// <summary>
    /// Whether a device's count hasn't been added before. Its numbers rise, and it sends the next one when it has the answer to the one before.
    /// </summary>
    public static bool IsNew(Session s, Row keys)
    {
        if (!keys.Has("number")) return true;
        (string device, long number) = (keys.Text("device"), keys.Long("number"));
        var devices = s.Rows("s_counted");
        var latest = devices.Find(d => d.Text("device") == device);
        if (latest != null && latest.Long("number") >= number) return false;
        if (latest == null && devices.Count >= Devices) s.Data.Delete("s_counted", ("player_uid", s.Uid), ("device", devices.MinBy(d => d.Long("number"))!["device"]));
        s.Save(latest ?? s.New("s_counted", device), ("number", number));
        return true;
    }

    // One more of today's missions is fulfilled, which is a mission itself.
    static void CountDone(Session s) => Count(s, MissionId.AllDone,
        s.Rows("p_mission").Count(row => row.Int("mission_type") == Daily && row.Int("mission_id") != MissionId.AllDone && row.Int("get_reward") != Running),
        Rows(s, MissionId.AllDone));

    /// <summary>
    /// Counts today's kills. A game that stays open over the morning goes on adding to yesterday's total, so what it had reported
    /// by then is taken off.
    /// </summary>
    public static void CountKills(Session s, BigInteger reported)
    {
        var player = s.Get("s_player");
        reported = player.Big("kills_reported") + Earnings.CutKills(s, reported - player.Big("kills_reported"));
        var before = reported < player.Big("kills_before") ? 0 : player.Big("kills_before");
        s.Save(player, ("kills_before", before), ("kills_reported", reported));
        Count(s, MissionId.KillsToday, reported - before, Rows(s, MissionId.KillsToday));
    }

    /// <summary>At a login the game takes today's kills from here, and goes on from there.</summary>
    public static void Seed(Session s)
    {
        var today = s.Data.Rows("p_mission", ("player_uid", s.Uid), ("mission_id", MissionId.KillsToday)).SingleOrDefault();
        s.Save(s.Get("s_player"), ("kills_before", 0), ("kills_reported", today?["current_count"] ?? "0"));
    }

    /// <summary>How many rewards wait.</summary>
    public static int Waiting(Session s) => s.Data.Rows("p_mission", ("player_uid", s.Uid), ("get_reward", Reached)).Count;

    /// <summary>A new day: its errands start again.</summary>
    public static void ForgetToday(Session s)
    {
        var player = s.Get("s_player");
        s.Save(player, ("kills_before", player["kills_reported"]));
        foreach (var row in s.Data.Rows("p_mission", ("player_uid", s.Uid), ("mission_type", Daily)))
            s.Save(row, ("current_count", "0"), ("get_reward", Running), ("get_date", s.Now));
    }
}
