namespace Tests;

public sealed class SecretsTests : IDisposable
{
    readonly string profile = Directory.CreateTempSubdirectory("profile").FullName;

    /// <summary>Game and server start side by side and must agree on the keys.</summary>
    [Fact]
    public void All_who_come_first_at_once_read_the_same() =>
        Assert.Single(Enumerable.Range(0, 8).AsParallel().WithDegreeOfParallelism(8).Select(_ => Secrets.Load(profile).Keys.aesKey).ToHashSet());

    /// <summary>Even a profile from before there was a copy of the newest file: the next start makes one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_damaged_file_costs_no_account(bool isOld)
    {
        var secrets = Secrets.Load(profile);
        foreach (string account in new[] { "first", "second" })
        {
            secrets.Accounts.Add(new(account, "secret of " + account));
            secrets.Save();
        }
        if (isOld)
        {
            File.Delete(Path.Combine(profile, "secrets.json.last"));
            Secrets.Load(profile);
        }
        for (int damage = 0; damage < 2; damage++)
        {
            File.WriteAllText(Path.Combine(profile, "secrets.json"), "{\"keys\":");
            Assert.Equal(secrets.Accounts, Secrets.Load(profile).Accounts);
        }
        Assert.Equal(secrets.DeviceId, Secrets.Load(profile).DeviceId);
    }

    public void Dispose() => Directory.Delete(profile, recursive: true);
}
