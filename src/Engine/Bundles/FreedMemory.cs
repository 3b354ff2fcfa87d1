using System.Runtime.InteropServices;
using SkiaSharp;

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

    /// <summary>Frees pictures that nobody has any more, beside the game, and gives back to the system what Linux's usual C library would keep.</summary>
    public static void GiveBack(List<SKImage> freed) => Task.Run(() =>
    {
        foreach (SKImage image in freed) image.Dispose();
        if (OperatingSystem.IsLinux()) Trim();
    });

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
