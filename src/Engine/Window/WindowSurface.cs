using SDL;
using SkiaSharp;

namespace Engine;

/// <summary>Where a window's picture is painted, and how it gets onto the screen.</summary>
abstract unsafe class WindowSurface : IDisposable
{
    protected WindowSurface(SDL_Window* window) => Window = window;

    protected SDL_Window* Window { get; }

    /// <summary>The picture as it was left by the last frame, in the window's present size. <paramref name="isNew"/>: nothing is on it yet.</summary>
    public abstract SKCanvas? Begin(SKSizeI size, out bool isNew);

    /// <summary>Shows the picture, of which these parts have changed.</summary>
    public abstract void Show(ReadOnlySpan<SKRectI> changed);

    public abstract void Dispose();
}

/// <summary>The window's own memory, for machines without a graphics card.</summary>
sealed unsafe class MemorySurface(SDL_Window* window) : WindowSurface(window)
{
    SKSurface? surface;
    nint pixels;
    SKSizeI size;

    public override SKCanvas? Begin(SKSizeI wanted, out bool isNew)
    {
        SDL_Surface* target = SDL3.SDL_GetWindowSurface(Window);
        isNew = false;
        if (target == null) return null;
        var actual = new SKSizeI(target->w, target->h);
        if (surface != null && pixels == target->pixels && size == actual) return surface.Canvas;
        isNew = true;
        surface?.Dispose();
        (pixels, size) = (target->pixels, actual);
        SKColorType colours = target->format is SDL_PixelFormat.SDL_PIXELFORMAT_XBGR8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888 ? SKColorType.Rgba8888 : SKColorType.Bgra8888;
        surface = SKSurface.Create(new SKImageInfo(actual.Width, actual.Height, colours, SKAlphaType.Premul), pixels, target->pitch);
        return surface?.Canvas;
    }

    public override void Show(ReadOnlySpan<SKRectI> changed)
    {
        Span<SDL_Rect> areas = stackalloc SDL_Rect[changed.Length];
        for (int i = 0; i < changed.Length; i++)
            areas[i] = new SDL_Rect { x = changed[i].Left, y = changed[i].Top, w = changed[i].Width, h = changed[i].Height };
        fixed (SDL_Rect* first = areas) SDL3.SDL_UpdateWindowSurfaceRects(Window, first, areas.Length);
    }

    public override void Dispose() => surface?.Dispose();
}
