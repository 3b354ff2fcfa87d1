using Engine;
using Xunit;

namespace Tests;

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
}
