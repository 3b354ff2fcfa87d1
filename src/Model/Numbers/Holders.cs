using System.Globalization;
using System.Numerics;

namespace Model;

/// <summary>A number that a screen keeps between two requests.</summary>
public sealed class HashInt(int value = 0)
{
    public int Value { get; private set; } = value;

    public void SetValue(int value) => Value = value;

    public void AddValue(int value) => Value += value;

    public static bool operator <(HashInt a, int b) => a.Value < b;
    public static bool operator >(HashInt a, int b) => a.Value > b;
    public static bool operator ==(HashInt a, int b) => a.Value == b;
    public static bool operator !=(HashInt a, int b) => a.Value != b;
    public static bool operator ==(HashInt? a, HashInt? b) => a?.Value == b?.Value;
    public static bool operator !=(HashInt? a, HashInt? b) => a?.Value != b?.Value;

    /// <summary>Whether the other value is the same number; none counts as 0, and what is no number throws.</summary>
    public override bool Equals(object? other) => Value == (other is HashInt holder ? holder.Value : Convert.ToInt32(other, CultureInfo.InvariantCulture));

    public override int GetHashCode() => Value.GetHashCode();
}

/// <summary>An amount without bound that a screen keeps between two requests.</summary>
public sealed class HashBigInt(BigInteger value = default)
{
    public BigInteger Value { get; private set; } = value;

    public void SetValue(BigInteger value) => Value = value;

    public static HashBigInt operator ++(HashBigInt a) => new(a.Value + 1);
    public static bool operator <(HashBigInt a, int b) => a.Value < b;
    public static bool operator >(HashBigInt a, int b) => a.Value > b;
    public static bool operator ==(HashBigInt a, int b) => a.Value == b;
    public static bool operator !=(HashBigInt a, int b) => a.Value != b;
    public static bool operator ==(HashBigInt? a, HashBigInt? b) => a?.Value == b?.Value;
    public static bool operator !=(HashBigInt? a, HashBigInt? b) => a?.Value != b?.Value;

    /// <summary>Whether the other holder holds the same amount; anything that is no such holder throws.</summary>
    public override bool Equals(object? other) => Value == ((HashBigInt)other!).Value;

    public override int GetHashCode() => Value.GetHashCode();
}

/// <inheritdoc cref="HashInt"/>
public sealed class HashFloat
{
    public float Value { get; private set; }

    public void SetValue(float value) => Value = value;
}

/// <summary>A yes or no that a screen keeps between two requests.</summary>
public sealed class HashBool
{
    public bool Value { get; private set; }

    public void SetValue(bool value) => Value = value;
}
