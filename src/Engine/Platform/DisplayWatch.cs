using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// The X client library ends the process when the server dies, and at the first request the server refuses, from inside
/// whatever call is under way. So what the player has reached goes to the disk right there, and a refusal is only logged.
/// A window that another program destroys is no event of SDL's: it is noticed here too.
/// </summary>
internal static unsafe partial class DisplayWatch
{
    private const string Library = "libX11.so.6";
    private const int DestroyNotify = 17;

    private static nuint window;

    /// <summary>Somebody else destroyed the game's window.</summary>
    public static bool WindowGone { get; private set; }

    /// <summary>SDL has its display.</summary>
    public static void Begin()
    {
        if (SDL_GetCurrentVideoDriver() != "x11") return;
        XSetIOErrorHandler(&OnLost);
        XSetErrorHandler(&OnRefused);
    }

    /// <summary>The window is open.</summary>
    public static void Follow(SDL_Window* opened)
    {
        if (SDL_GetCurrentVideoDriver() != "x11") return;
        window = (nuint)SDL_GetNumberProperty(SDL_GetWindowProperties(opened), SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
        SDL_SetX11EventHook(&OnEvent, 0);
    }

    [LibraryImport(Library)]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged<nint, int> handler);

    [LibraryImport(Library)]
    private static partial nint XSetErrorHandler(delegate* unmanaged<nint, Refusal*, int> handler);

    /// <summary>The process ends when this returns.</summary>
    [UnmanagedCallersOnly]
    private static int OnLost(nint display)
    {
        Log.Error("The display is gone; the game saves and ends.");
        SceneTree.Quit();
        return 0;
    }

    [UnmanagedCallersOnly]
    private static int OnRefused(nint display, Refusal* refusal)
    {
        Log.Warn($"The X server refuses request {refusal->Request}.{refusal->Detail} with error {refusal->Error}.");
        return 0;
    }

    /// <summary>True lets SDL see the event as well.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool OnEvent(nint data, nint e)
    {
        var told = (Destroyed*)e;
        if (told->Kind == DestroyNotify && told->Window == window) WindowGone = true;
        return InputMethod.Take(e);
    }

    /// <summary>The library's own record of a destroyed window.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly struct Destroyed
    {
        public readonly int Kind;
        public readonly nuint Serial;
        public readonly int Sent;
        public readonly nint Display;
        public readonly nuint Listener;
        public readonly nuint Window;
    }

    /// <summary>The library's own record of a refused request.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly struct Refusal
    {
        public readonly int Kind;
        public readonly nint Display;
        public readonly nuint Resource;
        public readonly nuint Serial;
        public readonly byte Error;
        public readonly byte Request;
        public readonly byte Detail;
    }
}
