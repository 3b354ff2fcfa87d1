using System.Numerics;
using Model;

namespace Server;

/// <summary>The frog's shop: he is fed, he has errands, and he takes cakes for his goods.</summary>
static class FrogShopActions
{
    const int Listed = 100;

    /// <summary>Feeds him waffles. The game has drawn what he gives for them; that can't be more than there is.</summary>
    public static Reply Feed(Session s, Row keys)
    {
        int waffles = keys.Int("count"), draws = waffles;
        if (draws is not (1 or 10) || !s.Pay(Items.Waffle, draws, total: 0)) return Reply.Refused();
        var drawn = new Dictionary<int, BigInteger>();
        // A total of gold doesn't tell how often it was drawn: it comes last, and may have had all draws that are left.
        foreach (var line in s.List(keys, "reward_list").DistinctBy(line => line.Int("reward_id")).OrderBy(line => Session.IsEarnedByGame(line.Int("reward_id"))))
        {
            int item = line.Int("reward_id");
            var prizes = s.World.r_frog_shop_list.FindAll(p => p.item_id == item);
            if (prizes.Count == 0 || draws <= 0) return Reply.Refused();
            int most = prizes.Max(p => p.item_amount_max);
            if (Session.IsEarnedByGame(item))
            {
                if (!s.Earn(item, most * draws, line.Big("reward_amount"))) return Reply.Refused();
                draws--;
                continue;
            }
            var gain = Items.IsCountedByServer(item) ? line.Int("reward_amount_dia") : s.Gained(item, line.Big("reward_amount"));
            gain = BigInteger.Clamp(gain, prizes.Min(p => p.item_amount_min), most * draws);
            draws -= (int)((gain + most - 1) / most);
            drawn[item] = gain;
        }
        foreach (var prizes in s.World.r_frog_shop_list.Where(p => !Session.IsEarnedByGame(p.item_id)).GroupBy(p => p.item_id))
        {
            double average = waffles * prizes.Sum(p => p.probability / 100 * (p.item_amount_min + p.item_amount_max) / 2);
            var gain = Earnings.CutLuck(s, "frog", prizes.Key, drawn.GetValueOrDefault(prizes.Key), average, prizes.Max(p => p.item_amount_max));
            if (gain.Sign > 0) s.Gain(prizes.Key, gain);
        }
        return Reply.Ok();
    }

    /// <summary>The week's errand, who did most of it, and the player's own place.</summary>
    public static Reply Load(Session s, Row keys)
    {
        var week = FrogWeek.Current(s);
        var ranking = FrogWeek.Ranking(s, week);
        int own = ranking.FindIndex(row => row.Int("player_uid") == s.Uid);
        return Reply.Ok()
            .With("b_frog_shop_rank", week)
            .With("p_account_frogshop", [.. ranking.Take(Listed).Select((row, i) => Place(s, row, i + 1))])
            .With("p_mission_my_rank", new Fields
            {
                ["my_ranking_count"] = own + 1, ["total_ranking_count"] = ranking.Count,
                ["my_mission_count"] = own < 0 ? 0 : ranking[own].Int("current_count"),
            });
    }

    static Fields Place(Session s, SavedRow done, int rank)
    {
        var place = new Fields { ["rank"] = rank, ["current_count"] = done.Int("current_count") };
        var account = s.Data.Find("p_account", done.Int("player_uid"))!;
        foreach (string column in (ReadOnlySpan<string>)["nickname", "char_icon", "gender", "player_level", "guild_name"]) place[column] = account[column];
        return place;
    }

    /// <summary>Errands are counted from what players do, so a report of its own adds nothing.</summary>
    public static Reply Check(Session s, Row keys) => Reply.Ok();

    /// <summary>Sells one of his goods.</summary>
    public static Reply Buy(Session s, Row keys)
    {
        var goods = s.World.r_shop_list.Find(r => r.shop_id == keys.Int("shop_id") && r.category == ShopRule.Frog);
        if (goods == null || s.Now < goods.open_time || s.Now >= goods.close_time) return Reply.Refused();
        if (!s.Pay(goods.price_type, goods.price_amount, total: s.Balance(goods.price_type) - goods.price_amount)) return Reply.Refused();
        int item = goods.item_id[0];
        var total = Session.IsEarnedByGame(item) ? Session.TotalIn(s.List(keys, "reward_list"), item) : 0;
        return s.Earn(item, goods.item_amount[0], total) ? Reply.Ok() : Reply.Refused();
    }
}
