namespace Game;

/// <summary>A sealed question to the server. However often it is sent, it is the same one to the server and counts once.</summary>
sealed class Letter
{
    readonly string path;
    readonly byte[] body;
    readonly DateTime sendTime;
    readonly Sender? sender;

    /// <param name="changes">Whether the answer can change anything.</param>
    public Letter(string path, Fields keys, bool changes = true)
    {
        this.path = path;
        sendTime = Common.CallPacketContaner(keys, out body);
        sender = LoginDataManager.Ins.Sign(path, body, changes);
    }

    public WebRequest Send(double timeout = 0) => Host.Current.Web.Post(
        Define.Ins.GetWebURL(path), body, timeout, sender == null ? null : (Sender.Header, sender.ToString()));

    /// <summary>The tables of the answer; none when it got lost on its way or is no answer of the server's.</summary>
    public Row? Open(WebRequest web)
    {
        if (web.Error != null) return null;
        try { return Define.Ins.Packet.OpenReply(web.Text, sendTime); }
        catch (InvalidDataException e)
        {
            Host.Current.Log.Info($"{path}: what came is no answer: {e.Message}");
            return null;
        }
    }

    /// <summary>
    /// Whether the server may have done what it was asked although no answer has come. A status that tells of an error is its word that it
    /// hasn't, unless somebody on the way speaks in its place.
    /// </summary>
    public static bool IsOpen(WebRequest web) => web.Status is < 400 or (>= 502 and <= 504);
}
