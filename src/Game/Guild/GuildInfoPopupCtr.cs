/*
 * Presents one guild from a GuildIntro, which holds the guild, its master and its number of
 * places. The two public ways in differ only in whether the join button is shown; both fill the
 * same labels through the private Open. Joining isn't requested here but passed on to
 * GuildJoinConfirmPopupCtr.
 */
namespace Game;

/// <summary>A guild, as its master presents it. Who looks at it from the list can join.</summary>
public sealed class GuildInfoPopupCtr : GuildPanel
{
    GuildIntro intro = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        OnClick("Panel/CloseButton", Close);
        OnClick("Panel/Main/JoinButton", _ =>
        {
            Sound.Click();
            Guild.Panel<GuildJoinConfirmPopupCtr>().Open(intro.Guild);
        });
    }

    public void OpenFromGuildListPanel(GuildIntro intro) => Open(intro, canJoin: true);

    public void OpenFromWaitToJoinGuildListPanel(GuildIntro intro) => Open(intro, canJoin: false);

    void Open(GuildIntro which, bool canJoin)
    {
        // Kept because the join button reads it when clicked, so it must be the guild now on show.
        intro = which;
        Show();
        Child("Panel/Main/JoinButton").Active = canJoin;
        p_guild guild = intro.Guild;
        Node about = Child("Panel/Main/GuildInfo");
        GuildCtr.UpdateProfileIcon(about.Child<Sprite>("GuildMaster/Portrait/Sprite"), intro.Master);
        about.Child<Label>("GuildMaster/Info/MasterName/Label").Text = intro.Master.nickname;
        about.Child<Label>("GuildMaster/Info/MemberCount/Current").SetText($"{guild.current_member_count}");
        // At least two digits: 5 places read /05, and 30 read /30. The current count isn't padded.
        about.Child<Label>("GuildMaster/Info/MemberCount/Max").SetText($"/{intro.Places:D2}");
        about.Child<Label>("NameAndLevel/LevelLabel").SetText($"Lv.{guild.guild_level}");
        about.Child<Label>("NameAndLevel/NameLabel").Text = guild.guild_name;
        Child<Label>("Panel/Main/AboutGuild/AboutLabel").Text = guild.guild_comment;
        Child<Label>("Panel/Main/JoinCondition/ConditionLabel").Text = Condition(guild);
    }
}
