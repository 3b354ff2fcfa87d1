/*
 * Opens the settings popup and switches between its two tabs. OnCreated finds the popup for long
 * texts and binds the account, preference and switch controls once; Open then fills in what may
 * have changed since. ClickTap shows one page and hides the other.
 */
namespace Game;

/// <summary>The settings: what concerns the account, and how the game looks and sounds.</summary>
public sealed partial class SettingCtr : ScreenPopup, IScreen
{
    public const string Fps = "SETTING_FPS";
    public const int UsualFps = 60;

    /// <summary>
    /// Each name serves for the tab's button and for its page; the first is the one that opens.
    /// </summary>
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
        // Null stands for no click: the first tab opens without a sound.
        ClickTap(null);
        ShowSignIn();
    }

    void ClickTap(Node? clicked)
    {
        if (clicked != null) Sound.Click();
        string open = clicked?.Name ?? Tabs[0];
        foreach (string tab in Tabs)
        {
            TabLook.Strip.Show(Child("Popup/Tap/" + tab), tab == open, "btn_division_on");
            Child("Popup/Under/" + tab).Active = tab == open;
        }
        // Open doesn't fill the preference page itself; that waits until its tab is chosen.
        if (open == Tabs[1]) ShowPreference();
    }

    /// <summary>Shows one of the two marks "On" and "Off" of a switch.</summary>
    static void Mark(Node button, bool on)
    {
        button.Child("On").Active = on;
        button.Child("Off").Active = !on;
    }
}
