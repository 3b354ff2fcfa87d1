using Model;

namespace Server;

/// <summary>Things that aren't kept but work for a time, or for ever.</summary>
static class Buffs
{
    /// <summary>The columns of p_buff for each: until when it works, and whether it never ends, which some can't.</summary>
    static readonly Dictionary<int, (string Until, string? Endless)> Columns = new()
    {
        [Items.AttackCandy] = ("attack_up", "attack_up_unlimit"),
        [Items.SpringHeel] = ("speed_up", "speed_up_unlimit"),
        [Items.GoldPurse] = ("get_gold", "get_gold_unlimit"),
        [Items.SummonAdPass] = ("summon_dia_ad_buff", null),
        [Items.GiftAdPass] = ("epi_sg_ad_buff", null),
        [Items.ExploreShortcut] = ("explore_buff", null),
    };

    /// <summary>Lets one begin, or last so much longer. False when it works for ever already.</summary>
    /// <param name="minutes">0 for ever.</param>
    public static bool Start(Session s, int item, int minutes)
    {
        var (until, endless) = Columns[item];
        var buff = s.Get("p_buff");
        if (endless != null && buff.Int(endless) != 0) return false;
        if (minutes == 0) s.Save(buff, (endless!, 1));
        else s.Save(buff, (until, (buff.Date(until) > s.Now ? buff.Date(until) : s.Now).AddMinutes(minutes)));
        return true;
    }
}
