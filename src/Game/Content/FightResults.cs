using System.Text.Json;

namespace Game;

// Results of fights that a ticket has opened. The device keeps each of them until the server has answered, also when the game ends before
// that. When it ends in the middle of a fight, what the fight has come to by then is its result: nobody gets out of one that goes badly.
public sealed partial class DataUpdateManager
{
    const string KeptResults = "fight_results", Unfinished = "fight_unfinished";

    /// <param name="done">None while the fight goes on: how it stands is only kept then.</param>
    void FightResult(string path, Fields keys, Action<int>? done, Action<Row>? accepted = null)
    {
        string line = $"{path} {Json.Text(keys)}";
        Host.Preferences.Set(Unfinished, done == null ? line : "");
        Host.Preferences.SaveSoon();
        if (done == null) return;
        Keep([.. Kept, line]);
        Ask(new(path)
        {
            Again = true,
            Failed = 0,
            Unreadable = 0,
            Purse = new(),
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
                done(code);
            },
        });
    }

    /// <summary>Sends what an earlier game has kept for this player.</summary>
    void SendKeptResults()
    {
        string[] lines = [.. Kept, .. Host.Preferences.Text(Unfinished).Split('\n', StringSplitOptions.RemoveEmptyEntries)];
        Host.Preferences.Delete(Unfinished);
        var mine = lines.ToLookup(line => Row.Parse(line[line.IndexOf(' ')..]).Int(nameof(player_uid)) == player_uid);
        Keep(mine[false]);
        foreach (string line in mine[true]) FightResult(line[..line.IndexOf(' ')], Read(line[line.IndexOf(' ')..]), static _ => { });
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
