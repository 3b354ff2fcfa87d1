using Model;

namespace Server;

/// <summary>An update can make a table end sooner. What is stored beyond its end would find no row there, so a login brings it back to the end.</summary>
static class Ceilings
{
    public static void Apply(Session s)
    {
        var world = s.World;
        ShortenRoad(s);
        Lower("p_account", "player_level", _ => world.r_account_level_list[^1].account_lv);
        KeepUp(s);
        Lower("p_stage", "cur_stage", row => ValueActions.Chapter(s, row.Int("continent_id"), row.Int("chapter"))?.stage);
        Lower("p_expedition", "expedition_id", _ => world.r_expedition_list[^1].expedition_id + 1); // all steps are behind him
        Lower("p_builder", "enhance_lv", _ => world.r_builder_effect_list[^1].builder_lv);
        foreach (string table in (ReadOnlySpan<string>)["p_build_step", "p_build_effect"])
            Lower(table, "step_id", row => world.r_build_list.FindLast(r => r.build_id == row.Int("build_id"))?.build_lv);
        ReplaceLost(s);
        Lower("p_shop", "remaining", row => world.r_shop_list.Find(r => r.shop_id == row.Int("shop_id") && r.buy_limit > 0)?.buy_limit);
        // A goal that is gone can't be reached any more. One whose reward was taken stays, or it could be taken again when the goal comes back.
        foreach (var goal in s.Rows("p_tutorial_mission").Where(row => row.Int("complete") != p_tutorial_mission.Taken))
            if (!world.r_tutorial_mission_list.Exists(r => r.tutorial_mission_id == goal.Int("tutorial_mission_id")))
                s.Data.Delete("p_tutorial_mission", ("player_uid", s.Uid), ("tutorial_mission_id", goal["tutorial_mission_id"]));
        // Nobody can ask any more for the reward of a mission that is gone, so he has it now.
        foreach (var mission in s.Rows("p_mission").Where(row => row.Int("get_reward") == Missions.Reached && !world.r_mission_list.Exists(r => r.mission_id == row.Int("mission_id"))))
        {
            s.Gain(mission.Int("item_id"), mission.Int("item_count"));
            s.Save(mission, ("get_reward", Missions.Taken));
        }

        void Lower(string table, string column, Func<SavedRow, int?> highest)
        {
            foreach (var row in s.Rows(table))
                if (highest(row) is int end && row.Int(column) > end) s.Save(row, (column, end));
        }
    }

    // Account levels can begin later than they did. Who has one would wait for the next until he has earned all that again. What he lacks on a
    // level that members of a guild can have, its treasure may have spared him. Who has earned none at all hasn't fought yet.
    static void KeepUp(Session s)
    {
        var account = s.Get("p_account");
        int level = account.Int("player_level");
        long begins = s.World.r_account_level_list.Find(r => r.account_lv == level)!.account_exp;
        var treasure = s.World.r_guild_treasure_list.Find(t => t.treasure_id == p_account.ExpTreasure)!;
        int spared = level > b_guild_system.FirstLevel ? treasure.ValueAt(treasure.max_level) : 0;
        if (account.Long("player_exp") is > 0 and var exp && exp < begins - spared) s.Save(account, ("player_exp", begins));
    }

    // Who is out on a way whose length is gone brings what the next longer one gives. A builder whose building is gone, or whose effect is gone
    // or full, gets another one, and so does who waits for a special gift.
    static void ReplaceLost(Session s)
    {
        int[] lengths = [.. Enumerable.Range(0, 3).Select(time => ExploreRule.Minutes(s.World, time)).Order()];
        foreach (var way in s.Rows("p_explore").Where(way => way.Int("explore") != 0 && !lengths.Contains(way.Int("explore_time"))))
            s.Save(way, ("explore_time", lengths.FirstOrDefault(length => length > way.Int("explore_time"), lengths[^1])));
        foreach (var job in s.Rows("p_build_effect"))
        {
            if (!s.World.r_build_list.Exists(building => building.build_id == job.Int("build_id"))) Buildings.DrawBuilding(s, job);
            if (!Buildings.IsPossible(s, job)) Buildings.DrawEffect(s, job);
        }
        var due = s.Get("p_special_gift");
        var gifts = s.World.r_gift_list.FindAll(gift => !gift.IsFound);
        if (!gifts.Exists(gift => gift.gift_id == due.Int("gift_id"))) s.Save(due, ("gift_id", gifts[0].gift_id));
    }

    // A chapter that is gone can neither be fought in nor reported: he has reached the end of the one before.
    static void ShortenRoad(Session s)
    {
        SavedRow info = s.Get("p_info"), place = s.Get("p_stage");
        int reached = info.Int("last_chapter_id");
        if (s.World.r_stage_list.FindLast(r => r.chapter_id <= reached) is { } last && (last.chapter_id < reached || last.stage < info.Int("stage")))
            s.Save(info, ("last_chapter_id", last.chapter_id), ("stage", last.stage));
        if (ValueActions.Chapter(s, place.Int("continent_id"), place.Int("chapter")) != null) return;
        (r_stage chapter, int stage) = Road.Place(s.World, Road.Furthest(s));
        s.Save(place, ("continent_id", chapter.continent_id), ("chapter", chapter.chapter), ("cur_stage", stage));
    }
}
