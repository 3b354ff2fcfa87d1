namespace Game;

/// <summary>Small helpers that many places share.</summary>
public static partial class Common
{
    /// <summary>Seals what is asked into a request's body. The send time is needed to open the reply.</summary>
    public static DateTime CallPacketContaner(Fields keys, out byte[] body)
    {
        DateTime sendTime = Engine.Host.Current.Clock.UtcNow;
        body = Define.Ins.Packet.Envelope(keys, sendTime);
        return sendTime;
    }
}
