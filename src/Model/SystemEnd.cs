using System.Runtime.InteropServices;

namespace Model;

/// <summary>Lets a program end in its own way when the system or a terminal ends it, so that the last progress is kept.</summary>
public sealed class SystemEnd : IDisposable
{
    readonly Action end;
    readonly PosixSignalRegistration[] signals;
    volatile bool isHeld;

    /// <param name="end">Says that the program shall end, from any thread.</param>
    public SystemEnd(Action end)
    {
        this.end = end;
        signals = [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }.Select(signal => PosixSignalRegistration.Create(signal, End))];
    }

    void End(PosixSignalContext context)
    {
        context.Cancel = true;
        // When its terminal closes, Windows ends the program as soon as this returns, or after five seconds. So it doesn't return: the program ends first.
        isHeld |= OperatingSystem.IsWindows() && context.Signal != PosixSignal.SIGINT;
        end();
        if (isHeld) Thread.Sleep(Timeout.Infinite);
    }

    // Windows lets none go while it waits for one.
    public void Dispose()
    {
        if (!isHeld) Array.ForEach(signals, s => s.Dispose());
    }
}
