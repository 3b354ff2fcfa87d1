namespace Game;

/// <summary>A bonus of the old theatre's tools: what it raises, from what on, and by how much more with each level.</summary>
/// <param name="Need">Pieces of the set, or the level of the theatre's power.</param>
public readonly record struct AncientEffect(OPTION Option, int Need, float Value, float Growth)
{
    /// <summary>Its row says how it is written.</summary>
    public r_option Shown
    {
        get
        {
            OPTION option = Option;
            return Data.r_option_list.Single(o => o.option_id == option);
        }
    }
}

/// <summary>What the tools of the old theatre give: some of it for several of a set, some for the power of them all.</summary>
public static class AncientBonus
{
    /// <summary>How many sets there are places for, and how many pieces each has.</summary>
    public const int Sets = 6, Pieces = 6;

    /// <summary>Works out both from the player's pieces.</summary>
    public static void Refill()
    {
        Data.p_ancient_equip_set_option_list.Clear();
        foreach (r_ancient_equip_set set in Data.r_ancient_equip_set_list.Take(Sets))
        {
            List<int> levels = LevelsOf(set);
            foreach (AncientEffect effect in EffectsOf(set))
                if (levels.Count >= effect.Need) Add(Data.p_ancient_equip_set_option_list, effect, effect.Growth * Mean(levels, effect.Need));
        }
        Data.p_ancient_power_option_list.Clear();
        int power = AncientPower.Now.Level;
        foreach (AncientEffect effect in PowerEffects)
            if (power >= effect.Need) Add(Data.p_ancient_power_option_list, effect, OfPower(effect, power));
    }

    /// <summary>The levels of the player's pieces of a set, the highest first.</summary>
    public static List<int> LevelsOf(r_ancient_equip_set set) =>
        [.. Data.p_ancient_equip_list.Where(p => p.Ancient_Equip_Set_Id == set.ancient_equip_set_id).Select(p => p.Enhance_Lv).OrderDescending()];

    /// <summary>The level that so many of the best pieces have between them.</summary>
    public static int Mean(List<int> levels, int pieces) => pieces == 0 ? 0 : levels.Take(pieces).Sum() / pieces;

    public static AncientEffect[] EffectsOf(r_ancient_equip_set set) =>
    [
        new(set.set_effect1, set.Set_Effect1_Equip_Count, 0, set.Set_Effect1_Glowth),
        new(set.set_effect2, set.Set_Effect2_Equip_Count, 0, set.Set_Effect2_Glowth),
        new(set.set_effect3, set.Set_Effect3_Equip_Count, 0, set.Set_Effect3_Glowth),
    ];

    /// <summary>What the theatre's power gives, in the order in which it opens.</summary>
    public static AncientEffect[] PowerEffects => Data.r_ancient_power_list is not [r_ancient_power power, ..] ? [] :
    [
        new(power.ancient_power_set_effect1, power.Set_Effect1_Need_Level, power.Set_Effect1_Value, power.Set_Effect1_Glowth),
        new(power.ancient_power_set_effect2, power.Set_Effect2_Need_Level, power.Set_Effect2_Value, power.Set_Effect2_Glowth),
        new(power.ancient_power_set_effect3, power.Set_Effect3_Need_Level, power.Set_Effect3_Value, power.Set_Effect3_Glowth),
        new(power.ancient_power_set_effect4, power.Set_Effect4_Need_Level, power.Set_Effect4_Value, power.Set_Effect4_Glowth),
        new(power.ancient_power_set_effect5, power.Set_Effect5_Need_Level, power.Set_Effect5_Value, power.Set_Effect5_Glowth),
    ];

    /// <summary>What it gives at a level of the power that has opened it, as a plain number.</summary>
    public static float OfPower(AncientEffect effect, int level) => (level - effect.Need) * effect.Growth + effect.Value;

    static void Add(List<p_option> to, AncientEffect effect, float value)
    {
        r_option shown = effect.Shown;
        to.Add(new(shown.option_id, Num.OptionValueConversionBigInt_Multiply(value), shown.option_value, shown.option_battle));
    }
}

/// <summary>The power of all the old theatre's tools together.</summary>
/// <param name="Points">What the pieces add up to.</param>
/// <param name="From">The points at which this level begins, and those at which the next one does; the same at the highest.</param>
public readonly record struct AncientPower(int Points, int Level, int From, int To, bool IsHighest)
{
    public static AncientPower Now
    {
        get
        {
            int points = 0;
            foreach (p_ancient_equip owned in Data.p_ancient_equip_list)
                points += owned.Enhance_Lv * Data.r_ancient_equip_list.Find(p => p.ancient_equip_id == owned.ancient_equip_id)!.Combat_Power;
            if (Data.r_ancient_power_data_list.Where(row => row.Ancient_Power_Exp <= points).MaxBy(row => row.Ancient_Power_Level) is not { } now) return new(points, 0, 0, 0, false);
            r_ancient_power_data? next = Data.r_ancient_power_data_list.Find(row => row.Ancient_Power_Level == now.Ancient_Power_Level + 1);
            return new(points, now.Ancient_Power_Level, now.Ancient_Power_Exp, (next ?? now).Ancient_Power_Exp, next == null);
        }
    }
}
