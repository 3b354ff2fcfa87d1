using System.Net;
using Model;

namespace Server;

/// <summary>
/// The game server as people run it: with the files of a profile folder and a socket. The game carries one inside;
/// <c>dotnet run --project src/Server</c> starts it alone.
/// </summary>
public sealed class HomeServer : IDisposable
{
    readonly FileStream mine;
    readonly Vault vault;
    readonly GameServer server;
    readonly Func<DateTime> clock;
    readonly Action<string> log;
    readonly string folder;
    WebApplication? web;
    DateTime copied;

    /// <param name="profile">The folder that keeps everything; one server at a time. <see cref="ProfileInUseException"/> when another has it.</param>
    /// <param name="content">The folder with the world's tables, made by the content build.</param>
    /// <param name="clock">The time by which players live.</param>
    public HomeServer(string profile, string content, Func<DateTime> clock, Action<string> log)
    {
        this.clock = clock;
        this.log = log;
        folder = Path.Combine(profile, "server");
        Directory.CreateDirectory(folder);
        mine = Take(Path.Combine(folder, "in-use"));
        try
        {
            Secrets = Secrets.Load(profile);
            var loading = Task.Run(() => Reference.Load(content));
            vault = new Vault(folder, log);
            var data = vault.Open();
            data.MakeTables();
            var world = loading.GetAwaiter().GetResult();
            server = new GameServer(Secrets.Keys, world, data, clock, log)
            {
                DataVersion = DataFile.Update(Path.Combine(folder, DataFile.Name), world.Document, Secrets.Keys),
            };
        }
        catch
        {
            mine.Dispose();
            throw;
        }
    }

    /// <summary>What the game needs to speak with this server.</summary>
    public Secrets Secrets { get; }

    internal GameServer Server => server;

    /// <summary>The making of the day's copy, which goes on beside the game.</summary>
    internal Task Copying { get; private set; } = Task.CompletedTask;

    /// <summary>Opens the socket and gives the server's address, such as <c>http://127.0.0.1:51234/</c>.</summary>
    /// <param name="port">0 takes a free one.</param>
    /// <param name="address">This machine alone, unless told otherwise.</param>
    public string Listen(int port = 0, IPAddress? address = null)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = GameServer.Longest;
            kestrel.Listen(address ?? IPAddress.Loopback, port);
        });
        web = builder.Build();
        web.Run(Serve);
        web.Start();
        return server.Address = web.Urls.Single().Replace("0.0.0.0", Dns.GetHostName()) + "/";
    }

    Task Serve(HttpContext context) => context.Request.Method switch
    {
        "POST" => Play(context),
        "GET" when context.Request.Path == "/DownloadContentsTavinRise/" + DataFile.Name =>
            context.Response.SendFileAsync(Path.Combine(folder, DataFile.Name)),
        "GET" when context.Request.Path == "/community" => Community(context),
        _ => Task.FromResult(context.Response.StatusCode = 404),
    };

    async Task Play(HttpContext context)
    {
        CopyOnceADay();
        using var body = new MemoryStream();
        await context.Request.Body.CopyToAsync(body);
        var answer = server.Handle(context.Request.Path.Value!.TrimStart('/'), body.GetBuffer().AsMemory(0, (int)body.Length),
            context.Connection.RemoteIpAddress?.ToString() ?? "");
        context.Response.StatusCode = answer.Status;
        await context.Response.WriteAsync(answer.Body);
    }

    static Task Community(HttpContext context)
    {
        context.Response.ContentType = "text/html; charset=utf-8";
        return typeof(HomeServer).Assembly.GetManifestResourceStream("Community.html")!.CopyToAsync(context.Response.Body);
    }

    void CopyOnceADay()
    {
        var today = clock().Date;
        if (copied == today) return;
        copied = today;
        Copying = Task.Run(() =>
        {
            try { vault.Copy(today); }
            catch (Exception e) { log($"no copy of the players' data today: {e.Message}"); }
        });
    }

    static FileStream Take(string path)
    {
        try { return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
        catch (IOException) { throw new ProfileInUseException(); }
    }

    public void Dispose()
    {
        web?.StopAsync().GetAwaiter().GetResult();
        ((IDisposable?)web)?.Dispose();
        server.Dispose();
        mine.Dispose();
    }
}

/// <summary>Another game, or a server started alone, already uses the profile folder.</summary>
public sealed class ProfileInUseException() : Exception("Another game is already running with this profile.");
