using System.Numerics;

namespace Game;

/// <summary>
/// What the player has done that missions count: kept on the device between two uploads. Made at each login from the server's counts
/// and the kept ones, whichever is further on.
/// </summary>
public sealed class mission_count
{
    const string MonsterKey = "today_monster_kill_count", GoldKey = "total_gold_get_count", DiaKey = "total_dia_get_count", ElixirKey = "total_elixir_get_count",
        GolemKey = "golem_kill_count", DayKey = "today_monster_kill_day";

    public mission_count()
    {
        Today_monster_kill_count = Reached(Data.p_mission_list.Find(m => m.mission_id == MissionId.KillsToday));
        // A new day, whatever was kept. On another device it may have begun already.
        string day = Json.Date(Data.p_reset.Reset_Time);
        if (Today_monster_kill_count.IsZero || Kept.Text(DayKey) != day) Store(MonsterKey, 0);
        Kept.Set(DayKey, day); // the total goes on over the morning, and still belongs to this day then
        Golem_kill_count = BigInteger.Max(Furthest(MissionId.GolemKills), Number(Kept.Text(GolemKey)));
        Total_gold_get_count = Furthest(MissionId.GoldGained);
        Total_dia_get_count = Furthest(MissionId.DiaGained);
        Total_elixir_get_count = Furthest(MissionId.ElixirGained);
        UpdateCheck();
    }

    public BigInteger Today_monster_kill_count { get; private set; }
    public BigInteger Golem_kill_count { get; private set; }
    public BigInteger Total_gold_get_count { get; private set; }
    public BigInteger Total_dia_get_count { get; private set; }
    public BigInteger Total_elixir_get_count { get; private set; }

    static Preferences Kept => Host.Current.Preferences;

    /// <summary>Forgets what was kept, and what waits to be counted, when it belongs to another account or to a player who begins.</summary>
    public static void Begin(string account_id, bool isNew)
    {
        if (!isNew && Kept.Text("old_account_id") == account_id) return;
        foreach (string key in (string[])[MonsterKey, GoldKey, DiaKey, ElixirKey]) Store(key, 0);
        Kept.Delete(GolemKey);
        Data.GuildMissionMonsterKill = 0;
        Data.ClearGold();
        Data.ClearElixer();
        Kept.Set("old_account_id", account_id);
    }

    /// <summary>Takes over kept counts that are higher, and keeps all again.</summary>
    public void UpdateCheck()
    {
        Today_monster_kill_count = Higher(MonsterKey, Today_monster_kill_count);
        Total_gold_get_count = Higher(GoldKey, Total_gold_get_count);
        Total_dia_get_count = Higher(DiaKey, Total_dia_get_count);
        Total_elixir_get_count = Higher(ElixirKey, Total_elixir_get_count);
    }

    public void CountMonsterKill(int count)
    {
        Data.GuildMissionMonsterKill += count;
        Store(MonsterKey, Today_monster_kill_count += count);
    }

    /// <summary>Golems count at the server at once. Their number is kept only until it has answered.</summary>
    public void CountGolemKill(int count)
    {
        Data.GuildMissionMonsterKill += count;
        Store(GolemKey, Golem_kill_count += count);
        ReportGolems();
    }

    /// <summary>Reports the golems of which the server may not know yet.</summary>
    public void ReportGolems()
    {
        if (!Kept.Has(GolemKey)) return;
        BigInteger total = Golem_kill_count;
        Requests.MissionCheck(MissionId.GolemKills, total, code =>
        {
            if (code == 1 && total == Golem_kill_count) Kept.Delete(GolemKey);
        });
    }

    public void CountGoldGet(BigInteger count) => Store(GoldKey, Total_gold_get_count += count);

    public void CountDiaGet(BigInteger count) => Store(DiaKey, Total_dia_get_count += count);

    public void CountElixirGet(BigInteger count) => Store(ElixirKey, Total_elixir_get_count += count);

    static void Store(string key, BigInteger count) => Kept.Set(key, count.ToString());

    static BigInteger Higher(string key, BigInteger count)
    {
        BigInteger higher = BigInteger.Max(count, Number(Kept.Text(key)));
        Store(key, higher);
        return higher;
    }

    static BigInteger Furthest(int mission) =>
        Data.p_mission_list.Where(m => m.mission_id == mission).Select(Reached).DefaultIfEmpty().Max();

    static BigInteger Reached(p_mission? mission) => Number(mission?.current_count);

    // What is no number counts as none.
    static BigInteger Number(string? text) => BigInteger.TryParse(text, out BigInteger number) ? number : 0;
}
