using System.Runtime;

namespace Engine;

public sealed partial class GameWindow
{
    static long clearedAt;
    static int portions;
    Node? scene;

    /// <summary>Seconds after which pictures go that nobody has seen since the last time, as those of a screen that was closed.</summary>
    const double Forgetting = 300;
    double forgotten;

    // A player leaves the game open all day: the system gets back what only making a scene needed, and the scene before. That holds the picture
    // for some milliseconds, so it is done before the new scene is seen.
    void GiveMemoryBack()
    {
        if (scene == host.Stage.Scene)
        {
            if (host.Clock.Real - forgotten < Forgetting) return;
            forgotten = host.Clock.Real;
            host.Service<Bundles>().ReleaseUnused();
            return;
        }
        bool isFirst = scene == null;
        scene = host.Stage.Scene;
        if (isFirst) return;
        renderer.ForgetPrints();
        host.Service<Bundles>().ReleaseUnused();
        GCSettings.LargeObjectHeapCompactionMode = GCLargeObjectHeapCompactionMode.CompactOnce;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
    }

    /// <summary>
    /// Collects memory in small portions; right after a picture they hold none. Otherwise a lot would be collected at once, at any moment.
    /// </summary>
    internal static void ClearUp()
    {
        const long portion = 1 << 20;
        const int many = 16;
        if (GC.GetAllocatedBytesForCurrentThread() - clearedAt < portion) return;
        if (++portions % many != 0) GC.Collect(1);
        else
        {
            // What has lived for long goes too, and that beside the game.
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            FreedMemory.GiveBack([]);
        }
        clearedAt = GC.GetAllocatedBytesForCurrentThread();
    }
}
