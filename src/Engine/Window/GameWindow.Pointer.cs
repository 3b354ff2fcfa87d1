using System.Numerics;
using SDL;

namespace Engine;

// The pointer shows what a click would do.
public sealed unsafe partial class GameWindow
{
    readonly SDL_Cursor* arrow = SDL3.SDL_CreateSystemCursor(SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT);
    readonly SDL_Cursor* hand = SDL3.SDL_CreateSystemCursor(SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER);
    readonly SDL_Cursor* beam = SDL3.SDL_CreateSystemCursor(SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT);
    SDL_Cursor* pointer;

    void PointAt(Vector2 place)
    {
        Node? under = Input.Hit(host.Stage, place);
        SDL_Cursor* fitting = under?.Clicked == null ? arrow : under.TryGet<Field>() != null ? beam : hand;
        // A system without such a pointer keeps its own.
        if (fitting == pointer || fitting == null) return;
        pointer = fitting;
        SDL3.SDL_SetCursor(fitting);
    }
}
