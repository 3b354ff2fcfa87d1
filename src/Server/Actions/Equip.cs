/*
 * Sells the hero's equipment, its levels and its remodelings, and tells MemoryStore of each bonus
 * that rises with them. The selling actions look up rule and row, check them, take the payment and
 * only then save. The rare column ties LimitBreak to RaiseEffect: it selects the next break, and
 * that break goes into the highest level a slot may reach. CollectStones pays out what MemoryStore
 * has gathered, then empties it.
 */
using System.Numerics;
using Model;
using static Model.State;

namespace Server;

/// <summary>The hero's equipment: bought for dia, raised with essence in between limit breaks, and remodeled.</summary>
static class EquipActions
{
    public static Reply Buy(Session s, Row keys)
    {
        int id = keys.Int("equip_id");
        // Pay stands last, so a piece that is unknown or already owned costs nothing.
        if (Piece(s, id) is not { } piece || s.Find("p_equip", id) != null || !s.Pay(piece.item_id, piece.item_amount, keys.Big("cost"))) return Reply.Refused();
        Give(s, piece);
        return Reply.Ok();
    }

    /// <summary>Adds a piece that the player doesn't have yet.</summary>
    public static void Give(Session s, r_equip piece)
    {
        var owned = s.New("p_equip", piece.equip_id);
        for (int slot = 0; slot < piece.equip_effect.Length; slot++)
        {
            // Slots count from 0 in the rule but from 1 in the columns: slot 0 is saved as
            // equip_effect1 and equip_effect1_level.
            owned[$"equip_effect{slot + 1}"] = (int)piece.equip_effect[slot];
            owned[$"equip_effect{slot + 1}_level"] = 1;
            MemoryStore.Raise(s, piece.equip_effect[slot], EquipRule.Bonus(s.World.r_equip_skill_list, piece, slot, 1));
        }
        s.Save(owned, ("rare", EquipRule.FirstRare));
        // CollectStones asks for this piece, so the store is emptied when it is acquired, just as
        // after each collection.
        if (piece.equip_id == Ids.NotebookOfTwenty) MemoryStore.Empty(s);
    }

    /// <summary>Lets the slots of a piece rise further, once the effect that counts has come as far as it could.</summary>
    public static Reply LimitBreak(Session s, Row keys)
    {
        int id = keys.Int("equip_id");
        // NextBreak goes by the piece's present rare; when it finds no further break, the request
        // is refused.
        if (Piece(s, id) is not { } piece || s.Find("p_equip", id) is not { } owned || NextBreak(s, owned) is not { } next) return Reply.Refused();
        int slot = Array.IndexOf(piece.equip_effect, next.equip_limitbreak_need_effect) + 1;
        if (owned.Int($"equip_effect{slot}_level") < next.limitbreak_effect_level || !s.Pay(next.cost_num, next.cost, keys.Big("cost"))) return Reply.Refused();
        s.Save(owned, ("rare", owned.Int("rare") + 1));
        return Reply.Ok();
    }

    /// <summary>Sells the next level of an effect.</summary>
    public static Reply RaiseEffect(Session s, Row keys)
    {
        int id = keys.Int("equip_id");
        var effect = (OPTION)keys.Int("effect_id");
        // IndexOf gives -1 for an effect the piece doesn't have, which is refused here before slot
        // serves as an index.
        if (Piece(s, id) is not { } piece || s.Find("p_equip", id) is not { } owned || Array.IndexOf(piece.equip_effect, effect) is var slot && slot < 0) return Reply.Refused();
        string column = $"equip_effect{slot + 1}_level";
        int level = owned.Int(column);
        // The game must name the level that is saved. Once a raise from 5 to 6 has succeeded, the
        // same request still says 5 and is refused instead of being paid twice.
        if (level != keys.Int("cur_level") || level >= EquipRule.HighestLevel(piece, slot, NextBreak(s, owned))) return Reply.Refused();
        if (!s.Pay(piece.cost_num[slot], piece.CostAt(slot, level), keys.Big("cost"))) return Reply.Refused();
        s.Save(owned, (column, level + 1));
        // Only the difference is added, since the bonus up to the old level was handed over when
        // that level was reached.
        MemoryStore.Raise(s, effect, Bonus(level + 1) - Bonus(level));
        return Reply.Ok();

        BigInteger Bonus(int at) => EquipRule.Bonus(s.World.r_equip_skill_list, piece, slot, at);
    }

    public static Reply BuyRemodeling(Session s, Row keys)
    {
        int id = keys.Int("equip_remodeling_id");
        if (Remodeling(s, id) is not { } remodeling || s.Find("p_equip", remodeling.equip_id) == null || s.Find("p_equip_remodeling", id) != null) return Reply.Refused();
        if (!s.Pay(remodeling.item_id, remodeling.item_amount, keys.Big("cost"))) return Reply.Refused();
        s.Save(s.New("p_equip_remodeling", id), ("equip_remodeling_level", 1));
        // Remodeling bonuses are multiplied by Num.division before they go to MemoryStore, here
        // and in RaiseRemodeling; those of the pieces' own effects are passed on as EquipRule
        // gives them.
        MemoryStore.Raise(s, remodeling.equip_remodeling_effect, EquipRule.Bonus(remodeling, 1) * Num.division);
        return Reply.Ok();
    }

    /// <summary>Sells the next level of a remodeling.</summary>
    public static Reply RaiseRemodeling(Session s, Row keys)
    {
        int id = keys.Int("equip_remodeling_id");
        if (Remodeling(s, id) is not { } remodeling || s.Find("p_equip_remodeling", id) is not { } owned) return Reply.Refused();
        int level = owned.Int("equip_remodeling_level");
        if (level != keys.Int("cur_level") || level >= remodeling.max_level) return Reply.Refused();
        if (!s.Pay(remodeling.cost_num, remodeling.CostAt(level), keys.Big("cost"))) return Reply.Refused();
        s.Save(owned, ("equip_remodeling_level", level + 1));
        // One level adds one step of growth, whatever the level. The cast comes first so that the
        // product can't overflow an int.
        MemoryStore.Raise(s, remodeling.equip_remodeling_effect, (BigInteger)remodeling.equip_remodeling_effect_glowth * Num.division);
        return Reply.Ok();
    }

    /// <summary>Hands out the memory stones that have gathered since the last time.</summary>
    public static Reply CollectStones(Session s, Row keys)
    {
        if (s.Find("p_equip", Ids.NotebookOfTwenty) == null) return Reply.Refused();
        // The smaller number counts: a claim of 500 with 300 gathered pays 300. Gathered has to be
        // read before Empty is called below.
        var stones = BigInteger.Min(s.Gained(Items.MemoryStone, keys.Big("cost")), MemoryStore.Gathered(s));
        if (stones.Sign <= 0) return Reply.Refused();
        s.Gain(Items.MemoryStone, stones);
        MemoryStore.Empty(s);
        return Reply.Ok();
    }

    static r_equip? Piece(Session s, int id) => s.World.r_equip_list.Find(e => e.equip_id == id);

    static r_equip_remodeling? Remodeling(Session s, int id) => s.World.r_equip_remodeling_list.Find(r => r.equip_remodeling_id == id);

    static r_equip_limitbreak? NextBreak(Session s, SavedRow owned) => EquipRule.NextBreak(s.World.r_equip_limitbreak_list, owned.Int("equip_id"), owned.Int("rare"));
}
