namespace Game;

/// <summary>What a member sees: the lobby and the missions. The third tab leads out to gather food, on a panel of its own that covers this one.</summary>
public sealed class GuildMainPanelCtr : GuildPanel
{
    public enum GUILD_MAIN_STATE { LOBBY, FOOD_GATHERING, MISSION }

    static readonly string[] Tabs = ["LobbyButton", "FoodGatheringButton", "MissionButton"];

    GUILD_MAIN_STATE state;

    public GuildMainLobbyCtr GetGuildMainLobbyCtr => Child<GuildMainLobbyCtr>("Lobby");

    public GuildMainMissionCtr GetGuildMainMissionCtr => Child<GuildMainMissionCtr>("Mission");

    protected override void OnCreated()
    {
        foreach ((int i, string tab) in Tabs.Index())
            OnClick($"TabButton/{tab}/Normal", _ =>
            {
                Sound.Click();
                Choose((GUILD_MAIN_STATE)i);
            });
    }

    public void Open()
    {
        Node.Active = true;
        OpenMainLobby();
    }

    /// <summary>Back to the lobby, also from the food.</summary>
    public void OpenMainLobby() => Choose(GUILD_MAIN_STATE.LOBBY);

    void Choose(GUILD_MAIN_STATE tab)
    {
        state = tab;
        foreach ((int i, string name) in Tabs.Index()) Child($"TabButton/{name}/Highlight").Active = i == (int)state;
        Child("TabButton").Active = state != GUILD_MAIN_STATE.FOOD_GATHERING;
        GetGuildMainLobbyCtr.Node.Active = GetGuildMainMissionCtr.Node.Active = false;
        switch (state)
        {
            case GUILD_MAIN_STATE.LOBBY:
                GetGuildMainLobbyCtr.Open();
                break;
            case GUILD_MAIN_STATE.FOOD_GATHERING:
                Guild.Panel<FoodGatheringPanelCtr>().Open();
                break;
            case GUILD_MAIN_STATE.MISSION:
                GetGuildMainMissionCtr.Open();
                break;
        }
    }
}
