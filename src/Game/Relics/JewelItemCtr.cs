using System.Numerics;

namespace Game;

/// <summary>A relic that the player has, and the buttons that sell its next levels: for elixir, or for one high elixir each.</summary>
public sealed partial class JewelItemCtr : Component, IRenewed
{
    readonly LevelPrices costList = new();
    readonly EnhanceStars stars = new();

    r_treasure r_treasure = null!;
    r_option r_option = null!;

    /// <summary>None as long as the row waits for a relic to be found.</summary>
    p_treasure? p_treasure;

    /// <summary>The levels that the player would like to buy at once, and those that the two buttons offer.</summary>
    int NextLevelUp = 1, LevelUp = 1, highLevelUp = 1;

    BigInteger cost_elixir;
    bool isLevelUpAble, isPremiumLevelUpAble;

    bool IsMax => p_treasure!.Level >= r_treasure.Max_Level;

    /// <summary>Gives the row its relic, once and for all.</summary>
    /// <param name="step">How many levels it sells at once.</param>
    public void Init(r_treasure relic, p_treasure owned, int step)
    {
        if (p_treasure != null) return;
        (r_treasure, p_treasure, NextLevelUp) = (relic, owned, step);
        r_option = Data.r_option_list.Find(o => o.option_id == relic.hold_effect)!;
        UISetting();
        SetInfo();
        SetCost();
    }

    void UISetting()
    {
        FindWidgets();
        OnClick("UpButton", ClickUp);
        OnClick("PremiumButton", ClickPremium);
        Child("UpButton").Add<Repeating>();
        Events.AddListener(OnEvent, EVENT_TYPE.JEWEL_1, EVENT_TYPE.JEWEL_10, EVENT_TYPE.JEWEL_100, EVENT_TYPE.TREASURE_LEVEL_UP, EVENT_TYPE.GET_ELIXIR,
            EVENT_TYPE.GET_HIGH_ELIXIR);
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        NextLevelUp = type switch { EVENT_TYPE.JEWEL_1 => 1, EVENT_TYPE.JEWEL_10 => 10, EVENT_TYPE.JEWEL_100 => 100, _ => NextLevelUp };
        if (Node.IsShown) SetCost();
    }

    protected override void OnShown() => Renew();

    public void Renew()
    {
        if (p_treasure != null) SetCost();
    }

    /// <summary>Hides the row while it has no relic, and when that is at its highest level and the player doesn't want to see such relics.</summary>
    public void MaxOnOff() => Node.Active = p_treasure != null && (!IsMax || JewelCtr.ShowsMax);

    /// <summary>Chooses how many levels each purse buys, one at least, and shows what they bring and cost.</summary>
    void SetCost()
    {
        costList.Set(r_treasure, p_treasure!.Level, r_treasure.Max_Level, NextCost, r_treasure.Cost_Glowth);
        (isLevelUpAble, LevelUp, cost_elixir) = costList.Offer(NextLevelUp, Data.GetMarkItemAmount(r_treasure.Cost_Num));
        (isPremiumLevelUpAble, highLevelUp) = costList.OfferForHighElixir(NextLevelUp);
        SetCostUI();
    }

    BigInteger NextCost(int level) => Data.r_treasure_cost_list.GetValueOrDefault(r_treasure.treasure_id)?.Cost ?? r_treasure.CostAt(level);

    void ClickUp(Node? button)
    {
        if (!isLevelUpAble || IsMax) return;
        Raise(button!, RelicRule.ByElixir, LevelUp, Data.GetMarkItemAmount(r_treasure.Cost_Num) - cost_elixir);
    }

    void ClickPremium(Node? button)
    {
        if (!isPremiumLevelUpAble || IsMax) return;
        Sound.Click();
        PopupManager.Ins.AskForHighElixir(r_treasure.treasure_name_tk, highLevelUp, levels =>
            Raise(button!, RelicRule.ByHighElixir, levels, Data.GetMarkItemAmount(Items.HighElixir) - levels));
    }

    void Raise(Node button, int type, int levels, BigInteger left)
    {
        Sound.Click();
        icon.Bounce();
        BigInteger cost = cost_elixir;
        Requests.TreasureLevelUp(r_treasure.treasure_id, type, levels, left, p_treasure!.Level, code => LevelUpFinish(code, type, levels, cost))
            .Frees(button, keepsTap: type == RelicRule.ByElixir);
    }

    void LevelUpFinish(int code, int type, int levels, BigInteger cost)
    {
        SetInfo();
        SetCost();
        if (code != 1) return;
        if (type == RelicRule.ByElixir) Events.PostNotification(EVENT_TYPE.CONSUM_ELIXIR_EFFECT, this, cost);
        Events.PostNotification(EVENT_TYPE.TREASURE_LEVEL_UP, this, r_treasure.Hold_Effect);
        Events.PostNotification(EVENT_TYPE.JEWEL_RESOURCE_REFRESH, this);
        Events.PostNotification(EVENT_TYPE.TUTORIAL_CHECK, this, TUTORIAL.TREASURE_ENHANCE, levels);
        stars.Play(icon, 0.9f);
        value.Node.Bounce(0.12f);
    }
}
