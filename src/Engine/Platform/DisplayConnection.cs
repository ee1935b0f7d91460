using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// Handles errors of the X11 display on Linux. By default the X library ends the process immediately when the server ends or
/// refuses a request. This class saves the game before the process ends, and only logs a refused request. It also notices when
/// another program destroys the game's window, which SDL doesn't report.
/// </summary>
internal static unsafe partial class DisplayConnection
{
    private const string Library = "libX11.so.6";
    private const int DestroyNotifyEvent = 17;

    private static nuint windowId;

    public static bool IsWindowDestroyed { get; private set; }

    /// <summary>Installs the error handlers. Call it after SDL has opened the display.</summary>
    public static void InstallErrorHandlers()
    {
        if (SDL_GetCurrentVideoDriver() != "x11") return;
        XSetIOErrorHandler(&OnConnectionLost);
        XSetErrorHandler(&OnRequestRefused);
    }

    /// <summary>Starts to watch whether another program destroys the window.</summary>
    public static void WatchWindow(SDL_Window* openedWindow)
    {
        if (SDL_GetCurrentVideoDriver() != "x11") return;
        windowId = (nuint)SDL_GetNumberProperty(SDL_GetWindowProperties(openedWindow), SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
        SDL_SetX11EventHook(&OnEvent, 0);
    }

    [LibraryImport(Library)]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged<nint, int> handler);

    [LibraryImport(Library)]
    private static partial nint XSetErrorHandler(delegate* unmanaged<nint, ErrorEvent*, int> handler);

    /// <summary>Called when the connection to the server is lost. The X library ends the process when this method returns.</summary>
    [UnmanagedCallersOnly]
    private static int OnConnectionLost(nint display)
    {
        Log.Error("The display is gone; the game saves and ends.");
        SceneTree.NotifyQuit();
        return 0;
    }

    [UnmanagedCallersOnly]
    private static int OnRequestRefused(nint display, ErrorEvent* refusal)
    {
        Log.Warn($"The X server refuses request {refusal->RefusedRequestCode}.{refusal->RefusedRequestMinorCode} with error {refusal->ErrorCode}.");
        return 0;
    }

    /// <summary>Called for each event. Returns true if SDL should handle the event, too.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool OnEvent(nint data, nint eventPointer)
    {
        var destroyed = (DestroyEvent*)eventPointer;
        if (destroyed->EventType == DestroyNotifyEvent && destroyed->DestroyedWindowId == windowId) IsWindowDestroyed = true;
        return InputMethod.HandleEvent(eventPointer);
    }

    /// <summary>Has the layout of XDestroyWindowEvent in the X library.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly struct DestroyEvent
    {
        public readonly int EventType;
        public readonly nuint LastRequestSerial;
        public readonly int IsFromOtherProgram;
        public readonly nint Display;
        public readonly nuint ReceivingWindowId;
        public readonly nuint DestroyedWindowId;
    }

    /// <summary>Has the layout of XErrorEvent in the X library.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly struct ErrorEvent
    {
        public readonly int EventType;
        public readonly nint Display;
        public readonly nuint ResourceId;
        public readonly nuint RefusedRequestSerial;
        public readonly byte ErrorCode;
        public readonly byte RefusedRequestCode;
        public readonly byte RefusedRequestMinorCode;
    }
}
