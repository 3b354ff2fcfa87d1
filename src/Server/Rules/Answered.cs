using System.Text.RegularExpressions;
using Model;

namespace Server;

/// <summary>
/// The answers to the latest requests of each player. When one gets lost, the game sends the request again under its number; it gets the
/// same answer then, and nothing happens a second time.
/// </summary>
static partial class Answered
{
    /// <summary>The answer that this request has got already, or an ordinary refusal for one that comes too late; none for a new one.</summary>
    public static Reply? Find(Session s, long number)
    {
        var kept = s.Find("s_answer", number % Sender.Remembered);
        return kept == null || kept.Long("number") < number ? null
            : kept.Long("number") == number ? Reply.Whole(System.Text.Encoding.UTF8.GetBytes(Time().Replace(kept.Text("answer"), Json.Date(s.Now), 1)))
            : Reply.Refused();
    }

    /// <summary>What was done is told as it was, but by now it is later.</summary>
    [GeneratedRegex("(?<=\"serverTime\":\\[\")[^\"]*")]
    private static partial Regex Time();

    public static void Keep(Session s, long number, byte[] answer) =>
        s.Data.Save(new SavedRow(Tables.Of("s_answer"), [(long)s.Uid, number % Sender.Remembered, number, System.Text.Encoding.UTF8.GetString(answer)]));

    /// <summary>Numbers begin anew.</summary>
    public static void Forget(Session s) => s.Data.Delete("s_answer", ("player_uid", s.Uid));
}
