using System.Numerics;
using Model;

namespace Server;

/// <summary>The player's mailbox. A letter is gone as soon as its rewards are taken.</summary>
static class MailActions
{
    /// <summary>All letters that can be taken.</summary>
    public static Reply Load(Session s, Row keys) => Shown(s);

    /// <summary>Takes one letter.</summary>
    public static Reply Take(Session s, Row keys)
    {
        int uid = keys.Int("mail_uid");
        if (Mailbox.Waiting(s).Find(m => m.Int("mail_uid") == uid) is not { } mail) return Reply.Refused();
        return Open(s, mail, slot => keys.Big($"reward{slot}_amount")) ? Shown(s) : Reply.Refused();
    }

    /// <summary>
    /// Takes all letters that the game knows. One that came since it last asked stays: what the game says of gold and elixir leaves it out.
    /// </summary>
    public static Reply TakeAll(Session s, Row keys)
    {
        int seen = s.Get("s_player").Int("mail_seen");
        var totals = s.List(keys, "mail");
        foreach (var mail in Mailbox.Waiting(s).Where(m => m.Int("mail_uid") <= seen))
            if (!Open(s, mail, slot => Session.TotalIn(totals, mail.Int($"reward{slot}_id")))) return Reply.Refused();
        return Shown(s);
    }

    /// <param name="total">What the game says the player has after this slot; asked for gold and elixir.</param>
    static bool Open(Session s, SavedRow mail, Func<int, BigInteger> total)
    {
        for (int slot = 1; slot <= Mailbox.Slots; slot++)
        {
            int item = mail.Int($"reward{slot}_id");
            if (item != 0 && !s.Earn(item, mail.Big($"reward{slot}_amount"), Session.IsEarnedByGame(item) ? total(slot) : 0)) return false;
        }
        s.Data.Delete("p_mail", ("player_uid", s.Uid), ("mail_uid", mail.Int("mail_uid")));
        return true;
    }

    // The whole list goes along with the answer; the game knows these letters now.
    static Reply Shown(Session s)
    {
        var player = s.Get("s_player");
        int last = Mailbox.Waiting(s).Select(m => m.Int("mail_uid")).DefaultIfEmpty().Max();
        if (last > player.Int("mail_seen")) s.Save(player, ("mail_seen", last));
        return Reply.Ok();
    }
}
