/*
 * Sells golem fights for tickets and pays for what was beaten in them. Join takes a ticket and
 * opens a fight; Result closes it, cuts the reported counts to what Earnings allows, pays them and
 * raises the player's bests. Sweep pays those bests once more for each ticket, without opening a
 * fight, and so needs the p_dungeon row that Result has saved.
 */
using System.Numerics;
using Model;

namespace Server;

/// <summary>Visits to the golems. A ticket opens a fight; the player's best one can be repeated without fighting.</summary>
static class DungeonActions
{
    const string Kind = "r_dungeon";

    /// <summary>Takes a ticket. The answer's code is the number of the fight.</summary>
    public static Reply Join(Session s, Row keys)
    {
        if (Find(s, keys) is not { } quarry || s.Get("p_info").Int("last_chapter_id") < quarry.need_chapter_id) return Reply.Refused();
        if (!s.Pay(Items.GolemTicket, 1, 0)) return Reply.Refused();
        Earnings.SeeVisit(s, quarry);
        return Reply.Ok(Fights.Open(s, Kind, quarry.dungeon_id));
    }

    /// <summary>Pays a fight and keeps the player's best counts.</summary>
    public static Reply Result(Session s, Row keys)
    {
        int golems = keys.Int("golem_kill"), crystals = keys.Int("cristalgolem_kill");
        if (Find(s, keys) is not { } quarry || !Fights.Close(s, Kind, quarry.dungeon_id, keys.Int("dungeon_battle_uid"))) return Reply.Refused();
        if (golems < 0 || crystals < 0) return Reply.Refused();
        // Added as longs, because two large ints from the game could overflow an int.
        long most = Earnings.CutGolems(s, quarry, (long)golems + crystals);
        double chance = (quarry.boss_appear_probability + Num.OptionValueConversionFloat(s.Option(State.OPTION.CRISTALGOLEM_APPEAR_UP))) / 100;
        crystals = (int)Earnings.CutLuck(s, "golem", quarry.dungeon_id, Math.Min(crystals, most), most * chance, 1);
        // Crystal golems are settled first and ordinary ones get the rest: with most at 50, a
        // report of 45 and 10 becomes 40 and 10, if the luck cut leaves all 10.
        golems = (int)Math.Min(golems, most - crystals);
        Pay(s, quarry, golems, crystals, 1);
        var best = s.FindOrNew("p_dungeon", quarry.dungeon_id);
        // Each best is kept by itself, so the two may come from different fights.
        s.Save(best, ("max_monster_kill", Math.Max(golems, best.Int("max_monster_kill"))), ("max_boss_kill", Math.Max(crystals, best.Int("max_boss_kill"))));
        return Reply.Ok();
    }

    /// <summary>Takes tickets and pays for each what the best counts are worth.</summary>
    public static Reply Sweep(Session s, Row keys)
    {
        int runs = keys.Int("count");
        if (runs is not (1 or 10) || Find(s, keys) is not { } quarry || s.Find("p_dungeon", quarry.dungeon_id) is not { } best) return Reply.Refused();
        int golems = best.Int("max_monster_kill"), crystals = best.Int("max_boss_kill");
        if (golems + crystals == 0 || !s.Pay(Items.GolemTicket, runs, 0)) return Reply.Refused();
        Pay(s, quarry, golems, crystals, runs);
        Earnings.See(s, [MissionId.GolemVisits], runs);
        Earnings.See(s, [MissionId.GolemKills], runs * ((BigInteger)golems + crystals));
        return Reply.Ok();
    }

    static void Pay(Session s, r_dungeon quarry, int golems, int crystals, int runs)
    {
        // Zip pairs gifts and amounts by position, so both must keep the same order; what one has
        // beyond the other is dropped silently.
        foreach (var (item, amount) in FightPay.GolemGifts.Zip(FightPay.Of(quarry, golems, crystals, s.Option))) s.Gain(item, amount * runs);
    }

    static r_dungeon? Find(Session s, Row keys) => s.World.r_dungeon_list.Find(d => d.dungeon_id == keys.Int("dungeon_id"));
}
