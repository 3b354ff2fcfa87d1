/*
 * Lays out labels in a test scene and compares their printed size with that of a second, free
 * label holding the text or line that is expected. So widths are compared with widths, and few
 * sizes of letters are written down. The helper makes a new label for each call, at font size 20,
 * on which the box widths and letter sizes in the checks rest.
 */
namespace Tests;

/// <summary>Labels: how texts are measured, broken and made to fit.</summary>
public sealed class TextTests : IDisposable
{
    readonly TestScene scene = new();

    public void Dispose() => scene.Dispose();

    Label Label(string text, Overflow overflow, float width = 0, float height = 0)
    {
        var label = scene.Add("label", 0, 0, width, height).Add<Label>();
        (label.FontSize, label.Overflow, label.Text) = (20, overflow, text);
        return label;
    }

    [Theory]
    [InlineData("7([d43031]-5[FFFFFF])", "7(-5)")]
    [InlineData("[ffd54f]모두[-] 함께", "모두 함께")]
    [InlineData("[2/6] [2024-3-5 7:4:9] [FFFFF] [GG0000]", null)]
    [InlineData("[-]끝[E8472B]", "끝")]
    public void Only_colour_codes_take_no_room(string text, string? same)
    {
        float width = Label(text, Overflow.Free).PrintedSize.X;
        // Without a second value the two replacements cancel each other out, so plain equals text.
        string plain = same ?? text.Replace("[", "[\u200b").Replace("\u200b", "");
        Assert.Equal(same == null, text == plain);
        Assert.Equal(Label(plain, Overflow.Free).PrintedSize.X, width, 0.01);
        // Two labels without any width would agree as well.
        Assert.True(width > 10);
    }

    [Fact]
    public void What_players_write_is_printed_as_it_stands()
    {
        Label written = Label("[ffd54f]모두[-]", Overflow.Free);
        // Read before Plain is set, for the same label is measured again. Then the 11 signs of the
        // two codes are printed beside two syllables.
        float width = written.PrintedSize.X;
        written.Plain = true;
        Assert.True(written.PrintedSize.X > 2 * width);
    }

    [Fact]
    public void Texts_break_where_their_language_allows_it()
    {
        float line = Label("가", Overflow.Free).PrintedSize.Y;
        // Counts lines by height: the printed height divided by that of one line, rounded. An
        // empty line counts too, so "하나\n\n둘" gives 3.
        int Lines(string text, float width) => (int)MathF.Round(Label(text, Overflow.Grow, width).PrintedSize.Y / line);
        Assert.Equal(2, Lines("가나다라 마바사", 110));
        Assert.Equal(1, Lines("가나다라 마바사", 150));
        Assert.Equal(2, Lines("あいうえおかきく", 85));
        Assert.Equal(2, Lines("あいうえ。", 85));
        Assert.Equal(3, Lines("하나\n\n둘", 500));
        Label grown = Label("가나다라 마바사", Overflow.Grow, 110);
        Assert.Equal(grown.PrintedSize.Y, grown.Node.Height);
        // A growing label sets its node's height to the printed one, and takes it back when the
        // text gets shorter.
        grown.Text = "가";
        Assert.Equal(line, grown.Node.Height);
    }

    [Theory]
    [InlineData("いろはにほへとちり。", "いろはにほへ", 165)]
    [InlineData("いろはにほカメラ", "いろはにほ", 125)]
    [InlineData("いろはにほへ30日", "いろはにほへ", 150)]
    [InlineData("いろはにほへ強さだ", "いろはにほへ", 145)]
    public void No_letter_is_parted_from_its_word_or_left_alone(string text, string first, float width)
    {
        Label label = Label(text, Overflow.Grow, width);
        // Aligned left, the first line is the widest here, so the printed width tells where it
        // ends. In 125 there is room for about six letters of 20, yet "カ" goes down with "メラ" and
        // five remain.
        label.Align = Align.Left;
        Assert.Equal(Label(first, Overflow.Free).PrintedSize.X, label.PrintedSize.X, 0.01f);
    }

    [Fact]
    public void No_word_changes_its_line_for_what_is_typed_after_it()
    {
        Label typed = Label("가나다라 마바사 아", Overflow.Grow, 150);
        (typed.Align, typed.Plain) = (Align.Left, true);
        // The single "아" stands alone in the second line; fetching "마바사" down to it would make
        // words jump during typing.
        Assert.Equal(Label("가나다라 마바사", Overflow.Free).PrintedSize.X, typed.PrintedSize.X, 0.01f);
    }

    [Fact]
    public void Lines_in_the_middle_are_about_equally_long()
    {
        Label text = Label("가나다 라마바 사아자 차카타", Overflow.Grow, 190);
        float whole = Label("가나다 라마바 사아자 차카타", Overflow.Free).PrintedSize.X;
        text.Align = Align.Left;
        Assert.True(text.PrintedSize.X > 0.6f * whole);
        text.Align = Align.Center;
        // Less than half is possible because the space at the break is not printed: two lines of
        // six syllables remain.
        Assert.True(text.PrintedSize.X < 0.5f * whole);
        // The end of a sentence goes before equal length: eight signs stand above four. In two of
        // the checks below the second line is the widest.
        Assert.Equal(Label("いろはにほへと。", Overflow.Free).PrintedSize.X, Label("いろはにほへと。ちりぬる", Overflow.Grow, 200).PrintedSize.X);
        Assert.Equal(Label("가나다라 마바사 아.", Overflow.Free).PrintedSize.X, Label("가나다라 마바사 아. 자차카 타파하", Overflow.Grow, 250).PrintedSize.X);
        Assert.Equal(Label("ちりぬるをわか", Overflow.Free).PrintedSize.X, Label("いろは。ちりぬるをわか", Overflow.Grow, 190).PrintedSize.X);
        Assert.Equal(Label("귀 막을 준비!", Overflow.Free).PrintedSize.X, Label("왔구나! 귀 막을 준비!", Overflow.Grow, 149).PrintedSize.X);
        Assert.Equal(Label("寸法を忘れない", Overflow.Free).PrintedSize.X, Label("寸法を忘れない衣装係", Overflow.Grow, 149).PrintedSize.X);
    }

    [Fact]
    public void A_text_shrinks_until_it_fits_and_no_further()
    {
        Label fits = Label("레벨 업", Overflow.Shrink, 100, 30), wide = Label("레벨 업 레벨 업 레벨 업", Overflow.Shrink, 100, 30);
        Assert.Equal(Label("레벨 업", Overflow.Free).PrintedSize, fits.PrintedSize);
        // The lower bound catches a text that has shrunk too far.
        Assert.InRange(wide.PrintedSize.X, 60, 100);
        Assert.InRange(wide.PrintedSize.Y, 10, 38);
    }

    [Fact]
    public void A_word_that_is_much_too_long_is_torn_rather_than_made_tiny()
    {
        const string word = "가나다라마바사아자차카타파하가나다라마바사아자차카타파하";
        Label torn = Label(word, Overflow.Shrink, 200, 120), inOneLine = Label(word, Overflow.Shrink, 400, 30), whole = Label("가나다라마바사아자차카", Overflow.Shrink, 200, 120);
        Assert.Equal(20, torn.LetterSize);
        Assert.InRange(inOneLine.PrintedSize.X, 300, 400);
        // Eleven syllables are slightly too wide at 20, so they shrink a little and stay in one
        // line; the 28 above keep their size and are torn.
        Assert.True(whole.LetterSize is < 20 and >= 16 && whole.PrintedSize.Y < 40);
    }

    [Fact]
    public void A_line_that_stays_readable_ends_in_dots()
    {
        float dots = Label("가나…", Overflow.Free).PrintedSize.X;
        Label name = Label("가나다라마바사아자차카타파하", Overflow.Dots, dots), fits = Label("가나", Overflow.Dots, dots);
        Assert.InRange(name.PrintedSize.X, dots / 2, dots + 0.1f);
        // 16 is four fifths of the font size: the name shrinks that far first, and then loses its
        // end.
        Assert.Equal(16, name.LetterSize, 0.01f);
        Assert.Equal(Label("가나", Overflow.Free).PrintedSize.X, fits.PrintedSize.X);
    }
}
