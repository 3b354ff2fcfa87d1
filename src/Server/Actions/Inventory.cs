using Model;

namespace Server;

static class InventoryActions
{
    /// <summary>More kills than the longest time away counts.</summary>
    const int MostFinds = 15_000;

    /// <summary>Takes in what monsters dropped, in a fight or while the player was away.</summary>
    public static Reply SaveItem(Session s, Row keys)
    {
        foreach (var line in keys.Rows("item_list"))
        {
            int item = line.Int("reward_id");
            var find = s.World.r_offline_reward_list.Find(r => r.reward_id == item);
            if (!Session.IsEarnedByGame(item) && find == null) return Reply.Refused();
            if (Items.IsCountedByServer(item))
            {
                int amount = line.Int("reward_amount_dia");
                if (amount < 0 || amount > MostFinds * find!.count) return Reply.Refused();
                s.Gain(item, amount);
                continue;
            }
            var total = line.Big("reward_amount");
            // A find never makes a balance smaller: a lower total comes from a game that has missed something.
            if (total.Sign < 0 || !Session.IsEarnedByGame(item) && total < s.Balance(item)) return Reply.Refused();
            s.SetBalance(item, total);
        }
        return Reply.Ok();
    }
}
