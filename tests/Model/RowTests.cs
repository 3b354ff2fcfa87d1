/*
 * Checks how the typed readers of Row treat the forms in which a value can arrive. One shared
 * document holds each form under a short column name, and the tests only read it. What does not
 * fit must raise InvalidDataException, for whole numbers with the column named in its message.
 */
using System.Numerics;

namespace Tests;

public sealed class RowTests
{
    static readonly Row Row = Row.Parse("""
        {"n": 7, "t": "7", "b": " -7 ", "f": "7.0", "e": "", "x": null, "big": 123456789012345678901234567890, "long": 2147483648,
         "d": "2024-03-02 21:05:03", "m": "03/02/2024 21:05:03", "day": "2024-03-02", "two": 2, "one": 1, "list": [-1], "none": [],
         "s1": 4, "s2": 5}
        """);

    [Fact]
    public void Columns_are_read_in_every_form_that_is_allowed()
    {
        // Text is read as a number, blanks around it are ignored, and a list counts as its first
        // element.
        Assert.Equal([7, 7, -7, -1], new[] { "n", "t", "b", "list" }.Select(column => Row.Int(column)));
        Assert.Equal((7f, "7", true, false), (Row.Float("f"), Row.Text("n"), Row.Flag("one"), Row.Flag("two")));
        Assert.Equal(BigInteger.Parse("123456789012345678901234567890"), Row.Big("big"));
        Assert.Equal([Row.Date("d"), Row.Date("d"), Row.Date("d").Date], [Row.Date("m"), Rows.Time("2024-03-02 21:05:03"), Row.Date("day")]);
        // The # stands for 1 and 2 in turn, so s1 and s2 are read.
        Assert.Equal([4, 5], Row.Ints(2, "s#"));
    }

    /// <summary>
    /// "7.0" is refused even as a whole value, and 2147483648 is one more than an int can hold.
    /// </summary>
    [Theory]
    [InlineData("f")]
    [InlineData("e")]
    [InlineData("x")]
    [InlineData("long")]
    [InlineData("missing")]
    [InlineData("none")]
    public void What_is_no_whole_number_names_its_column(string column) =>
        Assert.Contains(column, Assert.Throws<InvalidDataException>(() => Row.Int(column)).Message);

    /// <summary>
    /// Turning a million digits into a BigInteger is slow, so such a text has to be refused before
    /// it is parsed.
    /// </summary>
    [Fact]
    public void Endless_digits_are_refused_at_once() =>
        Assert.Throws<InvalidDataException>(() => new Fields { ["a"] = new string('9', 1_000_000) }.Read().Big("a"));
}
