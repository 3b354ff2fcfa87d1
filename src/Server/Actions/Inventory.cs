using System.Numerics;
using Model;

namespace Server;

static class InventoryActions
{
    const int Usable = 2;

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

    /// <summary>Opens boxes. The game has rolled what was in them.</summary>
    public static Reply UseBoxes(Session s, Row keys)
    {
        var box = s.World.r_item_list.Find(i => i.item_id == keys.Int("item_id"));
        var count = s.Balance(keys.Int("item_id")) - keys.Big("item_amount");
        if (box == null || box.item_category != Usable || count.Sign <= 0 || !s.World.r_item_list.Exists(i => i.item_id == box.box_reward_id)) return Reply.Refused();
        if (keys.Int("reward_id") != box.box_reward_id || !s.Pay(box.item_id, count, 0)) return Reply.Refused();
        var total = keys.Big("reward_amount");
        var found = BigInteger.Clamp(total - s.Balance(box.box_reward_id), count * box.itembox_minvalue, count * box.itembox_maxvalue);
        return s.Earn(box.box_reward_id, found, total) ? Reply.Ok() : Reply.Refused();
    }
}
