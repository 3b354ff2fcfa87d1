namespace Model;

/// <summary>What relics and the tools of the old theatre have in common.</summary>
public static class RelicRule
{
    /// <summary>How their levels are paid: at their price, or with one high elixir each.</summary>
    public const int ByElixir = 0, ByHighElixir = 1;
}
