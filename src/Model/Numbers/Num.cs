using System.Numerics;

namespace Model;

/// <summary>
/// Arithmetic of amounts without bound. Every cost and reward is worked out with it, on both ends, so its roundings are rules of the game.
/// A "percent" is a bonus as options hold it: 50,000,000 is 50 %. Divisions drop the fraction.
/// </summary>
public static partial class Num
{
    /// <summary>1 as a fixed-point number.</summary>
    public const int division = 1_000_000;

    /// <summary>More than any level there is, with all that bonuses add. Nothing is worked out further.</summary>
    public const int HighestLevel = 20_000;

    /// <summary>A price or value one level on: it always rises, by 1 at least.</summary>
    public static BigInteger MultiplyRound(BigInteger amount, float factor) => Raised(amount, MultiplyFloor(amount, factor));

    /// <summary>An amount with its bonus, which is 1 at least.</summary>
    public static BigInteger MultiplyRound(BigInteger amount, BigInteger percent) => Raised(amount, MultiplyFloor(amount, percent));

    /// <summary>A price or value so many levels on.</summary>
    public static BigInteger Grow(BigInteger amount, float factor, int levels)
    {
        for (levels = Math.Min(levels, HighestLevel); levels > 0; levels--) amount = MultiplyRound(amount, factor);
        return amount;
    }

    public static BigInteger MultiplyFloor(BigInteger amount, float factor) =>
        amount * new BigInteger(MathF.Round(factor * division, MidpointRounding.ToEven)) / division;

    public static BigInteger MultiplyFloor(BigInteger amount, BigInteger percent) => amount * Factor(percent) / division;

    /// <summary>The amount without the bonus that raised it.</summary>
    public static BigInteger ReduceValue(BigInteger amount, BigInteger percent) => amount * division / Factor(percent);

    /// <inheritdoc cref="ReduceValue(BigInteger, BigInteger)"/>
    public static float ReduceValue(float value, BigInteger percent) => value / ((int)(percent * 100 / division) * 0.01f * 0.01f + 1);

    /// <summary>The big number that a table gives as a mantissa, of which three decimals count, and a power of 1,000.</summary>
    public static BigInteger Unmark(float mantissa, int mark) =>
        new BigInteger(mantissa * 1000) * BigInteger.Pow(1000, Math.Max(mark, 0)) / 1000;

    /// <summary>A plain number as a fixed-point one.</summary>
    public static BigInteger OptionValueConversionBigInt_Multiply(float value) => new(value * division);

    /// <inheritdoc cref="OptionValueConversionBigInt_Multiply(float)"/>
    public static BigInteger OptionValueConversionBigInt_Multiply(int value) => (BigInteger)value * division;

    /// <inheritdoc cref="OptionValueConversionBigInt_Multiply(float)"/>
    public static BigInteger OptionValueConversionBigInt_Multiply(BigInteger value) => value * division;

    /// <summary>The whole part of a fixed-point number.</summary>
    public static BigInteger OptionValueConversionBigInt(BigInteger value) => value / division;

    /// <summary>The same for bonuses that count seconds or levels. There a billion is as good as more, and leaves room to add to it.</summary>
    public static int OptionValueConversionInt(BigInteger value) => (int)BigInteger.Clamp(value / division, -1_000_000_000, 1_000_000_000);

    /// <summary>A fixed-point number with three decimals; 0 from 10,000 on, which no bonus in percent reaches.</summary>
    public static float OptionValueConversionFloat(BigInteger value)
    {
        var whole = value / division;
        return whole >= 10_000 ? 0 : (float)whole + (float)(value / 1000 - whole * 1000) * 0.001f;
    }

    static BigInteger Raised(BigInteger before, BigInteger after) => after == before ? after + 1 : after;

    static BigInteger Factor(BigInteger percent) => percent / 100 + division;
}
