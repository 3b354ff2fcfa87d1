using System.Numerics;
using Model;

namespace Server;

/// <summary>The arena: players challenge those who stand near them. A ticket opens a fight, and a win over somebody above takes his place.</summary>
static class ArenaActions
{
    const string Kind = "arena";

    /// <summary>Fights that a player finds in his records.</summary>
    const int Remembered = 50;

    /// <summary>Minutes after which a result is late. No fight takes so long.</summary>
    const int Late = 5;

    static readonly string[] Shown = ["player_uid", "nickname", "player_level", "gender", "attack_power", "intro", "char_icon", "guild_name"];

    /// <summary>The season, and everybody near the player with what he wears.</summary>
    public static Reply Load(Session s, Row keys)
    {
        var season = ArenaSeason.Current(s);
        var mine = ArenaPlaces.Mine(s);
        var places = ArenaPlaces.Around(s, mine);
        return Reply.Ok().With("b_arena_season", season).With("p_arena_ranking", [.. places]).With("p_account", People(s, Who(places)))
            .With("p_costume", [.. Who(places).SelectMany(uid => s.Data.Rows("p_costume", ("player_uid", uid), ("wear", 1)))])
            .With("ALL_RANKING", ArenaPlaces.Count(s, mine.Int("tier")));
    }

    /// <summary>The best of each tier.</summary>
    public static Reply Ranking(Session s, Row keys)
    {
        ArenaSeason.Current(s);
        var places = ArenaPlaces.Top(s).ToList();
        return Reply.Ok().With("p_arena_ranking", [.. places]).With("p_account", People(s, Who(places)));
    }

    /// <summary>The player's fights, the latest first, with his opponents.</summary>
    public static Reply Records(Session s, Row keys)
    {
        var fights = s.Data.Highest("p_arena_record", "battle_uid", Remembered, ("player_uid", s.Uid));
        return Reply.Ok().With("p_arena_record", [.. fights]).With("p_account",
            People(s, fights.SelectMany(f => new[] { f.Int("attacker_player_uid"), f.Int("deffender_player_uid") }).Distinct().Where(uid => uid != s.Uid)));
    }

    /// <summary>Takes a ticket and gives all that both fighters are made of. The answer's code is the number of the fight.</summary>
    public static Reply Join(Session s, Row keys)
    {
        int other = keys.Int("deffender_uid");
        if (s.Get("p_account").Int("player_level") < ArenaRule.Level || other == s.Uid) return Reply.Refused();
        if (!Who(ArenaPlaces.Around(s, ArenaPlaces.Mine(s))).Contains(other) || !s.Pay(Items.ArenaTicket, 1, 0)) return Reply.Refused();
        Neighbours.Meet(s, other);
        int[] both = [s.Uid, other];
        object[] Both(string table, params (string, object)[] where) => [.. both.SelectMany(uid => s.Data.Rows(table, [("player_uid", uid), .. where]))];
        return Reply.Ok(Fights.Open(s, Kind, other))
            .With("p_tavin", s.Data.Find("p_tavin", other))
            .With("p_option", Both("p_option"))
            .With("p_unit", Both("p_unit", ("is_join", p_unit.InParty)))
            .With("p_tavin_skill", Both("p_tavin_skill", ("skill_id", Ids.AnimaRise)))
            .With("p_buff", Both("p_buff"));
    }

    /// <summary>Pays a fight, whoever has won, and gives the winner the better of the two places.</summary>
    public static Reply Result(Session s, Row keys)
    {
        int other = keys.Int("deffender_uid"), number = keys.Int("battle_uid"), won = keys.Int("battle_result");
        if (won is not (0 or 1) || !Fights.Close(s, Kind, other, number)) return Reply.Refused();
        Pay(s, keys);
        var mine = ArenaPlaces.Mine(s);
        var theirs = s.Data.Find("p_arena_ranking", other);
        int before = mine.Int("ranking"), theirBefore = theirs?.Int("ranking") ?? 0;
        // A season may have parted them since they fought.
        if (won == 1 && theirs != null && theirs.Int("tier") == mine.Int("tier") && theirBefore < before && !HasClimbed(s, other, number)) ArenaPlaces.Swap(s, mine, theirs);
        Remember(s, s.Uid, before, mine.Int("ranking"));
        if (theirs != null && s.Data.Find("s_player", other) != null) Remember(s, other, theirBefore, theirs.Int("ranking"));
        return Reply.Ok().With("p_arena_ranking", mine);

        void Remember(Session s, int reader, int before, int after)
        {
            s.Data.Save(new SavedRow(Tables.Of("p_arena_record"))
            {
                ["player_uid"] = reader, ["battle_uid"] = number, ["attacker_player_uid"] = s.Uid, ["deffender_player_uid"] = other,
                ["before_ranking"] = before, ["after_ranking"] = after, ["battle_result"] = won, ["battle_time"] = s.Now,
            });
            foreach (var old in s.Data.Highest("p_arena_record", "battle_uid", int.MaxValue, ("player_uid", reader)).Skip(Remembered))
                s.Data.Delete("p_arena_record", ("player_uid", reader), ("battle_uid", old["battle_uid"]));
        }
    }

    /// <summary>Whether somebody has won a better place since a fight that is reported late.</summary>
    static bool HasClimbed(Session s, int player, int fight) => s.Data.Rows("p_arena_record", ("player_uid", player)).Exists(later =>
        later.Int("battle_uid") > fight && later.Int("after_ranking") < later.Int("before_ranking") && later.Date("battle_time") < s.Now.AddMinutes(-Late));

    /// <summary>The game has drawn the gains and says what the player has now; they stay within the rule.</summary>
    static void Pay(Session s, Row keys)
    {
        var rule = s.World.r_arena_reward_list[0];
        Gain(1, rule.battle_reward1, rule.battle_reward1_min, rule.battle_reward1_max);
        Gain(2, rule.battle_reward2, rule.battle_reward2_min, Num.MultiplyRound(rule.battle_reward2_max, s.Option(State.OPTION.ARENA_ESSENCE_GET_UP)));
        Gain(3, rule.battle_reward3, rule.battle_reward3_min, rule.battle_reward3_max);

        void Gain(int slot, int item, BigInteger least, BigInteger most) =>
            s.Gain(item, BigInteger.Clamp(s.Gained(item, keys.Big($"battle_reward{slot}_amount")), least, most));
    }

    static IEnumerable<int> Who(IEnumerable<SavedRow> places) => places.Select(p => p.Int("player_uid"));

    /// <summary>What everybody may see of these players.</summary>
    static object[] People(Session s, IEnumerable<int> players)
    {
        return [.. players.Select(uid => s.Data.Find("p_account", uid)).OfType<SavedRow>().Select(Public)];

        static Fields Public(SavedRow account)
        {
            var row = new Fields();
            foreach (string column in Shown) row[column] = account[column];
            return row;
        }
    }
}
