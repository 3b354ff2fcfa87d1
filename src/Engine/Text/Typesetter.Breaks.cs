namespace Engine;

/// <summary>Korean and Latin texts break between words; Japanese ones anywhere, but not before or after certain marks.</summary>
public sealed partial class Typesetter
{
    const string NeverFirst = "、。，．・：；？！ー）」』】〉》〕’”…ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ々,.!?)]}%~";
    const string NeverLast = "（「『【〈《〔‘“([{";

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
