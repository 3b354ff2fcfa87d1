namespace Game;

/// <summary>A companion's card in the list.</summary>
public sealed class UnitInfoCtr : Component
{
    r_unit r_unit = null!;
    p_unit? p_unit;

    /// <summary>The next level's price, and the state that it belongs to.</summary>
    UnitEnhanceCost cost;
    (int Level, int Link) costOf;

    public r_unit Unit => r_unit;

    /// <summary>Where he stands in the list; the highest comes first.</summary>
    public (bool, bool, int, int) Place => (p_unit is { Is_Join: p_unit.InParty }, p_unit != null, r_unit.rare_type, r_unit.grade);

    public void Init(r_unit unit)
    {
        r_unit = unit;
        UnitCard.ShowSmall(Node, unit);
        Node.Clicked = PopupOpen;
    }

    /// <summary>Shows the player's companion as he is now.</summary>
    public void InfoUpdate()
    {
        p_unit = Data.p_unit_list.GetValueOrDefault(r_unit.unit_id);
        Child<Sprite>("SpriteUnit").Colour = UnitCard.Tint(p_unit != null);
        UnitCard.ShowSmallRecord(Node, p_unit);
        (Child("SpriteWear").Active, Child("Explore").Active) = (p_unit is { Is_Join: p_unit.InParty }, p_unit is { Is_Join: p_unit.Away });
        Child("GradeAble").Active = p_unit != null && CompanionRule.CanGrow(p_unit.Enhance_Lv, p_unit.Link == 1) && CanPay(p_unit);
    }

    bool CanPay(p_unit unit)
    {
        if (costOf != (unit.Enhance_Lv, unit.Link)) (cost, costOf) = (new(r_unit, unit), (unit.Enhance_Lv, unit.Link));
        return cost.Has1 && cost.Has2;
    }

    /// <summary>Marks the card whose companion the popup shows.</summary>
    public void Select(bool on) => Child("SpriteSelect").Active = on;

    void PopupOpen(Node? clicked)
    {
        Sound.Click();
        Events.PostNotification(EVENT_TYPE.UNIT_POPUP_OPEN, this, r_unit);
    }
}
