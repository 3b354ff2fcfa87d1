using Model;

namespace Server;

/// <summary>All tables of the database. Those of a player begin with his <c>player_uid</c>; those with <c>b_</c> are the same for all; those with <c>s_</c> never leave the server.</summary>
static class Tables
{
    public static readonly Table[] All =
    [
        new("b_arena_season", "season", new Column("day_end", ColumnKind.Date, true)), // until when its days are paid
        new("b_frog_shop_rank", "season"),
        new("p_account", "player_uid"),
        new("p_ancient_equip", "player_uid ancient_equip_id"),
        new("p_arena_ranking", "player_uid"),
        new("p_arena_record", "player_uid battle_uid"), // as this player sees it
        new("p_attendance", "player_uid"),
        new("p_buff", "player_uid"),
        new("p_build_change_free", "player_uid"),
        new("p_build_effect", "player_uid builder_id"),
        new("p_build_effect_value", "player_uid effect_id"),
        new("p_build_step", "player_uid build_id"),
        new("p_builder", "player_uid builder_id"),
        new("p_chat_blacklist", "player_uid ban_user_uid"),
        new("p_costume", "player_uid costume_id"),
        new("p_dungeon", "player_uid dungeon_id"),
        new("p_equip", "player_uid equip_id"),
        new("p_equip_memorystone", "player_uid"),
        new("p_equip_remodeling", "player_uid equip_remodeling_id"),
        new("p_expedition", "player_uid"),
        new("p_explore", "player_uid explore_type"),
        new("p_gacha", "player_uid gacha_id"),
        new("p_gift", "player_uid"),
        new("p_guild", "guild_uid", new Column("next_applicant", ColumnKind.Date, true),
            new Column("lived", ColumnKind.Date, true)), // up to when its days are worked out
        new("p_guild_history", "history_uid"),
        new("p_guild_member", "member_uid"),
        new("p_guild_mission", "mission_uid"),
        new("p_guild_product", "product_uid"),
        new("p_guild_request", "request_id"),
        new("p_guild_treasure", "treasure_uid"),
        new("p_info", "player_uid"),
        new("p_item", "player_uid item_id", new Column("amount", ColumnKind.Big, true)),
        new("p_mail", "player_uid mail_uid"),
        new("p_mileage", "player_uid gacha_origin_id"),
        new("p_mileage_reward", "player_uid mileage_id"),
        new("p_mission", "player_uid mission_uid"),
        new("p_mission_frog", "player_uid mission_id"),
        new("p_option", "player_uid option_id"),
        new("p_quest", "player_uid quest_id"),
        new("p_reset", "player_uid"),
        new("p_shop", "player_uid shop_id"),
        new("p_special_gift", "player_uid"),
        new("p_stage", "player_uid"),
        new("p_stage_reward", "player_uid continent_id chapter_id"),
        new("p_story", "player_uid story_id"),
        new("p_tavin", "player_uid"),
        new("p_tavin_skill", "player_uid skill_id"),
        new("p_treasure", "player_uid treasure_id"),
        new("p_tutorial_mission", "player_uid tutorial_mission_id"),
        new("p_unit", "player_uid unit_id", Number("joined")), // the higher, the later he joined the party

        new("s_answer", "player_uid place", Number("number"), Text("answer")),
        new("s_counted", "player_uid device", Text("device"), Number("number")), // each device's latest count for a mission
        new("s_coupon_use", "player_uid coupon", Text("coupon")),
        new("s_day", "player_uid day"), // on which he was there
        new("s_deed", "player_uid mission_id", new Column("uncounted", ColumnKind.Big, true)), // what he did for a mission and hasn't reported yet
        new("s_earned", "player_uid kind", new Column("paid_until", ColumnKind.Date, true)), // as fast as he can earn it
        new("s_fight", "player_uid battle_uid", Text("kind"), Number("place")),
        new("s_luck", "player_uid place thing", Text("place"), new Column("ahead", ColumnKind.Big, true)), // of what the game draws, by ten-thousandths
        new("s_order", "order_id", Text("order_id"), Number("player_uid"), Number("shop_id")), // delivered
        new("s_neighbour", "player_uid", Number("jp"), Number("place"), new("since", ColumnKind.Date, true), new("day", ColumnKind.Date, true), new("met", ColumnKind.Date, true)),
        new("s_player", "player_uid", Text("pw"), Text("token"), Number("jp"), Number("banned"), Number("mail_seen"),
            new("seen", ColumnKind.Date, true), new("left_guild", ColumnKind.Date, true), new("kills_before", ColumnKind.Big, true), new("kills_reported", ColumnKind.Big, true)),
        new("s_report", "player_uid target_uid", Number("count")), // his reports of somebody since that one's last rest
        new("s_series", "name", Text("name"), Number("last")),
        new("s_value", "series id level", Text("series"), Number("id"), Number("level"), new("value", ColumnKind.Big, true), new("reward", ColumnKind.Big, true)), // from developers
    ];

    static readonly Dictionary<string, Table> ByName = All.ToDictionary(t => t.Name);

    /// <summary>What can be used once, and never again, not even when its player is gone.</summary>
    public static readonly string[] Used = ["s_coupon_use", "s_order"];

    /// <summary>What must be unique beside the keys, and what is looked up often.</summary>
    public static readonly string[] Indexes =
    [
        "UNIQUE INDEX IF NOT EXISTS account_id ON p_account (account_id)",
        "UNIQUE INDEX IF NOT EXISTS nickname ON p_account (nickname)",
        "INDEX IF NOT EXISTS furthest ON p_info (last_chapter_id, stage)",
        "INDEX IF NOT EXISTS arena_place ON p_arena_ranking (tier, ranking)",
        "INDEX IF NOT EXISTS guild_history ON p_guild_history (guild_uid)",
        "INDEX IF NOT EXISTS guild_member ON p_guild_member (guild_uid)",
        "INDEX IF NOT EXISTS guild_member_player ON p_guild_member (player_uid)",
        "INDEX IF NOT EXISTS guild_mission_player ON p_guild_mission (player_uid)",
        "INDEX IF NOT EXISTS guild_product ON p_guild_product (guild_uid)",
        "INDEX IF NOT EXISTS guild_request ON p_guild_request (guild_uid)",
        "INDEX IF NOT EXISTS guild_request_player ON p_guild_request (player_uid)",
        "INDEX IF NOT EXISTS guild_treasure ON p_guild_treasure (guild_uid)",
        "INDEX IF NOT EXISTS coupon_use ON s_coupon_use (coupon)",
    ];

    public static Table Of(string name) => ByName.TryGetValue(name, out var table) ? table : throw new ArgumentException($"no table {name}");

    static Column Text(string name) => new(name, ColumnKind.Text, true);

    static Column Number(string name) => new(name, ColumnKind.Int, true);
}
