using Model;

namespace Server;

/// <summary>An item in a new player's pocket.</summary>
sealed class s_start(Row row)
{
    public readonly int item_id = row.Int("item_id"), amount = row.Int("amount");
}

/// <summary>A ticket that comes back to this number every morning.</summary>
sealed class s_daily(Row row)
{
    public readonly int item_id = row.Int("item_id"), amount = row.Int("amount");
}

/// <summary>How long the buff of an offer works.</summary>
sealed class s_buff(Row row)
{
    public readonly int shop_id = row.Int("shop_id"), minutes = row.Int("minutes"); // 0 for ever
}

/// <summary>What every cleared chapter pays.</summary>
sealed class s_chapter(Row row)
{
    public readonly int item_id = row.Int("item_id"), amount = row.Int("amount");
}

/// <summary>What a finished building adds to a bonus, until the sum reaches its cap.</summary>
sealed class s_build(Row row)
{
    public readonly int effect_id = row.Int("effect_id"), effect_value = row.Int("effect_value"), cap = row.Int("cap");
}

/// <summary>Which stages of a chapter are gates, and how many stages ahead their strength is; the chapter's last is one too.</summary>
sealed class s_gate(Row row)
{
    public readonly int every = row.Int("every"), ahead = row.Int("ahead"), last_ahead = row.Int("last_ahead");
}

/// <summary>A coupon: when and how often it can be used, and its rewards.</summary>
sealed class s_coupon(Row row)
{
    public readonly string coupon = row.Text();
    public readonly DateTime open_time = row.Date("open_time"), close_time = row.Date("close_time");
    public readonly int use_limit = row.Int(); // by so many players
    public readonly int[] reward_id = row.Ints(2, "reward#_id"), reward_amount = row.Ints(2, "reward#_amount");
}

/// <summary>An errand of the frog shop: all players do the same one for a week. It counts what the mission counts.</summary>
sealed class s_frog_mission(Row row)
{
    public readonly int mission_id = row.Int("mission_id"), diligent = row.Int("diligent"); // what the most diligent neighbour does in a week
    public readonly string mission_name_tk = row.Text("mission_name_tk");
}

/// <summary>The title of mail that the server writes, in Korean; the same text is its own keyword.</summary>
sealed class s_mail(Row row)
{
    public readonly string kind = row.Text("kind"), mail_title = row.Text("mail_title");
}

/// <summary>What a steady player has when he stands at a stage (counted over the whole road) and its boss is just too strong.</summary>
sealed class s_growth(Row row)
{
    static readonly State.OPTION[] Known = Enum.GetValues<State.OPTION>();

    public readonly int stage = row.Int("stage"), player_level = row.Int("player_level"), tavin_level = row.Int("tavin_level");
    public readonly int tavin_enhance = row.Int("tavin_enhance"), anima_rise = row.Int("anima_rise");
    public readonly int[] companion = [row.Int("attacker"), row.Int("defender")], companion_level = [row.Int("attacker_level"), row.Int("defender_level")];
    public readonly int play_time = row.Int("play_time"), kills = row.Int("kills");
    public readonly int attack_up_unlimit = row.Int("attack_up_unlimit"), speed_up_unlimit = row.Int("speed_up_unlimit"), get_gold_unlimit = row.Int("get_gold_unlimit");

    /// <summary>The sums of his bonuses, in their own units.</summary>
    public readonly Dictionary<State.OPTION, float> option = Known.Where(o => row.Has($"option_{(int)o}")).ToDictionary(o => o, o => row.Float($"option_{(int)o}"));
}

/// <summary>The name of a neighbour, his gender, and how he introduces himself; in Japanese or in Korean.</summary>
sealed class s_neighbour_name(Row row)
{
    public readonly string name = row.Text("name"), intro = row.Text("intro");
    public readonly int gender = row.Int("gender");
    public readonly bool jp = row.Flag("jp");
}

/// <summary>What a guild's log says about an event, in Korean; the same text is its own keyword.</summary>
sealed class s_guild_history(Row row)
{
    public readonly GUILD_HISTORY_EVENT event_type = row.Enum<GUILD_HISTORY_EVENT>("event_type");
    public readonly bool named = row.Flag("named"); // it goes on after the member's name
    public readonly string explanation = row.Text("explanation");
}

/// <summary>A guild of neighbours: whether it is open, asks for a level or wants to be asked, and what it says about itself.</summary>
sealed class s_neighbour_guild(Row row)
{
    public readonly string name = row.Text("name"), joining = row.Text("joining"), notice = row.Text("notice");
    public readonly bool jp = row.Flag("jp");
}

/// <summary>How long things take in a guild, and how much neighbours do there.</summary>
sealed class s_guild(Row row)
{
    public readonly int new_food_minutes = row.Int("new_food_minutes"); // until new places to gather food cost nothing
    public readonly int help_minutes = row.Int("help_minutes"); // until a member can help again
    public readonly int neighbour_missions = row.Int("neighbour_missions"); // by all neighbours of a guild together, in a day
}
