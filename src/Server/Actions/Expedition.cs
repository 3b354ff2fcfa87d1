using System.Numerics;
using Model;

namespace Server;

/// <summary>The expedition's stairs: the player fights on his step, and can repeat the one below it without fighting.</summary>
static class ExpeditionActions
{
    const string Kind = "r_expedition";

    /// <summary>Takes a ticket and opens a fight on the player's step.</summary>
    public static Reply Join(Session s, Row keys)
    {
        if (Find(s, keys) is not { } step || step.expedition_id != Reached(s) || !s.Pay(Items.ExpeditionTicket, 1, 0)) return Reply.Refused();
        Fights.Open(s, Kind, step.expedition_id);
        return Reply.Ok();
    }

    /// <summary>Pays for the bosses that were beaten. All three lead up to the next step.</summary>
    public static Reply Result(Session s, Row keys)
    {
        int item = keys.Int("reward_id");
        if (Find(s, keys) is not { } step || !Gifts(step).Contains(item) || !Fights.Close(s, Kind, step.expedition_id)) return Reply.Refused();
        BigInteger reward = Reward(s, step), claimed = s.Gained(item, keys.Big("reward_amount"));
        int beaten = Earnings.CutBosses(s, step, keys.Flag("isWin") ? FightPay.Bosses : Times(claimed, reward / FightPay.Bosses, FightPay.Bosses - 1));
        bool won = beaten == FightPay.Bosses;
        s.Gain(item, FightPay.Part(reward, beaten));
        s.Save(s.Get("p_expedition"), ("expedition_id", won && step.expedition_id == Reached(s) ? step.expedition_id + 1 : Reached(s)));
        return Reply.Ok();
    }

    /// <summary>Takes tickets and pays a step's reward for each. The game has drawn in which items.</summary>
    public static Reply Sweep(Session s, Row keys)
    {
        if (Find(s, keys) is not { } step || step.expedition_id != Reached(s) - 1) return Reply.Refused();
        var runs = -s.Gained(Items.ExpeditionTicket, keys.Big("cost_amount"));
        if ((runs != 1 && runs != 10) || !s.Pay(Items.ExpeditionTicket, runs, 0)) return Reply.Refused();
        BigInteger reward = Reward(s, step);
        int[] gifts = Gifts(step);
        int left = (int)runs;
        for (int i = 0; i < gifts.Length; i++)
        {
            int times = i == gifts.Length - 1 ? left : Times(s.Gained(gifts[i], keys.Big($"reward{i + 1}_amount")), reward, left);
            s.Gain(gifts[i], times * reward);
            left -= times;
        }
        return Reply.Ok();
    }

    /// <summary>How many such shares come nearest to what the game has counted.</summary>
    static int Times(BigInteger claimed, BigInteger share, int most) => (int)BigInteger.Clamp((2 * claimed + share) / (2 * share), 0, most);

    static BigInteger Reward(Session s, r_expedition step) => FightPay.Of(step, s.Option(State.OPTION.EXPEDITION_MATERIAL_GET_UP));

    static int[] Gifts(r_expedition step) => [step.get_reward_1, step.get_reward_2, step.get_reward_3];

    static int Reached(Session s) => s.Get("p_expedition").Int("expedition_id");

    static r_expedition? Find(Session s, Row keys) => s.World.r_expedition_list.Find(e => e.expedition_id == keys.Int("expedition_id"));
}
