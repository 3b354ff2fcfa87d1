namespace Model;

/// <summary>A file that one program at a time can hold.</summary>
public static class FileClaim
{
    // What the systems say when somebody else has it: Windows, Linux, macOS.
    const int SharingViolation = unchecked((int)0x80070020), LinuxBusy = 11, AppleBusy = 35;

    /// <summary>Holds the file until the answer is disposed; none while another has it. Any other obstacle is thrown.</summary>
    public static IDisposable? Take(string path)
    {
        try { return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
        catch (IOException e) when (e.HResult is SharingViolation or LinuxBusy or AppleBusy) { return null; }
    }
}
