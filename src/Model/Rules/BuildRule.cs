using System.Numerics;

namespace Model;

/// <summary>What a builder's job takes. The order of the steps counts: all of it is worked out in single precision.</summary>
public static class BuildRule
{
    /// <summary>The account level that opens the hide-out.</summary>
    public const int FirstLevel = 150;

    /// <summary>How far a job is; a running one is finished when its time has come.</summary>
    public const int Running = 0, Idle = 2;

    /// <summary>How much of the material it takes.</summary>
    /// <param name="less">The player's own bonus, beside the builder's.</param>
    public static int Material(r_build job, r_builder_effect builder, BigInteger less) => Part(job.cost_count, builder.effect_1_value, less);

    /// <summary>How many seconds it takes.</summary>
    /// <inheritdoc cref="Material"/>
    public static int Seconds(r_build job, r_builder_effect builder, BigInteger less) => Part(job.build_time * 60, builder.effect_2_value, less);

    /// <summary>What the builder's next level costs.</summary>
    public static BigInteger LevelPrice(r_builder_effect next, BigInteger less) => Num.ReduceValue((BigInteger)next.enhance_cost_count, less);

    static int Part(int whole, float percent, BigInteger less) => (int)(whole * 0.001f * ((100 - (percent + Num.OptionValueConversionFloat(less))) * 10));
}
