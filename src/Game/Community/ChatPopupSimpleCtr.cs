namespace Game;

/// <summary>Asks before something is done about another player.</summary>
public sealed class ChatPopupSimpleCtr : ScreenPopup
{
    protected override void OnCreated() => OnClick("Panel/BtnClose", Close);

    public void OpenPopup(string txt, Action<Node?> btnFunc)
    {
        Child<Label>("Panel/Text1").Text = txt;
        Child("Panel/BtnConfirm").Clicked = btnFunc;
        Show();
    }

    public void OpenPopup(string txt_0, string txt_1, Action<Node?> btnFunc)
    {
        Child<Label>("Text2").Text = txt_1;
        OpenPopup(txt_0, btnFunc);
    }

    /// <summary>What was asked for is done.</summary>
    public void Close() => Node.Active = false;
}
