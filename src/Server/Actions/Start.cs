using Model;

namespace Server;

/// <summary>What a client asks before it plays, and the login.</summary>
static class StartActions
{
    const int MinorVersion = 1;

    internal const int LongestName = 64;

    /// <summary>Whether this client shall go to another server: never.</summary>
    public static Reply ClientServiceState(Session s, Row keys) => Reply.Ok().With("b_client_service_state",
        new Fields { ["version"] = "1", ["state"] = 1, ["url"] = s.Address, ["cdn"] = s.Address });

    public static Reply GetClientVersion(Session s, Row keys)
    {
        string page = s.Address + "community";
        return Reply.Ok()
            .With("lx_client_version", new Fields
            {
                ["major_no"] = 0, ["minor_no"] = MinorVersion, ["sqlite_ver"] = s.Server.DataVersion, ["emergency_refdata_load"] = 0,
            })
            .With("lx_LinkUrlNew", new Fields
            {
                ["cafe_url"] = page, ["playstore_url"] = page, ["onestore_url"] = page, ["galaxystore_url"] = page, ["appstore_url"] = page,
            })
            .With("lx_maintenance_text", new Fields
            {
                ["maintenance"] = "MIANTENANCE_GO_START", ["version_up"] = "VERSION_UP_NEEDED", ["maintenance_before"] = "",
            })
            .With("lx_server_state", ServerState)
            .With("isPass", new Fields { ["rt"] = s.Server.Maintenance ? 2 : 0 })
            .With("lx_assetbundle", [.. s.World.Bundles.Select((bundle, i) => new Fields
            {
                ["assetbundle_no"] = i + 1, ["assetbundle_name"] = bundle.Name, ["version_no"] = bundle.Version,
            })]);
    }

    /// <summary>The one server that is open here.</summary>
    public static Fields ServerState => new() { ["server1_active"] = 1 };

    /// <summary>The reference data, for clients that are told not to use their file.</summary>
    public static Reply UpdateInitData(Session s, Row keys) => Reply.Whole(s.World.Document);

    /// <summary>The time goes along with every reply.</summary>
    public static Reply GetServerTime(Session s, Row keys) => Reply.Ok();

    /// <summary>
    /// Logs in; the first time this makes the account. It opens to its secret alone, on every device, and plays on the one that logs in last.
    /// </summary>
    public static Reply CheckPlayerLogin(Session s, Row keys)
    {
        string accountId = keys.Text("account_id"), password = keys.Text("pw"), store = keys.Text("store_type"), secret = Secret(keys, "pw");
        if (accountId.Length is 0 or > LongestName || Neighbours.IsSignIn(accountId) || password.Length > LongestName || store.Length > LongestName) return Reply.Refused(-1);
        if (s.Server.Maintenance) return Reply.Refused(-2);

        var known = s.Data.Rows("p_account", ("account_id", accountId)).SingleOrDefault();
        var player = known == null ? null : s.Data.Find("s_player", known.Int("player_uid"));
        if (player != null && !s.Passwords.Fits(secret, player.Text("pw"))) return Reply.Refused(-1);
        string token = player == null ? Newcomer.Create(s, accountId, secret, store) : s.Enter(player);
        if (player != null)
        {
            Ceilings.Apply(s);
            DayReset.Run(s);
            Newcomer.Complete(s);
            Mailbox.KeepBought(s);
            Missions.Seed(s);
            Bonuses.Refill(s);
            StoryActions.OpenAll(s);
            Waits.SetRight(s);
        }

        s.Save(s.Get("s_player"), ("jp", keys.Has("language") && keys.Text("language") == "JP"));

        int away = ProfileActions.Away(s);
        var account = s.Get("p_account");
        s.Save(account, ("connect_datetime", s.Now));
        account["pw"] = password;
        return WithPrices(s).With("p_account", account).With("OFFLINE_TIME", away).With("token", token);
    }

    /// <summary>The secret of an account. One that has none, as a guest's, opens to the device's password.</summary>
    public static string Secret(Row keys, string password)
    {
        string secret = keys.Has("secret") ? keys.Text("secret") : "";
        return secret.Length > LongestName ? throw new InvalidDataException("a secret of that length") : secret != "" ? secret : keys.Text(password);
    }

    /// <summary>What everything costs at the player's levels.</summary>
    static Reply WithPrices(Session s)
    {
        var quests = s.Rows("p_quest").ToDictionary(q => q.Int("quest_id"), q => q.Int("quest_level"));
        var stage = s.Get("p_stage");
        return Reply.Ok()
            .With("r_tavin_level_cost", Prices.HeroLevel(s.World, s.Get("p_tavin").Int("tavin_level")))
            .With("r_tavin_stat", Prices.HeroStat(s.World, ValueActions.EffectiveLevel(s)))
            .With("r_quest_cost", [.. s.World.r_quest_list.Select(q => Prices.Quest(q, quests.GetValueOrDefault(q.quest_id)))])
            .With("r_treasure_cost", [.. s.Rows("p_treasure").Select(t =>
                Prices.Relic(s.World.r_treasure_list.Find(r => r.treasure_id == t.Int("treasure_id"))!, t.Int("level")))])
            .With("r_stage_hp", Prices.Stage(s.World, ValueActions.Chapter(s, stage.Int("continent_id"), stage.Int("chapter"))!, stage.Int("cur_stage")));
    }
}
