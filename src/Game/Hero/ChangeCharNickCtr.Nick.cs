/*
 * Takes a name from typing to the server's acceptance. InputChange checks it locally and withdraws
 * the old verdict, CheckSoon asks the server after a pause, and SetVerdict shows the answer and
 * sets isUsable, without which ClickNext won't go on. The confirm popup then sends the name:
 * together with selectedGender for a new player, or alone and for dia later. Whether the player is
 * new is read back from the popup through IsFirst, so Show must have set it up before.
 */
using System.Collections;
using SkiaSharp;

namespace Game;

// The name. It can be taken only after the server has said that it is free.
public sealed partial class ChangeCharNickCtr
{
    /// <summary>
    /// On colours the verdict that a name is free, Off the others.
    /// </summary>
    static readonly SKColor colorNickErrorOn = new(103, 200, 255), colorNickErrorOff = new(176, 32, 32);

    static readonly Wait Pause = Wait.RealSeconds(0.6);

    Field input = null!;
    /// <summary>
    /// The delayed check of the latest input; the next change stops it, so that a name still being
    /// typed isn't asked about.
    /// </summary>
    Routine? checking;
    Node verdict = null!, error = null!;

    /// <summary>The verdict says that the name in the input is free.</summary>
    bool isUsable;

    void BindNick()
    {
        input = nickPopup.Child<Field>("Popup/Input");
        (verdict, error) = (nickPopup.Child("Popup/Verdict"), nickPopup.Child("Popup/Error"));
        input.ValueChanged += _ => InputChange();
        // Submitting asks at once, without the pause.
        input.Submitted += _ => AfterInputNickname();
        input.Node.Clicked = _ =>
        {
            input.Focus();
            InputChange();
        };
        nickPopup.Child("Popup/First/Next").Clicked = ClickNext;
        nickPopup.Child("Popup/Change/Change").Clicked = ClickNext;
        nickPopup.Child("Popup/CloseButton").Clicked = CloseNickPopup;
        nickConfirmPopup.Child("Popup/CloseButton").Clicked = CloseNickConfirmPopup;
        nickConfirmPopup.Child("Popup/First/Complete").Clicked = button =>
        {
            Sound.Click();
            // The gender comes from the choice made before and is sent in the same request, as
            // nothing was sent when it was chosen.
            Requests.SetNicknameGender(selectedGender, input.Value, SetNicknameGenderResult).Frees(button!);
        };
        nickConfirmPopup.Child("Popup/Change/Complete").Clicked = button =>
        {
            Sound.Click();
            Requests.UpdateNickname(NameRule.ChangePrice, input.Value, UpdateNicknameResult).Frees(button!);
        };
    }

    /// <summary>Opens the input of the name.</summary>
    /// <param name="first">The player is new and has just chosen the gender.</param>
    public void NickPopUpSetting(bool first)
    {
        Node.Active = true;
        Show(nickPopup, first, CloseNickPopup);
        // A new player's gender is not yet on the account, so the figure follows the choice just
        // made.
        ShowFigure(nickPopup.Child<FigureView>("Popup/Figure"), first ? selectedGender : Data.p_account.gender);
        input.Value = "";
        // Called explicitly to reset weight, error, verdict and button for the emptied input,
        // whether or not the assignment raises ValueChanged.
        InputChange();
    }

    void InputChange()
    {
        string name = input.Value;
        int weight = NameRule.Weight(name);
        nickPopup.Child<Label>("Popup/Weight").SetText($"{weight}/{NameRule.MostWeight}");
        // Wrong characters are reported before excess weight, so a name with both faults shows the
        // message about characters.
        string? wrong = !NameRule.HasOnlyLetters(name) ? "NICKNAME_ERROR_MESSAGE" : weight > NameRule.MostWeight ? "NICKNAME_INFO_1" : null;
        error.Active = wrong != null;
        if (wrong != null) error.Child<Label>("Label").Text = Message.GetMessage(wrong);
        // A changed name loses its verdict at once, which keeps the button off until an answer to
        // the new one arrives.
        SetVerdict(null);
        checking?.Stop();
        // An empty or locally refused name isn't sent after the pause.
        checking = wrong == null && weight > 0 ? Run(CheckSoon()) : null;
    }

    // Who has stopped typing needn't ask whether the name is free.
    IEnumerator CheckSoon()
    {
        // With changes at 0 and 0.4 seconds the first wait is stopped, and one request goes out at
        // about 1.0.
        yield return Pause;
        AfterInputNickname();
    }

    // An answer to a name that was changed meanwhile says nothing.
    void AfterInputNickname()
    {
        string name = input.Value;
        Requests.CheckNickname(name, code => { if (name == input.Value) SetVerdict(code); });
    }

    /// <summary>
    /// Null means that no answer is there: the verdict is hidden and the name not usable. Of the
    /// codes, 1 alone makes it usable; a code not listed reads as NICKNAME_BEFORE_USE.
    /// </summary>
    void SetVerdict(int? code)
    {
        isUsable = code == 1;
        verdict.Active = code != null;
        Label label = verdict.Child<Label>("Label");
        label.Text = Message.GetMessage(code switch
        {
            null => "INPUT_NICKNAME",
            1 => "NICKNAME_USABLE",
            NameRule.TooShort => "NICKNAME_INFO_3",
            -5 => "NICKNAME_UNAVAILABLE",
            NameRule.TooLong => "NICKNAME_INFO_1",
            NameRule.Blank => "NICKNAME_NO_WORD",
            NameRule.Forbidden => "NICKNAME_ERROR_MESSAGE",
            _ => "NICKNAME_BEFORE_USE",
        });
        (label.Colour, label.Style) = isUsable ? (colorNickErrorOn, "Verdict") : (colorNickErrorOff, "VerdictNo");
        verdict.Get<Sprite>().Image = isUsable ? "name_verdict" : "name_verdict_no";
        verdict.Child("Tick").Active = isUsable;
        EnableNick();
    }

    void EnableNick()
    {
        // A change also needs enough dia, so Renew calls this again for an open popup without
        // asking about the name anew.
        if (IsFirst(nickPopup)) Enable(nickPopup.Child("Popup/First/Next"), isUsable);
        else EnableChange(nickPopup.Child("Popup/Change/Change"), isUsable);
    }

    void ClickNext(Node? clicked)
    {
        Sound.Click();
        if (!isUsable) return;
        // The mode is handed on from the input popup, so that the confirm popup shows the matching
        // button and price.
        Show(nickConfirmPopup, IsFirst(nickPopup), CloseNickConfirmPopup);
        nickConfirmPopup.Child<Label>("Popup/Name/Label").Text = input.Value;
        Hide(nickPopup, CloseNickPopup);
    }

    void SetNicknameGenderResult(int code)
    {
        if (code != 1)
        {
            // A refusal leaves the confirm popup open, from which the player can try again or go
            // back.
            Refuse(code, paid: false);
            return;
        }
        RefreshAccount(paid: false);
        Dress();
        // Set directly, because for a new player no close action was put on the back-button list.
        nickConfirmPopup.Active = false;
    }

    void UpdateNicknameResult(int code)
    {
        if (code != 1)
        {
            Refuse(code, paid: true);
            return;
        }
        // Takes the price off the local dia and opens the profile again if it is there, so this
        // must run once per accepted change.
        RefreshAccount(paid: true);
        Scene.BackButtonList.Remove(CloseNickPopup);
        Hide(nickConfirmPopup, CloseNickConfirmPopup);
    }

    void CloseNickPopup(Node? clicked)
    {
        if (clicked != null) Sound.Click();
        Hide(nickPopup, CloseNickPopup);
        // A new player returns to the choice of gender, where his selection still stands. This
        // relies on the First node keeping its flag while its popup is hidden.
        if (IsFirst(nickPopup)) charPopup.Active = true;
    }

    void CloseNickConfirmPopup(Node? clicked)
    {
        if (clicked != null) Sound.Click();
        Hide(nickConfirmPopup, CloseNickConfirmPopup);
        nickPopup.Active = true;
        // Show isn't called on the way back, so the close action has to be put on the list here; a
        // new player's popup has none.
        if (!IsFirst(nickPopup)) Scene.PushBack(CloseNickPopup);
    }
}
