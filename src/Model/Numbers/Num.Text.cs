using System.Globalization;
using System.Numerics;

namespace Model;

public static partial class Num
{
    /// <summary>An amount as short text: four digits and a letter for the power of 1,000, "12.34b". Below 10,000 all digits; "0" for debts.</summary>
    public static string MarkNum(BigInteger amount)
    {
        if (amount.Sign <= 0) return "0";
        string digits = $"{amount}";
        if (digits.Length <= 4) return digits;
        int level = (digits.Length - 1) / 3, lead = digits.Length - level * 3;
        return $"{digits.AsSpan(0, lead)}.{digits.AsSpan(lead, 4 - lead)}{Letters(level)}";
    }

    /// <inheritdoc cref="MarkNum(BigInteger)"/>
    public static string MarkNum(HashBigInt amount) => MarkNum(amount.Value);

    /// <summary>
    /// A small number as short text. Its <paramref name="groups"/> come from <see cref="Rearrangement"/>;
    /// the fraction is shown when <paramref name="fMark"/> is set.
    /// </summary>
    public static string MarkNum(IReadOnlyList<int> groups, bool fMark)
    {
        int count = groups.Count;
        while (count > 0 && groups[count - 1] == 0) count--;
        if (count == 0) return "0";
        if (count == 1) return fMark ? $"0.{groups[0]:000}" : "0";

        int top = groups[count - 1], next = groups[count - 2];
        if (count == 3 && top < 10) return $"{top}{next:000}";
        bool fraction = next > 0 && (count > 2 || fMark);
        return $"{top}{(fraction ? "." + Decimals(top, next) : "")}{Letters(count - 2)}";
    }

    /// <summary>The thousandths of a number, then its whole part in groups of three digits, the lowest first: 1234.5 gives 500, 234, 1.</summary>
    public static List<int> Rearrangement(float value)
    {
        int whole = (int)value;
        List<int> groups = [(int)MathF.Round((value - whole) * 1000, MidpointRounding.ToEven)];
        for (; whole >= 1000; whole /= 1000) groups.Add(whole % 1000);
        groups.Add(whole);
        return groups;
    }

    /// <summary>The digits of a group that still fit behind the group above it.</summary>
    static string Decimals(int top, int group)
    {
        string digits = group.ToString("000", CultureInfo.InvariantCulture);
        return top switch
        {
            >= 100 => digits[..1],
            >= 10 => group >= 100 && group % 100 == 0 ? digits[..1] : digits[..2],
            _ => group % 10 == 0 ? digits[..2] : digits,
        };
    }

    /// <summary>The name of a power of 1,000: a to z, then aa, ab and so on; nothing for 0.</summary>
    static string Letters(int level)
    {
        string letters = "";
        for (; level > 0; level = (level - 1) / 26) letters = (char)('a' + (level - 1) % 26) + letters;
        return letters;
    }
}
