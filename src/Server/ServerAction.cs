using Model;

namespace Server;

/// <summary>One line of the action map.</summary>
/// <param name="Run">The action's method.</param>
/// <param name="Tables">The tables that the client reads from the reply, parted by blanks. <c>*</c> marks one whose list it clears
/// first, <c>=0</c> one with a single number that must be there.</param>
/// <param name="Refusal">The code of an ordinary refusal.</param>
/// <param name="Open">Whether anybody may ask, also without having proved who he is. <see cref="Session.Uid"/> can be 0 then.</param>
sealed record ServerAction(Func<Session, Row, Reply> Run, string Tables = "", int Refusal = 0, bool Open = false)
{
    readonly string[] tables = Tables.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>The reply as the client reads it: result code, time and every table.</summary>
    public Fields Answer(Session s, Reply reply)
    {
        int code = reply.Code ?? Refusal;
        var answer = new Fields { ["rt_type"] = new[] { code }, ["RT"] = new[] { code }, ["serverTime"] = new[] { s.Now } };
        foreach (string name in tables)
        {
            string table = name.TrimEnd('*').Split('=')[0];
            if (reply.Tables.TryGetValue(table, out var given)) answer[table] = given;
            else if (name.EndsWith("=0", StringComparison.Ordinal)) answer[table] = new[] { 0 };
            else if (table == name) answer[table] = reply.Accepted ? s.Changed.Where(row => row.Table.Name == table) : Array.Empty<SavedRow>();
            else if (s.Uid != 0) answer[table] = s.Whole(table);
        }
        foreach (var (table, rows) in reply.Tables) answer[table] = rows;
        return answer;
    }
}
