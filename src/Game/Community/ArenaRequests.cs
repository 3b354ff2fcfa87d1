using System.Numerics;
using Model;

namespace Game;

// What the arena asks.
public sealed partial class DataUpdateManager
{
    /// <summary>Reports a fight.</summary>
    /// <param name="battle_result">1: the player won.</param>
    /// <param name="reward1">What he gets of each of the three items that fights pay, whoever wins.</param>
    /// <param name="done">Gets the player's new rank; 0 when the result isn't saved.</param>
    public ServerRequest ArenaResult(int deffender_uid, int battle_result, BigInteger reward1, BigInteger reward2, BigInteger reward3, Action<int> done)
    {
        r_arena_reward rule = Data.r_arena_reward_list[0];
        int ranking = 0;
        return Ask(new("api/Arena/ArenaResultEX")
        {
            Failed = 0,
            Unreadable = 0,
            Done = code => done(ranking > 0 ? ranking : code),
            Keys = () =>
            {
                BigInteger battle_reward1_amount = Data.GetMarkItemAmount(rule.Battle_Reward1) + reward1;
                BigInteger battle_reward2_amount = Data.GetMarkItemAmount(rule.Battle_Reward2) + reward2;
                BigInteger battle_reward3_amount = Data.GetMarkItemAmount(rule.Battle_Reward3) + reward3;
                return new()
                {
                    player_uid, deffender_uid, { BattleSceneManager.Ins.arena_battle_uid, "battle_uid" }, battle_result,
                    { rule.Battle_Reward1, "battle_reward1" }, { rule.Battle_Reward2, "battle_reward2" }, { rule.Battle_Reward3, "battle_reward3" },
                    battle_reward1_amount, battle_reward2_amount, battle_reward3_amount,
                    { Num.MarkNum(battle_reward1_amount), "log_battle_reward1_amount" },
                    { Num.MarkNum(battle_reward2_amount), "log_battle_reward2_amount" },
                    { Num.MarkNum(battle_reward3_amount), "log_battle_reward3_amount" },
                };
            },
            Replied = reply =>
            {
                ItemSetting(reply);
                ranking = reply.Last(row => new p_arena_ranking(row))?.Ranking ?? 0;
            },
        });
    }
}
