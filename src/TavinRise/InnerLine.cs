/*
 * Joins a stream to read from and a stream to write to into one that goes both ways, as a
 * WebSocket needs it. Make lays two pipes in memory and crosses them, so that each end reads what
 * the other writes. InnerServer.Connect gives one end to the server's chat and keeps the other for
 * the game.
 */
using System.IO.Pipelines;

namespace TavinRise;

/// <summary>One end of a connection that stays inside the program.</summary>
sealed class InnerLine(Stream from, Stream to) : Stream
{
    public static (InnerLine Here, InnerLine There) Make()
    {
        Pipe forth = new(), back = new();
        // With the same pipe in both places an end would read back its own bytes.
        return (new(back.Reader.AsStream(), forth.Writer.AsStream()), new(forth.Reader.AsStream(), back.Writer.AsStream()));
    }

    public override bool CanRead => true;
    public override bool CanWrite => true;
    public override bool CanSeek => false;

    public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken stop = default) => from.ReadAsync(buffer, stop);

    public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken stop = default) => to.WriteAsync(buffer, stop);

    public override Task FlushAsync(CancellationToken stop) => to.FlushAsync(stop);

    public override int Read(byte[] buffer, int offset, int count) => from.Read(buffer, offset, count);

    public override void Write(byte[] buffer, int offset, int count) => to.Write(buffer, offset, count);

    public override void Flush() => to.Flush();

    public override long Length => throw new NotSupportedException();
    public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }

    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();

    public override void SetLength(long value) => throw new NotSupportedException();

    protected override void Dispose(bool disposing)
    {
        if (!disposing) return;
        from.Dispose();
        // This completes the pipe, and the other end's reads then finish with 0 bytes once the
        // rest is read.
        to.Dispose();
    }
}
