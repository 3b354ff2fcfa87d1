/*
 * Lists what the simulated player can buy with elixir and spends his high elixir. ForElixir yields
 * an Upgrade for each relic, tool, skill and costume open to him: how to reach the page, where the
 * button is, the image the button must show, and a function for price, kind and size of the gain.
 * That function reads the level when it is called, so an Upgrade stays right after a purchase, and
 * it gives null when no further level can be had. UseHighElixir chooses by itself, by the worth of
 * the next level.
 */
using System.Numerics;
using static Model.State;

namespace Tests;

// Relics, tools of the old theatre, skills and costumes.
public sealed partial class SimplePlayer
{
    static IEnumerable<Upgrade> ForElixir()
    {
        Action relics = Relics, costumes = () => Costumes(), skills = () => HeroPage("Skill");
        foreach (r_treasure relic in Data.r_treasure_list)
            if (Data.p_treasure_list.ContainsKey(relic.treasure_id))
                yield return new(relics, () => Row(relic).Child("UpButton"), "btn_up_on", () => Data.p_treasure_list[relic.treasure_id].level is var level && level >= relic.max_level ? null
                    : (relic.CostAt(level), relic.hold_effect, Next(relic, level)));
        // As long as the tutorial waits for a relic to be enhanced, only relics are offered.
        if (Wants(TUTORIAL.TREASURE_ENHANCE)) yield break;
        foreach (Upgrade tool in ForTools()) yield return tool;
        // The index also picks the row in the grid, so the list and the grid must have the same
        // order.
        foreach ((int i, r_tavin_skill skill) in Data.r_tavin_skill_list.Index())
            if (Data.p_tavin.Tavin_Level >= skill.need_level && Data.p_tavin.Tavin_Enhance >= skill.need_enhance)
                yield return new(skills, () => Ui.Child("TavinInfo/Skill/Bottom/ScrollView/Grid").Children[i].Child("UpButton"), "btn_up_on", () =>
                {
                    // A skill without a record counts as level 0, so its first level is offered
                    // too.
                    int level = Data.p_tavin_skill_list.GetValueOrDefault(skill.skill_id)?.skill_level ?? 0;
                    return level >= skill.skill_effect_max_level ? null : (skill.CostAt(level), skill.skill_effect, (BigInteger)(skill.skill_effect_value * Num.division));
                });
        // The gain is the step from level 1 to 2 whatever level the costume has, which is exact
        // only while each level adds the same. No highest level is checked here, unlike for relics
        // and skills.
        foreach (r_costume costume in Data.r_costume_list)
            if (Data.p_costume_list.ContainsKey(costume.costume_id) && costume.gender == Data.p_account.gender)
                yield return new(costumes, () => Costumes().Single(row => row.Costume == costume).Child("ButtonElixirEnhance"), "equipment_btn5", () =>
                    (costume.CostAt(Data.p_costume_list[costume.costume_id].costume_level), OPTION.ELIXIR_GET_UP, BonusRule.Of(costume, 2) - BonusRule.Of(costume, 1)));
    }

    static void Relics()
    {
        Ui.RelicsOpen();
        Click(Ui.Child("Relics/Button/Jewel"));
    }

    /// <summary>
    /// What one more level adds, not what the relic gives in all.
    /// </summary>
    static BigInteger Next(r_treasure relic, int level) => BonusRule.Of(relic, level + 1) - BonusRule.Of(relic, level);

    /// <summary>Of high elixir each level costs one, so the relic that gains most gets it.</summary>
    void UseHighElixir()
    {
        for (int taps = 0; taps < MostTaps && Data.GetMarkItemAmount(Items.HighElixir) > 0; taps++)
        {
            // Chosen again for each tap, because the last one raised a level and may have changed
            // which relic gains most.
            r_treasure? best = Data.r_treasure_list.Where(r => Data.p_treasure_list.TryGetValue(r.treasure_id, out p_treasure? mine) && mine.level < r.max_level)
                .MaxBy(r => WorthOf(r.hold_effect, Next(r, Data.p_treasure_list[r.treasure_id].level)));
            // MaxBy gives null when he has no relic below its highest level; the elixir is then
            // left over.
            if (best == null) return;
            // The page is opened once, and only when there is something to press.
            if (taps == 0) Relics();
            Press(Row(best).Child("PremiumButton"), 0.1);
        }
    }

    /// <summary>What a tool of the old theatre adds to its set; its copies are there already.</summary>
    static IEnumerable<Upgrade> ForTools()
    {
        foreach (r_ancient_equip tool in Data.r_ancient_equip_list)
        {
            // Tools he doesn't own are left out of the list; the function below looks the record
            // up anew, since amount and level change.
            if (Mine() == null) continue;
            r_ancient_equip_set set = Data.r_ancient_equip_set_list.Single(set => set.ancient_equip_set_id == tool.ancient_equip_set_id);
            // No offer without upgrade_count copies or at upgrade_max. One tool is credited with
            // half of the set's growth: a growth of 4 counts as 2.
            yield return new(() => Open(tool), () => Ui.Child("Relics/Ancient/LevelUp/ElixerButton/ElixerButton"), "btn_up_on", () =>
                Mine() is not { } mine || mine.amount < tool.upgrade_count || mine.enhance_lv >= tool.upgrade_max ? null
                    : (tool.CostAt(mine.enhance_lv), set.set_effect1, (BigInteger)(set.set_effect1_glowth / 2 * Num.division)));

            p_ancient_equip? Mine() => Data.p_ancient_equip_list.Find(owned => owned.ancient_equip_id == tool.ancient_equip_id);
        }

        static void Open(r_ancient_equip tool)
        {
            Ui.RelicsOpen();
            Click(Ui.Child("Relics/Button/Ancient"));
            // Gives the tool straight to the panel, so no row has to be found and pressed.
            Ui.Child("Relics/Ancient/LevelUp").Get<AncientEquipLevelupCtr>().Init(tool);
        }
    }

    /// <summary>The row of a relic that he has.</summary>
    static Node Row(r_treasure relic) =>
        Ui.Child("Relics/Jewel/ScrollView/Table").All<JewelItemCtr>().Single(row => row.Node.Active && row.Child<Sprite>("Icon/Sprite").Image == $"{relic.treasure_id}").Node;

    /// <summary>The costumes' page.</summary>
    static IEnumerable<CostumeInfoCtr> Costumes()
    {
        // Called for each look at a button, so it leaves a page that is already shown as it is.
        Node page = Ui.Child("TavinEquip/Costume");
        if (!page.IsShown)
        {
            Ui.EquipOpen();
            Click(Ui.Child("TavinEquip/Button/Costume"));
        }
        return page.All<CostumeInfoCtr>();
    }

    static void HeroPage(string page)
    {
        Ui.SaveInfoOpen();
        Click(Ui.Child("TavinInfo/Button/" + page));
    }
}
