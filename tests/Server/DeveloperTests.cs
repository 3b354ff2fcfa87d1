using Server;

namespace Tests;

/// <summary>The developers' tool and the server that takes its series.</summary>
public sealed class DeveloperTests : IDisposable
{
    readonly string profile = Directory.CreateTempSubdirectory("profile").FullName;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_a_server_for_developers_takes_series(bool developer)
    {
        using var home = new HomeServer(profile, Places.Data, () => new DateTime(2026, 5, 15), _ => { }, developer: developer);
        using var host = new Host(new HostOptions());
        (Define.Ins.Keys, Define.Ins.DevelopmentServer) = (home.Secrets.Keys, home.Listen());
        Here.Data.Load(Row.Parse(PlayTest.World.Document));
        PrefabManager.Provide(host);
        host.Service<Layouts>().ShowScene("DeveloperScene");
        host.Step();
        foreach (Button button in host.Stage.Root.All<Button>().ToList()) button.Node.Clicked!(button.Node);
        for (int i = 0; i < 5; i++)
        {
            host.Web.WaitForAll();
            host.Step();
        }

        string[] Series(string name, int id = 0) => home.Server.Look(data => data.Rows("s_value", ("series", name), ("id", id))).Select(row => row.Text("value")).ToArray();
        string[] costs = Series("hero costs"), hits = Series("hero hit points");
        if (!developer)
        {
            Assert.Empty(costs);
            return;
        }
        Assert.Equal(["500", "524", "549", "575", "602", "630"], costs[..6]);
        Assert.Equal(6001, costs.Length);
        Assert.Equal(["4000", "7200", "8037", "8487", "12087", "13478", "13984"], new[] { 1, 9, 10, 11, 19, 20, 21 }.Select(level => hits[level - 1]));
        Assert.Equal(20_000, hits.Length);
        foreach (r_quest quest in PlayTest.World.r_quest_list) Assert.Equal(1001, Series("quests", quest.quest_id).Length);
        foreach (r_treasure relic in PlayTest.World.r_treasure_list) Assert.Equal(relic.max_level, Series("relics", relic.treasure_id).Length);
    }

    public void Dispose() => Directory.Delete(profile, recursive: true);
}
