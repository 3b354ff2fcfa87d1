using System.Collections;

namespace Game;

/// <summary>
/// The bundles with the game's pictures, figures and sounds. Screens take everything from here by bundle and name; what isn't there is
/// none.
/// </summary>
public sealed class LoadAssetBundle : Manager<LoadAssetBundle>
{
    /// <summary>Part of the bar that fills in a second at most, so that it moves evenly however quick the disk is.</summary>
    const float Pace = 4;

    static Bundles Held => Host.Service<Bundles>();

    /// <summary>Opens all bundles that the server lists.</summary>
    /// <param name="go">Shows how far that is; it has the children "Bar" and "Count".</param>
    public IEnumerator LoadFromMemoryAsync(Node go)
    {
        List<lx_assetbundle> missing = Data.assetbundle_list.FindAll(b => GetAssetBundle(b.assetbundle_name) == null);
        if (missing.Count == 0) yield break;
        go.Active = true;
        yield return null;
        foreach (lx_assetbundle bundle in missing) Open(bundle.assetbundle_name);
        Run(Show(go, missing.Count));
    }

    IEnumerator Show(Node go, int all)
    {
        Sprite bar = go.Child<Sprite>("Bar");
        Label count = go.Child<Label>("Count");
        for (bar.Fill = 0; bar.Fill < 1 && go is { IsDestroyed: false, Active: true }; bar.Fill += Pace * Host.Clock.RealDelta)
        {
            count.Text = $"{Math.Min(all, (int)(bar.Fill * all) + 1)} / {all}";
            yield return null;
        }
        go.Active = false;
    }

    static void Open(string name)
    {
        try
        {
            if (name == "" || !name.All(c => char.IsAsciiLetterOrDigit(c) || c is '_' or '-')) throw new InvalidDataException("that is no name");
            Held.Open(Path.Combine(Places.Bundles, name + Bundle.Suffix));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException) { Host.Log.Error($"the bundle {name}", e); }
    }

    public Bundle? GetAssetBundle(string? name) => name == null ? null : Held.Find(name);

    public Atlas? GetAtlas(string bundle, string name) => GetAssetBundle(bundle)?.Atlas(name);

    /// <summary>A sound; always the same object for the same name.</summary>
    public Clip? GetAudioClip(string bundle, string name) => GetAssetBundle(bundle)?.Sound(name);

    /// <summary>A figure, new each time.</summary>
    public static SkeletonData? GetSkeletonData(string bundle, string id) => Ins.GetAssetBundle(bundle)?.Skeleton(id);
}
