using Model;

namespace Server;

/// <summary>Who explores, what is built and the special gift are done at a certain time. A clock that was wrong for a while keeps nobody longer than his whole way.</summary>
static class Waits
{
    /// <summary>The game's clock may be this far ahead.</summary>
    static readonly TimeSpan Ahead = TimeSpan.FromSeconds(2);

    /// <summary>Whether it is done.</summary>
    /// <param name="minutes">How long it takes at most. What is further away began while the clock was ahead.</param>
    public static bool IsOver(Session s, DateTime end, int minutes) => end <= s.Now + Ahead || end > s.Now.AddMinutes(minutes) + Ahead;

    /// <summary>At a login, what is done shows as done.</summary>
    public static void SetRight(Session s)
    {
        foreach (var way in s.Rows("p_explore").Where(w => w.Int("explore") != 0 && w.Date("end_explore") > s.Now && IsOver(s, w.Date("end_explore"), w.Int("explore_time"))))
            s.Save(way, ("end_explore", s.Now));
        foreach (var job in s.Rows("p_build_effect").Where(j => j.Int("complete") == BuildRule.Running && j.Date("complete_time") > s.Now && Buildings.IsOver(s, j)))
            s.Save(job, ("complete_time", s.Now));
        foreach (var used in s.Rows("p_gacha").Where(g => g.Date("last_buy_time") > s.Now + Ahead)) s.Save(used, ("last_buy_time", s.Now.AddDays(-1)));
        foreach (var bought in s.Rows("p_shop").Where(b => b.Date("buyTime") > s.Now + Ahead)) s.Save(bought, ("buyTime", s.Now.AddDays(-1)));
        var info = s.Get("p_info");
        if (info.Date("ban_end_time") > s.Now && IsOver(s, info.Date("ban_end_time"), ProfileActions.Rest)) s.Save(info, ("ban_end_time", s.Now));
        MemoryStore.SetRight(s);
        Guild.SetRight(s);
        var gift = s.Get("p_special_gift");
        if (gift.Date("reward_time") > s.Now && IsOver(s, gift.Date("reward_time"), r_gift_list.LongestWait)) s.Save(gift, ("reward_time", s.Now));
    }
}
