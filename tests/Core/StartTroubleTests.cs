/*
 * Plays the start scene against a fake server and checks what the player sees when the start can't
 * go on as usual. The constructor loads the game's data and registers the usual answers. A test
 * then changes an answer, a preference or the sign-in service and calls Start, which shows the
 * scene. After that the test lets time pass or plays a script, and looks at the nodes, the
 * preferences or the requests that the fake server has received. The changes have to come before
 * Start, because the scene asks and reads while it runs.
 */
namespace Tests;

/// <summary>The start at a server that has something against it.</summary>
public sealed class StartTroubleTests : CoreTest
{
    /// <summary>
    /// Read by the answer to GetClientVersion when the request comes in, not when it is registered,
    /// so a test can still set them after the constructor has run. With 0 and 1 the start gets as
    /// far as TouchToPlay.
    /// </summary>
    int pass, minor = 1;

    public StartTroubleTests()
    {
        Data.Load(Row.Parse(PlayTest.World.Document));
        server.Answer("ClientState/ClientServiceState", _ => Tables(("b_client_service_state", new() { { "1", "version" }, { 1, "state" }, { "", "url" }, { "", "cdn" } })));
        server.Answer("Start/GetClientVersion", _ => Tables(
            ("lx_client_version", new() { { 0, "major_no" }, { minor, "minor_no" }, { 1, "sqlite_ver" }, { 1, "emergency_refdata_load" } }),
            ("lx_LinkUrlNew", new() { { "", "cafe_url" }, { "", "playstore_url" }, { "", "onestore_url" }, { "", "galaxystore_url" }, { "", "appstore_url" } }),
            ("lx_maintenance_text", new() { { "closed", "maintenance" }, { "old", "version_up" }, { "", "maintenance_before" } }),
            ("lx_server_state", new() { { 1, "server1_active" }, { 0, "server2_active" }, { 1, "server3_active" } }),
            ("isPass", new() { { pass, "rt" } }),
            ("lx_assetbundle", new() { { 1, "assetbundle_no" }, { "../../missing", "assetbundle_name" }, { 1, "version_no" } })));
        host.Preferences.Set("PrivacyTerm", 1);
    }

    static Fields Tables(params (string, Fields)[] tables) => FakeServer.Tables(tables);

    void Start() => host.Service<Layouts>().ShowScene(SceneManager.S_START_SCENE);

    Node Shown(string path) => host.Stage.Scene!.Child("UI Root/" + path);

    /// <summary>
    /// Minor version 9 calls for an update in both cases. With pass 2 the notice of the closed
    /// server wins over it, so the order of the two checks matters.
    /// </summary>
    [Theory]
    [InlineData(2, 9, "PopUp_GameCheck", "closed")]
    [InlineData(0, 9, "PopUp_Update", "old")]
    public void A_closed_server_or_an_old_client_ends_the_start_with_a_word(int pass, int minor, string notice, string text)
    {
        (this.pass, this.minor) = (pass, minor);
        Start();
        Run(3);
        Assert.True(Shown("AnchorCenter/" + notice).Active);
        Assert.Equal(text, Shown($"AnchorCenter/{notice}/LabelMessage").Get<Label>().Text);
        // The notice alone isn't enough: the player must not be able to go on behind it.
        Assert.False(Shown("AnchorBottom/TouchToPlay").Active);
    }

    /// <summary>The file is a text that anybody can edit.</summary>
    [Theory]
    [InlineData("SETTING_FPS", "0", "60")]
    [InlineData("SETTING_FPS", "-30", "60")]
    [InlineData("SETTING_FPS", "2000000000", "60")]
    [InlineData("SETTING_FPS", "50", "50")]
    [InlineData("SETTING_SOUND_BGM", "50", "0.5")]
    [InlineData("SETTING_SOUND_BGM", "NaN", "0.5")]
    public void A_setting_with_which_nobody_can_play_is_set_right(string key, string value, string expected)
    {
        // Written as raw text, so that values arrive which the game's own settings would hardly
        // store, such as NaN.
        host.Preferences.Set(key, value);
        Start();
        // The corrected value has to be written back to the preferences, not only used for this
        // run. A frame rate of 50 is playable and stays, while a volume of 50 becomes 0.5.
        Assert.Equal(expected, host.Preferences.Text(key));
        // The clock and the sound must run with what is stored. Both are compared in each case, so
        // correcting one setting can't leave the other out of step.
        Assert.Equal((host.Preferences.Int("SETTING_FPS"), host.Preferences.Float("SETTING_SOUND_BGM")), (host.Clock.Rate, Sound.bgmVolume));
    }

    [Fact]
    public void Without_a_usable_version_the_player_is_told_and_the_game_asks_again()
    {
        int tries = 0;
        // The first request gets no answer at all, later ones an answer without any tables.
        // Neither holds a version, so both ways to fail are covered in one run.
        server.Answer("Start/GetClientVersion", _ => tries++ == 0 ? null : new Fields());
        Start();
        Run(2);
        Script.Play(host, "click PF_CommonMsg/Panel/CloseButton\nwait 2");
        // Closing the first message leads to exactly one new request. That fails too, which is why
        // the message is there again.
        Assert.Equal(2, tries);
        Assert.NotNull(Shown("PF_CommonMsg"));
        host.Log.ForgetErrors();
    }

    [Fact]
    public void The_open_servers_are_offered_and_a_closed_one_is_not_entered_again()
    {
        host.Preferences.Set("account_id", "somebody");
        host.Preferences.Set("loginType", "google");
        // The remembered server is number 2, the one that the constructor's answer reports as not
        // active.
        host.Preferences.Set("loginServer", 2);
        Start();
        Script.Play(host, "until TouchToPlay\nclick BoxCollider\nuntil ServerSelect");
        // The rows are named after the server numbers, and 2 is missing between them.
        Assert.Equal(["1", "3"], Shown("AnchorCenter/ServerSelect/Table").Children.Select(row => row.Name));
        Assert.Equal(400, Shown("AnchorCenter/ServerSelect/BG").Height);
        // Account and server are both remembered, yet no login may be sent for a server that is
        // closed.
        Assert.Empty(server.Asked("Start/CheckPlayerLogin"));
        host.Log.ForgetErrors(); // the bundle's name leads out of its folder
    }

    [Fact]
    public void A_refused_login_leads_back_to_the_servers()
    {
        // The login request itself succeeds. The refusal is only in the result code within the
        // answer.
        server.Answer("Start/CheckPlayerLogin", _ => new Fields { ["rt_type"] = new[] { -1 } });
        LoginDataManager.Ins.Service = new Shy();
        Start();
        // The first click on btnGoogle ends without a user, so the button has to work a second
        // time. The last click is a check as well: a script step fails if its node is missing or
        // can't be touched, so the list of servers must be back.
        Script.Play(host, """
            until TouchToPlay
            click BoxCollider
            click Table/1
            click btnGoogle
            wait 0.2
            click btnGoogle
            until PF_CommonMsg
            click PF_CommonMsg/Panel/CloseButton
            click Table/3
            """);
        // Single proves that the sign-in that was broken off sent no login. Only the second one
        // did, with its account.
        Assert.Equal("tavin", Assert.Single(server.Asked("Start/CheckPlayerLogin")).Text("account_id"));
        host.Log.ForgetErrors();
    }

    /// <summary>Changes its mind the first time.</summary>
    sealed class Shy : ISignInService
    {
        public SignedInUser? CurrentUser { get; private set; }

        int asked;

        /// <summary>
        /// The task is already finished when it is returned. The first call gives null and the
        /// later ones the user, and CurrentUser follows the result both times.
        /// </summary>
        public Task<SignedInUser?> SignIn() => Task.FromResult(CurrentUser = asked++ == 0 ? null : new("tavin", "tavin@localhost"));

        public void SignOut() => CurrentUser = null;
    }
}
