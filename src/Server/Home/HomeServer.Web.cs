using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Net.WebSockets;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Connections.Features;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;
using Model;

namespace Server;

// The socket: requests, the chat, the reference data and a few pages.
public sealed partial class HomeServer
{
    WebApplication? web;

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
            // A slow line is no reason to refuse a player. Who only takes up room is seen to by the seats.
            (kestrel.Limits.MinRequestBodyDataRate, kestrel.Limits.MinResponseDataRate) = (null, null);
            kestrel.Listen((IPEndPoint)door.LocalEndPoint!);
        });
        var sockets = new SocketTransportOptions { CreateBoundListenSocket = _ => door };
        builder.Services.AddSingleton<IConnectionListenerFactory>(new Seats(new(new OptionsWrapper<SocketTransportOptions>(sockets), NullLoggerFactory.Instance)));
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
        if (place.Address.Equals(IPAddress.IPv6Any)) door.DualMode = true; // its address is told in the older form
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
            context.Request.Headers[Sender.Header].ToString(), $"{context.Request.Scheme}://{context.Request.Host}/");
        if (answer.Status == 200) Know(context);
        context.Response.StatusCode = answer.Status;
        await context.Response.WriteAsync(answer.Body);
    }

    /// <summary>Serves a player's connection to the chat until it ends.</summary>
    public Task Chat(WebSocket socket) => server.Chat.Serve(socket);

    async Task Chat(HttpContext context)
    {
        using var socket = await context.WebSockets.AcceptWebSocketAsync();
        await server.Chat.Serve(socket, () => Know(context));
    }

    /// <summary>Whoever has sent this knows the server's key.</summary>
    static void Know(HttpContext context) => ((Seat)context.Features.Get<IConnectionItemsFeature>()!.Items[typeof(Seat)]!).IsKnown = true;

    /// <summary>One of the web pages that the program carries, or none.</summary>
    static Stream? Page(string path) => typeof(HomeServer).Assembly.GetManifestResourceStream(path);

    static async Task Show(HttpContext context, Stream page, string type)
    {
        context.Response.ContentType = type + "; charset=utf-8";
        await using (page) await page.CopyToAsync(context.Response.Body);
    }
}
