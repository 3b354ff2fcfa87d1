/*
 * Fills a table with one row per skill and keeps the balance above it up to date. The first Open
 * builds the rows and wires the step buttons, the filter and the events; each Open then hands
 * every row its skill again. Rows and Data.r_tavin_skill_list are matched by index, so their order
 * must stay the same. A row's level-up event is passed on from here as a recalculation event for
 * the option it changed.
 */
namespace Game;

/// <summary>The list of the hero's skills.</summary>
public sealed class TavinSkillCtr : Component
{
    const string FilterKey = "SkillMaxFilter";

    readonly List<TavinSkillInfoCtr> tavinSkillInfoListCtr = [];

    /// <summary>
    /// Null until the first Open has run UISetting.
    /// </summary>
    Table table = null!;

    /// <summary>Skills at their highest level are in the list too.</summary>
    public static bool ShowsMax => MaxFilter.IsOn(FilterKey);

    /// <summary>Shows the list as it is now.</summary>
    public void Open()
    {
        bool isNew = tavinSkillInfoListCtr.Count == 0;
        if (isNew) UISetting();
        for (int i = 0; i < tavinSkillInfoListCtr.Count; i++) tavinSkillInfoListCtr[i].init(Data.r_tavin_skill_list[i]);
        LayOut();
        // Only a newly built list starts at the top; on later openings the player's place is kept.
        if (isNew) Child<Scroll>("Bottom/ScrollView").Reset();
        PlayerCostUpdate();
        Node.Active = true;
    }

    void UISetting()
    {
        table = Child<Table>("Bottom/ScrollView/Grid");
        foreach (r_tavin_skill _ in Data.r_tavin_skill_list)
        {
            // The count before adding is the index of the new row.
            int i = tavinSkillInfoListCtr.Count;
            tavinSkillInfoListCtr.Add(table.Row(i).Get<TavinSkillInfoCtr>());
        }
        _ = new LevelSteps(Child("Top"), levels =>
        {
            foreach (TavinSkillInfoCtr skill in tavinSkillInfoListCtr) skill.LevelUpInfoUpdate(levels);
            // Another step can be chosen while rows are filtered, so visibility and layout are
            // settled again after the prices.
            MaxOnoff();
        });
        Child<Sprite>("Top/Resource/Sprite").Image = $"{Data.r_tavin_skill_list[0].Cost_Num}";
        _ = new MaxFilter(FilterKey, Child("Top/MaxButton"), Child<Label>("Top/MaxButton/On/Label"), Child("Top/MaxButton/On/Sprite"), MaxOnoff);
        Events.AddListener(OnEvent, EVENT_TYPE.GET_ITEM, EVENT_TYPE.GET_ELIXIR, EVENT_TYPE.TAVIN_SKILL_LEVEL_UP);
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        // values[0] is the option_id that the row sent with its event.
        if (type == EVENT_TYPE.TAVIN_SKILL_LEVEL_UP) Events.PostNotification(EVENT_TYPE.TAVIN_SKILL_CAL_COMPLETE, this, values[0]);
        // A hidden list can skip this, because Open refreshes the balance itself.
        if (Node.IsShown) PlayerCostUpdate();
    }

    /// <summary>Shows how much the player has of what skills cost.</summary>
    public void PlayerCostUpdate()
    {
        // Before the first Open there are no rows and nothing to show. The item of the first skill
        // stands for the whole list.
        if (tavinSkillInfoListCtr.Count > 0)
            Child<Label>("Top/Resource/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Data.r_tavin_skill_list[0].Cost_Num));
    }

    void MaxOnoff()
    {
        foreach (TavinSkillInfoCtr skill in tavinSkillInfoListCtr) skill.MaxOnOff();
        LayOut();
    }

    void LayOut()
    {
        table.LayOut();
        // The message takes the table's place when the filter has hidden every row.
        Child("Bottom/AllMax").Active = table.IsEmpty;
    }
}
