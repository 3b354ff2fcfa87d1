namespace Engine;

public sealed partial class GameWindow
{
    /// <summary>Steps after which a scene has drawn all that it shows at first.</summary>
    const int Settled = 300;

    Node? scene;
    long settled;

    // A player leaves the game open all day: the system gets back what only a scene's beginning needed, and the scene before. That holds the
    // picture for some milliseconds, so it waits for a moment in which nobody notices.
    void GiveMemoryBack()
    {
        long now = host.Clock.Steps;
        if (scene != host.Stage.Scene)
        {
            (scene, settled) = (host.Stage.Scene, now + Settled);
            renderer.ForgetPrints();
            host.Service<Bundles>().ReleaseUnused();
        }
        else if (now >= settled && (host.MayPause || !host.IsSeen))
        {
            settled = long.MaxValue;
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        }
    }
}
