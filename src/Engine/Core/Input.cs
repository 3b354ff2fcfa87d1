using System.Numerics;

namespace Engine;

/// <summary>Fingers, keys and text. Positions are units of the screen from its middle, y up.</summary>
public sealed class Input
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
    }

    internal void EndStep() => (JustBegan, BackPressed) = (false, false);
}

public enum InputKind { Down, Move, Up, Wheel, Back, Text, Key }

/// <summary>One thing that the player did.</summary>
public readonly record struct InputEvent(InputKind Kind, Vector2 Position = default, string? Text = null, float Wheel = 0);
