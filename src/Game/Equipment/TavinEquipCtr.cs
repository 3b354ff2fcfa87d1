namespace Game;

/// <summary>The equipment tab: equipment and costumes.</summary>
public sealed partial class TavinEquipCtr : Component, ITab
{
    Pages? pages;

    public float Top => UIManager.RaisedTop;

    /// <summary>Opens at the page that was left.</summary>
    public void Open()
    {
        pages ??= new(Node, "Equip", "Costume");
        Node.Active = true;
    }

    public void Close() => Node.Active = false;
}
