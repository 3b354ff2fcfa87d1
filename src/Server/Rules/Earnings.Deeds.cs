using System.Numerics;
using Model;

namespace Server;

// What missions count. The game reports a deed when the server has answered it, maybe days later, so the server notes what it sees
// a player do, and takes that off again when it is reported.
static partial class Earnings
{
    /// <summary>The player has called so many companions, or dug out so many pieces.</summary>
    public static void SeeSummons(Session s, int family, int count) => See(s, MissionId.OfSummons(family), count);

    /// <summary>The player has got this much of an item.</summary>
    public static void SeeGain(Session s, int item, BigInteger amount) => See(s, MissionId.OfGains(item), amount);

    /// <summary>The player does something that these missions count.</summary>
    public static void See(Session s, ReadOnlySpan<int> missions, BigInteger count)
    {
        if (s.Server.TrustsGames || count.Sign <= 0) return;
        foreach (int mission in missions)
        {
            var deeds = s.FindOrNew("s_deed", mission);
            s.Save(deeds, ("uncounted", deeds.Big("uncounted") + count));
        }
    }

    /// <summary>How many reported deeds count.</summary>
    public static BigInteger CutDeeds(Session s, int mission, BigInteger reported)
    {
        // Only the game knows these. They ask for one visit, and for what a few minutes of fights bring.
        if (s.Server.TrustsGames || mission is MissionId.CommunityVisit or MissionId.GuildKills) return reported;
        var deeds = s.FindOrNew("s_deed", mission);
        var seen = BigInteger.Min(reported, deeds.Big("uncounted"));
        if (seen.Sign > 0) s.Save(deeds, ("uncounted", deeds.Big("uncounted") - seen));
        return seen == reported ? seen : seen + CutUnseen(s, mission, reported - seen);
    }

    // Gold and elixir come from fights too.
    static BigInteger CutUnseen(Session s, int mission, BigInteger reported)
    {
        if (mission == MissionId.GoldGained) return Cut(s, mission, reported, pace => pace.Gold, Away);
        if (mission == MissionId.ElixirGained) return Cut(s, mission, reported, pace => pace.Elixir, Away);
        s.Server.Achieved?.Invoke(mission, double.PositiveInfinity);
        return 0;
    }
}
