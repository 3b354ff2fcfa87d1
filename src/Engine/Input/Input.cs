using System.Numerics;

namespace Engine;

/// <summary>Fingers, keys and text. Positions are units of the screen from its middle, y up.</summary>
public sealed partial class Input
{
    readonly Queue<InputEvent> waiting = new();

    /// <summary>A finger or the mouse button is down.</summary>
    public bool IsDown { get; private set; }

    /// <summary>The touch began in this step.</summary>
    public bool JustBegan { get; private set; }

    public Vector2 Position { get; private set; }

    /// <summary>The back key (Escape) went down in this step.</summary>
    public bool BackPressed { get; private set; }

    /// <summary>Adds an event; the window and scripts both come this way.</summary>
    public void Add(InputEvent what) => waiting.Enqueue(what);

    internal void Dispatch(Stage stage)
    {
        LetGoOfGone();
        while (waiting.TryDequeue(out InputEvent what))
        {
            try { Handle(stage, what); }
            catch (Exception e) { Host.Current.Log.Error($"input on {held?.Path}", e); }
        }
    }

    void Handle(Stage stage, InputEvent what)
    {
        if (what.Kind is InputKind.Down or InputKind.Move or InputKind.Up or InputKind.Wheel) Position = what.Position;
        switch (what.Kind)
        {
            case InputKind.Down: (IsDown, JustBegan) = (true, true); Press(stage); break;
            case InputKind.Move: if (IsDown) Drag(what.Position); break;
            case InputKind.Up: IsDown = false; Release(stage); break;
            case InputKind.Wheel: Wheel(stage, what.Wheel); break;
            case InputKind.Back when Field is { IsEmpty: false }: Field = null; break; // who has written something ends only that
            case InputKind.Back: (Field, BackPressed) = (null, true); break;
            case InputKind.Text: Field?.Type(what.Text ?? ""); break;
            case InputKind.Compose when what.Text == "" && waiting.TryPeek(out InputEvent next) && next.Kind == InputKind.Text: break; // it is typed now, and was never gone
            case InputKind.Compose: Field?.Compose(what.Text ?? ""); break;
            case InputKind.Away:
                IsDown = false;
                LetGo();
                Field?.Keep();
                break;
            case InputKind.Key: Field?.Press(what.Key, what.Shift); break;
        }
    }

    internal void EndStep() => (JustBegan, BackPressed) = (false, false);
}

public enum InputKind
{
    Down, Move, Up, Wheel, Back,

    /// <summary>Finished text.</summary>
    Text,

    /// <summary>Text that the system's input method still works on; "" ends it.</summary>
    Compose,

    /// <summary>
    /// The player turns to another window. Nobody may tell when he lifts his finger there, so it is lifted now, without a click. The input
    /// method is taken away; what it still works on stays.
    /// </summary>
    Away,
    Key,
}

/// <summary>Keys that mean something in a text.</summary>
public enum InputKey { None, Enter, Backspace, Delete, Left, Right, Home, End, SelectAll, Copy, Cut, Paste }

/// <summary>One thing that the player did. A wheel turned away from the player counts above 0.</summary>
public readonly record struct InputEvent(InputKind Kind, Vector2 Position = default, string? Text = null, float Wheel = 0, InputKey Key = InputKey.None, bool Shift = false);
