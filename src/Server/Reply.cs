namespace Server;

/// <summary>What an action answers. The rows that it saved go along by themselves (see <see cref="Actions"/>).</summary>
sealed class Reply
{
    readonly Dictionary<string, object?[]> tables = [];

    Reply(int? code, bool accepted) => (Code, Accepted) = (code, accepted);

    /// <summary>The result code; none stands for the action's ordinary refusal.</summary>
    public int? Code { get; }

    /// <summary>Whether the changes count. A refusal changes nothing.</summary>
    public bool Accepted { get; }

    public IReadOnlyDictionary<string, object?[]> Tables => tables;

    /// <summary>Stands for the whole reply when set.</summary>
    public byte[]? Document { get; private init; }

    public static Reply Ok(int code = 1) => new(code, true);

    public static Reply Refused(int? code = null) => new(code, false);

    public static Reply Whole(byte[] document) => new(1, true) { Document = document };

    /// <summary>Adds a table of these rows (or plain values), in place of what would go along by itself.</summary>
    public Reply With(string table, params object?[] rows)
    {
        tables[table] = rows;
        return this;
    }
}
