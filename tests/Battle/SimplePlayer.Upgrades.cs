using System.Numerics;
using static Model.State;

namespace Tests;

// Elixir, essence and memory stones: each buys the level that brings most for its price.
public sealed partial class SimplePlayer
{
    /// <summary>What he looks for: how much he likes a bonus, and how many points of it feel like a beginning.</summary>
    static readonly Dictionary<OPTION, (double Liking, double Base)> Taste = new()
    {
        [OPTION.ATTACK_UP] = (1, 100), [OPTION.ADD_ATTACK_UP] = (1, 100), [OPTION.FINAL_ATTACK_UP] = (1, 100),
        [OPTION.CRITICAL_DAMAGE_UP] = (0.9, 250), [OPTION.FINAL_CRITICAL_DAMAGE_UP] = (0.9, 100), [OPTION.CRITICAL_UP] = (1, 60),
        [OPTION.BLOW_UP] = (1, 60), [OPTION.BLOW_DAMAGE_UP] = (0.5, 100), [OPTION.BLOW_DAMAGE_DOUBLE] = (0.5, 100),
        [OPTION.ADD_ATTACK] = (0.2, 100), [OPTION.ANIMARISE_CRITICAL_DAMAGE_UP] = (0.2, 250),
        [OPTION.BOSS_HP_REDUCE] = (1, 100), [OPTION.MONSTER_HP_REDUCE] = (0.3, 100), [OPTION.TAVIN_LEVEL_UP] = (0.5, 50),
        [OPTION.QUEST_REWARD_UP] = (0.5, 100), [OPTION.MONSTER_KILL_GOLD_UP] = (0.5, 100), [OPTION.GET_GOLD_10_MULTIPLY] = (0.3, 20),
        [OPTION.QUEST_TIME_DOWN] = (0.5, 50), [OPTION.QUEST_UPGRADE_COST_DOWN] = (0.2, 100), [OPTION.TAVIN_LEVEL_UP_COST_DOWN] = (0.1, 100),
        [OPTION.ELIXIR_GET_UP] = (0.5, 100), [OPTION.GET_ELIXIR_10_MULTIPLY] = (0.3, 20),
        [OPTION.ATTACK_SPEED_UP] = (0.2, 400), [OPTION.MOVE_SPEED_UP] = (0.2, 400),
    };

    /// <summary>A level that somebody sells.</summary>
    /// <param name="open">Shows the page that its button is on.</param>
    /// <param name="able">The button's picture while it can be pressed.</param>
    /// <param name="next">The price of the next level and what it brings; none when there is none.</param>
    sealed class Upgrade(Action open, Func<Node> button, string able, Func<(BigInteger Price, OPTION Option, BigInteger Gain)?> next)
    {
        public Action Open => open;
        public Func<Node> Button => button;
        public string Able => able;

        public BigInteger Price { get; private set; }

        /// <summary>How much he likes it; 0 when there is no next level.</summary>
        public double Worth { get; private set; }

        public void Look() => (Price, Worth) = next() is var (price, option, gain) ? (price, WorthOf(option, gain)) : (0, 0);
    }

    /// <summary>How much he likes that much more of a bonus.</summary>
    static double WorthOf(OPTION option, BigInteger gain)
    {
        (double liking, double first) = Taste.GetValueOrDefault(option, (0.01, 100));
        return liking * (double)gain / (first * Num.division + (double)Common.OptionValueSum(option));
    }

    /// <summary>What he has found a use for, also when more of it has come in meanwhile.</summary>
    public HashSet<int> Used { get; } = [];

    /// <summary>Spends all that he has of an item.</summary>
    void Improve(int item)
    {
        List<Upgrade> upgrades = For(item);
        Upgrade? shown = null;
        for (int taps = 0; taps < MostLevels; taps++)
        {
            BigInteger purse = Data.GetMarkItemAmount(item);
            if (upgrades.Where(u => u.Worth > 0 && u.Price <= purse).MaxBy(u => u.Worth / (double)u.Price) is not { } best) return;
            if (shown?.Open != best.Open) best.Open();
            shown = best;
            BigInteger price = best.Price;
            if (Tap(best.Button(), best.Able)) best.Look();
            if (Data.GetMarkItemAmount(item) < purse) Used.Add(item);
            if (best.Price == price && Data.GetMarkItemAmount(item) >= purse) upgrades.Remove(best); // somebody has other plans with him
        }
    }

    const int MostLevels = 1000;

    List<Upgrade> For(int item)
    {
        List<Upgrade> upgrades = [.. item switch { Items.Elixir => ForElixir(), Items.Essence => ForEssence(), _ => ForStones() }];
        foreach (Upgrade upgrade in upgrades) upgrade.Look();
        return upgrades;
    }
}
