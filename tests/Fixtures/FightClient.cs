namespace Tests;

/// <summary>A game in which a named hero fights at a server of his own.</summary>
public sealed class FightClient : Fight, IDisposable
{
    readonly PlayTest? own;

    /// <param name="pictures">Everything can be painted; otherwise the figures only move.</param>
    public FightClient(bool pictures = false) : this(PlayTest.Start(), pictures) => own = Test;

    /// <param name="test">A server that outlives this game.</param>
    /// <param name="profile">Folder of the device's files.</param>
    /// <param name="luck">Which of all courses chance takes in the game.</param>
    public FightClient(PlayTest test, bool pictures = false, string? profile = null, int luck = 1)
    {
        Test = test;
        if (pictures) Studio.ArtCommand.Run([]);
        var account = Test.Data.Find("p_account", Test.Client.Uid)!;
        account["nickname"] = "Tavin";
        Test.Data.Save(account);
        Game = new GameClient(Test, profile: profile, luck: luck, bundles: pictures ? [Studio.Project.Build("assetbundle"), Studio.Project.Build("packaged")] : [Studio.Project.Build("skeletons")]);
        Watch();
    }

    public PlayTest Test { get; }
    public GameClient Game { get; }

    public override Host Host => Game.Host;

    protected override void Pass(double seconds) => Game.Run(seconds);

    public void Dispose()
    {
        Game.Dispose();
        own?.Dispose();
    }
}
