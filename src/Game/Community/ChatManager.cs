using System.Text;

namespace Game;

/// <summary>
/// What players say to each other: three channels for all of a game server and the guild's own. The messages stay here while scenes change.
/// </summary>
public sealed class ChatManager : Manager<ChatManager>
{
    /// <summary>Most messages of a channel that are kept.</summary>
    const int Kept = 200;

    const int GuildEntry = 3;

    string? chatName;
    ChatLink? chatClient;

    protected override string NodeName => "_P_Chat";

    /// <summary>The names of the public channels 1 to 3 and of the guild's, which is empty outside of a guild.</summary>
    public string[] channelList { get; } = ["", "", "", ""];

    // The oldest first.
    public List<p_chat_data> chat_data_list_1 { get; } = [];
    public List<p_chat_data> chat_data_list_2 { get; } = [];
    public List<p_chat_data> chat_data_list_3 { get; } = [];
    public List<p_chat_data> chat_data_list_g { get; } = [];

    /// <summary>The chat window, once it has been open.</summary>
    public ChattingCtr? chatCtr { get; set; }

    /// <summary>Whether what the player says gets anywhere now.</summary>
    public bool IsConnected { get; private set; }

    /// <summary>The message that came last.</summary>
    public p_chat_data? chatReceive { get; private set; }

    static int Server => Host.Preferences.Int("loginServer");

    /// <summary>Connects as the player who is logged in. What was said lately comes by itself.</summary>
    public void Connect()
    {
        Disconnect();
        SetChatName();
        for (int i = 0; i < GuildEntry; i++) channelList[i] = ChatChannel.Public(chatName!, i + 1, Server);
        channelList[GuildEntry] = GuildChannel();
        chatClient = new ChatLink(Host, Define.Ins.Packet);
        chatClient.Start(Define.Ins.GetWebURL(ChatChannel.Path), Hear);
    }

    /// <summary>The server is there again after it was away.</summary>
    public void Reconnect()
    {
        if (chatClient != null) Connect();
    }

    /// <summary>Sets the names' first part, by which test servers have channels of their own.</summary>
    public void SetChatName() => chatName ??= Define.Ins.server_type == SERVER_TYPE.LIVE ? "FernRise" : "TEST";

    string GuildChannel() => Data.Guild is { } guild ? ChatChannel.Guild(chatName!, guild.Guild_uid, Server) : "";

    /// <summary>The player has joined a guild, or is in none any more.</summary>
    public void SubscribedGuildChannel(bool _t)
    {
        SetChatName();
        if (_t)
        {
            if (channelList[GuildEntry] == GuildChannel()) return; // he is there already
            chat_data_list_g.Clear();
            Subscribe(channelList[GuildEntry] = GuildChannel());
        }
        else if (channelList[GuildEntry] != "") chatClient?.Send(new() { ["unsubscribe"] = channelList[GuildEntry] });
        Scene.uiManager?.RefreshLastChatState(); // the guild before may have had the last word
    }

    /// <summary>Says something in a channel. It is heard when it comes back.</summary>
    /// <param name="message">The text of a <see cref="p_chat_data"/>. Who says it is the server's word.</param>
    public void SendMessage(string message, string channel) => chatClient?.Send(new() { { channel, "channel" }, { message, "text" } });

    void Subscribe(string channel)
    {
        if (channel != "") chatClient?.Send(new() { ["subscribe"] = channel });
    }

    void Hear(Row? news)
    {
        if (news == null) IsConnected = false;
        else if (news.Has("prove")) Prove(news.Text("prove"));
        else if (news.Has("connected")) OnConnected();
        else if (news.Has("refused")) Disconnect(); // the player is logged in elsewhere
        else if (news.Has("unsubscribed")) OnUnsubscribed(news.Text("unsubscribed"));
        else if (news.Has("guild")) OnTakenIn(news.Int("guild"));
        else if (news.Has("p_info")) Silence(news);
        else foreach (Row message in news.Rows("messages")) ShowChannel(news.Text("channel"), message.Text("text"));
    }

    void Prove(string question)
    {
        Sender? sender = LoginDataManager.Ins.Sign(ChatChannel.Path, Encoding.UTF8.GetBytes(question), changes: false);
        chatClient!.Send(new() { ["sender"] = $"{sender}" });
    }

    void OnConnected()
    {
        IsConnected = true;
        foreach (List<p_chat_data> list in (ReadOnlySpan<List<p_chat_data>>)[chat_data_list_1, chat_data_list_2, chat_data_list_3, chat_data_list_g]) list.Clear();
        foreach (string channel in channelList) Subscribe(channel);
    }

    void OnTakenIn(int guild)
    {
        if (Data.Guild?.guild_uid != guild) Scene.uiManager?.Panel<GuildCtr>()?.CheckMembership();
    }

    void OnUnsubscribed(string channel)
    {
        if (channelList[GuildEntry] != channel) return;
        channelList[GuildEntry] = "";
        chat_data_list_g.Clear();
        if (Data.Guild != null) Scene.uiManager?.Panel<GuildCtr>()?.CheckMembership();
    }

    // The server has not passed on what the player said: others have reported him.
    void Silence(Row news)
    {
        Data.ReportSetting(news);
        if (chatCtr is { IsDestroyed: false }) chatCtr.CheckBan();
    }

    /// <summary>Takes a message that came on a channel. One that can't be read is left out.</summary>
    public void ShowChannel(string channelName, string _txt)
    {
        if (channelName == "" || !channelList.Contains(channelName)) return;
        try { chatReceive = Row.Parse(_txt).Rows("chatSend").Select(row => new p_chat_data(row)).Last(); }
        catch (Exception e) when (e is InvalidDataException or InvalidOperationException) { return; }
        Keep(chatReceive);
        if (IsBlocked(chatReceive)) return;
        if (chatCtr is { IsDestroyed: false, Node.IsShown: true }) chatCtr.Refresh(chatReceive.channel_num);
        Scene.uiManager?.SetChatBtnTxt(chatReceive);
    }

    void Keep(p_chat_data message)
    {
        List<p_chat_data>? list = ListOf(message.channel_num);
        list?.Add(message);
        // Whom the player has blocked drives nobody else's words away.
        if (list?.Count > Kept) list.RemoveAt(Math.Max(0, list.FindIndex(IsBlocked)));
    }

    /// <summary>What was said in a channel; none for one that the player isn't in.</summary>
    public List<p_chat_data>? ListOf(int channel_num) => channel_num switch
    {
        1 => chat_data_list_1,
        2 => chat_data_list_2,
        3 => chat_data_list_3,
        ChatRule.Guild when Data.Guild != null => chat_data_list_g,
        _ => null,
    };

    /// <summary>Whether the player doesn't want to read its sender.</summary>
    public static bool IsBlocked(p_chat_data message) => Data.p_chat_blacklist_list.Exists(b => b.ban_user_uid == message.player_uid);

    void Disconnect()
    {
        chatClient?.Dispose();
        chatClient = null;
        IsConnected = false;
    }

    protected override void OnPaused() => Disconnect();

    protected override void OnResumed()
    {
        if (chatName != null) Connect();
    }

    protected override void OnDestroyed() => Disconnect();
}
