using Model;

namespace Server;

/// <summary>Who has come how far.</summary>
static class RankingActions
{
    const int Listed = 100;

    /// <summary>The order of the ranking; where two stand at the same stage, who has played longer comes first.</summary>
    const string Furthest = "last_chapter_id stage";

    /// <summary>The best, and the player's own place.</summary>
    public static Reply Load(Session s, Row keys)
    {
        Neighbours.Gather(s);
        var own = s.Get("p_info");
        return Reply.Ok()
            .With("p_stage_ranking", [.. s.Data.Highest("p_info", Furthest, Listed).Select((info, i) => Place(s, info, i + 1))])
            .With("p_stage_my_rank", new Fields
            {
                ["my_ranking_count"] = s.Data.Before(own, Furthest) + 1, ["total_ranking_count"] = s.Data.Count("p_info"),
                ["my_continent"] = Land(s, own), ["my_chapter"] = own["last_chapter_id"], ["my_stage"] = own["stage"],
            });
    }

    static Fields Place(Session s, SavedRow info, int rank)
    {
        var place = new Fields { ["rank"] = rank, ["continent_id"] = Land(s, info), ["chapter"] = info["last_chapter_id"], ["stage"] = info["stage"] };
        var account = s.Data.Find("p_account", info["player_uid"])!;
        foreach (string column in (ReadOnlySpan<string>)["nickname", "player_level", "char_icon", "gender", "guild_name"]) place[column] = account[column];
        return place;
    }

    static int Land(Session s, SavedRow info) => s.World.r_stage_list.Find(r => r.chapter_id == info.Int("last_chapter_id"))?.continent_id ?? 0;
}
