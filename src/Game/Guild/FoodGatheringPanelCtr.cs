/*
 * Shows the places for food under two tabs, the player's own and those where he can help, and
 * sends the requests that change them. Open draws what Data already holds and then asks the
 * server; answers lead back to UpdateFoodGatheringPanel, which goes by state to rebuild counter,
 * rows and countdown. The requests pass their follow-ups through Guild.ForMember, so these run
 * only while the player is still a member. New places are free once the reset time is over; before
 * that InitGatheringListPopupCtr asks first, and both ways end in Renewed.
 */
using System.Collections;

namespace Game;

/// <summary>Where members gather food: the player's own places, and those of others who could use a hand.</summary>
public sealed class FoodGatheringPanelCtr : GuildPanel, IReloaded
{
    public enum EXPEDITION_PANAL_STATE { GATHERING, SUPPORT }

    const string TitleClose = "BasePanel/Title/CloseButton", List = "Expedition/Scrollview";

    /// <summary>
    /// Half a second, so that the label is never much behind a clock that is read in whole seconds.
    /// </summary>
    static readonly Wait Tick = Wait.RealSeconds(0.5);

    EXPEDITION_PANAL_STATE state;
    /// <summary>
    /// The one countdown of the tab on show; each redraw stops it and starts another.
    /// </summary>
    Routine? countdown;

    IEnumerable<ExpeditionItemCtr> Rows => Child("Expedition/Scrollview/Grid").Children.Where(row => row.Active).Select(row => row.Get<ExpeditionItemCtr>());

    protected override void OnCreated()
    {
        base.OnCreated();
        OnClick("Time/ReflashButton", ClickReflashButton);
        OnClick("TabButton/GatheringButton/Normal", _ => ClickTabButton(EXPEDITION_PANAL_STATE.GATHERING));
        OnClick("TabButton/SupportButton/Normal", _ => ClickTabButton(EXPEDITION_PANAL_STATE.SUPPORT));
    }

    public void Open()
    {
        // Has to come first, because UpdateFoodGatheringPanel does nothing while the panel is
        // hidden.
        Show();
        Guild.OnClick(TitleClose, Close);
        OpenFromOnConnection(EXPEDITION_PANAL_STATE.GATHERING);
        // Has to follow OpenFromOnConnection, which shows this note whenever the list known so far
        // has nothing for the tab. The answer to Reload decides anew.
        Child("Empty").Active = false; // nobody has looked yet
        Reload();
    }

    public void Reload()
    {
        // Without a guild there is nothing to ask for, and both Me and ForMember rely on there
        // being one.
        if (Data.Guild != null) Requests.GuildExpeditionList(GuildCtr.Me, 0, Guild.ForMember(_ => UpdateFoodGatheringPanel()));
    }

    protected override void OnHidden()
    {
        // The title's button belongs to the whole screen. Open pointed it at this panel's Close,
        // so it is handed back here, however the panel came to be hidden.
        Guild.OnClick(TitleClose, Guild.ClickCloseButton);
        base.OnHidden();
    }

    protected override void Close(Node? clicked)
    {
        base.Close(clicked);
        Guild.Panel<GuildMainPanelCtr>().OpenMainLobby();
    }

    void ClickTabButton(EXPEDITION_PANAL_STATE tab)
    {
        Sound.Click();
        OpenFromOnConnection(tab);
        // Read after the tab was drawn, so it tells whether the new tab is empty. A tab with rows
        // is shown without asking again.
        if (Child("Empty").Active) Reload(); // somebody may have set out meanwhile
    }

    /// <summary>Shows one of the two tabs as it is now.</summary>
    public void OpenFromOnConnection(EXPEDITION_PANAL_STATE tab)
    {
        // Set before the redraw, which chooses places, limits and countdown by it.
        state = tab;
        bool isOwn = tab == EXPEDITION_PANAL_STATE.GATHERING;
        (Child("TabButton/GatheringButton/Normal").Active, Child("TabButton/GatheringButton/Highlight").Active) = (!isOwn, isOwn);
        (Child("TabButton/SupportButton/Normal").Active, Child("TabButton/SupportButton/Highlight").Active) = (isOwn, !isOwn);
        UpdateFoodGatheringPanel();
        Child<Scroll>(List).Reset();
    }

    void UpdateFoodGatheringPanel()
    {
        // Answers may come after the panel was closed; they have nothing to draw then.
        if (!Node.IsShown || Data.Guild is not { } guild) return;
        p_guild_member me = GuildCtr.Me;
        bool isOwn = state == EXPEDITION_PANAL_STATE.GATHERING;
        // One is granted to everybody and the guild's bonus comes on top. With a bonus of 2 and
        // one done, the counter reads 2/3.
        int most = (isOwn ? guild.box_product_bonus : guild.support_product_bonus) + 1, done = isOwn ? me.expedition_count : me.expedition_support_count;
        Child<Label>("FoodGatheringCount/Text").Text = Message.GetMessage(isOwn ? "GUILD_FOOD_GATHERING_DAILY_LIMIT" : "GUILD_GATHERING_SUPPORT_DAILY_LIMIT");
        Child<Label>("FoodGatheringCount/Counter").Text = $"[ffd54f]{most - done}[-]/{most}";
        List<p_guild_product> places = Data.p_guild_product_list.FindAll(isOwn ? IsOwn : CanHelp);
        Child("Empty").Active = places.Count == 0;
        // The index is the place's position among those shown in this tab, not its position in
        // Data's list.
        FillRows(List, "Expedition/ExpeditionItem", [.. places.Index()], (row, food) => row.Get<ExpeditionItemCtr>().Init(food.Index, state, food.Item), stays: true);

        (Child("Time").Active, Child("SupportCoolTime").Active) = (isOwn, !isOwn);
        // The old countdown must end first, or two would run at once, and the other tab's could
        // still reach the rows at its end.
        countdown?.Stop();
        countdown = Run(isOwn ? Count("Time/Label", me.expedition_reset_time, "GUILD_EXPEDITION_RESET_READY")
            : Count("SupportCoolTime/Label", me.expedition_support_reset_time, "GUILD_EXPEDITION_SUPPORT_READY"));
    }

    /// <summary>
    /// A place stays listed in state 0 or 1 until its reward has been taken.
    /// </summary>
    static bool IsOwn(p_guild_product food) => food.player_uid == Data.player_uid && food.product_state is 0 or 1 && !food.get_reward;

    /// <summary>
    /// A place with no helper (0) is listed only while its time runs. One that the player helps at
    /// stays after that, until he has taken his reward; one with another helper is left out.
    /// </summary>
    static bool CanHelp(p_guild_product food) =>
        food.player_uid != Data.player_uid && food.product_state == 1 && !food.supprot_get_reward && food.support_player_uid is var helper
        && (helper == Data.player_uid || helper == 0 && ExpeditionItemCtr.SecondsLeft(food) > 0);

    /// <summary>
    /// Writes the time left until end, then the ready message. When end has already passed, the
    /// loop is skipped and the message comes at once.
    /// </summary>
    IEnumerator Count(string path, DateTime end, string ready)
    {
        Label label = Child<Label>(path);
        for (int left; (left = Data.SecondsUntil(end)) > 0;)
        {
            label.ShowHours(left);
            yield return Tick;
        }
        label.Text = Message.GetMessage(ready);
        // Nothing else redraws the rows when the helper's wait is over, so they are told here. The
        // player's own tab needs no such step.
        if (state == EXPEDITION_PANAL_STATE.SUPPORT) foreach (ExpeditionItemCtr row in Rows) row.ActiveSupportButton();
    }

    /// <summary>New places cost nothing when their time has come.</summary>
    void ClickReflashButton(Node? button)
    {
        Sound.Click();
        p_guild_member me = GuildCtr.Me;
        // At exactly 0 seconds left the free way is taken, with flag 2; the popup sends flag 1,
        // which has a cost.
        if (Data.SecondsUntil(me.expedition_reset_time) > 0) Guild.Panel<InitGatheringListPopupCtr>().Open();
        else Requests.GuildExpeditionList(me, 2, Guild.ForMember(Renewed)).Frees(button!);
    }

    /// <summary>The answer to a request for new places is there.</summary>
    internal void Renewed(int code)
    {
        // Goes to the player's own places even when the answer is a refusal, so that the message
        // appears over a current list.
        OpenFromOnConnection(EXPEDITION_PANAL_STATE.GATHERING);
        string? why = code switch { -1 => "GUILD_EXPEDITION_REFLASH_FAIL", -2 => "GUILD_EXPEDITION_REFLASH_FAIL_2", _ => null };
        if (why != null) PopupManager.Ins.PopupCommonMsg(Message.GetMessage(why), "POPUP");
    }

    /// <summary>Sends a companion off.</summary>
    internal void Start(p_guild_product food, Node button) =>
        Requests.GuildExpeditionSet(GuildCtr.Me.member_uid, food.product_uid, Guild.ForMember(_ => UpdateFoodGatheringPanel())).Frees(button);

    internal void Support(p_guild_product food, Node button) =>
        Requests.GuildExpeditionSupportSet(GuildCtr.Me.member_uid, food.product_uid, Guild.ForMember(_ => UpdateFoodGatheringPanel())).Frees(button);

    /// <summary>Takes what the player has gathered, or helped to gather.</summary>
    internal void TakeHome(p_guild_product food, bool asHelper, Node button)
    {
        // The request names the place's owner, who is somebody else when the player helped. An
        // owner who is no longer in the member list is sent as 0.
        int owner = Data.p_guild_member_list.Find(m => m.player_uid == food.player_uid)?.member_uid ?? 0;
        Requests.GuildExpeditionRewardGet(owner, food, asHelper, Guild.ForMember(code =>
        {
            UpdateFoodGatheringPanel();
            // Only code 1 counts as paid out. The amounts come from food as it was when asked for,
            // since the answer replaces the list in Data.
            if (code == 1) GuildCtr.Receive(new(food.reward1_item_id, food.reward1_count, true), new(food.reward2_item_id, food.reward2_count, false));
            else GuildCtr.ShowNoReward();
        })).Frees(button);
    }
}

/// <summary>Asks before the places are renewed for dia.</summary>
public sealed class InitGatheringListPopupCtr : GuildQuestion
{
    /// <summary>
    /// The popup stays open until the answer is there, then makes way for the panel, which shows
    /// the new places or the reason for a refusal.
    /// </summary>
    protected override void Confirm(Node button) => Requests.GuildExpeditionList(GuildCtr.Me, 1, Guild.ForMember(code =>
    {
        Node.Active = false;
        Guild.Panel<FoodGatheringPanelCtr>().Renewed(code);
    })).Frees(button);

    public void Open()
    {
        Show();
        Child<Label>("Panel/Main/ConfirmButton/Cost").SetText($"{Data.GuildSystem.expedition_reflash_item_cost}");
    }
}
