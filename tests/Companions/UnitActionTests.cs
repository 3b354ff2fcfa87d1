using Server;

namespace Tests;

/// <summary>What the server does with companions, and what it doesn't.</summary>
public sealed class UnitActionTests : IDisposable
{
    readonly PlayTest test = PlayTest.Start();

    public void Dispose() => test.Dispose();

    /// <summary>Those who join one after the other, attackers (11…) and defenders (12…), and who is left in the end.</summary>
    [Theory]
    [InlineData("111002 121001", "111002 121001")] // the first companion has been there longest
    [InlineData("121001 111002", "111002 121001")]
    [InlineData("121001 111002 111003", "111002 111003")] // two of a kind, though one of each was there
    public void Who_joins_a_full_party_takes_the_place_of_the_longest_serving(string joins, string left)
    {
        foreach (int unit in joins.Split(' ').Select(int.Parse))
        {
            Give(unit);
            Assert.Equal(1, Ask("Join", unit).Int("rt_type"));
        }
        Assert.Equal(left, string.Join(' ', test.Data.Rows("p_unit", ("player_uid", test.Client.Uid)).Where(u => u.Int("is_join") == 1).Select(u => u.Int("unit_id"))));
    }

    [Theory]
    [InlineData("Join", 111002, 0, 0, 0)] // somebody else's
    [InlineData("Join", 111001, 1, 0, 0)] // there already
    [InlineData("Enhance", 111001, 2, 0, 0)] // not from this level
    [InlineData("Enhance", 111001, 100, 0, 0)] // needs the link
    [InlineData("Enhance", 111001, 150, 1, 0)]
    [InlineData("Link", 111001, 99, 0, 0)]
    [InlineData("Link", 111001, 100, 1, 0)]
    [InlineData("Change", 111001, 1, 0, 4)]
    [InlineData("Change", 111035, 1, 0, 5)] // nobody comes after him
    [InlineData("Goodbye", 111001, 1, 0, 0)]
    public void The_server_does_nothing_that_the_game_does_not_offer(string action, int unit, int level, int link, int copies)
    {
        if (level > 0) Give(unit, level, link, copies);
        foreach (int item in (ReadOnlySpan<int>)[Items.MemoryStone, 710120, 710121, 710122]) test.SetItem(item, 1_000_000);
        string before = test.Everything();
        Assert.Equal(0, Ask(action, unit, level == 2 ? 1 : level).Int("rt_type"));
        Assert.Equal(before, test.Everything());
    }

    void Give(int unit, int level = 1, int link = 0, int copies = 0)
    {
        SavedRow row = test.Data.Find("p_unit", test.Client.Uid, unit) ?? new SavedRow(Tables.Of("p_unit")) { ["player_uid"] = test.Client.Uid, ["unit_id"] = unit };
        (row["enhance_lv"], row["link"], row["amount"]) = (level, link, copies);
        test.Data.Save(row);
    }

    Row Ask(string action, int unit, int level = 1) => test.Client.Play($"api/Unit/Unit{action}EX", ("unit_id", unit), ("cur_level", level), ("change_count", 1),
        ("amount", 1), ("reward_amount", "0"), ("cost", "0"), ("cost_exceed", "0"), ("cost1", "0"), ("cost2", "0"));
}
