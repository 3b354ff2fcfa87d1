namespace Game;

// What every guild screen, and the login, asks about the guild.
public sealed partial class DataUpdateManager
{
    /// <summary>The server's number that the player chose.</summary>
    static int server_state => Host.Preferences.Int("loginServer");

    /// <summary>Takes the guild's state from a reply. An empty "p_guild" means that the player is in none.</summary>
    public static void GuildDataSet(Row reply)
    {
        Data.GuildSystem = reply.Last(row => new b_guild_system(row)) ?? Data.GuildSystem;
        Data.Guild = reply.Last(row => new p_guild(row));
        List<p_account> accounts = [.. reply.Rows("p_member_account").Select(row => new p_account(row))];
        Data.p_guild_member_list = reply.Table(row => new p_guild_member(row, accounts));
        Data.p_guild_request_list = reply.Table(row => new p_guild_request(row));
        Data.p_guild_treasure_list = reply.Table(row => new p_guild_treasure(row));
        Data.p_guild_mission_list = reply.Table(row => new p_guild_mission(row));
        Data.p_account.guild_name = Data.Guild?.guild_name ?? "";
        Data.p_guild_costume_list = [.. reply.Rows("p_member_costume").Select(row => new p_costume(row))];
    }

    /// <summary>The same while the player is in the game: the chat follows him into another guild and out of it, and so do the treasures' bonuses.</summary>
    void GuildUpdate(Row reply)
    {
        int guild = Data.Guild?.guild_uid ?? 0;
        Dictionary<int, int> before = Bonuses();
        GuildDataSet(reply);
        Data.SetNextExp();
        if ((Data.Guild?.guild_uid ?? 0) != guild) ChatManager.Ins.SubscribedGuildChannel(Data.Guild != null);
        Dictionary<int, int> now = Bonuses();
        foreach (r_guild_treasure treasure in Data.r_guild_treasure_list)
            if (before.GetValueOrDefault(treasure.treasure_id) != now.GetValueOrDefault(treasure.treasure_id))
                Events.PostNotification(EVENT_TYPE.GUILD_TREASURE_UPDATE, this, treasure.effect_id);

        static Dictionary<int, int> Bonuses() => Data.p_guild_treasure_list.ToDictionary(t => t.treasure_id, t => t.treasure_value);
    }

    /// <summary>An action of the guild's. The guild's state comes with every answer, also with a refusal.</summary>
    /// <param name="failed">What <paramref name="done"/> gets when no reply comes, or none that can be used.</param>
    /// <param name="replied">Applies the reply's other tables.</param>
    ServerRequest AskGuild(string action, Fields keys, Action<int>? done, int failed = -3, Action<Row>? accepted = null, Action<Row>? replied = null, bool covers = false) =>
        Ask(new($"api/Guild/{action}EX")
        {
            Covers = covers,
            Keys = () => keys,
            Purse = new(),
            Replied = reply =>
            {
                GuildUpdate(reply);
                replied?.Invoke(reply);
            },
            Accepted = accepted,
            Failed = failed,
            Unreadable = failed,
            Done = done,
        });

    /// <summary>Loads the guild's state.</summary>
    /// <param name="done">Runs also when no reply comes.</param>
    public ServerRequest GuildDataGet(Action? done) => Ask(new("api/Guild/GuildDataGetEX")
    {
        Keys = () => new() { player_uid },
        Replied = GuildUpdate,
        Failed = 0,
        Unreadable = 0,
        Done = _ => done?.Invoke(),
    });

    /// <summary>Reports progress of a guild mission. Like that of the player's own missions, it is never lost.</summary>
    public void GuildMissionCheck(int mission_id, int count, Action? done = null) => MissionCheckPlus(mission_id, count, _ => done?.Invoke());

    /// <summary>Reports the kills that the guild's mission doesn't know yet.</summary>
    public void GuildMissionCheckForMonsterKill(Action? done = null)
    {
        int count = Data.GuildMissionMonsterKill;
        if (count == 0) return;
        Data.GuildMissionMonsterKill = 0;
        GuildMissionCheck(MissionId.GuildKills, count, done);
    }
}
