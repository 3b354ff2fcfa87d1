/*
 * Holds the chosen piece and switches between the enhancing and the remodeling page. OnCreated
 * fills the table, finds both pages and the box, and only then listens for events, whose handler
 * uses them. After that OnEvent drives the page: a selection changes the piece and perhaps the
 * tab, stat changes restart the box, and the other events redraw the essence. The box and the
 * essence are redrawn only while the page is shown; OnShown catches up on what was skipped.
 */
namespace Game;

/// <summary>The page of the equipment: the pieces, what the chosen one can do or be made into, and the memory stones that one of them gathers.</summary>
public sealed partial class EquipCtr : Component, ITab
{
    EquipSkillCtr equipSkillCtr = null!;
    EquipFixCtr equipFixCtr = null!;

    /// <summary>The piece that the page is about; at first the one that is listed first.</summary>
    public r_equip Chosen { get; private set; } = null!;

    protected override void OnCreated()
    {
        // The list must not be empty, as MinBy would give null. The table keeps the order of the
        // list, so the piece with the lowest id needn't be in its first row.
        Chosen = Data.r_equip_list.MinBy(e => e.equip_id)!;
        var table = Child<Table>("Equip/ScrollView/Table");
        for (int i = 0; i < Data.r_equip_list.Count; i++) table.Row(i).Get<EquipInfoCtr>().init(Data.r_equip_list[i], Chosen);
        table.LayOut();
        (equipSkillCtr, equipFixCtr) = (Child<EquipSkillCtr>("Skill"), Child<EquipFixCtr>("Fix"));
        foreach (string button in (ReadOnlySpan<string>)["ButtonEnhance", "ButtonFix"]) OnClick("Top/" + button, ClickTabButton);
        FindStones();
        Events.AddListener(OnEvent, EVENT_TYPE.TAVIN_INFO_UPDATE, EVENT_TYPE.TAVIN_INFO_UPDATE_OPTION, EVENT_TYPE.GET_ITEM,
            EVENT_TYPE.EQUIP_EFFECT_LEVEL_UP, EVENT_TYPE.EQUIP_REMODELINMG_LEVEL_UP, EVENT_TYPE.EQUIP_RESOURCE_REFRESH, EVENT_TYPE.SHOP_BUY_END,
            EVENT_TYPE.EQUIP_SELECT);
        Show("ButtonEnhance");
    }

    /// <summary>The player's own one of a piece; none until it is bought.</summary>
    public static p_equip? Owned(int equip_id) => Data.p_equip_list.Find(e => e.equip_id == equip_id);

    public void Open() => Node.Active = true;

    public void Close() => Node.Active = false;

    protected override void OnShown()
    {
        PlayerEssenceInfoUpdate();
        MemoryStoneGetInfoUpdate();
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.EQUIP_SELECT:
                // Chosen is set first because the choice of tab below asks whether this piece is
                // owned. The remodeling tab stays only if it was active already. On a hidden page
                // piece and tab still change, but neither Open is called.
                Chosen = (r_equip)values[0]!;
                // What the player lacks can't be remodeled.
                Show(equipFixCtr.Node.Active && Owned(Chosen.equip_id) != null ? "ButtonFix" : "ButtonEnhance");
                if (equipSkillCtr.Node.IsShown) equipSkillCtr.Open();
                if (equipFixCtr.Node.IsShown) equipFixCtr.Open();
                break;
            // Only these two options enter the box's filling time and speed. Others end here, or
            // they would fall to the next case and restart the ticking for nothing.
            case EVENT_TYPE.TAVIN_INFO_UPDATE_OPTION when (OPTION)values[1]! is not (OPTION.MEMORYSTONE_GET_UP_PS or OPTION.MEMORYSTONE_STORAGE_UP): break;
            case EVENT_TYPE.TAVIN_INFO_UPDATE or EVENT_TYPE.TAVIN_INFO_UPDATE_OPTION:
                if (Node.IsShown) MemoryStoneGetInfoUpdate();
                break;
            default:
                if (Node.IsShown) PlayerEssenceInfoUpdate();
                break;
        }
    }

    void ClickTabButton(Node? button)
    {
        Sound.Click();
        Show(button!.Name);
    }

    /// <summary>
    /// The tab is the name of the button's node, so the names in the layout must match these
    /// strings. Any name but "ButtonEnhance" opens the remodeling page.
    /// </summary>
    void Show(string tab)
    {
        foreach (string name in (ReadOnlySpan<string>)["ButtonEnhance", "ButtonFix"])
            Pages.Look.Show(Child("Top/" + name), name == tab, "btn_division_on2");
        bool isSkill = tab == "ButtonEnhance";
        (equipSkillCtr.Node.Active, equipFixCtr.Node.Active) = (isSkill, !isSkill);
    }

    void PlayerEssenceInfoUpdate() => Child<Label>("Top/Cost/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Items.Essence));
}
