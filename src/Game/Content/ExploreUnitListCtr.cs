namespace Game;

/// <summary>Who could go: the companions for a way who are free, the best first.</summary>
public sealed class ExploreUnitListCtr : ScreenPopup
{
    Action<p_unit> chosen = null!;

    protected override void OnCreated() => OnClick("Title/CloseButton", Close);

    /// <param name="chosen">Gets the one who is chosen.</param>
    public void Open(ExploreCtr panel, int exploreType, Action<p_unit> chosen)
    {
        this.chosen = chosen;
        Show();
        HashSet<int> taken = [.. panel.SelectUnit()];
        List<r_unit> free = [.. Data.r_unit_list
            .Where(unit => ExploreRule.MayGo(unit, exploreType) && !taken.Contains(unit.unit_id) && Data.p_unit_list.GetValueOrDefault(unit.unit_id) is { Is_Join: p_unit.Free })
            .OrderByDescending(unit => unit.Rare_Type).ThenByDescending(unit => unit.Grade)];

        Table table = Child<Table>("ScrollView/Table");
        table.Fill(free, (card, unit) => card.Get<ExploreUnitInfoCtr>().Init(unit, Data.p_unit_list[unit.unit_id], UnitSelect));
        Child<Scroll>("ScrollView").Reset();
        Child("empty").Active = free.Count == 0;
        Sprite.DecodeAhead(table.Node.Children.Where(card => card.Active).Select(card => card.Child<Sprite>("SpriteUnit")));
    }

    void UnitSelect(p_unit unit)
    {
        Node.Active = false;
        chosen(unit);
        Events.PostNotification(EVENT_TYPE.EXPLORE_CHARACTER_SELECT, this, unit.unit_id);
    }
}

/// <summary>A companion's card, in that list and on the way for which he is chosen.</summary>
public sealed class ExploreUnitInfoCtr : Component
{
    /// <param name="chosen">Gets him when he is tapped.</param>
    public void Init(r_unit r_unit, p_unit p_unit, Action<p_unit>? chosen = null)
    {
        UnitCard.ShowSmall(Node, r_unit);
        UnitCard.ShowSmallRecord(Node, p_unit);
        Child("SpriteWear").Active = p_unit.Is_Join == p_unit.InParty;
        Node.Clicked = chosen == null ? null : _ =>
        {
            Sound.Click();
            chosen(p_unit);
        };
    }
}
