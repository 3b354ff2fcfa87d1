/*
 * Sends equipment requests straight to a test's server, without a game around them, and checks
 * what it grants and what it refuses. xUnit builds the class anew for each case, so every one
 * starts with its own PlayTest and the same purse. The first test moves test.Now by hand to fill
 * the memory stone store; the second compares snapshots taken before and after a request that must
 * fail.
 */
namespace Tests;

/// <summary>What the server sells of equipment, and the memory stones that it keeps.</summary>
public sealed class EquipServerTests : IDisposable
{
    readonly PlayTest test = PlayTest.Start();

    public EquipServerTests()
    {
        test.SetItem(Items.Dia, 5_000);
        test.SetItem(Items.Essence, 5_000);
        test.SetItem(Items.MemoryStone, 0);
    }

    public void Dispose() => test.Dispose();

    Row Ask(string action, string keys) => test.Client.Play($"api/Equip/{action}EX", [("cost", "0"), .. keys.Split(' ').Select(key => key.Split('=')).Select(key => (key[0], (object?)key[1]))]);

    /// <summary>
    /// Sends the balance that the player claims to reach, but returns how far it really rose, so
    /// claim and gain may differ.
    /// </summary>
    int Collect(int claimed)
    {
        int before = (int)test.Client.Balance(Items.MemoryStone);
        Ask("GetMemoryStone", $"cost={before + claimed}");
        return (int)test.Client.Balance(Items.MemoryStone) - before;
    }

    [Fact]
    public void Stones_gather_until_the_store_is_full_and_are_handed_out_once()
    {
        Assert.Equal(0, Collect(10));
        Ask("BuyEquip", $"equip_id={Ids.NotebookOfTwenty}");
        test.Now += TimeSpan.FromHours(1);
        // 3,600 seconds make 39.6 stones, and only whole ones are paid, however many are claimed.
        // The clock then stands still, so the next call must bring nothing.
        Assert.Equal(39, Collect(1000)); // 0.011 a second
        Assert.Equal(0, Collect(1000));
        test.Now += TimeSpan.FromDays(2);

        // A store that grows stays as full as it was.
        Ask("BuyEquipRemodeling", "equip_remodeling_id=761303");
        // 11,520 seconds make 126.72 stones; two days without a limit would have made 1,900.
        Assert.Equal(126, Collect(1000)); // three hours, two minutes and ten more
        Assert.Equal(test.Now.AddSeconds(10800 + 120 + 600), test.Data.Find("p_equip_memorystone", test.Client.Uid)!.Date("max_time"));
    }

    [Theory]
    [InlineData("BuyEquip", "equip_id=1")]
    [InlineData("BuyEquip", "equip_id=751101")] // has it
    [InlineData("EquipLimitBreak", "equip_id=751101")] // too early
    [InlineData("EquipEffectLevelUp", "equip_id=751101 effect_id=271016 cur_level=2")] // isn't there yet
    [InlineData("EquipEffectLevelUp", "equip_id=751101 effect_id=271009 cur_level=1")] // another piece's
    [InlineData("EquipEffectLevelUp", "equip_id=751101 effect_id=271037 cur_level=20")] // a limit break comes first
    [InlineData("EquipEffectLevelUp", "equip_id=752101 effect_id=271009 cur_level=1")]
    [InlineData("BuyEquipRemodeling", "equip_remodeling_id=761201")] // the piece is missing
    [InlineData("EquipRemodelingLevelUp", "equip_remodeling_id=761101 cur_level=1")]
    public void What_can_not_be_had_changes_nothing(string action, string keys)
    {
        Ask("BuyEquip", "equip_id=751101");
        var piece = test.Data.Find("p_equip", test.Client.Uid, 751101)!;
        // Puts the piece at the level that the request names, so that a wrong cur_level can't be
        // why it is refused.
        if (keys.EndsWith("cur_level=20", StringComparison.Ordinal)) piece["equip_effect1_level"] = 20;
        test.Data.Save(piece);
        // Comes before the snapshot, so that nothing this call changes is blamed on the request.
        test.Client.State();
        string before = test.Everything();
        Assert.NotEqual(1, Ask(action, keys).Int("rt_type"));
        Assert.Equal(before, test.Everything());
    }
}
