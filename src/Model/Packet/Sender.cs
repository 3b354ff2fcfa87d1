using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Model;

/// <summary>
/// Who sends a request. It travels in a header of its own: the player, the request's number, and a proof over both and all that is asked,
/// which only the token of his login can make.
/// </summary>
/// <param name="Number">
/// Counts up from 1 with each login. What comes again under the same number is the same request. 0 is for questions that change nothing.
/// </param>
public sealed record Sender(int Player, long Number, string Proof)
{
    public const string Header = "Tavin-Sender";

    /// <summary>So many of its latest answers the server remembers, in case one got lost.</summary>
    public const int Remembered = 64;

    const int TokenLength = 32;

    public static string NewToken() => RandomNumberGenerator.GetHexString(TokenLength, lowercase: true);

    public static Sender Of(int player, long number, string token, string path, ReadOnlySpan<byte> body) =>
        new(player, number, Prove(player, number, token, path, body));

    public bool Holds(string token, string path, ReadOnlySpan<byte> body) => CryptographicOperations.FixedTimeEquals(
        Encoding.UTF8.GetBytes(Proof), Encoding.UTF8.GetBytes(Prove(Player, Number, token, path, body)));

    /// <summary>The header's text.</summary>
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Player} {Number} {Proof}");

    /// <summary>The reverse of <see cref="ToString"/>; none for anything else.</summary>
    public static Sender? Parse(string text) =>
        text.Split(' ') is [string player, string number, string proof]
        && int.TryParse(player, NumberStyles.None, CultureInfo.InvariantCulture, out int uid)
        && long.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out long count) ? new(uid, count, proof) : null;

    static string Prove(int player, long number, string token, string path, ReadOnlySpan<byte> body)
    {
        string head = string.Create(CultureInfo.InvariantCulture, $"{player} {number} {path}\n");
        return Convert.ToBase64String(HMACSHA256.HashData(Encoding.UTF8.GetBytes(token), (byte[])[.. Encoding.UTF8.GetBytes(head), .. body]));
    }
}
