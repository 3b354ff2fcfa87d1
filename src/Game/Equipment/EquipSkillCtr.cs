/*
 * Runs the card of the chosen piece and fills the table of effects below it. OnCreated builds the
 * rows for all pieces once; Open then takes the choice from the parent's EquipCtr, lets each row
 * show or hide itself, and refreshes the card. PlayerInfoUpdate derives the card from Data and
 * leaves p_equip, r_equip_limitbreak, isBuy and isLimitBreak for the one button, which buys the
 * piece or breaks its limit. Both requests end in Bought, whose event makes the card refresh
 * itself.
 */
using System.Numerics;
using SkiaSharp;

namespace Game;

/// <summary>The chosen piece: it is bought, then taken over its limits. Its three effects stand below.</summary>
public sealed class EquipSkillCtr : Component
{
    const int BestBadge = 8;

    static readonly SKColor Violet = new(76, 14, 99), Off = new(52, 52, 52), Lack = new(221, 74, 66);

    readonly List<EquipSkillInfoCtr> equipSkillInfoCtrList = [];
    readonly EnhanceStars stars = new();

    r_equip r_equip = null!;
    p_equip? p_equip;

    /// <summary>None before the piece is bought and after the last one.</summary>
    r_equip_limitbreak? r_equip_limitbreak;

    bool isBuy, isLimitBreak;

    Node card = null!, button = null!;

    protected override void OnCreated()
    {
        (card, button) = (Child("LimitBreak"), Child("LimitBreak/UpButton"));
        button.Clicked = ButtonClick;
        var table = Child<Table>("Table");
        // Rows are numbered through across the pieces: with two pieces of three effects, the
        // second piece has rows 3 to 5.
        foreach (r_equip piece in Data.r_equip_list)
            for (int slot = 0; slot < piece.equip_effect.Length; slot++)
            {
                var row = table.Row(equipSkillInfoCtrList.Count).Get<EquipSkillInfoCtr>();
                row.init(piece, slot);
                equipSkillInfoCtrList.Add(row);
            }
        Events.AddListener(OnEvent, EVENT_TYPE.GET_DIA, EVENT_TYPE.EQUIP_BUY, EVENT_TYPE.EQUIP_LIMITBREAK, EVENT_TYPE.EQUIP_EFFECT_LEVEL_UP, EVENT_TYPE.LANGUAGE_CHANGE);
    }

    /// <summary>Shows the piece that is chosen now.</summary>
    public void Open()
    {
        r_equip = Node.Parent!.Get<EquipCtr>().Chosen;
        foreach (EquipSkillInfoCtr row in equipSkillInfoCtrList) row.Open(r_equip);
        Child<Table>("Table").LayOut();
        PlayerInfoUpdate();
    }

    protected override void OnShown() => Open();

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        if (Node.IsShown) PlayerInfoUpdate();
    }

    void PlayerInfoUpdate()
    {
        p_equip = EquipCtr.Owned(r_equip.equip_id);
        // Null means two things, not bought or nothing left to break, and isMine tells them apart
        // below.
        r_equip_limitbreak = p_equip == null ? null : EquipRule.NextBreak(Data.r_equip_limitbreak_list, p_equip.equip_id, p_equip.rare);
        bool isMine = p_equip != null, isNext = r_equip_limitbreak != null;
        ShowPiece();
        card.Child("LabelMessage").Active = !isMine;
        card.Child("LabelName").Active = isMine;
        card.Child("LabelCondition").Active = isNext;
        button.Active = isNext || !isMine;
        card.Child("LevelMax").Active = isMine && !isNext;
        card.Child<Label>("LabelName").Text = Message.GetMessage(isNext ? "NEXT_LIMITBREAK" : "LIMITBREAK_COMPLETE");
        // The bar counts limit breaks done: two steps above FirstRare with a max_upgrade of 5 fill
        // 0.4 of it. The cast stands before the division, so the fraction isn't cut to 0.
        card.Child<Sprite>("ProgressBar/ForeSprite").FillSmoothly(
            !isMine ? 0 : isNext ? (float)(p_equip!.rare - EquipRule.FirstRare) / r_equip_limitbreak!.max_upgrade : 1);

        (isBuy, isLimitBreak) = (!isMine && Pays(r_equip.item_id, r_equip.item_amount), false);
        if (r_equip_limitbreak is { } next)
        {
            // The slot is found in the player's record but also picks the name from r_equip, so
            // both must list the effects in the same order. An effect that isn't found gives -1,
            // which counts as an empty name and level 0.
            int slot = Array.IndexOf(p_equip!.equip_effect, next.equip_limitbreak_need_effect);
            string effect = slot < 0 ? "" : Message.GetMessage(r_equip.equip_effect_name[slot]);
            card.Child<Label>("LabelCondition").Text = Message.GetMessage("NEXT_LIMITBREAK2", [effect, $"{next.limitbreak_effect_level}"]);
            // Level and price must both be met: where level 50 is asked for, level 49 keeps the
            // button off however much the player holds.
            isLimitBreak = (slot < 0 ? 0 : p_equip.equip_effect_level[slot]) >= next.limitbreak_effect_level && Pays(next.cost_num, next.cost);
            ShowPrice("COMMON_LIMITBREAK2", isLimitBreak, next.cost_num, next.cost);
        }
        else if (!isMine) ShowPrice("EQUIP_BUY", isBuy, r_equip.item_id, r_equip.item_amount);
    }

    static bool Pays(int item, int price) => Data.GetMarkItemAmount(item) >= price;

    void ShowPiece()
    {
        var picture = card.Child<Sprite>("Piece/Sprite");
        (picture.Image, picture.Colour) = ($"{r_equip.equip_id}", p_equip != null ? SKColors.White : SKColors.Gray);
        card.Child("Piece/Lock").Active = p_equip == null;
        card.Child("Piece/Rare").Active = p_equip != null;
        // Rarities above BestBadge share its picture: 9 and 10 both show card_rare_8.
        if (p_equip != null) card.Child<Sprite>("Piece/Rare").Image = $"card_rare_{Math.Min(p_equip.rare, BestBadge)}";
        card.Child<LabelTranslationCtr>("LabelPiece").SetTranslation(r_equip.equip_name_tk);
    }

    void ShowPrice(string deed, bool able, int item, int price)
    {
        SKColor ink = able ? Violet : Off;
        // The price turns red only when the purse is short. If the effect's level is what is
        // missing, it is as dark as the rest of the button.
        button.Look(able ? "equipment_btn3" : "equipment_btn_b", able, ink, Pays(item, price) ? ink : Lack);
        button.Child<Label>("Label").Text = Message.GetMessage(deed);
        button.Child<Sprite>("PriceBG/Sprite").Image = $"{item}";
        button.Child<Label>("PriceBG/Label").Text = $"{price}";
    }

    void ButtonClick(Node? button)
    {
        Sound.Click();
        // p_equip, isBuy and isLimitBreak are those of the last refresh, so what a tap does agrees
        // with what the card shows.
        if (p_equip == null) BuyEquip(button!);
        else LimitBreak(button!);
    }

    void BuyEquip(Node button)
    {
        if (!isBuy) return;
        // Open may put another piece into r_equip while the popup or the request is pending. The
        // local keeps price, request and event on the piece that was tapped.
        r_equip piece = r_equip;
        PopupManager.Ins.AskToBuy(piece.equip_name_tk, piece.item_id, piece.item_amount, () =>
            Requests.BuyEquip(piece.equip_id, Left(piece.item_id, piece.item_amount), code => Bought(code, EVENT_TYPE.EQUIP_BUY, piece)).Frees(button));
    }

    void LimitBreak(Node button)
    {
        if (!isLimitBreak || r_equip_limitbreak is not { } next) return;
        r_equip piece = r_equip;
        Requests.EquipLimitBreak(piece.equip_id, Left(next.cost_num, next.cost), code => Bought(code, EVENT_TYPE.EQUIP_LIMITBREAK, piece)).Frees(button);
    }

    /// <summary>
    /// The requests want the balance after paying, not the price: 1000 held at a price of 300 gives
    /// 700.
    /// </summary>
    static BigInteger Left(int item, int price) => Data.GetMarkItemAmount(item) - price;

    void Bought(int code, EVENT_TYPE deed, r_equip piece)
    {
        // Any other code leaves the card as it was, with no event, sound or stars.
        if (code != 1) return;
        Events.PostNotification(deed, this, piece);
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_ENHANCE_EFFECT);
        card.Child("Piece").Bounce();
        stars.Play(card.Child("Piece"), scale: 1.6f);
    }
}
