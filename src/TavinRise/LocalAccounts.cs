using System.Security.Cryptography;
using Game;
using Model;

namespace TavinRise;

/// <summary>Signs the player in with an account that the profile keeps. The first time, it makes one.</summary>
sealed class LocalAccounts(Secrets secrets) : ISignInService
{
    const string Letters = "abcdefghijkmnpqrstuvwxyz23456789";
    const int Length = 12;

    bool isSignedOut;

    public SignedInUser? CurrentUser => isSignedOut || secrets.Accounts.Count == 0 ? null : User(secrets.Accounts[0]);

    public Task<SignedInUser?> SignIn()
    {
        if (secrets.Accounts.Count == 0)
        {
            secrets.Accounts.Add("tavin-" + RandomNumberGenerator.GetString(Letters, Length));
            secrets.Save();
        }
        isSignedOut = false;
        return Task.FromResult(CurrentUser);
    }

    public void SignOut() => isSignedOut = true;

    static SignedInUser User(string id) => new(id, id + "@localhost");
}
