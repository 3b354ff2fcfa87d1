namespace Game;

/// <summary>The dice for what a monster leaves behind. The tables say how often something drops, and each item's share of that.</summary>
static class MonsterDrop
{
    /// <summary>The rows of <c>r_drop_rate</c>: a monster fought before the player's eyes, or one beaten while he was away.</summary>
    public const int Seen = 1, Away = 2;

    /// <returns>None when nothing drops, which is most often.</returns>
    public static r_offline_reward? Roll(int way)
    {
        Random random = Host.Current.Random;
        float chance = Data.r_drop_rate_list.Find(r => r.drop_type == way)?.Drop_rate ?? 0;
        return random.Next(1, 1001) <= MathF.Round(chance * 10) ? Pick(random.Next(1, 10_001)) : null;
    }

    /// <param name="place">Ten thousand places are shared among the items, in the table's order.</param>
    /// <returns>None when the shares end before it.</returns>
    public static r_offline_reward? Pick(int place) =>
        Data.r_offline_reward_list.Find(r => (place -= (int)MathF.Round(r.Percentage * 100)) <= 0);
}
