using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Memory of pictures that were freed.</summary>
static partial class FreedMemory
{
    const int MmapThreshold = -3, ArenaMax = -8;

    /// <summary>
    /// Lets each large picture lie by itself, so that its memory is free as soon as it goes, and threads share the room for the rest. Linux's
    /// usual C library would soon put pictures between other things, where they leave holes.
    /// </summary>
    public static void KeepApart()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            mallopt(MmapThreshold, 1 << 20);
            mallopt(ArenaMax, 2);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException) { } // another C library
    }

    /// <summary>Gives it back to the system, beside the game. Linux's usual C library would keep it for what may come.</summary>
    public static void GiveBack()
    {
        if (OperatingSystem.IsLinux()) Task.Run(Trim);
    }

    static void Trim()
    {
        try { malloc_trim(0); }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException) { } // another C library
    }

    [LibraryImport("libc.so.6")]
    private static partial int malloc_trim(nint kept);

    [LibraryImport("libc.so.6")]
    private static partial int mallopt(int what, int value);
}
