using Model;

namespace Server;

/// <summary>The hero's costumes: bought for dia, raised with elixir.</summary>
static class CostumeActions
{
    const int MostLevels = 100;

    /// <summary>Sells a costume in the cut of the hero's gender. Who owns it already has lost the answer and pays nothing.</summary>
    public static Reply Buy(Session s, Row keys)
    {
        int id = keys.Int("costume_id");
        if (s.World.r_costume_list.Find(c => c.costume_id == id) is not { } costume) return Reply.Refused();
        var owned = s.Find("p_costume", id);
        if (owned == null && (!costume.IsForSale || costume.gender != s.Get("p_account").Int("gender"))) return Reply.Refused();
        if (!s.Pay(costume.item_id, owned == null ? costume.costume_amount : 0, keys.Big("cost"))) return Reply.Refused();
        if (owned != null) s.Save(owned);
        else s.Save(s.New("p_costume", id), ("costume_level", 1));
        return Reply.Ok();
    }

    /// <summary>Gives a costume in both cuts, so that it outlasts a change of gender. False when the player has them.</summary>
    public static bool Give(Session s, int family)
    {
        var missing = s.World.r_costume_list.FindAll(c => c.origin_id == family && s.Find("p_costume", c.costume_id) == null);
        foreach (var cut in missing) s.Save(s.New("p_costume", cut.costume_id), ("costume_level", 1));
        return missing.Count > 0;
    }

    /// <summary>Both cuts of a costume go together: who owns one has the other too, at the same level. He wears the one of his hero's gender.</summary>
    public static void Match(Session s)
    {
        int gender = s.Get("p_account").Int("gender");
        foreach (var family in s.World.r_costume_list.GroupBy(c => c.origin_id))
        {
            var cuts = family.Select(c => s.FindOrNew("p_costume", c.costume_id)).ToList();
            int level = cuts.Max(cut => cut.Int("costume_level"));
            foreach (var cut in cuts.Where(cut => cut.Int("costume_level") < level)) s.Save(cut, ("costume_level", level));
            if (cuts.Exists(cut => cut.Int("wear") == 1)) PutOn(s, family.Single(c => c.gender == gender).costume_id);
        }
    }

    public static Reply Wear(Session s, Row keys) => PutOn(s, keys.Int("costume_id")) ? Reply.Ok() : Reply.Refused();

    /// <summary>Puts on an owned costume and takes off the one worn before.</summary>
    public static bool PutOn(Session s, int id)
    {
        if (s.Find("p_costume", id) is not { } chosen) return false;
        foreach (var other in s.Rows("p_costume").Where(c => c.Int("wear") == 1 && !c.IsSame(chosen))) s.Save(other, ("wear", 0));
        s.Save(chosen, ("wear", 1));
        return true;
    }

    /// <summary>Raises a costume's level, for elixir or for one high elixir a level. What a lost answer has sold isn't paid again.</summary>
    public static Reply Enhance(Session s, Row keys)
    {
        int id = keys.Int("costume_id"), before = keys.Int("cur_level"), levels = keys.Int("levelUp"), item = keys.Int("cost_id");
        if (s.World.r_costume_list.Find(c => c.costume_id == id) is not { } rule || s.Find("p_costume", id) is not { } costume) return Reply.Refused();
        int now = costume.Int("costume_level"), then = Math.Max(now, before + levels);
        if (levels is < 1 or > MostLevels || before < 1 || before > now || then > r_costume.HighestLevel) return Reply.Refused();
        if (item is not (Items.Elixir or Items.HighElixir)) return Reply.Refused();
        var price = item == Items.HighElixir ? then - now : Num.SumPrices(rule.CostAt(now), rule.costume_cost_glowth, 0, then - now);
        if (!s.Pay(item, price, keys.Big("cost"))) return Reply.Refused();
        s.Save(costume, ("costume_level", then));
        return Reply.Ok();
    }
}
