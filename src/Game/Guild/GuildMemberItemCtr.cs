/*
 * Fills one row of the member list with level, name, flags, last visit, portrait and tier. The
 * selecting argument of Init decides its form: null shows the last visit, while a type shows a
 * button that opens GuildManagingConfirmPopupCtr with that type and this member.
 */
using SkiaSharp;

namespace Game;

/// <summary>A member in the list. While somebody is to be chosen, a button takes the place of his last visit.</summary>
public sealed class GuildMemberItemCtr : Component
{
    static readonly SKColor MasterInk = new(242, 103, 34), MemberInk = new(33, 60, 152);

    /// <param name="selecting">What shall be done with whoever is chosen; none shows the plain row.</param>
    public void Init(p_guild_member member, GuildManagingConfirmPopupCtr.POPUP_TYPE? selecting)
    {
        bool isMe = member.player_uid == Data.player_uid;
        // Without an account for the member, the player's own stands in, and the level, the
        // portrait and the time of the last visit come from it.
        p_account account = GuildCtr.AccountOf(member) ?? Data.p_account;
        Child<Label>("Line/Top/LevelLabel").SetText($"Lv.{account.player_level}");
        Child<Label>("Line/Top/NameLabel").Text = member.player_name;
        Child<Label>("Line/Bottom/FlagCountLabel").Text = Message.GetMessage("GUILD_MEMBER_FLAG_COUNT", [$"{member.get_flag_count}"]);
        // The player himself is here now, so his time is zero whatever his account says about the
        // last connection.
        Child<Label>("Line/Bottom/ConnectTimeLabel").Text = LastVisit(isMe ? TimeSpan.Zero : Data.serverTime.Reset_Time - account.connect_datetime);
        GuildCtr.UpdateProfileIcon(Child<Sprite>("Portrait/Sprite"), account);

        Label tier = Child<Label>("Line/Top/State");
        tier.Text = Message.GetMessage(member.tier switch
        {
            GUILD_TIER.MASTER => "GUILD_MASTER",
            GUILD_TIER.VICE_MASTER => "GUILD_VICE_MASTER",
            _ => "GUILD_MEMBER",
        });
        tier.Colour = member.tier == GUILD_TIER.MASTER ? MasterInk : MemberInk;

        Child("Line/Bottom/ConnectTimeLabel").Active = selecting == null;
        Child("SelectButton").Active = selecting != null;
        if (selecting is { } what)
            OnClick("SelectButton", _ =>
            {
                Sound.Click();
                Scene.uiManager!.Panel<GuildCtr>()!.Panel<GuildManagingConfirmPopupCtr>().Open(what, member);
            });
    }

    /// <summary>
    /// Parts of a day or an hour are cut off: 49 hours read as 2 days, 90 minutes as 1 hour. The
    /// limits themselves belong to the smaller step, so exactly 24 hours are shown as 24 hours and
    /// exactly one hour as within an hour.
    /// </summary>
    static string LastVisit(TimeSpan ago) => ago.TotalDays > 1 ? Message.GetMessage("COMMON_DAYS_AGO").Replace("#value", $"{(int)ago.TotalDays}", StringComparison.Ordinal)
        : ago.TotalHours > 1 ? Message.GetMessage("COMMON_HOURS_AGO").Replace("#value", $"{(int)ago.TotalHours}", StringComparison.Ordinal)
        : Message.GetMessage("COMMON_WITHIN_AN_HOUR");
}
