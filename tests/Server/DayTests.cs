/*
 * Moves the server's clock and checks what a new day changes: the daily reset, attendance, mail,
 * kill counts and limited goods. Each test starts its own PlayTest, sets Now and then sends a
 * reset or a login, because the tests see the day's changes only through such requests.
 */
using Server;

namespace Tests;

public class DayTests
{
    const string Reset = "api/User/UserDayResetEX";

    [Fact]
    public void A_day_begins_at_five_and_only_once()
    {
        // One minute before the day begins, so this reset must not give any tickets yet.
        using var test = PlayTest.Start(at: new DateTime(2026, 5, 15, 4, 59, 0));
        test.SetItem(Items.GolemTicket, 0);
        test.Client.Play(Reset);
        Assert.Equal(0, test.Client.Balance(Items.GolemTicket));

        test.Now = new DateTime(2026, 5, 15, 5, 0, 0);
        var reply = test.Client.Play(Reset);
        Assert.Equal(new DateTime(2026, 5, 16, 5, 0, 0), reply.Rows("p_reset").Single().Date("reset_time"));
        Assert.Equal(2, reply.Rows("p_attendance").Single().Int("attendance_day"));
        Assert.Equal(3, test.Client.Balance(Items.GolemTicket));

        var after = test.Everything();
        reply = test.Client.Play(Reset);
        Assert.Equal(after, test.Everything());
        // A repeated reset pays nothing but still answers with all of the player's items, not just
        // the changed ones.
        Assert.Equal(test.Data.Rows("p_item", ("player_uid", test.Client.Uid)).Count, reply.Rows("p_item").Count());
    }

    [Fact]
    public void A_clock_that_was_years_ahead_neither_stops_the_days_nor_pays_one_twice()
    {
        using var test = PlayTest.Start();
        var today = test.Now;
        test.Now = today.AddYears(4);
        test.Client.Play(Reset);
        test.Now = today;
        // Counted after the reset in the far future, so that the one on the real day is shown to
        // add no letter. Its reset time must nevertheless return to tomorrow at five.
        int paid = test.Data.Rows("p_mail").Count;
        Assert.Equal(today.Date.AddDays(1).AddHours(5), test.Client.Play(Reset).Rows("p_reset").Single().Date("reset_time"));
        Assert.Equal(paid, test.Data.Rows("p_mail").Count);
    }

    [Fact]
    public void Mail_outlives_a_login_while_the_clock_was_years_ahead()
    {
        using var test = PlayTest.Start();
        var today = test.Now;
        int[] before = Mail();
        test.Now = today.AddYears(4);
        test.Client.Login();
        test.Now = today;
        Assert.NotEmpty(before);
        // Letters that were valid before must all still be valid; new ones from the login are
        // allowed.
        Assert.Superset(before.ToHashSet(), Mail().ToHashSet());

        int[] Mail() => [.. test.Data.Rows("p_mail", ("player_uid", test.Client.Uid)).Where(m => m.Date("expire_time") > test.Now).Select(m => m.Int("mail_uid"))];
    }

    /// <summary>Also for somebody who never opens his mailbox: of what nobody has taken only the latest letters are kept.</summary>
    [Fact]
    public void Paid_goods_are_there_after_a_month()
    {
        using var test = PlayTest.Start();
        foreach (int shop in (int[])[7811008, 7811009])
            Assert.Equal(1, test.Client.Play("api/Shop/BuyOrderShopItemEX", ("shop_id", shop), ("order", $"{shop}")).Int("rt_type"));
        int[] letters = Bought();
        // Expires a day before the login below, so this letter survives only if paid goods are
        // kept beyond their date.
        test.Give("p_mail", letters[0], ("expire_time", test.Now.AddDays(30))); // as older ones were sent
        // A hundred further letters crowd the mailbox, so the limit on kept letters is tested
        // together with the expiry.
        for (int i = 1; i <= 100; i++) test.Give("p_mail", letters[0] + i, ("expire_time", test.Now.AddDays(30)));
        test.Now = test.Now.AddDays(31);
        test.Client.Login();
        Assert.Equal(letters, Bought());

        // Finds the two purchases by their reward amounts, so no other letter may carry 2000 or
        // 3000.
        int[] Bought() => [.. test.Client.Play("api/Mail/LoadMailEX").Rows("p_mail").Where(m => m.Text("reward1_amount") is "2000" or "3000").Select(m => m.Int("mail_uid"))];
    }

    /// <summary>A game that stays open counts on from yesterday's total; one that starts again takes the count from the server.</summary>
    [Fact]
    public void Yesterdays_kills_do_not_count_today()
    {
        using var test = PlayTest.Start();
        Assert.Equal(150, Kills(150));
        test.Now = test.Now.AddDays(1);
        test.Client.Play(Reset);
        // The game still reports its running total: 160 less yesterday's 150 makes 10, and 200
        // makes 50 below. After a login the count starts anew, so 30 is 30.
        Assert.Equal(10, Kills(160));
        Assert.Equal(50, Kills(200));
        test.Now = test.Now.AddDays(1);
        test.Client.Login();
        Assert.Equal(30, Kills(30));

        long Kills(int reported)
        {
            test.Client.Play("api/User/UpdateUserDataEX", test.Client.Progress(("today_monster_kill", $"{reported}")));
            return (long)test.Data.Rows("p_mission", ("mission_id", MissionId.KillsToday)).Single().Big("current_count");
        }
    }

    /// <summary>
    /// Type 1 returns the next day, type 2 on Monday, 18 May, but not on the Sunday before, type 3
    /// in the new month, and type 0 not even in the next year.
    /// </summary>
    [Theory]
    [InlineData(1, "2026-05-16", true)]
    [InlineData(2, "2026-05-17", false)]
    [InlineData(2, "2026-05-18", true)]
    [InlineData(2, "2027-01-01", true)]
    [InlineData(3, "2026-05-31", false)]
    [InlineData(3, "2026-06-03", true)]
    [InlineData(0, "2027-01-01", false)]
    public void Limited_goods_come_back_when_their_time_begins(int resetType, string day, bool back)
    {
        using var test = PlayTest.Start();
        var goods = PlayTest.World.r_shop_list.First(r => r.reset_type == resetType && r.buy_limit > 0);
        // Stored as bought up to the limit, so the remaining amount is 0 unless the reset restores
        // it in full.
        test.Data.Save(new SavedRow(Tables.Of("p_shop")) { ["player_uid"] = test.Client.Uid, ["shop_id"] = goods.shop_id, ["buy_amount"] = goods.buy_limit });
        test.Now = DateTime.Parse(day).AddHours(12);
        Assert.Equal(back ? goods.buy_limit : 0, test.Client.Play(Reset).Rows("p_shop").Single().Int("remaining"));
    }
}
