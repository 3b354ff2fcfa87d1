using Model;

namespace Server;

/// <summary>Who answers a summon. The chances are those that the game shows.</summary>
static class Draws
{
    /// <summary>Draws so many companions, or pieces of the old theatre; the best comes last.</summary>
    public static List<int> Draw(Reference world, Random random, r_gacha offer, int count)
    {
        var draws = Enumerable.Range(0, count);
        if (offer.gacha_origin_id == Summons.Ancient) return [.. draws.Select(_ => Piece(world, random, offer)).Order()];
        int side = offer.gacha_origin_id == Summons.Attackers || Summons.IsByHorn(offer.gacha_origin_id) ? 1 : 2;
        return [.. draws.Select(_ => Companion(world, random, offer, side)).OrderBy(u => (u.rare_type, u.grade)).Select(u => u.unit_id)];
    }

    /// <summary>Whether the offer belongs to tickets that are used in the bag.</summary>
    public static bool IsForTickets(r_gacha offer) => Summons.IsByHorn(offer.gacha_origin_id) || Summons.IsByNameplate(offer.gacha_origin_id);

    static r_unit Companion(Reference world, Random random, r_gacha offer, int side)
    {
        int rarity = Pick(random, offer.rare_appear) + 1;
        int grade = Pick(random, [.. world.r_gacha_appear_list.Find(r => r.rare == rarity)!.rate]) + 1;
        return world.r_unit_list.Find(u => u.unit_class == side && u.rare_type == rarity && u.grade == grade)!;
    }

    static int Piece(Reference world, Random random, r_gacha offer)
    {
        int set = world.r_ancient_equip_set_list[Pick(random, offer.rare_appear)].ancient_equip_set_id;
        var pieces = world.r_ancient_equip_list.FindAll(p => p.ancient_equip_set_id == set);
        return pieces[random.Next(pieces.Count)].ancient_equip_id;
    }

    /// <summary>The place of one of these shares, each as often as it is large.</summary>
    static int Pick(Random random, ReadOnlySpan<float> shares)
    {
        double sum = 0;
        foreach (float share in shares) sum += share;
        double roll = random.NextDouble() * sum;
        int last = 0;
        for (int i = 0; i < shares.Length; i++)
        {
            if (shares[i] <= 0) continue;
            if (roll < shares[i]) return i;
            (roll, last) = (roll - shares[i], i);
        }
        return last;
    }
}
