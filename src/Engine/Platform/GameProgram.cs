using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>The running program: a window, its events, 60 frames a second, and an end that saves.</summary>
public static unsafe class GameProgram
{
    internal const string LogName = "lampwarren.log";

    /// <summary>Frames a second. The screen's own rate has no say.</summary>
    public static int FrameRate { get; set; } = 60;

    /// <summary>Runs the game until it ends; <paramref name="start"/> opens its first scene.</summary>
    /// <returns>The exit code.</returns>
    public static int Run(ProgramOptions options, Action start)
    {
        if (!DataFolder.TryHold(options.DataFolder, out var problem))
        {
            Console.Error.WriteLine(problem);
            // Some systems draw only Latin letters in their boxes.
            Show(options, (options.NoFolder?.Invoke(DataFolder.Taken) + "\n\n" + problem).Trim());
            return 1;
        }
        Log.OpenFile(Path.Combine(DataFolder.Path, LogName));
        Log.Info($"{options.Title} {options.Version}, {Clock.LocalNow:yyyy-MM-dd}");
        using var end = new EndWatch();
        try
        {
            return RunWindow(options, start, end);
        }
        finally
        {
            // Nothing is written any more, and the next game may start: what follows can hang.
            DataFolder.LetGo();
            if (end.Crash != null) TellWhy(options, end);
            end.Leave();
            AudioDevice.Close();
            SDL_Quit();
        }
    }

    private static int RunWindow(ProgramOptions options, Action start, EndWatch end)
    {
        SpareMemory.Begin();
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        // Fields show what is being composed; the input method keeps only its list of candidates.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        SDL_SetAppMetadata(options.Title, null, "lampwarren");
        if (!SessionBus.OpenDisplay())
        {
            Log.Error("No window can be opened: there is no display, or a system library is missing (Debian: libx11-6 libxext6): "
                + SDL_GetError());
            return 1;
        }
        DisplayWatch.Begin();
        try
        {
            using var context = OpenWindow(options);
            if (context == null) return 1;
            using var renderer = new Renderer(GlContext.Find);
            Log.Info($"{options.Title} on {Device.Model}, drawn by {renderer.Device}");
            DisplayWatch.Follow(context.Window);
            SessionEnd.Watch(context.Window);
            var events = new WindowEvents(context.Window);
            events.FitScreen();
            Input.TextInput = events.Text;
            var loop = new MainLoop(context, renderer, events, end);
            if (options.Stats) loop.Stats = new FrameStats();
            var code = Play(start, loop, end);
            if (loop.Stats != null) Console.WriteLine(loop.Stats);
            return code;
        }
        finally
        {
            Input.TextInput = null;
        }
    }

    private static int Play(Action start, MainLoop loop, EndWatch end)
    {
        try
        {
            start();
            loop.Run();
        }
        catch (Exception e)
        {
            end.Crash ??= e;
        }
        // However the game ends, what the player has reached goes to the disk first.
        SceneTree.Quit();
        if (end.Crash == null) return 0;
        // A slow disk has the time for it that it has for a save.
        Background.Run(() => end.Report = CrashReport.Write(end.Crash));
        Background.Finish();
        return 2;
    }

    /// <summary>The window has vanished: the player learns why, in a terminal if there is one that he reads.</summary>
    private static void TellWhy(ProgramOptions options, EndWatch end)
    {
        Console.Error.WriteLine(end.Report);
        if (!OperatingSystem.IsWindows() && !Console.IsErrorRedirected) return;
        end.AllSaved();
        Show(options, end.Report);
    }

    /// <summary>It stays hidden until its first picture is there. Null, with a line for the player, where nothing can be drawn.</summary>
    private static GlContext? OpenWindow(ProgramOptions options)
    {
        var (width, height) = WindowPlace.FirstSize();
        try
        {
            var context = new GlContext(options.Title, width, height, SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
            SDL_SetWindowMinimumSize(context.Window, 270, 480);
            WindowIcon.Set(context.Window, options.Icons);
            return context;
        }
        catch (InvalidOperationException e)
        {
            var help = OperatingSystem.IsLinux() ? "Debian: libgl1 libegl1 libgl1-mesa-dri" : "a new driver of the graphics card may bring it";
            Fail(options, $"The game needs OpenGL 3.3 ({help}): {e.Message}");
            return null;
        }
        catch (TypeInitializationException e) when (e.InnerException is DllNotFoundException missing)
        {
            // The loader tells of each place it looked in; the first line with a version is the library the system lacks.
            var line = missing.Message.Split('\n').FirstOrDefault(static l => l.Contains(".so."), missing.Message);
            Fail(options, "The game needs a system library (Debian: libfontconfig1): " + line);
            return null;
        }
    }

    private static void Fail(ProgramOptions options, string problem)
    {
        Log.Error(problem);
        Show(options, problem);
    }

    /// <summary>Who starts the game by its icon sees no terminal.</summary>
    private static void Show(ProgramOptions options, string problem) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, options.Title, problem, null);
}
