/*
 * Runs the controls that exist only on the player's own profile: the two tabs, the edit buttons
 * and the switches that open a section to others. BindOwn attaches them once, when ProfileCtr is
 * created as MINE. A switch asks the server first and is redrawn from Data.p_account only on code
 * 1. ShowPage swaps the two views, and showing the chapters builds them anew.
 */
using SkiaSharp;

namespace Game;

// What the player can do on his own profile.
public sealed partial class ProfileCtr
{
    static readonly TabLook TabLook = new(new(228, 75, 0), new(224, 226, 225), new(39, 43, 54));
    static readonly SKColor OPEN_BUTTON_ON = new(255, 213, 79), OPEN_BUTTON_OFF = new(183, 183, 183);

    /// <summary>The groups that others see only if the player wants it, in the order of their numbers.</summary>
    static readonly string[] Sections = ["Info", "BattleTitle", "ContentsTitle"];

    void BindOwn()
    {
        ShowPage(stage: false);
        OnClick("Button/Stat", ClickTab);
        OnClick("Button/Stage", ClickTab);
        OnClick(Page + "Player/NicknameButton", _ => Change(names => names.NickPopUpSetting(false)));
        OnClick(Page + "Player/GenderButton", _ => Change(names => names.CharPopUpSetting(false)));
        OnClick(Page + "Player/IconButton", _ => Child<ChangeProfileIconPopupCtr>("IconPopup").OpenPopup());
        OnClick(Page + "Player/IntroButton", _ =>
        {
            Sound.Click();
            Child<IntroPopupCtr>("IntroPopup").OpenPopup(ShowIntro);
        });
        foreach ((int type, string section) in Sections.Index()) OnClick($"{Page}{section}/OpenButton", button =>
        {
            Sound.Click();
            // The request's accepted step flips the flag and SetOpenBtnState then reads it, so a
            // refused press leaves the button as it was.
            Requests.SetOpenProfileState(type, code => { if (code == 1) SetOpenBtnState(type); }).Frees(button!);
        });
    }

    static void Change(Action<ChangeCharNickCtr> open)
    {
        Sound.Click();
        // Without the popup in the scene, the click is heard but opens nothing.
        if (Scene.uiManager!.changeCharNickCtr is { } names) open(names);
    }

    void ShowSwitches()
    {
        for (int type = 0; type < Sections.Length; type++) SetOpenBtnState(type);
    }

    void SetOpenBtnState(int type)
    {
        p_account own = Data.p_account;
        // The numbers are those of Requests.SetOpenProfileState and the positions in Sections: 0
        // info, 1 battle, 2 contents. All three must change together.
        bool isOpen = type switch { 0 => own.open_profile_info, 1 => own.open_profile_battle, _ => own.open_profile_contents } == 1;
        Node button = Child($"{Page}{Sections[type]}/OpenButton");
        button.Child("On").Active = isOpen;
        Label label = button.Child<Label>("Label");
        (label.Text, label.Colour) = isOpen ? ("ON", OPEN_BUTTON_ON) : ("OFF", OPEN_BUTTON_OFF);
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        // A hidden profile can skip the event, because Open fills the player's part again and the
        // Stage tab rebuilds the chapters.
        if (!Node.IsShown) return;
        if (type == EVENT_TYPE.EQUIP_CHAR_ICON) UpdateCharIcon();
        else ChapterListUpdate(Data.p_stage.Continent_Id);
    }

    void ClickTab(Node? tab)
    {
        Sound.Click();
        ShowPage(stage: tab!.Name == "Stage");
    }

    /// <param name="stage">The chapters; otherwise what the player is.</param>
    void ShowPage(bool stage)
    {
        TabLook.Show(Child("Button/Stat"), !stage, "btn_head_on_L");
        TabLook.Show(Child("Button/Stage"), stage, "btn_head_on_R");
        Child("StatView").Active = !stage;
        Child("StageView").Active = stage;
        if (stage) OpenChapters();
        else Child<Scroll>("StatView").Reset();
    }
}
