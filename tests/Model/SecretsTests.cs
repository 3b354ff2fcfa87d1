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

    /// <summary>Nobody can tell which file is right, however often the game starts and whatever goes wrong next.</summary>
    [Theory]
    [InlineData("right", "rigit")]
    [InlineData("\"keys\":", "\"keys\";")]
    public void A_start_never_destroys_the_last_copy_of_a_secret(string was, string becomes)
    {
        var secrets = Secrets.Load(profile);
        secrets.Accounts.Add(new("first", "right"));
        secrets.Save();
        Assert.Empty(Directory.GetFiles(profile, "*.old*"));
        foreach (string[] spoilt in (string[][])[["secrets.json"], ["secrets.json", "secrets.json.last"], ["secrets.json", "secrets.json.last"]])
        {
            foreach (string file in spoilt.Select(name => Path.Combine(profile, name))) File.WriteAllText(file, File.ReadAllText(file).Replace(was, becomes, StringComparison.Ordinal));
            Secrets.Load(profile);
            Assert.Contains(Directory.GetFiles(profile), file => File.ReadAllText(file).Contains("right", StringComparison.Ordinal));
        }
    }

    public void Dispose() => Directory.Delete(profile, recursive: true);
}
