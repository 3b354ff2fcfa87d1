using System.Globalization;
using SkiaSharp;

namespace Engine;

/// <summary>One skin made ready to move: its curves found by bone, its states by number.</summary>
sealed class Look
{
    public const int Channels = 6;
    const int None = 63;

    /// <summary>A piece ready to draw. <see cref="States"/> has a bit for each state of its slot in which it shows.</summary>
    public readonly record struct Drawn(int Bone, int Slot, ulong States, SKRect Page, SKRect Figure)
    {
        /// <summary>Its place on a page of so many pixels for one unit.</summary>
        public SKRect On(float pixels) => new(Page.Left * pixels, Page.Top * pixels, Page.Right * pixels, Page.Bottom * pixels);
    }

    /// <summary>An animation's curves by bone and channel, and its states by slot.</summary>
    public sealed record Motion(Curve?[] Curves, bool[] Moves, int[] Usual, (float Time, int State)[][] States)
    {
        /// <summary>The state that a slot shows at a time, as a bit.</summary>
        public ulong State(int slot, float time)
        {
            int now = Usual[slot];
            foreach (var (from, state) in States[slot])
            {
                if (from > time) break;
                now = state;
            }
            return 1UL << now;
        }
    }

    readonly Dictionary<string, Motion> motions = [];

    public Bone[] Bones { get; }
    public Drawn[] Pieces { get; }
    public Page? Page { get; }

    /// <summary>Drawn instead of the page, one for each piece.</summary>
    public SKPicture[]? Pictures { get; }
    public int Slots { get; }

    /// <summary>Something hangs from it that swings.</summary>
    public bool Loose { get; }

    /// <param name="atlas">A line for each piece: x, y, width and height on the page, left and top in the figure.</param>
    public Look(Skeleton skeleton, Skin skin, Page? page, string? atlas, SKPicture[]? pictures)
    {
        (Bones, Page, Pictures, Loose) = (skin.Bones, page, pictures, Array.Exists(skin.Bones, b => b.Spring > 0));
        string[] places = (atlas ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries);
        var slots = new List<(string Name, List<string> States)>();
        Pieces = new Drawn[skin.Pieces.Length];
        for (int i = 0; i < Pieces.Length; i++)
        {
            Piece piece = skin.Pieces[i];
            (int slot, ulong states) = Bits(piece, slots);
            float[] n = i < places.Length ? Array.ConvertAll(places[i].Split(' '), w => float.Parse(w, CultureInfo.InvariantCulture)) : new float[6];
            Pieces[i] = new(piece.Bone, slot, states, SKRect.Create(n[0], n[1], n[2], n[3]), SKRect.Create(n[4], n[5], n[2], n[3]));
        }
        Slots = slots.Count;
        foreach (var animation in skeleton.Animations) motions[animation.Name] = Bind(skeleton, animation, slots);
    }

    // The slot's number, or -1, and a bit for each state. Both are numbered as they come.
    static (int Slot, ulong States) Bits(Piece piece, List<(string Name, List<string> States)> slots)
    {
        if (piece.Slot == "") return (-1, 0);
        int slot = slots.FindIndex(s => s.Name == piece.Slot);
        if (slot < 0)
        {
            slot = slots.Count;
            slots.Add((piece.Slot, []));
        }
        List<string> known = slots[slot].States;
        ulong bits = 0;
        foreach (string state in piece.States)
        {
            if (!known.Contains(state)) known.Add(state);
            bits |= 1UL << known.IndexOf(state);
        }
        return (slot, bits);
    }

    public Motion Of(Animation animation) => motions[animation.Name];

    Motion Bind(Skeleton skeleton, Animation animation, List<(string Name, List<string> States)> slots)
    {
        var motion = new Motion(new Curve?[Bones.Length * Channels], new bool[Bones.Length], new int[Slots], new (float, int)[Slots][]);
        foreach (var track in animation.Tracks)
        {
            int bone = Array.FindIndex(Bones, b => b.Id == track.Bone);
            if (bone < 0) continue;
            motion.Moves[bone] = true;
            motion.Curves[bone * Channels + (int)track.Channel] = new(track.Keys, animation.Duration, animation.Loop);
        }
        for (int i = 0; i < Slots; i++)
        {
            var (name, drawn) = slots[i];
            // A state that is not drawn falls back to the figure's usual one, and that to the first drawn.
            int Number(string? state, int otherwise) => state == null ? otherwise : drawn.IndexOf(state) is >= 0 and var n ? n : state == "none" ? None : otherwise;
            int usual = motion.Usual[i] = Number(Array.Find(skeleton.Usual, u => u.Slot == name)?.Keys[0].Name, 0);
            motion.States[i] = Array.ConvertAll(Array.Find(animation.States, s => s.Slot == name)?.Keys ?? [], k => (k.Time, Number(k.Name, usual)));
        }
        return motion;
    }
}
