/*
 * Lets the player edit his intro and saves it on the server. Each change of the text runs
 * introOnChange, which checks the words and sets isOk, the warning and the confirm button
 * together. ClickIntroBtn sends the text only while isOk holds.
 */
using SkiaSharp;

namespace Game;

/// <summary>Where the player writes what he says of himself.</summary>
public sealed class IntroPopupCtr : ScreenPopup
{
    static readonly SKColor On = new(92, 50, 15), Off = new(52, 52, 52);

    Field input = null!;
    Action endAction = null!;

    /// <summary>The text may be saved.</summary>
    bool isOk;

    protected override void OnCreated()
    {
        input = Child<Field>("Panel/Input");
        input.ValueChanged += _ => introOnChange();
        input.Node.Clicked = _ => input.Focus();
        OnClick("Panel/BtnConfirm", ClickIntroBtn);
        OnClick("Panel/BtnClose", Close);
    }

    /// <param name="action">Runs when the text has been saved.</param>
    public void OpenPopup(Action action)
    {
        endAction = action;
        Show();
        input.Value = Data.p_account.intro;
        // Called directly, so that isOk and the button fit the text just loaded, whether or not
        // setting it raised ValueChanged.
        introOnChange();
        // Hides only the warning; isOk and the button stay as the check left them.
        if (input.Value == "") Child("Panel/Warning").Active = false; // he hasn't begun to write
    }

    void introOnChange()
    {
        isOk = Data.CheckNGWord(input.Value);
        Child("Panel/Warning").Active = !isOk;
        if (!isOk) Child<Label>("Panel/Warning").Text = Message.GetMessage(input.Value == "" ? "CHECK_WORD_BLANK" : "CHECK_WORD_BAN");
        Node confirm = Child("Panel/BtnConfirm");
        confirm.Touchable = isOk;
        confirm.Get<Sprite>().Image = isOk ? "ok_btn2" : "ok_btn2_off";
        confirm.Child<Label>("Label").Colour = isOk ? On : Off;
    }

    void ClickIntroBtn(Node? clicked)
    {
        if (!isOk) return;
        Sound.Click();
        Requests.SetIntro(input.Value, code =>
        {
            // The caller's action runs only after code 1, but the window closes after any code.
            if (code == 1) endAction();
            Node.Active = false;
        }).Frees(clicked!);
    }
}
