/*
 * Raises relics and tool sets with their buttons and checks that each promised option then shows
 * in a fight, a payment, a price or, for the rest, the option sum. The constructor hands out
 * relics, tools and quests, starts the game and adds listeners that keep the latest gold, elixir
 * and hp in fields. Both tests go through Sees, which calls Measure before and after the taps and
 * demands a strict rise.
 */
using System.Numerics;
using static Model.State;

namespace Tests;

/// <summary>What relics and the old theatre's tools promise is raised with their own buttons and found where it acts.</summary>
public sealed class RelicBonusTests : GameTest
{
    /// <summary>
    /// The latest amounts that events have brought. Pay reads gold and elixir right after its post,
    /// which relies on the listeners having run by then.
    /// </summary>
    BigInteger gold, elixir, hp;

    public RelicBonusTests()
    {
        test.SetItem(Items.HighElixir, 1_000_000);
        foreach (r_treasure relic in PlayTest.World.r_treasure_list) test.Give("p_treasure", relic.treasure_id, ("level", 1));
        foreach (r_ancient_equip piece in PlayTest.World.r_ancient_equip_list) test.Give("p_ancient_equip", piece.ancient_equip_id, ("enhance_lv", 1), ("amount", 99));
        // Measure reads the upgrade cost of the quest row at index 7, so eight quests are given.
        foreach (r_quest quest in PlayTest.World.r_quest_list.Take(8)) test.Give("p_quest", quest.quest_id, ("quest_level", 50));
        test.Give("p_tavin_skill", Ids.AnimaRise, ("skill_level", 1));
        test.Change("p_tavin", ("tavin_level", 300));
        test.Change("p_stage", ("cur_stage", 90));
        Begin(new(test) { MayDiffer = true }, fights: true);
        Events.AddListener(EVENT_TYPE.GET_GOLD_EFFECT, (_, _, values) => gold = (BigInteger)values[0]!);
        Events.AddListener(EVENT_TYPE.GET_ELIXIR_EFFECT, (_, _, values) => elixir = (BigInteger)values[0]!);
        // Single throws unless the event carries exactly one UnitCtr, so hp belongs to one known
        // unit, whether monster or boss.
        Events.AddListener((_, _, values) => hp = values.OfType<UnitCtr>().Single().GetBattleUnit()!.MaxHp, EVENT_TYPE.MONSTER_APPEAR, EVENT_TYPE.BOSS_APPEAR);
        Scene.uiManager!.RelicsOpen();
        game.Run(0.5);
    }

    static Node Relics => Scene.uiManager!.Child("Relics");

    void Sees(Action raise, params OPTION[] options)
    {
        // All options are read before the one raise, because a set promises three at once. Reading
        // is not passive: Pay posts deaths and NextHp starts battles.
        double[] before = [.. options.Select(Measure)];
        raise();
        game.Run(0.7); // prices reach a row each step
        foreach ((int i, OPTION option) in options.Index())
        {
            double after = Measure(option);
            // An equal value fails too, so a bonus that is stored but not applied where Measure
            // looks is noticed.
            Assert.True(after > before[i], $"{option}: {before[i]}, then {after}");
        }
    }

    [Fact]
    public void Every_relic_does_what_it_says()
    {
        Tap(Relics.Child("Jewel/Top/Level/LevelUpTen"));
        // Relics and rows are paired by position alone, so the table has to keep the order of the
        // data list. Zip stops at the shorter of the two without complaint.
        foreach ((r_treasure relic, Node row) in Data.r_treasure_list.Zip(Relics.Child("Jewel/ScrollView/Table").Children))
            Sees(() => Tap(row.Child("PremiumButton")), relic.hold_effect);
    }

    [Fact]
    public void Every_set_does_what_it_says()
    {
        Tap(Relics.Child("Button/Ancient"));
        Node popup = Relics.Child("Ancient/LevelUp");
        // All pieces of a set are raised inside one action, so the set's three effects are
        // compared across the whole round. The pieces share one popup, which is closed before the
        // next cell is tapped.
        foreach ((r_ancient_equip_set set, Node block) in Data.r_ancient_equip_set_list.Zip(Relics.Child("Ancient/Bottom/ScrollView/Grid").Children))
            Sees(() =>
            {
                foreach (Node cell in block.Child("Grid").Children)
                {
                    Tap(cell);
                    Tap(popup.Child("TenButton"));
                    Tap(popup.Child("HighElixerButton/HighElixerButton"));
                    Tap(popup.Child("CloseButton"));
                }
            }, set.set_effect1, set.set_effect2, set.set_effect3);
    }

    /// <summary>What an option changes, as large as it is good for the player.</summary>
    double Measure(OPTION option)
    {
        battle_unit hero = BattleSceneManager.Ins.unitCtr_Player.GetBattleUnit()!;
        UIManager ui = Scene.uiManager!;
        // Costs and enemy hp are negated because Sees demands a rise: a price falling from 1.5b to
        // 1.4b goes from -1,500,000 to -1,400,000. The two tenfold options are read from the
        // reward for time away, since Pay filters such lucky payments out.
        return option switch
        {
            OPTION.ATTACK_UP or OPTION.ADD_ATTACK_UP or OPTION.FINAL_ATTACK_UP or OPTION.TAVIN_LEVEL_UP => (double)hero.Attack,
            OPTION.HP_UP => (double)hero.MaxHp,
            OPTION.ATTACK_SPEED_UP => hero.AttackSpeed,
            OPTION.MOVE_SPEED_UP => hero.MoveSpeed,
            OPTION.CRITICAL_UP => hero.Critical,
            OPTION.CRITICAL_DAMAGE_UP => (double)hero.criticalDamage,
            OPTION.FINAL_CRITICAL_DAMAGE_UP => (double)hero.Cri_Attack,
            OPTION.BLOW_UP => hero.FullBlow,
            OPTION.BLOW_DAMAGE_UP => (double)hero.FullBlowDamage,
            OPTION.BLOW_DAMAGE_DOUBLE => hero.FullBlowDouble,
            OPTION.MONSTER_KILL_GOLD_UP => Pay(PlAYER_TYPE.MONSTER).Gold,
            OPTION.BOSS_KILL_GOLD_UP => Pay(PlAYER_TYPE.BOSS).Gold,
            OPTION.GOLDGIA_KILL_GOLD_UP => Pay(PlAYER_TYPE.GOLDGIA).Gold,
            OPTION.ELIXIR_GET_UP => Pay(PlAYER_TYPE.MONSTER).Elixir,
            OPTION.BOSS_KILL_ELIXIR_UP => Pay(PlAYER_TYPE.BOSS).Elixir,
            OPTION.GET_GOLD_10_MULTIPLY => (double)AwayReward.Of(FightRule.LongestAway, 1000).Gold,
            OPTION.GET_ELIXIR_10_MULTIPLY => (double)AwayReward.Of(FightRule.LongestAway, 1000).Elixir,
            OPTION.QUEST_REWARD_UP or OPTION.QUEST_TIME_DOWN => (double)BattleSceneManager.Ins.getGold,
            OPTION.QUEST_UPGRADE_COST_DOWN => -Amount(ui.Child("Quest").All<QuestCtr>().ElementAt(7).Child<Label>("ButtonLevelUp/Cost/Label")),
            OPTION.TAVIN_LEVEL_UP_COST_DOWN => -Amount(ui.Child<Label>("TavinInfo/Level/LevelUp/LevelUpButton_1/LabelGold")),
            OPTION.MONSTER_HP_REDUCE => -NextHp(boss: false),
            OPTION.BOSS_HP_REDUCE => -NextHp(boss: true),
            OPTION.ANIMA_RISE_DURATION_UP => SkillSeconds(),
            OPTION.AIRGIA_LIMIT_UP => int.Parse(ui.topLeftInfoCtr!.Child<Label>("AirGia/Label").Text.Split('/')[1]),
            _ => (double)Common.OptionValueSum(option), // the arena reads it
        };
    }

    (double Gold, double Elixir) Pay(PlAYER_TYPE kind)
    {
        // Ten times as much comes now and then.
        var paid = Enumerable.Range(0, 5).Select(_ =>
        {
            Events.PostNotification(EVENT_TYPE.UNIT_DEAD_EFFECT, null, new battle_unit(kind));
            return (gold, elixir);
        }).ToList();
        // The smallest of five payments drops the occasional tenfold one; the check could only be
        // misled if all five were lucky. ToList matters: without it each Min would post five more
        // deaths.
        return ((double)paid.Min(p => p.gold), (double)paid.Min(p => p.elixir));
    }

    /// <summary>What the next monster endures, or the next boss.</summary>
    double NextHp(bool boss)
    {
        bool came = false;
        // The listener is never removed, but it sets only the variable of its own call. The loop
        // below starts battles until the wanted kind has appeared, and the constructor's listener
        // has stored its hp by then.
        Events.AddListener(boss ? EVENT_TYPE.BOSS_APPEAR : EVENT_TYPE.MONSTER_APPEAR, (_, _, _) => came = true);
        while (!came) BattleSceneManager.Ins.BattleStart();
        Events.PostNotification(EVENT_TYPE.BOSS_KILL_CHANGE, null);
        return (double)hp;
    }

    static double SkillSeconds()
    {
        TavinSkillInfoCtr row = Scene.uiManager!.Child<TavinSkillInfoCtr>("TavinInfo/Skill/Bottom/ScrollView/Grid/PF_SkillInfo");
        // Fills the row again from the current data, so that the label does not show a duration
        // from before the raise.
        row.init(Data.r_tavin_skill_list[0]);
        // The label holds the seconds followed by a unit sign; of "12초" only 12 is parsed.
        return double.Parse(row.Child<Label>("Value_02").Text.Split('초')[0], System.Globalization.CultureInfo.InvariantCulture);
    }

    /// <summary>A number in its short form: 1.234b.</summary>
    static double Amount(Label label)
    {
        string text = label.Text;
        // Each letter stands for one more factor of 1000. For 1.234b the power is 2, which gives
        // 1.234 * 1000² = 1,234,000; without a letter it is 0 and the number stays as it is.
        int power = text.Length > 0 && char.IsLetter(text[^1]) ? text[^1] - 'a' + 1 : 0;
        return double.Parse(text.TrimEnd([.. Enumerable.Range('a', 26).Select(c => (char)c)]), System.Globalization.CultureInfo.InvariantCulture) * Math.Pow(1000, power);
    }
}
