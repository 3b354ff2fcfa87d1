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
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(2);

    readonly string profile;
    readonly Socket door = HomeServer.Bind();
    readonly CancellationTokenSource end = new();
    IDisposable? claim;
    Task<HomeServer?>? server;

    /// <summary>Takes the profile; <see cref="ProfileInUseException"/> when another game plays with it.</summary>
    public InnerServer(string profile)
    {
        this.profile = profile;
        try { claim = HomeServer.Claim(profile); }
        catch (ProfileClosedException) { } // the start says so, and tries again
    }

    public string Address => HomeServer.AddressOf(door);

    /// <summary>Starts it on a thread of its own. Its players live by the game's clock.</summary>
    public void Start(Host host) => server = Task.Run(() =>
    {
        try { return Open(host); }
        catch (Exception e)
        {
            host.Log.Error("the game's own server can't start", e);
            host.OnMainThread(host.Quit);
            throw;
        }
    });

    // While the files can't be opened the player is told so, and the game waits.
    HomeServer? Open(Host host)
    {
        string? told = null;
        while (!end.IsCancellationRequested)
        {
            try
            {
                var home = new HomeServer(profile, Places.Data, () => host.Clock.UtcNow.ToLocalTime(), host.Log.Info, Interlocked.Exchange(ref claim, null));
                if (home.WasDamaged || home.CopyOf != null) host.OnMainThread(() => Define.Ins.Notice = (home.CopyOf == null ? "UI_DATA_LOST" : "UI_DATA_RESTORED", home.CopyOf));
                if (told != null) host.OnMainThread(() => DataManager.Ins.IsProfileClosed = false);
                home.Listen(door);
                return home;
            }
            catch (ProfileClosedException e)
            {
                if (told == null) host.OnMainThread(() => DataManager.Ins.IsProfileClosed = true);
                if (told != e.Message) host.Log.Info(told = e.Message);
                end.Token.WaitHandle.WaitOne(Pause);
            }
        }
        return null;
    }

    public void Dispose()
    {
        end.Cancel();
        if (server is { } started && started.ContinueWith(static t => t.IsCompletedSuccessfully).Result) started.Result?.Dispose();
        claim?.Dispose();
        door.Dispose();
        end.Dispose();
    }
}
