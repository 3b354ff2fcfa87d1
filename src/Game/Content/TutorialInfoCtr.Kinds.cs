namespace Game;

// What the goals ask for.
public sealed partial class TutorialInfoCtr
{
    const int FirstGoal = 891001, StagesInChapter = 100;

    /// <summary>The goals of each kind, by their place in the row of all.</summary>
    static readonly Dictionary<TUTORIAL, int[]> Goals = new()
    {
        [TUTORIAL.MONSTER_KILL] = [1, 7, 13, 18, 23, 29, 33, 43, 56, 62, 68, 73, 78],
        [TUTORIAL.QUEST_LEVEL_UP] = [2, 8, 14, 26, 30, 34, 57, 63, 69],
        [TUTORIAL.ATTACK_ANIMA_SUMMON] = [3, 24, 38, 47, 58, 79],
        [TUTORIAL.ATTACK_ANIMA_ENHANCE] = [4, 9, 59, 64],
        [TUTORIAL.TAVIN_LEVEL_UP] = [5, 10, 16, 21, 27, 31, 35, 41, 45, 49, 51, 54, 60, 65, 71, 76],
        [TUTORIAL.STAGE] = [6, 11, 17, 22, 28, 32, 37, 42, 46, 50, 53, 61, 66, 72, 77],
        [TUTORIAL.ANIMARISE_SKILL_LEVEL_UP] = [12, 67],
        [TUTORIAL.TAVIN_ENHANCE] = [15, 19, 36, 40, 48, 52, 55, 70, 74],
        [TUTORIAL.TREASURE_GET] = [20, 44, 75],
        [TUTORIAL.ANIMA_CHANGE] = [25, 80],
        [TUTORIAL.TREASURE_ENHANCE] = [39],
    };

    static readonly Dictionary<int, TUTORIAL> Kinds = Goals.SelectMany(kind => kind.Value, (kind, place) => (Id: FirstGoal - 1 + place, kind.Key)).ToDictionary();

    /// <summary>What kind of goal this is.</summary>
    public static TUTORIAL QuestType(int tutorial_mission_id) => Kinds.GetValueOrDefault(tutorial_mission_id, TUTORIAL.MONSTER_KILL);

    /// <summary>Whether the current goal is of this kind.</summary>
    public bool QuestTypeCompare(TUTORIAL tutorial) =>
        p_tutorial_mission != null && Kinds.TryGetValue(p_tutorial_mission.tutorial_mission_id, out TUTORIAL kind) && kind == tutorial;

    /// <summary>Whether such goals go by what the player has reached so far, and not by what he does from now on.</summary>
    public static bool QusetCumulativeType(TUTORIAL tutorial) => tutorial is >= TUTORIAL.TAVIN_LEVEL_UP and <= TUTORIAL.TREASURE_GET;

    static int StateOf(TUTORIAL tutorial) => tutorial switch
    {
        TUTORIAL.TAVIN_LEVEL_UP => Data.p_tavin.Tavin_Level,
        TUTORIAL.STAGE => StagesInChapter * Math.Max(0, Data.r_stage_list.FindIndex(s => s.chapter_id == Data.p_info.last_chapter_id)) + Data.p_info.stage,
        TUTORIAL.ANIMARISE_SKILL_LEVEL_UP => Data.p_tavin_skill_list.GetValueOrDefault(Ids.AnimaRise)?.Skill_Level ?? 0,
        TUTORIAL.TAVIN_ENHANCE => Data.p_tavin.Tavin_Enhance,
        _ => Data.p_treasure_list.Count,
    };
}
