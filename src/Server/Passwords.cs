using System.Security.Cryptography;

namespace Server;

/// <summary>
/// Passwords are kept as salted hashes. A password is asked for before every action, so the last right one of each player is remembered
/// while the server runs.
/// </summary>
sealed class Passwords
{
    const int SaltLength = 16, HashLength = 32, Rounds = 10_000;

    readonly Dictionary<int, (string Hash, string Password)> right = [];

    public static string Hash(string password)
    {
        byte[] salt = RandomNumberGenerator.GetBytes(SaltLength);
        return Convert.ToBase64String([.. salt, .. Derive(password, salt)]);
    }

    public bool Fits(int player, string password, string hash)
    {
        if (right.TryGetValue(player, out var known) && known == (hash, password)) return true;
        byte[] stored = Convert.FromBase64String(hash);
        if (!CryptographicOperations.FixedTimeEquals(Derive(password, stored[..SaltLength]), stored.AsSpan(SaltLength))) return false;
        right[player] = (hash, password);
        return true;
    }

    static byte[] Derive(string password, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, HashLength);
}
