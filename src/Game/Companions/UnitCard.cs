using System.Numerics;
using SkiaSharp;

namespace Game;

/// <summary>A companion's picture and card as the popups show them, large.</summary>
static class UnitCard
{
    static readonly SKColor Awaited = new(128, 128, 128);

    /// <summary>Room that a companion may take in a scene of his own: who needs more is shown smaller.</summary>
    const float Widest = 1080;

    /// <summary>The size in which he stands alone on the screen.</summary>
    public static Vector2 LargeSize(FigureView figure) => new(figure.Data is { } data ? Math.Min(1, Widest / data.Frame.Width) : 1);

    public static SKColor Tint(bool isOwned) => isOwned ? SKColors.White : Awaited;

    /// <summary>Shows the companion with what the player has of him; somebody whom he doesn't own is grey.</summary>
    public static void Show(Node card, r_unit r_unit, p_unit? p_unit)
    {
        ShowPicture(card, r_unit, p_unit is { Link: 1 }, p_unit != null);
        ShowRecord(card, p_unit);
        card.Child<Sprite>("SpritePanel").Image = $"card_lv_panel_s_{r_unit.rare_type}";
        if (card.Find("Grade/SpriteGrade1") != null) ShowStars(card.Child("Grade"), r_unit);
    }

    /// <summary>Makes a card of the lists his.</summary>
    public static void ShowSmall(Node card, r_unit r_unit)
    {
        int rank = r_unit.rare_type;
        Sprite badge = card.Child<Sprite>("SpriteRare");
        badge.Image = $"card_rare_{rank}";
        badge.MakePixelPerfect();
        card.Get<Sprite>().Image = card.Child<Sprite>("Frame").Image = $"frame_c_{rank}";
        card.Child<Sprite>("SpriteFrameBG").Image = $"back_c_{rank}";
        card.Child<Sprite>("SpritePanel").Image = $"card_lv_panel_{rank}";
        card.Child<Sprite>("SpriteClass").Image = $"card_type{r_unit.unit_class}";
        card.Child<Sprite>("SpriteUnit").Image = $"{r_unit.unit_id}_C";
        ShowStars(card.Child("Grade"), r_unit);
    }

    /// <summary>Shows on a card of the lists how he is now.</summary>
    public static void ShowSmallRecord(Node card, p_unit? p_unit)
    {
        card.Child<Sprite>("SpriteUnit").Atlas = p_unit is { Link: 1 } ? LoadAssetBundle.Ins.GetAtlas("Icons", "LinkAtlas") : null;
        card.Child<Label>("Amount/LabelEnhance").Text = $"{p_unit?.Enhance_Lv ?? 0}";
        ShowCopies(card.Child<Label>("Amount/Label"), card.Child<Sprite>("Amount/ForeGround"), p_unit);
    }

    public static void ShowPicture(Node card, r_unit r_unit, bool isLinked, bool isOwned = true)
    {
        int rank = r_unit.rare_type;
        card.Get<Sprite>().Image = card.Child<Sprite>("Frame").Image = $"frame_m_{rank}";
        card.Child<Sprite>("SpriteFrameBG").Image = $"back_m_{rank}";
        card.Child<Sprite>("SpriteClass").Image = $"card_type{r_unit.unit_class}";
        Sprite badge = card.Child<Sprite>("SpriteRare"), picture = card.Child<Sprite>("SpriteUnit");
        badge.Image = $"card_rare_1{rank}";
        badge.MakePixelPerfect();
        picture.Atlas = LoadAssetBundle.Ins.GetAtlas(isLinked ? "Card_M_L" : "Card_M", $"{r_unit.unit_id}_MAtlas");
        picture.Image = $"{r_unit.unit_id}_M";
        picture.Colour = Tint(isOwned);
    }

    /// <summary>His level, and his copies against those of an exchange.</summary>
    public static void ShowRecord(Node card, p_unit? p_unit)
    {
        card.Child<Label>("LabelLevel").Text = $"{p_unit?.Enhance_Lv ?? 0}";
        ShowCopies(card.Child<Label>("Amount/Label"), card.Child<Sprite>("Amount/SpriteGaugeFore"), p_unit);
    }

    public static void ShowCopies(Label label, Sprite gauge, p_unit? p_unit)
    {
        int copies = p_unit?.Amount ?? 0;
        label.Text = $"{copies}/{CompanionRule.Exchange}";
        gauge.Fill = (float)copies / CompanionRule.Exchange;
    }

    public static void ShowStars(Node stars, r_unit r_unit)
    {
        foreach ((int i, Node star) in stars.Children.Index()) star.Active = i < r_unit.grade;
    }
}
