/*
 * Starts the whole game on a temporary profile folder and plays it by script from the title to the
 * main scene. The server is either an InnerServer handed over as the host's transport or a
 * HomeServer that listens and is joined through an Invitation, whose text Options.Read turns into
 * address, keys and profile. What must outlast a start lies in the profile folder, so a second
 * start on the same folder stands for the player coming back. Data is static and is read while its
 * host is still alive.
 */
using System.Diagnostics;
using TavinRise;

namespace Tests;

/// <summary>The program as it starts at home: with a profile folder and the server inside.</summary>
public sealed class StartTests : IDisposable
{
    /// <summary>
    /// A raw string ends without a line break, so whatever is added has to begin with one: the
    /// empty first line in SignIn, or "\n" elsewhere. Otherwise the next step would run into the
    /// click on BoxCollider.
    /// </summary>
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

    /// <summary>
    /// One start of the game, from a new server and host to their end. Calling it again within a
    /// test is a restart, as both find the same profile.
    /// </summary>
    void Play(string steps, Action<Host>? after = null)
    {
        using var server = new InnerServer(profile);
        using var host = new Host(new HostOptions { Profile = profile, Transport = server, StartTime = DateTime.UtcNow, Seed = 1 });
        // The host needs the server as its transport and the server needs the host, so this link
        // can be made only once both exist, and is made before the game begins.
        server.Game = host;
        HomeGame.Begin(host, profile, server.Address);
        Script.Play(host, steps);
        Assert.Equal(0, host.Log.Errors);
        // Called before the host is disposed of, so it can still read the game's state and play
        // on.
        after?.Invoke(host);
    }

    [Fact]
    public void What_keeps_it_from_starting_also_ends_it_well_where_nobody_reads_that()
    {
        // The shell closes the error stream with 2>&-, so the complaint about the unknown option
        // can't be written. $0 is the path given after the command, and exec puts the game in the
        // shell's place. Exit code 1 shows an orderly end; an unhandled exception would give
        // another.
        using var game = Process.Start("sh", ["-c", "exec dotnet \"$0\" --headless --no-such-option 2>&-", typeof(HomeGame).Assembly.Location]);
        game.WaitForExit();
        Assert.Equal(1, game.ExitCode);
    }

    [Fact]
    public void A_new_player_agrees_chooses_signs_in_and_only_taps_the_next_time()
    {
        int uid = 0;
        // The first OKBtn comes before anything is agreed to and must leave the popup open, or the
        // clicks on its boxes would find nothing.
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
            // All_Agree has ticked both kinds of notification and the click on Nighttime has taken
            // one back, hence 1 and 0.
            Assert.Equal((1, 0), (host.Preferences.Int("OptionWeeklyPush"), host.Preferences.Int("OptionNightPush")));
        });
        Play(Enter + "\nuntil SceneManager/UI", host =>
        {
            Assert.Equal(uid, Data.player_uid);
            // The connection is made while the game runs on, so the host is stepped until it
            // stands.
            ChatPlayer.Until(() => Game.ChatManager.Ins.IsConnected, host.Step);
        });
    }

    [Fact]
    public void A_friend_joins_a_server_that_is_shared()
    {
        using var home = new Server.HomeServer(Path.Combine(profile, "host"), Places.Data, () => new DateTime(2026, 5, 15), _ => { });
        string line = new Invitation(home.Listen(), home.Secrets.Keys.aesKey).ToString();
        // Written to the home profile before the options are read, as the joined server gets a
        // profile of its own that takes over language and volume. The consent is not taken over:
        // SignIn still clicks through the terms.
        File.WriteAllText(Path.Combine(profile, "preferences.json"), """{"Translation":"JP","SETTING_SOUND_BGM":"0","PrivacyTerm":"1"}""");
        Options options = Options.Read(["--profile", profile, "--server", $"'{line}'"]); // as some terminals hand it on
        using var host = new Host(new HostOptions { Profile = options.Profile, StartTime = DateTime.UtcNow, Seed = 1 });
        HomeGame.Begin(host, options.Profile, options.Server!.Address, options.Server.Keys, home: options.Home);
        Script.Play(host, SignIn);
        Assert.Equal((Message.TRANSLATION.JP, 0), (Message.Translation, Sound.bgmVolume)); // as at home
        // Looks into the shared server's own data, to show that the player was created there and
        // not in a server inside the game.
        Assert.NotNull(home.Server.Look(data => data.Find("s_player", Data.player_uid)));
        Assert.Equal(0, host.Log.Errors);
        // An address without the key that an invitation carries is refused.
        Assert.Throws<ArgumentException>(() => Options.Read(["--server", "http://localhost:10000/"]));
    }

    [Fact]
    public void Who_has_played_alone_hosts_for_friends_and_plays_on()
    {
        int uid = 0;
        Play(SignIn, _ => uid = Data.player_uid);
        // Opens the very folder in which he has played alone, which is possible because Play has
        // disposed of its inner server by now.
        using var home = new Server.HomeServer(profile, Places.Data, () => DateTime.Now, _ => { });
        string line = new Invitation(home.Listen(), home.Secrets.Keys.aesKey).ToString();
        // The first start signs in by hand, the second gets by with a tap. Both must lead to the
        // player he had alone.
        for (int start = 0; start < 2; start++)
        {
            Options options = Options.Read(["--profile", profile, "--server", line]);
            using var host = new Host(new HostOptions { Profile = options.Profile, StartTime = DateTime.UtcNow, Seed = 1 });
            HomeGame.Begin(host, options.Profile, options.Server!.Address, options.Server.Keys, accounts: options.Accounts);
            Script.Play(host, start == 0 ? SignIn : Enter + "\nuntil SceneManager/UI");
            Assert.Equal(uid, Data.player_uid);
        }
    }

    /// <summary>
    /// Goes the whole way from the invitation's text to the profile folder. Reading the options
    /// also works on the disk: an earlier folder's files are expected in the new one afterwards.
    /// </summary>
    string FolderOf(string address, string key) => Options.Read(["--profile", profile, "--server", $"{new Invitation(address, key)}"]).Profile;

    /// <summary>The router may give it another address, and one in another home may have the same.</summary>
    [Fact]
    public void A_server_is_known_by_its_key_which_no_path_tells()
    {
        string key = PacketKeys.Create().aesKey, folder = FolderOf("http://192.168.1.20:10000/", key);
        Assert.Equal(folder, FolderOf("http://[fe80::1]:10001/", key));
        Assert.NotEqual(folder, FolderOf("http://192.168.1.20:10000/", PacketKeys.Create().aesKey));
        Assert.DoesNotContain(key, folder, StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>His folder is named by the address, which two homes may have in common. The last time it was only half copied.</summary>
    [Theory]
    [InlineData("http://192.168.1.20:10000/", "192.168.1.20_10000")]
    [InlineData("http://[fe80::1]:10000/", "[fe80--1]_10000")]
    public void Who_joined_a_server_long_ago_goes_on(string address, string former)
    {
        // Two keys for one address stand for two homes that share it. Each must find the files, so
        // the former folder has to be copied, not moved.
        string[] files = ["preferences.json", "secrets.json", "store.json"], keys = [PacketKeys.Create().aesKey, PacketKeys.Create().aesKey];
        former = Directory.CreateDirectory(Path.Combine(profile, "joined", former)).FullName;
        foreach (string file in files) File.WriteAllText(Path.Combine(former, file), "his");
        // The remains of a copy that broke off, with an empty secrets.json, for the first key
        // alone. It must be neither taken as finished nor in the way of a new copy.
        string broken = Directory.CreateDirectory(Path.Combine(profile, "joined", new Invitation(address, keys[0]).FolderName + ".next")).FullName;
        File.WriteAllText(Path.Combine(broken, files[1]), "");
        foreach (string key in keys) Assert.All(files, file => Assert.Equal("his", File.ReadAllText(Path.Combine(FolderOf(address, key), file))));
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
            // Account and login type are emptied, and the 30 set above is back to 60.
            Assert.Equal(("", "", 60), (host.Preferences.Text("account_id"), host.Preferences.Text("loginType"), host.Preferences.Int("SETTING_FPS")));
            Script.Play(host, """
                click ServerSelect/Table/1
                click btnGoogle
                until SceneManager/UI
                """);
            Assert.Equal(uid, Data.player_uid);
            // At least the million, not exactly, as play may have brought in more.
            Assert.True(Data.GetMarkItemAmount(Items.Gold) >= 1_000_000);
        });
    }
}
