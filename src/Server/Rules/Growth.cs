using System.Numerics;
using Model;
using static Model.State;

namespace Server;

/// <summary>How far somebody has grown who stands at this stage, counted over the whole road: between two rows of s_growth.</summary>
sealed class Growth
{
    readonly Reference world;
    readonly s_growth before, after;
    readonly double part;
    readonly int stage;

    public Growth(Reference world, int stage)
    {
        (this.world, this.stage) = (world, stage);
        var rows = world.s_growth_list;
        int next = Math.Clamp(rows.FindIndex(r => r.stage > stage), 1, rows.Count - 1);
        if (stage >= rows[^1].stage) next = rows.Count - 1;
        (before, after) = (rows[next - 1], rows[next]);
        part = (double)(stage - before.stage) / (after.stage - before.stage);
    }

    /// <summary>The row that he has passed, for what comes all at once.</summary>
    public s_growth Passed => part < 1 ? before : after;

    public int PlayerLevel => Between(r => r.player_level);

    public int HeroLevel => Between(r => r.tavin_level);

    public int Enhance => Between(r => r.tavin_enhance);

    /// <summary>Every tenth enhance is an evolution; the last ten enhances come after all of them.</summary>
    public int Evolution => Math.Min(Enhance / 10, 9);

    public int AnimaRise => Between(r => r.anima_rise);

    public int PlayTime => Between(r => r.play_time);

    public int Kills => Between(r => r.kills);

    /// <summary>The chapter, and the stage in it.</summary>
    public (r_stage Chapter, int Stage) Place => Road.Place(world, stage);

    /// <summary>The sum of a bonus, as a fixed-point number.</summary>
    public BigInteger Option(OPTION option) => before.option.ContainsKey(option)
        ? new BigInteger(double.Round(Between(r => (double)r.option[option]) * 10)) * (Num.division / 10) : 0;

    public IEnumerable<OPTION> Options => before.option.Keys;

    /// <summary>The strength by which others measure him: attack and hit points together.</summary>
    public BigInteger Power
    {
        get
        {
            var stat = Prices.HeroStat(world, HeroLevel + Num.OptionValueConversionInt(Option(OPTION.TAVIN_LEVEL_UP)));
            return HeroGrowth.Attack((BigInteger)stat["attack"]!, world.r_tavin_enhance, Enhance, world.r_tavin_evolution, Evolution, Option)
                + Num.MultiplyRound((BigInteger)stat["hp"]!, Option(OPTION.HP_UP));
        }
    }

    int Between(Func<s_growth, int> value) => (int)Between(r => (double)value(r));

    double Between(Func<s_growth, double> value) => value(before) + part * (value(after) - value(before));
}
