using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>A window with an OpenGL 3.3 core context, current on the thread that made it.</summary>
public sealed unsafe class GlContext : IDisposable
{
    private readonly SDL_GLContextState* context;

    /// <summary>SDL's video part must be started.</summary>
    /// <param name="flags">Added to what a drawn window needs: hidden, resizable.</param>
    public GlContext(string title, int width, int height, SDL_WindowFlags flags = 0)
    {
        // macOS gives a core context only when it is forward-compatible.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 16);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
        Window = SDL_CreateWindow(title, width, height,
            flags | SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (Window == null) throw new InvalidOperationException("no window: " + SDL_GetError());
        context = SDL_GL_CreateContext(Window);
        if (context == null)
        {
            var reason = SDL_GetError();
            SDL_DestroyWindow(Window);
            throw new InvalidOperationException("no OpenGL 3.3: " + reason);
        }
        // Frames keep a timetable of their own.
        SDL_GL_SetSwapInterval(0);
    }

    public SDL_Window* Window { get; }

    /// <summary>
    /// Draws without showing anything: on Linux without any display, elsewhere into a hidden window. Starts SDL's video
    /// part, which a program that also opens a real window must not do.
    /// </summary>
    public static GlContext Offscreen(int width, int height)
    {
        if (OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new InvalidOperationException("nothing can be drawn: " + SDL_GetError());
        return new GlContext("offscreen", width, height, SDL_WindowFlags.SDL_WINDOW_HIDDEN);
    }

    /// <summary>Hands the context to the calling thread, which the last one must have let go.</summary>
    public void Take() => SDL_GL_MakeCurrent(Window, context);

    public void LetGo() => SDL_GL_MakeCurrent(Window, null);

    /// <summary>For <see cref="Drawing.Renderer"/>.</summary>
    public static nint Find(string function) => SDL_GL_GetProcAddress(function);

    /// <summary>Shows the drawn frame.</summary>
    public void Show() => SDL_GL_SwapWindow(Window);

    public void Dispose()
    {
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(Window);
    }
}
