namespace Engine;

public sealed partial class Input
{
    /// <summary>The field that text goes to. While there is one, the system's input method is on.</summary>
    public ITextField? Field
    {
        get => field;
        set
        {
            if (field == value) return;
            ITextField? old = field;
            field = value;
            old?.Leave();
        }
    }

    /// <summary>The text that other programs share with this one; without a window, the game's own.</summary>
    public IClipboard Clipboard { get; set; } = new OwnClipboard();

    sealed class OwnClipboard : IClipboard
    {
        public string Text { get; set; } = "";
    }
}

/// <summary>Something that text can be typed into.</summary>
public interface ITextField
{
    /// <summary>A touch outside of this node ends the typing; the system's list of candidates appears beside it.</summary>
    Node Node { get; }

    bool IsEmpty { get; }

    void Type(string text);

    /// <summary>Shows the text that the input method still works on at the cursor, in place of the one before; "" ends it.</summary>
    void Compose(string text);

    /// <summary>Such text stands there now.</summary>
    bool IsComposing { get; }

    /// <summary>Takes that text over as typed: the last syllable of a Korean word is still the input method's while the player already turns to something else.</summary>
    void Keep();

    void Press(InputKey key, bool shift);

    /// <summary>The typing has ended.</summary>
    void Leave();
}

public interface IClipboard
{
    string Text { get; set; }
}
