using Model;

namespace TavinRise;

/// <summary>What the program was started with.</summary>
sealed record Options
{
    public const string Help = """
        --profile DIR        folder of all the player's files and of the game's own server
        --server ADDRESS     joins the server of somebody else, who has been told this address
        --developer          with --server: no game, but the tool that sends prices and values to a server started with --developer
        --headless           no window; time runs as fast as the machine can
        --pref KEY=VALUE     sets a stored preference before the start, as Translation=JP
        --script FILE        plays the steps in a file, one a line:
                             wait SECONDS, until PATH, click PATH, tap PATH, press PATH SECONDS, drag PATH DX DY,
                             type TEXT, back, shot FILE.png, tree FILE.txt, quit
        """;

    public string Profile { get; private set; } = Model.Places.Profile;

    /// <summary>The player's own profile, when he joins somebody else's server with another one.</summary>
    public string? Home { get; private set; }

    /// <summary>A profile whose accounts sign in instead of this one's: who hosts for friends joins his own server as who he is.</summary>
    public string? Accounts { get; private set; }

    public Invitation? Server { get; private set; }
    public bool Developer { get; private set; }
    public bool Headless { get; private set; }
    public string? Script { get; private set; }
    public List<(string Key, string Value)> Preferences { get; } = [];

    /// <summary>An <see cref="ArgumentException"/> says what can't be understood.</summary>
    public static Options Read(string[] args)
    {
        var options = new Options();
        for (int i = 0; i < args.Length; i++)
        {
            string name = args[i];
            string Value() => ++i < args.Length ? args[i] : throw new ArgumentException($"{name} needs a value.");
            switch (name)
            {
                case "--profile": options.Profile = Path.GetFullPath(Value()); break;
                // Some terminals of Windows hand on the quotes that the server prints.
                case "--server": options.Server = Invitation.Parse(Value().Trim('\'')) ?? throw new ArgumentException("--server needs the whole address that the server has printed."); break;
                case "--developer": options.Developer = true; break;
                case "--headless": options.Headless = true; break;
                case "--script": options.Script = Value(); break;
                case "--pref":
                    string[] pair = Value().Split('=', 2);
                    if (pair.Length < 2) throw new ArgumentException("--pref needs KEY=VALUE.");
                    options.Preferences.Add((pair[0], pair[1]));
                    break;
                default: throw new ArgumentException($"{name} is no option.\n{Help}");
            }
        }
        if (options.Developer && options.Server == null) throw new ArgumentException("--developer needs --server.");
        // What is known of the player at one server must not mix with what another knows.
        if (options.Server is { } server)
        {
            string own = options.Profile;
            options.Home = own;
            options.Profile = FolderOf(server, Path.Combine(own, "joined"));
            if (!Secrets.Exist(options.Profile) && Secrets.Exist(own) && Secrets.Load(own).Keys.aesKey == server.Keys.aesKey) options.Accounts = own;
        }
        return options;
    }

    static string FolderOf(Invitation server, string joined)
    {
        string folder = Path.Combine(joined, server.FolderName), next = folder + ".next", former = Path.Combine(joined, server.FormerFolderName);
        if (Directory.Exists(folder) || !Directory.Exists(former)) return folder;
        // The former one stays: in another home another server may have had this address, and the account there opens to the same secrets.
        Directory.CreateDirectory(next);
        foreach (string file in Directory.EnumerateFiles(former))
        {
            string copy = Path.Combine(next, Path.GetFileName(file));
            File.Copy(file, copy, overwrite: true);
            using var written = File.OpenHandle(copy, FileMode.Open, FileAccess.ReadWrite);
            RandomAccess.FlushToDisk(written);
        }
        Directory.Move(next, folder);
        return folder;
    }
}
