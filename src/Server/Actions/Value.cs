using System.Numerics;
using Model;

namespace Server;

/// <summary>Numbers that the client reckons with and only the server makes.</summary>
static partial class ValueActions
{
    /// <summary>The strength of any stage, wherever the player's stored position is.</summary>
    public static Reply GetStageHp(Session s, Row keys)
    {
        int stage = keys.Int("stage");
        var chapter = Chapter(s, keys.Int("continent_id"), keys.Int("chapter"));
        return chapter != null && stage >= 1 && stage <= chapter.stage ? Reply.Ok().With("r_stage_hp", Prices.Stage(s.World, chapter, stage)) : Reply.Refused();
    }

    /// <summary>The hero's base values at any level.</summary>
    public static Reply GetSaveStatInfo(Session s, Row keys) => Reply.Ok().With("r_tavin_stat", Prices.HeroStat(s.World, keys.Int("level")));

    /// <summary>The level that the hero fights with: his own, and what his bonuses add.</summary>
    public static int EffectiveLevel(Session s) =>
        s.Get("p_tavin").Int("tavin_level") + (int)BigInteger.Min(Num.OptionValueConversionBigInt(s.Option(State.OPTION.TAVIN_LEVEL_UP)), 100_000);

    public static r_stage? Chapter(Session s, int continent, int chapter) =>
        s.World.r_stage_list.Find(r => r.continent_id == continent && r.chapter == chapter);
}
