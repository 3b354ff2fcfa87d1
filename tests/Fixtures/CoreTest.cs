using System.Numerics;

namespace Tests;

/// <summary>A game in its main scene with a player and a server that answers as the test says.</summary>
public abstract class CoreTest : IDisposable
{
    private protected readonly FakeServer server;
    protected readonly PacketKeys keys = PacketKeys.Create();
    protected readonly Host host;

    /// <param name="profile">Folder of the player's files; none keeps everything in memory.</param>
    protected CoreTest(string? profile = null)
    {
        server = new FakeServer(keys);
        host = new Host(new HostOptions { Profile = profile, Transport = server, Seed = 1, StartTime = new DateTime(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc) });
        PrefabManager.Provide(host);
        (Define.Ins.Keys, Define.Ins.DeviceId) = (keys, "device-of-the-game");
        host.Stage.Show(new Node("MainScene"), "MainScene");
        Data.p_account = new p_account(Row.Blank) { player_uid = 7, nickname = "Tavin" };
        Data.p_info = new p_info(Row.Blank);
        Data.p_stage = new p_stage(Row.Blank);
        (Data.p_buff, Data.p_gift, Data.p_special_gift) = (new(Row.Blank), new(Row.Blank), new(Row.Blank));
        (Data.serverTime, Data.p_reset) = (new(new DateTime(2026, 1, 1)), new(new DateTime(2026, 1, 2)));
        Data.mission_count = new mission_count();
        foreach (int id in (int[])[Items.Dia, Items.Elixir, Items.Gold, Items.HighElixir])
            Data.item_list.Add(id, new p_item(Row.Blank) { item_id = id, item_mark = 1 });
    }

    public void Dispose()
    {
        host.End();
        GC.SuppressFinalize(this);
    }

    /// <summary>Time stands still while the server thinks.</summary>
    protected void Run(double seconds)
    {
        for (double end = host.Clock.Real + seconds - 1e-6; host.Clock.Real < end;)
        {
            host.Web.WaitForAny(TimeSpan.FromSeconds(5));
            host.Step();
        }
    }

    /// <summary>The events of these types from now on, each with its first value.</summary>
    protected static List<(EVENT_TYPE Type, object? Value)> Heard(params EVENT_TYPE[] types)
    {
        List<(EVENT_TYPE, object?)> heard = [];
        Events.AddListener((type, _, values) => heard.Add((type, values.FirstOrDefault())), types);
        return heard;
    }

    protected static BigInteger Balance(int item) => Data.GetMarkItemAmount(item);
}
