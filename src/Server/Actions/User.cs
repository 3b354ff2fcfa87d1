/*
 * Takes in the totals that the client reports, and handles coupons, attendance, sign-in ids and
 * the end of an account. UpdateUserData passes one request through four savers in turn, and the
 * first to return false refuses it. Experience and stages are not stored as sent: their gain over
 * the stored value goes through Earnings first. Missions, profile, guild and chat are served only
 * after all four have agreed.
 */
using System.Numerics;
using Model;

namespace Server;

/// <summary>The account and the progress of its player.</summary>
static partial class UserActions
{
    /// <summary>
    /// Refusal codes for UseCoupon. A code has meaning only within its own request: the name
    /// actions of this class use -2 and -3 for other things.
    /// </summary>
    const int Used = -3, UsedUp = -4, NotNow = -5, UnknownCoupon = -1, Expired = -2;

    /// <summary>Stores what the game has earned by itself, as totals. Who the player is doesn't change here.</summary>
    public static Reply UpdateUserData(Session s, Row keys)
    {
        // The order matters: SaveInfo stores the furthest stage before SaveStage asks
        // Road.Furthest for its limit.
        if (!SaveLevel(s, keys) || !SaveInfo(s, keys) || !SaveStage(s, keys) || !SavePurse(s, keys)) return Reply.Refused();
        Missions.CountKills(s, keys.Big("today_monster_kill"));
        Missions.Report(s, MissionId.GoldGained, keys.Big("gold_get"));
        Missions.Report(s, MissionId.DiaGained, keys.Big("dia_get"));
        Missions.Report(s, MissionId.ElixirGained, keys.Big("elixir_get"));
        ProfileActions.See(s);
        if (NeighbourGuilds.Answer(s, s.Uid)) s.Server.Chat.LeadIn(s.Uid); // he waits for it wherever he is

        // Under maintenance the reply carries one entry for each of these stores; otherwise the
        // list goes out empty.
        string[] closed = s.Server.Maintenance ? ["EDITOR", "PLAYSTORE", "APPSTORE"] : [];
        return Reply.Ok()
            .With("lx_server_state", StartActions.ServerState)
            .With("lx_maintenance", [.. closed.Select(store => new Fields
            {
                ["maintenance_type"] = 1, ["maintenance_start"] = s.Now, ["maintenance_end"] = s.Now, ["is_finish"] = 0, ["is_AD"] = 0, ["store_type"] = store,
            })])
            .With("RT_Mail", Mailbox.HasAny(s))
            .With("RT_Mission", Missions.Waiting(s));
    }

    static bool SaveLevel(Session s, Row keys)
    {
        int level = keys.Int("player_level");
        long exp = keys.Long("player_exp");
        if (exp < 0 || s.World.r_account_level_list.Find(r => r.account_lv == level) == null) return false;
        var account = s.Get("p_account");
        long before = account.Long("player_exp");
        // Only the gain is cut, not the total: with 1000 stored and 1500 reported, 500 is judged,
        // and if 300 of it passes, 1300 is stored.
        exp = before + Earnings.CutExperience(s, exp - before);
        int known = account.Int("player_level");
        // From 10 to a reported 14, experience that reaches 12 gives 12, and one that reaches only
        // 9 leaves 10. The condition also protects Clamp, which throws when its lower bound is
        // above its upper.
        if (level > known) level = Math.Clamp(Earnings.HighestLevel(s, exp), known, level);
        s.Save(account, ("player_level", level), ("player_exp", exp));
        return true;
    }

    static bool SaveInfo(Session s, Row keys)
    {
        int seconds = keys.Int("play_time"), last = keys.Int("last_chapter_id"), stage = keys.Int("stage");
        var kills = keys.Big("monster_kill");
        if (seconds < 0 || kills.Sign < 0 || s.World.r_stage_list.Find(r => r.chapter_id == last) is not { } chapter || stage < 0) return false;
        // A stage of 0 counts as 1, and one beyond the chapter's end as its last; only negative
        // ones were refused above.
        stage = Math.Clamp(stage, 1, chapter.stage);
        // Road.Number turns chapter and stage into one running number, so that progress across
        // chapters can be subtracted and cut; Road.Place turns the result back.
        int before = Road.Furthest(s);
        (chapter, stage) = Road.Place(s.World, before + Earnings.CutStages(s, Road.Number(s.World, chapter, stage) - before));
        s.Save(s.Get("p_info"), ("play_time", seconds), ("monster_kill", kills), ("last_chapter_id", chapter.chapter_id), ("stage", stage));
        return true;
    }

    /// <summary>Where he fights. That is nowhere beyond the furthest stage.</summary>
    static bool SaveStage(Session s, Row keys)
    {
        int stage = keys.Int("cur_stage");
        // Unlike in SaveInfo, a stage outside its chapter is refused here, not moved to the
        // nearest one.
        if (ValueActions.Chapter(s, keys.Int("continent_id"), keys.Int("chapter")) is not { } chapter || stage < 1 || stage > chapter.stage) return false;
        (chapter, stage) = Road.Place(s.World, Math.Min(Road.Furthest(s), Road.Number(s.World, chapter, stage)));
        s.Save(s.Get("p_stage"), ("continent_id", chapter.continent_id), ("chapter", chapter.chapter), ("cur_stage", stage), ("boss_kill", keys.Flag("boss_kill")));
        return true;
    }

    static bool SavePurse(Session s, Row keys)
    {
        // Stops at the first item that Report declines; an empty list passes.
        foreach (var item in s.List(keys, "item"))
        {
            if (!s.Report(item.Int("item_id"), item.Big("amount"))) return false;
        }
        return true;
    }

    /// <summary>Begins the player's new day.</summary>
    public static Reply DayReset(Session s, Row keys)
    {
        // The namespace is needed, since plain DayReset would mean this method.
        Server.DayReset.Run(s);
        return Reply.Ok();
    }

    /// <summary>The player has seen that a new day of attendance has begun. Its reward lies in the mailbox already.</summary>
    public static Reply ConfirmAttendance(Session s, Row keys)
    {
        s.Save(s.Get("p_attendance"), ("isNew", 0));
        return Reply.Ok();
    }

    /// <summary>Sends a coupon's rewards to the mailbox, once for each player.</summary>
    public static Reply UseCoupon(Session s, Row keys)
    {
        string name = keys.Text("coupon").Trim();
        var coupon = s.World.s_coupon_list.Find(c => c.coupon.Equals(name, StringComparison.OrdinalIgnoreCase));
        if (coupon == null) return Reply.Refused(UnknownCoupon);
        // From here on the coupon's own spelling counts, so that the same code typed in other
        // letter case finds the same record of use.
        name = coupon.coupon;
        // The opening moment is inside the period, the closing moment outside it.
        if (s.Now >= coupon.close_time) return Reply.Refused(Expired);
        if (s.Now < coupon.open_time) return Reply.Refused(NotNow);
        if (s.Find("s_coupon_use", name) != null) return Reply.Refused(Used);
        // This limit counts the uses of all players together, whereas the check above concerns
        // this player alone.
        if (s.Data.Count("s_coupon_use", ("coupon", name)) >= coupon.use_limit) return Reply.Refused(UsedUp);

        s.Save(s.New("s_coupon_use", name));
        // Zip pairs ids and amounts by position and drops whatever the longer list has left over.
        Mailbox.Send(s, s.Uid, "coupon", [.. coupon.reward_id.Zip(coupon.reward_amount, (id, amount) => (id, (BigInteger)amount))]);
        return Reply.Ok();
    }

    /// <summary>Deletes the account and all that belongs to it. Which orders and coupons were used stays written down, so that nobody can use them again.</summary>
    public static Reply AccountSecession(Session s, Row keys)
    {
        // Arena and guild are left first, because the loop below deletes the rows that carry his
        // player_uid.
        ArenaPlaces.Leave(s, s.Uid);
        Guild.Forsake(s, s.Uid);
        Guild.PayHelpersOf(s, s.Uid);
        foreach (var table in Tables.All.Where(t => t.Has("player_uid") && !Tables.Used.Contains(t.Name))) s.Data.Delete(table.Name, ("player_uid", s.Uid));
        // Reports about him name him in target_uid, which the loop doesn't look at.
        s.Data.Delete("s_report", ("target_uid", s.Uid));
        s.Server.Chat.Forget(s.Uid);
        s.Leave();
        return Reply.Ok();
    }

    /// <summary>Gives the account another sign-in id.</summary>
    public static Reply AccountLink(Session s, Row keys)
    {
        string id = keys.Text("userId"), secret = StartActions.Secret(keys, "userPw");
        if (id.Length is 0 or > StartActions.LongestName || Neighbours.IsSignIn(id) || secret.Length > StartActions.LongestName) return Reply.Refused();
        var owner = s.Data.Rows("p_account", ("account_id", id)).SingleOrDefault();
        // His own present id is let through, so he can set a new password without changing the id.
        if (owner != null && owner.Int("player_uid") != s.Uid) return Reply.Refused();
        s.Save(s.Get("p_account"), ("account_id", id));
        s.Save(s.Get("s_player"), ("pw", s.Passwords.Hash(secret)));
        return Reply.Ok();
    }
}
