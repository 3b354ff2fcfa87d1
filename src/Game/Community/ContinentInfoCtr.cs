namespace Game;

/// <summary>The button of a land, above its chapters.</summary>
public sealed class ContinentInfoCtr : Component
{
    r_continent land = null!;

    public void init(r_continent continent, Action<int> actionClick)
    {
        land = continent;
        Child<Label>("Label").Text = Message.GetMessage(land.continent_name_tk);
        Node.Clicked = _ => actionClick(land.continent_id);
    }

    /// <param name="id">The land whose chapters are shown.</param>
    public void SetBtnState(int id) => TabLook.Strip.Show(Node, id == land.continent_id, "btn_division_on2");
}
