namespace Model;

/// <summary>Where a game that is told nothing else finds its things.</summary>
public static class Places
{
    /// <summary>The folder with all of a player's files.</summary>
    public static string Profile { get; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "TavinRise");

    /// <summary>The folder with the world's tables: beside the program, or in the project where they were built.</summary>
    public static string Data { get; } = FindData();

    static string FindData()
    {
        string beside = Path.Combine(AppContext.BaseDirectory, "data");
        if (Directory.Exists(beside)) return beside;
        for (string? folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
            if (File.Exists(Path.Combine(folder, "TavinRise.slnx"))) return Path.Combine(folder, "build", "data");
        return beside;
    }
}
