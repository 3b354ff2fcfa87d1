using System.Collections;
using Server;

using Table = Server.Table;

namespace Tests;

/// <summary>Whether a game and its server know the same about the player.</summary>
static class SameState
{
    /// <summary>What the game earns and counts by itself reaches the server a little later; mail, rankings, the guild's log and the buildings are fetched when somebody reads them.</summary>
    static readonly string[] Later = ["p_account", "p_stage", "p_info", "p_mission", "p_mission_frog", "p_tutorial_mission", "p_mail", "p_arena_ranking", "p_arena_record", "p_guild_history", "p_build_step", "p_option",
        // What the others in the guild do is heard with the next answer.
        "p_guild_member", "p_guild_mission", "p_guild_product"];

    /// <summary>The records that only one of them has, or that differ.</summary>
    public static List<string> Differences(PlayTest test) => Differences(test.Data);

    /// <inheritdoc cref="Differences(PlayTest)"/>
    public static List<string> Differences(Database data)
    {
        var faults = new List<string>();
        if (data.Find("p_account", Data.p_account.player_uid) == null) return faults; // deleted
        foreach (Table table in Tables.All.Where(t => t.Name.StartsWith("p_", StringComparison.Ordinal) && t.Has("player_uid") && !Later.Contains(t.Name)))
        {
            string field = table.Name == "p_item" ? "item_list" : table.Name;
            object? held = (typeof(DataManager).GetField(field + "_list") ?? typeof(DataManager).GetField(field))?.GetValue(Data);
            if (held == null)
            {
                if (data.Rows(table.Name, ("player_uid", Data.p_account.player_uid)).Count > 0) faults.Add($"{table.Name}: the game has no place for it");
                continue;
            }
            var read = Type.GetType($"Model.{table.Name}, Model")!.GetConstructor([typeof(Row)])!;
            object Make(Row row) => table.Name == nameof(p_ancient_equip) ? new p_ancient_equip(row, Data.r_ancient_equip_list) : read.Invoke([row]);
            IEnumerable records = held is IDictionary known ? known.Values : held as IEnumerable ?? new[] { held };
            HashSet<string> inGame = [.. records.Cast<object>().Where(IsShared).Select(Json.Text)];
            HashSet<string> atServer = [.. data.Rows(table.Name, ("player_uid", Data.p_account.player_uid))
                .Select(row => Make(Row.Parse(Json.Text(row)))).Where(IsShared).Select(Json.Text)];
            faults.AddRange(atServer.Except(inGame).Take(2).Select(one => $"{table.Name}, only at the server: {one}"));
            faults.AddRange(inGame.Except(atServer).Take(2).Select(one => $"{table.Name}, only in the game: {one}"));
        }
        faults.AddRange(StaleBonuses());
        return faults;
    }

    /// <summary>Bonuses that the next start would make others of: somebody has changed a record and not worked them out again.</summary>
    static IEnumerable<string> StaleBonuses()
    {
        static List<string> All() => [.. Data.p_option_list.Select(o => $"{o.option_id} {o.ValueList}")];
        List<string> counted = All();
        Data.RefillOptions();
        List<string> due = All();
        return due.Except(counted).Take(2).Select(one => $"bonus only after the next start: {one}")
            .Concat(counted.Except(due).Take(2).Select(one => $"bonus only until the next start: {one}"));
    }

    static bool IsShared(object record) => record is not p_item { item_id: Items.Gold or Items.Elixir };
}
