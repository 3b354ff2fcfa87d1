using Game;
using Model;

namespace TavinRise;

/// <summary>Signs the player in with an account that the profile keeps. The first time, it makes one.</summary>
sealed class LocalAccounts(Secrets secrets) : ISignInService
{
    bool isSignedOut;

    public SignedInUser? CurrentUser => isSignedOut || secrets.Accounts.Count == 0 ? null : User(secrets.Accounts[0]);

    public Task<SignedInUser?> SignIn()
    {
        if (secrets.Accounts.Count == 0)
        {
            secrets.Accounts.Add(KnownAccount.Create());
            secrets.Save();
        }
        isSignedOut = false;
        return Task.FromResult(CurrentUser);
    }

    public void SignOut() => isSignedOut = true;

    static SignedInUser User(KnownAccount account) => new(account.Id, account.Id + "@localhost", account.Secret);
}
