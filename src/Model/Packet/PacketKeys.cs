using System.Security.Cryptography;
using System.Text;

namespace Model;

/// <summary>The secrets that the game and its server share. Made once for a profile and kept in a file of their own.</summary>
public sealed class PacketKeys
{
    const string Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    /// <summary>16, 24 or 32 ASCII characters: the key of every sealed text.</summary>
    public required string aesKey { get; init; }

    /// <summary>16 ASCII characters: the start vector of texts that are sealed without a time.</summary>
    public required string salt { get; init; }

    /// <summary>The pieces of the start vector of a moment; one of each table always gives 16 characters.</summary>
    public required string[] saltBySecond { get; init; }
    public required string[] saltByHour { get; init; }
    public required string[] saltByMinute { get; init; }

    public const int KeyLength = 32;

    public static PacketKeys Create() => From(RandomNumberGenerator.GetString(Letters, KeyLength));

    /// <summary>All the rest follows from the key, so that it alone has to be told to others.</summary>
    public static PacketKeys From(string aesKey)
    {
        int made = 0;
        return new()
        {
            aesKey = aesKey, salt = Piece(16), saltBySecond = Pieces(60, 6), saltByHour = Pieces(24, 4), saltByMinute = Pieces(60, 6),
        };

        string[] Pieces(int count, int length) => [.. Enumerable.Range(0, count).Select(_ => Piece(length))];

        string Piece(int length) => Convert.ToHexString(HMACSHA256.HashData(Encoding.ASCII.GetBytes(aesKey), BitConverter.GetBytes(made++)))[..length];
    }

    public static PacketKeys Parse(string json)
    {
        var row = Row.Parse(json);
        var keys = new PacketKeys
        {
            aesKey = row.Text("aesKey"),
            salt = row.Text("salt"),
            saltBySecond = row.Texts(60, "saltBySecond#"),
            saltByHour = row.Texts(24, "saltByHour#"),
            saltByMinute = row.Texts(60, "saltByMinute#"),
        };
        keys.Check();
        return keys;
    }

    public string ToJson()
    {
        var fields = new Fields { aesKey, salt };
        Add("saltBySecond", saltBySecond);
        Add("saltByHour", saltByHour);
        Add("saltByMinute", saltByMinute);
        return Json.Text(fields);

        void Add(string name, string[] pieces)
        {
            for (int i = 0; i < pieces.Length; i++) fields[$"{name}{i + 1}"] = pieces[i];
        }
    }

    internal byte[] Key => Encoding.ASCII.GetBytes(aesKey);

    /// <summary>The start vector of a moment, or the fixed one.</summary>
    internal byte[] Start(DateTime? time) => Encoding.ASCII.GetBytes(
        time is { } t ? saltBySecond[t.Second] + saltByHour[t.Hour] + saltByMinute[t.Minute] : salt);

    void Check()
    {
        int second = saltBySecond[0].Length, hour = saltByHour[0].Length, minute = saltByMinute[0].Length;
        bool sound = aesKey.Length is 16 or 24 or 32 && salt.Length == 16 && second + hour + minute == 16
            && saltBySecond.All(s => s.Length == second) && saltByHour.All(s => s.Length == hour) && saltByMinute.All(s => s.Length == minute)
            && saltBySecond.Concat(saltByHour).Concat(saltByMinute).Append(aesKey).Append(salt).All(text => Ascii.IsValid(text));
        if (!sound) throw new InvalidDataException("the packet keys have wrong lengths or characters");
    }
}
