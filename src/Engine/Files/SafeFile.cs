namespace Engine;

/// <summary>Files that a power cut can't halve: written beside the target, flushed, then moved; a copy is kept.</summary>
public static class SafeFile
{
    const string Copy = ".last", Damaged = ".damaged", Next = ".next";

    public static void Write(string path, byte[] content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string next = path + Next;
        using (var file = new FileStream(next, FileMode.Create, FileAccess.Write))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        File.Move(next, path, overwrite: true);
        try
        {
            File.WriteAllBytes(next, content);
            File.Move(next, path + Copy, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { } // there is an older copy
    }

    /// <summary>
    /// What <paramref name="read"/> makes of the file or, when that throws, of the copy kept before; the damaged one is set aside.
    /// None when neither can be read.
    /// </summary>
    public static T? Read<T>(string path, Func<byte[], T> read, Log log) where T : class
    {
        foreach (string candidate in new[] { path, path + Next, path + Copy })
        {
            if (!File.Exists(candidate)) continue;
            try { return read(File.ReadAllBytes(candidate)); }
            catch (Exception e) when (e is not OutOfMemoryException)
            {
                log.Error($"{Path.GetFileName(candidate)} is damaged and was set aside", e);
                try { File.Move(candidate, candidate + Damaged, overwrite: true); }
                catch (Exception held) when (held is IOException or UnauthorizedAccessException) { }
            }
        }
        return null;
    }
}
