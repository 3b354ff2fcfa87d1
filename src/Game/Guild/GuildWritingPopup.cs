namespace Game;

/// <summary>A popup in which one of the guild's texts is written. It can be sent as soon as it is another one.</summary>
public abstract class GuildWritingPopup : GuildPanel
{
    const string Confirm = "Panel/Main/ConfirmButton";

    Field input = null!;

    /// <summary>Which text it is, as the server counts them.</summary>
    protected abstract int Kind { get; }

    /// <summary>What doesn't count as an entry.</summary>
    protected abstract string Known { get; }

    protected override void OnCreated()
    {
        base.OnCreated();
        input = Child<Field>("Panel/Main/InputText");
        input.Placeholder = Message.GetMessage("UI_GUILD_NOTICE_INPUT");
        input.ValueChanged += _ => CheckText();
        OnClick("Panel/CloseButton", Close);
        OnClick(Confirm, ClickConfirmButton);
    }

    /// <param name="text">What stands in the field at first.</param>
    protected void Open(string text)
    {
        Show();
        input.Value = text;
        CheckText();
    }

    void CheckText()
    {
        bool isForbidden = ChatRule.HasForbiddenWord(input.Value, Data.r_ng_word_chat_list);
        Child("Panel/Main/Warning").Active = isForbidden;
        Child(Confirm).SetReady(input.Value.Length is > 0 and <= ChatRule.LongestNotice && input.Value != Known && !isForbidden);
    }

    void ClickConfirmButton(Node? button)
    {
        Sound.Click();
        Requests.GuildTextUpload(Data.Guild!.guild_uid, input.Value, Kind, Guild.ForMember(_ =>
        {
            Node.Active = false;
            Guild.UpdateGuildInfo();
        })).Frees(button!).Frees(Child("Panel/CloseButton"));
    }
}

/// <summary>The notice for members.</summary>
public sealed class WriteNoticePopupCtr : GuildWritingPopup
{
    protected override int Kind => 1;

    protected override string Known => "";

    public void Open() => Open("");
}
