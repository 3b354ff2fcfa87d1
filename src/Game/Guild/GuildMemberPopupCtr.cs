/*
 * Shows the guild's members and the buttons that the player's own tier allows. A button first arms
 * an action in selecting; each redraw then lights the matching button and hands the armed action
 * to the rows. Open clears the selection and starts the list at its top, while Renew redraws with
 * the selection and the place in the list kept. The order comes from GuildSortPopupCtr, whose
 * confirm button opens this popup again.
 */
using SkiaSharp;
using POPUP_TYPE = Game.GuildManagingConfirmPopupCtr.POPUP_TYPE;

namespace Game;

/// <summary>The guild's members, and what one's own role lets one do with them: first what, then with whom.</summary>
public sealed class GuildMemberPopupCtr : GuildPanel, IRenewed
{
    /// <summary>
    /// The paths are relative to "Panel/Main/". FIRE_MEMEBER stands here twice, for the master's
    /// and the vice master's button; both are marked together, but only the group of the player's
    /// own tier is active.
    /// </summary>
    static readonly (string Button, POPUP_TYPE What)[] Choices =
    [
        ("GuildMasterButton/FireButton", POPUP_TYPE.FIRE_MEMEBER), ("GuildMasterButton/ViceMasterManaging", POPUP_TYPE.VICE_MASTER),
        ("GuildMasterButton/GuildMasterAbandonment", POPUP_TYPE.MASTER_ABANDONMENT), ("GuildViceMasterButton/FireButton", POPUP_TYPE.FIRE_MEMEBER),
    ];

    static readonly SKColor Ink = new(42, 24, 56);

    /// <summary>
    /// Null while nothing is armed; the list then includes the master too.
    /// </summary>
    POPUP_TYPE? selecting;

    protected override void OnCreated()
    {
        base.OnCreated();
        OnClick("Panel/CloseButton", Close);
        OnClick("Panel/Main/SortButton", _ =>
        {
            Sound.Click();
            Guild.Panel<GuildSortPopupCtr>().Open();
        });
        foreach (var (button, what) in Choices) Selects(button, what);
        OnClick("Panel/Main/GuildViceMasterButton/Leave", ClickGuildLeave);
        OnClick("Panel/Main/GuildMemberButton/Leave", ClickGuildLeave);
    }

    // The second tap ends the selection.
    void Selects(string button, POPUP_TYPE what) => OnClick("Panel/Main/" + button, _ =>
    {
        Sound.Click();
        selecting = selecting == what ? null : what;
        UpdateGuildMemeberPopup();
    });

    static void ClickGuildLeave(Node? clicked)
    {
        Sound.Click();
        Guild.Panel<GuildLeaveConfirmPopupCtr>().Open();
    }

    public void Open()
    {
        Show();
        selecting = null;
        UpdateGuildMemeberPopup();
    }

    public void Renew()
    {
        // Data.Guild becomes null when a reply says that the player is in no guild, and the redraw
        // reads it without asking.
        if (Data.Guild != null) UpdateGuildMemeberPopup(stays: true);
    }

    void UpdateGuildMemeberPopup(bool stays = false)
    {
        p_guild guild = Data.Guild!;
        Child<Label>("Panel/Main/MemberCount/Label").Text = Message.GetMessage("GUILD_MEMBER_POPUP_MEMBER_COUNT",
            [$"{guild.current_member_count:D2}", $"{GuildCtr.GetGuildMaxMemberCount(guild, Data.p_guild_treasure_list):D2}"]);

        GUILD_TIER own = GuildCtr.Me.tier;
        Child("Panel/Main/GuildMasterButton").Active = own == GUILD_TIER.MASTER;
        Child("Panel/Main/GuildViceMasterButton").Active = own == GUILD_TIER.VICE_MASTER;
        Child("Panel/Main/GuildMemberButton").Active = own == GUILD_TIER.MEMBER;
        Node fire = Child("Panel/Main/GuildViceMasterButton/FireButton");
        // Without the right to fire, a vice master still sees the button, but half transparent and
        // untouchable.
        fire.Touchable = guild.vice_guild_master_permission.HasFlag(VICE_GUILD_MASTER_PERMISSION.FIRE_GUILD_MEMBER);
        fire.Alpha = fire.Touchable ? 1 : 0.5f;
        foreach (var (button, what) in Choices)
        {
            bool on = selecting == what;
            Child<Sprite>("Panel/Main/" + button).Image = on ? "btn_division_on" : "ui_btn_soft";
            Child<Label>($"Panel/Main/{button}/Label").Ink(on ? SKColors.White : Ink, on ? TabLook.Strip.Outline : SKColors.Transparent);
        }

        // While an action is armed, the master's row drops out, so none of the actions can be
        // aimed at him: a guild of one master and seven others shows eight rows, then seven.
        List<p_guild_member> members = GuildSortPopupCtr.Sorted(Data.p_guild_member_list).FindAll(m => selecting == null || m.tier != GUILD_TIER.MASTER);
        FillRows("Panel/Main/Scrollview", "Panel/Main/GuildMemberItem", members, (row, member) => row.Get<GuildMemberItemCtr>().Init(member, selecting), stays);
    }
}
