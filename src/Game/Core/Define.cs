namespace Game;

/// <summary>What this build of the client is, whom it talks to, and the keys of what they say. Set by the program before the start.</summary>
public sealed class Define : Manager<Define>
{
    const int BalancePort = 10001;

    Packet? packet;
    PacketKeys? keys;

    protected override string NodeName => "DefineManager";

    public STORE_TYPE store_type { get; set; }
    public SERVER_TYPE server_type { get; set; }

    /// <summary>Names this build to the server, which may send it to other addresses.</summary>
    public string clientIdentity { get; set; } = "";

    /// <summary>Address of the development server. A game with its own server inside gives that one's.</summary>
    public string DevelopmentServer { get; set; } = "http://localhost:10000/";

    public string LiveServer { get; set; } = "https://play.tavinrise.example/";

    /// <summary>Address of the content server; none where the development server is that too.</summary>
    public string? ContentServer { get; set; }

    /// <summary>Address of all game requests.</summary>
    public string webServerPath { get; set; } = "http://localhost:10000/";

    /// <summary>Address of the reference data's download.</summary>
    public string cdnPath { get; set; } = "http://localhost:10000/";

    /// <summary>The same address as <see cref="webServerPath"/>.</summary>
    public string serverPath { get; set; } = "";

    public string loginPath { get; set; } = "";

    /// <summary>What the player must be told at this start: a keyword and its value. It is told once.</summary>
    public (string Keyword, string? Value)? Notice { get; set; }

    /// <summary>Shown, never compared.</summary>
    public int client_major_version { get; set; }

    /// <summary>Must be the one that the server asks for.</summary>
    public int client_minor_version { get; set; } = 1;

    /// <summary>By what accounts know this device: 11 letters or more.</summary>
    public string DeviceId { get; set; } = "";

    /// <summary>What client and server seal their packets with. Without it no request can be sent.</summary>
    public PacketKeys? Keys
    {
        get => keys;
        set => (keys, packet) = (value, value == null ? null : new Packet(value));
    }

    public Packet Packet => packet ?? throw new InvalidOperationException("The client has no packet keys.");

    /// <summary>The store's name as requests send it.</summary>
    public string StoreName => store_type.ToString();

    /// <summary>Address of the page that helps when the game can't.</summary>
    public string HelpDesk => GetWebURL("helpdesk");

    /// <summary>The full address of an action, such as "api/User/UseCouponEX".</summary>
    public string GetWebURL(string path) => (webServerPath.TrimEnd('/') + "/" + path).Replace('\\', '/');

    /// <summary>Takes the addresses of the server type.</summary>
    public void SetServer()
    {
        if (!Enum.IsDefined(server_type)) return;
        webServerPath = serverPath = loginPath = server_type switch
        {
            SERVER_TYPE.DEV => DevelopmentServer,
            SERVER_TYPE.BALANCE => new UriBuilder(DevelopmentServer) { Port = BalancePort }.Uri.ToString(),
            _ => LiveServer,
        };
        cdnPath = ContentServer ?? DevelopmentServer;
    }

    /// <summary>Follows the server's word that this client plays elsewhere.</summary>
    public void Redirect(string url, string cdn)
    {
        webServerPath = serverPath = loginPath = url;
        cdnPath = cdn;
    }
}
