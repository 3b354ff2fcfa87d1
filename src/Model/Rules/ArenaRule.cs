namespace Model;

/// <summary>The arena's rules.</summary>
public static class ArenaRule
{
    /// <summary>The account level that opens it.</summary>
    public const int Level = 100;

    /// <summary>So many rise from each tier at a season's end; the arena's page of the help says so too.</summary>
    public const int Rising = 10;

    /// <summary>The third is the highest.</summary>
    public const int Tiers = 3;

    /// <summary>How far above and below him a player sees others, and how many of a tier everybody sees.</summary>
    public const int Above = 200, Below = 25, Shown = 150;
}
