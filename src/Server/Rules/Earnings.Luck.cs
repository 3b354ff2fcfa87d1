using System.Numerics;

namespace Server;

// What the game draws by itself. Luck evens out, so the server keeps how far ahead of it somebody is.
static partial class Earnings
{
    /// <summary>Nobody who plays honestly is ahead by more of the best in a thousand years.</summary>
    const int Streak = 12;

    /// <summary>Parts of one that are counted.</summary>
    const int Fine = 10_000;

    /// <summary>
    /// How much counts of what the game says it has drawn: twice what luck gives, and a few of the best besides. It is asked for all that could
    /// have come, also for what didn't: that makes up for luck.
    /// </summary>
    /// <param name="place">From where it was drawn, and which of the things there.</param>
    /// <param name="average">What luck gives of it in so many draws.</param>
    /// <param name="best">The most that one draw gives.</param>
    public static BigInteger CutLuck(Session s, string place, int thing, BigInteger drawn, double average, BigInteger best)
    {
        if (s.Server.TrustsGames) return drawn;
        var luck = s.FindOrNew("s_luck", place, thing);
        BigInteger before = luck.Big("ahead"), behind = before - (BigInteger)(2 * average * Fine), most = Streak * best * Fine;
        s.Server.Drawn?.Invoke($"{place} {thing}", (double)(behind + drawn * Fine) / (double)most);
        drawn = BigInteger.Clamp((most - behind) / Fine, 0, drawn);
        var ahead = BigInteger.Max(0, behind + drawn * Fine);
        if (ahead != before) s.Save(luck, ("ahead", ahead));
        return drawn;
    }
}
