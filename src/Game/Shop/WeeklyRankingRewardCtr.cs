/*
 * Fills one reward row, lit when IsFor accepts the player's place among the total, and showing
 * either a percentage range, when the rank equals Band, or the numbered medal of a single rank.
 */
namespace Game;

/// <summary>What a place of the frog's weekly ranking earns. The player's own is lit.</summary>
public sealed class WeeklyRankingRewardCtr : Component
{
    public void Init(r_frog_shop_rank reward, p_mission_my_rank own)
    {
        bool band = reward.rank == r_frog_shop_rank.Band, isMine = reward.IsFor(own.My_Ranking_Count, own.Total_Ranking_Count);
        Node.Get<Sprite>().Image = isMine ? "arena_list6" : "arena_list5";
        Child("Effect").Active = isMine;
        // Both states are set on each call, so a row filled before with the other sort of rank
        // comes out right.
        Child("Icon").Active = Child("RankBG").Active = !band;
        Child("Percent").Active = band;
        if (band) Child<Label>("Percent").Text = Message.GetMessage("FROGSHOP_RANK_PERCENT", [$"{reward.Min_Value}", $"{reward.Max_Value}"]);
        else
        {
            Child<Sprite>("RankBG").Image = $"arena_rank_{reward.rank}";
            Child<Sprite>("Icon").Image = $"rank{reward.rank}_icon";
        }
        Child<Sprite>("Reward2/Sprite").Image = $"{reward.season_reward_id}";
        Child<Label>("Reward2/Label").Text = Message.GetMessage("COMMON_COUNT", [$"{reward.season_reward_amount}"]);
    }
}
