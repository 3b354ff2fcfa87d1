using System.Net.Sockets;
using Engine;
using Game;
using Model;
using Server;

namespace TavinRise;

/// <summary>
/// The game with its own server inside. The server's address is known at once; it starts beside the game, which waits for its first
/// answer. To be let go after the host, so that the last progress still arrives.
/// </summary>
sealed class HomeGame : IDisposable
{
    readonly Task<HomeServer> server;

    /// <summary>Begins with the start scene. <see cref="ProfileInUseException"/> when another game plays with this profile.</summary>
    public HomeGame(Host host, string profile)
    {
        IDisposable claim = HomeServer.Claim(profile);
        Socket door = HomeServer.Bind();
        server = Task.Run(() => Start(host, profile, claim, door));
        Secrets secrets = Secrets.Load(profile);
        Define define = Define.Ins;
        (define.Keys, define.DeviceId, define.DevelopmentServer) = (secrets.Keys, secrets.DeviceId, HomeServer.AddressOf(door));
        LoginDataManager.Ins.Service = new LocalAccounts(secrets);
        PrefabManager.Provide(host);
        SceneManager.Ins.LoadScene(SceneManager.S_START_SCENE);
    }

    static HomeServer Start(Host host, string profile, IDisposable claim, Socket door)
    {
        try
        {
            var server = new HomeServer(profile, Places.Data, () => host.Clock.UtcNow.ToLocalTime(), line => host.Log.Info(line), claim);
            server.Listen(door);
            return server;
        }
        catch (Exception e)
        {
            host.Log.Error("the game's own server can't start", e);
            host.OnMainThread(host.Quit);
            throw;
        }
    }

    public void Dispose()
    {
        try { server.GetAwaiter().GetResult().Dispose(); }
        catch (Exception) when (server.IsFaulted) { }
    }
}
