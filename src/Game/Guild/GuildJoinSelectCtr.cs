namespace Game;

/// <summary>The door for who is in no guild: to the others, or to one of his own.</summary>
public sealed class GuildJoinSelectCtr : GuildPanel
{
    protected override void OnCreated()
    {
        base.OnCreated();
        OnClick("GuildJoinButton", _ =>
        {
            Leave();
            Guild.Panel<GuildListPanelCtr>().Open();
        });
        OnClick("GuildCreateButton", _ =>
        {
            Leave();
            Guild.Panel<GuildCreatePopupCtr>().Open();
        });
    }

    public void Open() => Node.Active = true;

    void Leave()
    {
        Sound.Click();
        Node.Active = false;
    }
}
