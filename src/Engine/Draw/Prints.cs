using SkiaSharp;

namespace Engine;

/// <summary>Pictures in the very pixels in which they are shown. Those that weren't painted for the longest time go first.</summary>
sealed class Prints
{
    // Not with an SKSize: to number its first one, SkiaSharp loads all that the system has for encryption.
    readonly record struct Key(SpriteImage Sprite, float Width, float Height, PrintSize Size);
    sealed record Print(Key Key, SKImage Image)
    {
        public double Seen { get; set; }
    }

    /// <summary>So many pixels are kept, and not more than half of them for one picture.</summary>
    const int Most = 10_000_000;

    /// <summary>Whoever was painted within so many last seconds stays: otherwise a screen with too many would make them all anew each time.</summary>
    const double Lately = 1;

    /// <summary>Whoever wasn't painted for so many seconds goes, even if there is room.</summary>
    const double Long = 60;

    readonly Dictionary<Key, LinkedListNode<Print>> known = [];
    readonly LinkedList<Print> byUse = new();
    long pixels;
    double now;

    /// <summary>Another picture is painted.</summary>
    public void BeginPicture(double time)
    {
        now = time;
        while (byUse.Last is { } oldest && oldest.Value.Seen < now - Long) Remove(oldest);
    }

    /// <summary>Makes room for one more, if others can go for it.</summary>
    public bool HasRoom(PrintSize size)
    {
        long needed = (long)size.Width * size.Height;
        if (needed > Most / 2) return false;
        while (pixels + needed > Most)
        {
            if (byUse.Last!.Value.Seen > now - Lately) return false;
            Remove(byUse.Last);
        }
        return true;
    }

    public SKImage? Find(SpriteImage sprite, SKSize area, PrintSize size)
    {
        if (!known.TryGetValue(new(sprite, area.Width, area.Height, size), out LinkedListNode<Print>? found)) return null;
        if (found != byUse.First)
        {
            byUse.Remove(found);
            byUse.AddFirst(found);
        }
        found.Value.Seen = now;
        return found.Value.Image;
    }

    public SKImage Keep(SpriteImage sprite, SKSize area, PrintSize size, SKImage image)
    {
        var key = new Key(sprite, area.Width, area.Height, size);
        known[key] = byUse.AddFirst(new Print(key, image) { Seen = now });
        pixels += Pixels(key);
        return image;
    }

    static long Pixels(Key key) => (long)key.Size.Width * key.Size.Height;

    void Remove(LinkedListNode<Print> print)
    {
        pixels -= Pixels(print.Value.Key);
        known.Remove(print.Value.Key);
        byUse.Remove(print);
        print.Value.Image.Dispose();
    }

    public void Clear()
    {
        while (byUse.Last != null) Remove(byUse.Last);
    }
}
