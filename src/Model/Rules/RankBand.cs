namespace Model;

/// <summary>Rankings pay the first three by their place, and everybody else by the part of all players who stand before him.</summary>
public static class RankBand
{
    public const int LastMedal = 3;

    /// <summary>Whether a place lies in a band in percent: above the least value, up to the greatest.</summary>
    public static bool Holds(int place, int total, int least, int greatest) =>
        place > LastMedal && (long)least * total < 100L * place && 100L * place <= (long)greatest * total;
}
