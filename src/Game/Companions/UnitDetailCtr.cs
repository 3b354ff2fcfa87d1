/*
 * Shows one companion large, with his profile and his spoken lines. OpenCostumeDetail is the way
 * in: it stores him and his look, shows the popup, fills in the texts and then draws the figure. A
 * voice button picks a line and puts up its words and sound; the event at the voice's end starts
 * the routine that takes the words away. UIOff and UIOn switch between the controls and the bare
 * figure, and keep the back button's list in step with that.
 */
using System.Collections;

namespace Game;

/// <summary>A companion alone, large: who he is, and what he says. Everything around him can be hidden.</summary>
public sealed class UnitDetailCtr : ScreenPopup
{
    const string stringBtnOn = "ok_btn2", stringBtnOff = "ok_btn2_off";

    /// <summary>
    /// The place in this list is the rare_type, so the order matters: 3 gives "ssr" and with it the
    /// picture "rare_icon_ssr".
    /// </summary>
    static readonly string[] Ranks = ["", "r", "sr", "ssr", "ur", "uur", "s", "ss"];

    /// <summary>The buttons that let him speak.</summary>
    static readonly Dictionary<string, int> Moments = new()
    {
        ["Get"] = UnitVoice.Get, ["General"] = UnitVoice.General, ["Greet"] = UnitVoice.Greet, ["Link"] = UnitVoice.Link,
        ["Growth"] = UnitVoice.Growth, ["Equip"] = UnitVoice.Equip, ["Etc"] = UnitVoice.Etc,
    };

    static readonly Wait Lingering = Wait.Seconds(0.5);

    r_unit r_unit = null!;
    /// <summary>
    /// The look on show, not the player's record: it starts from Link, and ClickChange flips it for
    /// this popup alone.
    /// </summary>
    bool isLink;
    /// <summary>
    /// The pending removal of the words. ClickVoice stops it, or the end of an earlier line would
    /// blank the new one.
    /// </summary>
    Routine? hiding;

    protected override void OnCreated()
    {
        // The keys are also the names of the button nodes, and ClickVoice finds the moment by that
        // name, so both have to change together.
        foreach (string button in Moments.Keys) OnClick("CharUI/AnchorBottom/Voice/table/" + button, ClickVoice);
        OnClick("CharUI/AnchorBottom/btnProfile", ClickInfoChangeBtn);
        OnClick("CharUI/AnchorBottom/btnVoice", ClickInfoChangeBtn);
        OnClick("CharUI/AnchorBottom/btnChange", ClickChange);
        OnClick("CharUI/AnchorBottom/btnUIOff", UIOff);
        OnClick("CharUI/ShowUI", UIOn);
        OnClick("CharUI/AnchorTop/btnClose", Close);
        Events.AddListener(EVENT_TYPE.UNIT_DETAIL_VOICE_FINISH, (_, _, _) =>
        {
            // The listener stays attached while the popup is hidden, so it has to check before it
            // starts the routine.
            if (Node.IsShown) hiding = Run(HideWords());
        });
    }

    protected override void OnHidden()
    {
        base.OnHidden();
        // If the popup goes away while the controls are off, UIOn would otherwise stay in the back
        // button's list.
        Scene.BackButtonList.Remove(UIOn);
        Sound.StopDetailVoice();
    }

    /// <summary>How the pictures of a companion's rank are called.</summary>
    public static string RankOf(r_unit unit) => Ranks.ElementAtOrDefault(unit.rare_type) ?? "";

    public void OpenCostumeDetail(r_unit r_unit, p_unit p_unit)
    {
        (this.r_unit, isLink) = (r_unit, p_unit.Link == 1);
        Show();
        InfoSetting();
        Child("CharUI/AnchorBottom/btnChange").Active = isLink;
        ShowFigure();
    }

    void InfoSetting()
    {
        Node top = Child("CharUI/AnchorTop/CharInfo"), profile = Child("CharUI/AnchorBottom/Profile");
        string rank = RankOf(r_unit);
        Sprite badge = top.Child<Sprite>("sprRare");
        badge.Image = "rare_icon_" + rank;
        badge.MakePixelPerfect();
        top.Child<Sprite>("sprNameBG").Image = "name_tag_" + rank;
        top.Child<Label>("LabelName").Text = Message.GetMessage(r_unit.unit_name_tk);
        UnitCard.ShowStars(top.Child("grade"), r_unit);
        profile.Child<Label>("LabelAge").Text = Message.GetMessage("UNIT_AGE", [$"{r_unit.unit_age}"]);
        profile.Child<Label>("LabelHeight").Text = Message.GetMessage("UNIT_HEIGHT", [$"{r_unit.unit_height}"]);
        profile.Child<Label>("LabelWeight").Text = Message.GetMessage("UNIT_WEIGHT", [$"{r_unit.unit_weight}"]);
        profile.Child<Label>("LabelInfo").Text = Message.GetMessage(r_unit.unit_text_tk);
        ShowInfoChange(true);
        UIOnOff(true);
    }

    void ShowFigure()
    {
        Child("CharUI/VoiceTextBG").Active = false;
        FigureView figure = Child<FigureView>("Stage/Figure");
        // Takes the first skeleton found: his own in the current look, then the first companion's,
        // then the one from StandIn.
        figure.Show(Find($"{r_unit.unit_id}{(isLink ? "_L" : "")}") ?? Find($"{Ids.FirstCompanion}") ?? StandIn.New(), isLink ? "Char_2" : "Char_1", 1);
        // Has to follow Show, as the scale comes from the width of the loaded figure: one 2160
        // wide is drawn at 1080 / 2160 = 0.5.
        figure.Node.Scale = UnitCard.LargeSize(figure);
        figure.Play("Idle", loop: true);

        static SkeletonData? Find(string id) => LoadAssetBundle.GetSkeletonData("Unit_Full", id);
    }

    void ClickInfoChangeBtn(Node? button)
    {
        Sound.Click();
        ShowInfoChange(button!.Name == "btnProfile");
    }

    void ShowInfoChange(bool profile)
    {
        Node pages = Child("CharUI/AnchorBottom");
        (pages.Child("Profile").Active, pages.Child("Voice").Active) = (profile, !profile);
        pages.Child<Sprite>("btnProfile").Image = profile ? stringBtnOn : stringBtnOff;
        pages.Child<Sprite>("btnVoice").Image = profile ? stringBtnOff : stringBtnOn;
    }

    void ClickChange(Node? button)
    {
        Sound.Click();
        isLink = !isLink;
        ShowFigure();
    }

    void UIOff(Node? button)
    {
        Sound.Click();
        Scene.PushBack(UIOn);
        UIOnOff(false);
    }

    void UIOn(Node? button)
    {
        // A click on ShowUI also ends up here, and then the entry that UIOff pushed is still in
        // the list.
        Scene.BackButtonList.Remove(UIOn);
        Sound.Click();
        UIOnOff(true);
    }

    void UIOnOff(bool on)
    {
        Child("CharUI/AnchorTop").Active = Child("CharUI/AnchorBottom").Active = on;
        Child("CharUI/ShowUI").Active = !on;
        // The words are switched off here but not on again, so an old line doesn't return with the
        // controls.
        if (!on) Child("CharUI/VoiceTextBG").Active = false;
    }

    void ClickVoice(Node? button)
    {
        // Without a line for this moment nothing is touched, and words already on the screen keep
        // their pending removal.
        if (UnitVoice.Pick(r_unit.unit_id, Moments[button!.Name]) is not { } line) return;
        hiding?.Stop();
        Child<Label>("CharUI/VoiceTextBG/LabelVoiceText").Text = Message.GetMessage(line.voice_text_tk);
        Child("CharUI/VoiceTextBG").Active = true;
        Sound.LoadAndVoiceSFX_OnlyOne_Detail(line.voice_id, r_unit.unit_id, SoundAutoDestroy.SOUND_TYPE.DETAIL);
    }

    IEnumerator HideWords()
    {
        yield return Lingering;
        Child("CharUI/VoiceTextBG").Active = false;
    }
}
