using System.Numerics;

namespace Server;

/// <summary>Mail that the server writes.</summary>
static class Mailbox
{
    const int Slots = 5, Days = 30, Kept = 100;

    /// <summary>
    /// Sends up to five rewards to a player. Of what nobody took in time the latest stay, out of sight: the clock may have been ahead, and
    /// then their time isn't over.
    /// </summary>
    /// <param name="kind">The occasion, which has its title in s_mail.</param>
    public static void Send(Session s, int player, string kind, params (int Item, BigInteger Amount)[] rewards)
    {
        foreach (var old in s.Data.Rows("p_mail", ("player_uid", player)).Where(mail => mail.Date("expire_time") <= s.Now)
            .OrderByDescending(mail => mail.Int("mail_uid")).Skip(Kept))
            s.Data.Delete("p_mail", ("player_uid", player), ("mail_uid", old.Int("mail_uid")));

        var mail = new SavedRow(Tables.Of("p_mail"))
        {
            ["player_uid"] = player,
            ["mail_uid"] = s.Data.Next("mail_uid"),
            ["mail_title"] = s.World.s_mail_list.Single(m => m.kind == kind).mail_title,
            ["send_time"] = s.Now,
            ["expire_time"] = s.Now.AddDays(Days),
        };
        for (int i = 1; i <= Slots; i++)
        {
            var (item, amount) = i <= rewards.Length ? rewards[i - 1] : default;
            mail[$"reward{i}_id"] = item;
            mail[$"reward{i}_amount"] = amount.ToString();
        }
        s.Data.Save(mail);
    }

    /// <summary>The player's mail that can still be taken, the newest first.</summary>
    public static List<SavedRow> Waiting(Session s) =>
        [.. s.Rows("p_mail").Where(mail => mail.Date("expire_time") > s.Now).OrderByDescending(mail => mail.Int("mail_uid"))];

    public static bool HasAny(Session s) => Waiting(s).Count > 0;
}
