using System.Runtime.InteropServices;
using Engine;

namespace TavinRise;

/// <summary>Lets the game end in its own way when the system or a terminal ends it, so that the last progress is kept.</summary>
sealed class SystemEnd(Host host) : IDisposable
{
    readonly PosixSignalRegistration[] signals = [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }.Select(signal =>
        PosixSignalRegistration.Create(signal, context =>
        {
            context.Cancel = true;
            host.OnMainThread(host.Quit);
        }))];

    public void Dispose() => Array.ForEach(signals, s => s.Dispose());
}
