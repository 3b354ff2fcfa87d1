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
        Lower("p_stage", "cur_stage", row => ValueActions.Chapter(s, row.Int("continent_id"), row.Int("chapter"))?.stage);
        Lower("p_expedition", "expedition_id", _ => world.r_expedition_list[^1].expedition_id + 1); // all steps are behind him
        Lower("p_builder", "enhance_lv", _ => world.r_builder_effect_list[^1].builder_lv);
        foreach (string table in (ReadOnlySpan<string>)["p_build_step", "p_build_effect"])
            Lower(table, "step_id", row => world.r_build_list.FindLast(r => r.build_id == row.Int("build_id"))?.build_lv);
        Lower("p_shop", "remaining", row => world.r_shop_list.Find(r => r.shop_id == row.Int("shop_id") && r.buy_limit > 0)?.buy_limit);

        void Lower(string table, string column, Func<SavedRow, int?> highest)
        {
            foreach (var row in s.Rows(table))
                if (highest(row) is int end && row.Int(column) > end) s.Save(row, (column, end));
        }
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
