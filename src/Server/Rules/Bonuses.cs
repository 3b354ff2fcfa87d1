/*
 * Brings the stored sum of each option in line with what the player owns now. Refill gathers
 * single bonuses from all sources as pairs of option and value, groups them by option, and saves
 * the sums that differ from the stored ones. It counts from nothing each time, so running it twice
 * adds nothing twice.
 */
using System.Numerics;
using Model;

namespace Server;

/// <summary>The sums of a player's bonuses in p_option, by which he is paid and others meet him.</summary>
static class Bonuses
{
    /// <summary>Works them out from what he owns.</summary>
    public static void Refill(Session s)
    {
        var world = s.World;
        int gender = s.Get("p_account").Int("gender");
        var costumes = s.Records(row => new p_costume(row));
        var tools = s.Records(row => new p_ancient_equip(row, world.r_ancient_equip_list));
        IEnumerable<(State.OPTION Option, BigInteger Value)> all =
        [
            .. BonusRule.OfCompanions(world, s.Records(row => new p_unit(row))),
            .. BonusRule.OfRelics(world, s.Records(row => new p_treasure(row))),
            .. BonusRule.OfSkills(world, s.Records(row => new p_tavin_skill(row))),
            .. BonusRule.OfCostumes(world, gender, costumes),
            .. BonusRule.OfFrames(world, gender, costumes),
            .. BonusRule.OfEquipment(world, s.Records(row => new p_equip(row))),
            .. BonusRule.OfRemodelings(world, s.Records(row => new p_equip_remodeling(row))),
            .. BonusRule.OfBuildings(s.Records(row => new p_build_effect_value(row))),
            .. BonusRule.OfTreasures(world, Guild.Of(s, s.Uid)?.Treasures ?? []),
            .. AncientRule.OfSets(world, tools),
            .. AncientRule.OfPower(world, tools),
        ];
        // A lookup, unlike a dictionary, gives an empty sequence for an option without bonuses.
        var sums = all.ToLookup(bonus => bonus.Option, bonus => bonus.Value);
        // Goes through the world's options, not the bonuses found, so that an option whose last
        // bonus is gone falls back to zero.
        foreach (var option in world.r_option_list)
        {
            var sum = sums[option.option_id].Aggregate(BigInteger.Zero, BigInteger.Add);
            // Bonuses of 5 and 7 make 12; where 12 is stored already, no row is written.
            if (sum != s.Option(option.option_id)) s.Save(s.New("p_option", (int)option.option_id), ("value", sum));
        }
    }
}
