/*
 * Holds the player's consent in nothing but six tick marks: a box counts as ticked while its node
 * is active. OpenPopup empties them and remembers what to run afterwards. A click on a row flips
 * the ticks it stands for, and the summary ticks, for the required pair and for everything, are
 * then brought into line. ClickOKBtn reads the ticks, stores the two notification choices and runs
 * the remembered action, while the close button only hides the popup. The long texts open in a
 * second popup, one step above this one.
 */
namespace Game;

/// <summary>Asks a new player to accept terms and privacy, and whether notifications are welcome.</summary>
public sealed class PF_TermPopupCtr : Component
{
    // Set by the layout. A box is ticked while its tick is shown.
    public Node privacyAndServiceCheckIconObj = null!, termOfServiceCheckIconObj = null!, privacyCheckIconObj = null!;
    public Node notificationCheckIconObj = null!, nighttimeCheckIconObj = null!, all_AgreeCheckIconObj = null!;
    public PF_Long_Text_PopupCtr termPopup = null!;

    Action? endAction;

    Node[] Ticks =>
    [
        all_AgreeCheckIconObj, privacyAndServiceCheckIconObj, termOfServiceCheckIconObj, privacyCheckIconObj, notificationCheckIconObj, nighttimeCheckIconObj,
    ];

    protected override void OnCreated()
    {
        OnTick("BG/All_Agree", ClickCheckBox_All_Agree);
        OnTick("BG/Terms/PrivacyAndService", ClickCheckBox_PrivacyAndService);
        OnTick("BG/Terms/PrivacyAndService/TermOfService", clicked => ClickPart(clicked, termOfServiceCheckIconObj));
        OnTick("BG/Terms/PrivacyAndService/Privacy", clicked => ClickPart(clicked, privacyCheckIconObj));
        OnTick("BG/Terms/Notification", clicked => ClickNotification(clicked, notificationCheckIconObj));
        OnTick("BG/Terms/Nighttime", clicked => ClickNotification(clicked, nighttimeCheckIconObj));
        OnClick("BG/OKBtn", ClickOKBtn);
        OnClick("BG/CloseBtn", Close);
        OnClick("BG/Terms/PrivacyAndService/TermOfService/ViewTxt", _ => termPopup.OpenPopup(TERM_STATE.TERM));
        OnClick("BG/Terms/PrivacyAndService/Privacy/ViewTxt", _ => termPopup.OpenPopup(TERM_STATE.PRIVACY));
        termPopup.SetDepth(Node.Depth + 1, Node.Get<Panel>().SortingOrder + 1);
    }

    // The whole row counts, not only its box.
    void OnTick(string row, Action<Node?> handler)
    {
        OnClick(row, handler);
        OnClick(row + "/Box", handler);
    }

    /// <summary>Shows the popup with all boxes empty.</summary>
    /// <param name="_endAction">Runs when the player has agreed.</param>
    public void OpenPopup(Action? _endAction)
    {
        endAction = _endAction;
        foreach (Node tick in Ticks) tick.Active = false;
        SayMissing(false);
        Node.Active = true;
    }

    void ClickCheckBox_All_Agree(Node? clicked)
    {
        Click(clicked);
        // Read once before the loop: this tick is itself the first in Ticks, so asking again
        // inside would turn the others the wrong way.
        bool on = !all_AgreeCheckIconObj.Active;
        foreach (Node tick in Ticks) tick.Active = on;
    }

    void ClickCheckBox_PrivacyAndService(Node? clicked)
    {
        Click(clicked);
        bool on = !privacyAndServiceCheckIconObj.Active;
        privacyAndServiceCheckIconObj.Active = termOfServiceCheckIconObj.Active = privacyCheckIconObj.Active = on;
        CheckAllAgreeBox();
    }

    void ClickPart(Node? clicked, Node tick)
    {
        Click(clicked);
        tick.Active = !tick.Active;
        // The pair's tick follows its two parts: with terms ticked and privacy empty, a click on
        // privacy ticks the pair, and a second click clears it.
        privacyAndServiceCheckIconObj.Active = termOfServiceCheckIconObj.Active && privacyCheckIconObj.Active;
        CheckAllAgreeBox();
    }

    void ClickNotification(Node? clicked, Node tick)
    {
        Click(clicked);
        tick.Active = !tick.Active;
        CheckAllAgreeBox();
    }

    /// <summary>
    /// Needs no look at terms and privacy, since the pair's tick already stands for both.
    /// </summary>
    void CheckAllAgreeBox() =>
        all_AgreeCheckIconObj.Active = privacyAndServiceCheckIconObj.Active && notificationCheckIconObj.Active && nighttimeCheckIconObj.Active;

    void ClickOKBtn(Node? clicked)
    {
        if (!privacyAndServiceCheckIconObj.Active)
        {
            // Has to come before SayMissing(true), because Click hides the missing line again.
            Click(clicked);
            SayMissing(true);
            return;
        }
        // The popup is gone before the action runs. Only the required pair was checked above; both
        // notification boxes may stay empty and are then stored as 0.
        Close(clicked);
        Data.optionWeeklyPush = Store("OptionWeeklyPush", notificationCheckIconObj.Active);
        Data.optionNightPush = Store("OptionNightPush", nighttimeCheckIconObj.Active);
        endAction?.Invoke();
    }

    // The line below the button says what is still to be ticked, and that row moves.
    void SayMissing(bool missing)
    {
        Child("BG/Missing").Active = missing;
        Child("BG/Note").Active = !missing;
        if (missing) Child("BG/Terms/PrivacyAndService").Bounce(0.05f, 0.3);
    }

    /// <summary>
    /// Returns what it stored, so the saved choice and the one in Data are set from the same value.
    /// </summary>
    static bool Store(string key, bool on)
    {
        Host.Preferences.Set(key, on ? 1 : 0);
        return on;
    }

    void Close(Node? clicked)
    {
        Click(clicked);
        Node.Active = false;
    }

    void Click(Node? clicked)
    {
        if (clicked != null) Sound.Click();
        SayMissing(false);
    }
}
