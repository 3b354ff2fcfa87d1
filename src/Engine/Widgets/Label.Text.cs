using System.Runtime.CompilerServices;

namespace Engine;

public sealed partial class Label
{
    char[] characters = [];
    int length;
    string? asText = "";
    bool changesOften;

    /// <summary>
    /// May hold line breaks and colour codes "[RRGGBB]…[-]"; any other bracket prints as it is. Setting the same text again costs nothing.
    /// </summary>
    public string Text
    {
        get => asText ??= new string(characters, 0, length);
        set
        {
            if (changesOften) Restyle();
            changesOften = false;
            if (Take(value)) asText = value;
        }
    }

    /// <summary>Like <see cref="Text"/> for what changes in every step: nothing is allocated.</summary>
    public void SetText(ReadOnlySpan<char> text)
    {
        if (!changesOften) Restyle();
        changesOften = true;
        Take(text);
    }

    /// <summary>The same for a text with numbers in it, <c>label.SetText($"{minutes:D2}:{seconds:D2}")</c>.</summary>
    public void SetText([InterpolatedStringHandlerArgument("")] ref LabelWriter writer) => SetText(writer.Written);

    bool Take(ReadOnlySpan<char> text)
    {
        if (text.SequenceEqual(characters.AsSpan(0, length))) return false;
        if (text.Length > characters.Length) characters = new char[Math.Max(text.Length, changesOften ? 2 * characters.Length : 0)];
        text.CopyTo(characters);
        length = text.Length;
        asText = null;
        Restyle();
        return true;
    }
}

/// <summary>Writes the parts of an interpolated text for a label, numbers in the invariant way.</summary>
[InterpolatedStringHandler]
public ref struct LabelWriter
{
    readonly Typesetter typesetter;
    int length;

    public LabelWriter(int literals, int values, Label label)
    {
        _ = (literals, values, label);
        typesetter = Host.Current.Service<Typesetter>();
    }

    internal readonly ReadOnlySpan<char> Written => typesetter.Scratch.AsSpan(0, length);

    public void AppendLiteral(string text) => AppendFormatted(text.AsSpan());

    public void AppendFormatted(ReadOnlySpan<char> text)
    {
        while (!text.TryCopyTo(typesetter.Scratch.AsSpan(length))) typesetter.GrowScratch();
        length += text.Length;
    }

    public void AppendFormatted(string? text) => AppendFormatted(text.AsSpan());

    public void AppendFormatted<T>(T value, string? format = null) where T : ISpanFormattable
    {
        int written;
        while (!value.TryFormat(typesetter.Scratch.AsSpan(length), out written, format, System.Globalization.CultureInfo.InvariantCulture)) typesetter.GrowScratch();
        length += written;
    }
}
