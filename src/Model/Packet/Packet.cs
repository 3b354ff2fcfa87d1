using System.Buffers.Binary;
using System.Globalization;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Model;

/// <summary>
/// Seals and opens what the game and its server say to each other: UTF-8, raw deflate, AES-CBC, Base64.
/// A request and its reply are sealed for the second in which the request was sent.
/// Whatever can't be opened throws <see cref="InvalidDataException"/>.
/// </summary>
public sealed class Packet(PacketKeys keys)
{
    /// <summary>The HTTP status of a server whose disk takes nothing. It has changed nothing; asked again later, the same request may succeed.</summary>
    public const int CannotSave = 507;

    /// <summary>Longest text that is opened, many times what the whole reference data has. Nobody can fill the memory with a small one that unfolds.</summary>
    public const int Longest = 16 * 1024 * 1024;

    const string TimeForm = "yyyy-MM-dd HH:mm:ss.fff";

    /// <summary>Seals a text for the hour, minute and second of <paramref name="time"/>, or without a time.</summary>
    public string Seal(string text, DateTime? time = null) => Seal(Encoding.UTF8.GetBytes(text), time);

    /// <inheritdoc cref="Seal(string, DateTime?)"/>
    public string Seal(ReadOnlySpan<byte> utf8, DateTime? time = null)
    {
        using var aes = Aes.Create();
        aes.Key = keys.Key;
        return Convert.ToBase64String(aes.EncryptCbc(Pack(utf8), keys.Start(time)));
    }

    /// <summary>Deflated. To set that up costs more than a short text saves, so such a one goes as it is, in a single block that says so.</summary>
    static ReadOnlySpan<byte> Pack(ReadOnlySpan<byte> text)
    {
        const int isShort = 1024;
        if (text.Length < isShort)
        {
            byte[] block = new byte[5 + text.Length];
            block[0] = 1; // the last block, stored
            BinaryPrimitives.WriteUInt16LittleEndian(block.AsSpan(1), (ushort)text.Length);
            BinaryPrimitives.WriteUInt16LittleEndian(block.AsSpan(3), (ushort)~text.Length);
            text.CopyTo(block.AsSpan(5));
            return block;
        }
        var packed = new MemoryStream();
        using (var deflate = new DeflateStream(packed, CompressionLevel.Fastest, leaveOpen: true)) deflate.Write(text);
        return packed.GetBuffer().AsSpan(0, (int)packed.Length);
    }

    /// <summary>The reverse of <see cref="Seal(string, DateTime?)"/>. A text longer than <paramref name="limit"/> bytes is refused.</summary>
    public string Open(string text, DateTime? time = null, int limit = Longest)
    {
        var bytes = OpenBytes(text, time, limit).Span;
        return Encoding.UTF8.GetString(bytes.StartsWith(Encoding.UTF8.Preamble) ? bytes[3..] : bytes);
    }

    /// <summary>The client's request body.</summary>
    public byte[] Envelope(object contents, DateTime sendTime) => Json.Bytes(new Fields
    {
        ["ts"] = Seal(sendTime.ToString(TimeForm, CultureInfo.InvariantCulture)),
        ["contents"] = Seal(Json.Bytes(contents), sendTime),
    }).ToArray();

    /// <summary>The server's view of a request body: its keys, and the send time for which the reply must be sealed.</summary>
    public (Row Keys, DateTime SendTime) OpenEnvelope(ReadOnlyMemory<byte> body, int limit)
    {
        var envelope = Row.Parse(body);
        if (!DateTime.TryParseExact(Open(envelope.Text("ts"), limit: 64), TimeForm, CultureInfo.InvariantCulture, DateTimeStyles.None, out var sendTime))
            throw new InvalidDataException("ts: no send time");
        return (Row.Parse(OpenBytes(envelope.Text("contents"), sendTime, limit)), sendTime);
    }

    /// <summary>The server's reply body: a sealed text between double quotes.</summary>
    public string Reply(object tables, DateTime sendTime) => $"\"{Seal(Json.Bytes(tables), sendTime)}\"";

    /// <summary>The tables of a reply body, or of the sealed reference data.</summary>
    public Row OpenReply(string body, DateTime sendTime) => Row.Parse(OpenBytes(body.Replace("\"", ""), sendTime, Longest));

    ReadOnlyMemory<byte> OpenBytes(string text, DateTime? time, int limit)
    {
        try
        {
            using var aes = Aes.Create();
            aes.Key = keys.Key;
            using var packed = new MemoryStream(aes.DecryptCbc(Convert.FromBase64String(text), keys.Start(time)));
            using var inflate = new DeflateStream(packed, CompressionMode.Decompress);
            return ReadAll(inflate, limit);
        }
        catch (Exception e) when (e is FormatException or CryptographicException)
        {
            throw new InvalidDataException("a sealed text can't be opened", e);
        }
    }

    static ReadOnlyMemory<byte> ReadAll(Stream stream, int limit)
    {
        var all = new MemoryStream();
        Span<byte> part = stackalloc byte[4 * 1024];
        for (int read; (read = stream.Read(part)) > 0;)
        {
            if (all.Length + read > limit) throw new InvalidDataException($"a sealed text holds more than {limit} bytes");
            all.Write(part[..read]);
        }
        return all.GetBuffer().AsMemory(0, (int)all.Length);
    }
}
