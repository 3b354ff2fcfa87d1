/*
 * Checks the translation table, the texts that other tables name, the forbidden words, the help
 * addresses and the dates, and compares keywords in the source code with the tables. Faults calls
 * Words only after Readable has found nothing wrong. A fault stops nothing here: it joins the
 * shared list and the next rule runs, so one row can be named several times. Found and the
 * patterns at the end decide what counts as a placeholder, a letter or a keyword.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Model;

namespace Studio;

/// <summary>Texts: both languages, in their own letters, with the same placeholders.</summary>
public sealed partial class DataCheck
{
    /// <summary>Answered by the game itself, before any table is loaded.</summary>
    static readonly string[] BuiltIn =
    [
        "GUEST_LOGIN", "GOOGLE_LOGIN", "APPLE_LOGIN", "START_LOGIN", "START_GAME_CHECK", "START_CONFIRM", "START_UPDATE", "START_MOVE", "CONECT_ERROR",
    ];

    void Words()
    {
        foreach (string column in new[] { "kr", "jp" })
            Each("r_translation", column, "empty, or a number's name in braces is left", row => row.Text(column).Trim() != "" && !row.Text(column).Contains('{'));
        Each("r_translation", "kr", "holds Japanese letters", row => !Kana().IsMatch(row.Text("kr")));
        Each("r_translation", "jp", "holds Korean letters", row => !Hangul().IsMatch(row.Text("jp")));
        // The 70 limits the characters of the joined list, not the number of placeholders. Repeats
        // and order don't matter, since Found removes both.
        Each("r_translation", "jp", "other placeholders than in Korean, or too many", row => Places(row, "kr") == Places(row, "jp") && Places(row, "jp").Length < 70);
        Each("r_translation", "jp", "begins or ends with a blank, unlike the Korean", row => Blanks(row.Text("kr")) == Blanks(row.Text("jp")));

        var known = tables["r_translation"].Select(row => row.Text("keyword")).ToHashSet();
        // A column named tk or ending in _tk must hold a known keyword whatever its value looks
        // like; elsewhere only strings with Korean letters must. The tables left out here may hold
        // Korean that is no keyword.
        foreach (string table in tables.Names.Except(["r_translation", "r_ng_word_name", "r_ng_word_chat", "s_neighbour_name", "s_neighbour_guild"]))
            foreach (var row in tables[table])
                foreach (var (column, value) in row)
                    if ((column == "tk" || column.EndsWith("_tk", StringComparison.Ordinal) || (value is string text && Hangul().IsMatch(text))) && !known.Contains(row.Text(column)))
                        Fault(table, row, column, "a text without a translation");

        // Exactly the bare placeholder: "#value1" fails, while "#value" written twice passes,
        // because Found names it once.
        Each("r_mission", "mission_name", "needs #value for its target", row => Found(row.Text("mission_name")) == "#value");
        // Counts wants the rows in order from 0 without a gap, and Has then wants a row for each
        // value of the enum.
        Counts("s_guild_history", "event_type", 0);
        Has("s_guild_history", "event_type", [.. Enum.GetValues<GUILD_HISTORY_EVENT>().Cast<int>()]);
        Each("s_guild_history", "explanation", "not the placeholders that the game fills", row => Found(row.Text("explanation")) == (GUILD_HISTORY_EVENT)row.Int("event_type") switch
        {
            GUILD_HISTORY_EVENT.TREASURE_LEVEL_UP => "#value1 #value2",
            GUILD_HISTORY_EVENT.GUILD_MISSION => "#value1",
            GUILD_HISTORY_EVENT.EXPEDITION or GUILD_HISTORY_EVENT.EXPEDITION_SUPPORT => "#value2",
            _ => "",
        });
        // Keywords in BuiltIn count as present, though the table need not hold them.
        Asked("Game", AskedText(), "r_translation", known.Concat(BuiltIn));
        Asked("Server", AskedMail(), "s_mail", tables["s_mail"].Select(row => row.Text("kind")));

        // The label under the name field is also the game's own signal that a name may be used.
        var verdicts = tables["r_translation"].Where(row => row.Text("keyword").StartsWith("NICKNAME_", StringComparison.Ordinal)).ToList();
        foreach (string language in new[] { "kr", "jp" })
            foreach (var alike in verdicts.GroupBy(row => row.Text(language)).Where(group => group.Count() > 1))
                Fault("r_translation", alike.Last(), language, "two verdicts on a name read alike");

        foreach (string table in new[] { "r_ng_word_name", "r_ng_word_chat" })
        {
            Unique(table, "word");
            Each(table, "word", "an empty word forbids everything", row => row.Text("word").Trim() != "");
        }
        Each("r_help", "url_kr", "no web address", row => Uri.TryCreate(row.Text("url_kr"), UriKind.Absolute, out var page) && page.Scheme is "http" or "https");
        // The first row decides whether a column holds dates: if its value is no string, the
        // column is skipped. An empty table has no first row and gives no columns.
        foreach (string table in tables.Names)
            foreach (string column in tables[table].FirstOrDefault()?.Keys.Where(c => c.EndsWith("_time", StringComparison.Ordinal)) ?? [])
                if (tables[table][0][column] is string)
                    Each(table, column, "no date like 2024-01-05 09:03:07", row =>
                        DateTime.TryParseExact(row.Text(column), "yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture, DateTimeStyles.None, out _));
    }

    /// <summary>Code names only words that are there.</summary>
    void Asked(string folder, Regex words, string table, IEnumerable<string> there)
    {
        // The source is searched as plain text, so a call inside a comment counts too, and a word
        // missing in two files is reported for both.
        var known = there.ToHashSet();
        foreach (string file in Directory.GetFiles(Project.Source(folder), "*.cs", SearchOption.AllDirectories))
            foreach (Match word in words.Matches(File.ReadAllText(file)))
                if (!known.Contains(word.Groups[1].Value)) faults.Add($"{table}, {word.Groups[1].Value}: missing, but {Path.GetFileName(file)} asks for it");
    }

    static string Places(TableRow row, string language) => Found(row.Text(language));

    /// <summary>
    /// Gives the different placeholders in ordinal order as one string, so that two texts can be
    /// compared with ==: "#value2 of #value1, #value2" gives "#value1 #value2".
    /// </summary>
    static string Found(string text) => string.Join(' ', Place().Matches(text).Select(m => m.Value).Distinct().Order(StringComparer.Ordinal));

    static (bool, bool) Blanks(string text) => (text.StartsWith(' '), text.EndsWith(' '));

    /// <summary>
    /// Group 1 is the keyword. It must be a whole literal, followed by a comma or bracket; a
    /// keyword put together with + is not seen.
    /// </summary>
    [GeneratedRegex("""GetMessage\("(\w+)"[,)]""")]
    private static partial Regex AskedText();

    /// <summary>
    /// Takes the first literal after the bracket, on the same line, and only if a comma follows it.
    /// </summary>
    [GeneratedRegex("""Mailbox\.Send\([^"\n]*"(\w+)",""")]
    private static partial Regex AskedMail();

    [GeneratedRegex(@"#value\d*")]
    private static partial Regex Place();

    /// <summary>
    /// Kanji count as Japanese too. The middle dot U+30FB is left out of the range, so a Korean
    /// text may hold it.
    /// </summary>
    [GeneratedRegex("[\u3040-\u30fa\u30fc-\u30ff\u4e00-\u9fff]")]
    private static partial Regex Kana();

    [GeneratedRegex("[\uac00-\ud7a3]")]
    private static partial Regex Hangul();
}
