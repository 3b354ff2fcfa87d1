using System.Diagnostics;
using Microsoft.Data.Sqlite;
using Server;

namespace Tests;

/// <summary>What the server has answered is true for ever, however it ends.</summary>
public sealed class KillTests : IDisposable
{
    const int Kills = 50;

    readonly List<Process> started = [];
    readonly string profile = Directory.CreateTempSubdirectory("profile").FullName;

    [Fact]
    [Trait("Length", "long")]
    public async Task No_answered_save_is_lost_when_the_server_is_killed()
    {
        var random = new Random(1);
        int saved = 0;
        for (int kill = 0; kill < Kills; kill++)
        {
            var server = StartServer(out string address);
            using var client = new WireClient(address, Secrets.Load(profile).Keys);
            await client.Login();
            int found = client.Reply.Rows("p_item").Where(row => row.Int("item_id") == Items.Elixir).Select(row => row.Int("amount")).Single();
            // The last save may have reached the disk before its answer could leave.
            Assert.InRange(found, saved, saved + 1);
            saved = found;

            var end = Task.Delay(random.Next(20, 120), TestContext.Current.CancellationToken).ContinueWith(_ => server.Kill(), TaskScheduler.Default);
            try
            {
                while (await client.Save(saved + 1)) saved++;
            }
            catch (HttpRequestException)
            {
            }
            await end;
            await server.WaitForExitAsync(TestContext.Current.CancellationToken);
        }
        Assert.True(saved > Kills, $"only {saved} saves between {Kills} kills");
        using var file = new SqliteConnection($"Data Source={Path.Combine(profile, "server", "players.db")};Pooling=False");
        file.Open();
        Assert.Equal("ok", new SqliteCommand("PRAGMA integrity_check", file).ExecuteScalar());
        Assert.Empty(Directory.GetFiles(profile, "*.damaged", SearchOption.AllDirectories));
    }

    [Fact]
    public void A_closed_terminal_lets_it_end_in_its_own_way()
    {
        Process server = StartServer(out _);
        using var hangUp = Process.Start("sh", ["-c", $"kill -HUP {server.Id}"]);
        Assert.True(server.WaitForExit(TimeSpan.FromSeconds(30)));
        Assert.Equal((0, true), (server.ExitCode, File.Exists(Path.Combine(profile, "server", "chat.json"))));
    }

    /// <summary>The server alone, as its own program. Tests that run with <c>nohup</c> ignore a closed terminal; it must not take that over from them.</summary>
    Process StartServer(out string address)
    {
        var server = Process.Start(new ProcessStartInfo("perl",
            ["-e", "$SIG{HUP} = 'DEFAULT'; exec @ARGV", "dotnet", typeof(HomeServer).Assembly.Location, "--profile", profile, "--port", "0"])
        {
            RedirectStandardOutput = true,
        })!;
        started.Add(server);
        address = server.StandardOutput.ReadLine()!.Split(' ')[^1];
        return server;
    }

    public void Dispose()
    {
        foreach (var server in started)
        {
            if (!server.HasExited) server.Kill();
            server.Dispose();
        }
        Directory.Delete(profile, recursive: true);
    }
}
