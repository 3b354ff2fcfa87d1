namespace Game;

// How members, and the companions whom they send out, are shown.
public sealed partial class GuildCtr
{
    const float MemberSize = 0.53f, FriendSize = 0.4f;

    /// <summary>Shows a player's portrait. The frame around it is the picture above.</summary>
    public static void UpdateProfileIcon(Sprite icon, p_account account)
    {
        Sprite frame = icon.Node.Parent!.Get<Sprite>();
        if (account.player_uid == Data.player_uid) ProfileIcon.Show(icon, frame);
        else ProfileIcon.Show(icon, frame, account.char_icon, account.gender);
    }

    /// <summary>Dresses a figure in what a member wears.</summary>
    public static void SetPlayerSkeleton(FigureView figure, p_account account)
    {
        List<r_costume> worn = [.. Data.p_guild_costume_list.Where(c => c.player_uid == account.player_uid)
            .Select(c => Data.r_costume_list.Find(r => r.costume_id == c.costume_id)).OfType<r_costume>()];
        SkeletonData? costume = (worn.Find(c => c.gender == account.gender) ?? worn.LastOrDefault()) is { } chosen ? Look(chosen) : null;
        figure.Show(costume ?? Look(Data.r_costume_list.Single(c => c.origin_id == Ids.BaseCostume && c.gender == account.gender)), "", MemberSize);
        figure.Play("Idle_Basic", loop: true);
    }

    static SkeletonData? Look(r_costume costume) => LoadAssetBundle.GetSkeletonData("Costume", $"{costume.costume_id}");

    /// <summary>Shows a companion; without one the figure is hidden.</summary>
    public static void SetFriend(FigureView figure, int unit_id, int link)
    {
        figure.Node.Active = unit_id != 0;
        if (unit_id == 0) return;
        figure.Show(LoadAssetBundle.GetSkeletonData("Unit", $"{unit_id}"), link != 0 ? "Char_2" : "Char_1", FriendSize);
        figure.Play("Idle", loop: true);
    }
}
