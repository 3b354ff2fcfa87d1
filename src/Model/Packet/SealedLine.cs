using System.Net.WebSockets;
using System.Text;

namespace Model;

/// <summary>
/// A connection that stays open, on which sealed messages come and go. One may read and one may write at a time.
/// </summary>
/// <param name="longest">Longest message that is read, as sent and as opened.</param>
public sealed class SealedLine(WebSocket socket, Packet packet, int longest) : IDisposable
{
    readonly MemoryStream arrived = new();
    readonly byte[] part = new byte[4 * 1024];

    /// <summary>Makes a message ready, once for all lines that it goes out on.</summary>
    public static byte[] Seal(Packet packet, Fields message) => Encoding.ASCII.GetBytes(packet.Seal(Json.Bytes(message)));

    /// <summary>The next message; none when the connection has ended.</summary>
    /// <exception cref="InvalidDataException">What came can't be opened.</exception>
    public async Task<Row?> Read(CancellationToken stop)
    {
        arrived.SetLength(0);
        while (true)
        {
            ValueWebSocketReceiveResult read;
            try { read = await socket.ReceiveAsync(part.AsMemory(), stop).ConfigureAwait(false); }
            catch (WebSocketException) { return null; }
            if (read.MessageType == WebSocketMessageType.Close) return null;
            if (arrived.Length + read.Count > longest) throw new InvalidDataException($"a message of more than {longest} bytes");
            arrived.Write(part, 0, read.Count);
            if (read.EndOfMessage) return Row.Parse(packet.Open(Encoding.ASCII.GetString(arrived.GetBuffer(), 0, (int)arrived.Length), limit: longest));
        }
    }

    public ValueTask Write(ReadOnlyMemory<byte> message, CancellationToken stop) => socket.SendAsync(message, WebSocketMessageType.Text, true, stop);

    public void Dispose() => socket.Dispose();
}
