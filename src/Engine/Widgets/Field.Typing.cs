using System.Numerics;
using SkiaSharp;

namespace Engine;

public sealed partial class Field : ITextField
{
    const float CaretWidth = 3, Blink = 1.06f;

    /// <summary>Parts of the letters' size. Taller than any letter, and away from the last one: else "가" with a caret reads as "개".</summary>
    const float CaretHeight = 1.5f, Apart = 0.14f;

    Node? caret;
    string composed = "";
    int cursor;
    bool isWhole;
    double changedAt;

    void ITextField.Type(string text)
    {
        string before = isWhole ? "" : value[..cursor], after = isWhole ? "" : value[cursor..];
        string typed = Fitting(Narrowed(text), before.Length + after.Length);
        if (typed == "" && composed == "") return;
        Change(before + typed + after, before.Length + typed.Length);
        Show();
    }

    void ITextField.Compose(string text)
    {
        if (text == "" && composed == "") return;
        Change(isWhole ? "" : value, isWhole ? 0 : cursor, Narrowed(text));
        Show();
    }

    bool ITextField.IsEmpty => value + composed == "";

    bool ITextField.IsComposing => composed != "";

    string Narrowed(string text) => new([.. text.Where(c => !char.IsControl(c)).Select(c => Narrows && IsWideLatin(c) ? (char)(c - '！' + '!') : c)]);

    // Some signs belong to Japanese sentences.
    static bool IsWideLatin(char c) => c is >= '！' and <= '～' and not ('！' or '？' or '（' or '）' or '～');

    /// <summary>What there is room for beside so many others.</summary>
    string Fitting(string typed, int others)
    {
        int room = Limit > 0 ? Math.Max(0, Limit - others) : typed.Length;
        if (room >= typed.Length) return typed;
        return typed[..(room > 0 && char.IsHighSurrogate(typed[room - 1]) ? room - 1 : room)];
    }

    void ITextField.Press(InputKey key, bool shift)
    {
        if (composed != "") return;
        switch (key)
        {
            case InputKey.Enter:
                Unfocus();
                Entered?.Invoke();
                return;
            case InputKey.SelectAll: isWhole = value != ""; break;
            case InputKey.Copy or InputKey.Cut:
                if (isWhole) Host.Input.Clipboard.Text = value;
                if (isWhole && key == InputKey.Cut) Change("", 0);
                break;
            case InputKey.Paste: ((ITextField)this).Type(Host.Input.Clipboard.Text); return;
            case InputKey.Backspace or InputKey.Delete when isWhole: Change("", 0); break;
            case InputKey.Backspace: Remove(Step(-1), cursor); break;
            case InputKey.Delete: Remove(cursor, Step(1)); break;
            default:
                isWhole = false;
                cursor = key switch { InputKey.Left => Step(-1), InputKey.Right => Step(1), InputKey.Home => 0, InputKey.End => value.Length, _ => cursor };
                break;
        }
        Show();
    }

    void ITextField.Keep()
    {
        if (composed != "") ((ITextField)this).Type(composed);
    }

    void ITextField.Leave()
    {
        ((ITextField)this).Keep();
        isWhole = false;
        Show();
        Submitted?.Invoke(value);
    }

    void Remove(int from, int to) => Change(value.Remove(from, to - from), from);

    // The next place for the cursor; the two halves of a character stay together.
    int Step(int way)
    {
        int to = Math.Clamp(cursor + way, 0, value.Length);
        return to > 0 && to < value.Length && char.IsSurrogatePair(value[to - 1], value[to]) ? to + way : to;
    }

    protected override void OnStep()
    {
        if (caret != null && IsTyping) caret.Alpha = isWhole ? 0.3f : (Host.Clock.Real - changedAt) % Blink < Blink / 2 ? 1 : 0;
    }

    // A thin line at the cursor, or a veil over the whole text while all of it is chosen.
    void ShowCaret(Label label)
    {
        if (caret == null && !IsTyping) return;
        caret ??= MakeCaret(label);
        caret.Active = IsTyping;
        if (!IsTyping) return;
        changedAt = Host.Clock.Real;
        Vector2 from = label.PlaceOf(isWhole ? 0 : cursor + composed.Length), to = label.PlaceOf(isWhole ? value.Length : cursor + composed.Length);
        caret.Size = new(Math.Max(CaretWidth, to.X - from.X), label.LetterSize * CaretHeight);
        bool isBehindAll = !isWhole && cursor == value.Length && value + composed != "";
        caret.Position = new((from.X + to.X) / 2 + (isBehindAll ? label.LetterSize * Apart : 0), from.Y);
    }

    static Node MakeCaret(Label label)
    {
        var node = new Node("Caret", label.Node);
        SKColor colour = label.Colour;
        node.Add<Plain>().Colour = colour;
        return node;
    }
}
