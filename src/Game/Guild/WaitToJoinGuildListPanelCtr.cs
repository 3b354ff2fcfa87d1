namespace Game;

/// <summary>Guilds that have yet to answer the player.</summary>
public sealed class WaitToJoinGuildListPanelCtr : GuildPanel
{
    protected override void OnCreated()
    {
        base.OnCreated();
        OnClick("Title/CloseButton", Close);
    }

    /// <summary>Opens with the requests as they are now.</summary>
    public void Open()
    {
        Show();
        Requests.GuildRequestList(Renew);
    }

    /// <summary>Shows the lists that an answer has brought. A request that is gone may have been accepted: then the player is led into his guild.</summary>
    public void Renew(GuildLists? lists) => Requests.GuildDataGet(() =>
    {
        if (Data.Guild != null) Guild.EnterIfMember();
        else if (Node.IsShown) Open(lists);
    });

    /// <summary>Opens with lists that have just come; without any the rows stay as they are.</summary>
    public void Open(GuildLists? lists)
    {
        Show();
        if (lists == null) return;
        var waiting = Data.p_guild_request_list.Select(request => (Request: request, Intro: lists.Of(request.guild_uid)!)).Where(w => w.Intro != null).ToList();
        Child("Empty").Active = Data.p_guild_request_list.Count == 0;
        FillRows("Scrollview", "WaitToJoinItem", waiting, (row, w) => ShowRow(row, w.Request, w.Intro));
    }

    static void ShowRow(Node row, p_guild_request request, GuildIntro intro)
    {
        ShowGuild(row, intro);
        row.Child("Buttons/InfoButton").Clicked = _ =>
        {
            Sound.Click();
            Guild.Panel<GuildInfoPopupCtr>().OpenFromWaitToJoinGuildListPanel(intro);
        };
        row.Child("Buttons/CancelButton").Clicked = _ =>
        {
            Sound.Click();
            Guild.Panel<GuildJoinCancelPopupCtr>().Open(intro.Guild, request);
        };
    }

    protected override void Close(Node? clicked)
    {
        base.Close(clicked);
        Guild.Panel<GuildListPanelCtr>().Open();
    }
}
