namespace Server;

/// <summary>
/// Lines about what others send, which they can do as often as they like: of each kind one a minute is written, and says for how many it stands.
/// </summary>
sealed class Complaints(Action<string> log, Func<DateTime> clock)
{
    static readonly TimeSpan Pause = TimeSpan.FromMinutes(1);

    readonly Dictionary<string, (DateTime Written, int Since)> kinds = [];

    /// <param name="kind">In the server's own words: there mustn't be as many as others can think of.</param>
    /// <param name="line">May hold words of others, without the control characters that would make more lines of it.</param>
    public void Write(string kind, string line)
    {
        int since = 0;
        lock (kinds)
        {
            var now = clock();
            if (kinds.TryGetValue(kind, out var last))
            {
                since = last.Since;
                if ((now - last.Written).Duration() < Pause)
                {
                    kinds[kind] = (last.Written, since + 1);
                    return;
                }
            }
            kinds[kind] = (now, 0);
        }
        log(Plain(line) + (since == 0 ? "" : $" ({since} more of this kind since the last such line)"));
    }

    /// <summary>A text of others as it can stand in one line.</summary>
    public static string Plain(string text) => text.Any(char.IsControl) ? string.Concat(text.Select(c => char.IsControl(c) ? ' ' : c)) : text;
}
