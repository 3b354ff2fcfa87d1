namespace Game;

/// <summary>The guild's missions.</summary>
public sealed class GuildMainMissionCtr : GuildPanel
{
    public void Open() => Node.Active = true;
}
