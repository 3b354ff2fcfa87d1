namespace Model;

/// <summary>How far companions grow, and who comes after whom.</summary>
public static class CompanionRule
{
    /// <summary>Who gets there can be linked; only the linked grow on, to the highest level.</summary>
    public const int LinkLevel = 100, HighestLevel = 150;

    /// <summary>Copies that are exchanged for one of the next companion.</summary>
    public const int Exchange = 5;

    /// <summary>Companions beside the hero.</summary>
    public const int Party = 2;

    /// <summary>Companions who gather food for the guild together.</summary>
    public const int Gatherers = 4;

    public static bool CanGrow(int level, bool isLinked) => level < (isLinked ? HighestLevel : LinkLevel);

    /// <summary>The companion of the same class who is one star higher, or the first of the next rank; none after the best.</summary>
    public static r_unit? Next(List<r_unit> all, r_unit unit) =>
        all.Find(u => (u.unit_class, u.rare_type, u.grade) == (unit.unit_class, unit.rare_type, unit.grade + 1))
        ?? all.Find(u => (u.unit_class, u.rare_type, u.grade) == (unit.unit_class, unit.rare_type + 1, 1));
}
