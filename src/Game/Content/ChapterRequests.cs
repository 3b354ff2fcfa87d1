namespace Game;

// The chapters that lie behind the player: their rewards, and the way back to them.
public sealed partial class DataUpdateManager
{
    /// <summary>Takes the reward of a cleared chapter.</summary>
    /// <param name="chapter_id">The chapter's number in its land.</param>
    public ServerRequest GetStageReward(int continent_id, int chapter_id, Action<int>? done = null) => Request("api/Profile/GetStageRewardEX", failed: 0, done,
        keys: new() { player_uid, continent_id, chapter_id },
        accepted: reply =>
        {
            ItemSetting(reply);
            Data.p_stage_reward_list.Put(reply.Table(row => new p_stage_reward(row)), r => (r.continent_id, r.chapter_id));
        }, busy: is_commu);

    /// <summary>Puts the player into a chapter that he has reached before.</summary>
    public ServerRequest SaveMoveStage(r_stage stage, Action<int>? done = null) => Request("api/Profile/SaveMoveStageEX", failed: 0, done,
        keys: new() { player_uid, stage.continent_id, stage.chapter },
        // Whether he faces bosses is the game's to say: the server hears of it with the next upload.
        accepted: reply => Data.p_stage = reply.Last(row => new p_stage(row) { boss_kill = Data.p_stage.boss_kill }) ?? Data.p_stage, busy: is_commu, covers: true);
}
