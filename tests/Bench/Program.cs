using System.Diagnostics;
using System.Globalization;
using Engine;
using SDL;
using SkiaSharp;

namespace Bench;

/// <summary>
/// Prints the milliseconds from the start of the process to its first picture: "scene BUNDLE STYLES" with the engine and the busy scene,
/// "floor" with the same packages alone and one Korean text.
/// </summary>
static class Program
{
    static int Main(string[] args)
    {
        bool shown = args[0] == "floor" ? ShowText() : ShowScene(args[1], args[2]);
        double passed = (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds;
        Console.WriteLine(passed.ToString("F1", CultureInfo.InvariantCulture));
        return shown ? 0 : 1;
    }

    static bool ShowScene(string bundle, string styles)
    {
        // What needs no other gets ready at the same time, as in the game.
        var read = Task.Run(() => Styles.Read(styles));
        using var host = new Host(new HostOptions { Seed = 1 });
        using GameWindow? window = GameWindow.Open(host, "Bench");
        if (window == null) return false;
        var scene = new BusyScene(host, bundle, read.Result);
        while (window.Pictures == 0) window.Turn();
        return true;
    }

    static unsafe bool ShowText()
    {
        if (!SDL3.SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) return false;
        SDL3.SDL_SetHint(SDL3.SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        SDL_Window* window = SDL3.SDL_CreateWindow("Floor", 540, 960, 0);
        SDL_Surface* target = SDL3.SDL_GetWindowSurface(window);
        using SKSurface surface = SKSurface.Create(new SKImageInfo(target->w, target->h, SKColorType.Bgra8888), target->pixels, target->pitch);
        using var font = new SKFont(SKFontManager.Default.MatchFamily(Fonts.Korean, SKFontStyle.Bold) ?? SKTypeface.Default, 40);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        surface.Canvas.DrawText("안녕하세요", 100, 400, SKTextAlign.Left, font, paint);
        return SDL3.SDL_UpdateWindowSurface(window);
    }
}
