/*
 * Guards the event bus against posts whose values don't match what listeners unpack. A static
 * table holds, for each event number, the types of its values in order; the static constructor
 * fills it once through Carry, before the first check. EventManager.PostNotification then calls
 * Check ahead of looking for listeners, so a wrong post fails at its source even when nobody
 * listens. Check may also rewrite the values in place, and the listeners get that same array.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using static Model.EVENT_TYPE;

namespace Game;

/// <summary>What each event carries, in this order. An event that isn't listed carries nothing.</summary>
static class EventValues
{
    /// <summary>
    /// Indexed by the event's number, so the numbers of EVENT_TYPE must run from 0 without gaps. An
    /// entry left null means that the event carries nothing.
    /// </summary>
    static readonly Type[]?[] Carried = new Type[]?[Enum.GetValues<EVENT_TYPE>().Length];

    /// <summary>
    /// A type named in two calls keeps only the later entry. An exception in here would make every
    /// post fail, because the class could then never be used.
    /// </summary>
    static EventValues()
    {
        // The fight.
        Carry<battle_unit>(UNIT_DEAD, UNIT_DEAD_EFFECT, TAVIN_INFO_UPDATE, TAVIN_INFO_UPDATE2, TAVIN_INFO_UPDATE_LEVELUP);
        Carry<(battle_unit hero, OPTION changed)>(TAVIN_INFO_UPDATE_OPTION);
        Carry<UnitCtr>(MONSTER_APPEAR);
        Carry<(int seconds, UnitCtr boss)>(BOSS_APPEAR);
        Carry<(BigInteger hp, BigInteger most)>(MONSTER_HP_UPDATE, TAVIN_HP_UPDATE, ARENA_BATTLE_HP_INFO_UPDATE);
        Carry<(int field, int fields)>(NEXT_FILED);
        Carry<(int continent_id, r_stage chapter)>(STAGE_REFRESH);
        Carry<int>(NEXT_CONTINENT, NEXT_STAGE, MAP_CHANGE, GOLEMDUNGEON_MAP_CHANGE, GOLEMDUNGEON_END_MAP_CHANGE, ARENA_BATTLE_MAP_CHANGE,
            ARENA_BATTLE_END_MAP_CHANGE, EXPEDITION_MAP_CHANGE, EXPEDITION_END_MAP_CHANGE); // continent_id

        // Golems, arena and expedition.
        Carry<(r_dungeon dungeon, int seconds, float crystalPercent)>(GOLEMDUNGEON_JOIN_POPUP_OPEN);
        Carry<(r_dungeon dungeon, int seconds, float crystalPercent, int battle_uid)>(GOLEMDUNGEON_JOIN);
        Carry<(r_dungeon dungeon, p_dungeon record, int runs)>(GOLEMDUNGEON_SWEEP_POPUP_OPEN);
        Carry<(string first, string second, string third)>(GOLEMDUNGEON_SWEEP_RESULT_POPUP_OPEN);
        Carry<p_account_arena>(ARENA_BATTLE_POPUP_OPEN);
        // The question marks and the names in the tuple only inform the reader: at run time the
        // check sees bare types, so it lets null through for own and other as well.
        Carry<(p_account_arena own, p_arena_ranking? ownRank, p_account_arena other, p_arena_ranking? otherRank, p_buff? otherBuff)>(ARENA_BATTLE_JOIN);
        // Posted with 10, 20, 30 and 4, the first three become BigInteger while the ranking stays
        // an int, since conversion follows the declared type of each position.
        Carry<(BigInteger first, BigInteger second, BigInteger third, int ranking)>(ARENA_BATTLE_WIN, ARENA_BATTLE_LOSE);
        Carry<r_expedition>(EXPEDITION_JOIN);
        Carry<List<reward>>(EXPEDITION_SWEEP_REULST);
        Carry<int>(EXPEDITION_KILL, EXPEDITION_BATTLE_END); // bosses beaten

        // The purse. GET_GOLD_UPDATE is the quests' gold a second.
        Carry<BigInteger>(GET_GOLD_EFFECT, CONSUM_GOLD_EFFECT, GET_ELIXIR_EFFECT, CONSUM_ELIXIR_EFFECT, CONSUM_HIGH_ELIXIR_EFFECT, GET_DIA_EFFECT,
            CONSUM_DIA_EFFECT, GET_GOLD_UPDATE);
        Carry<bool>(GET_HIGH_ELIXIR_EFFECT);
        Carry<int>(GET_EXP);

        // What has raised a bonus says which one.
        Carry<OPTION>(TAVIN_SKILL_LEVEL_UP, TAVIN_SKILL_CAL_COMPLETE, COSTUME_ENHANCE, TREASURE_LEVEL_UP, TREASURE_CAL_COMPLETE, GUILD_TREASURE_UPDATE,
            EQUIP_EFFECT_LEVEL_UP, EQUIP_SKILL_CAL_COMPLETE, BUILD_NOW_COMPLETE_RESULT);
        Carry<List<OPTION>>(UNIT_OPTION_CAL_COMPLETE_LIST);
        Carry<(p_unit unit, List<OPTION> changed)>(UNIT_ENHANCE, UNIT_LINK);

        // Companions and equipment. A summon's last value is called when its effect is over.
        Carry<r_unit>(UNIT_POPUP_OPEN);
        Carry<(r_unit from, r_unit to)>(UNIT_CHANGE);
        Carry<p_unit>(UNIT_GOODBYE);
        Carry<(List<int> units, List<p_ancient_equip> pieces, Action finish)>(GACHA);
        Carry<List<int>>(GACHA_SUMMON);
        Carry<r_costume>(COSTUME_POPUP_OPEN);
        Carry<r_equip>(EQUIP_SELECT, EQUIP_BUY, EQUIP_LIMITBREAK);
        Carry<r_equip_remodeling>(EQUIP_BUY_REMODELINMG, EQUIP_REMODELINMG_LEVEL_UP);
        Carry<r_ancient_equip>(ANCIENT_EQUIP_POWER_REFRESH);

        // The hide-out and exploring.
        Carry<r_builder>(BUILDER_BUY_POPUP_OPEN);
        Carry<p_builder>(BUILDER_ENHANCE_POPUP_OPEN);
        Carry<(r_build build, r_builder_effect effect, p_builder builder, p_build_effect job)>(BUILD_MATERIAL_CHANGE_POPUP_OPEN, BUILD_STAT_CHANGE_POPUP_OPEN);
        Carry<(r_build build, r_builder_effect effect, p_build_effect job)>(BUILD_START_POPUP_OPEN);
        Carry<(r_build build, p_build_effect job)>(BUILD_NOW_COMPLETE_POPUP_OPEN);
        Carry<int>(EXPLORE_CHARACTER_SELECT, EXPLORE_START, EXPLORE_CANCEL, EXPLORE_END); // unit_id

        // Rewards and missions.
        Carry<List<reward_item>>(GET_SPECIALREWARD);
        Carry<(reward_item reward, bool jackpot, int gift_id)>(GIFT_REWARD_POPUP_OPEN);
        Carry<(TUTORIAL kind, int count)>(TUTORIAL_CHECK);
    }

    /// <summary>
    /// Throws when an event is posted with other values than its listeners expect. A whole number may stand for an amount, and becomes one;
    /// a record may be none.
    /// </summary>
    public static void Check(EVENT_TYPE type, object?[] values)
    {
        // An unlisted event gets an empty list here, so it passes only when it is posted without
        // values.
        Type[] carried = Carried[(int)type] ?? [];
        bool fits = values.Length == carried.Length;
        for (int i = 0; fits && i < values.Length; i++)
        {
            // Listeners that cast to BigInteger would fail on a boxed int, as unboxing needs the
            // exact type. Only int is converted: a long for an amount is refused.
            if (carried[i] == typeof(BigInteger) && values[i] is int whole) values[i] = (BigInteger)whole;
            // Null passes for classes and is refused for value types such as int, bool or an enum.
            // An instance of a derived class fits too.
            fits = values[i] == null ? !carried[i].IsValueType : carried[i].IsInstanceOfType(values[i]);
        }
        // The loop stops at the first misfit, so amounts before it already appear as BigInteger.
        // GET_EXP posted with a text reads: GET_EXP carries (Int32), not (String).
        if (!fits) throw new ArgumentException($"{type} carries ({Names(carried)}), not ({Names(values.Select(value => value?.GetType()))})");
    }

    /// <summary>
    /// The type argument only describes the values; no tuple is ever posted. Each element of a
    /// tuple stands for one separate value.
    /// </summary>
    static void Carry<T>(params ReadOnlySpan<EVENT_TYPE> types)
    {
        // A tuple is split into its element types, while anything else, a List included, counts as
        // one value. Seven elements are the limit: C# nests further ones in an eighth type
        // argument, which would be taken for a single value.
        Type[] values = typeof(T).IsAssignableTo(typeof(ITuple)) ? typeof(T).GetGenericArguments() : [typeof(T)];
        foreach (EVENT_TYPE type in types) Carried[(int)type] = values;
    }

    static string Names(IEnumerable<Type?> types) => string.Join(", ", types.Select(type => type?.Name ?? "none"));
}
