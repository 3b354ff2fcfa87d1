namespace Model;

/// <summary>Where a game that is told nothing else finds its things.</summary>
public static class Places
{
    /// <summary>The folder with all of a player's files.</summary>
    public static string Profile { get; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "TavinRise");

    /// <summary>The folder with the world's tables.</summary>
    public static string Data { get; } = Find("data", "build/data");

    /// <summary>The folder with the screens' layouts.</summary>
    public static string Layouts { get; } = Find("layouts", "content/layouts");

    /// <summary>The folder with the bundles that the server lists.</summary>
    public static string Bundles { get; } = Find("assetbundle", "build/assetbundle");

    /// <summary>The folder with the bundles that are needed before those.</summary>
    public static string Packaged { get; } = Find("packaged", "build/packaged");

    // Beside the program, or in the project where it was built.
    static string Find(string beside, string inProject)
    {
        string own = Path.Combine(AppContext.BaseDirectory, beside);
        if (Directory.Exists(own)) return own;
        for (string? folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
            if (File.Exists(Path.Combine(folder, "TavinRise.slnx"))) return Path.Combine(folder, inProject);
        return own;
    }
}
