/*
 * Goes through the text once, from front to back, with one method for each construct; ReadElement
 * calls itself for children. The methods share the position and the line number, and each leaves
 * the position just behind what it has read. The first mistake throws a LayoutException with file
 * and line. A reader serves for one Read, since nothing sets the position back.
 */
using System.Net;

namespace Engine;

/// <summary>
/// Reads that part of XML in which layouts are written: elements, attributes and comments. The system's reader takes longer to get ready
/// than all that a start needs takes to be read.
/// </summary>
sealed class MarkupReader(string text, string file)
{
    /// <summary>
    /// Only Skip counts lines, so whatever may contain a line break has to be passed with it.
    /// </summary>
    int at, line = 1;

    string Place => $"{file}({line})";

    /// <summary>
    /// The zero at the end is no blank, name character or quote, so loops over Now stop there by
    /// themselves.
    /// </summary>
    char Now => at < text.Length ? text[at] : '\0';

    /// <summary>The root element, with which the file ends.</summary>
    public Markup Read()
    {
        SkipBetween();
        Markup root = ReadElement();
        SkipBetween();
        return at == text.Length ? root : throw Error($"<{root.Kind}> is closed already");
    }

    Markup ReadElement()
    {
        Expect("<");
        // Taken before the attributes, which may run over several lines, so that errors name the
        // line where the tag begins.
        string place = Place;
        var element = new Markup(ReadName(), place);
        for (SkipBlanks(); !Take(">"); SkipBlanks())
        {
            if (Take("/>")) return element;
            element.Attributes.Add(ReadAttribute(element));
        }
        // SkipBetween stops at a "<" or at the end of the text. If the text ends before the
        // closing tag, ReadElement fails on its Expect, so the loop can't run on.
        for (SkipBetween(); !Take("</"); SkipBetween()) element.Children.Add(ReadElement());
        if (ReadName() is var closed && closed != element.Kind) throw Error($"</{closed}> stands where the <{element.Kind}> of {place} should be closed");
        SkipBlanks();
        Expect(">");
        return element;
    }

    MarkupAttribute ReadAttribute(Markup of)
    {
        (string place, string name) = (Place, ReadName());
        // Markup finds the first attribute of a name, so a second one would go unnoticed.
        if (of[name] != null) throw Error($"a second {name}=\"…\"");
        SkipBlanks();
        Expect("=");
        SkipBlanks();
        char quote = Now;
        if (quote is not ('"' or '\'')) throw Error($"the value of {name} should stand between quotes");
        Skip(1);
        // Stopping at "<" too catches a forgotten quote near its place, before the value swallows
        // the following elements.
        int end = text.IndexOfAny([quote, '<'], at);
        if (end < 0 || text[end] == '<') throw Error($"the value of {name} isn't closed");
        string value = text[at..end];
        Skip(value.Length + 1);
        // Breaks become blanks before decoding, so a break written as &#10; stays in the value.
        if (value.Contains('\n')) value = value.ReplaceLineEndings(" ");
        return new(name, value.Contains('&') ? WebUtility.HtmlDecode(value) : value, place);
    }

    /// <summary>
    /// Dots belong to names, as in "Title.say" or "set.field".
    /// </summary>
    string ReadName()
    {
        int start = at;
        while (char.IsLetterOrDigit(Now) || Now is '.' or '_' or '-' or ':') at++;
        return at > start ? text[start..at] : throw Unexpected("a name");
    }

    // Blanks, comments and what XML says about itself.
    void SkipBetween()
    {
        // Goes round again after each comment or declaration, as blanks and more of them may
        // follow.
        do SkipBlanks();
        while (SkipTo("<!--", "-->") || SkipTo("<?", "?>"));
        if (at < text.Length && Now != '<') throw Error($"text \"{text[at..].Split('<', '\n')[0].Trim()}\" outside of an attribute");
    }

    bool SkipTo(string begin, string end)
    {
        if (string.CompareOrdinal(text, at, begin, 0, begin.Length) != 0) return false;
        // Searches behind the opening sign, so that "<!-->" doesn't close itself.
        int last = text.IndexOf(end, at + begin.Length, StringComparison.Ordinal);
        Skip(last < 0 ? throw Error($"{begin} isn't closed") : last + end.Length - at);
        return true;
    }

    void SkipBlanks()
    {
        while (char.IsWhiteSpace(Now)) Skip(1);
    }

    /// <summary>
    /// The caller makes sure that so many characters are left.
    /// </summary>
    void Skip(int count)
    {
        for (; count > 0; count--)
            if (text[at++] == '\n') line++;
    }

    /// <summary>
    /// Takes the whole sign or leaves the position alone, so callers can try one sign after
    /// another.
    /// </summary>
    bool Take(string sign)
    {
        if (string.CompareOrdinal(text, at, sign, 0, sign.Length) != 0) return false;
        at += sign.Length;
        return true;
    }

    void Expect(string sign)
    {
        if (!Take(sign)) throw Unexpected(sign);
    }

    /// <summary>
    /// Quotes only the rest of the current line.
    /// </summary>
    LayoutException Unexpected(string wanted) => Error(at < text.Length ? $"{wanted} should stand before \"{text[at..].Split('\n')[0].Trim()}\"" : $"the file ends where {wanted} should stand");

    LayoutException Error(string message) => new(Place, message);
}
