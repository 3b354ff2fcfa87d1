namespace Studio;

/// <summary>Where things lie in the project, found from the folder that holds <c>TavinRise.slnx</c>.</summary>
public static class Project
{
    public static string Root { get; } = FindRoot();

    /// <summary>What people edit by hand.</summary>
    public static string Content(string path) => Path.Combine(Root, "content", path);

    /// <summary>What the content build makes; never committed.</summary>
    public static string Build(string path) => Path.Combine(Root, "build", path);

    public static string Source(string path) => Path.Combine(Root, "src", path);

    static string FindRoot()
    {
        foreach (string start in new[] { Environment.CurrentDirectory, AppContext.BaseDirectory })
            for (string? d = start; d != null; d = Path.GetDirectoryName(d))
                if (File.Exists(Path.Combine(d, "TavinRise.slnx"))) return d;
        throw new InvalidOperationException("This program runs inside the project's folder.");
    }
}
