/*
 * Runs a HomeServer on a temporary profile folder and disturbs its files before, between or during
 * its runs, with locks, a full disk, a stale log, overwritten bytes or a jumping clock. Many tests
 * begin with Play, which runs a whole session and leaves a known amount of elixir in players.db.
 * That amount is the marker: Elixir reads it from a later server and so tells which state of the
 * data was opened. Changes behind the server's back go through Open and Run, over a separate
 * SQLite connection.
 */
using System.Net;
using Microsoft.Data.Sqlite;
using Server;

namespace Tests;

/// <summary>What a server does with its files when the disk, the clock or another program is against it.</summary>
public sealed class VaultTests : IDisposable
{
    readonly string profile = Directory.CreateTempSubdirectory("profile").FullName;
    /// <summary>
    /// The server reads this field through the delegate given in Start, so assigning it moves the
    /// time of a running server too.
    /// </summary>
    DateTime now = new(2026, 5, 15, 12, 0, 0);

    string Folder => Path.Combine(profile, "server");

    string Players => Path.Combine(Folder, "players.db");

    public void Dispose() => Directory.Delete(profile, recursive: true);

    /// <summary>Its log finds no room either.</summary>
    HomeServer Start() => new(profile, Places.Data, () => now, _ => throw new IOException("no room"));

    static SqliteConnection Open(string file)
    {
        // Without pooling, disposing the connection really closes the file; a pooled one could
        // hold its locks into the next step.
        var other = new SqliteConnection($"Data Source={file};Pooling=False");
        other.Open();
        return other;
    }

    static void Run(SqliteConnection file, string sql)
    {
        using var command = new SqliteCommand(sql, file);
        command.ExecuteNonQuery();
    }

    /// <summary>
    /// Single fails when there is no elixir row or more than one, so this needs exactly one player
    /// who has some.
    /// </summary>
    static int Elixir(HomeServer home) => (int)home.Server.Look(data => data.Rows("p_item", ("item_id", Items.Elixir)).Single()).Big("amount");

    /// <summary>Starts the server and lets somebody play, after the day's copy was made.</summary>
    async Task Play(int elixir)
    {
        using var home = Start();
        using var client = new WireClient(home.Listen(), home.Secrets.Keys);
        await client.Login();
        // The save must wait for the copy: the day's copy then holds what the previous Play left,
        // and the new amount is only in players.db.
        await home.Copying;
        Assert.True(await client.Save(elixir));
    }

    /// <summary>Quests had a thousand levels once, and some account levels began earlier.</summary>
    [Fact]
    public async Task Progress_from_before_the_measures_changed_is_worth_the_same()
    {
        await Play(7);
        // Quest level 555 of a thousand must come out as 56 of a hundred, and the experience as
        // what the table lists for level 250.
        using (var file = Open(Players))
            Run(file, "CREATE TABLE s_find (x); UPDATE p_account SET player_level=250, player_exp=7648250; INSERT INTO p_quest (player_uid, quest_id, quest_level) SELECT player_uid, 410001, 555 FROM p_account");
        // The second start shows that progress is converted only once; a tenth of 56 would be 6.
        for (int start = 0; start < 2; start++)
        {
            using var home = Start();
            Assert.Equal(56, home.Server.Look(data => data.Rows("p_quest").Single()).Int("quest_level"));
            var account = home.Server.Look(data => data.Rows("p_account").Single());
            Assert.NotEmpty(home.Server.Look(data => data.Rows("s_deed", ("mission_id", MissionId.Waffles)))); // what his device still has to report
            Assert.Equal(PlayTest.World.r_account_level_list.Find(r => r.account_lv == 250)!.account_exp, account.Long("player_exp"));
        }
    }

    [Fact]
    public async Task Sound_data_that_cannot_be_opened_now_stays_as_it_is()
    {
        await Play(7);
        using (var other = Open(Players))
        {
            Run(other, "PRAGMA locking_mode=EXCLUSIVE; BEGIN EXCLUSIVE");
            Assert.Contains("locked", Assert.Throws<ProfileClosedException>(Start).Message);
        }
        // A directory where the log belongs keeps SQLite from opening the database, though the
        // database itself is whole.
        Directory.CreateDirectory(Players + "-wal");
        Assert.Throws<ProfileClosedException>(Start);
        Directory.Delete(Players + "-wal");

        using var home = Start();
        // Had either refusal been taken for damage, the 7 saved after the day's copy could be
        // lost.
        Assert.Equal((false, null, 7), (home.WasDamaged, home.CopyOf, Elixir(home)));
    }

    [Fact]
    public async Task While_nothing_can_be_written_the_server_says_so_and_goes_on_afterwards()
    {
        await Play(7);
        using var home = Start();
        using var client = new WireClient(home.Listen(), home.Secrets.Keys);
        await client.Login();
        using var other = Open(Players);
        // This takes the write lock but lets others read, so the running server fails only when it
        // has to write.
        Run(other, "BEGIN IMMEDIATE");
        var failure = await Assert.ThrowsAsync<HttpRequestException>(() => client.Save(8));
        Assert.Equal((HttpStatusCode)Packet.CannotSave, failure.StatusCode);
        Run(other, "ROLLBACK");
        // The refused 8 must leave no trace in what the running server reads.
        Assert.Equal(7, Elixir(home));
        Assert.True(await client.Save(8));
    }

    /// <summary>On a real disk, for which one must be allowed to make one.</summary>
    [Fact]
    public async Task On_a_full_disk_progress_is_still_saved()
    {
        // The small disk is mounted over the profile, so everything Start writes lands on it.
        if (!Mount("mount", "-t", "tmpfs", "-o", "size=24m", "none", profile)) Assert.Skip("nobody but root can make a small disk");
        try
        {
            await Play(7);
            using (var rest = File.Create(Path.Combine(profile, "rest")))
            {
                byte[] much = new byte[4096];
                // Takes up what Play left free, block by block; flushing each one makes the
                // failure arise inside the try.
                try { while (true) { rest.Write(much); rest.Flush(); } }
                catch (IOException) { }
            }
            // The second round opens what the first left behind, so closing and starting must also
            // manage without free room. Five hundred saves would fail if each needed new space.
            for (int start = 0; start < 2; start++)
            {
                using var home = Start();
                using var client = new WireClient(home.Listen(), home.Secrets.Keys);
                await client.Login();
                for (int i = 1; i <= 500; i++) Assert.True(await client.Save(i));
                Assert.Equal(500, Elixir(home));
            }
        }
        finally { Mount("umount", profile); }

        static bool Mount(string program, params string[] arguments)
        {
            if (!OperatingSystem.IsLinux()) return false;
            using var mount = System.Diagnostics.Process.Start(new System.Diagnostics.ProcessStartInfo(program, arguments) { RedirectStandardError = true })!;
            mount.WaitForExit();
            return mount.ExitCode == 0;
        }
    }

    /// <summary>Somebody puts a copy in place by hand, and the log of the later data still lies there.</summary>
    [Fact]
    public async Task A_copy_put_in_place_by_hand_is_not_ruined_by_the_old_log()
    {
        await Play(7);
        byte[] copy = File.ReadAllBytes(Players), log;
        using (var other = Open(Players))
        {
            // The checkpoint moves the new table into players.db and empties the log. What follows
            // it goes into a fresh log that fits only this later file and carries the amount 9.
            Run(other, "CREATE TABLE x (y); INSERT INTO x SELECT randomblob(3000) FROM p_mission; PRAGMA wal_checkpoint(TRUNCATE); CREATE TABLE z (y); UPDATE p_item SET amount = 9");
            // Read while the connection is open, because SQLite removes the log when the last
            // connection closes.
            log = File.ReadAllBytes(Players + "-wal");
        }
        File.WriteAllBytes(Players, copy);
        File.WriteAllBytes(Players + "-wal", log);
        using var home = Start();
        // Replaying the log would bring 9 or mix pages of two states, so 7 together with a sound
        // file shows that it was left out.
        Assert.Equal(7, Elixir(home));
        Assert.True(home.Server.Data.IsSound());
    }

    [Fact]
    public async Task A_new_players_first_day_is_copied_too()
    {
        using var home = Start();
        using var client = new WireClient(home.Listen(), home.Secrets.Keys);
        // Asking for the time creates no player, and without one no copy is expected.
        await client.Ask("api/Start/GetServerTimeEX", []);
        await home.Copying;
        Assert.Empty(Directory.GetFiles(Folder, "copy-*"));
        await client.Login();
        now = now.AddMinutes(10);
        Assert.True(await client.Save(1));
        await home.Copying;
        Assert.Single(Directory.GetFiles(Folder, "copy-*"));
    }

    [Theory]
    [InlineData("2040-01-01")]
    [InlineData("2000-01-01")]
    public async Task Copies_outlive_a_clock_that_was_wrong(string wrong)
    {
        // Two ordinary days, two under the wrong clock and two after it was set right. On day i
        // the file ends with i + 1, while that day's copy holds i.
        var days = new[] { now, now.AddDays(1), DateTime.Parse(wrong), DateTime.Parse(wrong).AddDays(1), now.AddDays(2), now.AddDays(3) };
        for (int i = 0; i < days.Length; i++)
        {
            now = days[i];
            await Play(i + 1);
            if (i == 0) continue;
            // Damage at any time costs no more than what came after the last copy.
            byte[] good = File.ReadAllBytes(Players);
            File.WriteAllBytes(Players, new byte[9000]);
            // With i = 4 after the clock stood in 2040, the copy with the latest date in its name
            // was made earlier and holds 3; the server must still come back with 4.
            using (var home = Start()) Assert.Equal(i, Elixir(home));
            // The whole file returns, so that the next day starts from i + 1 and not from the
            // copy's i.
            File.WriteAllBytes(Players, good);
        }
        string[] copies = [.. Directory.GetFiles(Folder, "copy-*.db").Order()];
        Assert.Equal(3, copies.Length);
        // The names sort by date, so a copy from 2040 that was still kept would stand last.
        Assert.EndsWith("copy-2026-05-18.db", copies[^1]);
    }

    [Fact]
    public void Reference_data_that_only_looks_right_is_made_anew()
    {
        using (Start()) { }
        string data = Path.Combine(Folder, DataFile.Name);
        // Zeros of the same length leave the rows, their sizes and the database file in order;
        // only a look at the contents shows the damage.
        using (var file = Open(data)) Run(file, "UPDATE r_data SET ref_data = zeroblob(length(ref_data))");
        using (Start()) { }
        using var mended = Open(data);
        Assert.NotEqual(0L, new SqliteCommand("SELECT count(*) FROM r_data WHERE hex(substr(ref_data, 1, 1)) <> '00'", mended).ExecuteScalar());
    }
}
