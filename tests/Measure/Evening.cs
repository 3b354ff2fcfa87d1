namespace Tests;

/// <summary>A new player's first hours, at a server of his own: when he reaches a stage, meets something new and ends a goal.</summary>
/// <param name="pause">Seconds between two looks at what can be bought.</param>
/// <param name="luck">Which of all courses chance takes.</param>
/// <param name="leaves">The minute in which he leaves the game open, until the arena opens.</param>
sealed class Evening(double pause, int luck, int leaves = int.MaxValue) : IDisposable
{
    /// <summary>Seconds between two notes, and between two rounds through shops and gifts.</summary>
    const double Note = 10, Round = 480;

    readonly PlayTest test = PlayTest.Start(luck: luck);
    readonly HashSet<string> known = [];
    FightClient? fight;
    int? goal;
    double begun;
    int best = 1;

    /// <summary>The minute of each new stage, counted over the whole road.</summary>
    public List<(double Minute, int Stage)> Stages { get; } = [(0, 1)];

    /// <summary>The minute of each thing that he hadn't seen before.</summary>
    public List<(double Minute, string What)> News { get; } = [];

    /// <summary>How long each goal was his, in minutes.</summary>
    public List<(int Goal, double Length)> Goals { get; } = [];

    /// <summary>How he had grown when the arena opened.</summary>
    public string? Growth { get; private set; }

    /// <summary>Fights that he has won in the arena.</summary>
    public int Wins { get; private set; }

    double Minute => fight!.Host.Clock.Real / 60;

    public void Play(int minutes)
    {
        fight = new(test, luck: luck);
        var player = new SimplePlayer(fight);
        Events.AddListener(EVENT_TYPE.NEXT_STAGE, (_, _, _) => Reach(PaceMeasures.Stage));
        Look();
        News.Clear(); // what he begins with
        for (double round = Round; Minute < minutes;)
        {
            while (Minute >= leaves && Minute < minutes && Growth == null)
            {
                fight.Run(Note);
                Look();
            }
            player.Play(Math.Max(pause, Note), pause);
            Look();
            if (fight.Host.Clock.Real < round && Data.GetMarkItemAmount(Items.AncientTicket) < 1) continue;
            TakeChapterRewards();
            player.LookAround();
            Look();
            round = fight.Host.Clock.Real + Round;
        }
        Reach(best + 1);
        if (goal is { } open) Goals.Add((open, Minute - begun));
        News.Add((Minute, "the end"));
        Wins = test.Data.Rows("p_arena_record", ("player_uid", test.Client.Uid)).Count(record => record.Int("battle_result") == 1);
    }

    void TakeChapterRewards()
    {
        foreach (r_stage chapter in Data.r_stage_list.Where(chapter => chapter.chapter_id < Data.p_info.last_chapter_id))
        {
            if (Data.p_stage_reward_list.Exists(r => (r.continent_id, r.chapter_id) == (chapter.continent_id, chapter.chapter) && r.get_reward > 0)) continue;
            Requests.GetStageReward(chapter.continent_id, chapter.chapter, _ => { });
            fight!.Rest(0.2);
        }
    }

    void Reach(int stage)
    {
        if (stage <= best) return;
        best = stage;
        Stages.Add((Minute, stage));
    }

    void Look()
    {
        int? now = SimplePlayer.Goal?.tutorial_mission_id;
        if (now != goal)
        {
            if (goal is { } reached) Goals.Add((reached, Minute - begun));
            (goal, begun) = (now, Minute);
        }
        foreach (string what in Seen().Where(known.Add)) News.Add((Minute, what));
        if (Data.p_account.Player_Level >= ArenaRule.Level) Growth ??= Grown.Row(PaceMeasures.Stage, Minute / (24 * 60));
    }

    /// <summary>What is news when it is there for the first time. More of the same is none.</summary>
    static IEnumerable<string> Seen()
    {
        int level = Data.p_account.Player_Level;
        if (level >= ArenaRule.Level) yield return "arena and exploration";
        if (level >= BuildRule.FirstLevel) yield return "hide-out and expedition";
        yield return $"land {Data.p_stage.Continent_Id}";
        foreach (r_dungeon quarry in Data.r_dungeon_list.Where(quarry => Data.p_info.last_chapter_id >= quarry.need_chapter_id)) yield return $"quarry {quarry.dungeon_id}";
        foreach (p_story story in Data.p_story_list.Where(story => story.Reward_Type != p_story.Closed)) yield return $"story {story.story_id}";
        foreach (int id in Data.p_unit_list.Keys) yield return $"companion {id}";
        foreach (int id in Data.p_costume_list.Keys) yield return $"costume {id}";
        foreach (int id in Data.p_treasure_list.Keys) yield return $"relic {id}";
        foreach (p_equip piece in Data.p_equip_list) yield return $"equipment {piece.equip_id}";
        foreach (p_ancient_equip tool in Data.p_ancient_equip_list) yield return $"tool {tool.ancient_equip_id}";
        foreach (r_tavin_skill skill in Data.r_tavin_skill_list)
            if (Data.p_tavin.Tavin_Level >= skill.need_level && Data.p_tavin.Tavin_Enhance >= skill.need_enhance) yield return $"skill {skill.skill_id}";
        foreach (int id in Data.p_quest_list.Keys) yield return $"quest {id}";
    }

    public void Dispose()
    {
        fight?.Dispose();
        test.Dispose();
    }
}
