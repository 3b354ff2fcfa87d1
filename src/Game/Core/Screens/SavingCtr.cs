namespace Game;

/// <summary>
/// The power-saving screen: dark and still, while the fight goes on behind it. It tells where the player is and which free rewards are
/// ready.
/// </summary>
public sealed class SavingCtr : Component, IPanel
{
    const string Layer = "Saving";
    const int FirstSummonRow = 2;

    Label stage = null!;

    /// <summary>What surrounds the screen in a wide window when it isn't dark.</summary>
    string? around;

    int curField, maxField;

    /// <summary>The screen is on.</summary>
    public bool isSavingOn { get; private set; }

    public void Init()
    {
        SetField(1, 10);
        Events.AddListener(OnEvent, EVENT_TYPE.OPEN_SAVING, EVENT_TYPE.CLOSE_SAVING, EVENT_TYPE.REFRESH_SAVING);
    }

    protected override void OnCreated()
    {
        stage = Child<Label>("Stage");
        OnClick("Button", Close);
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        if (type == EVENT_TYPE.OPEN_SAVING) Open();
        else if (type == EVENT_TYPE.CLOSE_SAVING) Close(null);
        else Refresh();
    }

    /// <summary>Tells how far the stage is.</summary>
    public void SetField(int cur, int max)
    {
        (curField, maxField) = (cur, max);
        if (!isSavingOn) return;
        p_stage place = Data.p_stage;
        string land = Message.GetMessage(Data.r_continent_list.Find(c => c.continent_id == place.continent_id)?.continent_name);
        string field = place.boss_kill == 1 ? $"{cur}/{max}" : "∞";
        stage.Text = $"{land} - {place.chapter}\n{place.cur_stage} {Message.GetMessage("COMMON_STAGE")} {field}";
    }

    void Open()
    {
        if (isSavingOn) return;
        isSavingOn = true;
        Sound.StopBGM();
        Node.Layer = Layer;
        Scene.ShowOnly(saving: true);
        Node.Active = true;
        SetField(curField, maxField);
        Refresh();
    }

    void Close(Node? clicked)
    {
        if (!isSavingOn) return;
        isSavingOn = false;
        Scene.ShowOnly(saving: false);
        Node.Active = false;
        BattleSceneManager.Ins.battleBackGroundCtr.MapChange(Data.p_stage.continent_id); // the hero may have come to another land
    }

    protected override void OnShown() => (around, Host.Screen.Around) = (Host.Screen.Around, null);

    // Also when the scene ends meanwhile.
    protected override void OnHidden() => Host.Screen.Around = around;

    /// <summary>Marks what is ready. Every second.</summary>
    public void Refresh()
    {
        if (!isSavingOn) return;
        IReadOnlyList<Node> rows = Child("Ads/AdsBG/Table").Children;
        for (int row = 0; row < FirstSummonRow + Summons.ForAds.Length; row++) rows[row].Child("Check").Active = IsReady(row);
    }

    // A summon is ready only after its last second; the others already in it.
    static bool IsReady(int row) => row < FirstSummonRow ? Data.SecondsUntil(Ready(row)) <= 0 : Ready(row) < Data.serverTime.Reset_Time;

    static DateTime Ready(int row) => row switch
    {
        0 => Data.p_special_gift.reward_time,
        1 when Data.p_shop_list.Find(s => s.shop_id == Ids.AdFreeOffer) is p_shop bought =>
            bought.BuyTime.AddMinutes(Data.r_shop_list.Find(s => s.shop_id == Ids.AdFreeOffer)?.term ?? 0),
        1 => DateTime.MinValue,
        _ => Data.p_gacha_list.Find(g => g.gacha_id == Summons.ForAds[row - FirstSummonRow])?.last_buy_time + Summons.AdPause ?? DateTime.MinValue,
    };
}
