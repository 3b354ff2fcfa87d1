using Engine;
using Game;
using Model;

namespace TavinRise;

/// <summary>The game as one plays it at home: with the profile's keys and accounts, and the server inside or a friend's.</summary>
static class HomeGame
{
    /// <summary>The picture behind all others, and the large ones before it: each gets ready on a thread of its own while the rest is put together.</summary>
    const string FirstPicture = "start_valley";
    static readonly string[] FirstPictures = [FirstPicture, "start_hill", "logo"];

    /// <param name="keys">Those of somebody else's server; none for the profile's own.</param>
    /// <param name="developer">The developers' tool comes in place of the game.</param>
    /// <param name="accounts">The profile whose accounts sign in, if it is another one.</param>
    /// <param name="home">The player's own profile, if this is the one that he has at somebody else's server: the game looks and sounds as he has set it there.</param>
    /// <param name="layouts">What <see cref="PrefabManager.Read"/> gives, for a caller who has begun with it.</param>
    public static void Begin(Host host, string profile, string address, PacketKeys? keys = null, bool developer = false, string? accounts = null, string? home = null, Task<Layouts>? layouts = null)
    {
        Secrets secrets = Secrets.Load(accounts ?? profile);
        Define define = Define.Ins;
        (define.Keys, define.DeviceId, define.DevelopmentServer) = (keys ?? secrets.Keys, secrets.DeviceId, address);
        LoginDataManager.Ins.Service = new LocalAccounts(secrets);
        IAPManager.Ins.Service = new ToyStore(Path.Combine(profile, "store.json"));
        PushManager.Ins.Reminders = new SystemNotifications(host);
        foreach (string file in Directory.EnumerateFiles(Places.Packaged, "*" + Bundle.Suffix))
        {
            Bundle bundle = Open(host, file);
            foreach (string picture in FirstPictures) Task.Run(() => bundle.Sprite(picture)?.Page.Image);
        }
        host.Screen.Around = FirstPicture;
        if (home != null) host.Preferences.Complete(home, key => key == Message.Language || key.StartsWith("SETTING_", StringComparison.Ordinal));
        if (!host.Preferences.Has(Message.Language) && SystemLanguage.Get() == "ja") host.Preferences.Set(Message.Language, "JP");
        if (host.Preferences.Text(Message.Language) == "JP") host.Service<Fonts>().Family = Fonts.Japanese;
        (layouts?.GetAwaiter().GetResult() ?? PrefabManager.Read()).Provide(host);
        if (developer) Here.Data.Load(Row.Parse(File.ReadAllBytes(Path.Combine(Places.Data, "reference.json"))));
        SceneManager.Ins.LoadScene(developer ? "DeveloperScene" : SceneManager.S_START_SCENE);
    }

    // Without these no screen can be read.
    static Bundle Open(Host host, string file)
    {
        try { return host.Service<Bundles>().Open(file); }
        catch (InvalidDataException e) { throw new InvalidDataException($"{file} is damaged: {e.Message} Please install the game again.", e); }
    }
}
