using System.Buffers;

namespace Model;

/// <summary>What may be written for others to read: in the chat and on one's profile.</summary>
public static class ChatRule
{
    /// <summary>Most letters of a chat message.</summary>
    public const int Longest = 100;

    /// <summary>Most letters of what a player says of himself.</summary>
    public const int LongestIntro = 50;

    /// <summary>Most letters of a guild's notice, and of what it says of itself.</summary>
    public const int LongestNotice = 50;

    /// <summary>The number of the guild's channel. The public ones have 1 to 3.</summary>
    public const int Guild = 100;

    /// <summary>The account level from which a player can report others.</summary>
    public const int ReportLevel = 100;

    const string Blanks = " \u3000";

    /// <summary>Also those that a Japanese keyboard writes in their place.</summary>
    static readonly SearchValues<char> Signs = SearchValues.Create(Blanks + """'".+×÷=/\_<>♡☆!@#~%^&*()-:;,?""" + "、。・…！？〜～「」（）");

    public static bool Allows(string text, List<r_ng_word_chat> forbidden) =>
        text.AsSpan().ContainsAnyExcept(Blanks) && text.All(IsAllowed) && !HasForbiddenWord(text, forbidden);

    static bool IsAllowed(char letter) =>
        NameRule.IsWide(letter) || letter is >= 'ㄱ' and <= 'ㅣ' or >= '０' and <= '９' || char.IsAsciiLetterOrDigit(letter) || Signs.Contains(letter);

    /// <summary>A guild's notice may be written in any language, but not with these words.</summary>
    public static bool HasForbiddenWord(string text, List<r_ng_word_chat> forbidden) => forbidden.Exists(word => text.Contains(word.Word, StringComparison.Ordinal));

    /// <summary>By which costume others see a player: the one that he chose, if he has it.</summary>
    public static int Icon(List<r_costume> costumes, int char_icon, int gender, Func<int, bool> owns) =>
        costumes.Find(c => c.origin_id == char_icon && c.gender == gender) is { } chosen && owns(chosen.costume_id) ? chosen.costume_id : Ids.UsualFace;
}
