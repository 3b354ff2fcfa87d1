using System.Collections;
using System.Numerics;

namespace Game;

/// <summary>One reward: an item with its amount, a companion or an ancient piece. It is invisible until it is revealed.</summary>
public sealed class ItemBoxCtr : Component
{
    const int AncientBox = 8, AncientGlow = 7, BadgeHeight = 38;

    static readonly Wait First = Wait.Seconds(0.1), Glow = Wait.Seconds(0.2);

    /// <summary>Seconds in which the light of a companion of the highest ranks grows.</summary>
    const double Marvel = 2.2;

    /// <summary>Widths of the badges by rarity; the words on them are one to three letters long.</summary>
    static readonly int[] BadgeWidths = [0, 43, 69, 97, 69, 97, 43, 69, 97];

    /// <summary>Where icons and portraits stand; a portrait's badge covers its lower edge, and tools have nothing below them.</summary>
    static readonly Vector2 IconAt = new(0, 23), PortraitAt = new(0, 4), ToolAt = new(0, 4);

    Sprite bgSprite = null!, spriteItem = null!, spriteRareType = null!;
    Node labelAmountSprObj = null!;
    Node[] newGetEffect = [];
    r_unit? reward_unit;

    /// <summary>How strongly it glows; 0 for what the player knows already.</summary>
    int rare_type;

    /// <summary>It is revealed without waiting.</summary>
    public bool isSkip { get; set; }

    static IUnitIntroduction? Introduction => Scene.uiManager?.Panel<IUnitIntroduction>();

    /// <summary>The frame of an item's or a companion's picture, as rare as that is.</summary>
    public static string BoxOf(int id) =>
        BoxOfRank(Data.r_item_list.Find(r => r.item_id == id)?.item_rare ?? Data.r_unit_list.Find(u => u.unit_id == id)?.Rare_Type + 1 ?? 1);

    static string BoxOfRank(int rank) => rank <= 1 ? "item_box" : $"item_box{rank}";

    public void Init(reward_item reward)
    {
        UISetting();
        Node.Active = true;
        (isSkip, reward_unit, rare_type) = (false, null, 0);
        foreach (Node effect in newGetEffect) effect.Active = false;

        string id = $"{reward.item_id}";
        r_item? item = Data.r_item_list.Find(r => r.item_id == reward.item_id);
        if (item == null) reward_unit = Data.r_unit_list.Find(r => r.unit_id == reward.item_id);
        if (reward_unit != null) Show($"{id}_S", reward_unit.Rare_Type > 0 ? reward_unit.Rare_Type + 1 : 1, reward.first ? reward_unit.Rare_Type : 0);
        else if (item != null) Show(id, item.item_rare, 0);
        else Show(id, AncientBox, reward.first ? AncientGlow : 0);

        spriteItem.Node.Position = reward_unit != null ? PortraitAt : item != null ? IconAt : ToolAt;
        labelAmountSprObj.Active = item != null;
        labelAmountSprObj.Child<Label>("Label").Text = Num.MarkNum(reward.item_count);
        ShowBadge(reward_unit?.Rare_Type ?? 0);
        Reveal(false);
    }

    void UISetting()
    {
        if (newGetEffect.Length > 0) return;
        bgSprite = Node.Get<Sprite>();
        spriteItem = Child<Sprite>("item");
        spriteRareType = Child<Sprite>("rare_type");
        labelAmountSprObj = Child("Count");
        newGetEffect = [Child("Icon_eff_Y"), Child("Icon_eff_P"), Child("Icon_eff_Rainbow")];
    }

    void Show(string image, int rarity, int glow)
    {
        spriteItem.Image = image;
        bgSprite.Image = BoxOfRank(rarity);
        rare_type = glow;
    }

    // The light on it is seen before it.
    void Reveal(bool on)
    {
        bgSprite.Enabled = on;
        foreach (Node part in (ReadOnlySpan<Node>)[spriteItem.Node, spriteRareType.Node, labelAmountSprObj]) part.Alpha = on ? 1 : 0;
    }

    void ShowBadge(int rarity)
    {
        spriteRareType.Node.Active = rarity > 0;
        spriteRareType.Image = $"card_rare_{rarity}";
        if (rarity < BadgeWidths.Length) spriteRareType.Node.Size = new(BadgeWidths[rarity], BadgeHeight);
    }

    /// <summary>Reveals it. Ends when that is over, also with the popup that introduces a rare new companion.</summary>
    public IEnumerator GetEffect()
    {
        if (!isSkip) yield return First;
        int glow = rare_type == 0 ? -1 : Math.Min((rare_type - 1) / 2, newGetEffect.Length - 1);
        if (glow >= 0)
        {
            newGetEffect[glow].Alpha = 1;
            newGetEffect[glow].Active = true;
            if (glow == 2 && reward_unit != null)
            {
                Sound.Hush(Marvel);
                for (double end = Host.Clock.Now + Marvel; !isSkip && Host.Clock.Now < end;) yield return null;
            }
            else if (!isSkip) yield return Glow;
            if (reward_unit != null && GachaUnitGetDetailPopUpCtr.Introduces(reward_unit)) Introduction?.Init(reward_unit);
        }
        if (glow == 2) newGetEffect[glow].FadeTo(0, 0.4);
        Reveal(true);
        Node.Bounce();
        while (reward_unit != null && Introduction is { IsOpen: true }) yield return null;
    }
}

/// <summary>The popup that introduces a companion who is new to the player.</summary>
public interface IUnitIntroduction
{
    bool IsOpen { get; }

    void Init(r_unit unit);
}
