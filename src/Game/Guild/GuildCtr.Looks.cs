namespace Game;

// How members, and the companions whom they send out, are shown.
public sealed partial class GuildCtr
{
    const float MemberSize = 0.53f, FriendSize = 0.4f;

    /// <summary>A member's account. The player's own is further than what the guild knows of it.</summary>
    public static p_account? AccountOf(p_guild_member member) => member.player_uid == Data.player_uid ? Data.p_account : member.memberAccount;

    /// <summary>Shows a player's portrait. The frame around it is the picture above.</summary>
    public static void UpdateProfileIcon(Sprite icon, p_account account)
    {
        Sprite frame = icon.Node.Parent!.Get<Sprite>();
        if (account.player_uid == Data.player_uid) ProfileIcon.Show(icon, frame);
        else ProfileIcon.Show(icon, frame, account.char_icon, account.gender);
    }

    // The guild learns only later what the player has just put on.
    static p_costume? WornBy(p_account account) =>
        account.player_uid == Data.player_uid ? CostumeLook.Worn : Data.p_guild_costume_list.Find(c => c.player_uid == account.player_uid);

    /// <summary>Dresses a figure in what a member wears.</summary>
    /// <returns>Whether somebody else stands there now.</returns>
    public static bool SetPlayerSkeleton(FigureView figure, p_account account) => figure.ShowIdle(CostumeLook.Of(account.gender, WornBy(account)), "", MemberSize, "Idle_Basic");

    /// <summary>Shows a companion; without one the figure is hidden.</summary>
    public static void SetFriend(FigureView figure, int unit_id, int link)
    {
        figure.Node.Active = unit_id != 0;
        if (unit_id == 0) return;
        figure.ShowIdle(LoadAssetBundle.GetSkeletonData("Unit", $"{unit_id}"), link != 0 ? "Char_2" : "Char_1", FriendSize);
    }
}
