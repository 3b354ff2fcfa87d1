namespace Game;

/// <summary>A question about the guild. It closes with any answer; whoever waits for the server leaves it open until then.</summary>
public abstract class GuildQuestion : GuildPanel
{
    protected override void OnCreated()
    {
        base.OnCreated();
        OnClick("Panel/CloseButton", Close);
        OnClick("Panel/Main/ConfirmButton", button =>
        {
            Sound.Click();
            Confirm(button!);
        });
    }

    protected void Ask(string text)
    {
        Show();
        Child<Label>("Panel/Main/InfoText").Text = text;
    }

    protected abstract void Confirm(Node button);
}
