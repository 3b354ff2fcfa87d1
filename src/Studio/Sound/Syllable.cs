namespace Studio;

/// <summary>What is left of a written syllable when it is hummed: a soft consonant, a vowel, and the mark that follows it.</summary>
readonly record struct Syllable(char Onset, char Vowel, char After)
{
    const string Kana = "ぁあぃいぅうぇえぉおかがきぎくぐけげこごさざしじすずせぜそぞただちぢっつづてでとどなにぬねのはばぱひびぴふぶぷへべぺほぼぽまみむめもゃやゅゆょよらりるれろゎわゐゑをん";
    const string KanaVowels = "aaiiuueeooaaiiuueeooaaiiuueeooaaiiuuueeooaiueoaaaiiiuuueeeoooaiueoaauuooaiueoaaieou";
    const string KanaOnsets = "..........kkkkkkkkkkssssssssssttttttttttt" + "nnnnnhpphpphpphpphppmmmmm......rrrrr.....n";
    const string HangulVowels = "aeaeOeOeoaeeouOeiuxxi", HangulOnsets = "kkntturmpps..sstktphh";   // O = 어, x = 으

    /// <summary>Ends a phrase.</summary>
    public bool Closes => After != ' ';

    /// <summary>Hangul blocks and kana give their vowel and a soft consonant; other letters get a steady guess.</summary>
    public static List<Syllable> Read(string text)
    {
        var list = new List<Syllable>();
        foreach (char letter in text)
        {
            char c = letter is >= 'ァ' and <= 'ヶ' ? (char)(letter - 0x60) : letter;
            int kana = Kana.IndexOf(c);
            if (c is >= '가' and <= '힣') list.Add(new(HangulOnsets[(c - '가') / 588], HangulVowels[(c - '가') / 28 % 21], ' '));
            else if (kana >= 0) list.Add(new(KanaOnsets[kana], KanaVowels[kana], ' '));
            else if (c is >= '一' and <= '龥') list.Add(new("kmnt.sr"[c % 7], "aoiueO"[c / 7 % 6], ' '));
            else if ("aeiou".Contains(char.ToLowerInvariant(c))) list.Add(new('n', char.ToLowerInvariant(c), ' '));
            else if (list.Count > 0 && ",.!?…、。！？".Contains(c))
                list[^1] = list[^1] with { After = c switch { '！' => '!', '？' => '?', '、' => ',', '。' => '.', _ => c } };
        }
        return list;
    }

    /// <summary>Short lines are said in full, long ones skip syllables, never the end of a phrase.</summary>
    public static List<Syllable> Shorten(List<Syllable> all, double pace)
    {
        int wanted = all.Count <= 6 ? all.Count : Math.Min(10, 6 + (all.Count - 6) / 3);
        wanted = Math.Max(3, Math.Min(wanted, (int)(2 * pace)));   // slow talkers say less
        var kept = new List<Syllable>();
        double share = 0;
        foreach (Syllable s in all)
        {
            share += (double)wanted / all.Count;
            if (share < 0.999 && !(s.Closes && share > 0.3)) continue;
            kept.Add(s);
            share -= 1;
        }
        return kept;
    }
}
