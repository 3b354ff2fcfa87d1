namespace Engine;

/// <summary>Korean and Latin texts break between words; Japanese ones anywhere, but not before or after certain marks.</summary>
public sealed partial class Typesetter
{
    const string NeverFirst = "、。，．・：；？！ー）」』】〉》〕’”…ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ々,.!?)]}%~";
    const string NeverLast = "（「『【〈《〔‘“([{";
    const string Pauses = "、。，．！？…」』）,.!?)";

    /// <summary>Without needing more lines, breaks a text so that they are about equally long, and rather at a pause than within a word.</summary>
    public void Even(float size, float width)
    {
        if (SplitWord || Unrest() is not (> 0 and var least)) return;
        int count = lines.Count;
        float best = width;
        for (float part = 0.96f; part > 0.4f; part -= 0.04f)
        {
            Break(size, width * part);
            if (lines.Count > count || SplitWord) break;
            float unrest = Unrest();
            if (unrest < least) (best, least) = (width * part, unrest);
        }
        Break(size, best);
    }

    /// <summary>One for each word that is torn apart, and how much the lines differ; 0 when no line had to be broken.</summary>
    float Unrest()
    {
        int torn = 0, broken = 0;
        float widest = 0, narrowest = float.MaxValue;
        for (int i = 0; i < lines.Count; i++)
        {
            (int start, _, float width) = lines[i];
            (widest, narrowest) = (Math.Max(widest, width), Math.Min(narrowest, width));
            if (i == 0 || letters[start - 1].Character == '\n') continue;
            broken++;
            if (letters[start - 1].Character != ' ' && !Has(Pauses, letters[start - 1].Character)) torn++;
        }
        return broken == 0 ? 0 : torn + (widest - narrowest) / widest;
    }

    static bool MayBreak(int before, int after)
    {
        if (after == ' ') return false;
        if (before == ' ') return true;
        return (IsFree(before) || IsFree(after)) && !Has(NeverFirst, after) && !Has(NeverLast, before);
    }

    /// <summary>Kana, Chinese characters and the marks that go with them.</summary>
    static bool IsFree(int character) => character is >= 0x3000 and < 0x3130 or >= 0x3400 and < 0xA000 or >= 0xFF00 and < 0xFFA0 or >= 0x20000;

    static bool Has(string marks, int character) => character <= char.MaxValue && marks.Contains((char)character);
}
