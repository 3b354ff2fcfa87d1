/*
 * Sets up a battle scene with a hero and a monster for tests that drive both by hand. The
 * constructor opens the figures' bundles, makes the layout, fills Data with simple records and
 * only then sets up the hero. Derived tests change those records, place a monster with Face, add
 * bonuses with Bonus and send events with Post.
 */
using System.Numerics;
using static Model.State;

namespace Tests;

/// <summary>A hero and a monster who stand before each other; nobody but the test says what they do.</summary>
public abstract class Ring : CoreTest
{
    protected readonly UnitCtr hero, monster;

    /// <param name="hasStage">The test gives them a stage, on which the fight goes on.</param>
    protected Ring(bool hasStage = false)
    {
        server.Answer("Common/SaveOptionInfo", _ => new Fields { ["rt_type"] = new[] { 1 } });
        foreach (string bundle in (string[])["Unit", "Costume"]) host.Service<Bundles>().Open(Studio.Project.Build($"skeletons/{bundle}{Bundle.Suffix}"));
        host.Service<Layouts>().Make("Battle", host.Stage.Root.Children[0]);
        hero = BattleSceneManager.Ins.unitCtr_Player;
        monster = BattleSceneManager.Ins.Child<UnitCtr>("Unit/Monster");

        Data.isConnectNetwork = true;
        // The records hold round numbers, such as attack 100 and hp 1000, on which the expected
        // values of the derived tests rest.
        Data.p_buff = new p_buff(Row.Blank);
        Data.serverTime = new p_reset(host.Clock.UtcNow);
        Data.p_tavin = new p_tavin(Row.Blank) { tavin_level = 1, attack_speed = 800, critical_rate = 5, critical_damage = 150, move_speed = 1000 };
        Data.r_tavin_stat = new r_tavin_stat(Row.Blank) { attack = 100, hp = 1000 };
        Data.r_tavin_enhance = new r_tavin_enhance(Row.Blank) { add_attack_rate = 1.05f };
        Data.r_tavin_evolution = new r_tavin_evolution(Row.Blank) { add_attack_rate = 1.5f };
        hero.Node.Get<FigureView>().Show(LoadAssetBundle.GetSkeletonData("Costume", "100011"), "default", 0.53f);
        hero.AddSkeletonEvent();
        // Comes after the data, since tests that never call StatCal still expect the attack of 102
        // that follows from it.
        hero.SetUnit();
        // With a stage to come, the first step is left to the derived test, and its errors stay in
        // the log.
        if (hasStage) return;
        host.Step();
        host.Log.ForgetErrors(); // nobody can send monsters
    }

    protected battle_unit Hero => hero.GetBattleUnit()!;

    protected void Face(BigInteger hp, PlAYER_TYPE type = PlAYER_TYPE.MONSTER) => monster.SetUnit(hp, type, 191001, false);

    /// <summary>
    /// Options are kept as whole numbers scaled by Num.division, which is how a value such as 50.9
    /// keeps its fraction.
    /// </summary>
    protected static void Bonus(OPTION option, double value) => Data.p_option_list.Add(new p_option(option, new BigInteger(value * Num.division), 1, 1));

    protected static void Post(EVENT_TYPE type, params object?[] values) => Events.PostNotification(type, null, values);
}
