using TavinRise;

namespace Tests;

/// <summary>The program as a player has it, with his files on the disk, the server inside, pictures and sounds: his hero fights.</summary>
public sealed class HomePlay : Fight, IDisposable
{
    /// <summary>The steps of a new player up to his first fight, and those of every day.</summary>
    public const string First = """
        until TouchToPlay
        click BoxCollider
        click All_Agree/Box
        click PF_TermPopup/BG/OKBtn
        click ServerSelect/Table/1
        click btnGoogle
        until SceneManager/UI
        wait 1
        click Boy
        click First/Select
        click Input
        type Measure1\n
        wait 1
        click First/Next
        click First/Complete
        wait 3
        """, Daily = """
        until TouchToPlay
        click BoxCollider
        until SceneManager/UI
        """;

    readonly string profile;
    readonly InnerServer server;

    /// <param name="profile">Folder of all the player's files.</param>
    /// <param name="ownTime">Time comes from the steps, as fast as they go; otherwise it is the machine's.</param>
    public HomePlay(string profile, bool ownTime)
    {
        this.profile = profile;
        server = new InnerServer(profile);
        Host = new Host(new HostOptions { Profile = profile, Transport = server, StartTime = ownTime ? DateTime.UtcNow : null, Seed = 1 });
        server.Game = Host;
    }

    public override Host Host { get; }

    /// <summary>Begins the game and plays these steps; <paramref name="turn"/> lets a moment pass in it, if its time is the machine's.</summary>
    public void Begin(string steps, Action? turn = null)
    {
        turn ??= () => Pass(1 / 60.0);
        HomeGame.Begin(Host, profile, server.Address);
        var script = new Script(Host, steps.Split('\n'));
        Routine playing = Host.Routines.Start(script.Run());
        while (playing.IsRunning) turn();
        if (script.Error != null) throw new InvalidOperationException(script.Error);
        Watch();
    }

    /// <summary>Reaches the account level on which everything is open.</summary>
    public void GrowUp()
    {
        const int grown = 250;
        while (Data.p_account.player_level < grown) Data.AddAccountExp((int)(Data.p_account.next_exp - Data.p_account.player_exp));
    }

    /// <summary>Opens every screen and sees it.</summary>
    public void LookAround(Action see)
    {
        foreach (IScreen screen in Scene.uiManager!.Node.All<Component>().OfType<IScreen>().ToList())
        {
            screen.Open();
            Rest(1);
            see();
            Scene.uiManager.AllClose();
            while (Scene.BackButtonList.Count > 0) Scene.BackButtonList[^1](null);
            Rest(0.5);
        }
    }

    /// <summary>For a game whose time comes from the steps.</summary>
    protected override void Pass(double seconds)
    {
        double end = Host.Clock.Real + seconds - 1e-6;
        Host.RunUntil(() => Host.Clock.Real >= end);
    }

    public void Dispose()
    {
        Host.Dispose();
        server.Dispose();
    }
}
