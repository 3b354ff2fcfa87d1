namespace Game;

/// <summary>The guild's screen. It opens where the player stands: in his guild, or at the door of all guilds.</summary>
public sealed partial class GuildCtr : Component, IScreen
{
    GuildPanel[] panels = [];
    ServerRequest? opening;

    protected override void OnCreated()
    {
        OnClick("BasePanel/Title/CloseButton", ClickCloseButton);
        panels = [.. Child("BasePanel").Children.Concat(Child("BasePanel/AnchorCenter").Children).Select(panel => panel.TryGet<GuildPanel>()).OfType<GuildPanel>()];
    }

    /// <summary>The panel or popup with this controller.</summary>
    public T Panel<T>() where T : GuildPanel => panels.OfType<T>().Single();

    public void AllPanelClose()
    {
        foreach (GuildPanel panel in panels) panel.Node.Active = false;
    }

    /// <summary>Shows the guild as it is known. What has changed since follows with the answer.</summary>
    public void Open()
    {
        Node.Active = true;
        AllPanelClose();
        Scene.PushBack(ClickCloseButton);
        OpenState();
        if (opening is { IsRunning: true }) return;
        Action<int> then = Data.Guild == null ? _ => EnterIfMember() : ForMember(_ =>
        {
            UpdateGuildInfo();
            Scene.uiManager!.Renew();
        });
        opening = Requests.GuildDataGet(() => then(1));
    }

    /// <summary>Shows the player's guild, or the way into one. Who has closed the screen meanwhile isn't called back.</summary>
    public void OpenState()
    {
        if (!Node.IsShown) return;
        if (Data.Guild != null) Panel<GuildMainPanelCtr>().Open();
        else Panel<GuildJoinSelectCtr>().Open();
    }

    /// <param name="clicked">None when the back key does it.</param>
    public void ClickCloseButton(Node? clicked)
    {
        Sound.Click();
        CloseGuildPanel();
    }

    public void CloseGuildPanel()
    {
        Scene.BackButtonList.Remove(ClickCloseButton);
        Node.Active = false;
    }

    /// <summary>Shows anew what the lobby says about the guild.</summary>
    public void UpdateGuildInfo() => Panel<GuildMainPanelCtr>().GetGuildMainLobbyCtr.UpdateGuildInfo();

    /// <summary>Shows what was received.</summary>
    public static void RewardPopup(params List<reward_item> rewards)
    {
        if (rewards.Count > 0) Scene.uiManager!.itemGetPopUpCtr?.Open(false, rewards, ItemGetPopUpCtr.TITLE_TYPE.ITEM_GET);
    }

    public static int GetGuildMaxMemberCount(p_guild guild, p_guild_treasure? treasure) => guild.max_member_count + (treasure?.treasure_value ?? 0);

    public static int GetGuildMaxMemberCount(p_guild guild, List<p_guild_treasure> treasures) =>
        GetGuildMaxMemberCount(guild, treasures.SingleOrDefault(t => t.treasure_id == Ids.LongTable));
}
