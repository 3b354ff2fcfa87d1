using System.Globalization;

namespace Game;

// What missions count piece by piece. The counts wait in a row on the device, also when the game ends, and go out one after the other.
// Each has a number of its own until it is answered, by which the server counts it once.
public sealed partial class DataUpdateManager
{
    const string WaitingCounts = "mission_counts", LastNumber = "mission_number", Device = "mission_device";

    /// <summary>Where the device keeps what the server hasn't heard yet, of whichever player. It outlasts a logout.</summary>
    public static readonly string[] KeptKeys = [WaitingCounts, LastNumber, Device, KeptResults, Unfinished];

    readonly record struct MissionCount(int Player, int Mission, int Count, long Number);

    readonly Dictionary<long, Action<int>?> told = [];
    ServerRequest? counting;

    /// <summary>Reports progress of a mission. It is never lost, and counts once.</summary>
    /// <param name="done">Gets 1 when the server has it.</param>
    public void MissionCheckPlus(int mission_id, int count, Action<int>? done = null)
    {
        List<MissionCount> row = Counts;
        int first = row.FindIndex(IsMine), place = row.FindLastIndex(c => IsMine(c) && c.Mission == mission_id);
        // The first may be under way. Those behind it grow, however long the server is away.
        if (place > first) row[place] = row[place] with { Count = row[place].Count + count };
        else
        {
            place = row.Count;
            row.Add(new(player_uid, mission_id, count, NextNumber()));
        }
        Counts = row;
        told[row[place].Number] = told.GetValueOrDefault(row[place].Number) + done;
        if (counting is not { IsRunning: true }) SendCounts();
    }

    void SendCounts()
    {
        counting = null;
        int place = Counts.FindIndex(IsMine);
        // A day that is due would wipe them out: they wait until it has begun, as they do when the game starts.
        if (place < 0 || Data.SecondsUntil(Data.p_reset.Reset_Time) <= 0) return;
        (_, int mission_id, int count, long number) = Counts[place];
        ServerRequest? request = null;
        counting = request = Ask(new(MissionId.IsGuilds(mission_id) ? "api/Guild/GuildMissionCheckEX" : "api/Mission/MissionCheckPlusEX")
        {
            Again = true,
            Unreadable = 1,
            Keys = () => new() { player_uid, mission_id, count, server_state, number, { Host.Preferences.Text(Device), "device" } },
            Done = _ =>
            {
                if (counting != request) return; // a new login has sent it anew
                Counts = [.. Counts.Where(c => c.Number != number)];
                told.Remove(number, out Action<int>? done);
                SendCounts();
                done?.Invoke(1);
            },
        });
    }

    static bool IsMine(MissionCount count) => count.Player == player_uid;

    /// <summary>Numbers rise, also when the device's clock goes back or its files are older than what the server knows.</summary>
    static long NextNumber()
    {
        if (!Host.Preferences.Has(Device)) Host.Preferences.Set(Device, Sender.NewToken());
        _ = long.TryParse(Host.Preferences.Text(LastNumber), NumberStyles.None, CultureInfo.InvariantCulture, out long last);
        long next = Math.Max(last + 1, Host.Clock.UtcNow.Ticks / TimeSpan.TicksPerMillisecond);
        Host.Preferences.Set(LastNumber, $"{next}");
        return next;
    }

    static List<MissionCount> Counts
    {
        get => [.. Host.Preferences.Text(WaitingCounts).Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(ReadCount)];
        set => Host.Preferences.Set(WaitingCounts, string.Join('\n', value.Select(c => $"{c.Player} {c.Mission} {c.Count} {c.Number}")));
    }

    static MissionCount ReadCount(string line)
    {
        long[] numbers = Array.ConvertAll(line.Split(' '), n => long.Parse(n, CultureInfo.InvariantCulture));
        return new((int)numbers[0], (int)numbers[1], (int)numbers[2], numbers[3]);
    }
}
