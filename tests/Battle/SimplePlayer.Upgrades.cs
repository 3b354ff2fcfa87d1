using System.Numerics;
using Engine;
using Game;
using Model;
using static Game.Here;
using static Model.State;

namespace Tests;

// Elixir, essence and memory stones: each buys the level that brings most for its price.
public sealed partial class SimplePlayer
{
    /// <summary>What he looks for: how much he likes a bonus, and how many points of it feel like a beginning.</summary>
    static readonly Dictionary<OPTION, (double Liking, double Base)> Taste = new()
    {
        [OPTION.ATTACK_UP] = (1, 100), [OPTION.ADD_ATTACK_UP] = (1, 100), [OPTION.FINAL_ATTACK_UP] = (1, 100),
        [OPTION.CRITICAL_DAMAGE_UP] = (0.9, 250), [OPTION.FINAL_CRITICAL_DAMAGE_UP] = (0.9, 100), [OPTION.CRITICAL_UP] = (1, 60),
        [OPTION.BLOW_UP] = (1, 60), [OPTION.BLOW_DAMAGE_UP] = (0.5, 100), [OPTION.BLOW_DAMAGE_DOUBLE] = (0.5, 100),
        [OPTION.ADD_ATTACK] = (0.2, 100), [OPTION.ANIMARISE_CRITICAL_DAMAGE_UP] = (0.2, 250),
        [OPTION.BOSS_HP_REDUCE] = (1, 100), [OPTION.MONSTER_HP_REDUCE] = (0.3, 100), [OPTION.TAVIN_LEVEL_UP] = (0.5, 50),
        [OPTION.QUEST_REWARD_UP] = (0.5, 100), [OPTION.MONSTER_KILL_GOLD_UP] = (0.5, 100), [OPTION.GET_GOLD_10_MULTIPLY] = (0.3, 20),
        [OPTION.QUEST_TIME_DOWN] = (0.5, 50), [OPTION.QUEST_UPGRADE_COST_DOWN] = (0.2, 100), [OPTION.TAVIN_LEVEL_UP_COST_DOWN] = (0.1, 100),
        [OPTION.ELIXIR_GET_UP] = (0.5, 100), [OPTION.GET_ELIXIR_10_MULTIPLY] = (0.3, 20),
        [OPTION.ATTACK_SPEED_UP] = (0.2, 400), [OPTION.MOVE_SPEED_UP] = (0.2, 400),
    };

    /// <summary>A level that somebody sells.</summary>
    /// <param name="open">Shows the page that its button is on.</param>
    /// <param name="able">The button's picture while it can be pressed.</param>
    /// <param name="next">The price of the next level and what it brings; none when there is none.</param>
    sealed class Upgrade(Action open, Func<Node> button, string able, Func<(BigInteger Price, OPTION Option, BigInteger Gain)?> next)
    {
        public Action Open => open;
        public Func<Node> Button => button;
        public string Able => able;

        public BigInteger Price { get; private set; }

        /// <summary>How much he likes it; 0 when there is no next level.</summary>
        public double Worth { get; private set; }

        public void Look() => (Price, Worth) = next() is var (price, option, gain) ? (price, WorthOf(option, gain)) : (0, 0);
    }

    /// <summary>How much he likes that much more of a bonus.</summary>
    static double WorthOf(OPTION option, BigInteger gain)
    {
        (double liking, double first) = Taste.GetValueOrDefault(option, (0.01, 100));
        return liking * (double)gain / (first * Num.division + (double)Common.OptionValueSum(option));
    }

    /// <summary>Spends all that he has of an item.</summary>
    void Improve(int item)
    {
        List<Upgrade> upgrades = [.. item switch { Items.Elixir => ForElixir(), Items.Essence => ForEssence(), _ => ForStones() }];
        foreach (Upgrade upgrade in upgrades) upgrade.Look();
        Upgrade? shown = null;
        for (int taps = 0; taps < MostLevels; taps++)
        {
            BigInteger purse = Data.GetMarkItemAmount(item);
            if (upgrades.Where(u => u.Worth > 0 && u.Price <= purse).MaxBy(u => u.Worth / (double)u.Price) is not { } best) return;
            if (shown?.Open != best.Open) best.Open();
            shown = best;
            BigInteger price = best.Price;
            if (Tap(best.Button(), best.Able)) best.Look();
            if (best.Price == price && Data.GetMarkItemAmount(item) >= purse) upgrades.Remove(best); // somebody has other plans with him
        }
    }

    const int MostLevels = 1000;

    static IEnumerable<Upgrade> ForElixir()
    {
        Action relics = Ui.RelicsOpen, costumes = () => Costumes(), skills = () => HeroPage("Skill");
        foreach (r_treasure relic in Data.r_treasure_list)
            if (Data.p_treasure_list.ContainsKey(relic.treasure_id))
                yield return new(relics, () => Row(relic).Child("UpButton"), "btn_up_on", () => Data.p_treasure_list[relic.treasure_id].level is var level && level >= relic.max_level ? null
                    : (relic.CostAt(level), relic.hold_effect, Next(relic, level)));
        if (Wants(TUTORIAL.TREASURE_ENHANCE)) yield break;
        foreach ((int i, r_tavin_skill skill) in Data.r_tavin_skill_list.Index())
            if (Data.p_tavin.Tavin_Level >= skill.need_level && Data.p_tavin.Tavin_Enhance >= skill.need_enhance)
                yield return new(skills, () => Ui.Child("TavinInfo/Skill/Bottom/ScrollView/Grid").Children[i].Child("UpButton"), "btn_up_on", () =>
                {
                    int level = Data.p_tavin_skill_list.GetValueOrDefault(skill.skill_id)?.skill_level ?? 0;
                    return level >= skill.skill_effect_max_level ? null : (skill.CostAt(level), skill.skill_effect, (BigInteger)(skill.skill_effect_value * Num.division));
                });
        foreach (r_costume costume in Data.r_costume_list)
            if (Data.p_costume_list.ContainsKey(costume.costume_id) && costume.gender == Data.p_account.gender)
                yield return new(costumes, () => Costumes().Single(row => row.Costume == costume).Child("ButtonElixirEnhance"), "equipment_btn5", () =>
                    (costume.CostAt(Data.p_costume_list[costume.costume_id].costume_level), OPTION.ELIXIR_GET_UP, CostumeBonus.Of(costume, 2) - CostumeBonus.Of(costume, 1)));
    }

    static BigInteger Next(r_treasure relic, int level) => RelicBonus.Of(relic, level + 1) - RelicBonus.Of(relic, level);

    /// <summary>Of high elixir each level costs one, so the relic that gains most gets it.</summary>
    void UseHighElixir()
    {
        for (int taps = 0; taps < MostTaps && Data.GetMarkItemAmount(Items.HighElixir) > 0; taps++)
        {
            r_treasure? best = Data.r_treasure_list.Where(r => Data.p_treasure_list.TryGetValue(r.treasure_id, out p_treasure? mine) && mine.level < r.max_level)
                .MaxBy(r => WorthOf(r.hold_effect, Next(r, Data.p_treasure_list[r.treasure_id].level)));
            if (best == null) return;
            if (taps == 0) Ui.RelicsOpen();
            Press(Row(best).Child("PremiumButton"), 0.05);
            Press(Scene.popup_top.Child("PF_CommonYesNo/Panel/YesButton"), 0.1);
        }
    }

    /// <summary>The row of a relic that he has.</summary>
    static Node Row(r_treasure relic) =>
        Ui.Child("Relics/Jewel/ScrollView/Table").All<JewelItemCtr>().Single(row => row.Node.Active && row.Child<Sprite>("Icon/Sprite").Image == $"{relic.treasure_id}").Node;

    /// <summary>Equipment and what it is made into, unless the hero's evolution is due.</summary>
    IEnumerable<Upgrade> ForEssence()
    {
        if (Data.p_tavin.Tavin_Enhance / 10 > Data.p_tavin.Tavin_Evolution) yield break;
        foreach ((int place, r_equip piece) in Data.r_equip_list.Index())
        {
            if (EquipCtr.Owned(piece.equip_id) == null) continue;
            Action enhance = () => Piece(piece.equip_id), fix = () => Press(Piece(piece.equip_id).Child("Top/ButtonFix"), 0.05);
            for (int i = 0; i < piece.equip_effect.Length; i++)
            {
                int slot = i;
                yield return new(enhance, () => Ui.Child("TavinEquip/Equip/Skill/Table").Children[place * piece.equip_effect.Length + slot].Child("UpButton"), "equipment_btn", () =>
                {
                    p_equip mine = EquipCtr.Owned(piece.equip_id)!;
                    int level = mine.equip_effect_level[slot];
                    return level >= EquipRule.HighestLevel(piece, slot, EquipRule.NextBreak(Data.r_equip_limitbreak_list, piece.equip_id, mine.rare)) ? null
                        : (piece.CostAt(slot, level), piece.equip_effect[slot], BigInteger.Max(Num.division / 10, EquipBonus.Of(piece, slot, level + 1) - EquipBonus.Of(piece, slot, level)));
                });
            }
            foreach (r_equip_remodeling remodeling in Data.r_equip_remodeling_list)
                if (remodeling.equip_id == piece.equip_id && Remodeled(remodeling) != null)
                    yield return new(fix, () => Row(remodeling).Child("UpButton"), "equipment_btn5", () => Remodeled(remodeling)!.equip_remodeling_level is var level && level >= remodeling.max_level ? null
                        : (remodeling.CostAt(level), remodeling.equip_remodeling_effect, (BigInteger)remodeling.equip_remodeling_effect_glowth * Num.division));
        }
    }

    static p_equip_remodeling? Remodeled(r_equip_remodeling remodeling) => Data.p_equip_remodeling_list.Find(r => r.equip_remodeling_id == remodeling.equip_remodeling_id);

    static Node Row(r_equip_remodeling remodeling) =>
        Ui.Child("TavinEquip/Equip/Fix").All<EquipFixInfoCtr>().Single(row => row.Child<Sprite>("Icon/Sprite").Image == $"{remodeling.equip_remodeling_id}").Node;

    /// <summary>The equipment's page with this piece chosen.</summary>
    static Node Piece(int equip)
    {
        Ui.EquipOpen();
        Node button = Ui.Child("TavinEquip/Button/Equip"), page = Ui.Child("TavinEquip/Equip");
        button.Clicked!(button);
        Events.PostNotification(EVENT_TYPE.EQUIP_SELECT, null, Data.r_equip_list.Single(piece => piece.equip_id == equip));
        page.Child("Top/ButtonEnhance").Clicked!(page.Child("Top/ButtonEnhance"));
        return page;
    }

    /// <summary>The costumes' page.</summary>
    static IEnumerable<CostumeInfoCtr> Costumes()
    {
        Node page = Ui.Child("TavinEquip/Costume");
        if (!page.IsShown)
        {
            Ui.EquipOpen();
            Node button = Ui.Child("TavinEquip/Button/Costume");
            button.Clicked!(button);
        }
        return page.All<CostumeInfoCtr>();
    }

    static void HeroPage(string page)
    {
        Ui.SaveInfoOpen();
        Node button = Ui.Child("TavinInfo/Button/" + page);
        button.Clicked!(button);
    }

    /// <summary>Companions help by being there, and those at the hero's side more than all others.</summary>
    static IEnumerable<Upgrade> ForStones()
    {
        foreach (r_unit unit in Data.r_unit_list)
        {
            if (!Data.p_unit_list.ContainsKey(unit.unit_id)) continue;
            yield return new(() => Show(unit, "ButtonEnhance"), () => Ui.Child("UnitList/UnitPopup/Enhance/ButtonEnhance"), "enhance_btn", () =>
            {
                p_unit now = Data.p_unit_list[unit.unit_id];
                if (!CompanionRule.CanGrow(now.enhance_lv, now.link == 1)) return null;
                double attack = unit.get_effect_glowth[0] + (now.is_join == 1 ? unit.join_effect_glowth[0] : 0);
                return (unit.CostAt(now.enhance_lv), unit.get_effect[0], (BigInteger)(attack * Num.division));
            });
        }
    }
}
