using System.Numerics;
using System.Text.RegularExpressions;
using Server;

namespace Tests;

/// <summary>
/// A player who has everything asks for all actions at random: about things that exist, in amounts that may fit, and with keys that are
/// missing, huge, negative or of another kind. Which keys an action reads is learnt from what the server writes down about its refusals,
/// so a new action is attacked without a line here.
/// </summary>
public sealed partial class HostileRequestTests : IDisposable
{
    const int Rounds = 15;

    /// <summary>They would end the attack.</summary>
    static readonly string[] Last = ["api/User/AccountSecessionEX", "api/Login/Account_LinkEX", "api/Guild/GuildDismantlingEX"];

    static readonly object?[] Odd =
        [-1, int.MaxValue, int.MinValue, long.MaxValue, "-" + new string('9', 60), new string('9', 60), "", "a'; --", "\0", null, Array.Empty<int>(), new Fields(), 1.5, true];

    /// <summary>What may change of somebody who isn't there: others report and challenge him.</summary>
    static readonly string[] OpenToOthers = ["p_info", "p_arena_ranking", "p_arena_record", "p_mail"];

    readonly Random random = new(1);
    readonly PlayTest test = PlayTest.Start("victim");
    readonly TestClient attacker;

    /// <summary>The keys that each action reads, and whether they are tables.</summary>
    readonly Dictionary<string, SortedDictionary<string, bool>> known = Actions.All.Keys.Except(Last).ToDictionary(path => path, _ => new SortedDictionary<string, bool>());

    public HostileRequestTests() => attacker = test.Join("attacker");

    public void Dispose() => test.Dispose();

    [Fact]
    public void Whatever_is_asked_no_action_breaks_tells_whose_account_it_is_or_takes_from_others()
    {
        test.Client.Play("api/Ranking/LoadStageRankingEX");
        string before = RowsOf(test.Client.Uid);
        MakeRich();
        Assert.True(attacker.Play("api/Guild/GuildCreate2EX", ("guild_name", "Pirates"), ("join_level_type", 1), ("join_type", 0), ("create_cost", 0)).Flag("rt_type"));
        foreach (var (key, value) in attacker.Progress()) known["api/User/UpdateUserDataEX"][key] = value is Fields[];

        var faults = new SortedSet<string>();
        string[] paths = [.. known.Keys];
        for (int round = 0; round < Rounds; round++)
        {
            random.Shuffle(paths);
            foreach (string path in paths)
                while (Attack(path, faults)) { }
            test.Now += TimeSpan.FromHours(random.Next(5));
        }
        foreach (var table in Tables.All.Where(t => t.Has("player_uid")))
            foreach (var row in test.Data.Rows(table.Name, ("player_uid", attacker.Uid)))
                faults.UnionWith(table.Columns.Where(c => c.Kind != ColumnKind.Text && row[c.Name].ToString()!.StartsWith('-')).Select(c => $"{table.Name}.{c.Name} is negative"));
        Assert.Equal("", string.Join('\n', faults));
        Assert.Equal(before, RowsOf(test.Client.Uid));
    }

    /// <summary>Asks once; true when that has taught a key.</summary>
    bool Attack(string path, SortedSet<string> faults)
    {
        int lines = test.Log.Count;
        try
        {
            var reply = attacker.Ask(path, Keys(known[path]));
            if (reply.Has("p_account") && reply.Rows("p_account").Any(a => a.Has("account_id") && a.Text("account_id") == "victim")) faults.Add($"{path} tells whose account it is");
        }
        catch (Exception e) { faults.Add($"{path}: {e}"); }
        return test.Log.Skip(lines).Select(line => Missing().Match(line)).Any(key => key.Success && known[path].TryAdd(key.Groups[1].Value, key.Groups[2].Value == "no table"));
    }

    Fields Keys(SortedDictionary<string, bool> known)
    {
        string odd = known.Count == 0 || random.Next(3) > 0 ? "" : Any([.. known.Keys]);
        string[] plain = [.. known.Where(key => !key.Value).Select(key => key.Key)];
        var all = Fill(new() { ["player_uid"] = test.Client.Uid });
        foreach (string table in known.Keys.Except(plain)) all[table] = table == odd ? Any(Odd) : new[] { Fill([]), Fill([]) };
        return all;

        Fields Fill(Fields row)
        {
            var thing = plain.Length == 0 ? [] : Thing(Any(plain));
            foreach (string key in plain) row[key] = key == odd ? Any(Odd) : thing.TryGetValue(key, out string? value) && random.Next(10) > 0 ? value : Guess(thing);
            return row;
        }
    }

    object Guess(Dictionary<string, string> thing) => thing.Count == 0 || random.Next(2) == 0 ? Any([0, 1, 1, 2, 10]) : Any([.. thing.Values]);

    /// <summary>What the world and the player's own rows say about something that has such a number, and about what it refers to.</summary>
    Dictionary<string, string> Thing(string column)
    {
        var own = Tables.All.Where(t => t.Has(column) && t.Has("player_uid")).SelectMany(t => test.Data.Rows(t.Name, ("player_uid", attacker.Uid)))
            .Select(row => row.Table.Columns.ToDictionary(c => c.Name, c => row[c.Name].ToString()!)).ToList();
        Dictionary<string, string>[] all = [.. own, .. HostileWorld.With[column]];
        if (all.Length == 0) return [];

        string number = Any(all)[column];
        var thing = new Dictionary<string, string>();
        foreach (var row in all.Where(row => row[column] == number)) Add(row);
        foreach (var row in thing.SelectMany(HostileWorld.About).ToArray()) Add(row);
        thing["cur_level"] = own.Find(row => row[column] == number)?.FirstOrDefault(c => c.Key is "enhance_lv" or "level" || c.Key.EndsWith("_level", StringComparison.Ordinal)).Value ?? "0";
        foreach (var (key, same) in new[] { ("cost_item", "item"), ("goods_id", "price_type"), ("cost_id", "cost"), ("dungeon_battle_uid", "battle_uid"), ("deffender_uid", "place") })
            if (thing.TryGetValue(same, out string? value)) thing[key] = value;
        return thing;

        void Add(Dictionary<string, string> row)
        {
            foreach (var (name, value) in row) thing.TryAdd(name, value);
        }
    }

    T Any<T>(T[] values) => values[random.Next(values.Length)];

    void MakeRich()
    {
        var world = PlayTest.World;
        Give("p_item", world.r_item_list.Select(i => i.item_id), "amount", BigInteger.Pow(10, 9));
        Give("p_unit", world.r_unit_list.Select(u => u.unit_id), "amount", 1000);
        Give("p_option", world.r_option_list.Select(o => (int)o.option_id), "value", BigInteger.Pow(10, 30));
        Give("p_mission", test.Data.Rows("p_mission", ("player_uid", attacker.Uid)).Select(m => m.Int("mission_uid")), "get_reward", 1);
        Set(test.Data.Find("p_account", attacker.Uid)!, "player_level", 300);
        Set(test.Data.Find("p_info", attacker.Uid)!, "last_chapter_id", world.r_stage_list[^1].chapter_id);

        void Give(string table, IEnumerable<int> ids, string column, object value)
        {
            string key = Tables.Of(table).Keys[1];
            foreach (int id in ids) Set(test.Data.Find(table, attacker.Uid, id) ?? new(Tables.Of(table)) { ["player_uid"] = attacker.Uid, [key] = id }, column, value);
        }

        void Set(SavedRow row, string column, object value)
        {
            row[column] = value;
            test.Data.Save(row);
        }
    }

    string RowsOf(int player) => string.Join('\n', Tables.All.Where(t => t.Has("player_uid") && !OpenToOthers.Contains(t.Name))
        .SelectMany(t => test.Data.Rows(t.Name, ("player_uid", player))).Select(Json.Text));

    [GeneratedRegex("refused: ([A-Za-z0-9_]+): (missing|no table)")]
    private static partial Regex Missing();
}
