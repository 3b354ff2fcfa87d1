using Engine;

namespace Game;

/// <summary>What the guild says of itself in the list of guilds.</summary>
public sealed class WirteCommentPopupCtr : GuildPanel
{
    protected override void OnCreated()
    {
        base.OnCreated();
        OnClick("Panel/CloseButton", Close);
    }

    public void Open() => Show();
}
