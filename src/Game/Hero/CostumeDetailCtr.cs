/*
 * Shows one costume in large and lends its buttons to the row it came from. Open sets shown and
 * fills the texts and figure, while Refresh redraws what a purchase or a new balance can alter.
 * Prices, ownership and requests stay with CostumeInfoCtr, so this popup has no copy of them to
 * keep in step. Bought and Wear are called by CostumeCtr when the row's events arrive.
 */
using System.Collections;
using System.Numerics;
using SkiaSharp;

namespace Game;

/// <summary>A costume in large: what it gives and costs, before it is bought, and the hero's joy when he puts it on.</summary>
public sealed class CostumeDetailCtr : ScreenPopup, IRenewed
{
    static readonly SKColor Able = new(255, 249, 234), Off = new(51, 51, 51), Lack = new(221, 74, 66);
    static readonly Wait Admired = Wait.RealSeconds(2.2);

    Node paper = null!;
    FigureView figure = null!;
    /// <summary>
    /// Set by Open; Refresh and the buttons read it, so Open has to come first.
    /// </summary>
    CostumeInfoCtr shown = null!;

    protected override void OnCreated()
    {
        paper = Child("Paper");
        figure = paper.Child<FigureView>("Figure");
        OnClick("BlackBG", Close);
        OnClick("Paper/View", Close);
        OnClick("Paper/Close", Close);
        // The lambda reads shown at the tap, so the button serves whichever costume was opened
        // last. A method bound here would need a costume before there is one.
        OnClick("Paper/Buy", button => shown.BuyCostume(button));
        OnClick("Paper/Wear", button => shown.CostumeWear(button));
    }

    public void Renew() => Refresh();

    public void Open(CostumeInfoCtr costume)
    {
        shown = costume;
        Show();
        r_costume row = costume.Costume;
        figure.Show(FigureOf(row) ?? FigureOf(Usual) ?? StandIn.New(), "default", 0.74f);
        figure.Play("Idle", loop: true);
        paper.Child<Label>("Ribbon/Title").Text = Message.GetMessage(row.costume_name_tk);
        paper.Child<Label>("Words").Text = Message.GetMessage(row.frame_text);
        Say("Elixir", Data.r_option_list.Single(o => o.option_id == OPTION.ELIXIR_GET_UP), costume.Gift);
        ProfileIcon.ShowCostume(paper.Child<Sprite>("Frame/Face"), paper.Child<Sprite>("Frame/Sign"), row.costume_id);
        // Find gives null when no option matches the frame's effect, and Say then hides the line.
        // The table's value is scaled by Num.division to the fixed-point form that Say's other
        // caller passes.
        Say("Frame", Data.r_option_list.Find(o => o.option_id == row.frame_effect), (BigInteger)row.frame_effect_value * Num.division);
        Refresh();
    }

    /// <summary>The costume that is shown has just become the player's.</summary>
    public void Bought()
    {
        // COSTUME_ENHANCE also comes from level-ups in the list, when this popup may be closed.
        if (!Node.IsShown) return;
        Refresh();
        Cheer();
    }

    /// <summary>Shows the hero in a costume that he has just put on, and goes by itself.</summary>
    public void Wear(CostumeInfoCtr costume)
    {
        // Without its row on screen, as when the list is hidden, the costume is put on without the
        // popup.
        if (!costume.Node.IsShown) return;
        Open(costume);
        Cheer();
        Run(Admire());
    }

    IEnumerator Admire()
    {
        // The popup stays for 2.2 real seconds, then hides itself.
        yield return Admired;
        Node.Active = false;
    }

    void Cheer()
    {
        figure.Play("Level_Up", mix: 0.1f);
        // Level_Up is played once, and the queued Idle takes over so that the figure doesn't stand
        // still afterwards.
        figure.Queue("Idle", loop: true, mix: 0.2f);
        paper.Child<Effect>("Joy").Play();
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_GET_REWARD);
    }

    void Refresh()
    {
        // One of the three shows: Buy for a costume not owned, Wear for one owned but not worn,
        // Worn for the one worn.
        paper.Child("Buy").Active = !shown.IsMine;
        paper.Child("Wear").Active = shown.IsMine && !shown.IsWorn;
        paper.Child("Worn").Active = shown.IsWorn;
        paper.Child<Sprite>("Buy").Image = shown.CanBuy ? "ui_btn_main" : "character_btn1_off";
        paper.Child<Label>("Buy/Label").Colour = shown.CanBuy ? Able : Off;
        Label cost = paper.Child<Label>("Buy/Cost");
        (cost.Text, cost.Colour) = (Num.MarkNum(shown.Costume.costume_amount), shown.CanBuy ? Able : Lack);
    }

    void Say(string gift, r_option? option, BigInteger value)
    {
        Node line = paper.Child(gift);
        line.Active = option != null;
        if (option == null) return;
        line.Child<Label>("Name").Text = Message.GetMessage(option.option_text_tk);
        line.Child<Label>("Value").Text = "+" + Common.OptionText(option, value);
    }

    static r_costume Usual => Data.r_costume_list.Find(c => c.origin_id == Ids.BaseCostume && c.gender == Data.p_account.gender)!;

    static SkeletonData? FigureOf(r_costume costume) =>
        LoadAssetBundle.GetSkeletonData("Costume", $"{costume.costume_id}");
}
