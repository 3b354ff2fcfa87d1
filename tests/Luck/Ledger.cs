using System.Globalization;
using System.Numerics;
using System.Text.Json;
using Server;

namespace Tests;

/// <summary>Everything that the server has confirmed, to compare it with what is there later.</summary>
sealed class Ledger(PacketKeys keys)
{
    /// <summary>What pays once, and by which keys one knows it.</summary>
    static readonly Dictionary<string, string[]> Once = new()
    {
        ["api/Mail/ReceiveMailEX"] = ["mail_uid"],
        ["api/Mission/TutorialRewardEX"] = ["tutorial_mission_id"],
        ["api/Story/StoryRewardEX"] = ["story_id"],
        ["api/Profile/GetStageRewardEX"] = ["continent_id", "chapter_id"],
        ["api/Costume/BuyCostumeEX"] = ["costume_id"],
        ["api/Equip/BuyEquipEX"] = ["equip_id"],
    };

    /// <summary>Tables in which every change of a row of the player's travels with an answer.</summary>
    static readonly HashSet<string> Whole =
    [
        "p_tavin", "p_unit", "p_quest", "p_treasure", "p_tavin_skill", "p_costume", "p_equip", "p_equip_remodeling", "p_ancient_equip", "p_builder", "p_build_effect",
        "p_dungeon", "p_expedition", "p_explore", "p_gacha", "p_mileage", "p_shop", "p_stage_reward", "p_special_gift",
    ];

    /// <summary>By these keys the game says how much it will have of what it pays or gets.</summary>
    static readonly string[] Expected = ["cost", "cost_amount", "goods_amount", "item_amount", "reward_amount"];

    readonly Packet packet = new(keys);
    readonly Dictionary<(string Table, string Key), string> rows = [];
    readonly Dictionary<int, Queue<BigInteger>> purse = [];
    readonly Dictionary<string, string> open = [], paid = [];
    readonly Dictionary<string, int> askedAt = [];
    readonly Lock turn = new();
    BigInteger kills;
    int answers, arrived, read;

    /// <summary>Answers that changed something, or could have.</summary>
    public int Confirmed { get; private set; }

    /// <summary>Things that were paid twice, and others that can't be.</summary>
    public List<string> Faults { get; } = [];

    /// <summary>The game's next step begins, in which it reads what had arrived before the last one.</summary>
    public void Step()
    {
        lock (turn) (read, arrived) = (arrived, answers);
    }

    /// <summary>From here on nobody knows whether the server has done it, until it answers.</summary>
    public void Ask(string path, string sender)
    {
        lock (turn)
        {
            open[sender] = path;
            askedAt.TryAdd(sender, open.Count > 1 || read != answers ? -1 : answers);
        }
    }

    /// <summary>The server has said that it has changed nothing.</summary>
    public void Refuse(string sender)
    {
        lock (turn) open.Remove(sender);
    }

    /// <summary>Writes down what the server has answered.</summary>
    public void Confirm(string path, ReadOnlyMemory<byte> body, string sender, string answer)
    {
        var (asked, time) = packet.OpenEnvelope(body, int.MaxValue);
        string text = packet.Open(answer.Trim('"'), time);
        var reply = Row.Parse(text);
        lock (turn)
        {
            open.Remove(sender);
            bool wasAlone = askedAt.Remove(sender, out int before) && before == answers++ && open.Count == 0;
            if (!reply.Has("rt_type") || reply.Int("rt_type") < 1) return;
            Confirmed++;
            if (path.EndsWith("CheckPlayerLoginEX", StringComparison.Ordinal)) Begin();
            if (path.EndsWith("UpdateUserDataEX", StringComparison.Ordinal))
            {
                foreach (Row item in asked.Rows("item")) Have(item.Int("item_id"), item.Big("amount"));
                kills = asked.Big("monster_kill");
            }
            if (path.EndsWith("TavinLevelUpEX", StringComparison.Ordinal)) Have(Items.Gold, asked.Big("gold") + Since(asked, Items.Gold));
            if (wasAlone && !asked.Has("since") && Expected.FirstOrDefault(asked.Has) is { } total && reply.Has("p_item")
                && reply.Rows("p_item").Select(item => item.Text("amount")).ToList() is { Count: > 0 } totals && asked.Text(total) != "0" && !totals.Contains(asked.Text(total)))
                Faults.Add($"{path}: the game expected {asked.Text(total)}, the server has {string.Join(", ", totals)}");
            if (Once.TryGetValue(path, out string[]? names)) PayOnce($"{path} {string.Join(' ', names.Select(name => asked.Text(name)))}", sender);
            Read(text, asked.Has("player_uid") ? asked.Int("player_uid") : 0);
        }
    }

    /// <summary>What has come in after the game had worked out the request's totals.</summary>
    static BigInteger Since(Row asked, int item) =>
        asked.Has("since") ? asked.Rows("since").Where(change => change.Int("item_id") == item).Aggregate(BigInteger.Zero, (sum, change) => sum + change.Big("amount")) : 0;

    // Answers overtake each other, so one of the last totals is the server's.
    void Have(int item, BigInteger total)
    {
        if (!purse.TryGetValue(item, out var totals)) purse.Add(item, totals = new());
        totals.Enqueue(total);
        if (totals.Count > 2) totals.Dequeue();
    }

    // The login brings everything anew. What was asked before will not be asked again.
    void Begin()
    {
        rows.Clear();
        purse.Clear();
        open.Clear();
        askedAt.Clear();
    }

    void PayOnce(string what, string sender)
    {
        if (paid.TryGetValue(what, out string? other) && other != sender) Faults.Add($"paid twice: {what}");
        paid[what] = sender;
    }

    void Read(string text, int player)
    {
        using var reply = JsonDocument.Parse(text);
        foreach (JsonProperty table in reply.RootElement.EnumerateObject().Where(t => Whole.Contains(t.Name) || t.Name == "p_item"))
            foreach (JsonElement row in table.Value.EnumerateArray())
            {
                if (player != 0 && row.GetProperty("player_uid").GetInt32() != player) continue;
                if (table.Name == "p_item") Have(row.GetProperty("item_id").GetInt32(), BigInteger.Parse(row.GetProperty("amount").ToString(), CultureInfo.InvariantCulture));
                else rows[(table.Name, string.Join(' ', Tables.Of(table.Name).Keys.Select(key => row.GetProperty(key).ToString())))] = row.GetRawText();
            }
    }

    /// <summary>What was confirmed and isn't in the data. What is on its way may have changed it.</summary>
    public List<string> Missing(Database data, int player)
    {
        lock (turn)
        {
            HashSet<string> touched = [.. open.Values.Where(Actions.All.ContainsKey).SelectMany(path => Actions.All[path].Tables.Split(' ')).Select(name => name.TrimEnd('*'))];
            // These two change the purse, and their answers don't tell.
            if (open.Values.Any(path => path is "api/User/UpdateUserDataEX" or "api/Tavin/TavinLevelUpEX")) touched.Add("p_item");
            var faults = new List<string>();
            foreach (var ((table, key), row) in rows.Where(row => !touched.Contains(row.Key.Table)))
            {
                object[] place = [.. key.Split(' ').Select(k => (object)int.Parse(k, CultureInfo.InvariantCulture))];
                string? found = data.Find(table, place) is { } there ? Json.Text(there) : null;
                if (found != row) faults.Add($"{table}: confirmed {row}, found {found ?? "none"}");
            }
            if (!touched.Contains("p_item"))
                foreach (var (item, totals) in purse)
                    if ((data.Find("p_item", player, item)?.Big("amount") ?? 0) is var found && !totals.Contains(found)) faults.Add($"item {item}: confirmed {totals.Last()}, found {found}");
            if (data.Find("p_info", player)!.Big("monster_kill") < kills) faults.Add("kills are missing");
            return faults;
        }
    }
}
