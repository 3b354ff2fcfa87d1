namespace Tests;

public sealed class SecretsTests : IDisposable
{
    readonly string profile = Directory.CreateTempSubdirectory("profile").FullName;

    /// <summary>Game and server start side by side and must agree on the keys.</summary>
    [Fact]
    public void All_who_come_first_at_once_read_the_same() =>
        Assert.Single(Enumerable.Range(0, 8).AsParallel().WithDegreeOfParallelism(8).Select(_ => Secrets.Load(profile).Keys.aesKey).ToHashSet());

    [Fact]
    public void A_damaged_file_costs_the_last_change_at_most()
    {
        var secrets = Secrets.Load(profile);
        foreach (string account in new[] { "first", "second" })
        {
            secrets.Accounts.Add(new(account, "secret of " + account));
            secrets.Save();
        }
        File.WriteAllText(Path.Combine(profile, "secrets.json"), "{\"keys\":");
        Assert.Equal([new("first", "secret of first")], Secrets.Load(profile).Accounts);
        Assert.Equal(secrets.DeviceId, Secrets.Load(profile).DeviceId);
    }

    public void Dispose() => Directory.Delete(profile, recursive: true);
}
