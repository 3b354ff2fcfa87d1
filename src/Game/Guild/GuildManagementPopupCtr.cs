/*
 * Offers the management options and allows each by the player's tier and, for a vice master, by
 * the rights the guild grants. Open sets the buttons at once and asks for the applicants; the
 * answer fills in their number and sets the buttons again, because JoinManaging depends on it.
 * Option connects a button with what it opens, and Allow locks and fades it.
 */
namespace Game;

/// <summary>What the master and the vice masters look after. What one may not do is pale.</summary>
public sealed class GuildManagementPopupCtr : GuildPanel
{
    /// <summary>
    /// Null until the request of Open is answered. JoinManaging stays locked that long, which is
    /// why its handler passes the list on without a check.
    /// </summary>
    Applicants? applicants;

    protected override void OnCreated()
    {
        base.OnCreated();
        OnClick("Panel/CloseButton", Close);
        Option("GuildJoinConditionSet", () => Guild.Panel<GuildJoinConditionPopupCtr>().Open());
        Option("GuildCommentSet", () => Guild.Panel<WirteCommentPopupCtr>().Open());
        Option("ViceMasterAuthoritySetting", () => Guild.Panel<ViceGuildMasterManagementPopupCtr>().Open());
        Option("GuildDisband", () => Guild.Panel<GuildDismantlingConfirmPopupCtr>().Open());
        Option("MemberManagement", () =>
        {
            Node.Active = false;
            Guild.Panel<GuildMemberPopupCtr>().Open();
        });
        Option("JoinManaging", () =>
        {
            Node.Active = false;
            // The main panel lies outside this popup, so it has to be hidden separately before the
            // list of applicants opens.
            Guild.Panel<GuildMainPanelCtr>().Node.Active = false;
            Guild.Panel<RequestJoinUserListPanelCtr>().Open(applicants!);
        });
    }

    void Option(string name, Action open) => OnClick($"Panel/Main/OptionList/{name}/SettingButton", _ =>
    {
        Sound.Click();
        open();
    });

    public void Open()
    {
        Show();
        Child<Label>("Panel/Main/OptionList/GuildJoinConditionSet/ConditionLabel").Text = Condition(Data.Guild!);
        Child("Panel/Main/OptionList/JoinManaging/ConditionLabel").Active = false;
        // Drops the list of an earlier opening, so that JoinManaging waits for a fresh one.
        applicants = null;
        SetButtonStateByMemberState();
        Requests.GuildRequestUserList(Data.Guild!.guild_uid, answer =>
        {
            // By the time of the answer the popup may be closed or the guild gone, and GuildCtr.Me
            // is read further down. A null answer leaves JoinManaging locked.
            if (answer == null || !Node.IsShown || Data.Guild == null) return;
            applicants = answer;
            Child("Panel/Main/OptionList/JoinManaging/ConditionLabel").Active = true;
            Child<Label>("Panel/Main/OptionList/JoinManaging/ConditionLabel").Text =
                Message.GetMessage("GUILD_JOIN_MANAGING_INFO").Replace("#value", $"{answer.Requests.Count:N0}", StringComparison.Ordinal);
            SetButtonStateByMemberState();
        });
    }

    void SetButtonStateByMemberState()
    {
        GUILD_TIER tier = GuildCtr.Me.tier;
        bool isMaster = tier == GUILD_TIER.MASTER, isLeader = isMaster || tier == GUILD_TIER.VICE_MASTER;
        // The && binds before the ||: the master may do everything, a vice master only what the
        // guild's flags grant, and a plain member nothing even where the flag is set.
        bool May(VICE_GUILD_MASTER_PERMISSION right) => isMaster || isLeader && Data.Guild!.vice_guild_master_permission.HasFlag(right);
        Allow("GuildJoinConditionSet", May(VICE_GUILD_MASTER_PERMISSION.GUILD_JOIN_CONDITION_SET));
        Allow("GuildCommentSet", isLeader);
        Allow("MemberManagement", isLeader);
        Allow("JoinManaging", applicants != null && May(VICE_GUILD_MASTER_PERMISSION.NEW_GUILD_MEMBER_JOIN));
        Allow("ViceMasterAuthoritySetting", isMaster);
        Allow("GuildDisband", isMaster);
    }

    void Allow(string option, bool may)
    {
        Node button = Child($"Panel/Main/OptionList/{option}/SettingButton");
        button.Touchable = may;
        button.Alpha = may ? 1 : 0.5f;
    }
}
