namespace Game;

/// <summary>A player whose messages are hidden.</summary>
public sealed class PF_BanListCtr : Component
{
    p_chat_blacklist? data;
    Action<p_chat_blacklist>? endAction;

    protected override void OnCreated() => OnClick("BtnBanCancel", ClickBtn);

    /// <param name="action">Runs when the player wants to read this one again.</param>
    public void SetAction(Action<p_chat_blacklist> action) => endAction = action;

    /// <param name="_lined">Whether a line parts it from the one above.</param>
    public void SetData(p_chat_blacklist _data, bool _lined)
    {
        data = _data;
        Child<Label>("nickNameTxt").Text = _data.ban_user_nickname;
        Child("goLine").Active = _lined;
    }

    void ClickBtn(Node? clicked)
    {
        Sound.Click();
        endAction?.Invoke(data!);
    }
}
