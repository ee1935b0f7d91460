using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>A window with an OpenGL 3.3 core context. The context is current on the thread that creates it.</summary>
public sealed unsafe class GlContext : IDisposable
{
    private readonly SDL_GLContextState* context;

    /// <summary>Creates the window. SDL's video system must have been started before.</summary>
    /// <param name="flags">Additional window flags, for example hidden or resizable.</param>
    public GlContext(string title, int width, int height, SDL_WindowFlags flags = 0)
    {
        // macOS provides a core context only if it is forward-compatible.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 16);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
        Window = SDL_CreateWindow(title, width, height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (Window == null) throw new InvalidOperationException("no window: " + SDL_GetError());
        context = SDL_GL_CreateContext(Window);
        if (context == null)
        {
            var reason = SDL_GetError();
            SDL_DestroyWindow(Window);
            throw new InvalidOperationException("no OpenGL 3.3: " + reason);
        }
        // Don't wait for the screen: the main loop decides when frames are shown.
        SDL_GL_SetSwapInterval(0);
    }

    public SDL_Window* Window { get; }

    /// <summary>
    /// Creates a context for drawing without showing anything. On Linux this works without a display, elsewhere it uses a hidden window.
    /// It starts SDL's video system, so don't use it in a program that also opens a visible window.
    /// </summary>
    public static GlContext CreateOffscreen(int width, int height)
    {
        if (OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new InvalidOperationException("nothing can be drawn: " + SDL_GetError());
        return new GlContext("offscreen", width, height, SDL_WindowFlags.SDL_WINDOW_HIDDEN);
    }

    /// <summary>Makes the context current on the calling thread. The previous thread must have called <see cref="ReleaseFromThread"/>.</summary>
    public void MakeCurrent() => SDL_GL_MakeCurrent(Window, context);

    public void ReleaseFromThread() => SDL_GL_MakeCurrent(Window, null);

    /// <summary>Returns the address of an OpenGL function, for <see cref="Drawing.Renderer"/>.</summary>
    public static nint FindFunction(string function) => SDL_GL_GetProcAddress(function);

    public void ShowFrame() => SDL_GL_SwapWindow(Window);

    public void Dispose()
    {
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(Window);
    }
}
