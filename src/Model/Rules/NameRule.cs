namespace Model;

/// <summary>What names of players and guilds may be.</summary>
public static class NameRule
{
    /// <summary>What is wrong with a name.</summary>
    public const int Fits = 0, Forbidden = -2, Blank = -3, TooLong = -4, TooShort = -6;

    /// <summary>Dia for another name, and for the hero's other gender.</summary>
    public const int ChangePrice = 300;

    public const int LeastLetters = 2, MostWeight = 16;

    /// <summary>A Hangul syllable, kana or kanji.</summary>
    public static bool IsWide(char letter) => letter is >= '가' and <= '힣' or >= 'ぁ' and <= 'ゖ' or >= 'ァ' and <= 'ヺ' or 'ー' or '々' or >= '一' and <= '鿿';

    /// <summary>Korean and Japanese letters are as wide as two others.</summary>
    public static int Weight(string name) => name.Sum(letter => IsWide(letter) || IsSingleHangul(letter) ? 2 : 1);

    /// <summary>Whether it holds only Korean, Japanese and Latin letters and digits.</summary>
    public static bool HasOnlyLetters(string name) => name.All(letter => IsWide(letter) || IsSingleHangul(letter) || char.IsAsciiLetterOrDigit(letter));

    /// <summary>The first thing that is wrong, or <see cref="Fits"/>.</summary>
    /// <param name="prompt">The text of the empty input, which is no name.</param>
    public static int Check(string name, string prompt, List<r_ng_word_name> forbidden) =>
        name == prompt || name.Any(char.IsWhiteSpace) ? Blank
        : Weight(name) > MostWeight ? TooLong
        : name.Length < LeastLetters ? TooShort
        : !HasOnlyLetters(name) || name.Any(IsSingleHangul) || HasForbiddenWord(name, forbidden) ? Forbidden
        : Fits;

    public static bool HasForbiddenWord(string name, List<r_ng_word_name> forbidden) =>
        name.Contains(' ') || forbidden.Exists(f => name.Contains(f.Word, StringComparison.Ordinal));

    static bool IsSingleHangul(char letter) => letter is >= '\u3131' and <= '\u318E';
}
