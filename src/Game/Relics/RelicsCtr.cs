using System.Collections;

namespace Game;

/// <summary>The relics tab: relics, and the tools of the old theatre. It can be raised over the fight.</summary>
public sealed class RelicsCtr : Component, IPanel, IRisingTab, IRenewed
{
    Pages? pages;

    /// <summary>The sets that the last summon has completed. They are celebrated when its rewards have been seen.</summary>
    List<r_ancient_equip_set> completed = [];

    Fold Fold => field ??= new(Node);

    /// <summary>From now on what relics and tools give is worked out anew whenever they change, also while the tab has never been open.</summary>
    public void Init()
    {
        Events.AddListener(OnOptionEvent, EVENT_TYPE.TREASURE_LEVEL_UP, EVENT_TYPE.ANCIENT_EQUIP_POWER_REFRESH, EVENT_TYPE.GACHA);
        Events.AddListener(EVENT_TYPE.GACHA_FINISH, (_, _, _) => { if (completed.Count > 0) Scene.uiManager!.Run(Celebrate()); });
    }

    void OnOptionEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        if (type == EVENT_TYPE.TREASURE_LEVEL_UP)
        {
            Events.PostNotification(EVENT_TYPE.TREASURE_CAL_COMPLETE, this, values[0]);
        }
        else if (type != EVENT_TYPE.GACHA || values[1] is List<p_ancient_equip> { Count: > 0 })
        {
            if (type == EVENT_TYPE.GACHA) completed = Data.r_ancient_equip_set_list.FindAll(IsNewlyComplete);
            Events.PostNotification(EVENT_TYPE.ANCIENT_EQUIP_SET_CAL_COMPLETE, this);
        }
    }

    static bool IsNewlyComplete(r_ancient_equip_set set) => AncientBonus.LevelsOf(set).Count == AncientRule.Pieces
        && AncientEquipCtr.PiecesOf(set).Any(piece => Data.gacha_unit_result_list.Exists(one => one.isNew && one.unit_id == piece.ancient_equip_id));

    IEnumerator Celebrate()
    {
        List<r_ancient_equip_set> sets = completed;
        completed = [];
        while (Scene.uiManager!.itemGetPopUpCtr is { Node.Active: true }) yield return null;
        foreach (r_ancient_equip_set set in sets)
        {
            AncientCompleteCtr feast = AncientCompleteCtr.Show(set);
            while (!feast.IsDestroyed) yield return null;
        }
    }

    protected override void OnCreated() =>
        Events.AddListener((_, _, _) => { if (Node.IsShown) Refresh(); }, EVENT_TYPE.JEWEL_RESOURCE_REFRESH, EVENT_TYPE.GET_ELIXIR, EVENT_TYPE.GET_HIGH_ELIXIR);

    protected override void OnShown() => Refresh();

    /// <summary>Opens at the page that was left.</summary>
    public void Open()
    {
        Node.Active = true;
        if (pages == null) pages = new(Node, "Jewel", "Ancient");
        else pages.Refresh();
    }

    public void Close()
    {
        if (pages == null) return;
        Node.Active = false;
        Fold.Lower(null);
    }

    public void SetChatBtnAnchorTarget(Sprite chatBtn) => Fold.Hold(chatBtn);

    public void Renew() => Refresh();

    void Refresh()
    {
        Child<Label>("Button/Elixir/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Items.Elixir));
        Child<Label>("Button/HighElixir/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Items.HighElixir));
    }
}
