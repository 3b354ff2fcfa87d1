using System.Numerics;

namespace Game;

/// <summary>What a companion's next level costs. The linked pay with a second item, too.</summary>
public readonly struct UnitEnhanceCost(r_unit r_unit, p_unit? p_unit)
{
    public BigInteger Cost1 { get; } = r_unit.CostAt(p_unit?.Enhance_Lv ?? 1);
    public BigInteger Cost2 { get; } = p_unit is { Link: 1 } ? r_unit.ExceedCostAt(p_unit.Enhance_Lv) : 0;

    /// <summary>Whether the purse covers each of them.</summary>
    public bool Has1 => Data.GetMarkItemAmount(r_unit.Cost_Num) >= Cost1;
    public bool Has2 => Data.GetMarkItemAmount(r_unit.Exceed_Num) >= Cost2;
}
