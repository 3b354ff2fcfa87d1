using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>Messages on standard error and, for players, in a file of bounded size in the profile folder.</summary>
public sealed class Log : IDisposable
{
    const long MostBytes = 1 << 20;
    readonly Lock gate = new();
    readonly HashSet<string> told = [];
    readonly string? path;
    StreamWriter? file;

    public Log(string? profile)
    {
        if (profile == null) return;
        path = Path.Combine(profile, "log.txt");
        Open();
    }

    /// <summary>How many errors were logged, so that tests can see that nothing went wrong.</summary>
    public int Errors { get; private set; }

    public string? FirstError { get; private set; }

    /// <summary>For a test that has provoked those so far.</summary>
    public void ForgetErrors() => (Errors, FirstError) = (0, null);

    public void Info(string text) => Write("", text);

    public void Error(string text) => Tell(text, text);

    public void Error(string where, Exception e) => Tell($"{where}: {e}", $"{where}: {e.GetType()}{e.StackTrace}");

    // What fails in every step is written once, or nothing else would be left in the log.
    void Tell(string error, string origin)
    {
        Errors++;
        FirstError ??= error;
        lock (gate) if (!told.Add(origin)) return;
        Write("error: ", error);
    }

    /// <summary>Runs the action; an exception is logged with the given name and ends the action alone.</summary>
    public void Guard(string where, Action action)
    {
        try { action(); }
        catch (Exception e) { Error(where, e); }
    }

    void Write(string kind, string text)
    {
        string line = DateTime.UtcNow.ToString("yyyy-MM-dd HH:mm:ss.fff ", CultureInfo.InvariantCulture) + kind + text;
        lock (gate)
        {
            // When the disk is full a line is lost; later ones may find room again.
            try { Console.Error.WriteLine(line); }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentOutOfRangeException) { } // nobody listens, or a file is too long
            if (file == null) return;
            try
            {
                file.WriteLine(line);
                if (file.BaseStream.Position > MostBytes) Roll();
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
        }
    }

    void Open()
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path!)!);
            file = new StreamWriter(new FileStream(path!, FileMode.Append, FileAccess.Write, FileShare.ReadWrite), new UTF8Encoding()) { AutoFlush = true }; // half an emoji is no error
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { file = null; }
    }

    void Roll()
    {
        try
        {
            file!.Dispose();
            File.Move(path!, path + ".old", overwrite: true);
        }
        finally { Open(); }
    }

    public void Dispose()
    {
        lock (gate)
        {
            try { file?.Dispose(); }
            catch (IOException) { }
            file = null;
        }
    }
}
