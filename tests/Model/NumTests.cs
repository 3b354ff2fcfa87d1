/*
 * Pins down the game's arithmetic and its way of writing numbers. One group checks how factors and
 * bonuses round, another how amounts are shortened to four digits with a letter for each power of
 * a thousand, and the last how the number holders copy and compare. Most expected values sit right
 * at a limit, where a change of rounding or of length shows first.
 */
using System.Numerics;

namespace Tests;

public sealed class NumTests
{
    [Fact]
    public void Factors_and_bonuses_round_as_the_rules_say()
    {
        // A result of zero is lifted to 1, and 5.5 rounds up to 6. The BigInteger overload takes a
        // bonus instead of a factor: 50,000,000 adds one half, so 1000 becomes 1500.
        Assert.Equal([1, 6, 110, 1500], [
            Num.MultiplyRound(0, 1.1f), Num.MultiplyRound(5, 1.1f), Num.MultiplyRound(100, 1.1f), Num.MultiplyRound(1000, (BigInteger)50_000_000)]);
        // ReduceValue takes the same bonus back out: 1500 / 1.5 = 1000.
        Assert.Equal([5, 1000], [Num.MultiplyFloor(5, 1.1f), Num.ReduceValue((BigInteger)1500, 50_000_000)]);
        // Values are divided by a million and cut after three decimals, not rounded; ten billion,
        // one above the last value here, gives 0.
        Assert.Equal([1.234f, 0f, 9999.999f], new[] { 1_234_567, 10_000_000_000, 9_999_999_999 }.Select(v => Num.OptionValueConversionFloat(v)));
    }

    /// <summary>The factor is the single-precision number whose product with a million is m.</summary>
    [Theory]
    [InlineData(999_999.5f, 1_000_000)]
    [InlineData(999_998.5f, 999_998)]
    [InlineData(999_998.4375f, 999_998)]
    [InlineData(999_998.5625f, 999_999)]
    [InlineData(8_500_001f, 8_500_001)]
    [InlineData(-999_998.5f, -999_998)]
    public void A_factor_counts_in_millionths_halves_to_even(float m, int millionths)
    {
        float factor = m / 1_000_000;
        // The division can land a little below the wanted factor, so up to four next larger floats
        // are tried; the first assertion fails if none of them gives m exactly.
        for (int i = 0; i < 4 && factor * 1_000_000 != m; i++) factor = MathF.BitIncrement(factor);
        Assert.Equal(m, factor * 1_000_000);
        Assert.Equal(millionths, Num.MultiplyFloor(1_000_000, factor));
    }

    /// <summary>
    /// Each mark multiplies by a thousand and the rest is cut off: 1.2345 with mark 1 is 1234.5 and
    /// gives 1234.
    /// </summary>
    [Theory]
    [InlineData(1.5f, 2, 1_500_000)]
    [InlineData(2.5f, 0, 2)]
    [InlineData(0.5f, 3, 500_000_000)]
    [InlineData(1.2345f, 1, 1_234)]
    public void A_mantissa_and_its_mark_make_a_number(float mantissa, int mark, int number) => Assert.Equal(number, Num.Unmark(mantissa, mark));

    /// <summary>
    /// Amounts below 10000 stay whole and negative ones show as 0. Digits are cut, so 999999 never
    /// shows as 1000.
    /// </summary>
    [Theory]
    [InlineData("-5", "0")]
    [InlineData("9999", "9999")]
    [InlineData("10000", "10.00a")]
    [InlineData("999999", "999.9a")]
    [InlineData("1000000000", "1.000c")]
    public void Amounts_are_written_short(string amount, string text) => Assert.Equal(text, Num.MarkNum(BigInteger.Parse(amount)));

    /// <summary>
    /// The letters count without a zero digit: 53 = 2 * 26 + 1 gives "ba", and 702 = 26 * 26 + 26
    /// gives "zz".
    /// </summary>
    [Theory]
    [InlineData(26, "z")]
    [InlineData(27, "aa")]
    [InlineData(52, "az")]
    [InlineData(53, "ba")]
    [InlineData(702, "zz")]
    public void Powers_of_a_thousand_have_letters(int power, string letters) =>
        Assert.Equal("1.000" + letters, Num.MarkNum(BigInteger.Pow(1000, power)));

    /// <summary>
    /// The flag matters only below a thousand here; from 1234.5 on both forms agree, and a letter
    /// keeps its decimals even without the fraction.
    /// </summary>
    [Theory]
    [InlineData(0.25f, "0.250", "0")]
    [InlineData(5.5f, "5.50", "5")]
    [InlineData(5.125f, "5.125", "5")]
    [InlineData(12.5f, "12.5", "12")]
    [InlineData(12.05f, "12.05", "12")]
    [InlineData(123.45f, "123.4", "123")]
    [InlineData(1234.5f, "1234", "1234")]
    [InlineData(12345.6f, "12.34a", "12.34a")]
    [InlineData(1234567f, "1.234b", "1.234b")]
    [InlineData(1200000f, "1.20b", "1.20b")]
    [InlineData(1000000f, "1b", "1b")]
    [InlineData(250000f, "250a", "250a")]
    [InlineData(0f, "0", "0")]
    public void Small_numbers_are_written_with_and_without_their_fraction(float value, string with, string without) =>
        Assert.Equal((with, without), (Num.MarkNum(Num.Rearrangement(value), true), Num.MarkNum(Num.Rearrangement(value), false)));

    /// <summary>
    /// Incrementing ten must leave nine at 9, so an assigned holder may not share its number. A new
    /// HashInt also equals null, and one of 5 equals a long 5.
    /// </summary>
    [Fact]
    public void Holders_compare_by_value()
    {
        var nine = new HashBigInt(9);
        var ten = nine;
        ten++;
        Assert.Equal((9, 10, true), (nine.Value, ten.Value, ten == new HashBigInt(10)));
        Assert.True(new HashInt().Equals(null) && new HashInt(5).Equals(5L) && new HashInt(5) == 5 && new HashInt(5) > 4);
    }
}
