using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>Runs the game in a window, and saves it however it ends.</summary>
public static unsafe class GameProgram
{
    internal const string LogFileName = "lampwarren.log";
    internal const int CrashExitCode = 2;

    /// <summary>Frames per second. This doesn't depend on the refresh rate of the screen.</summary>
    public static int FrameRate { get; set; } = 60;

    /// <summary>Runs the game until it ends. <paramref name="start"/> must open the first scene.</summary>
    /// <returns>The exit code of the process.</returns>
    public static int Run(ProgramOptions options, Action start)
    {
        if (!DataFolder.TryLock(options.DataFolder, out var problem))
        {
            Console.Error.WriteLine(problem);
            // The translated text comes first, but the English one is needed, too: some systems can only draw Latin letters here.
            ShowMessageBox(options, (options.GetSaveFolderErrorByIsLocked?.Invoke(DataFolder.IsLockedByOtherProcess) + "\n\n" + problem).Trim());
            return 1;
        }
        Log.OpenFile(Path.Combine(DataFolder.Path, LogFileName));
        Log.Info($"{options.Title} {options.Version}, {Clock.LocalNow:yyyy-MM-dd}");
        // Notices when something outside of the main loop wants to end the game, such as Ctrl+C, and lets the game save first.
        using var exitHandler = new ExitHandler();
        try
        {
            return RunWindow(options, start, exitHandler);
        }
        finally
        {
            // Release the folder first, so that the game can be started again even if one of the next steps hangs.
            DataFolder.Unlock();
            if (exitHandler.Crash != null) ShowCrashMessage(options, exitHandler);
            // A sound server that hangs could block the next steps forever, so the process ends after a few seconds in any case.
            exitHandler.ForceExitSoon();
            AudioDevice.Close();
            SDL_Quit();
        }
    }

    private static int RunWindow(ProgramOptions options, Action start, ExitHandler exitHandler)
    {
        // Return freed memory to the system at once, for example that of large textures. Otherwise it would be kept for the game.
        SpareMemory.ReturnLargeBlocksWhenFreed();
        SetSdlHints();
        SDL_SetAppMetadata(options.Title, null, "lampwarren");
        // On Linux, this connects the game with the desktop. It avoids starting the desktop's message bus (D-Bus), which takes long.
        if (!SessionBus.TryOpenDisplayWithoutStartingDBus())
        {
            Log.Error("No window can be opened: there is no display, or a system library is missing (Debian: libx11-6 libxext6): " + SDL_GetError());
            return 1;
        }
        DisplayConnection.InstallErrorHandlers();
        try
        {
            using var context = OpenWindow(options);
            if (context == null) return 1;
            using var renderer = new Renderer(GlContext.FindFunction);
            Log.Info($"{options.Title} on {Device.OsDescription}, drawn by {renderer.DeviceName}");
            DisplayConnection.WatchWindow(context.Window);
            SessionEnd.ListenForMessages(context.Window);
            var events = new WindowEvents(context.Window);
            events.FitScreenToWindow();
            Input.TextInput = events.TextInput;
            var loop = new MainLoop(context, renderer, events, exitHandler);
            if (options.ShouldMeasureFrames) loop.Stats = new FrameStats();
            var code = RunUntilEnd(start, loop, exitHandler);
            if (loop.Stats != null) Console.WriteLine(loop.Stats);
            return code;
        }
        finally
        {
            Input.TextInput = null;
        }
    }

    /// <summary>Sets options of SDL, which must be known before it opens the display.</summary>
    private static void SetSdlHints()
    {
        // Otherwise SDL would also report touches and pens as mouse events, and mouse events as touches.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0"u8);
        // ExitHandler handles signals.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        // The text fields of the game show unfinished input themselves. The input method only shows its list of candidates.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
    }

    private static int RunUntilEnd(Action start, MainLoop loop, ExitHandler exitHandler)
    {
        try
        {
            start();
            loop.Run();
        }
        catch (Exception e)
        {
            exitHandler.Crash ??= e;
        }
        // Save first, however the game ends.
        SceneTree.NotifyQuit();
        if (exitHandler.Crash == null) return 0;
        // Write the report in a background task, because the disk may be slow. Without a running task, ExitHandler would think that the game hangs.
        BackgroundTasks.Run(() => exitHandler.CrashMessage = CrashReport.WriteAndGetMessage(exitHandler.Crash));
        BackgroundTasks.WaitForAll();
        return CrashExitCode;
    }

    /// <summary>Tells the player why the game has ended: in the terminal if the game was started from one, otherwise in a message box.</summary>
    private static void ShowCrashMessage(ProgramOptions options, ExitHandler exitHandler)
    {
        Console.Error.WriteLine(exitHandler.CrashMessage);
        if (!OperatingSystem.IsWindows() && !Console.IsErrorRedirected) return;
        exitHandler.OnCrashMessageOpening();
        ShowMessageBox(options, exitHandler.CrashMessage);
    }

    /// <summary>Opens a window that stays hidden until its first frame is drawn. If that fails, shows the reason to the player and returns null.</summary>
    private static GlContext? OpenWindow(ProgramOptions options)
    {
        var (width, height) = WindowPlacement.ChooseInitialSize();
        try
        {
            var context = new GlContext(options.Title, width, height, SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
            SDL_SetWindowMinimumSize(context.Window, 270, 480);
            WindowIcon.Set(context.Window, options.WindowIconPaths);
            return context;
        }
        catch (InvalidOperationException e)
        {
            var help = OperatingSystem.IsLinux() ? "Debian: libgl1 libegl1 libgl1-mesa-dri" : "a new driver of the graphics card may bring it";
            LogAndShowProblem(options, $"The game needs OpenGL 3.3 ({help}): {e.Message}");
            return null;
        }
        catch (TypeInitializationException e) when (e.InnerException is DllNotFoundException missing)
        {
            // The message lists every place where the library was searched. The first line with a file name like "libx.so.1" names the library.
            var line = missing.Message.Split('\n').FirstOrDefault(static l => l.Contains(".so."), missing.Message);
            LogAndShowProblem(options, "The game needs a system library (Debian: libfontconfig1): " + line);
            return null;
        }
    }

    private static void LogAndShowProblem(ProgramOptions options, string problem)
    {
        Log.Error(problem);
        ShowMessageBox(options, problem);
    }

    /// <summary>Shows a message box, because players who start the game by its icon see no terminal.</summary>
    private static void ShowMessageBox(ProgramOptions options, string problem) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, options.Title, problem, null);
}
