/*
 * Sells levels of one tool at a time. Init binds the piece and the player's own row of it, and
 * SetCurCostValue turns the chosen 1 or 10 into one offer for each button. The offers stay in
 * fields, which the drawing and the two click handlers read, so they have to be worked out again
 * whenever level, copies or purse change. Both handlers end in Raise, which asks the server and
 * redraws the popup in the reply.
 */
using System.Numerics;

namespace Game;

/// <summary>Raises a tool of the old theatre. Each level takes copies of it, and elixir or one high elixir.</summary>
public sealed partial class AncientEquipLevelupCtr : ScreenPopup, IRenewed
{
    readonly LevelPrices prices = new();

    r_ancient_equip r_ancient_equip = null!;
    p_ancient_equip p_ancient_equip = null!;

    /// <summary>The levels that the player would like to buy at once, those that the copies allow, and those that the two buttons offer.</summary>
    int nextLevelUp = 1, count, levelUp, highLevelUp;

    BigInteger cost_elixir;
    bool isLevelUpAble, isPremiumLevelUpAble;

    bool IsMax => p_ancient_equip.Enhance_Lv >= r_ancient_equip.Upgrade_Max;
    /// <summary>
    /// False only when the copies don't reach for a single level, because count is otherwise cut
    /// down to what they allow.
    /// </summary>
    bool HasCopies => p_ancient_equip.amount >= r_ancient_equip.Upgrade_Count * count;
    BigInteger Elixir => Data.GetMarkItemAmount(r_ancient_equip.Cost_Num_1);
    BigInteger HighElixir => Data.GetMarkItemAmount(r_ancient_equip.Cost_Num_2);

    protected override void OnCreated()
    {
        FindWidgets();
        OnClick("OneButton", ClickTap);
        OnClick("TenButton", ClickTap);
        elixir.Clicked = ClickElixir;
        // Only the elixir button repeats. Raise matches this with keepsTap, which is true for
        // elixir alone; high elixir goes through a question first.
        elixir.Add<Repeating>();
        highElixir.Clicked = ClickHighElixir;
        OnClick("CloseButton", Close);
        // Before the first Init there is no piece to draw, and the check on IsShown holds Renew
        // back until then.
        Events.AddListener(EVENT_TYPE.ANCIENT_EQUIP_LEVELUP_RESOURCE_UPDATE, (_, _, _) => { if (Node.IsShown) Renew(); });
    }

    public void Renew()
    {
        SetHaveElixer();
        if (!IsMax) SetCurCostValue();
    }

    /// <summary>
    /// The player must own the piece, or Single throws. The choice between 1 and 10 stays as it was
    /// for the last piece.
    /// </summary>
    public void Init(r_ancient_equip piece)
    {
        (r_ancient_equip, p_ancient_equip) = (piece, Data.p_ancient_equip_list.Single(p => p.ancient_equip_id == piece.ancient_equip_id));
        Show();
        ShowTabs();
        ShowPiece();
        Refresh();
        Sound.Click();
    }

    void ClickTap(Node? button)
    {
        Sound.Click();
        nextLevelUp = button!.Name == "TenButton" ? 10 : 1;
        ShowTabs();
        SetCurCostValue();
    }

    /// <summary>Chooses how many levels copies and purses allow, one at least, and shows what they bring and cost.</summary>
    void SetCurCostValue()
    {
        // The division rounds down: 23 copies at 5 a level allow 4 levels, so a wish for 10
        // becomes 4. With fewer than 5 copies count is still 1, so the buttons have a price to
        // show, while HasCopies blocks the purchase.
        count = Math.Max(1, Math.Min(nextLevelUp, p_ancient_equip.amount / r_ancient_equip.Upgrade_Count));
        // Both offers below are reckoned from the level, limit and costs set here, so this comes
        // first.
        prices.Set(r_ancient_equip, p_ancient_equip.Enhance_Lv, r_ancient_equip.Upgrade_Max, r_ancient_equip.CostAt, r_ancient_equip.Cost_Glowth);
        (isLevelUpAble, levelUp, cost_elixir) = prices.Offer(count, Elixir);
        (isPremiumLevelUpAble, highLevelUp) = prices.OfferForHighElixir(count);
        CheckCost();
    }

    void ClickElixir(Node? button)
    {
        if (HasCopies && isLevelUpAble && !IsMax) Raise(button!, RelicRule.ByElixir, levelUp, Elixir - cost_elixir);
    }

    void ClickHighElixir(Node? button)
    {
        if (!HasCopies || !isPremiumLevelUpAble || IsMax) return;
        Sound.Click();
        // The question hands back the number of levels to buy, and what is left is reckoned from
        // that number instead of from the offer.
        PopupManager.Ins.AskForHighElixir(r_ancient_equip.tk, highLevelUp, levels => Raise(button!, RelicRule.ByHighElixir, levels, HighElixir - levels));
    }

    void Raise(Node button, int type, int levels, BigInteger left)
    {
        Sound.Click();
        // Kept apart, because a tap on a tab or a Renew can change cost_elixir before the reply
        // comes. The effect has to name the price of this purchase.
        BigInteger cost = cost_elixir;
        Requests.AncientEquipLevelUp(r_ancient_equip.ancient_equip_id, type, levels, left, p_ancient_equip.Enhance_Lv, code =>
        {
            if (code == 1)
            {
                // A single level plays two lights; more levels play one each, up to MostLights.
                lights.Play(button, icon, levels == 1 ? 2 : Math.Min(levels, MostLights));
                icon.Bounce(0.1f);
                if (type == RelicRule.ByElixir) Events.PostNotification(EVENT_TYPE.CONSUM_ELIXIR_EFFECT, this, cost);
            }
            // Also after a failure, so that the popup shows what Data holds.
            Refresh();
            if (code == 1) Events.PostNotification(EVENT_TYPE.ANCIENT_EQUIP_POWER_REFRESH, this, r_ancient_equip);
        }).Frees(button, keepsTap: type == RelicRule.ByElixir);
    }
}
