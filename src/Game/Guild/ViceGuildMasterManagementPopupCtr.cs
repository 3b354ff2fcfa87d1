/*
 * Lets the rights of the vice masters be ticked and sent to the server. Open copies the guild's
 * flags into permissionState, taps change only that copy, and Confirm sends the whole set. Closing
 * without confirming therefore leaves the guild's rights alone, and the next Open starts from them
 * again.
 */
namespace Game;

/// <summary>What the vice masters may do.</summary>
public sealed class ViceGuildMasterManagementPopupCtr : GuildPanel
{
    static readonly (string Box, VICE_GUILD_MASTER_PERMISSION Right)[] Rights =
    [
        ("JoinCondition", VICE_GUILD_MASTER_PERMISSION.GUILD_JOIN_CONDITION_SET),
        ("JoinConfirm", VICE_GUILD_MASTER_PERMISSION.NEW_GUILD_MEMBER_JOIN),
        ("FireMember", VICE_GUILD_MASTER_PERMISSION.FIRE_GUILD_MEMBER),
    ];

    VICE_GUILD_MASTER_PERMISSION permissionState;

    protected override void OnCreated()
    {
        base.OnCreated();
        OnClick("Panel/CloseButton", Close);
        OnClick("Panel/Main/ConfirmButton", Confirm);
        foreach ((string box, VICE_GUILD_MASTER_PERMISSION right) in Rights)
            OnClick(Path(box), _ =>
            {
                Sound.Click();
                // Flips this one right: with JoinCondition and FireMember set, a tap on FireMember
                // leaves JoinCondition, and another brings both back. Flags without a box keep the
                // value they had in the guild.
                permissionState ^= right;
                ShowChecks();
            });
    }

    public void Open()
    {
        Show();
        permissionState = Data.Guild!.vice_guild_master_permission;
        ShowChecks();
    }

    void ShowChecks()
    {
        foreach ((string box, VICE_GUILD_MASTER_PERMISSION right) in Rights) Child(Path(box) + "/Check").Active = permissionState.HasFlag(right);
    }

    static string Path(string box) => $"Panel/Main/JoinCondition/Condition/{box}/CheckBox";

    void Confirm(Node? button)
    {
        Sound.Click();
        Requests.GuildViceMasterPermission(Data.Guild!.guild_uid, permissionState, Guild.ForMember(_ => Guild.BackToManagement(this))).Frees(button!);
    }
}
