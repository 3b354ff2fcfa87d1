/*
 * Connects the second tab's controls with stored preferences. BindPreference, called once, builds
 * the channel table and hooks up the controls; ShowPreference fills them from the store whenever
 * the tab is opened. A click stores the choice and then shows it, and for frame rate and volumes
 * it also puts it into effect. The return buttons set a group back to its usual values in the same
 * way.
 */
namespace Game;

// The second tab: frame rate, voices, volumes, and what is shown of a fight.
public sealed partial class SettingCtr
{
    const string Page = "Popup/Under/Preference/", CharVoice = "SETTING_CHAR_VOICE";

    static readonly int[] Rates = [30, 45, 60];

    static readonly (string Name, string Key)[] Scenes =
        [("Damage", "SETTING_DIRECT_DAMAGE"), ("Drop", "SETTING_DIRECT_DROP"), ("Anima", "SETTING_DIRECT_ANIMA")];

    (string Name, string Key, float Usual, Action Apply)[] channels = [];

    void BindPreference()
    {
        // Filled here and only read afterwards. Usual is both the value shown when nothing is
        // stored and the one the return button restores.
        channels =
        [
            ("SFX", "SETTING_SOUND_SFX", 0.5f, Sound.SetSFX), ("Voice", "SETTING_SOUND_VOICE", 1, Sound.SetVoice), ("BGM", "SETTING_SOUND_BGM", 0.5f, Sound.SetBGM),
        ];
        foreach (int rate in Rates) OnClick($"{Page}Graphic/{rate}", _ => ClickFPS(rate));
        OnClick(Page + "Graphic/ReturnButton", _ => ClickFPS(UsualFps));
        OnClick(Page + "Voice/KR", _ => ClickCharVoice(0));
        OnClick(Page + "Voice/JP", _ => ClickCharVoice(1));
        // JP is the usual voice, in line with the 1 that ShowPreference falls back on.
        OnClick(Page + "Voice/ReturnButton", _ => ClickCharVoice(1));
        foreach (var (name, key, _, apply) in channels)
        {
            Bar bar = Child<Bar>($"{Page}Sound/{name}/ProgressBar");
            bar.ValueChanged += value => ChangeVolume(name, key, value, apply);
            bar.Child("Thumb").Pressed = static (_, down) => { if (down) Sound.Click(); };
        }
        OnClick(Page + "Sound/ReturnButton", ClickPrefInit);
        foreach (var (name, key) in Scenes) OnClick($"{Page}Direct/{name}/Button", button => ClickDirect(button!, key));
        OnClick(Page + "Direct/ReturnButton", ClickDirectReset);
    }

    void ShowPreference()
    {
        ShowFps(Host.Preferences.Int(Fps));
        ShowCharVoice(Host.Preferences.Int(CharVoice, 1));
        foreach (var (name, key, usual, _) in channels) ShowVolume(name, Host.Preferences.Float(key, usual));
        foreach (var (name, key) in Scenes) Mark(Child($"{Page}Direct/{name}/Button"), Host.Preferences.Int(key, 1) != 0);
    }

    void ClickFPS(int rate)
    {
        Sound.Click();
        Host.Preferences.Set(Fps, rate);
        ShowFps(rate);
    }

    /// <summary>
    /// A stored rate outside the three, such as 144, which the start scene accepts, marks no button
    /// and leaves the clock alone.
    /// </summary>
    void ShowFps(int chosen)
    {
        foreach (int rate in Rates) Mark(Child($"{Page}Graphic/{rate}"), rate == chosen);
        if (Rates.Contains(chosen)) Host.Clock.Rate = chosen;
    }

    void ClickCharVoice(int language)
    {
        Sound.Click();
        Host.Preferences.Set(CharVoice, language);
        ShowCharVoice(language);
    }

    void ShowCharVoice(int language)
    {
        Mark(Child(Page + "Voice/KR"), language == 0);
        Mark(Child(Page + "Voice/JP"), language != 0);
    }

    void ShowVolume(string name, float value)
    {
        Child<Bar>($"{Page}Sound/{name}/ProgressBar").Value = value;
        // Rounded before the cast, which would only cut off: 0.456 shows as 46, not 45.
        Child<Label>($"{Page}Sound/{name}/Label").Text = $"{(int)MathF.Round(value * 100)}";
    }

    void ChangeVolume(string name, string key, float value, Action apply)
    {
        // Stored first, because apply is given no value and has to find it elsewhere.
        Host.Preferences.Set(key, value);
        ShowVolume(name, value);
        apply();
    }

    void ClickPrefInit(Node? clicked)
    {
        Sound.Click();
        foreach (var (name, key, usual, apply) in channels) ChangeVolume(name, key, usual, apply);
    }

    static void ClickDirect(Node button, string key)
    {
        Sound.Click();
        // The shown mark serves as the current state, so it has to agree with the store;
        // ShowPreference sees to that when the tab opens.
        bool on = !button.Child("On").Active;
        Host.Preferences.Set(key, on ? 1 : 0);
        Mark(button, on);
    }

    void ClickDirectReset(Node? clicked)
    {
        Sound.Click();
        foreach (var (name, key) in Scenes)
        {
            Host.Preferences.Set(key, 1);
            Mark(Child($"{Page}Direct/{name}/Button"), true);
        }
    }
}
