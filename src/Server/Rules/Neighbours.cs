using Model;

namespace Server;

/// <summary>
/// The people whom a player meets on a server of his own: ordinary accounts, spread over the whole road, to which nobody can log in.
/// Those who speak a player's language move in when the first such player looks around, and go on when somebody looks again: once a day,
/// by a formula.
/// <para>
/// Whoever lists players calls <see cref="Gather"/> first; whoever looks closely at one calls <see cref="Meet"/>. Both do nothing for real players.
/// </para>
/// </summary>
static class Neighbours
{
    const int WholeRoad = 1_000_000;

    /// <summary>How their sign-in ids begin. No player can have such a one: it might be taken when they are made.</summary>
    const string SignIn = "neighbour-";

    /// <summary>How much of what lies before him somebody in the middle of the road walks in the end, and the days in which he has done most of it.</summary>
    const double Eagerness = 0.6, Days = 200;

    /// <summary>Beginners stand closer together.</summary>
    const double Crowding = 1.5;

    public static bool IsSignIn(string account_id) => account_id.StartsWith(SignIn, StringComparison.Ordinal);

    /// <summary>Everybody is there and stands where he stands today: account, journey, the costume worn, and the place in the arena.</summary>
    public static void Gather(Session s)
    {
        if (s.Data.Highest("s_neighbour", "player_uid", 1) is [var one] && one.Date("day") != s.Now.Date)
            foreach (var neighbour in s.Data.Rows("s_neighbour")) Walk(s, neighbour);
        bool jp = s.Uid != 0 && s.Get("s_player").Int("jp") == 1;
        if (s.Data.Count("s_neighbour", ("jp", jp)) == 0) MoveIn(s, jp);
    }

    /// <summary>Writes down all else about a player who is looked at closely: hero, companions, bonuses, skill and buffs.</summary>
    public static void Meet(Session s, int uid)
    {
        if (s.Data.Find("s_neighbour", uid) is not { } neighbour || neighbour.Date("met") == s.Now.Date) return;
        Save(s, neighbour, ("met", s.Now.Date));
        var grown = Grown(s, neighbour);
        Save(s, Row("p_tavin", uid), [.. s.World.NewHero.Select(value => (value.Key, value.Value)),
            ("tavin_level", grown.HeroLevel), ("tavin_enhance", grown.Enhance), ("tavin_evolution", grown.Evolution)]);
        foreach (var option in grown.Options) Save(s, Row("p_option", uid, (int)option), ("value", grown.Option(option)));
        if (grown.AnimaRise > 0) Save(s, Row("p_tavin_skill", uid, Ids.AnimaRise), ("skill_level", grown.AnimaRise));
        var has = grown.Passed;
        Save(s, Row("p_buff", uid), ("attack_up_unlimit", has.attack_up_unlimit), ("speed_up_unlimit", has.speed_up_unlimit), ("get_gold_unlimit", has.get_gold_unlimit));

        s.Data.Delete("p_unit", ("player_uid", uid));
        foreach (var (companion, level) in has.companion.Zip(has.companion_level).Where(c => c.First != 0))
            Save(s, Row("p_unit", uid, Friend(s, companion, uid)), ("enhance_lv", level), ("is_join", p_unit.InParty));
    }

    /// <summary>What they have done for the frog so far: each week others are diligent. Nothing of it is stored.</summary>
    public static IEnumerable<SavedRow> Errands(Session s, SavedRow week)
    {
        Gather(s);
        DateTime from = week.Date("open_time"), to = week.Date("close_time");
        double past = Math.Clamp((s.Now - from) / (to - from), 0, 1);
        int most = s.World.s_frog_mission_list.Find(m => m.mission_id == week.Int("mission_id"))?.diligent ?? 0; // an update may have taken it out
        foreach (var neighbour in s.Data.Rows("s_neighbour"))
        {
            int uid = neighbour.Int("player_uid");
            double diligence = (uid * 0.6180339887 + week.Int("season") * 0.7548776662) % 1;
            int done = (int)(most * diligence * diligence * past);
            if (done > 0) yield return new SavedRow(Tables.Of("p_mission_frog")) { ["player_uid"] = uid, ["mission_id"] = week["mission_id"], ["current_count"] = done };
        }
    }

    static void MoveIn(Session s, bool jp)
    {
        var names = s.World.s_neighbour_name_list.FindAll(n => n.jp == jp && s.Data.Rows("p_account", ("nickname", n.name)).Count == 0);
        var arena = new List<int>();
        for (int i = 0; i < names.Count; i++)
        {
            int uid = s.Data.Next("player_uid");
            var neighbour = Row("s_neighbour", uid);
            neighbour["jp"] = jp;
            // The first stands at the end of the road.
            neighbour["place"] = (int)((names.Count - i - 0.5) / names.Count * WholeRoad);
            neighbour["since"] = s.Now.Date;
            Introduce(s, uid, names[i], isNew: Stage(s, neighbour) < s.World.r_stage_list[0].stage);
            if (Walk(s, neighbour) >= ArenaRule.Level) arena.Add(uid);
        }
        ArenaPlaces.Join(s, arena);
        NeighbourGuilds.Gather(s);
    }

    /// <summary>Who he is for good.</summary>
    /// <param name="isNew">He still wears what he came in.</param>
    static void Introduce(Session s, int uid, s_neighbour_name who, bool isNew)
    {
        var wardrobe = s.World.r_costume_list.FindAll(c => c.gender == who.gender && (isNew ? c.origin_id == Ids.BaseCostume : c.costume_type == 0));
        var worn = wardrobe[uid % wardrobe.Count];
        Save(s, Row("p_account", uid), ("account_id", SignIn + uid), ("player_id", Newcomer.PublicId(uid)), ("nickname", who.name), ("gender", who.gender), ("intro", who.intro),
            ("char_icon", worn.origin_id), ("create_datetime", s.Now.Date),
            ("open_profile_info", 1), ("open_profile_battle", uid % 5 != 0), ("open_profile_contents", uid % 7 != 0));
        Save(s, Row("p_costume", uid, worn.costume_id), ("costume_level", 1), ("wear", 1));
    }

    /// <summary>Puts him where he stands today; gives his account level.</summary>
    static int Walk(Session s, SavedRow neighbour)
    {
        int uid = neighbour.Int("player_uid");
        var grown = Grown(s, neighbour);
        var (chapter, stage) = grown.Place;
        Save(s, neighbour, ("day", s.Now.Date));
        Save(s, s.Data.Find("p_account", uid)!, ("player_level", grown.PlayerLevel), ("attack_power", grown.Power), ("connect_datetime", s.Now));
        Save(s, Row("p_info", uid), ("last_chapter_id", chapter.chapter_id), ("stage", stage), ("play_time", grown.PlayTime), ("monster_kill", grown.Kills));
        Save(s, Row("p_stage", uid), ("continent_id", chapter.continent_id), ("chapter", chapter.chapter), ("cur_stage", stage));
        return grown.PlayerLevel;
    }

    static Growth Grown(Session s, SavedRow neighbour) => new(s.World, Stage(s, neighbour));

    /// <summary>
    /// The stage at which he stands today. The order in which they stand never changes, and however old the server is, there are beginners
    /// and people at the end of the road.
    /// </summary>
    static int Stage(Session s, SavedRow neighbour)
    {
        double at = (double)neighbour.Int("place") / WholeRoad, days = Math.Max(0, (s.Now.Date - neighbour.Date("since")).TotalDays);
        at += Eagerness * (1 - Math.Exp(-days / Days)) * at * (1 - at);
        return 1 + (int)(Math.Pow(at, Crowding) * (s.World.r_stage_list.Sum(chapter => chapter.stage) - 1));
    }

    /// <summary>One of the companions who are about as good.</summary>
    static int Friend(Session s, int companion, int uid)
    {
        var best = s.World.r_unit_list.Find(u => u.unit_id == companion)!;
        var alike = s.World.r_unit_list.FindAll(u => u.unit_class == best.unit_class && u.rare_type == best.rare_type);
        return alike[uid % alike.Count].unit_id;
    }

    static SavedRow Row(string table, params object[] keys)
    {
        var row = new SavedRow(Tables.Of(table));
        foreach (var (column, key) in row.Table.Keys.Zip(keys)) row[column] = key;
        return row;
    }

    // Not through the session: nothing of this is the asking player's own and goes along with his answer.
    static void Save(Session s, SavedRow row, params (string Column, object Value)[] values)
    {
        foreach (var (column, value) in values) row[column] = value;
        s.Data.Save(row);
    }
}
