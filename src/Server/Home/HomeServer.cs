using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Security.Cryptography;
using Microsoft.Data.Sqlite;
using Model;

namespace Server;

/// <summary>
/// The game server as people run it: with the files of a profile folder and a socket. The game carries one inside;
/// <c>dotnet run --project src/Server</c> starts it alone.
/// </summary>
public sealed class HomeServer : IDisposable
{
    /// <summary>After a copy that couldn't be made.</summary>
    static readonly TimeSpan CopyPause = TimeSpan.FromMinutes(10);

    readonly IDisposable mine;
    readonly Vault vault;
    readonly GameServer server;
    readonly Func<DateTime> clock;
    readonly Action<string> log;
    readonly string folder;
    WebApplication? web;
    DateTime copied, copyAgain;

    /// <param name="profile">
    /// The folder that keeps everything; one server at a time. <see cref="ProfileInUseException"/> when another has it,
    /// <see cref="ProfileClosedException"/> when it can't be read or written now. Nothing has changed then.
    /// </param>
    /// <param name="content">The folder with the world's tables, made by the content build.</param>
    /// <param name="clock">The time by which players live.</param>
    /// <param name="developer">It takes series of values from the developers' tool.</param>
    /// <param name="claim">What <see cref="Claim"/> gave, for a server that takes its time to start.</param>
    public HomeServer(string profile, string content, Func<DateTime> clock, Action<string> log, IDisposable? claim = null, bool developer = false)
    {
        this.clock = clock;
        this.log = log;
        folder = FolderOf(profile);
        mine = claim ?? Claim(profile);
        var loading = Task.Run(() => Reference.Load(content));
        Database? data = null;
        try
        {
            Secrets = Secrets.Load(profile);
            vault = new Vault(folder, log);
            data = vault.Open();
            data.MakeTables();
            var world = loading.GetAwaiter().GetResult();
            server = new GameServer(Secrets.Keys, world, data, clock, log)
            {
                Random = new(RandomNumberGenerator.GetInt32(int.MaxValue)),
                Developer = developer,
                MakeRoom = vault.MakeRoom,
                DataVersion = DataFile.Update(Path.Combine(folder, DataFile.Name), world.Document, Secrets.Keys),
            };
            server.Chat.Remember(ChatFile);
            vault.Reserve();
        }
        catch (Exception e)
        {
            data?.Dispose();
            mine.Dispose();
            bool isFromDisk = e is SqliteException disk ? Database.IsFromDisk(disk) : e is IOException or UnauthorizedAccessException && !loading.IsFaulted;
            if (isFromDisk) throw new ProfileClosedException(folder, e);
            throw;
        }
    }

    /// <summary>What the game needs to speak with this server.</summary>
    public Secrets Secrets { get; }

    /// <summary>Whether the players' data was found damaged at this start. The players must know.</summary>
    public bool WasDamaged => vault.WasDamaged;

    /// <summary>The day of the copy that took its place, such as 2026-05-18; none when there was none, and everybody begins anew.</summary>
    public string? CopyOf => vault.CopyOf;

    /// <summary>Where it can be reached. Known once it listens, unless it is told before.</summary>
    public string Address
    {
        get => server.Address;
        init => server.Address = value;
    }

    internal GameServer Server => server;

    /// <summary>The making of the day's copy, which goes on beside the game.</summary>
    internal Task Copying { get; private set; } = Task.CompletedTask;

    /// <summary>Opens the socket and gives the server's address, such as <c>http://127.0.0.1:51234/</c>.</summary>
    /// <param name="port">0 takes a free one.</param>
    /// <param name="address">This machine alone, unless told otherwise.</param>
    public string Listen(int port = 0, IPAddress? address = null) => Listen(Bind(port, address));

    /// <summary>The same for a socket that is open already, and whose callers have waited.</summary>
    public string Listen(Socket door)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = server.Developer ? GameServer.LongestUpload : GameServer.Longest;
            kestrel.Listen((IPEndPoint)door.LocalEndPoint!);
        }).UseSockets(sockets => sockets.CreateBoundListenSocket = _ => door);
        web = builder.Build();
        web.UseWebSockets(new() { KeepAliveInterval = TimeSpan.FromMinutes(2), KeepAliveTimeout = TimeSpan.FromSeconds(30) });
        web.Run(Serve);
        web.Start();
        return server.Address = AddressOf(door);
    }

    /// <summary>Opens a socket. Who connects before the server listens waits.</summary>
    public static Socket Bind(int port = 0, IPAddress? address = null)
    {
        var place = new IPEndPoint(address ?? IPAddress.Loopback, port);
        var door = new Socket(place.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
        door.Bind(place);
        door.Listen();
        return door;
    }

    /// <summary>The address of a server that listens there, with a slash at its end.</summary>
    public static string AddressOf(Socket door)
    {
        var place = (IPEndPoint)door.LocalEndPoint!;
        bool isEverywhere = place.Address.Equals(IPAddress.Any) || place.Address.Equals(IPAddress.IPv6Any);
        return $"http://{(isEverywhere ? $"{OwnAddress()}:{place.Port}" : place)}/";
    }

    /// <summary>By what others in the same network find this machine.</summary>
    static string OwnAddress() => NetworkInterface.GetAllNetworkInterfaces()
        .Where(net => net.OperationalStatus == OperationalStatus.Up && net.NetworkInterfaceType != NetworkInterfaceType.Loopback)
        .OrderByDescending(net => net.GetIPProperties().GatewayAddresses.Count)
        .SelectMany(net => net.GetIPProperties().UnicastAddresses)
        .FirstOrDefault(own => own.Address.AddressFamily == AddressFamily.InterNetwork)?.Address.ToString() ?? Dns.GetHostName();

    Task Serve(HttpContext context) => context.Request.Method switch
    {
        "POST" => Play(context),
        "GET" when context.Request.Path == "/" + ChatChannel.Path && context.WebSockets.IsWebSocketRequest => Chat(context),
        "GET" when context.Request.Path == "/DownloadContentsTavinRise/" + DataFile.Name =>
            context.Response.SendFileAsync(Path.Combine(folder, DataFile.Name)),
        "GET" when Page(context.Request.Path + ".html") is { } page => Show(context, page, "text/html"),
        "GET" when Page(context.Request.Path) is { } style => Show(context, style, "text/css"),
        _ => Task.FromResult(context.Response.StatusCode = 404),
    };

    async Task Play(HttpContext context)
    {
        using var body = new MemoryStream();
        await context.Request.Body.CopyToAsync(body);
        var answer = Handle(context.Request.Path.Value!.TrimStart('/'), body.GetBuffer().AsMemory(0, (int)body.Length),
            context.Request.Headers[Sender.Header].ToString());
        context.Response.StatusCode = answer.Status;
        await context.Response.WriteAsync(answer.Body);
    }

    /// <summary>Answers a request, whichever way it came.</summary>
    /// <param name="sender">What stands in the header <see cref="Sender.Header"/>; empty when there is none.</param>
    public Answer Handle(string path, ReadOnlyMemory<byte> body, string sender)
    {
        CopyOnceADay();
        return server.Handle(path, body, sender);
    }

    async Task Chat(HttpContext context)
    {
        using var socket = await context.WebSockets.AcceptWebSocketAsync();
        await server.Chat.Serve(socket);
    }

    /// <summary>One of the web pages that the program carries, or none.</summary>
    static Stream? Page(string path) => typeof(HomeServer).Assembly.GetManifestResourceStream(path);

    static async Task Show(HttpContext context, Stream page, string type)
    {
        context.Response.ContentType = type + "; charset=utf-8";
        await using (page) await page.CopyToAsync(context.Response.Body);
    }

    void CopyOnceADay()
    {
        lock (vault)
        {
            var now = clock();
            if (!Copying.IsCompleted || now.Date == copied && now < copyAgain) return;
            (copied, copyAgain) = (now.Date, DateTime.MaxValue);
            Copying = Task.Run(() => Copy(now));
        }
    }

    void Copy(DateTime now)
    {
        try
        {
            vault.Reserve();
            if (vault.Copy(now.Date)) return;
        }
        catch (Exception e) { log($"no copy of the players' data now: {e.Message}"); }
        copyAgain = now + CopyPause;
    }

    /// <summary>
    /// Keeps a profile for one server until it is let go; <see cref="ProfileInUseException"/> when another has it,
    /// <see cref="ProfileClosedException"/> when nothing can be written there.
    /// </summary>
    public static IDisposable Claim(string profile)
    {
        string folder = FolderOf(profile);
        try
        {
            Directory.CreateDirectory(folder);
            return FileClaim.Take(Path.Combine(folder, "in-use")) ?? throw new ProfileInUseException();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { throw new ProfileClosedException(folder, e); }
    }

    string ChatFile => Path.Combine(folder, "chat.json");

    static string FolderOf(string profile) => Path.Combine(profile, "server");

    public void Dispose()
    {
        server.Chat.Dispose();
        try { server.Chat.Keep(ChatFile); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { log($"what was said in the chat isn't kept: {e.Message}"); }
        web?.StopAsync().GetAwaiter().GetResult();
        ((IDisposable?)web)?.Dispose();
        Copying.GetAwaiter().GetResult();
        server.Dispose();
        mine.Dispose();
    }
}

/// <summary>Another game, or a server started alone, already uses the profile folder.</summary>
public sealed class ProfileInUseException() : Exception("Another game is already running with this profile.");

/// <summary>The players' data can't be opened or written now: the disk is full or protected, or another program holds a file.</summary>
public sealed class ProfileClosedException(string folder, Exception reason)
    : IOException($"Progress can't be saved in {folder}: {reason.Message.TrimEnd('.')}. Nothing there has changed.", reason);
