using System.Net.Sockets;
using Engine;
using Game;
using Model;
using Server;

namespace TavinRise;

/// <summary>
/// The game server inside the game. Its address is known at once; it starts beside the game, whose first request waits for it. To be let
/// go after the host, so that the last progress still arrives.
/// </summary>
sealed class InnerServer : IDisposable
{
    readonly string profile;
    readonly IDisposable claim;
    readonly Socket door = HomeServer.Bind();
    Task<HomeServer>? server;

    /// <summary>Takes the profile; <see cref="ProfileInUseException"/> when another game plays with it.</summary>
    public InnerServer(string profile) => (this.profile, claim) = (profile, HomeServer.Claim(profile));

    public string Address => HomeServer.AddressOf(door);

    /// <summary>Starts it on a thread of its own. Its players live by the game's clock.</summary>
    public void Start(Host host) => server = Task.Run(() =>
    {
        try
        {
            var home = new HomeServer(profile, Places.Data, () => host.Clock.UtcNow.ToLocalTime(), line => host.Log.Info(line), claim);
            if (home.WasDamaged || home.CopyOf != null) host.OnMainThread(() => Define.Ins.Notice = (home.CopyOf == null ? "UI_DATA_LOST" : "UI_DATA_RESTORED", home.CopyOf));
            home.Listen(door);
            return home;
        }
        catch (Exception e)
        {
            host.Log.Error("the game's own server can't start", e);
            host.OnMainThread(host.Quit);
            throw;
        }
    });

    public void Dispose()
    {
        if (server is { } started && started.ContinueWith(static t => t.IsCompletedSuccessfully).Result) started.Result.Dispose();
        else claim.Dispose();
        door.Dispose();
    }
}
