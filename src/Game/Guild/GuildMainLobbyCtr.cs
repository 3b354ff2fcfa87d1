/*
 * Draws the lobby from the shared guild data. UpdateGuildInfo fills in the name, level, master,
 * attendance and figures at once, then asks for the history, which arrives later. Open shows the
 * panel and draws it; Reload fetches the guild's data first, then draws and has the UI manager
 * renew the rest. While the panel is hidden or there is no guild, UpdateGuildInfo changes nothing.
 */
using SkiaSharp;

namespace Game;

/// <summary>Where the guild meets: how it stands, who is there, and what has happened.</summary>
public sealed class GuildMainLobbyCtr : GuildPanel, IReloaded
{
    const string Attendance = "Info/Bottom/Buttons/AttendanceButton", Log = "EventLog/Log/Scrollview";

    static readonly SKColor Grey = new(52, 52, 52), Brown = new(100, 34, 0), Cream = new(254, 238, 215);

    /// <summary>
    /// The history request sent last; UpdateNews compares with it to recognise an answer that is
    /// out of date.
    /// </summary>
    ServerRequest? news;

    protected override void OnCreated()
    {
        base.OnCreated();
        Opens("Info/Bottom/MemberCount", () => Guild.Panel<GuildMemberPopupCtr>().Open());
        Opens("Info/Bottom/Buttons/TreasureButton", () => Guild.Panel<GuildTreasurePopupCtr>().Open());
        Opens("Info/Bottom/Buttons/EffectButton", () => Guild.Panel<GuildLevelEffectPopupCtr>().Open());
        Opens(Attendance, () => Guild.Panel<AttendanceCheckPopupCtr>().Open());
        Opens("Info/Master/MasterButton/GuildManagementButton", () => Guild.Panel<GuildManagementPopupCtr>().Open());
        Opens("Info/Master/MasterButton/GuildNoticeButton", () => Guild.Panel<WriteNoticePopupCtr>().Open());
    }

    void Opens(string button, Action open) => OnClick(button, _ =>
    {
        Sound.Click();
        open();
    });

    public void Open()
    {
        Node.Active = true;
        // Done here and not in UpdateGuildInfo, which also runs while the player may be reading
        // the log.
        Child<Scroll>(Log).Reset();
        UpdateGuildInfo();
    }

    /// <summary>Everybody can attend again.</summary>
    public void Reload()
    {
        if (Data.Guild == null) return;
        Action<int> then = Guild.ForMember(_ =>
        {
            UpdateGuildInfo();
            Scene.uiManager!.Renew();
        });
        // GuildDataGet calls back without a code, but the action from ForMember takes one, so 1 is
        // handed in.
        Requests.GuildDataGet(() => then(1));
    }

    /// <summary>Shows the guild as it is now.</summary>
    public void UpdateGuildInfo()
    {
        if (!Node.IsShown || Data.Guild is not { } guild) return;
        p_guild_member me = GuildCtr.Me;
        Child<Label>("Info/GuildName/NameLabel").Text = guild.guild_name;
        Child<Label>("Info/Level/Label").SetText($"Lv.{guild.guild_level}");
        Child<Bar>("Info/Level/ProgressBar").Value = PartOfLevel(guild);
        Child<Label>("Info/Bottom/MemberCount/Label").Text = Message.GetMessage("GUILD_MAIN_PANEL_MEMBER_COUNT",
            [$"{guild.current_member_count:D2}", $"{GuildCtr.GetGuildMaxMemberCount(guild, Data.p_guild_treasure_list):D2}"]);
        // When the master is not in the member list, the label keeps the text it had.
        if (Data.p_guild_member_list.Find(m => m.player_uid == guild.guild_master_uid) is { } master) Child<Label>("Info/Master/MasterName/Label").Text = master.player_name;
        Child<Label>("Info/Master/Notice").Text = guild.guild_notice;
        Child("Info/Master/MasterButton").Active = me.tier != GUILD_TIER.MEMBER;
        // The button locks only when both attendances are done; with one of them open it can still
        // be pressed.
        ShowAttendance(me.attendance_normal && me.attendance_special);
        // Those with the most flags come first, so when there are more members than places, the
        // ones with the fewest stay out of the hall.
        GuildMemberSkeletonModelUpdate(Data.p_guild_member_list.OrderByDescending(m => m.get_flag_count));
        UpdateNews(guild);
    }

    /// <summary>How far the guild has come from its level's beginning to the next one's.</summary>
    static float PartOfLevel(p_guild guild)
    {
        int Start(int level) => Data.r_guild_level_list.Single(l => l.guild_level == level).guild_exp;
        // The highest level has no next row, so the bar is simply full. Without this exit, Single
        // would throw for the level after it.
        if (guild.guild_level == Data.r_guild_level_list.Max(l => l.guild_level)) return 1;
        int low = Start(guild.guild_level);
        // If this level starts at 100 and the next at 300, 150 experience gives 50 / 200 = 0.25.
        // The cast comes before the division to keep the fraction.
        return (float)(guild.guild_exp - low) / (Start(guild.guild_level + 1) - low);
    }

    void ShowAttendance(bool isDone)
    {
        Node button = Child(Attendance);
        button.Touchable = !isDone;
        button.Look(isDone ? "guild_btn2" : "guild_btn3", isDone ? Grey : Brown, isDone ? SKColors.White : Cream);
    }

    /// <summary>The first members stand in the hall, each in what he wears.</summary>
    void GuildMemberSkeletonModelUpdate(IEnumerable<p_guild_member> members)
    {
        IReadOnlyList<Node> places = Child("Room/Member").Children;
        // Cleared first because Zip stops at the shorter side: places beyond the last member, or
        // of a member without an account, would otherwise keep an old figure.
        foreach (Node place in places) place.Active = false;
        foreach ((Node place, p_guild_member member) in places.Zip(members))
        {
            if (GuildCtr.AccountOf(member) is not { } account) continue;
            place.Active = true;
            FigureView figure = place.Get<FigureView>();
            if (GuildCtr.SetPlayerSkeleton(figure, account)) figure.Mirrored = Host.Random.Next(2) == 1;
        }
    }

    // Of several answers the last one counts.
    void UpdateNews(p_guild guild)
    {
        ServerRequest? asked = null;
        // The callback needs its own request to compare with news, but that exists only once the
        // call returns. So asked is declared before and caught by the lambda.
        asked = news = Requests.GuildHistory(guild.guild_uid, history =>
        {
            // A null history empties the log.
            if (asked == news && Node.IsShown) FillRows(Log, "EventLog/Log/GuildLogItem", history ?? [], (row, item) => row.Get<GuildHistoryItemCtr>().Init(item), stays: true);
        });
    }
}
