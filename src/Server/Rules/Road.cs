using Model;

namespace Server;

/// <summary>The whole road: its stages counted over all chapters, from 1.</summary>
static class Road
{
    public static int Number(Reference world, r_stage chapter, int stage) => world.r_stage_list.TakeWhile(r => r != chapter).Sum(r => r.stage) + stage;

    /// <summary>The furthest stage that the player has reached.</summary>
    public static int Furthest(Session s)
    {
        var info = s.Get("p_info");
        var chapter = s.World.r_stage_list.Find(r => r.chapter_id == info.Int("last_chapter_id")) ?? s.World.r_stage_list[0];
        return Number(s.World, chapter, Math.Clamp(info.Int("stage"), 1, chapter.stage));
    }

    /// <summary>The chapter, and the stage in it. Beyond the end it is the last one.</summary>
    public static (r_stage Chapter, int Stage) Place(Reference world, int number)
    {
        foreach (var chapter in world.r_stage_list)
        {
            if (number <= chapter.stage) return (chapter, number);
            number -= chapter.stage;
        }
        return (world.r_stage_list[^1], world.r_stage_list[^1].stage);
    }
}
