using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A figure as its bundle holds it, with the size in which it is to be shown. Costs little: all else is shared.</summary>
public sealed class SkeletonData
{
    /// <summary>What is read once for each figure.</summary>
    /// <param name="bundle">Holds its pictures; none for a figure that is drawn from vector pictures, or not at all.</param>
    internal sealed class Shared(Skeleton skeleton, Bundle? bundle, string id, IReadOnlyList<SKPicture[]>? pictures = null)
    {
        readonly Look?[] looks = new Look?[skeleton.Skins.Length];

        public Skeleton Skeleton => skeleton;
        public Dictionary<string, Animation> Animations { get; } = skeleton.Animations.ToDictionary(a => a.Name);

        /// <summary>The skin of this name, else the first. Each has a page and an atlas text of its own.</summary>
        public Look Look(string? skin)
        {
            int i = Math.Max(0, Array.FindIndex(skeleton.Skins, s => s.Name == skin));
            string page = PageName(id, i);
            return looks[i] ??= new(skeleton, skeleton.Skins[i], bundle?.Texture(page), bundle?.Text(AtlasName(page)), pictures?[i]);
        }
    }

    internal readonly Shared Figure;

    internal SkeletonData(Shared figure) => Figure = figure;

    /// <summary>A figure that is no bundle's. Its pictures, one for each piece of each skin, are drawn as they are.</summary>
    public SkeletonData(Skeleton skeleton, IReadOnlyList<SKPicture[]>? pictures = null) : this(new Shared(skeleton, null, "", pictures)) { }

    /// <summary>Size in which the figure is shown: a figure loaded at 0.4 (companions, monsters) or 0.53 (heroes) is as large as drawn.</summary>
    public float Scale { get; set; } = 1;

    public IEnumerable<string> Skins => Figure.Skeleton.Skins.Select(s => s.Name);

    /// <summary>Units of this data for one that was drawn.</summary>
    public float Size => Figure.Skeleton.Size;

    /// <summary>The animation is drawn to begin again where it ends.</summary>
    public bool Loops(string animation) => Figure.Animations.TryGetValue(animation, out var found) && found.Loop;

    public bool HasAnimation(string name) => Figure.Animations.ContainsKey(name);

    /// <summary>Seconds that an animation takes as it was drawn.</summary>
    public float Length(string animation) => Figure.Animations[animation].Duration / 1000;

    /// <summary>Seconds from the start of an animation to its event; 0 when it has none.</summary>
    public float TimeOf(string animation, string happening)
    {
        foreach (TimedName e in Figure.Animations.GetValueOrDefault(animation)?.Events ?? [])
            if (e.Name == happening) return e.Time / 1000;
        return 0;
    }

    /// <summary>The space that the standing figure needs, feet at 0,0 and y down, in units of the screen.</summary>
    public SKRect Frame
    {
        get
        {
            Vector4 f = Figure.Skeleton.Frame * (Scale * Figure.Skeleton.Size);
            return SKRect.Create(f.X, f.Y, f.Z, f.W);
        }
    }

    /// <summary>Name of the page of a figure's skin, counted from 0: "id", "id_2", "id_3"…</summary>
    public static string PageName(string id, int skin) => skin == 0 ? id : FormattableString.Invariant($"{id}_{skin + 1}");

    /// <summary>Name of the text that says what lies where on a page.</summary>
    public static string AtlasName(string page) => page + ".atlas.txt";
}
