using System.Globalization;
using System.Net;
using System.Net.Sockets;
using Microsoft.Data.Sqlite;
using Server;

namespace Tests;

/// <summary>The server with its files and its socket.</summary>
public sealed class HomeServerTests : IDisposable
{
    readonly string profile = Directory.CreateTempSubdirectory("profile").FullName;
    DateTime now = new(2026, 5, 15, 12, 0, 0);

    [Fact]
    public async Task A_client_finds_its_data_over_the_socket()
    {
        using var home = Start();
        using var client = new WireClient(home.Listen(), home.Secrets.Keys);
        await client.Login();

        var stop = TestContext.Current.CancellationToken;
        int version = (await client.Ask("api/Start/GetClientVersionEX", [])).Rows("lx_client_version").Single().Int("sqlite_ver");
        string file = Path.Combine(profile, "downloaded");
        await File.WriteAllBytesAsync(file, await client.Http.GetByteArrayAsync("DownloadContentsTavinRise/TR_LocalDB.sqlite", stop), stop);
        using var data = new SqliteConnection($"Data Source={file};Pooling=False");
        data.Open();
        using var read = new SqliteCommand("SELECT sqlite_ver, ts_data, ref_data FROM lx_sqlite_ver, r_data", data).ExecuteReader();
        Assert.True(read.Read());
        Assert.Equal(version, read.GetInt32(0));
        var packet = new Packet(home.Secrets.Keys);
        int[] time = [.. packet.Open(read.GetString(1)).Split('|').Select(part => int.Parse(part, CultureInfo.InvariantCulture))];
        var document = packet.OpenReply(System.Text.Encoding.UTF8.GetString((byte[])read["ref_data"]), new DateTime(1, 1, 1, time[0], time[1], time[2]));
        Assert.Equal(PlayTest.World.r_unit_list.Count, new ReferenceData(document).r_unit_list.Count);
        Assert.True(new FileInfo(file).Length >= 20_000);
        foreach (string page in (string[])["community", "helpdesk", "page.css"]) Assert.NotEmpty(await client.Http.GetStringAsync(page, stop));
    }

    /// <summary>A friend is told one line, and a restart of the server puts nobody out.</summary>
    [Fact]
    public async Task Who_was_invited_plays_on_after_a_restart()
    {
        WireClient client;
        Invitation told;
        using (var home = Start())
        {
            told = Invitation.Parse(new Invitation(home.Listen(), home.Secrets.Keys.aesKey).ToString())!;
            client = new WireClient(told.Address, told.Keys);
            await client.Login();
            Assert.True(await client.Save(1));
        }
        using var again = Start();
        client.Follow(again.Listen());
        Assert.True(await client.Save(2));
        client.Dispose();
        if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(profile, "secrets.json")));
        Assert.Null(Invitation.Parse("http://localhost:1/"));
    }

    /// <summary>From another network the server has another address than its own: there its pages are found by that. Who listens for both kinds of addresses is also found by the older one.</summary>
    [Fact]
    public async Task Its_links_lead_where_the_game_has_found_it()
    {
        using var home = Start();
        var told = new Uri(home.Listen(address: Socket.OSSupportsIPv6 ? IPAddress.IPv6Any : IPAddress.Any));
        using var client = new WireClient($"http://127.0.0.1:{told.Port}/", home.Secrets.Keys);
        string page = (await client.Ask("api/Start/GetClientVersionEX", [])).Rows("lx_LinkUrlNew").Single().Text("cafe_url");
        Assert.Equal($"http://127.0.0.1:{told.Port}/community", page);
    }

    /// <summary>Who has mistyped one mustn't get a server that listens elsewhere or keeps its data in another folder.</summary>
    [Fact]
    public void Options_that_it_does_not_know_start_no_server()
    {
        Assert.Throws<ArgumentException>(() => Options.Read(["--prot", "10001"]));
        Assert.Throws<ArgumentException>(() => Options.Read(["--profile"]));
    }

    [Fact]
    public void One_profile_has_one_server()
    {
        using (Start()) Assert.Throws<ProfileInUseException>(Start);
        using (Start()) { }
    }

    /// <summary>Each day's copy is made while the game runs; the newest sound one takes the place of a damaged database.</summary>
    [Fact]
    public async Task Damage_costs_a_day_at_most()
    {
        for (int day = 0; day < 5; day++, now = now.AddDays(1))
        {
            using var home = Start();
            using var client = new WireClient(home.Listen(), home.Secrets.Keys);
            await client.Login();
            await home.Copying;
            await client.Save(day + 1);
        }
        string folder = Path.Combine(profile, "server");
        string[] copies = [.. Directory.GetFiles(folder, "copy-*.db").Order()];
        Assert.Equal(["copy-2026-05-17.db", "copy-2026-05-18.db", "copy-2026-05-19.db"], copies.Select(Path.GetFileName));

        File.WriteAllText(copies[2], "no database");
        using (var file = File.OpenWrite(Path.Combine(folder, "players.db"))) file.Write(new byte[9000]);
        using (var home = Start())
        {
            Assert.Equal((true, "2026-05-18"), (home.WasDamaged, home.CopyOf));
            Assert.Equal(3, home.Server.Look(data => data.Rows("p_item", ("item_id", Items.Elixir)).Single()).Big("amount"));
            Assert.Equal("", home.Server.Look(data => data.Rows("s_player").Single()).Text("token")); // a game that is still open logs in anew
        }
        Assert.True(File.Exists(Path.Combine(folder, "players.db.damaged")));
    }

    public void Dispose() => Directory.Delete(profile, recursive: true);

    HomeServer Start() => new(profile, Places.Data, () => now, _ => { });
}
