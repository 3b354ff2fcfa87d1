/*
 * Asks before a vice master is appointed or dismissed, a member is sent away, or the guild is
 * handed over. Open keeps the type and the member, and Confirm picks the request that fits them.
 * Then builds what follows the answer: it closes the popup, gives the reason for a refusal, and
 * refreshes the member list and the guild's info.
 */
namespace Game;

/// <summary>Asks before a member gets or loses a place.</summary>
public sealed class GuildManagingConfirmPopupCtr : GuildQuestion
{
    public enum POPUP_TYPE { VICE_MASTER, FIRE_MEMEBER, MASTER_ABANDONMENT }

    const int Appoint = 1, Dismiss = 2;

    POPUP_TYPE type;
    p_guild_member member = null!;

    /// <summary>
    /// VICE_MASTER covers both directions: for a member who already is a vice master the question
    /// is about dismissal, for another about appointment. Confirm decides by the tier again.
    /// </summary>
    public void Open(POPUP_TYPE what, p_guild_member target)
    {
        (type, member) = (what, target);
        (string title, string text) = type switch
        {
            POPUP_TYPE.FIRE_MEMEBER => ("GUILD_FIRE_BUTTON", "GUILD_MAMAGING_TEXT_FIRE_MEMBER"),
            POPUP_TYPE.MASTER_ABANDONMENT => ("GUILD_MASTER_ABANDONMENT", "GUILD_MAMAGING_TEXT_MASTER_ABANDONMENT"),
            _ when member.tier == GUILD_TIER.VICE_MASTER => ("GUILD_VICE_MASTER_MANAGING_2", "GUILD_MAMAGING_TEXT_VICE_MASTER_2"),
            _ => ("GUILD_VICE_MASTER_MANAGING_1", "GUILD_MAMAGING_TEXT_VICE_MASTER_1"),
        };
        Ask(member.player_name + "\n" + Message.GetMessage(text));
        Child<Label>("Panel/Title").Text = Message.GetMessage(title);
    }

    protected override void Confirm(Node button)
    {
        ServerRequest request = type switch
        {
            POPUP_TYPE.FIRE_MEMEBER => Requests.GuildLeave(member, isFire: true, Then("GUILD_TEXT_FIRE_FAIL_FOR_TARGET_MEMEBER_TIRE")),
            POPUP_TYPE.MASTER_ABANDONMENT => Requests.GuildMasterAbandonment(member.member_uid, Then("GUILD_TEXT_FAIL_FOR_LEAVE_MEMBER")),
            _ => Requests.GuildAppointmentViceMaster(member.member_uid, member.tier == GUILD_TIER.MEMBER ? Appoint : Dismiss,
                Then("GUILD_TEXT_FAIL_FOR_LEAVE_MEMBER", "GUILD_TEXT_FAIL_VICE_GUILD_MASTER_EXCESS_CAPACITY")),
        };
        request.Frees(button);
    }

    /// <param name="refused">Says why the answer was 0.</param>
    /// <param name="full">Says why it was -1; none when that means nothing.</param>
    Action<int> Then(string refused, string? full = null) => Guild.ForMember(code =>
    {
        Node.Active = false;
        // Only a text passes the pattern. Code 1 gives null and shows nothing, and so does -1 when
        // the caller named no text for it.
        if (code switch { 0 => refused, -1 => full, _ => null } is { } why) PopupManager.Ins.PopupCommonMsg(Message.GetMessage(why));
        GuildMemberPopupCtr members = Guild.Panel<GuildMemberPopupCtr>();
        // Only a list that is on screen is opened anew, to show the changed tiers and members.
        if (members.Node.IsShown) members.Open();
        Guild.UpdateGuildInfo();
    });
}
