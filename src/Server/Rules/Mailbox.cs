using System.Numerics;

namespace Server;

/// <summary>Mail that the server writes.</summary>
static class Mailbox
{
    /// <summary>Rewards that a letter can hold.</summary>
    public const int Slots = 5;

    const int Kept = 100;

    /// <summary>How long a letter can be taken. What was paid for with money waits for a year.</summary>
    const int Days = 30, DaysBought = 365;

    /// <summary>The occasion on which bought goods come.</summary>
    const string Bought = "shop";

    /// <summary>
    /// Sends up to five rewards to a player. Of what nobody took in time the latest stay, bought goods apart from all else, out of sight: the
    /// clock may have been ahead, and then their time isn't over.
    /// </summary>
    /// <param name="kind">The occasion, which has its title in s_mail.</param>
    public static void Send(Session s, int player, string kind, params (int Item, BigInteger Amount)[] rewards)
    {
        string bought = Title(s, Bought);
        foreach (var old in s.Data.Rows("p_mail", ("player_uid", player)).Where(mail => mail.Date("expire_time") <= s.Now)
            .OrderByDescending(mail => mail.Int("mail_uid")).GroupBy(mail => mail.Text("mail_title") == bought).SelectMany(letters => letters.Skip(Kept)))
            s.Data.Delete("p_mail", ("player_uid", player), ("mail_uid", old.Int("mail_uid")));

        var mail = new SavedRow(Tables.Of("p_mail"))
        {
            ["player_uid"] = player,
            ["mail_uid"] = s.Data.Next("mail_uid"),
            ["mail_title"] = Title(s, kind),
            ["send_time"] = s.Now,
            ["expire_time"] = s.Now.AddDays(kind == Bought ? DaysBought : Days),
        };
        for (int i = 1; i <= Slots; i++)
        {
            var (item, amount) = i <= rewards.Length ? rewards[i - 1] : default;
            mail[$"reward{i}_id"] = item;
            mail[$"reward{i}_amount"] = amount.ToString();
        }
        s.Data.Save(mail);
    }

    /// <summary>At a login: bought goods that were sent when they waited for a month wait as long as all others, also where that month is over.</summary>
    public static void KeepBought(Session s)
    {
        string title = Title(s, Bought);
        foreach (var mail in s.Rows("p_mail").Where(mail => mail.Text("mail_title") == title))
            if (mail.Date("send_time").AddDays(DaysBought) is var end && mail.Date("expire_time") < end) s.Save(mail, ("expire_time", end));
    }

    static string Title(Session s, string kind) => s.World.s_mail_list.Single(m => m.kind == kind).mail_title;

    /// <summary>The player's mail that can still be taken, the newest first.</summary>
    public static List<SavedRow> Waiting(Session s) =>
        [.. s.Rows("p_mail").Where(mail => mail.Date("expire_time") > s.Now).OrderByDescending(mail => mail.Int("mail_uid"))];

    public static bool HasAny(Session s) => Waiting(s).Count > 0;
}
