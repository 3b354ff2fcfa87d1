namespace Engine;

/// <summary>Korean and Latin texts break between words; Japanese ones between hiragana and where their words seem to end, but not before or after certain marks.</summary>
public sealed partial class Typesetter
{
    const string NeverFirst = "、。，．・：；？！ー）」』】〉》〕’”…ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ々〜～％,.!?)]}%~";
    const string NeverLast = "（「『【〈《〔‘“([{";
    const string Pauses = "、。，．！？…」』）,.!?)";

    /// <summary>Without needing more lines, breaks a text so that they are about equally long, and rather at a pause than in mid-sentence.</summary>
    public void Even(float size, float width)
    {
        if (SplitWord || Unrest() is not (> 0 and var least)) return;
        int count = lines.Count;
        (float Width, bool AtPauses) best = (width, false);
        for (float part = 1; part > 0.4f; part -= 0.04f)
        {
            Try(width * part, atPauses: true);
            if (!Try(width * part, atPauses: false)) break;
        }
        Break(size, best.Width, best.AtPauses);

        bool Try(float width, bool atPauses)
        {
            Break(size, width, atPauses);
            if (lines.Count > count || SplitWord) return false;
            float unrest = Unrest();
            if (unrest < least) (best, least) = ((width, atPauses), unrest);
            return true;
        }
    }

    /// <summary>More than one for each word that is torn apart, half for any other break in mid-sentence, and how much the lines differ; 0 when no line had to be broken.</summary>
    float Unrest()
    {
        float torn = 0, widest = 0, narrowest = float.MaxValue;
        int broken = 0;
        for (int i = 0; i < lines.Count; i++)
        {
            (int start, _, float width) = lines[i];
            (widest, narrowest) = (Math.Max(widest, width), Math.Min(narrowest, width));
            if (i == 0 || letters[start - 1].Character == '\n') continue;
            broken++;
            if (!IsPause(start)) torn += IsHiragana(letters[start - 1].Character) && IsHiragana(letters[start].Character) ? 1.1f : 0.5f;
        }
        return broken == 0 ? 0 : torn + (widest - narrowest) / widest;
    }

    /// <summary>A sentence or a part of one has ended before this letter.</summary>
    bool IsPause(int letter) => Has(Pauses, letters[letters[letter - 1].Character == ' ' && letter > 1 ? letter - 2 : letter - 1].Character);

    /// <summary>Where a line ends: earlier than it could, if no more than two letters would be left for the paragraph's last one.</summary>
    int Share(int start, int end)
    {
        int left = 1;
        while (left < 3 && end + left < letters.Count && letters[end + left].Character != '\n') left++;
        for (int i = end + left - 4; left < 3 && i >= start + left; i--)
            if (MayBreak(letters[i - 1].Character, letters[i].Character)) return i;
        return end;
    }

    static bool MayBreak(int before, int after)
    {
        if (after == ' ') return false;
        if (before == ' ') return true;
        return (IsFree(before) || IsFree(after)) && !Has(NeverFirst, after) && !Has(NeverLast, before) && !IsWord(before, after);
    }

    /// <summary>Kana, Chinese characters and the marks that go with them.</summary>
    static bool IsFree(int character) => character is >= 0x3000 and < 0x3130 or >= 0x3400 and < 0xA000 or >= 0xFF00 and < 0xFFA0 or >= 0x20000;

    /// <summary>Two letters of a word, its ending or a number's unit, as far as their kinds tell: a new word mostly begins after hiragana.</summary>
    static bool IsWord(int before, int after) =>
        IsLetter(before) && IsLetter(after) && !IsHiragana(before) && (before < 0x3000 || IsHiragana(after) || IsKatakana(before) == IsKatakana(after));

    static bool IsLetter(int character) => character > char.MaxValue || char.IsLetterOrDigit((char)character);

    static bool IsHiragana(int character) => character is > 0x3040 and < 0x30A0;

    static bool IsKatakana(int character) => character is >= 0x30A0 and < 0x3100;

    static bool Has(string marks, int character) => character <= char.MaxValue && marks.Contains((char)character);
}
