using static System.Linq.Enumerable;

namespace Studio;

static partial class Series
{
    /// <summary>Effects and prices of the companions: each of a class's 35 places is worth a quarter more than the one before.</summary>
    static IEnumerable<TableRow> Companions(List<TableRow> companions) => companions.Select(companion =>
    {
        int kind = companion.Int("unit_class") - 1, rare = companion.Int("rare_type"), grade = companion.Int("grade");
        int place = (rare - 1) * 5 + grade;
        double worth = Math.Pow(1.25, place - 1);
        var row = companion.With(new()
        {
            ["cost_num"] = 710107, ["cost"] = rare + 1, ["cost_glowth"] = 1.045,
            ["exceed_num"] = 710120, ["exceed_cost"] = 1, ["exceed_cost_glowth"] = 1,
            ["sell_num"] = 710107, ["sell_cost"] = new[] { 2, 4, 10, 25, 60, 150, 400 }[rare - 1],
            ["link_num1"] = 710121, ["link_cost1"] = 10 * rare,
            ["link_num2"] = 710122, ["link_cost2"] = 4 * rare,
        });
        int might = kind == 0 ? 271001 : 271002;
        Slot("join_effect1", might, 4 * worth);
        Slot("join_effect2", kind == 0 ? 271006 : 271017, 5 * place);
        Slot("join_effect3", kind == 0 ? 271009 : 271006, 2 * place, from: 3);
        Slot("join_effect4", kind == 0 ? 271064 : 271045, 2 * place, from: 5);
        Slot("join_effect5", kind == 0 ? 271042 : 271043, 5 * grade, from: 7);
        // Never gold: the gold options multiply each other in every parcel of gold.
        int[] second = kind == 0 ? [271006, 271009, 271064, 271017, 271034] : [271017, 271006, 271009, 271017, 271064];
        Slot("get_effect1", might, worth);
        Slot("get_effect2", second[grade - 1], 0.5 * place);
        Slot("get_effect3", might, 5 * worth);
        Slot("get_effect4", 271045, 2 * place, from: 5);
        for (int k = 1; k <= 4; k++) row[$"get_effect{k}_exceed"] = k == 3 ? 1 : 0;
        return row;

        void Slot(string name, int option, double value, int from = 1)
        {
            value = rare < from ? 0 : Math.Round(value, 2);
            row[name] = rare < from ? 0 : option;
            row[name + "_value"] = value;
            row[name + "_glowth"] = Math.Round(value * 0.1, 3);
            row[name + "_glowth_type"] = 0;
        }
    });

    /// <summary>A companion has up to nine lines of a type.</summary>
    static IEnumerable<TableRow> Voices(List<TableRow> lines) =>
        from kind in lines.GroupBy(line => line.Int("unit_id") * 1000 + line.Int("type") * 10)
        from line in kind.Select((line, i) => line.With(new() { ["voice_id"] = kind.Key + 1 + i }))
        select line;

    /// <summary>Every costume in the boy's and in the girl's cut.</summary>
    static IEnumerable<TableRow> Costumes(List<TableRow> costumes) =>
        from costume in costumes
        from gender in Range(0, 2)
        select costume.With(new() { ["costume_id"] = costume.Int("origin_id") - 900000 + gender * 10000, ["gender"] = gender });

    /// <summary>"_summons" is the price in single summons; where it is empty "item_amount" stands.</summary>
    static IEnumerable<TableRow> Summons(List<TableRow> offers) => offers.Select(offer =>
        offer.Number("_summons") > 0 ? offer.With(new() { ["item_amount"] = (int)(offer.Number("_summons") * Pace.Summon) }) : offer);

    static IEnumerable<TableRow> Shop(List<TableRow> goods) => goods.Select(row => row.With(new() { ["_hours"] = row.Int("term") / 60 }));

    /// <summary>
    /// The notebook's pocket: two minutes with the piece itself, which is what it promises before it is bought, and with each level; twice that with
    /// the tenth. The fist's blow: each level adds more than the one before, as everything else does that adds to the attack.
    /// </summary>
    static IEnumerable<TableRow> EquipmentSteps(List<TableRow> _) =>
        from step in new (int Effect, Func<int, double> Adds)[] { (271041, n => n == 10 ? 240 : 120), (271045, n => n == 1 ? 15 : 5 * Math.Pow(1.04, n - 1)) }
        from n in Range(1, 150)
        select new TableRow { ["effect_id"] = step.Effect, ["equip_level"] = n, ["add_value"] = (int)Math.Round(step.Adds(n)) };

    static IEnumerable<TableRow> AncientPowerLevels(List<TableRow> _) =>
        from n in Range(0, 51)
        select new TableRow { ["ancient_power_level"] = n, ["ancient_power_exp"] = 20 * n + 12 * n * n };

    /// <summary>At some account levels, how many digits the usual blow has more than the usual hit points.</summary>
    static readonly (int Level, double Digits)[] Blows =
        [(1, 0), (100, 0.1), (130, 0.9), (152, 1.75), (175, 3.45), (208, 5.9), (228, 7.1), (250, 7.5), (300, 7.75), (350, 8.3), (400, 8.95), (470, 9.5), (1000, 11.5)];

    /// <summary>Attack outgrows hit points; this lets arena fights last about as long at every level. Neighbouring levels differ little, or nobody would beat the next one.</summary>
    static IEnumerable<TableRow> ArenaStats(List<TableRow> _) =>
        from level in Range(1, 1000)
        let next = Array.FindIndex(Blows, 1, b => b.Level >= level)
        let lower = Blows[next - 1]
        let upper = Blows[next]
        let digits = lower.Digits + (upper.Digits - lower.Digits) * (level - lower.Level) / (upper.Level - lower.Level)
        select new TableRow { ["player_level"] = level, ["attack"] = 1, ["hp"] = Math.Round(Math.Pow(10, digits), 1) };

    static IEnumerable<TableRow> Buildings(List<TableRow> _) =>
        from building in Range(1, 3)
        from n in Range(1, 100)
        select new TableRow
        {
            ["build_id"] = 530001 + building * 1000, ["build_lv"] = n,
            ["cost"] = 710114 + building, ["cost_count"] = 20 + 4 * n + n * n / 8,
            ["build_time"] = Math.Min(60 + 15 * n, 720),
            ["complete_cost1"] = 710101, ["complete_cost1_count"] = 10 + n / 5,
            ["complete_cost2"] = 710113, ["complete_cost2_count"] = 5 + n / 10,
        };

    static IEnumerable<TableRow> BuilderLevels(List<TableRow> _) =>
        from n in Range(1, 40)
        select new TableRow
        {
            ["builder_lv"] = n,
            ["effect_1"] = 271029, ["effect_1_value"] = n - 1,
            ["effect_2"] = 271030, ["effect_2_value"] = n - 1,
            ["enhance_cost"] = 710113, ["enhance_cost_count"] = 3 + n,
        };

    /// <summary>The sheet has one row, with the sentences that serve every level.</summary>
    static IEnumerable<TableRow> GuildLevels(List<TableRow> written) =>
        from n in Range(1, 20)
        let boxes = 1 + n / 4
        select written[0].With(new()
        {
            ["guild_level_id"] = n, ["guild_level"] = n, ["guild_exp"] = 500 * (n - 1) * n,
            ["member_count"] = 10 + n, ["vice_guild_master_count"] = 1 + n / 5,
            ["make_box_count"] = boxes, ["_gather"] = boxes + 1,
            ["box_make_support"] = boxes, ["_help"] = boxes + 1,
            ["guild_coin_ratio_bonus"] = 5 * (n - 1),
        });
}
