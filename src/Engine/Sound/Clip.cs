using System.Buffers.Binary;

namespace Engine;

/// <summary>
/// A sound that can be played: one take, or several that differ a little, so that an often repeated sound doesn't tire.
/// Its file is the word "clip", then whole numbers of four bytes: key, number of takes, and for each take its channels,
/// length, loop start, loop end (in samples of <see cref="Rate"/>; no loop is 0, 0), its size in bytes and its packets.
/// </summary>
public sealed class Clip
{
    /// <summary>Samples a second of everything that is played: nothing in the game sounds above half of it.</summary>
    public const int Rate = 24000;

    readonly Take[] takes;
    int last;

    Clip(string name, int key, Take[] takes) => (Name, Key, this.takes) = (name, key, takes);

    /// <summary>When it was last started as an effect, in the mixer's seconds.</summary>
    internal double Started { get; set; } = double.MinValue;

    /// <summary>The pitch with which it was started then.</summary>
    internal float StartedPitch { get; set; }

    public string Name { get; }

    /// <summary>Of music: the major key that shares its notes, 0 for C to 11 for B. -1 for sounds that follow the music's key.</summary>
    public int Key { get; }

    /// <summary>Seconds from start to end.</summary>
    public float Length => (float)takes[0].Length / Rate;

    /// <summary>Reads a clip's file; a damaged one is none. The bytes are kept, and decoded when they are first heard.</summary>
    public static Clip? Read(string name, ReadOnlyMemory<byte> file)
    {
        try { return Parse(name, file); }
        catch (Exception e) when (BundleFile.IsDamage(e)) { return null; }
    }

    static Clip? Parse(string name, ReadOnlyMemory<byte> file)
    {
        if (!file.Span.StartsWith("clip"u8)) return null;
        int at = 4;
        int Next()
        {
            int value = BinaryPrimitives.ReadInt32LittleEndian(file.Span[at..]);
            at += 4;
            return value;
        }
        int key = Next();
        List<Take> takes = [];
        for (int left = Next(); left > 0; left--)
        {
            int channels = Next(), length = Next(), loopStart = Next(), loopEnd = Next(), size = Next();
            if (channels is not (1 or 2) || length <= 0 || length / Take.Packet > size / 2 || loopStart < 0 || loopStart > loopEnd || loopEnd > length) return null;
            takes.Add(new Take(channels, length, loopStart, loopEnd, file.Slice(at, size)));
            at += size;
        }
        return takes.Count > 0 ? new Clip(name, key, [.. takes]) : null;
    }

    /// <summary>A take by chance, never the same twice running.</summary>
    internal Take Choose(Random chance)
    {
        if (takes.Length > 1) last = (last + 1 + chance.Next(takes.Length - 1)) % takes.Length;
        return takes[last];
    }
}
