using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// Who logs off or shuts Windows down ends the game without any event of SDL's: the process dies as soon as its window has
/// answered. So what the player has reached goes to the disk right there.
/// </summary>
internal static unsafe partial class SessionEnd
{
    private const string Library = "user32.dll";
    private const int WindowProcedure = -4;
    private const uint EndSession = 0x16;

    private static nint usual;

    public static void Watch(SDL_Window* window)
    {
        if (!OperatingSystem.IsWindows()) return;
        var handle = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);
        usual = SetWindowLongPtrW(handle, WindowProcedure, (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&OnMessage);
    }

    [LibraryImport(Library)]
    private static partial nint SetWindowLongPtrW(nint window, int index, nint value);

    [LibraryImport(Library)]
    private static partial nint CallWindowProcW(nint procedure, nint window, uint message, nint first, nint second);

    [UnmanagedCallersOnly]
    private static nint OnMessage(nint window, uint message, nint first, nint second)
    {
        // Another program may still have refused the end; then the first value is 0.
        if (message == EndSession && first != 0)
        {
            Log.Info("The session ends; the game saves.");
            SceneTree.Quit();
        }
        return CallWindowProcW(usual, window, message, first, second);
    }
}
