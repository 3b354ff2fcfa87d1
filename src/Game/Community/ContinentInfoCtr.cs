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
        CheckReward();
    }

    /// <summary>Marks the land while a reward waits in one of its chapters.</summary>
    public void CheckReward() => Child("New").Mark(Data.r_stage_list.Exists(chapter => chapter.continent_id == land.continent_id && ChapterInfoCtr.HasReward(chapter)));

    /// <param name="id">The land whose chapters are shown.</param>
    public void SetBtnState(int id) => TabLook.Strip.Show(Node, id == land.continent_id, "btn_division_on2");
}
