/*
 * Decides what dia is spent on besides summons, and buys it. NextWish weighs the three running
 * totals against each other and picks a relic, another wish or nothing; BuyWishes buys that while
 * the dia suffices and adds what was really paid to the totals, which moves the next choice.
 * LookAround calls BuyWishes after each successful summon. OtherWishes offers only what he lacks
 * and may buy now, each with a rank where lower comes first.
 */
namespace Tests;

// What is bought once, for dia. A little more than half of them goes there, the rest into summons.
public sealed partial class SimplePlayer
{
    enum Wish { Relic, Equipment, LimitBreak, Remodeling, Costume, Buff, Way, Builder }

    const double ForWishes = 0.6, Advance = 300;

    /// <summary>The hero's endless helpers in the order of their use: gold, strength, legs.</summary>
    static readonly int[] EndlessBuffs = [7814003, 7814001, 7814002];

    /// <summary>Dia that went into relics, into other wishes, and into summons.</summary>
    double onRelics, onOthers, summoned;

    /// <summary>The next thing that he would like to have, for which he also saves; none when it is the turn of summons.</summary>
    (Wish Kind, int Id, int Price)? NextWish
    {
        get
        {
            bool isFirst = Wants(State.TUTORIAL.TREASURE_GET);
            // With nothing summoned yet, wishes stop above 750 dia, as 0.6 * 750 + 300 = 750;
            // after 500 dia in summons the limit is 1500. A goal that asks for a summon stops them
            // at once, and one that asks for a relic lifts the limit.
            if (Wants(State.TUTORIAL.ATTACK_ANIMA_SUMMON) || !isFirst && onRelics + onOthers > ForWishes * (onRelics + onOthers + summoned) + Advance) return null;
            (Wish, int, int Price) relic = (Wish.Relic, 0, r_treasure.Price);
            bool hasAll = Data.p_treasure_list.Count == Data.r_treasure_list.Count;
            // Relics may be ahead of the other wishes by one relic's price at most before the
            // others get their turn.
            if (!hasAll && (isFirst || onRelics <= onOthers + r_treasure.Price)) return relic;
            // Nobody saves for what costs more than all that he has had so far.
            (Wish, int, int Price, double Rank)[] wishes = [.. OtherWishes().Where(wish => wish.Price <= Advance + onRelics + onOthers + summoned)];
            // The length is checked first because MinBy throws on an empty array of tuples. With
            // no other wish within reach, a relic is taken out of turn, unless he has them all.
            return wishes.Length > 0 ? wishes.MinBy(wish => wish.Rank) is var (kind, id, price, _) ? (kind, id, price) : null : hasAll ? null : relic;
        }
    }

    /// <summary>Cheap joys come first; what helps all the time may cost more.</summary>
    static IEnumerable<(Wish Kind, int Id, int Price, double Rank)> OtherWishes()
    {
        foreach (r_equip piece in Data.r_equip_list)
        {
            // Half the price as rank puts lasting things forward: a piece for 400 ranks 200 and
            // comes before a limit break for 250. A break is offered only when the effect that it
            // needs has reached the required level.
            if (EquipCtr.Owned(piece.equip_id) is not { } owned) yield return (Wish.Equipment, piece.equip_id, piece.item_amount, piece.item_amount * 0.5);
            else if (EquipRule.NextBreak(Data.r_equip_limitbreak_list, piece.equip_id, owned.rare) is { } next
                && owned.equip_effect_level[Array.IndexOf(owned.equip_effect, next.equip_limitbreak_need_effect)] >= next.limitbreak_effect_level)
                yield return (Wish.LimitBreak, piece.equip_id, next.cost, next.cost);
        }
        // A remodeling needs its piece of equipment first.
        foreach (r_equip_remodeling remodeling in Data.r_equip_remodeling_list)
            if (EquipCtr.Owned(remodeling.equip_id) != null && !Data.p_equip_remodeling_list.Exists(owned => owned.equip_remodeling_id == remodeling.equip_remodeling_id))
                yield return (Wish.Remodeling, remodeling.equip_remodeling_id, remodeling.item_amount, remodeling.item_amount);
        foreach (r_costume costume in Data.r_costume_list)
            if (costume.costume_type == 0 && costume.gender == Data.p_account.gender && !Data.p_costume_list.ContainsKey(costume.costume_id))
                yield return (Wish.Costume, costume.costume_id, costume.costume_amount, costume.costume_amount * 0.5);
        // Buffs rank 255, 355 and 455 in the order of EndlessBuffs, whatever they cost. A costume
        // for 500, ranked 250, still comes before the first of them.
        foreach ((int i, int buff) in EndlessBuffs.Index())
            if (new Offer(Data.r_shop_list.Single(shop => shop.shop_id == buff)) is { IsSoldOut: false, IsOwned: false } offer)
                yield return (Wish.Buff, buff, offer.Shop.price_amount, 255 + 100 * i);
        if (Data.p_account.Player_Level >= ExploreRule.MoreLevel)
            foreach (p_explore way in Data.p_explore_list)
                if (way.islock == 1) yield return (Wish.Way, way.explore_type, ExploreRule.WayPrice, ExploreRule.WayPrice);
        foreach (r_builder builder in Data.r_builder_list)
            if (Data.p_account.Player_Level >= builder.open_lv && !Data.p_builder_list.Exists(owned => owned.builder_id == builder.builder_id))
                yield return (Wish.Builder, builder.builder_id, builder.buy_cost_count, builder.buy_cost_count);
    }

    /// <summary>Buys what he wishes for, as long as he can.</summary>
    void BuyWishes()
    {
        // The wish is chosen anew after each purchase, since the totals have changed. If the dia
        // falls short he stops and saves, rather than taking something cheaper.
        while (NextWish is { } wish && Data.GetMarkItemAmount(Items.Dia) is var dia && dia >= wish.Price)
        {
            Buy(wish.Kind, wish.Id);
            double paid = (double)(dia - Data.GetMarkItemAmount(Items.Dia));
            // Buy does not report whether it worked; the dia tells. Without this return, a
            // purchase that fails would be tried again without end.
            if (paid <= 0) return;
            if (wish.Kind == Wish.Relic) onRelics += paid;
            else onOthers += paid;
            Bought();
        }
    }

    /// <summary>
    /// Opens the page that sells the wish and presses its button. What id means depends on the
    /// kind: a piece, a remodeling, a costume or a shop offer.
    /// </summary>
    void Buy(Wish kind, int id)
    {
        switch (kind)
        {
            case Wish.Relic:
                Relics();
                Press(Ui.Child("Relics/Jewel/Top/Find/BuyButton"), 2.7);
                Close();
                break;
            // Both are bought with the same button on the piece's page.
            case Wish.Equipment or Wish.LimitBreak:
                Press(Piece(id).Child("Skill/LimitBreak/UpButton"));
                break;
            case Wish.Remodeling:
                // The id is the remodeling's, so its piece is looked up first. The row is sought
                // only after the fix page has been opened.
                r_equip_remodeling remodeling = Data.r_equip_remodeling_list.Single(r => r.equip_remodeling_id == id);
                Press(Piece(remodeling.equip_id).Child("Top/ButtonFix"), 0.05);
                Press(Row(remodeling).Child("BuyButton"));
                break;
            case Wish.Costume:
                Press(Costumes().Single(row => row.Costume.costume_id == id).Child("ButtonBuy"));
                break;
            case Wish.Buff:
                Ui.ShopOpen(1);
                Take(Ui.Child("Shop").All<PF_Shop_Item_List_Ctr>().Single(row => row.Node.IsShown && row.Node.Name == $"{id}").Node);
                break;
            case Wish.Way:
                // Takes the first way whose buy button is shown; id plays no part here, nor for
                // builders.
                Press(Ways().Select(way => way.Child("Lock/ButtonBuy")).First(button => button.IsShown));
                Close();
                break;
            case Wish.Builder:
                Press(Builders().First(builder => builder.Child("ButtonBuy").IsShown).Child("ButtonBuy"));
                // The first press only brings up the builder's popup; the purchase itself is made
                // there.
                Press(Ui.Child("TavinInfo/HideOut/Popup").All<BuilderBuyPopupCtr>().Single().Child("ButtonBuy"), 0.3);
                Close();
                break;
        }
    }
}
