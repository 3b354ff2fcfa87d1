using System.Buffers.Binary;
using Concentus;

namespace Engine;

/// <summary>
/// The samples of one take. They are decoded as far as somebody has listened and kept while they may be heard again,
/// so that music in a loop costs its decoding once.
/// </summary>
/// <remarks>
/// The packets, each after its size in two bytes, stand in parts of ten seconds. A part is coded on its own and begins
/// with a run-up of packets that only bring the decoder into its stride.
/// </remarks>
sealed class Take(int channels, int length, int loopStart, int loopEnd, ReadOnlyMemory<byte> packets)
{
    /// <summary>Samples in a packet, packets in a part, and packets in its run-up.</summary>
    public const int Packet = Clip.Rate / 50, Part = 500, RunUp = 4;

    /// <summary>The codec answers this many samples late, and reading between samples needs two more at the end.</summary>
    const int Late = 60, Beyond = 2;

    IOpusDecoder? decoder;
    short[]? samples;
    int read, decoded, listeners;
    bool damaged;

    public int Channels => channels;
    public int Length => length;
    public int LoopStart => loopStart;

    /// <summary>Where a loop jumps back to its start. What follows here sounds like what follows there.</summary>
    public int LoopEnd => loopEnd > 0 ? loopEnd : length;

    /// <summary>How many packets, without run-ups, hold a sound of this length.</summary>
    public static int PacketsFor(int length) => (length + Late + Beyond + Packet - 1) / Packet;

    /// <summary>The samples, the channels in turn, from the one before the start; at least <paramref name="count"/> are decoded.</summary>
    public ReadOnlySpan<short> Samples(int count)
    {
        samples ??= GC.AllocateUninitializedArray<short>(PacketsFor(length) * Packet * channels);
        int needed = Math.Min(count, length) + Late + Beyond;
        while (decoded < needed) DecodePacket();
        return samples.AsSpan((Late - 1) * channels);
    }

    public void Listen() => listeners++;

    /// <summary>Somebody stops listening. After the last one a take may be forgotten, to be decoded anew another time.</summary>
    public void Leave(bool forget)
    {
        if (--listeners > 0 || !forget) return;
        (samples, decoder, read, decoded) = (null, null, 0, 0);
    }

    void DecodePacket()
    {
        decoder ??= OpusCodecFactory.CreateDecoder(Clip.Rate, channels);
        if (decoded > 0 && decoded / Packet % Part == 0)
        {
            decoder.ResetState();
            for (int i = 0; i < RunUp; i++) Next();   // the part's own first packet takes their place
        }
        Next();
        decoded += Packet;
        if (decoded * channels == samples!.Length) decoder = null;
    }

    void Next()
    {
        var target = samples.AsSpan(decoded * channels, Packet * channels);
        if (damaged) target.Clear();
        else try
        {
            int size = BinaryPrimitives.ReadUInt16LittleEndian(packets.Span[read..]);
            decoder!.Decode(packets.Span.Slice(read + 2, size), target, Packet);
            read += 2 + size;
        }
        catch (Exception)   // nothing may escape to the sound device: the rest of a damaged file is silence
        {
            damaged = true;
            target.Clear();
        }
    }
}
