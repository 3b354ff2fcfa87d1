using System.Globalization;
using System.Text.RegularExpressions;

namespace Model;

/// <summary>The names under which everybody meets in the chat.</summary>
public static partial class ChatChannel
{
    /// <summary>The path of the chat at the server's address. Who connects there proves that he is the player who is logged in.</summary>
    public const string Path = "chat";

    /// <summary>One of the three channels for all players of a game server.</summary>
    public static string Public(string prefix, int number, int server) => string.Create(CultureInfo.InvariantCulture, $"{prefix}_{number}_{server}");

    public static string Guild(string prefix, int guild, int server) => string.Create(CultureInfo.InvariantCulture, $"{prefix}_G_{guild}{server}");

    /// <summary>The channel's number: 1 to 3, or <see cref="ChatRule.Guild"/>; 0 when nobody has named a channel so.</summary>
    public static int NumberOf(string name) => Names().Match(name) is not { Success: true } match ? 0
        : match.Groups[1] is { Success: true } number ? number.ValueSpan[0] - '0' : ChatRule.Guild;

    [GeneratedRegex("^(?:FernRise|TEST)_(?:([1-3])_[0-9]{1,2}|G_[0-9]{1,12})$", RegexOptions.CultureInvariant)]
    private static partial Regex Names();
}
