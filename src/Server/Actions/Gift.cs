using System.Numerics;
using Model;

namespace Server;

/// <summary>The gift boxes that float by in a fight, and the special gift that comes every few hours.</summary>
static class GiftActions
{
    const int MostMore = 1000;

    /// <summary>More levels than anybody gains between two uploads.</summary>
    const int MostLevels = 20;

    /// <summary>The game's clock may be this much ahead.</summary>
    static readonly TimeSpan Tolerance = TimeSpan.FromSeconds(10);

    /// <summary>Gives what a box holds. So many can be opened a day.</summary>
    public static Reply Reward(Session s, Row keys)
    {
        var gift = s.World.r_gift_list.Find(g => g.gift_id == keys.Int("gift_id") && g.IsFound);
        if (gift == null || gift.item_id != keys.Int("item_id")) return Reply.Refused();

        bool jackpot = keys.Int("isJackpot") == 1;
        var opened = s.Get("p_gift");
        int limit = s.World.r_gift_appear.appear_limit + (int)BigInteger.Min(Num.OptionValueConversionBigInt(s.Option(State.OPTION.AIRGIA_LIMIT_UP)), MostMore);
        if (opened.Int("amount") >= limit || jackpot && s.Option(State.OPTION.AIRGIA_JACKPOT).IsZero) return Reply.Refused();

        // The player may have risen since the game's last upload, or since he opened the box, if that couldn't be saved: what he was shown counts.
        int level = s.Get("p_account").Int("player_level"), times = jackpot ? 2 : 1;
        BigInteger shown = keys.Big("item_amount") - s.Balance(gift.item_id);
        int then = Enumerable.Range(1, level + MostLevels).FirstOrDefault(at => times * gift.AmountAt(at) == shown, level);
        if (!CanBeDrawn(s, gift) || !s.Earn(gift.item_id, times * gift.AmountAt(then), keys.Big("item_amount"))) return Reply.Refused();
        s.Save(opened, ("amount", opened.Int("amount") + 1));
        Earnings.See(s, [MissionId.GuildGiftBoxes], 1);
        return Reply.Ok();
    }

    /// <summary>The game draws which gift is in a box. The buff that changes the chances may have ended meanwhile.</summary>
    static bool CanBeDrawn(Session s, r_gift_list gift)
    {
        var counted = BigInteger.Zero;
        foreach (var one in s.World.r_gift_list.Where(g => g.IsFound))
            counted += Earnings.CutLuck(s, "gift", one.gift_id, one == gift ? 1 : 0, Math.Max(one.propability, one.buff_propability) / 100, 1);
        return counted > 0;
    }

    /// <summary>Gives the special gift that is due, twice for an advertisement, and names the next one.</summary>
    public static Reply Special(Session s, Row keys)
    {
        var due = s.Get("p_special_gift");
        var gifts = s.World.r_gift_list.FindAll(g => !g.IsFound);
        int at = gifts.FindIndex(g => g.gift_id == due.Int("gift_id"));
        if (at < 0 || keys.Int("gift_id") != gifts[at].gift_id || keys.Int("item_id") != gifts[at].item_id) return Reply.Refused();
        if (s.Now < due.Date("reward_time") - Tolerance) return Reply.Refused();
        if (!s.Earn(gifts[at].item_id, gifts[at].amount * (keys.Flag("is_ads") ? 2 : 1), keys.Big("item_amount"))) return Reply.Refused();

        var next = gifts[(at + 1) % gifts.Count];
        s.Save(due, ("gift_id", next.gift_id), ("reward_time", s.Now + next.Wait));
        return Reply.Ok();
    }
}
