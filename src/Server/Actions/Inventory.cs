using System.Numerics;
using Model;

namespace Server;

static class InventoryActions
{
    /// <summary>More kills than the longest time away counts, paid twice. One comes back every second.</summary>
    const int MostFinds = 30_000;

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
                if (amount < 0 || !CanFind(s, find!, amount)) return Reply.Refused();
                s.Gain(item, amount);
                continue;
            }
            var total = line.Big("reward_amount");
            // A find never makes a balance smaller: a lower total comes from a game that has missed something.
            if (total.Sign < 0 || !Session.IsEarnedByGame(item) && (total < s.Balance(item) || !CanFind(s, find!, total - s.Balance(item)))) return Reply.Refused();
            s.SetBalance(item, total);
        }
        ProfileActions.See(s);
        return Reply.Ok();
    }

    /// <summary>Whether so much can have been found by now. It counts as found then.</summary>
    static bool CanFind(Session s, r_offline_reward find, BigInteger amount)
    {
        var found = s.FindOrNew("s_find", find.reward_id);
        DateTime paid = found.Date("paid_until"), latest = s.Now.AddSeconds(MostFinds);
        // A date that lies further ahead was set while the clock was wrong.
        if (paid < s.Now || paid > latest) paid = s.Now;
        if (amount > (latest - paid).Ticks / TimeSpan.TicksPerSecond * find.count) return false;
        s.Save(found, ("paid_until", paid.AddSeconds((double)amount / find.count)));
        return true;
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
        return s.Earn(box.box_reward_id, found, total) ? Reply.Ok() : Reply.Refused();
    }
}
