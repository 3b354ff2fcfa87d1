using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>The player's choices and other small values by key. Kept in memory; the file follows within seconds.</summary>
public sealed class Preferences
{
    const string FileName = "preferences.json";
    const double Interval = 10;
    readonly Dictionary<string, string> values;
    readonly string? path;
    readonly Log log;
    double savedAt;
    volatile bool changed;
    bool soon;
    Task writing = Task.CompletedTask;

    internal Preferences(string? profile, Log log)
    {
        this.log = log;
        path = profile == null ? null : Path.Combine(profile, FileName);
        values = (path == null ? null : SafeFile.Read(path, Parse, log)) ?? [];
    }

    // The serializer would take longer to get ready than all the rest of a game's beginning.
    static Dictionary<string, string> Parse(byte[] content)
    {
        var values = new Dictionary<string, string>();
        foreach (JsonProperty value in JsonElement.Parse(content).EnumerateObject()) values[value.Name] = value.Value.ToString(); // who edits it may leave out the quotes
        return values;
    }

    public bool Has(string key) => values.ContainsKey(key);

    public string Text(string key, string otherwise = "") => values.GetValueOrDefault(key, otherwise);

    public int Int(string key, int otherwise = 0) =>
        int.TryParse(values.GetValueOrDefault(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : otherwise;

    public float Float(string key, float otherwise = 0) =>
        float.TryParse(values.GetValueOrDefault(key), NumberStyles.Float, CultureInfo.InvariantCulture, out float value) ? value : otherwise;

    public void Set(string key, string value)
    {
        if (values.TryGetValue(key, out string? old) && old == value) return;
        values[key] = value;
        changed = true;
    }

    public void Set(string key, int value) => Set(key, $"{value}");

    public void Set(string key, float value) => Set(key, $"{value}");

    public void Delete(string key)
    {
        if (values.Remove(key)) changed = true;
    }

    public void DeleteAll(params IReadOnlyCollection<string> except)
    {
        foreach (string key in values.Keys.Except(except).ToArray()) values.Remove(key);
        changed = true;
    }

    /// <summary>Takes from another profile what nobody has chosen here.</summary>
    public void Complete(string profile, Func<string, bool> isWanted)
    {
        foreach (var (key, value) in SafeFile.Read(Path.Combine(profile, FileName), Parse, log) ?? [])
            if (isWanted(key) && !Has(key)) Set(key, value);
    }

    /// <summary>The file can't be written at present. It is tried again while the game runs; the values stay in memory.</summary>
    public bool IsUnsaved { get; private set; }

    /// <summary>What has just changed shall outlast a program that is killed: the file follows at once.</summary>
    public void SaveSoon() => soon = true;

    /// <summary>Lets what has changed be written beside the game: a disk may take longer than a step.</summary>
    internal void SaveNowAndThen(double now)
    {
        if (!changed || !soon && now - savedAt < Interval || !writing.IsCompleted) return;
        (savedAt, soon) = (now, false);
        writing = Begin();
    }

    /// <summary>Ends when all changes are on the disk.</summary>
    internal void Save()
    {
        writing.Wait();
        if (changed) Begin().Wait();
    }

    Task Begin()
    {
        changed = false;
        var content = new MemoryStream();
        using (var json = new Utf8JsonWriter(content))
        {
            json.WriteStartObject();
            foreach (var (key, value) in values) json.WriteString(key, value);
            json.WriteEndObject();
        }
        return Task.Run(() => Write(content.ToArray()));
    }

    void Write(byte[] content)
    {
        if (path == null) return;
        try
        {
            SafeFile.Write(path, content);
            IsUnsaved = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            if (!IsUnsaved) log.Info($"preferences can't be saved: {e.Message}");
            IsUnsaved = changed = true;
        }
    }
}
