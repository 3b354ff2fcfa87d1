using System.Numerics;

namespace Game;

/// <summary>Who wants to join the player's guild.</summary>
public sealed record Applicants(List<p_guild_request> Requests, List<p_account> Accounts);

// How a guild begins and ends, and how its leaders look after it.
public sealed partial class DataUpdateManager
{
    public ServerRequest GuildCreate(string guild_name, int join_level_type, JOIN_TYPE type, Action<int> done)
    {
        int join_type = (int)type;
        BigInteger create_cost = Data.GetMarkItemAmount(Data.GuildSystem.guild_create_use_item_id) - Data.GuildSystem.guild_create_cost;
        return AskGuild("GuildCreate2", new() { player_uid, guild_name, join_level_type, join_type, create_cost, { Num.MarkNum(create_cost), "log_cost" }, server_state },
            done, failed: -10, accepted: ItemSetting, covers: true);
    }

    public ServerRequest GuildDismantling(int guild_uid, Action<int> done) => AskGuild("GuildDismantling", new() { player_uid, guild_uid, server_state }, done, covers: true);

    /// <summary>Leaves the guild, or sends a member away.</summary>
    /// <param name="member">The player himself, or whom he sends away.</param>
    public ServerRequest GuildLeave(p_guild_member member, bool isFire, Action<int> done)
    {
        int is_fire = isFire ? 1 : 0;
        return AskGuild("GuildLeave", new() { player_uid, member.guild_uid, member.member_uid, is_fire, server_state }, done, covers: true);
    }

    /// <param name="flag">1 makes the member a vice master, 2 a member again.</param>
    public ServerRequest GuildAppointmentViceMaster(int member_uid, int flag, Action<int> done) =>
        AskGuild("GuildAppointmentViceMaster", new() { member_uid, flag, server_state }, done);

    /// <summary>Hands the guild over to another member.</summary>
    public ServerRequest GuildMasterAbandonment(int member_uid, Action<int> done) => AskGuild("GuildMasterAbandonment", new() { player_uid, member_uid, server_state }, done);

    public ServerRequest GuildViceMasterPermission(int guild_uid, VICE_GUILD_MASTER_PERMISSION rights, Action<int> done)
    {
        int permission_flag = (int)rights;
        return AskGuild("GuildViceMasterPermission", new() { player_uid, guild_uid, permission_flag, server_state }, done);
    }

    public ServerRequest GuildJoinConditionSet(int guild_uid, int join_level_type, JOIN_TYPE type, Action<int> done)
    {
        int join_type = (int)type;
        return AskGuild("GuildJoinConditionSet", new() { player_uid, guild_uid, join_level_type, join_type, server_state }, done);
    }

    /// <summary>Asks who wants to join.</summary>
    /// <param name="done">Gets none when no answer came.</param>
    public ServerRequest GuildRequestUserList(int guild_uid, Action<Applicants?> done) =>
        AskApplicants("GuildRequestUserList", new() { guild_uid, server_state }, (_, applicants) => done(applicants), "p_guild_request", "p_account");

    /// <summary>Takes an applicant in.</summary>
    /// <param name="done">Gets the code, and who is still waiting; none when no answer came.</param>
    public ServerRequest GuildRequestConfirm(p_guild_request request, Action<int, Applicants?> done) =>
        AskApplicants("GuildRequestConfirm", new() { player_uid, request.guild_uid, request.request_id, { request.player_uid, "applicant_uid" }, server_state },
            done, "p_guild_request_remain", "p_account_request", GuildUpdate);

    /// <summary>Sends an applicant away.</summary>
    public ServerRequest GuildRequestReject(p_guild_request request, Action<Applicants?> done) =>
        AskApplicants("GuildRequestReject", new() { request.guild_uid, request.request_id, server_state }, (_, applicants) => done(applicants), "p_guild_request", "p_account_request", reply =>
        {
            Data.Guild = reply.Last(row => new p_guild(row)) ?? Data.Guild;
            List<p_account> accounts = reply.Table(row => new p_account(row));
            Data.p_guild_member_list = reply.Table(row => new p_guild_member(row, accounts));
        });

    ServerRequest AskApplicants(string action, Fields keys, Action<int, Applicants?> done, string requests, string accounts, Action<Row>? replied = null)
    {
        Applicants? applicants = null;
        return Ask(new($"api/Guild/{action}EX")
        {
            Keys = () => keys,
            Replied = reply =>
            {
                replied?.Invoke(reply);
                applicants = new([.. reply.Rows(requests).Select(row => new p_guild_request(row))], [.. reply.Rows(accounts).Select(row => new p_account(row))]);
            },
            Failed = -3,
            Unreadable = -3,
            Done = code => done(code, applicants),
        });
    }
}
