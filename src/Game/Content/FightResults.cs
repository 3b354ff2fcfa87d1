using System.Text.Json;
using Model;

namespace Game;

// Results of fights that a ticket has opened. The device keeps each of them until the server has answered, also when the game ends before that.
public sealed partial class DataUpdateManager
{
    const string KeptResults = "fight_results";

    ServerRequest FightResult(string path, Fields keys, Action<int>? done, Action<Row>? accepted = null)
    {
        string line = $"{path} {Json.Text(keys)}";
        Keep([.. Kept, line]);
        return Ask(new(path)
        {
            Again = true,
            Failed = 0,
            Unreadable = 0,
            Keys = () => keys,
            Accepted = reply =>
            {
                if (reply.Has(nameof(p_dungeon))) Data.p_dungeon_list.Put(reply.Table(row => new p_dungeon(row)), d => d.dungeon_id);
                if (reply.Has(nameof(p_expedition))) Data.p_expedition = reply.Last(row => new p_expedition(row)) ?? Data.p_expedition;
                ItemSetting(reply);
                accepted?.Invoke(reply);
            },
            Done = code =>
            {
                List<string> left = [.. Kept];
                left.Remove(line);
                Keep(left);
                done?.Invoke(code);
            },
        });
    }

    /// <summary>Sends what an earlier game has kept for this player.</summary>
    void SendKeptResults()
    {
        var mine = Kept.ToLookup(line => Row.Parse(line[line.IndexOf(' ')..]).Int(nameof(player_uid)) == player_uid);
        Keep(mine[false]);
        foreach (string line in mine[true]) FightResult(line[..line.IndexOf(' ')], Read(line[line.IndexOf(' ')..]), null);
    }

    static Fields Read(string text)
    {
        var keys = new Fields();
        foreach (JsonProperty key in JsonElement.Parse(text).EnumerateObject())
            keys.Add(key.Value.ValueKind == JsonValueKind.Number ? key.Value.GetInt32() : key.Value.GetString(), key.Name);
        return keys;
    }

    static string[] Kept => Host.Preferences.Text(KeptResults).Split('\n', StringSplitOptions.RemoveEmptyEntries);

    static void Keep(IEnumerable<string> lines) => Host.Preferences.Set(KeptResults, string.Join('\n', lines));
}
