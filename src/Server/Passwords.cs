using System.Security.Cryptography;

namespace Server;

/// <summary>
/// Hashes the passwords of one request. That takes milliseconds, and nobody else shall wait for them: an action that needs a hash which
/// isn't there yet is broken off, and runs anew from its start when the hash has been made beside everybody else's turns.
/// </summary>
sealed class Passwords
{
    const int SaltLength = 16, HashLength = 32, Rounds = 10_000;

    readonly Dictionary<(string Password, string Salt), byte[]> made = [];
    string? fresh;

    /// <summary>The form in which a password is kept.</summary>
    public string Hash(string password)
    {
        fresh ??= Convert.ToBase64String(RandomNumberGenerator.GetBytes(SaltLength));
        return Convert.ToBase64String([.. Convert.FromBase64String(fresh), .. Derive(password, fresh)]);
    }

    /// <summary>Whether this is the password that was kept as <paramref name="hash"/>.</summary>
    public bool Fits(string password, string hash)
    {
        byte[] kept = Convert.FromBase64String(hash);
        return CryptographicOperations.FixedTimeEquals(Derive(password, Convert.ToBase64String(kept[..SaltLength])), kept.AsSpan(SaltLength));
    }

    /// <summary>Makes the hash that an action waits for.</summary>
    public void Make(MissingHashException missing) => made[(missing.Password, missing.Salt)] = Rfc2898DeriveBytes.Pbkdf2(
        missing.Password, Convert.FromBase64String(missing.Salt), Rounds, HashAlgorithmName.SHA256, HashLength);

    byte[] Derive(string password, string salt) =>
        made.TryGetValue((password, salt), out byte[]? hash) ? hash : throw new MissingHashException(password, salt);
}

/// <summary>Breaks an action off until the hash is there.</summary>
sealed class MissingHashException(string password, string salt) : Exception
{
    public string Password => password;

    public string Salt => salt;
}
