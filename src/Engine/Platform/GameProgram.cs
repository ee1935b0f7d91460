using System.Diagnostics;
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
    private const double FrameSeconds = 1.0 / 60;

    /// <summary>Asks the main loop to end after this frame.</summary>
    public static bool EndAsked { get; set; }

    /// <summary>Runs the game until it ends; <paramref name="start"/> opens its first scene.</summary>
    /// <returns>The exit code.</returns>
    public static int Run(ProgramOptions options, Action start)
    {
        if (!DataFolder.TryHold(options.DataFolder, out var problem))
        {
            Console.Error.WriteLine(problem);
            return 1;
        }
        Log.OpenFile(Path.Combine(DataFolder.Path, "lampwarren.log"));
        AppDomain.CurrentDomain.UnhandledException += (_, e) => Log.Exception((Exception)e.ExceptionObject, "unhandled");
        using var signals = new QuitSignals();
        try
        {
            return RunWindow(options, start, signals);
        }
        catch (Exception e)
        {
            // What the player has reached goes to the disk before anything else.
            SceneTree.Quit();
            Log.Exception(e, "the game ended");
            return 2;
        }
        finally
        {
            DataFolder.LetGo();
            signals.Done();
        }
    }

    private static int RunWindow(ProgramOptions options, Action start, QuitSignals signals)
    {
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetAppMetadata(options.Title, null, "lampwarren");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
        {
            Log.Error("No window can be opened: " + SDL_GetError());
            return 1;
        }
        SDL_Init(SDL_InitFlags.SDL_INIT_GAMEPAD);
        try
        {
            var (width, height) = FirstSize();
            using var context = new GlContext(options.Title, width, height, SDL_WindowFlags.SDL_WINDOW_RESIZABLE);
            SDL_SetWindowMinimumSize(context.Window, 270, 480);
            using var renderer = new Renderer(GlContext.Find);
            renderer.WarmUp();
            var events = new WindowEvents(context.Window);
            events.FitScreen();
            Input.TextInput = events;
            AudioDevice.Open();
            start();
            Loop(options, context, renderer, events, signals);
            return 0;
        }
        finally
        {
            Input.TextInput = null;
            AudioDevice.Close();
            SDL_Quit();
        }
    }

    private static void Loop(ProgramOptions options, GlContext context, Renderer renderer, WindowEvents events, QuitSignals signals)
    {
        var stats = options.Stats ? new FrameStats() : null;
        var away = false;
        var last = Clock.RealTime;
        var due = last;
        while (true)
        {
            events.Take();
            if (events.CloseAsked || signals.Asked || EndAsked) break;
            if (events.Away != away)
            {
                away = events.Away;
                SceneTree.Pause(away);
                last = due = Clock.RealTime;
            }
            if (away)
            {
                Input.EndFrame();
                continue;
            }

            var now = Clock.RealTime;
            var elapsed = now - last;
            last = now;
            var began = Stopwatch.GetTimestamp();
            var bytes = GC.GetAllocatedBytesForCurrentThread();
            FrameLoop.Step((float)elapsed);
            renderer.Draw();
            if (stats != null)
            {
                var worked = Stopwatch.GetElapsedTime(began).TotalMilliseconds;
                bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
                context.Show();
                renderer.Finish();
                stats.Add(worked, Stopwatch.GetElapsedTime(began).TotalMilliseconds, bytes, renderer.DrawCalls);
            }
            else
            {
                context.Show();
            }
            FrameLoop.Finish();

            // A late frame moves the timetable: catching up would only make the next ones uneven.
            due = Math.Max(due + FrameSeconds, Clock.RealTime - FrameSeconds);
            var early = due - Clock.RealTime;
            if (early > 0) SDL_DelayPrecise((ulong)(early * 1e9));
        }
        SceneTree.Quit();
        if (stats != null) Console.WriteLine(stats);
    }

    // As large as the screen allows, in the shape of the design.
    private static (int Width, int Height) FirstSize()
    {
        SDL_Rect free;
        var height = (int)Screen.LeastDesignHeight;
        if (SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free)) height = Math.Min(height, free.h - 40);
        height = Math.Max(height, 480);
        return ((int)MathF.Round(height * Screen.DesignWidth / Screen.LeastDesignHeight), height);
    }
}
