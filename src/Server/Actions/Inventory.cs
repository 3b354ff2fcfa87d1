using System.Numerics;
using Model;

namespace Server;

static class InventoryActions
{
    /// <summary>Takes in what monsters dropped, in a fight or while the player was away.</summary>
    public static Reply SaveItem(Session s, Row keys)
    {
        foreach (var line in s.List(keys, "item_list"))
        {
            int item = line.Int("reward_id");
            if (Session.IsEarnedByGame(item))
            {
                if (!s.Report(item, line.Big("reward_amount"))) return Reply.Refused();
                continue;
            }
            // A find never makes a balance smaller: a lower total comes from a game that has missed something.
            var found = Items.IsCountedByServer(item) ? line.Int("reward_amount_dia") : line.Big("reward_amount") - s.Balance(item);
            if (found.Sign < 0 || s.World.r_offline_reward_list.Find(r => r.reward_id == item) is not { } find) return Reply.Refused();
            s.Gain(item, Earnings.Cut(s, find, found));
        }
        ProfileActions.See(s);
        return Reply.Ok();
    }

    /// <summary>Opens boxes. The game has rolled what was in them.</summary>
    public static Reply UseBoxes(Session s, Row keys)
    {
        var box = s.World.r_item_list.Find(i => i.item_id == keys.Int("item_id"));
        var count = -s.Gained(keys.Int("item_id"), keys.Big("item_amount"));
        if (box == null || !box.IsUsable || count.Sign <= 0 || !s.World.r_item_list.Exists(i => i.item_id == box.box_reward_id)) return Reply.Refused();
        if (keys.Int("reward_id") != box.box_reward_id || !s.Pay(box.item_id, count, 0)) return Reply.Refused();
        var total = keys.Big("reward_amount");
        var found = BigInteger.Clamp(s.Gained(box.box_reward_id, total), count * box.itembox_minvalue, count * box.itembox_maxvalue);
        if (box.box_reward_id == Items.MemoryStone) Earnings.See(s, [MissionId.MemoryBoxes], count);
        return s.Earn(box.box_reward_id, found, total) ? Reply.Ok() : Reply.Refused();
    }
}
