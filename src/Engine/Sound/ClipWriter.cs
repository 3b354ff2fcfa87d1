/*
 * Encodes recordings with Opus and lays them out as Clip.Parse reads them. Write puts down the
 * header and, for each take, its figures and packets; Encode makes one stretch of packets.
 * Stretches are encoded in parallel and joined in order.
 */
using System.Buffers.Binary;
using Concentus;
using Concentus.Enums;

namespace Engine;

/// <summary>A take before it is packed: one or two channels at 48,000 samples a second.</summary>
public sealed record Recording(float[][] Channels, int LoopStart = 0, int LoopEnd = 0)
{
    public const int Rate = 48000;

    /// <summary>
    /// Taken from the first channel; the others must be at least as long, since Encode reads them
    /// up to here.
    /// </summary>
    public int Length => Channels[0].Length;
}

/// <summary>Makes the files that <see cref="Clip"/> reads.</summary>
public static class ClipWriter
{
    const int Frame = Recording.Rate / 50, Half = Recording.Rate / Clip.Rate;

    /// <summary>A clip's file; <paramref name="bitrate"/> is in bits a second.</summary>
    public static byte[] Write(IReadOnlyList<Recording> takes, int bitrate, int key = -1)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write("clip"u8);
        writer.Write(key);
        writer.Write(takes.Count);
        foreach (Recording take in takes)
        {
            int packets = Take.PacketsFor(take.Length / Half);
            var parts = new byte[(packets + Take.Part - 1) / Take.Part][];
            // Each part has its own encoder and its own slot, so the parts can run side by side
            // and still be written in order.
            Parallel.For(0, parts.Length, i => parts[i] = Encode(take, i * Take.Part, Math.Min(packets, (i + 1) * Take.Part), bitrate));
            writer.Write(take.Channels.Length);
            // Lengths and loop points are stored at Clip.Rate: 48,000 recorded samples are written
            // as 24,000.
            writer.Write(take.Length / Half);
            writer.Write(take.LoopStart / Half);
            writer.Write(take.LoopEnd / Half);
            writer.Write(parts.Sum(p => p.Length));
            foreach (byte[] part in parts) writer.Write(part);
        }
        return stream.ToArray();
    }

    static byte[] Encode(Recording take, int from, int to, int bitrate)
    {
        int channels = take.Channels.Length;
        var encoder = OpusCodecFactory.CreateEncoder(Recording.Rate, channels, OpusApplication.OPUS_APPLICATION_RESTRICTED_LOWDELAY);
        (encoder.Bitrate, encoder.UseVBR, encoder.Complexity) = (bitrate, true, 5);
        // Superwideband ends at 12 kHz, which is half of Clip.Rate.
        encoder.MaxBandwidth = OpusBandwidth.OPUS_BANDWIDTH_SUPERWIDEBAND;

        using var packed = new MemoryStream();
        var samples = new float[Frame * channels];
        var packet = new byte[2 + 1275];
        // Later parts begin RunUp packets early, as a new encoder knows nothing of the sound
        // before. These extra packets are stored too. RunUp must not exceed Part, or the second
        // part would start below zero.
        for (int number = from == 0 ? 0 : from - Take.RunUp; number < to; number++)
        {
            // Clearing leaves silence after the take's end in the last frame.
            Array.Clear(samples);
            for (int c = 0; c < channels; c++)
                for (int i = 0; i < Frame && number * Frame + i < take.Length; i++) samples[i * channels + c] = take.Channels[c][number * Frame + i];
            int size = encoder.Encode(samples, Frame, packet.AsSpan(2), packet.Length - 2);
            BinaryPrimitives.WriteUInt16LittleEndian(packet, (ushort)size);
            packed.Write(packet, 0, 2 + size);
        }
        return packed.ToArray();
    }
}
