using System.Numerics;
using Model;

namespace Server;

/// <summary>Who stands where in the arena: in each of three tiers the places from 1 on, without a gap. The third tier is the highest.</summary>
static class ArenaPlaces
{
    /// <summary>The place of the player who asks. Who comes for the first time takes the last one of the lowest tier.</summary>
    public static SavedRow Mine(Session s)
    {
        Neighbours.Gather(s);
        return s.Data.Find("p_arena_ranking", s.Uid) ?? Take(s, s.Uid, tier: 1, Count(s, 1) + 1);
    }

    /// <summary>Everybody whom somebody at this place can challenge, and himself.</summary>
    public static List<SavedRow> Around(Session s, SavedRow mine) => s.Data.Between("p_arena_ranking", "ranking",
        mine.Int("ranking") - ArenaRule.Above, mine.Int("ranking") + ArenaRule.Below, ("tier", mine.Int("tier")));

    /// <summary>The best of all tiers.</summary>
    public static IEnumerable<SavedRow> Top(Session s)
    {
        Neighbours.Gather(s);
        return Enumerable.Range(1, ArenaRule.Tiers).SelectMany(tier => s.Data.Between("p_arena_ranking", "ranking", 1, ArenaRule.Shown, ("tier", tier)));
    }

    /// <summary>How many there are in a tier.</summary>
    public static int Count(Session s, int tier) => s.Data.Count("p_arena_ranking", ("tier", tier));

    /// <summary>Neighbours take places among the others by their strength, the strongest first. No player falls behind one whom he had passed.</summary>
    public static void Join(Session s, List<int> neighbours)
    {
        var order = new List<int>();
        var coming = new Queue<int>(neighbours);
        foreach (var known in Enumerable.Range(1, ArenaRule.Tiers).Reverse().SelectMany(tier => s.Data.Between("p_arena_ranking", "ranking", 1, int.MaxValue, ("tier", tier))))
        {
            int player = known.Int("player_uid");
            if (NeighbourGuilds.IsNeighbour(s, player))
                while (coming.TryPeek(out int next) && Power(next) > Power(player)) order.Add(coming.Dequeue());
            order.Add(player);
        }
        order.AddRange(coming);
        int each = (order.Count + ArenaRule.Tiers - 1) / ArenaRule.Tiers;
        for (int i = 0; i < order.Count; i++) Take(s, order[i], ArenaRule.Tiers - i / each, i % each + 1);

        BigInteger Power(int uid) => s.Data.Find("p_account", uid)!.Big("attack_power");
    }

    /// <summary>A player has gone for good; those behind him close up.</summary>
    public static void Leave(Session s, int player)
    {
        if (s.Data.Find("p_arena_ranking", player) is not { } left) return;
        s.Data.Delete("p_arena_ranking", ("player_uid", player));
        foreach (var behind in s.Data.Between("p_arena_ranking", "ranking", left.Int("ranking") + 1, int.MaxValue, ("tier", left.Int("tier"))))
            Take(s, behind.Int("player_uid"), left.Int("tier"), behind.Int("ranking") - 1);
    }

    /// <summary>Two players change places.</summary>
    public static void Swap(Session s, SavedRow one, SavedRow other)
    {
        foreach (string column in (ReadOnlySpan<string>)["tier", "ranking"]) (one[column], other[column]) = (other[column], one[column]);
        s.Data.Save(one);
        s.Data.Save(other);
    }

    /// <summary>At a season's end the best of a tier rise, and as many at the foot of the tier above make room for them.</summary>
    public static void Move(Session s)
    {
        for (int tier = ArenaRule.Tiers; tier > 1; tier--)
        {
            int above = Count(s, tier), moving = Math.Min(ArenaRule.Rising, Math.Min(above, Count(s, tier - 1)) / 2);
            var falling = s.Data.Between("p_arena_ranking", "ranking", above - moving + 1, above, ("tier", tier));
            foreach (var (falls, rises) in falling.Zip(s.Data.Between("p_arena_ranking", "ranking", 1, moving, ("tier", tier - 1)))) Swap(s, falls, rises);
        }
    }

    static SavedRow Take(Session s, int player, int tier, int ranking)
    {
        var row = new SavedRow(Tables.Of("p_arena_ranking")) { ["player_uid"] = player, ["tier"] = tier, ["ranking"] = ranking };
        s.Data.Save(row);
        return row;
    }
}
