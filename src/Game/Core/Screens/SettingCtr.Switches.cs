/*
 * Keeps six switches in step across three places: the stored preference, the flag in the player
 * state and the marks on the button. Choose writes all three, and both a click and a reset go
 * through it. ShowSwitches reads the preferences when the settings open, while a click flips the
 * flag in the player state.
 */
namespace Game;

// The six choices that other screens read from the player state.
public sealed partial class SettingCtr
{
    /// <summary>
    /// The number of a member is its index in Keys and Buttons, so the three must keep the same
    /// order: WEEKLY_PUSH is 2 and leads to OptionWeeklyPush and Account/Support/DayPush.
    /// </summary>
    public enum OPTIONSTATE { CHAT, GUILD_CHAT, WEEKLY_PUSH, NIGHT_PUSH, TIME_REWARD, OFFLINE_REWARD }

    static readonly string[] Keys = ["OptionChat", "OptionGuildChat", "OptionWeeklyPush", "OptionNightPush", "OptionTimeReward", "OptionOfflineReward"];

    static readonly string[] Buttons =
    [
        "Preference/Chatting/Normal", "Preference/Chatting/Guild", "Account/Support/DayPush", "Account/Support/NightPush", "Account/Support/Day", "Account/Support/Night",
    ];

    void BindSwitches()
    {
        foreach (OPTIONSTATE state in Enum.GetValues<OPTIONSTATE>())
            OnClick($"Popup/Under/{Buttons[(int)state]}/Button", _ => Click(state));
        OnClick("Popup/Under/Preference/Chatting/ReturnButton", _ => Reset(OPTIONSTATE.CHAT, OPTIONSTATE.GUILD_CHAT));
        OnClick("Popup/Under/Account/Support/ReturnButton", _ =>
            Reset(OPTIONSTATE.WEEKLY_PUSH, OPTIONSTATE.NIGHT_PUSH, OPTIONSTATE.TIME_REWARD, OPTIONSTATE.OFFLINE_REWARD));
    }

    void ShowSwitches()
    {
        // A choice that was never stored counts as on.
        foreach (OPTIONSTATE state in Enum.GetValues<OPTIONSTATE>())
            SetOnOffBtnState(state, Host.Preferences.Int(Keys[(int)state], 1) > 0);
    }

    /// <summary>Shows whether a choice is on.</summary>
    public void SetOnOffBtnState(OPTIONSTATE state, bool is_On) => Mark(Child($"Popup/Under/{Buttons[(int)state]}/Button"), is_On);

    void Click(OPTIONSTATE state)
    {
        Sound.Click();
        Choose(state, !Flag(state));
    }

    void Reset(params OPTIONSTATE[] states)
    {
        Sound.Click();
        foreach (OPTIONSTATE state in states) Choose(state, true);
    }

    void Choose(OPTIONSTATE state, bool on)
    {
        Host.Preferences.Set(Keys[(int)state], on ? 1 : 0);
        Flag(state) = on;
        SetOnOffBtnState(state, on);
        // Posted once the flag is set, so that listeners find the new value. Resetting both chats
        // posts it twice.
        if (state is OPTIONSTATE.CHAT or OPTIONSTATE.GUILD_CHAT) Events.PostNotification(EVENT_TYPE.CHAT_REFRESH, this);
    }

    /// <summary>
    /// Hands out the field itself, so Click can read it and Choose can write it. A new member needs
    /// a case of its own, or it would end up in optionOfflineReward.
    /// </summary>
    static ref bool Flag(OPTIONSTATE state)
    {
        DataManager data = Data;
        switch (state)
        {
            case OPTIONSTATE.CHAT: return ref data.optionChat;
            case OPTIONSTATE.GUILD_CHAT: return ref data.optionGuildChat;
            case OPTIONSTATE.WEEKLY_PUSH: return ref data.optionWeeklyPush;
            case OPTIONSTATE.NIGHT_PUSH: return ref data.optionNightPush;
            case OPTIONSTATE.TIME_REWARD: return ref data.optionTimeReward;
            default: return ref data.optionOfflineReward;
        }
    }
}
