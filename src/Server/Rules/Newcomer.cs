using Model;

namespace Server;

/// <summary>What a new player starts with, and what he gets later when the world has grown.</summary>
static class Newcomer
{
    public const int ReportsADay = 3;

    /// <summary>Makes the account and logs it in; gives the login's token.</summary>
    public static string Create(Session s, string accountId, string secret, string store)
    {
        int uid = s.Data.Next("player_uid");
        var player = new SavedRow(Tables.Of("s_player")) { ["player_uid"] = uid, ["pw"] = s.Passwords.Hash(secret), ["seen"] = s.Now };
        string token = s.Enter(player);
        Account(s, accountId, store);
        Hero(s);
        Journey(s);
        Purse(s);
        Timers(s);
        return token;
    }

    /// <summary>The number by which others see him in his profile.</summary>
    public static string PublicId(int uid) => $"{uid / 10_000:D4}-{uid % 10_000:D4}";

    static void Account(Session s, string accountId, string store)
    {
        // No nickname can hold a hyphen: while both are equal the player has not chosen a name.
        string name = PublicId(s.Uid);
        s.Save(s.New("p_account"), ("account_id", accountId), ("player_id", name), ("nickname", name), ("player_level", 1), ("store_type", store),
            ("attack_power", "0"), ("create_datetime", s.Now), ("connect_datetime", s.Now), ("char_icon", Ids.BaseCostume),
            ("open_profile_info", 1), ("open_profile_battle", 1), ("open_profile_contents", 1));
    }

    static void Hero(Session s)
    {
        s.Save(s.New("p_tavin"), [.. s.World.NewHero.Select(value => (value.Key, value.Value))]);
        foreach (var costume in s.World.r_costume_list.Where(c => c.origin_id == Ids.BaseCostume))
            s.Save(s.New("p_costume", costume.costume_id), ("costume_level", 1), ("wear", costume.gender == 0));
        // The battle waits for a companion that gives something.
        s.Save(s.New("p_unit", Ids.FirstCompanion), ("enhance_lv", 1), ("is_join", p_unit.InParty));
    }

    static void Journey(Session s)
    {
        var first = s.World.r_stage_list[0];
        s.Save(s.New("p_stage"), ("continent_id", first.continent_id), ("chapter", first.chapter), ("cur_stage", 1), ("boss_kill", 1));
        s.Save(s.New("p_info"), ("last_chapter_id", first.chapter_id), ("stage", 1), ("my_report_count", ReportsADay));
        s.Save(s.New("p_expedition"), ("expedition_id", s.World.r_expedition_list[0].expedition_id));
        Complete(s);
        for (int way = 1; way <= 3; way++) s.Save(s.New("p_explore", way), ("islock", way > 1));
    }

    /// <summary>Gives the player what everybody has and he hasn't yet: missions, goals, stories, and the second cut of costumes. What he has stays.</summary>
    public static void Complete(Session s)
    {
        var stories = s.Rows("p_story").ConvertAll(row => row.Int("story_id"));
        foreach (var story in s.World.r_story_list.Where(r => !stories.Contains(r.story_id)))
            s.Save(s.New("p_story", story.story_id), ("reward_type", story.need_stage_id == 0));
        var goals = s.Rows("p_tutorial_mission").ConvertAll(row => row.Int("tutorial_mission_id"));
        foreach (var goal in s.World.r_tutorial_mission_list.Where(r => !goals.Contains(r.tutorial_mission_id)))
            s.Save(s.New("p_tutorial_mission", goal.tutorial_mission_id));
        Missions.Complete(s);
        CostumeActions.Match(s);
    }

    static void Purse(Session s)
    {
        foreach (var start in s.World.s_start_list) s.SetBalance(start.item_id, start.amount);
        DayReset.RefillTickets(s);
    }

    static void Timers(Session s)
    {
        s.Save(s.New("p_buff"));
        s.Save(s.New("p_gift"));
        s.Save(s.New("p_build_change_free"));
        s.Save(s.New("p_equip_memorystone"), ("max_time", s.Now));
        s.Save(s.New("p_special_gift"), ("gift_id", s.World.r_gift_list.First(g => g.gift_type != 2).gift_id), ("reward_time", s.Now.AddHours(1)));
        s.Save(s.New("p_reset"), ("reset_time", Days.Next(s.Now)));
        s.Save(s.New("p_attendance"));
        DayReset.Attend(s);
    }
}
