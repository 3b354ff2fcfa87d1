using System.Numerics;

namespace Game;

// Replies that fill many records at once.
public sealed partial class DataManager
{
    /// <summary>Seconds by which the game's clock may differ from the server's.</summary>
    const int Astray = 5;

    /// <summary>Takes what the version request says about links, servers and bundles.</summary>
    public void SetLauncher(Row reply)
    {
        linkUrlNew = reply.Last(row => new lx_LinkUrlNew(row)) ?? linkUrlNew;
        maintenance_text = reply.Last(row => new lx_maintenance_text(row)) ?? maintenance_text;
        server_state = reply.Last(row => new lx_server_state(row)) ?? server_state;
        foreach (Row row in reply.Rows("isPass")) isPass = row.Int("rt");
        assetbundle_list = reply.Table(row => new lx_assetbundle(row));
    }

    /// <summary>Takes all the player's records and starts the clock.</summary>
    public void Login(Row reply, string account_id)
    {
        isRefused = false;
        isPass = reply.Int("rt_type") == 3 ? 1 : 0;
        p_account = reply.Last(row => new p_account(row)) ?? p_account;
        ForgetOthers();
        p_reset = reply.Last(row => new p_reset(row)) ?? p_reset;
        p_tavin = reply.Last(row => new p_tavin(row)) ?? p_tavin;
        item_list = reply.Table(row => new p_item(row)).ToDictionary(i => i.item_id);
        p_stage = reply.Last(row => new p_stage(row)) ?? p_stage;
        StageDataLoad();
        p_quest_list = reply.Table(row => new p_quest(row)).ToDictionary(q => q.quest_id);
        p_unit_list = reply.Table(row => new p_unit(row)).ToDictionary(u => u.unit_id);
        p_treasure_list = reply.Table(row => new p_treasure(row)).ToDictionary(t => t.treasure_id);
        p_gacha_list = reply.Table(row => new p_gacha(row));
        p_mileage_list = reply.Table(row => new p_mileage(row));
        p_mileage_reward_list = reply.Table(row => new p_mileage_reward(row));
        p_info = reply.Last(row => new p_info(row)) ?? p_info;
        InfoDataLoad();
        p_ancient_equip_list = reply.Table(row => new p_ancient_equip(row, r_ancient_equip_list));
        p_tavin_skill_list = reply.Table(row => new p_tavin_skill(row)).ToDictionary(s => s.skill_id);
        p_costume_list = reply.Table(row => new p_costume(row)).ToDictionary(c => c.costume_id);
        p_dungeon_list = reply.Table(row => new p_dungeon(row));
        p_equip_list = reply.Table(row => new p_equip(row));
        p_equip_remodeling_list = reply.Table(row => new p_equip_remodeling(row));
        p_equip_memorystone = reply.Last(row => new p_equip_memorystone(row)) ?? p_equip_memorystone;
        p_mission_list = reply.Table(row => new p_mission(row));
        mission_count.Begin(account_id, isNew: p_info.play_time == 0);
        mission_count = new mission_count();
        p_gift = reply.Last(row => new p_gift(row)) ?? p_gift;
        p_special_gift = reply.Last(row => new p_special_gift(row)) ?? p_special_gift;
        p_shop_list = reply.Table(row => new p_shop(row));
        p_build_change_free = reply.Last(row => new p_build_change_free(row)) ?? p_build_change_free;
        p_build_effect_list = reply.Table(row => new p_build_effect(row));
        p_builder_list = reply.Table(row => new p_builder(row));
        p_mission_frog_list = reply.Table(row => new p_mission_frog(row));
        p_build_effect_value_list = reply.Table(row => new p_build_effect_value(row));
        p_expedition = reply.Last(row => new p_expedition(row)) ?? p_expedition;
        p_buff = reply.Last(row => new p_buff(row)) ?? p_buff;
        p_attendance = reply.Last(row => new p_attendance(row)) ?? p_attendance;
        p_story_list = reply.Table(row => new p_story(row));
        p_stage_reward_list = reply.Table(row => new p_stage_reward(row));
        p_tutorial_mission_list = reply.Table(row => new p_tutorial_mission(row));
        TutorialDataLoad();
        p_chat_blacklist_list = reply.Table(row => new p_chat_blacklist(row));
        p_explore_list = reply.Table(row => new p_explore(row));
        DataUpdateManager.GuildDataSet(reply);
        SetNextExp();
        offline_time = reply.Int("OFFLINE_TIME");
        SetServerTime(reply);
        r_tavin_level_cost = reply.Last(row => new r_tavin_level_cost(row)) ?? r_tavin_level_cost;
        r_quest_cost_list = reply.Rows("r_quest_cost").ToDictionary(row => row.Int("quest_id"), row => new r_quest_cost(row));
        r_treasure_cost_list = reply.Rows("r_treasure_cost").ToDictionary(row => row.Int("treasure_id"), row => new r_treasure_cost(row));
        r_stage_hp = reply.Last(row => new r_stage_hp(row)) ?? r_stage_hp;
        r_tavin_stat = reply.Last(row => new r_tavin_stat(row)) ?? r_tavin_stat;
        RefillOptions();
    }

    /// <summary>Takes a changed account. Its experience stays as it is: the server may not know the latest gains.</summary>
    public void SetAccount(Row reply)
    {
        if (reply.Last(row => new p_account(row)) is not { } account) return;
        (account.player_level, account.player_exp) = (p_account.player_level, p_account.player_exp);
        p_account = account;
        if (p_guild_member_list.Find(m => m.player_uid == player_uid) is { } member) member.player_name = account.nickname; // the guild tells it only later
        SetNextExp();
    }

    /// <summary>Takes what a new day brings. Gold and elixir stay as they are: the server may not know the latest gains.</summary>
    public void NextDay(Row reply)
    {
        if (!reply.Has("p_item")) return; // refused: nothing has changed
        BigInteger gold = GetMarkItemAmount(Items.Gold), elixir = GetMarkItemAmount(Items.Elixir);
        item_list = reply.Table(row => new p_item(row)).ToDictionary(i => i.item_id);
        if (item_list.TryGetValue(Items.Gold, out p_item? held)) held.SetAmountList(gold);
        if (item_list.TryGetValue(Items.Elixir, out held)) held.SetAmountList(elixir);
        p_gift = reply.Last(row => new p_gift(row)) ?? p_gift;
        p_reset = reply.Last(row => new p_reset(row)) ?? p_reset;
        p_shop_list = reply.Table(row => new p_shop(row));
        p_build_change_free = reply.Last(row => new p_build_change_free(row)) ?? p_build_change_free;
        p_attendance = reply.Last(row => new p_attendance(row)) ?? p_attendance;
        p_mission_list = reply.Table(row => new p_mission(row));
        ReportSetting(reply);
    }

    /// <summary>Takes what the server says about chat reports. The other counts of this record are the game's own, and further than the server's.</summary>
    public void ReportSetting(Row reply)
    {
        if (!reply.Has("p_info") || reply.Last(row => new p_info(row)) is not { } info) return;
        (p_info.my_report_count, p_info.report_chat_count) = (info.my_report_count, info.report_chat_count);
        (p_info.report_cool_time, p_info.ban_end_time) = (info.report_cool_time, info.ban_end_time);
    }

    /// <summary>Sets the clock by a reply that tells the server's time.</summary>
    public void SetServerTime(Row reply)
    {
        serverTime = new p_reset(reply.Date("serverTime"));
        ServerTimeUpdate();
    }

    /// <summary>The server's clock can jump: summer time begins or ends, or somebody sets it. One that was stopped stands still.</summary>
    public void FollowClock(Row reply)
    {
        if (coTimer is { IsRunning: true } && reply.Has("serverTime") && Math.Abs(SecondsUntil(reply.Date("serverTime"))) > Astray) SetServerTime(reply);
    }

    /// <summary>Finds out when the account's next level begins.</summary>
    public void SetNextExp()
    {
        if (r_account_level_list.Count == 0) return;
        if (Guild == null) p_account.NextExpSetting(r_account_level_list);
        else p_account.NextExpSettingAddTreasure(r_account_level_list, p_guild_treasure_list);
    }
}
