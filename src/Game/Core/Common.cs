using System.Text;
using Model;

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

    public static string Base64Encode(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));

    public static string Base64Decode(string text) => Encoding.UTF8.GetString(Convert.FromBase64String(text));

    public static bool IsEnglish(char letter) => char.IsAsciiLetter(letter);

    /// <summary>A Hangul syllable or a single Hangul letter.</summary>
    public static bool IsKorean(char letter) => letter is >= '\uAC00' and <= '\uD7A3' or >= '\u3131' and <= '\u318E';

    public static bool IsInteger(char letter) => char.IsAsciiDigit(letter);
}
