using Engine;

namespace Game;

/// <summary>The door for who is in no guild: to the others, or to one of his own.</summary>
public sealed class GuildJoinSelectCtr : GuildPanel
{
    public void Open() => Node.Active = true;
}
