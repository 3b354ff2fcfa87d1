/*
 * Checks what a Host and a Log leave in their profile folder, also when the disk or the terminal
 * gets in the way. Each test works in a temporary folder of its own and ends the host or log
 * before it looks at the files or deletes the folder, because what is pending may be written only
 * at that end.
 */
namespace Tests;

/// <summary>What a game writes beside its server.</summary>
public sealed class PreferencesTests
{
    [Fact]
    public void All_that_was_chosen_is_on_the_disk_when_the_game_has_ended()
    {
        string profile = Directory.CreateTempSubdirectory("profile").FullName;
        for (int run = 0; run < 20; run++)
        {
            using var host = new Host(new HostOptions { Profile = profile, StartTime = DateTime.UnixEpoch });
            // Each run reads what the one before has left; the first finds nothing and gets 0.
            Assert.Equal(run, host.Preferences.Int("run"));
            host.Preferences.Set("run", -1);
            for (int i = 0; i < 11 * 60; i++) host.Step(); // it is being written
            // Set while the -1 may still be on its way to the disk. The later value has to win, or
            // the next run reads -1.
            host.Preferences.Set("run", run + 1);
        }
        Directory.Delete(profile, recursive: true);
    }

    [Fact]
    public void A_number_that_was_written_by_hand_harms_nothing()
    {
        string profile = Directory.CreateTempSubdirectory("profile").FullName;
        File.WriteAllText(Path.Combine(profile, "preferences.json"), """{"account_id":"me","SETTING_FPS":30}""");
        using (var host = new Host(new HostOptions { Profile = profile }))
            Assert.Equal(("me", 30, 0), (host.Preferences.Text("account_id"), host.Preferences.Int("SETTING_FPS"), host.Log.Errors));
        Directory.Delete(profile, recursive: true);
    }

    [Fact]
    public void What_fails_in_every_step_is_logged_once()
    {
        string profile = Directory.CreateTempSubdirectory("profile").FullName;
        // Each exception has another text, so repeats cannot be told by their message. The lone
        // surrogate has no valid UTF-8 form, and the line must be written all the same.
        using (var log = new Log(profile))
            for (int i = 0; i < 100; i++) log.Guard("half an emoji: \ud83d", () => throw new InvalidOperationException($"{i}"));
        Assert.Single(File.ReadLines(Path.Combine(profile, "log.txt")), line => line.Contains("error: "));
        Directory.Delete(profile, recursive: true);
    }

    [Fact]
    public void A_log_goes_on_where_nobody_reads_its_messages()
    {
        string profile = Directory.CreateTempSubdirectory("profile").FullName;
        TextWriter terminal = Console.Error;
        // Console.Error belongs to the whole process, so it is put back in `finally`.
        Console.SetError(new ClosedStream());
        try
        {
            using var log = new Log(profile);
            log.Info(ClosedStream.Message);
        }
        finally { Console.SetError(terminal); }
        Assert.Single(File.ReadLines(Path.Combine(profile, "log.txt")));
        Directory.Delete(profile, recursive: true);
    }

    /// <summary>Other tests write there too, at the same time.</summary>
    sealed class ClosedStream : StringWriter
    {
        public const string Message = "Nobody reads this.";

        public override void WriteLine(string? value)
        {
            // Only this test's own line fails; lines from other tests pass.
            if (value!.EndsWith(Message)) throw new UnauthorizedAccessException();
        }
    }

    [Fact]
    public void A_log_that_finds_no_place_for_its_old_lines_goes_on()
    {
        string profile = Directory.CreateTempSubdirectory("profile").FullName;
        // A folder with something in it stands where the old lines would go, so no file can take
        // its place.
        Directory.CreateDirectory(Path.Combine(profile, "log.txt.old", "taken"));
        using (var log = new Log(profile))
            for (int i = 0; i < 12; i++) log.Info(new string('x', 100_000));
        // Twelve lines of 100,000 characters make 1.2 million, so nearly all must still be in the
        // one file.
        Assert.True(new FileInfo(Path.Combine(profile, "log.txt")).Length > 1_100_000);
        Directory.Delete(profile, recursive: true);
    }
}
