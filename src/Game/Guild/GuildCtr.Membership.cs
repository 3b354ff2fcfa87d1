using System.Collections;

namespace Game;

// How the player gets into a guild, and out of it.
public sealed partial class GuildCtr
{
    const int Failed = -3;

    /// <summary>How often the player has left a guild or closed it, or was told that one has taken him in or that he is no member any more.</summary>
    int changes;

    /// <summary>The player as a member of his guild.</summary>
    public static p_guild_member Me => Data.p_guild_member_list.Single(m => m.player_uid == Data.player_uid);

    /// <summary>Founds a guild. Without success the player is back at the door.</summary>
    public void Create(string name, int level, JOIN_TYPE type) => Requests.GuildCreate(name, level, type, code =>
    {
        string? why = code switch { 0 => "GUILD_AREADY_JOINED_A_GUILD", -2 => "GUILD_TEXT_CREATE_FAIL_SAME_NAME", -3 => "GUILD_TEXT_JOIN_FAIL_TIME_REMAIN", _ => null };
        if (why != null) PopupManager.Ins.PopupCommonMsg(Message.GetMessage(why));
        ReopenState();
    });

    /// <summary>Joins a guild, or asks it.</summary>
    public void Join(p_guild guild) => Requests.GuildRequest(guild.guild_uid, (code, lists) =>
    {
        string? why = code switch
        {
            3 => "GUILD_AREADY_JOINED_A_GUILD",
            -1 => "GUILD_MEMBER_FULL",
            -2 => "GUILD_TEXT_REQUEST_FAIL_LEVEL_LOW",
            -3 => "GUILD_TEXT_JOIN_FAIL_TIME_REMAIN",
            _ => null,
        };
        p_guild now = lists?.Guilds.Find(g => g.guild_uid == guild.guild_uid) ?? guild; // it may ask for more than it did
        if (why != null) PopupManager.Ins.PopupCommonMsg(Message.GetMessage(why).Replace("#value", $"{now.join_level_type}", StringComparison.Ordinal));
        if (code == 1) ReopenState();
        else if (code == 3) Requests.GuildDataGet(ReopenState); // the answer didn't say which guild
        else if (code == 2 && Node.IsShown)
        {
            Panel<GuildListPanelCtr>().Node.Active = false;
            Panel<WaitToJoinGuildListPanelCtr>().Open(lists);
        }
    });

    /// <summary>Leads a player in who has been taken in meanwhile, unless he is inside by now.</summary>
    public void EnterIfMember()
    {
        if (Data.Guild != null && Node.IsShown && !Panel<GuildMainPanelCtr>().Node.IsShown) ReopenState();
    }

    void ReopenState()
    {
        if (!Node.IsShown) return;
        AllPanelClose();
        OpenState();
    }

    /// <summary>The player has left his guild or closed it, or learns why he can't.</summary>
    public void Left(int code, string refusal)
    {
        if (Data.Guild == null)
        {
            changes++;
            CloseGuildPanel();
            return;
        }
        UpdateGuildInfo();
        Scene.uiManager!.Renew();
        if (code != Failed) PopupManager.Ins.PopupCommonMsg(Message.GetMessage(refusal));
    }

    /// <summary>Closes one of the management's popups, and shows there what has changed.</summary>
    public void BackToManagement(GuildPanel popup)
    {
        if (!popup.Node.IsShown) return;
        popup.Node.Active = false;
        Panel<GuildManagementPopupCtr>().Open();
    }

    /// <summary>
    /// What follows an answer about the player's guild. Whoever turns out to be in none any more is led out instead, whatever was asked.
    /// Who has left it himself meanwhile isn't told.
    /// </summary>
    public Action<int> ForMember(Action<int> then)
    {
        (string guild, int before) = (Data.Guild!.guild_name, changes);
        return code =>
        {
            if (Data.Guild != null && Data.p_guild_member_list.Exists(m => m.player_uid == Data.player_uid)) then(code);
            else if (changes == before) FireFromGuild(guild);
        };
    }

    /// <summary>A guild may have taken the player in, or he may have lost his. He is told; whoever is looking at the screen is led in or out.</summary>
    public void CheckMembership()
    {
        int before = changes; // others may ask at the same time
        Action<int> then = Data.Guild == null ? _ => Welcome(before) : ForMember(_ => ChatManager.Ins.SubscribedGuildChannel(true)); // he is still there
        Requests.GuildDataGet(() =>
        {
            then(1);
            Scene.uiManager!.Renew();
            Events.PostNotification(EVENT_TYPE.CHAT_REFRESH, this);
        });
    }

    void Welcome(int before)
    {
        if (Data.Guild is not { } guild || changes != before) return;
        changes++;
        if (Node.IsShown) EnterIfMember();
        else Scene.uiManager!.Run(Say("UI_GUILD_TAKEN_IN", guild.guild_name));
    }

    /// <summary>Tells the player that he is no member any more, and closes the screen with all that it has asked him.</summary>
    void FireFromGuild(string guild)
    {
        changes++;
        if (Node.IsShown && PopupManager.Ins.IsOpen) PopupManager.Ins.DestroyPopUpOneBtn(null);
        Scene.uiManager!.Run(Say("GUILD_TEXT_FIRE_FROM_GUILD", guild));
        if (Data.Guild != null) Requests.GuildDataGet(null); // the answer was only about members
        CloseGuildPanel();
    }

    // It may come while he is being told or asked something else.
    static IEnumerator Say(string keyword, string guild)
    {
        while (PopupManager.Ins.IsOpen) yield return null;
        PopupManager.Ins.PopupCommonMsg(Message.GetMessage(keyword, [guild]));
    }
}
