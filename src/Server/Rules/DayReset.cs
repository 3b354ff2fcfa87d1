using Model;

namespace Server;

/// <summary>At five in the morning a new day begins. It begins for a player when he is there: once a day, however often he asks.</summary>
static class DayReset
{
    /// <summary>Begins the player's new day if it is due.</summary>
    public static void Run(Session s)
    {
        FrogWeek.Current(s);
        ArenaSeason.Current(s);
        var reset = s.Get("p_reset");
        DateTime due = reset.Date("reset_time"), next = Days.Next(s.Now);
        if (due == next) return;
        s.Save(reset, ("reset_time", next));
        // The clock has been there before.
        if (s.Find("s_day", NumberOf(next)) != null) return;

        bool newWeek = Began(due, s.Now, day => day.DayOfWeek == DayOfWeek.Monday), newMonth = Began(due, s.Now, day => day.Day == 1);
        s.Save(s.Get("p_gift"), ("amount", 0));
        s.Save(s.Get("p_build_change_free"), ("material", 0), ("effect", 0));
        s.Save(s.Get("p_info"), ("my_report_count", Newcomer.ReportsADay));
        RefillTickets(s);
        Attend(s);
        ReopenShops(s, newWeek, newMonth);
        Missions.ForgetToday(s);
    }

    /// <summary>Daily tickets come back to their number; what is above it stays.</summary>
    public static void RefillTickets(Session s)
    {
        foreach (var ticket in s.World.s_daily_list)
            if (s.Balance(ticket.item_id) < ticket.amount) s.SetBalance(ticket.item_id, ticket.amount);
    }

    /// <summary>One more day of attendance. Its reward goes into the mailbox.</summary>
    public static void Attend(Session s)
    {
        s.Save(s.New("s_day", NumberOf(Days.Next(s.Now))));
        var days = s.World.r_attendance_list;
        var attendance = s.Get("p_attendance");
        var today = days[attendance.Int("attendance_day") % days.Count];
        s.Save(attendance, ("attendance_day", today.attendance_day), ("isNew", 1), ("send_reward", 1), ("send_reward_time", s.Now));
        Mailbox.Send(s, s.Uid, "attendance", (today.reward_id, today.reward_amount));
    }

    static int NumberOf(DateTime day) => (day - DateTime.MinValue).Days;

    /// <summary>Goods that are limited for a day, a week or a month can be bought again.</summary>
    static void ReopenShops(Session s, bool newWeek, bool newMonth)
    {
        foreach (var bought in s.Rows("p_shop"))
        {
            var goods = s.World.r_shop_list.Find(r => r.shop_id == bought.Int("shop_id"));
            bool again = goods?.reset_type switch { 1 => true, 2 => newWeek, 3 => newMonth, _ => false };
            if (again) s.Save(bought, ("buy_amount", 0), ("remaining", goods!.buy_limit), ("shelf_life", 0));
        }
    }

    /// <summary>Whether such a day has begun since <paramref name="due"/>.</summary>
    static bool Began(DateTime due, DateTime now, Func<DateTime, bool> isSuch)
    {
        for (var day = Days.Next(now).AddDays(-1); day >= due && day > now.AddDays(-32); day = day.AddDays(-1))
            if (isSuch(day)) return true;
        return false;
    }
}
