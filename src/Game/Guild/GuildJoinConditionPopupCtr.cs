/*
 * Lets the player change the level limit and way of joining, starting from the guild's present
 * ones.
 */
namespace Game;

/// <summary>Who may come into the player's guild.</summary>
public sealed class GuildJoinConditionPopupCtr : GuildPanel
{
    GuildConditionsCtr Conditions => Child<GuildConditionsCtr>("Panel/Main/JoinCondition");

    protected override void OnCreated()
    {
        base.OnCreated();
        OnClick("Panel/CloseButton", Close);
        OnClick("Panel/Main/ConfirmButton", Confirm);
    }

    public void Open()
    {
        Show();
        Conditions.Show(Data.Guild!.join_level_type, Data.Guild.join_type);
    }

    void Confirm(Node? button)
    {
        Sound.Click();
        // The popup stays until the answer comes. BackToManagement then opens the management anew,
        // or does nothing if this popup was closed meanwhile.
        Requests.GuildJoinConditionSet(Data.Guild!.guild_uid, Conditions.LimitLevel, Conditions.JoinType, Guild.ForMember(_ => Guild.BackToManagement(this))).Frees(button!);
    }
}
