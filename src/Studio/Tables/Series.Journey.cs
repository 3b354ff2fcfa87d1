using System.Globalization;
using System.Numerics;
using static System.Linq.Enumerable;

namespace Studio;

static partial class Series
{
    static IEnumerable<TableRow> AccountLevels(List<TableRow> _) =>
        from n in Range(1, 999)
        select new TableRow { ["account_lv"] = n, ["account_exp"] = n == 1 ? 0L : (long)Plain(Pace.AccountExp(n), 4) + n };

    /// <summary>Ten chapters for each land of the sheet.</summary>
    static IEnumerable<TableRow> Stages(List<TableRow> lands) =>
        from land in Range(0, lands.Count)
        from chapter in Range(1, 10)
        select lands[land].With(Chapter(lands[land], land * 10 + chapter - 1, chapter));

    static TableRow Chapter(TableRow land, int before, int chapter)
    {
        double start = Pace.StagesInChapter * before, end = start + Pace.StagesInChapter;
        var hp = (BigInteger)Pace.Strength(start);
        int mark = Math.Max(0, (hp.ToString(CultureInfo.InvariantCulture).Length - 4) / 3);
        int mantissa = (int)(hp / BigInteger.Pow(1000, mark));
        var row = new TableRow
        {
            ["chapter"] = chapter,
            ["chapter_id"] = land.Int("continent_id") * 100 + chapter,
            ["stage"] = Pace.StagesInChapter,
            ["field"] = before == 0 ? 4 : Math.Min(5 + before / 10, 8),
            // The strength of stage s is foe_hp · 1000^hp_mark, then s − 1 times · hoe_hpup.
            ["foe_hp"] = mantissa,
            ["foeboss_hp"] = mantissa,
            ["hp_mark"] = mark,
            ["hoe_hpup"] = Math.Round(Math.Pow(10, (Pace.Growth(end) - Pace.Growth(start)) / Pace.StagesInChapter), 6),
            ["boss_time"] = 30,
            // A kill pays 2 more on each stage: a new chapter goes on from there.
            ["get_soulstone"] = (int)Plain(12 * Math.Pow(1.07, before)) + 2 * Pace.StagesInChapter * before,
            ["get_gold"] = 0,
            ["get_account_exp"] = Pace.MonsterExp(before),
        };
        string[] foes = land.List("_foes", least: 4);
        row["foeboss2"] = int.Parse(foes[chapter % 4], CultureInfo.InvariantCulture);
        // Two kinds live in a land's first chapter, then all four, mixed anew in each.
        for (int i = 1; i <= 10; i++)
            row["foe" + i] = int.Parse(foes[chapter == 1 ? i % 2 : i < 5 ? i - 1 : (chapter + i) % 4], CultureInfo.InvariantCulture);
        return row;
    }

    static IEnumerable<TableRow> Quests(List<TableRow> quests) => quests.Select((quest, i) =>
    {
        var cost = Plain(Pace.QuestCost(i));
        var reward = Plain(Pace.QuestCost(i) / Pace.QuestWait[i] * quest.Number("quest_time"));
        return quest.With(new()
        {
            ["quest_cost"] = Marked(cost).Mantissa,
            ["quest_cost_num"] = Marked(cost).Mark,
            ["quest_cost_glowth"] = Pace.QuestCostGrowth,
            ["quest_reward"] = Marked(reward).Mantissa,
            ["quest_reward_num"] = Marked(reward).Mark,
            ["quest_reward_glowth"] = Pace.QuestRewardGrowth,
        });
    });

    /// <summary>Golems are as strong as the chapter in "_chapter" (counted from 0), which also opens their quarry.</summary>
    static IEnumerable<TableRow> Dungeons(List<TableRow> quarries) => quarries.Select(quarry =>
    {
        int chapter = quarry.Int("_chapter");
        var golem = Marked(Plain(Pace.Strength(Pace.StagesInChapter * chapter) / 15));
        var crystal = Marked(Plain(Pace.Strength(Pace.StagesInChapter * chapter) / 5));
        return quarry.With(new()
        {
            ["need_chapter_id"] = 31010001 + (chapter / 10 + 1) * 100 + chapter % 10,
            ["foe_hp"] = golem.Mantissa,
            ["foe_hp_mark"] = golem.Mark,
            ["foeboss_hp"] = crystal.Mantissa,
            ["foeboss_hp_mark"] = crystal.Mark,
        });
    });

    static IEnumerable<TableRow> Expedition(List<TableRow> steps) => steps.Select((step, i) =>
    {
        // Who has just opened the expedition can win the first step, also on the first evening.
        double chapter = i == 0 ? 4 : Math.Min(5 + 1.7 * i, 15 + 0.85 * i), land = chapter / 10;
        double hero = Pace.HeroHp[(int)land] + (land - (int)land) * (Pace.HeroHp[(int)land + 1] - Pace.HeroHp[(int)land]);
        var row = step.With(new()
        {
            ["continent_id"] = 320102,
            ["battle_time"] = 60,
            ["background"] = 0,
            ["foe_hp"] = Plain(Pace.Strength(Pace.StagesInChapter * chapter) * 0.6).ToString(CultureInfo.InvariantCulture),
            // The hero stands about sixty of their blows.
            ["foe_atk"] = Plain(Math.Pow(10, hero) / 60).ToString(CultureInfo.InvariantCulture),
            ["foe1"] = 192001 + i % 10,
            ["foe2"] = 192001 + (i + 3) % 10,
            ["foe3"] = 192012,
            ["sound_no"] = 921014,
        });
        for (int k = 1; k <= 3; k++)
        {
            row["get_reward_" + k] = 710114 + k;
            row[$"get_reward_{k}_count"] = 33 + 3 * i;
        }
        return row;
    });

    /// <summary>Every Saturday evening for ten years.</summary>
    static IEnumerable<TableRow> HotTimes(List<TableRow> written) =>
        from week in Range(0, 520)
        let day = new DateTime(2024, 1, 6).AddDays(7 * week)
        select written[0].With(new() { ["hot_time_id"] = week + 1, ["open_time"] = Date(day.AddHours(19)), ["close_time"] = Date(day.AddHours(23)) });

    static string Date(DateTime time) => time.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>"_targets" lists a mission's levels as the game writes them: 500, 1a (a thousand), 20b (twenty million).</summary>
    static IEnumerable<TableRow> Missions(List<TableRow> missions) =>
        from mission in missions
        from level in mission.List("_targets").Select((target, i) => (Target: target, Number: i + 1))
        let unit = char.IsLetter(level.Target[^1]) ? level.Target[^1] - 'a' + 1 : 0
        select mission.With(new()
        {
            ["mission_level"] = level.Number,
            ["mission_rid"] = mission.Int("mission_id") * 100 + level.Number,
            ["target_count"] = int.Parse(level.Target.AsSpan(0, level.Target.Length - (unit > 0 ? 1 : 0)), CultureInfo.InvariantCulture),
            ["target_count_unit"] = unit,
        });

    /// <summary>Goals that count stages name the place: 131 is the stage 2-31.</summary>
    static IEnumerable<TableRow> Goals(List<TableRow> goals) => goals.Select(goal =>
    {
        int stages = goal.Int("target_count") - 1;
        return goal.With(new() { ["_stage"] = $"{stages / Pace.StagesInChapter + 1}-{stages % Pace.StagesInChapter + 1}" });
    });
}
