/*
 * Turns a Skeleton into a compact run of bytes and back. Nothing in those bytes names or numbers
 * the fields, so Write and Read must go through the same values in the same order and widths; a
 * change to one alone shifts all that follows. Both are built from small pairs, one for each kind
 * of value: Write and List for arrays, Write and Point for vectors, Write and Timed or States for
 * timed names.
 */
using System.Numerics;
using System.Text;

namespace Engine;

/// <summary>A skeleton as it stands in its asset.</summary>
public static class SkeletonFile
{
    /// <summary>The asset's name in a bundle.</summary>
    public static string Asset(string id) => id + ".skel.bytes";

    public static byte[] Write(Skeleton s)
    {
        var stream = new MemoryStream();
        using var w = new BinaryWriter(stream, Encoding.UTF8);
        w.Write(s.Size);
        Write(w, s.Move);
        Write(w, new Vector2(s.Frame.X, s.Frame.Y));
        Write(w, new Vector2(s.Frame.Z, s.Frame.W));
        Write(w, s.Usual, Write);
        Write(w, s.Skins, (w, skin) =>
        {
            w.Write(skin.Name);
            Write(w, skin.Bones, (w, b) =>
            {
                w.Write(b.Id);
                // A signed short, so that the -1 of a bone without a parent comes back as -1.
                w.Write((short)b.Parent);
                Write(w, b.At);
                Write(w, b.Tip);
                w.Write((short)b.Aim);
                w.Write(b.Spring);
            });
            Write(w, skin.Pieces, (w, p) =>
            {
                w.Write((short)p.Bone);
                w.Write(p.Slot);
                Write(w, p.States, (w, name) => w.Write(name));
            });
        });
        Write(w, s.Animations, (w, a) =>
        {
            w.Write(a.Name);
            w.Write(a.Duration);
            w.Write(a.Loop);
            Write(w, a.Events, Write);
            Write(w, a.Tracks, (w, t) =>
            {
                w.Write(t.Bone);
                // The enum's number is stored, Y as 1 for instance: reordering the channels would
                // change what existing assets mean.
                w.Write((byte)t.Channel);
                Write(w, t.Keys, (w, k) =>
                {
                    w.Write(k.Time);
                    w.Write(k.Value);
                    w.Write((byte)k.Way);
                });
            });
            Write(w, a.States, Write);
        });
        return stream.ToArray();
    }

    /// <summary>
    /// Content that ends too early throws EndOfStreamException; bytes after the last animation are
    /// ignored.
    /// </summary>
    public static Skeleton Read(byte[] content)
    {
        using var r = new BinaryReader(new MemoryStream(content), Encoding.UTF8);
        // C# evaluates arguments from left to right, so their order here is the order in the file.
        // The frame comes from two halves: -100, -260 and then 200, 270 add up to (-100, -260,
        // 200, 270).
        return new(r.ReadSingle(), Point(r), new Vector4(Point(r), 0, 0) + new Vector4(0, 0, r.ReadSingle(), r.ReadSingle()), List(r, States),
            List(r, r => new Skin(r.ReadString(),
                List(r, r => new Bone(r.ReadString(), r.ReadInt16(), Point(r), Point(r), r.ReadInt16(), r.ReadSingle())),
                List(r, r => new Piece(r.ReadInt16(), r.ReadString(), List(r, r => r.ReadString()))))),
            List(r, r => new Animation(r.ReadString(), r.ReadSingle(), r.ReadBoolean(), List(r, Timed),
                List(r, r => new BoneTrack(r.ReadString(), (BoneChannel)r.ReadByte(), List(r, r => new CurveKey(r.ReadSingle(), r.ReadSingle(), (Way)r.ReadByte())))),
                List(r, States))));
    }

    static void Write(BinaryWriter w, Vector2 v)
    {
        w.Write(v.X);
        w.Write(v.Y);
    }

    static void Write(BinaryWriter w, TimedName t)
    {
        w.Write(t.Time);
        w.Write(t.Name);
    }

    static void Write(BinaryWriter w, StateTrack s)
    {
        w.Write(s.Slot);
        Write(w, s.Keys, Write);
    }

    static void Write<T>(BinaryWriter w, T[] list, Action<BinaryWriter, T> write)
    {
        // The count goes first, since no mark ends a list; an empty one is just a 0. As a short it
        // reaches 32767.
        w.Write((short)list.Length);
        foreach (var item in list) write(w, item);
    }

    static T[] List<T>(BinaryReader r, Func<BinaryReader, T> read)
    {
        var list = new T[r.ReadInt16()];
        for (int i = 0; i < list.Length; i++) list[i] = read(r);
        return list;
    }

    static Vector2 Point(BinaryReader r) => new(r.ReadSingle(), r.ReadSingle());
    static TimedName Timed(BinaryReader r) => new(r.ReadSingle(), r.ReadString());
    static StateTrack States(BinaryReader r) => new(r.ReadString(), List(r, Timed));
}
