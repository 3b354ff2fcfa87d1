using Engine;
using Game;
using Model;

namespace TavinRise;

/// <summary>The game as one plays it at home: with the profile's keys and accounts, and the server inside.</summary>
static class HomeGame
{
    public static void Begin(Host host, string profile, InnerServer server)
    {
        server.Start(host);
        Secrets secrets = Secrets.Load(profile);
        Define define = Define.Ins;
        (define.Keys, define.DeviceId, define.DevelopmentServer) = (secrets.Keys, secrets.DeviceId, server.Address);
        LoginDataManager.Ins.Service = new LocalAccounts(secrets);
        foreach (string bundle in Directory.EnumerateFiles(Places.Packaged, "*" + Bundle.Suffix)) host.Service<Bundles>().Open(bundle);
        if (host.Preferences.Text("Translation") == "JP") host.Service<Fonts>().Family = Fonts.Japanese;
        PrefabManager.Provide(host);
        SceneManager.Ins.LoadScene(SceneManager.S_START_SCENE);
    }
}
