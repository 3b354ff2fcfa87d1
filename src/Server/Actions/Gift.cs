using System.Numerics;
using Model;

namespace Server;

/// <summary>The gift boxes that float by in a fight.</summary>
static class GiftActions
{
    const int FoundInBattle = 2, EssencePerLevel = 10, MostMore = 1000;

    /// <summary>Gives what a box holds. So many can be opened a day.</summary>
    public static Reply Reward(Session s, Row keys)
    {
        var gift = s.World.r_gift_list.Find(g => g.gift_id == keys.Int("gift_id") && g.gift_type == FoundInBattle);
        if (gift == null || gift.item_id != keys.Int("item_id")) return Reply.Refused();

        bool jackpot = keys.Int("isJackpot") == 1;
        var opened = s.Get("p_gift");
        int limit = s.World.r_gift_appear.appear_limit + (int)BigInteger.Min(Num.OptionValueConversionBigInt(s.Option(State.OPTION.AIRGIA_LIMIT_UP)), MostMore);
        if (opened.Int("amount") >= limit || jackpot && s.Option(State.OPTION.AIRGIA_JACKPOT).IsZero) return Reply.Refused();

        BigInteger amount = gift.amount;
        if (gift.item_id == Items.Essence) amount += EssencePerLevel * s.Get("p_account").Int("player_level");
        if (!s.Earn(gift.item_id, jackpot ? 2 * amount : amount, keys.Big("item_amount"))) return Reply.Refused();
        s.Save(opened, ("amount", opened.Int("amount") + 1));
        return Reply.Ok();
    }
}
