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
            Assert.Equal(run, host.Preferences.Int("run"));
            host.Preferences.Set("run", -1);
            for (int i = 0; i < 11 * 60; i++) host.Step(); // it is being written
            host.Preferences.Set("run", run + 1);
        }
        Directory.Delete(profile, recursive: true);
    }

    [Fact]
    public void A_log_that_finds_no_place_for_its_old_lines_goes_on()
    {
        string profile = Directory.CreateTempSubdirectory("profile").FullName;
        Directory.CreateDirectory(Path.Combine(profile, "log.txt.old", "taken"));
        using (var log = new Log(profile))
            for (int i = 0; i < 12; i++) log.Info(new string('x', 100_000));
        Assert.True(new FileInfo(Path.Combine(profile, "log.txt")).Length > 1_100_000);
        Directory.Delete(profile, recursive: true);
    }
}
