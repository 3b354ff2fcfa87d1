/*
 * Pushes SDL events into the queue as an input method would, lets a real window handle them and
 * reads the value of the fields in its host. The window is made with SDL's dummy video driver, so
 * no display is needed. Text travels as a bare pointer, which must stay valid until the window has
 * taken its turn.
 */
using System.Runtime.InteropServices;
using SDL;

namespace Tests;

/// <summary>What a window hears from an input method, and which field gets it. This window is on no screen.</summary>
public sealed unsafe class TypingTests : IDisposable
{
    readonly TestLayouts layouts = new();
    readonly GameWindow window;

    public TypingTests()
    {
        // The driver is chosen when video starts, so the hint must come before that. It is reset
        // afterwards to leave nothing behind for others.
        SDL3.SDL_SetHintWithPriority(SDL3.SDL_HINT_VIDEO_DRIVER, "dummy", SDL_HintPriority.SDL_HINT_OVERRIDE);
        Assert.True(SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO), SDL3.SDL_GetError());
        SDL3.SDL_ResetHint(SDL3.SDL_HINT_VIDEO_DRIVER);
        SDL_Window* unseen = SDL3.SDL_CreateWindow("Typing", 54, 96, 0);
        window = new(layouts.Scene.Host, unseen, new MemorySurface(unseen));
    }

    public void Dispose()
    {
        // The window works on the host of the layouts, so it goes first.
        window.Dispose();
        layouts.Dispose();
    }

    void Turn()
    {
        // A turn may pass without moving the host on, so this repeats until the real clock has
        // changed.
        for (double now = layouts.Scene.Host.Clock.Real; layouts.Scene.Host.Clock.Real == now;) window.Turn();
    }

    void Hear(SDL_EventType what, string text)
    {
        // SDL copies the event but not the letters it points to, so they are freed after the turn.
        nint letters = Marshal.StringToCoTaskMemUTF8(text);
        var told = new SDL_Event { edit = new() { type = what, text = (byte*)letters } }; // finished text stands in the same place
        SDL3.SDL_PushEvent(&told);
        Turn();
        Marshal.FreeCoTaskMem(letters);
    }

    [Fact]
    public void A_word_begins_with_the_letter_that_comes_in_the_moment_in_which_its_field_is_chosen()
    {
        Node node = layouts.Make("""
            <Node size="400 200"> <Field name="One" size="400 80"><Label name="Label"/></Field> <Field name="Other" at="0 100" size="400 80"><Label name="Label"/></Field> </Node>
            """);
        Field one = node.Child<Field>("One"), other = node.Child<Field>("Other");
        one.Focus();
        Hear(SDL_EventType.SDL_EVENT_TEXT_EDITING, "ㅇ");
        Hear(SDL_EventType.SDL_EVENT_TEXT_INPUT, "안");
        Hear(SDL_EventType.SDL_EVENT_TEXT_EDITING, "녕");
        // "녕" is still being composed here. The first field keeps it, and the finished "녕" that
        // follows must neither double it nor land in the other field.
        other.Focus();
        Turn();
        Hear(SDL_EventType.SDL_EVENT_TEXT_INPUT, "녕"); // handed on late
        Assert.Equal(("안녕", ""), (one.Value, other.Value));
    }

    [Fact]
    public void A_key_that_repeats_without_end_counts_once()
    {
        var field = layouts.Make("<Field size='400 80'><Label name='Label'/></Field>").Get<Field>();
        field.Focus();
        nint letter = Marshal.StringToCoTaskMemUTF8("a");
        var told = new SDL_Event { text = new() { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, text = (byte*)letter } };
        // The loop ends early once text events are switched off. No turn is taken meanwhile, so
        // that must happen in answer to the pushing itself.
        for (int i = 0; i < 20_000 && SDL3.SDL_EventEnabled((uint)SDL_EventType.SDL_EVENT_TEXT_INPUT); i++) SDL3.SDL_PushEvent(&told);
        Turn();
        Marshal.FreeCoTaskMem(letter);
        // Text must be heard again after the flood, or "안" would be missing.
        Hear(SDL_EventType.SDL_EVENT_TEXT_INPUT, "안");
        Assert.Equal("a안", field.Value);
    }
}
