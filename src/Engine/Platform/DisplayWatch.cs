using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// The X client library ends the process when the server dies, and at the first request the server refuses, from inside
/// whatever call is under way. So what the player has reached goes to the disk right there, and a refusal is only logged.
/// </summary>
internal static unsafe partial class DisplayWatch
{
    private const string Library = "libX11.so.6";

    /// <summary>SDL has its display.</summary>
    public static void Begin()
    {
        if (SDL_GetCurrentVideoDriver() != "x11") return;
        XSetIOErrorHandler(&OnLost);
        XSetErrorHandler(&OnRefused);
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
