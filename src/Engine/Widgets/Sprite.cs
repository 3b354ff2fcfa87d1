using System.Numerics;

namespace Engine;

/// <summary>A picture, whole or filled in part, stretched to its node.</summary>
public sealed partial class Sprite : Widget
{
    string image = "";
    Atlas? atlas;
    SpriteImage? picture;
    float fill = 1;
    FillKind fillKind;
    Vector2 offset, tiles = Vector2.One;

    /// <summary>Name of the picture; "" shows nothing.</summary>
    public string Image { get => image; set { if (image != value) { (image, picture) = (value ?? "", null); Changed(); } } }

    /// <summary>Pictures to look among first; none looks in all open bundles.</summary>
    public Atlas? Atlas { get => atlas; set { if (atlas != value) { (atlas, picture) = (value, null); Changed(); } } }

    /// <summary>The picture itself, whatever its name; setting <see cref="Image"/> or <see cref="Atlas"/> ends that.</summary>
    public SpriteImage? Picture
    {
        get
        {
            if (picture != null || image == "") return picture;
            Pictures all = Host.Service<Pictures>();
            return (picture = all.Find(image, atlas)) ?? all.StandIn(image);
        }
        set
        {
            picture = value;
            Changed();
        }
    }

    /// <summary>Part that is painted, 0 to 1; other values count as the nearest of these.</summary>
    public float Fill { get => fill; set { value = Math.Clamp(value, 0, 1); if (fill != value) { fill = value; Changed(); } } }

    public FillKind FillKind { get => fillKind; set { if (fillKind != value) { fillKind = value; Changed(); } } }

    /// <summary>Where in the picture the node's lower left corner lies, in widths and heights; the picture repeats without end.</summary>
    public Vector2 Offset { get => offset; set { if (offset != value) { offset = value; Changed(); } } }

    /// <summary>How many pictures fit into the node's width and height.</summary>
    public Vector2 Tiles { get => tiles; set { if (tiles != value) { tiles = value; Changed(); } } }

    /// <summary>Decodes these pictures on another thread, in their order, so that none is waited for when it is scrolled into sight.</summary>
    public static void DecodeAhead(IEnumerable<Sprite> sprites)
    {
        Page[] pages = [.. sprites.Select(sprite => sprite.Picture?.Page).OfType<Page>().Distinct()];
        Task.Run(() =>
        {
            foreach (Page page in pages) _ = page.Image;
        });
    }

    /// <summary>The same for all pictures that a node will show when it is shown itself.</summary>
    public static void DecodeAhead(Node soon)
    {
        DecodeAhead(soon.Made<Sprite>().Where(sprite => sprite.Enabled && IsOpen(sprite.Node)));

        bool IsOpen(Node node) => node == soon || node.Active && IsOpen(node.Parent!);
    }

    /// <summary>Gives the node the picture's own size.</summary>
    public void MakePixelPerfect()
    {
        if (Picture is { } own) Node.Size = new(own.Size.Width, own.Size.Height);
    }
}

/// <summary>Where a filled picture grows to as its fill rises. The round ones begin at the top.</summary>
public enum FillKind { Right, Left, Up, Down, Clockwise, CounterClockwise }
