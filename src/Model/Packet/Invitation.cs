using System.Security.Cryptography;
using System.Text;

namespace Model;

/// <summary>What a game needs to join a server that somebody shares: its address, and the key of all that is said there.</summary>
public sealed record Invitation(string Address, string Key)
{
    public PacketKeys Keys => PacketKeys.From(Key);

    /// <summary>A name of the server that a folder can have. It stays when the server gets another address, and doesn't tell the key.</summary>
    public string FolderName => Convert.ToHexString(SHA256.HashData(Encoding.ASCII.GetBytes(Key)))[..16];

    /// <summary>The name of such a folder in older profiles.</summary>
    public string FormerFolderName => new Uri(Address) is var uri ? $"{uri.Host}_{uri.Port}".Replace(':', '-') : "";

    /// <summary>As in <c>http://192.168.1.20:10000/#KEY</c>.</summary>
    public override string ToString() => $"{Address}#{Key}";

    /// <summary>The reverse of <see cref="ToString"/>; none for anything else.</summary>
    public static Invitation? Parse(string text) =>
        text.Split('#') is [string address, { Length: PacketKeys.KeyLength } key] && key.All(char.IsAsciiLetterOrDigit)
        && Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) && uri.Scheme is "http" or "https" ? new(uri.ToString(), key) : null;
}
