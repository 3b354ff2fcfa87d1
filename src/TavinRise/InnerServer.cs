using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;
using Engine;
using Game;
using Model;
using Server;

namespace TavinRise;

/// <summary>
/// The game server inside the game, and the way to it: requests are handed over in memory. Its address is known at once; it starts beside
/// the game, whose first request waits for it. To be let go after the host, so that the last progress still arrives.
/// </summary>
sealed class InnerServer : ITransport, IDisposable
{
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(2);

    /// <summary>The socket serves downloads and pages for the browser. It opens when somebody calls; for a browser it is looked after so often.</summary>
    static readonly TimeSpan Look = TimeSpan.FromSeconds(0.5);

    readonly string profile;
    readonly Task<(Socket Socket, string Address)> door = Task.Run(() =>
    {
        Socket socket = HomeServer.Bind();
        return (socket, HomeServer.AddressOf(socket));
    });
    readonly TaskCompletionSource<Host> game = new();
    readonly HttpTransport network = new();
    readonly CancellationTokenSource end = new();
    readonly TaskCompletionSource called = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly Task<HomeServer?> server;
    readonly Task listening;
    IDisposable? claim;

    /// <summary>
    /// Takes the profile and starts on a thread of its own; <see cref="ProfileInUseException"/> when another game plays with it.
    /// </summary>
    public InnerServer(string profile)
    {
        this.profile = profile;
        try { claim = HomeServer.Claim(profile); }
        catch (ProfileClosedException) { } // the start says so, and tries again
        server = Task.Run(Start);
        listening = Listen();
    }

    public string Address => door.GetAwaiter().GetResult().Address;

    /// <summary>The game around it, by whose clock its players live. To be set before the first request.</summary>
    public Host Game
    {
        private get => game.Task.GetAwaiter().GetResult();
        set => game.SetResult(value);
    }

    /// <summary>It can't start, and the game ends. The log says why.</summary>
    public bool HasFailed { get; private set; }

    HomeServer? Start()
    {
        try { return Open(); }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Game.Log.Error("the game's own server can't start", e);
            HasFailed = true;
            Game.OnMainThread(Game.Quit);
            throw;
        }
    }

    async Task Listen()
    {
        if (await server is not { } home) return;
        Socket socket = (await door).Socket;
        while (!end.IsCancellationRequested && !called.Task.IsCompleted && !socket.Poll(TimeSpan.Zero, SelectMode.SelectRead))
            await Task.WhenAny(called.Task, Task.Delay(Look, end.Token));
        if (!end.IsCancellationRequested) home.Listen(socket);
    }

    public async Task<WebReply> Send(WebRequest request, CancellationToken stop)
    {
        if (request.Body == null || !request.Url.StartsWith(Address, StringComparison.Ordinal))
        {
            called.TrySetResult();
            return await network.Send(request, stop);
        }
        if (await server.WaitAsync(stop) is not { } home) return new(0, [], "the game has ended");
        Answer answer = home.Handle(request.Url[Address.Length..], request.Body, request.Header?.Value ?? "");
        return new(answer.Status, Encoding.UTF8.GetBytes(answer.Body));
    }

    /// <summary>The chat.</summary>
    public async Task<WebSocket?> Connect(string url, CancellationToken stop)
    {
        if (await server.WaitAsync(stop) is not { } home) return null;
        (InnerLine here, InnerLine there) = InnerLine.Make();
        _ = Task.Run(() => home.Chat(WebSocket.CreateFromStream(there, new WebSocketCreationOptions { IsServer = true })), stop);
        return WebSocket.CreateFromStream(here, new WebSocketCreationOptions());
    }

    // While the files can't be opened the player is told so, and the game waits.
    HomeServer? Open()
    {
        string? told = null;
        while (!end.IsCancellationRequested)
        {
            try
            {
                var home = new HomeServer(profile, Places.Data, () => Game.Clock.UtcNow.ToLocalTime(), text => Game.Log.Info(text), Interlocked.Exchange(ref claim, null), trustsGames: true) { Address = Address };
                if (home.WasDamaged || home.CopyOf != null) Game.OnMainThread(() => Define.Ins.Notice = (home.CopyOf == null ? "UI_DATA_LOST" : "UI_DATA_RESTORED", home.CopyOf));
                if (told != null) Game.OnMainThread(() => DataManager.Ins.IsProfileClosed = false);
                return home;
            }
            catch (ProfileClosedException e)
            {
                if (told == null) Game.OnMainThread(() => DataManager.Ins.IsProfileClosed = true);
                if (told != e.Message) Game.Log.Info(told = e.Message);
                end.Token.WaitHandle.WaitOne(Pause);
            }
        }
        return null;
    }

    public void Dispose()
    {
        end.Cancel();
        game.TrySetCanceled();
        Task.WaitAny(listening);
        if (server.ContinueWith(static t => t.IsCompletedSuccessfully).Result) server.Result?.Dispose();
        claim?.Dispose();
        if (door.IsCompletedSuccessfully) door.Result.Socket.Dispose();
        network.Dispose();
        end.Dispose();
    }
}
