using Engine;
using SkiaSharp;

namespace Game;

/// <summary>The settings: what concerns the account, and how the game looks and sounds.</summary>
public sealed partial class SettingCtr : ScreenPopup, IScreen
{
    public const string Fps = "SETTING_FPS";
    public const int UsualFps = 60;

    public const string STR_BUTTON_ON = "btn_division_on", STR_BUTTON_OFF = "btn_division_off";
    static readonly SKColor COR_BUTTON_ON = new(255, 255, 255), COR_BUTTON_OFF = new(151, 154, 174),
        COR_BUTTON_LINE_ON = new(236, 117, 11), COR_BUTTON_LINE_OFF = new(78, 80, 110);

    static readonly string[] Tabs = ["Account", "Preference"];

    PF_Long_Text_PopupCtr longText = null!;

    protected override void OnCreated()
    {
        OnClick("Popup/CloseButton", Close);
        OnClick("Popup/BlackBG", Close);
        foreach (string tab in Tabs) OnClick("Popup/Tap/" + tab, ClickTap);
        longText = Child<PF_Long_Text_PopupCtr>("PF_Long_Text_Popup");
        longText.SetDepth(Node.Depth + 1, Node.Get<Panel>().SortingOrder + 1);
        BindAccount();
        BindPreference();
        BindSwitches();
    }

    public void Open()
    {
        Show();
        ShowSwitches();
        ClickTap(null);
        ShowSignIn();
    }

    void ClickTap(Node? clicked)
    {
        if (clicked != null) Sound.Click();
        string open = clicked?.Name ?? Tabs[0];
        foreach (string tab in Tabs)
        {
            bool on = tab == open;
            Child<Sprite>("Popup/Tap/" + tab).Image = on ? STR_BUTTON_ON : STR_BUTTON_OFF;
            Label label = Child<Label>($"Popup/Tap/{tab}/Label");
            label.Colour = on ? COR_BUTTON_ON : COR_BUTTON_OFF;
            label.Outline = on ? COR_BUTTON_LINE_ON : COR_BUTTON_LINE_OFF;
            Child("Popup/Under/" + tab).Active = on;
        }
        if (open == Tabs[1]) ShowPreference();
    }

    /// <summary>Shows one of the two marks "On" and "Off" of a switch.</summary>
    static void Mark(Node button, bool on)
    {
        button.Child("On").Active = on;
        button.Child("Off").Active = !on;
    }
}
