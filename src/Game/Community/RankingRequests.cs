namespace Game;

public sealed partial class DataUpdateManager
{
    /// <summary>Asks who has come how far, until the server answers.</summary>
    /// <param name="_endAction">Gets 1.</param>
    public ServerRequest LoadStageRanking(Action<int> _endAction) => Ask(new("api/Ranking/LoadStageRankingEX")
    {
        Again = true,
        Done = _endAction,
        Keys = () => new() { player_uid },
        Replied = reply =>
        {
            Data.p_stage_ranking_list = reply.Table(row => new p_stage_ranking(row));
            Data.p_stage_my_rank = reply.Last(row => new p_stage_my_rank(row));
        },
    });
}
