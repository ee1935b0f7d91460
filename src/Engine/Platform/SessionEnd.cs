using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// Saves the game when the player logs off or shuts Windows down. Windows then sends a message to the window, which SDL doesn't report,
/// and ends the process as soon as the message is handled. So OnMessage saves the game before it returns.
/// </summary>
internal static unsafe partial class SessionEnd
{
    private const string Library = "user32.dll";
    private const int WindowProcedureIndex = -4;
    private const uint EndSessionMessage = 0x16;

    private static nint previousWindowProcedure;

    public static void ListenForMessages(SDL_Window* window)
    {
        if (!OperatingSystem.IsWindows()) return;
        var handle = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);
        previousWindowProcedure = SetWindowLongPtrW(handle, WindowProcedureIndex, (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&OnMessage);
    }

    [LibraryImport(Library)]
    private static partial nint SetWindowLongPtrW(nint window, int index, nint value);

    [LibraryImport(Library)]
    private static partial nint CallWindowProcW(nint procedure, nint window, uint message, nint wParam, nint lParam);

    [UnmanagedCallersOnly]
    private static nint OnMessage(nint window, uint message, nint wParam, nint lParam)
    {
        // If wParam is 0, another program has prevented the shutdown.
        if (message == EndSessionMessage && wParam != 0)
        {
            Log.Info("The session ends; the game saves.");
            SceneTree.NotifyQuit();
        }
        return CallWindowProcW(previousWindowProcedure, window, message, wParam, lParam);
    }
}
