using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// An X server that dies takes the process along, from inside the first call that meets the broken line. So what the
/// player has reached goes to the disk right there.
/// </summary>
internal static unsafe partial class DisplayWatch
{
    /// <summary>The window stands.</summary>
    public static void Begin()
    {
        if (SDL_GetCurrentVideoDriver() == "x11") XSetIOErrorHandler(&OnLost);
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged<nint, int> handler);

    /// <summary>The process ends when this returns.</summary>
    [UnmanagedCallersOnly]
    private static int OnLost(nint display)
    {
        Log.Error("The display is gone; the game saves and ends.");
        SceneTree.Quit();
        return 0;
    }
}
