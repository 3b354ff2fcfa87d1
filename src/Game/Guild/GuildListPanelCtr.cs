/*
 * Fills a list with guilds from the server, either a choice or those that match a name. Open, the
 * refresh button and callers with a name go through Load, whose answer reaches Fill only while it
 * is the latest and the panel is shown. The button of a row hands its guild to the info popup, and
 * closing leads back to GuildJoinSelectCtr.
 */
namespace Game;

/// <summary>Guilds that one can join: a choice, or what a search has found.</summary>
public sealed class GuildListPanelCtr : GuildPanel
{
    int asked;

    protected override void OnCreated()
    {
        base.OnCreated();
        OnClick("Title/CloseButton", Close);
        OnClick("Buttons/RefreshButton", button =>
        {
            Sound.Click();
            Load().Frees(button!);
        });
        OnClick("Buttons/SearchButton", _ =>
        {
            Sound.Click();
            Guild.Panel<GuildSearchPopupCtr>().Open();
        });
        OnClick("Buttons/WaitToJoinButton", _ =>
        {
            Sound.Click();
            Node.Active = false;
            Guild.Panel<WaitToJoinGuildListPanelCtr>().Open();
        });
    }

    public void Open()
    {
        Show();
        Load();
    }

    /// <summary>Asks for guilds. The rows stay until others come, and an answer that is out of date changes nothing.</summary>
    /// <param name="name">A part of their names; none for a choice.</param>
    public ServerRequest Load(string? name = null)
    {
        // Each call takes its own number. If a second Load starts before the first is answered,
        // question is 1 while asked is 2, and the first answer is dropped.
        int question = ++asked;
        return Requests.GuildRecommendList(name, lists =>
        {
            if (lists != null && question == asked && Node.IsShown) Fill(lists);
        });
    }

    void Fill(GuildLists lists)
    {
        // Of gives null for a guild whose master is missing, and OfType drops it, so Empty also
        // appears when the answer held only such guilds.
        List<GuildIntro> guilds = [.. lists.Guilds.Select(g => lists.Of(g.guild_uid)).OfType<GuildIntro>()];
        Child("Empty").Active = guilds.Count == 0;
        FillRows("Scrollview", "GuildListItem", guilds, ShowRow);
    }

    static void ShowRow(Node row, GuildIntro intro)
    {
        ShowGuild(row, intro);
        p_guild guild = intro.Guild;
        row.Child<Label>("JoinButton/Condition/Lv/Label").Text = guild.join_level_type == 0 ? "001" : $"{guild.join_level_type}";
        row.Child<Label>("JoinButton/Condition/State/Label").Text =
            Message.GetMessage(guild.join_type == JOIN_TYPE.FREE_JOIN ? "GUILD_SIGN_UP_IMMEDIATELY" : "GUILD_JOIN_REQUEST");
        row.Child("JoinButton").Clicked = _ =>
        {
            Sound.Click();
            Guild.Panel<GuildInfoPopupCtr>().OpenFromGuildListPanel(intro);
        };
    }

    protected override void Close(Node? clicked)
    {
        base.Close(clicked);
        Guild.Panel<GuildJoinSelectCtr>().Open();
    }
}
