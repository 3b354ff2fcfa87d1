namespace Engine;

/// <summary>
/// A line of text that the player types. It is shown by the child "Label" (or the first label below), which holds the value, or the
/// placeholder while there is none; what code writes into the label in between stays there.
/// </summary>
public sealed partial class Field : Component
{
    string value = "";
    string? placeholder;
    Label? label;

    /// <summary>Most characters, as UTF-16 counts them; 0 for no limit.</summary>
    public int Limit { get; set; }

    /// <summary>Letters, figures and most signs that Japanese keyboards write as wide as kana become usual ones.</summary>
    public bool Narrows { get; set; }

    /// <summary>What is typed takes the place of what stood there; otherwise it goes on behind it.</summary>
    public bool BeginsAnew { get; set; }

    /// <summary>
    /// The typed text, also while the player types. What the input method still works on, as the last syllable of a Korean word, belongs to
    /// it, but not a syllable of which only the first consonant is there.
    /// </summary>
    public string Value
    {
        get => composed is [>= 'ㄱ' and <= 'ㆎ'] ? value : value.Insert(cursor, Fitting(composed, value.Length));
        set
        {
            Change(value ?? "", value?.Length ?? 0);
            Show();
        }
    }

    /// <summary>Stands there while nothing is typed; at first the text that the layout gives the label.</summary>
    public string Placeholder
    {
        get => placeholder ?? Label?.Text ?? "";
        set
        {
            placeholder = value;
            Show();
        }
    }

    /// <summary>Called on every change, by the player or by code.</summary>
    public event Action<string>? ValueChanged;

    /// <summary>Called when the player has finished: by Enter or by touching something else.</summary>
    public event Action<string>? Submitted;

    /// <summary>Called after that when it was by Enter.</summary>
    public event Action? Entered;

    // None while the layout still puts the field together.
    Label? Label => label ??= Find<Label>("Label") ?? Node.All<Label>().FirstOrDefault();

    bool IsTyping => Host.Input.Field == this;

    protected override void OnAttached() => Node.Clicked = _ => Focus();

    protected override void OnCreated() => Show();

    protected override void OnHidden() => Unfocus();

    /// <summary>Lets the player type without a touch.</summary>
    public void Focus()
    {
        if (IsTyping) return;
        (cursor, isWhole, composed) = (value.Length, BeginsAnew && value != "", "");
        Host.Input.Field = this;
        Show();
    }

    /// <summary>Ends the typing, which submits.</summary>
    public void Unfocus()
    {
        if (IsTyping) Host.Input.Field = null;
    }

    void Change(string to, int cursorTo, string composing = "")
    {
        string before = Value;
        (value, cursor, composed, isWhole) = (to, cursorTo, composing, false);
        if (Value != before) ValueChanged?.Invoke(Value);
    }

    void Show()
    {
        if (Label == null) return;
        bool isEmpty = value == "" && !IsTyping;
        if (!isEmpty) placeholder ??= Label.Text; // not before: a keyword's text comes later than the field
        Label.Plain = true;
        Label.Text = isEmpty ? Placeholder : value.Insert(cursor, composed);
        Label.Node.Alpha = isEmpty ? 0.55f : 1;
        // Of a long line, the end is where one writes.
        if (Label.Overflow == Overflow.Clip) Label.Align = IsTyping && Label.PrintedSize.X > Label.Node.Width ? Align.Right : Align.Left;
        ShowCaret(Label);
    }
}
