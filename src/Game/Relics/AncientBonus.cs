namespace Game;

/// <summary>What the player's tools of the old theatre give.</summary>
public static class AncientBonus
{
    /// <summary>The levels of the player's pieces of a set, the highest first.</summary>
    public static List<int> LevelsOf(r_ancient_equip_set set) => AncientRule.LevelsOf(Data.p_ancient_equip_list, set);

    public static AncientPower Power => AncientPower.Of(Data, Data.p_ancient_equip_list);

    extension(AncientEffect effect)
    {
        /// <summary>Its row says how it is written.</summary>
        public r_option Shown => Data.r_option_list.Single(o => o.option_id == effect.Option);
    }
}
