using Engine;

namespace Game;

/// <summary>The hero's tab.</summary>
public sealed class TavinInfoCtr : Component, IPanel, ITab
{
    public void Init() => Child<TavinLevelCtr>("Level").init();

    public void Open() => Node.Active = true;

    public void Close() => Node.Active = false;
}
