namespace Model;

/// <summary>The arena's rules.</summary>
public static class ArenaRule
{
    /// <summary>The account level that opens it.</summary>
    public const int Level = 100;

    /// <summary>So many rise from each tier at a season's end; the arena's page of the help says so too.</summary>
    public const int Rising = 10;
}
