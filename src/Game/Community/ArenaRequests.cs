using System.Numerics;

namespace Game;

// What the arena asks.
public sealed partial class DataUpdateManager
{
    /// <summary>Loads the season and everybody near the player.</summary>
    /// <param name="callback">Only when it has come.</param>
    /// <param name="failed">When it hasn't. Who gives this keeps the player from tapping meanwhile.</param>
    public ServerRequest GetArenaData(Action callback, Action? failed = null) => Load("api/Arena/GetArenaDataEX", new() { player_uid }, reply =>
    {
        Data.b_arena_season = reply.Last(row => new b_arena_season(row)) ?? Data.b_arena_season;
        Data.p_arena_ranking_list = reply.Table(row => new p_arena_ranking(row));
        Data.p_arena_account_list = [.. reply.Rows("p_account").Select(row => new p_account_arena(row))];
        Data.p_arena_costume_list = reply.Table(row => new p_costume(row));
        Data.arenaAllRanking = reply.Int("ALL_RANKING");
    }, callback, failed);

    /// <summary>Loads the best of each tier.</summary>
    public ServerRequest GetArenaRankingData(Action callback, Action? failed = null) =>
        Load("api/Arena/GetArenaRankingDataEX", new() { { Host.Preferences.Int("loginServer"), "login_server" } }, reply =>
        {
            Data.p_arenaranking_raking_list = reply.Table(row => new p_arena_ranking(row));
            Data.p_arenaranking_account_list = [.. reply.Rows("p_account").Select(row => new p_account_arena(row))];
        }, callback, failed);

    /// <summary>Loads the player's fights, the latest first.</summary>
    public ServerRequest GetArenaRecordData(Action callback, Action? failed = null) => Load("api/Arena/GetArenaRecordDataEX", new() { player_uid }, reply =>
    {
        Data.p_arena_record_list = [.. reply.Table(row => new p_arena_record(row)).OrderByDescending(r => r.battle_time)];
        Data.p_arenarecord_account_list = [.. reply.Rows("p_account").Select(row => new p_account_arena(row))];
    }, callback, failed);

    ServerRequest Load(string path, Fields keys, Action<Row> replied, Action callback, Action? failed)
    {
        bool came = false;
        return Ask(new(path)
        {
            Failed = 0,
            Unreadable = 0,
            Covers = failed != null,
            Keys = () => keys,
            Replied = reply =>
            {
                replied(reply);
                came = true;
            },
            Done = _ => (came ? callback : failed)?.Invoke(),
        });
    }

    /// <summary>Opens a fight and loads what both fighters are made of.</summary>
    /// <param name="action">Gets the fight's number, or 0 or less when there is none.</param>
    public ServerRequest ArenaJoin(int deffender_uid, Action<int> action) => Ask(new("api/Arena/ArenaJoinEX")
    {
        Failed = 0,
        Unreadable = 0,
        Done = action,
        Keys = () => new() { player_uid, deffender_uid },
        Replied = reply =>
        {
            ItemSetting(reply);
            Data.p_arena_tavin = reply.Last(row => new p_tavin(row)) ?? Data.p_arena_tavin;
            Data.p_arena_option_list = reply.Table(row => new p_option(row));
            Data.p_arena_unit_list = reply.Table(row => new p_unit(row));
            Data.p_arena_tavin_skill_list = reply.Table(row => new p_tavin_skill(row));
            Data.p_arena_buff_list = reply.Table(row => new p_buff(row));
        },
    });

    /// <summary>Reports a fight. The report is never lost.</summary>
    /// <param name="battle_result">1: the player won.</param>
    /// <param name="reward1">What he gets of each of the three items that fights pay, whoever wins.</param>
    /// <param name="done">
    /// Gets the player's new rank; 0 or less when the server refuses the result. None while the fight goes on: the result is kept then, and
    /// counts if the game ends before the fight.
    /// </param>
    public void ArenaResult(int deffender_uid, int battle_result, BigInteger reward1, BigInteger reward2, BigInteger reward3, Action<int>? done)
    {
        r_arena_reward rule = Data.r_arena_reward_list[0];
        BigInteger battle_reward1_amount = Data.GetMarkItemAmount(rule.Battle_Reward1) + reward1;
        BigInteger battle_reward2_amount = Data.GetMarkItemAmount(rule.Battle_Reward2) + reward2;
        BigInteger battle_reward3_amount = Data.GetMarkItemAmount(rule.Battle_Reward3) + reward3;
        int ranking = 0;
        FightResult("api/Arena/ArenaResultEX", new()
        {
            player_uid, deffender_uid, { BattleSceneManager.Ins.arena_battle_uid, "battle_uid" }, battle_result,
            { rule.Battle_Reward1, "battle_reward1" }, { rule.Battle_Reward2, "battle_reward2" }, { rule.Battle_Reward3, "battle_reward3" },
            battle_reward1_amount, battle_reward2_amount, battle_reward3_amount,
            { Num.MarkNum(battle_reward1_amount), "log_battle_reward1_amount" },
            { Num.MarkNum(battle_reward2_amount), "log_battle_reward2_amount" },
            { Num.MarkNum(battle_reward3_amount), "log_battle_reward3_amount" },
        }, done == null ? null : code => done(ranking > 0 ? ranking : code), reply => ranking = reply.Last(row => new p_arena_ranking(row))?.Ranking ?? 0);
    }
}
