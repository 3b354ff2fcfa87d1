/*
 * Takes one remodeling row through its states: locked while the piece is lacking, for sale,
 * upgradable, and at its highest level. init binds the row to its remodeling and must come before
 * Open, which shows or hides it by piece. InfoUpdate works out the rest from Data on each showing
 * and on the events listened to, and leaves costEnhance, isBuy and isEnhance behind for Buy and
 * LevelUp to act on. A request that succeeds ends in Grown, whose events refresh the row and tell
 * listeners what grew.
 */
using System.Numerics;
using SkiaSharp;

namespace Game;

/// <summary>Something that a piece of equipment can be remodeled into: bought once, then made better.</summary>
public sealed class EquipFixInfoCtr : Component
{
    const string ButtonOff = "equipment_btn5_b";

    static readonly SKColor Brown = new(96, 45, 0), Lack = new(221, 74, 66);

    readonly EnhanceStars stars = new();

    r_equip_remodeling r_equip_remodeling = null!;
    r_option r_option = null!;
    r_equip r_equip = null!;

    /// <summary>None until it is bought.</summary>
    p_equip_remodeling? p_equip_remodeling;

    BigInteger costEnhance;
    bool isBuy, isEnhance;

    Node icon = null!, buyButton = null!, upButton = null!;

    /// <summary>
    /// An unbought remodeling counts as level 1, so its row already shows "Lv.1" and the bonus that
    /// buying it brings.
    /// </summary>
    int Level => p_equip_remodeling?.equip_remodeling_level ?? 1;

    public void init(r_equip_remodeling remodeling)
    {
        r_equip_remodeling = remodeling;
        r_option = Data.r_option_list.Single(o => o.option_id == remodeling.equip_remodeling_effect);
        r_equip = Data.r_equip_list.Single(e => e.equip_id == remodeling.equip_id);
        (icon, buyButton, upButton) = (Child("Icon"), Child("BuyButton"), Child("UpButton"));
        icon.Child<Sprite>("Sprite").Image = $"{remodeling.equip_remodeling_id}";
        Child<LabelTranslationCtr>("LabelName").SetTranslation(remodeling.equip_remodeling_name_tk);
        Child<LabelTranslationCtr>("LabelOption").SetTranslation(r_option.option_text_tk);
        buyButton.Child<Label>("PriceBG/Label").Text = $"{remodeling.item_amount}";
        buyButton.Clicked = Buy;
        upButton.Clicked = LevelUp;
        upButton.Add<Repeating>();
        Events.AddListener(OnEvent, EVENT_TYPE.GET_ITEM, EVENT_TYPE.EQUIP_RESOURCE_REFRESH, EVENT_TYPE.GET_DIA, EVENT_TYPE.EQUIP_BUY, EVENT_TYPE.LANGUAGE_CHANGE);
    }

    /// <summary>Shows the row when its piece is chosen.</summary>
    public void Open(r_equip chosen)
    {
        Node.Active = chosen.equip_id == r_equip.equip_id;
        if (Node.IsShown) InfoUpdate();
    }

    protected override void OnShown()
    {
        // r_equip stays null until init has run, and InfoUpdate can't do without it.
        if (r_equip != null) InfoUpdate();
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        if (Node.IsShown) InfoUpdate();
    }

    void InfoUpdate()
    {
        p_equip_remodeling = Data.p_equip_remodeling_list.Find(r => r.equip_remodeling_id == r_equip_remodeling.equip_remodeling_id);
        // Level reads p_equip_remodeling, so the lookup above has to come first. With a max_level
        // of 10, level 9 still offers the upgrade and level 10 shows LevelMax instead.
        bool isMine = p_equip_remodeling != null, isMax = isMine && Level >= r_equip_remodeling.max_level;
        bool isLocked = EquipCtr.Owned(r_equip.equip_id) == null;
        costEnhance = r_equip_remodeling.CostAt(Level);
        // Kept apart from isBuy for the colour of the price: a locked remodeling that the player
        // could pay for has a dead button but a brown price.
        bool paysBuy = Data.GetMarkItemAmount(r_equip_remodeling.item_id) >= r_equip_remodeling.item_amount;
        isBuy = !isMine && !isLocked && paysBuy;
        isEnhance = isMine && !isMax && Data.GetMarkItemAmount(r_equip_remodeling.cost_num) >= costEnhance;

        icon.Get<Sprite>().Colour = icon.Child<Sprite>("Sprite").Colour = isMine ? SKColors.White : SKColors.Gray;
        Child<Label>("LabelLevel").Text = $"Lv.{Level}";
        Child<Label>("LabelValue").Text = Num.MarkNum(EquipRule.Bonus(r_equip_remodeling, Level)) + Common.OptionUnit(r_option);
        (buyButton.Active, upButton.Active, Child("LevelMax").Active) = (!isMine, isMine && !isMax, isMax);
        upButton.Child<Label>("PriceBG/Label").Text = $"x{Num.MarkNum(costEnhance)}";
        Show(buyButton, isBuy ? "equipment_btn4" : ButtonOff, paysBuy);
        Show(upButton, isEnhance ? "equipment_btn5" : ButtonOff, isEnhance);

        Child("Lock").Active = isLocked;
        if (isLocked) Child<Label>("Lock/Label").Text = Message.GetMessage("EQUIP_FIX_CONDITION", [Message.GetMessage(r_equip.equip_name_tk)]);
    }

    static void Show(Node button, string image, bool pays) => button.Look(image, image != ButtonOff, pays ? Brown : Lack, pays ? Brown : Lack);

    void Buy(Node? button)
    {
        if (button == null || !isBuy) return;
        Sound.Click();
        // The balance is read when the popup calls back, not at the tap. The request carries what
        // is left: 500 held at a price of 120 sends 380.
        PopupManager.Ins.AskToBuy(r_equip_remodeling.equip_remodeling_name_tk, r_equip_remodeling.item_id, r_equip_remodeling.item_amount, () =>
            Requests.BuyEquipRemodeling(r_equip_remodeling.equip_remodeling_id, Data.GetMarkItemAmount(r_equip_remodeling.item_id) - r_equip_remodeling.item_amount, code =>
            {
                if (code == 1) Grown(EVENT_TYPE.EQUIP_BUY_REMODELINMG);
            }).Frees(button));
    }

    void LevelUp(Node? button)
    {
        if (button == null || !isEnhance) return;
        Sound.Click();
        // Level is still the one before the upgrade here, and costEnhance is the price that
        // InfoUpdate worked out for it.
        Requests.EquipRemodelingLevelUp(r_equip_remodeling.equip_remodeling_id, Data.GetMarkItemAmount(r_equip_remodeling.cost_num) - costEnhance, Level, code =>
        {
            if (code == 1) Grown(EVENT_TYPE.EQUIP_REMODELINMG_LEVEL_UP);
        }).Frees(button, keepsTap: true);
    }

    void Grown(EVENT_TYPE how)
    {
        // The row listens to this event but to neither of those passed as how, so this post is
        // what brings its new level and price on screen.
        Events.PostNotification(EVENT_TYPE.EQUIP_RESOURCE_REFRESH, this);
        Events.PostNotification(how, this, r_equip_remodeling);
        icon.Bounce();
        stars.Play(icon, scale: 1.05f);
    }
}
