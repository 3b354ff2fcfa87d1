using Model;
using static Game.Here;

namespace Tests;

/// <summary>A game in which a named hero fights at a server of his own, and somebody who sees when the fight stands still.</summary>
public sealed class FightClient : IDisposable
{
    /// <summary>Between two hits lie a walk, the curtain of a new stage and, after another kind of fight, some steps more; an interruption begins them anew.</summary>
    const double LongestPause = 15;

    double lastHit;

    readonly PlayTest? own;

    /// <param name="pictures">Everything can be painted; otherwise the figures only move.</param>
    public FightClient(bool pictures = false) : this(PlayTest.Start(), pictures) => own = Test;

    /// <param name="test">A server that outlives this game.</param>
    /// <param name="profile">Folder of the device's files.</param>
    public FightClient(PlayTest test, bool pictures = false, string? profile = null)
    {
        Test = test;
        if (pictures) Studio.ArtCommand.Run([]);
        var account = Test.Data.Find("p_account", Test.Client.Uid)!;
        account["nickname"] = "Tavin";
        Test.Data.Save(account);
        Game = new GameClient(Test, profile: profile, bundles: pictures ? [Studio.Project.Build("assetbundle"), Studio.Project.Build("packaged")] : [Studio.Project.Build("skeletons")]);
        Events.AddListener(EVENT_TYPE.UNIT_ATTACK, (_, _, _) => lastHit = Game.Host.Clock.Real);
    }

    public PlayTest Test { get; }
    public GameClient Game { get; }

    /// <summary>Plays on; an error or a fight that stands still ends the test.</summary>
    public void Run(double seconds)
    {
        for (double end = Game.Host.Clock.Real + seconds - 1e-6; Game.Host.Clock.Real < end;)
        {
            Game.Run(Math.Min(1, end - Game.Host.Clock.Real));
            if (Game.Host.Log.Errors > 0) throw new InvalidOperationException($"an error after {Game.Host.Clock.Real:0} s; see the log");
            if (Game.Host.Clock.Real - lastHit > LongestPause) throw new InvalidOperationException($"nobody has hit anybody since {lastHit:0.00}");
        }
    }

    /// <summary>Lets time pass in which nobody needs to fight.</summary>
    public void Rest(double seconds)
    {
        Game.Run(seconds);
        lastHit = Game.Host.Clock.Real;
    }

    public void Dispose()
    {
        Game.Dispose();
        own?.Dispose();
    }
}
