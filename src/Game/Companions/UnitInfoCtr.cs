using Engine;
using Model;

namespace Game;

/// <summary>A companion's card in the list.</summary>
public sealed class UnitInfoCtr : Component
{
    const int InParty = 1, Away = 2;

    r_unit r_unit = null!;
    p_unit? p_unit;

    /// <summary>The next level's price, and the state that it belongs to.</summary>
    UnitEnhanceCost cost;
    (int Level, int Link) costOf;

    public r_unit Unit => r_unit;

    /// <summary>Where he stands in the list; the highest comes first.</summary>
    public (bool, bool, int, int) Place => (p_unit is { Is_Join: InParty }, p_unit != null, r_unit.rare_type, r_unit.grade);

    public void Init(r_unit unit)
    {
        r_unit = unit;
        int rank = unit.rare_type;
        Sprite badge = Child<Sprite>("SpriteRare");
        badge.Image = $"card_rare_{rank}";
        badge.MakePixelPerfect();
        Node.Get<Sprite>().Image = Child<Sprite>("Frame").Image = $"frame_c_{rank}";
        Child<Sprite>("SpriteFrameBG").Image = $"back_c_{rank}";
        Child<Sprite>("SpritePanel").Image = $"card_lv_panel_{rank}";
        Child<Sprite>("SpriteClass").Image = $"card_type{unit.unit_class}";
        Child<Sprite>("SpriteUnit").Image = $"{unit.unit_id}_C";
        UnitCard.ShowStars(Child("Grade"), unit);
        Node.Clicked = PopupOpen;
    }

    /// <summary>Shows the player's companion as he is now.</summary>
    public void InfoUpdate()
    {
        p_unit = Data.p_unit_list.GetValueOrDefault(r_unit.unit_id);
        Sprite picture = Child<Sprite>("SpriteUnit");
        picture.Colour = UnitCard.Tint(p_unit != null);
        picture.Atlas = p_unit is { Link: 1 } ? LoadAssetBundle.Ins.GetAtlas("Icons", "LinkAtlas") : null;
        Child<Label>("Amount/LabelEnhance").Text = $"{p_unit?.Enhance_Lv ?? 0}";
        UnitCard.ShowCopies(Child<Label>("Amount/Label"), Child<Sprite>("Amount/ForeGround"), p_unit);
        (Child("SpriteWear").Active, Child("Explore").Active) = (p_unit is { Is_Join: InParty }, p_unit is { Is_Join: Away });
        Child("GradeAble").Active = p_unit != null && CanPay(p_unit);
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
