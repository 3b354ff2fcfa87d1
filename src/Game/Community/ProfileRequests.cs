namespace Game;

// Profiles: what others show, and what the player shows of himself.
public sealed partial class DataUpdateManager
{
    /// <summary>Asks for another player's profile.</summary>
    /// <param name="done">Gets 1 and his records, or 0 and none.</param>
    public ServerRequest GetTestInfo(int _uid, Action<int, p_account?, p_info?, List<p_option>> done)
    {
        p_account? account = null;
        p_info? info = null;
        List<p_option> options = [];
        return Request("api/Profile/GetOtherPlayerInfoEX", failed: 0, _ => done(account == null || info == null ? 0 : 1, account, info, options),
            keys: new() { { _uid, "player_uid" } },
            replied: reply =>
            {
                options = reply.Table(row => new p_option(row));
                info = reply.Last(row => new p_info(row));
                account = reply.Last(row => new p_account(row));
                account?.NextExpSetting(Data.r_account_level_list);
            }, busy: is_commu);
    }

    /// <summary>Saves what the player says of himself.</summary>
    public ServerRequest SetIntro(string intro, Action<int>? done = null) => Request("api/Profile/SetIntroEX", failed: 0, done,
        keys: new() { player_uid, intro },
        accepted: _ => Data.p_account.intro = intro);

    /// <summary>Shows the player with a costume's face.</summary>
    public ServerRequest EquipCharIcon(int costume_origin_id, Action<int>? done = null) => Request("api/Profile/ChangeIconEX", failed: 0, done,
        keys: new() { player_uid, { costume_origin_id, "icon_id" } },
        accepted: _ => Data.p_account.char_icon = costume_origin_id, busy: is_commu);

    /// <summary>Opens a section of the player's profile to others, or closes it.</summary>
    /// <param name="type">0 the journey, 1 what counts in fights, 2 all else.</param>
    public ServerRequest SetOpenProfileState(int type, Action<int>? done = null) => Request("api/Profile/OpenProfileStateEX", failed: 0, done,
        keys: new() { player_uid, type },
        accepted: _ => Turn(ref type == 0 ? ref Data.p_account.open_profile_info
            : ref type == 1 ? ref Data.p_account.open_profile_battle : ref Data.p_account.open_profile_contents), busy: is_commu);

    static void Turn(ref int isOpen) => isOpen = isOpen <= 0 ? 1 : 0;
}
