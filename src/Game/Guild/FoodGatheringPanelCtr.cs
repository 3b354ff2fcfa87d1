using Engine;

namespace Game;

/// <summary>Where members gather food, and help each other.</summary>
public sealed class FoodGatheringPanelCtr : GuildPanel
{
    public void Open() => Show();

    protected override void Close(Node? clicked)
    {
        base.Close(clicked);
        Guild.Panel<GuildMainPanelCtr>().OpenMainLobby();
    }
}
