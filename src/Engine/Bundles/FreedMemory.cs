using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Memory of pictures that were freed.</summary>
static partial class FreedMemory
{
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
}
