using System.Diagnostics;
using System.Numerics;
using System.Text;
using SDL;

namespace Engine;

public sealed unsafe partial class GameWindow
{
    /// <summary>Seconds in which an input method may still hand on what it was working on when its field was left.</summary>
    const double Late = 0.3;

    /// <summary>What a touchpad tells for a way of the fingers that is meant as one notch of a wheel.</summary>
    const float Finger = 3;

    /// <summary>The parts in which Linux counts one notch of a wheel.</summary>
    const float Notch = 120;

    /// <summary>The bytes of finished text for which the window library has room on X11.</summary>
    const int Room = 63;

    /// <summary>More than anybody can press between two looks at the events.</summary>
    const int MostKeys = 10_000;

    readonly ClickEcho echo = new();
    ITextField? typing;
    SDL_Rect typedAt;
    long leftAt;

    /// <summary>What the input method works on.</summary>
    string composed = "";

    /// <summary>It worked on something when the field was left, and may hand that on yet.</summary>
    bool isDue;

    /// <summary>What has come from the keyboard since the last look.</summary>
    int keys;

    // Events end the wait, so that the game answers at its next step.
    void Wait(double seconds)
    {
        SDL_Event what;
        if (SDL3.SDL_WaitEventTimeout(&what, (int)Math.Ceiling(seconds * 1000)))
            do Handle(what); while (SDL3.SDL_PollEvent(&what));
    }

    // Nobody sees the game: its events can wait, and on some displays waiting for them costs more than the game itself.
    void Sleep(double seconds)
    {
        Thread.Sleep(TimeSpan.FromSeconds(seconds));
        SDL_Event what;
        while (SDL3.SDL_PollEvent(&what)) Handle(what);
    }

    void Handle(in SDL_Event what)
    {
        Input input = host.Input;
        switch (what.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED: host.Quit(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED: renderer.Forget(); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when what.button.Button == SDLButton.SDL_BUTTON_LEFT:
                bool down = what.Type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN;
                Vector2 clicked = Place(what.button.x, what.button.y);
                if (!echo.Repeats(down, clicked, what.button.timestamp)) input.Add(new(down ? InputKind.Down : InputKind.Up, clicked));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Vector2 place = Place(what.motion.x, what.motion.y);
                input.Add(new(InputKind.Move, place));
                PointAt(place);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: input.Add(new(InputKind.Wheel, Place(what.wheel.mouse_x, what.wheel.mouse_y), Wheel: Notches(what.wheel.y))); break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: Type(what.text.GetText() ?? ""); break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING: Compose(what.edit.GetText() ?? ""); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                input.Add(new(InputKind.Away));
                LeaveComposed();
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN: Press(what.key); break;
        }
    }

    Vector2 Place(float x, float y) => renderer.FromPixels(new Vector2(x, y) * SDL3.SDL_GetWindowPixelDensity(window));

    // On Linux a touchpad sends far more than a wheel does for the same wish: one swipe would move a list from end to end. However finely a
    // wheel turns, it counts in whole parts there.
    internal static float Notches(float steps)
    {
        float parts = steps * Notch;
        return OperatingSystem.IsLinux() && Math.Abs(parts - MathF.Round(parts)) > 0.001f ? steps / Finger : steps;
    }

    // What comes late has stayed in its field. Before anything that is typed since, there is a key or something composed.
    void Type(string text)
    {
        if (!isDue) host.Input.Add(new(InputKind.Text, Text: text));
        (composed, isDue) = ("", false);
    }

    void Compose(string text)
    {
        // Ctrl and Alt finish a Korean syllable, and on X11 it never comes. In other languages they may take a letter back.
        bool isSyllable = text == "" && composed is [>= 'ㄱ' and <= 'ㆎ' or >= '가' and <= '힣']
            && (SDL3.SDL_GetModState() & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_ALT)) != 0;
        // Nor does a Japanese sentence for which there is no room: it is gone at once, or the next letter stands in its place.
        bool isSentence = text.Length <= 1 && Encoding.UTF8.GetByteCount(composed) > Room && SDL3.SDL_GetCurrentVideoDriver() == "x11";
        if (isSyllable || isSentence) host.Input.Add(new(InputKind.Text, Text: composed));
        if (isSyllable) LeaveComposed();
        composed = text;
        isDue &= text == "";
        host.Input.Add(new(InputKind.Compose, Text: text));
    }

    void LeaveComposed() => (isDue, composed, leftAt) = (composed != "", "", Stopwatch.GetTimestamp());

    void Press(SDL_KeyboardEvent key)
    {
        isDue = false;
        if (key.key is SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK)
        {
            if (!key.repeat) host.Input.Add(new(InputKind.Back));
            return;
        }
        if (key.key == SDL_Keycode.SDLK_F3 && !key.repeat) overlay.Toggle();
        bool command = (key.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0;
        InputKey meaning = command ? Command(key.key) : Plain(key.key);
        if (meaning != InputKey.None) host.Input.Add(new(InputKind.Key, Key: meaning, Shift: (key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0));
    }

    static InputKey Plain(SDL_Keycode key) => key switch
    {
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => InputKey.Enter,
        SDL_Keycode.SDLK_BACKSPACE => InputKey.Backspace,
        SDL_Keycode.SDLK_DELETE => InputKey.Delete,
        SDL_Keycode.SDLK_LEFT => InputKey.Left,
        SDL_Keycode.SDLK_RIGHT => InputKey.Right,
        SDL_Keycode.SDLK_HOME => InputKey.Home,
        SDL_Keycode.SDLK_END => InputKey.End,
        _ => InputKey.None,
    };

    static InputKey Command(SDL_Keycode key) => key switch
    {
        SDL_Keycode.SDLK_A => InputKey.SelectAll,
        SDL_Keycode.SDLK_C => InputKey.Copy,
        SDL_Keycode.SDLK_X => InputKey.Cut,
        SDL_Keycode.SDLK_V => InputKey.Paste,
        _ => InputKey.None,
    };

    // On Wayland, a busy input method may hand a key on with a later time than that of its release. The window library then repeats it for
    // seven weeks in one go, until the memory is full. It is soon done when nobody listens.
    void CountKeys(SDL_EventType what)
    {
        if (what is not (SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_TEXT_INPUT) || ++keys != MostKeys + 1) return;
        HearKeys(false);
        SDL3.SDL_StopTextInput(window);
    }

    static void HearKeys(bool on)
    {
        SDL3.SDL_SetEventEnabled((uint)SDL_EventType.SDL_EVENT_KEY_DOWN, on);
        SDL3.SDL_SetEventEnabled((uint)SDL_EventType.SDL_EVENT_TEXT_INPUT, on);
    }

    // The system's input method runs while the player types, and shows its candidates at the field.
    void FollowField()
    {
        ITextField? field = host.Input.Field;
        if (composed != "" && field is not { IsComposing: true })
        {
            // What it works on was left, if only for a moment, or is typed where no field is.
            SDL3.SDL_StopTextInput(window);
            SDL3.SDL_StartTextInput(window); // the input method begins anew
            LeaveComposed();
            typedAt = default;
        }
        else if (field == null && typing != null) LeaveComposed();
        if (field != typing) (typing, typedAt) = (field, default);
        bool isLate = Stopwatch.GetElapsedTime(leftAt).TotalSeconds < Late;
        isDue &= isLate;
        if (field == null)
        {
            // Not at once: on X11, what is handed on after that costs the next field its first key.
            if (!isLate && SDL3.SDL_TextInputActive(window)) SDL3.SDL_StopTextInput(window);
            return;
        }
        if (!SDL3.SDL_TextInputActive(window)) SDL3.SDL_StartTextInput(window);
        SDL_Rect place = AreaOf(field.Node);
        if (place.x == typedAt.x && place.y == typedAt.y && place.w == typedAt.w && place.h == typedAt.h) return;
        typedAt = place;
        SDL3.SDL_SetTextInputArea(window, &place, 0);
    }

    SDL_Rect AreaOf(Node node)
    {
        float density = SDL3.SDL_GetWindowPixelDensity(window);
        Vector2 low = renderer.ToPixels(Vector2.Transform(node.Corner, node.World)) / density;
        Vector2 high = renderer.ToPixels(Vector2.Transform(node.Corner + node.Size, node.World)) / density;
        return new SDL_Rect { x = (int)low.X, y = (int)high.Y, w = (int)(high.X - low.X), h = (int)(low.Y - high.Y) };
    }

    sealed class SystemClipboard : IClipboard
    {
        public string Text { get => SDL3.SDL_GetClipboardText() ?? ""; set => SDL3.SDL_SetClipboardText(value); }
    }
}
