/*
 * Draws each frame into an off-screen picture that lives on between frames, then copies it to the
 * window's framebuffer and swaps. Create sets up the GL context and Skia's context on it, or
 * returns null so that the caller can fall back to memory. For each frame Begin hands out the
 * canvas and Show presents it; Show relies on the surfaces that Begin has made.
 */
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;

namespace Engine;

/// <summary>A picture in the graphics card's memory, copied to the window as a whole.</summary>
sealed unsafe class GraphicsSurface : WindowSurface
{
    const int RendererName = 0x1F01, Rgba8 = 0x8058;
    readonly SDL_GLContextState* gl;
    readonly GRContext context;
    /// <summary>
    /// Src replaces what is in the framebuffer, alpha included, instead of blending with an older
    /// frame.
    /// </summary>
    readonly SKPaint copy = new() { BlendMode = SKBlendMode.Src };
    SKSurface? picture, front;
    GRBackendRenderTarget? target;
    SKSizeI size;

    GraphicsSurface(SDL_Window* window, SDL_GLContextState* gl, GRContext context) : base(window)
    {
        this.gl = gl;
        this.context = context;
    }

    /// <summary>False where the system shows at once that there is no graphics card; to ask its drivers takes a quarter of a second.</summary>
    public static bool IsWorthTrying => !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri");

    /// <summary>None when the machine has no graphics card that can do it; a driver that only computes is slower than memory.</summary>
    public static GraphicsSurface? Create(SDL_Window* window, Log log)
    {
        SDL_GLContextState* gl = SDL3.SDL_GL_CreateContext(window);
        if (gl == null) return null;
        string name = Name();
        GRContext? context = null;
        if (!IsComputed(name))
        {
            using GRGlInterface? functions = GRGlInterface.Create();
            if (functions != null) context = GRContext.CreateGl(functions);
        }
        if (context == null)
        {
            // The window stays the caller's to destroy; only the context made here goes.
            SDL3.SDL_GL_DestroyContext(gl);
            return null;
        }
        SDL3.SDL_GL_SetSwapInterval(1);
        log.Info($"Drawing with {name}.");
        return new GraphicsSurface(window, gl, context);
    }

    static string Name()
    {
        // Needs a current context, which SDL_GL_CreateContext has just made.
        var get = (delegate* unmanaged<int, nint>)SDL3.SDL_GL_GetProcAddress("glGetString");
        return get == null ? "" : Marshal.PtrToStringUTF8(get(RendererName)) ?? "";
    }

    /// <summary>
    /// A driver that gives no name is refused too. Otherwise part of the name is enough, in any
    /// case: "LLVMpipe (x)" matches "llvmpipe".
    /// </summary>
    static bool IsComputed(string renderer) =>
        renderer == "" || new[] { "llvmpipe", "softpipe", "swrast", "SwiftShader", "GDI Generic" }.Any(n => renderer.Contains(n, StringComparison.OrdinalIgnoreCase));

    public override SKCanvas? Begin(SKSizeI wanted, out bool isNew)
    {
        // When true, the new picture holds nothing of the old one, so the caller must paint
        // everything again.
        isNew = picture == null || size != wanted;
        if (!isNew) return picture!.Canvas;
        Release();
        size = wanted;
        // Framebuffer 0 is the window's own; GL counts its rows from the bottom, hence BottomLeft
        // below.
        target = new GRBackendRenderTarget(size.Width, size.Height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
        front = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        picture = SKSurface.Create(context, budgeted: false, new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        return front == null ? null : picture?.Canvas;
    }

    public override void Show(ReadOnlySpan<SKRectI> changed)
    {
        // The changed areas are ignored: after a swap the back buffer's content is undefined, so a
        // partial copy could leave stale pixels.
        picture!.Draw(front!.Canvas, 0, 0, copy);
        context.Flush();
        SDL3.SDL_GL_SwapWindow(Window);
    }

    void Release()
    {
        picture?.Dispose();
        front?.Dispose();
        target?.Dispose();
    }

    public override void Dispose()
    {
        // Skia's surfaces go before their context, and that before the GL context it calls into.
        Release();
        copy.Dispose();
        context.Dispose();
        SDL3.SDL_GL_DestroyContext(gl);
    }
}
