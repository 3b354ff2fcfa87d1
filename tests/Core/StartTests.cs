using TavinRise;

namespace Tests;

/// <summary>The program as it starts at home: with a profile folder and the server inside.</summary>
public sealed class StartTests : IDisposable
{
    const string Enter = """
        until TouchToPlay
        click BoxCollider
        """;

    const string SignIn = Enter + """

        click All_Agree/Box
        click PF_TermPopup/BG/OKBtn
        click ServerSelect/Table/1
        click btnGoogle
        until SceneManager/UI
        """;

    readonly string profile = Directory.CreateTempSubdirectory("profile").FullName;

    public void Dispose() => Directory.Delete(profile, recursive: true);

    void Play(string steps, Action<Host>? after = null)
    {
        using var server = new InnerServer(profile);
        using var host = new Host(new HostOptions { Profile = profile, Transport = server, StartTime = DateTime.UtcNow, Seed = 1 });
        server.Game = host;
        HomeGame.Begin(host, profile, server.Address);
        Script.Play(host, steps);
        Assert.Equal(0, host.Log.Errors);
        after?.Invoke(host);
    }

    [Fact]
    public void A_new_player_agrees_chooses_signs_in_and_only_taps_the_next_time()
    {
        int uid = 0;
        Play(Enter + """

            click PF_TermPopup/BG/OKBtn
            click All_Agree/Box
            click Nighttime/Box
            click PF_TermPopup/BG/OKBtn
            click ServerSelect/Table/1
            click btnGoogle
            until SceneManager/UI
            """, host =>
        {
            uid = Data.player_uid;
            Assert.NotEqual(0, uid);
            Assert.Equal((1, 0), (host.Preferences.Int("OptionWeeklyPush"), host.Preferences.Int("OptionNightPush")));
        });
        Play(Enter + "\nuntil SceneManager/UI", host =>
        {
            Assert.Equal(uid, Data.player_uid);
            ChatPlayer.Until(() => Game.ChatManager.Ins.IsConnected, host.Step);
        });
    }

    [Fact]
    public void A_friend_joins_a_server_that_is_shared()
    {
        using var home = new Server.HomeServer(Path.Combine(profile, "host"), Places.Data, () => new DateTime(2026, 5, 15), _ => { });
        string line = new Invitation(home.Listen(), home.Secrets.Keys.aesKey).ToString();
        Options options = Options.Read(["--profile", profile, "--server", line]);
        using var host = new Host(new HostOptions { Profile = options.Profile, StartTime = DateTime.UtcNow, Seed = 1 });
        HomeGame.Begin(host, options.Profile, options.Server!.Address, options.Server.Keys);
        Script.Play(host, SignIn);
        Assert.NotNull(home.Server.Look(data => data.Find("s_player", Data.player_uid)));
        Assert.Throws<ArgumentException>(() => Options.Read(["--server", "http://localhost:10000/"]));
    }

    [Fact]
    public void Logging_out_forgets_the_choices_and_keeps_the_progress()
    {
        int uid = 0;
        Play(SignIn, host =>
        {
            uid = Data.player_uid;
            Data.AddGold(1_000_000);
            host.Preferences.Set("SETTING_FPS", 30);
            Scene.uiManager!.settingCtr!.Open();
            Script.Play(host, """
                click LogoutButton
                click ConfirmPopup/Popup/ConfirmButton
                until TouchToPlay
                click BoxCollider
                until ServerSelect
                """);
            Assert.Equal(("", "", 60), (host.Preferences.Text("account_id"), host.Preferences.Text("loginType"), host.Preferences.Int("SETTING_FPS")));
            Script.Play(host, """
                click ServerSelect/Table/1
                click btnGoogle
                until SceneManager/UI
                """);
            Assert.Equal(uid, Data.player_uid);
            Assert.True(Data.GetMarkItemAmount(Items.Gold) >= 1_000_000);
        });
    }
}
