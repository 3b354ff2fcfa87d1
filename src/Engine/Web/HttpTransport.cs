using System.Net;
using System.Net.Http.Headers;
using System.Net.WebSockets;

namespace Engine;

/// <summary>Requests over the network.</summary>
public sealed class HttpTransport : ITransport, IDisposable
{
    /// <summary>Longest answer that is taken, in bytes. The largest there is has a tenth of it.</summary>
    public const int Longest = 16 * 1024 * 1024;

    /// <summary>How a connection notices that the other side has gone without a word.</summary>
    static readonly TimeSpan AskAgain = TimeSpan.FromMinutes(2), AnswerWithin = TimeSpan.FromSeconds(30);

    // Made with the first request, on its own thread.
    readonly Lazy<HttpClient> client = new(() => new HttpClient(new SocketsHttpHandler { Proxy = new ProxyForOthers() }) { Timeout = TimeSpan.FromSeconds(100) });

    public async Task<WebReply> Send(WebRequest request, CancellationToken stop)
    {
        using var message = new HttpRequestMessage(request.Body == null ? HttpMethod.Get : HttpMethod.Post, request.Url);
        if (request.Body != null)
        {
            message.Content = new ByteArrayContent(request.Body);
            message.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        }
        if (request.Header is { } header) message.Headers.Add(header.Name, header.Value);
        using HttpResponseMessage reply = await client.Value.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, stop);
        await reply.Content.LoadIntoBufferAsync(Longest, stop);
        return new WebReply((int)reply.StatusCode, await reply.Content.ReadAsByteArrayAsync(stop));
    }

    public async Task<WebSocket?> Connect(string url, CancellationToken stop)
    {
        var socket = new ClientWebSocket();
        (socket.Options.Proxy, socket.Options.KeepAliveInterval, socket.Options.KeepAliveTimeout) = (new ProxyForOthers(), AskAgain, AnswerWithin);
        try { await socket.ConnectAsync(new UriBuilder(url) { Scheme = url.StartsWith("https", StringComparison.Ordinal) ? "wss" : "ws" }.Uri, stop); }
        catch
        {
            socket.Dispose();
            throw;
        }
        return socket;
    }

    public void Dispose()
    {
        if (client.IsValueCreated) client.Value.Dispose();
    }

    /// <summary>The system's proxy, which can't know this machine's own addresses.</summary>
    sealed class ProxyForOthers : IWebProxy
    {
        readonly IWebProxy system = HttpClient.DefaultProxy;

        public ICredentials? Credentials
        {
            get => system.Credentials;
            set => system.Credentials = value;
        }

        public Uri? GetProxy(Uri destination) => system.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || system.IsBypassed(host);
    }
}
