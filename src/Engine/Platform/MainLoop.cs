using System.Diagnostics;
using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>Runs frames until the player closes the game. Pauses while the window is minimised or has lost the focus.</summary>
internal sealed unsafe class MainLoop(GlContext context, Renderer renderer, WindowEvents events, ExitHandler exitHandler)
{
    /// <summary>Time at which the last frame began, and time at which the next one should begin.</summary>
    private double lastFrameTime, nextFrameTime;

    private bool isInBackground;

    public FrameStats? Stats { get; set; }

    private static double FrameSeconds => 1.0 / GameProgram.FrameRate;

    public void Run()
    {
        lastFrameTime = nextFrameTime = Clock.RealSecondsSinceStart;
        // This prepares all shaders, so it must come after the game has registered its own.
        renderer.WarmUp();
        RunFrame();
        SDL_ShowWindow(context.Window);
        // On macOS a window that was opened from a terminal would be behind it, without receiving key presses.
        if (OperatingSystem.IsMacOS()) SDL_RaiseWindow(context.Window);
        WindowPlacement.KeepTitleBarVisible(context.Window);
        ShowLastFrameAgain();
        Stats?.MarkFirstFrame();
        // Do this after the first frame is visible, because it may take long: opening the sound takes a while, and searching for
        // gamepads takes a minute if a USB device doesn't respond.
        AudioDevice.Open();
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
        using var resize = new LiveResize(() =>
        {
            events.FitScreenToWindow();
            RunFrame();
        });
        while (true)
        {
            events.HandlePending();
            AudioDevice.Update();
            resize.RethrowFrameException();
            if (events.IsCloseRequested || exitHandler.IsEndRequested || DisplayConnection.IsWindowDestroyed) return;
            if (events.IsInBackground != isInBackground) SetInBackground(events.IsInBackground);
            if (isInBackground)
            {
                Input.EndFrame();
                if (!events.NeedsRedraw) continue;
                if (renderer.ReloadTexturesIfComputerSlept())
                {
                    // The graphics card has lost the render targets, and only a full frame draws them again. Reset the time, so that the game doesn't advance.
                    lastFrameTime = Clock.RealSecondsSinceStart;
                    RunFrame();
                }
                else ShowLastFrameAgain();
                continue;
            }
            RunFrame();
            // After a late frame, continue from the current time. Catching up would make the following frames uneven.
            nextFrameTime = Math.Max(nextFrameTime + FrameSeconds, Clock.RealSecondsSinceStart - FrameSeconds);
            WaitUntil(nextFrameTime);
        }
    }

    private static void WaitUntil(double moment)
    {
        var secondsLeft = moment - Clock.RealSecondsSinceStart;
        if (secondsLeft > 0) SDL_DelayPrecise((ulong)(secondsLeft * 1e9));
    }

    private void SetInBackground(bool isNowInBackground)
    {
        isInBackground = isNowInBackground;
        if (isNowInBackground)
        {
            Input.ReleaseKeysAndPointers();
            UiPointers.ReleaseAll();
            // Allow the screen to turn off while nobody plays.
            SDL_EnableScreenSaver();
        }
        else
        {
            // This call waits for an answer of the desktop, which may take a while. So do it before sound and time continue.
            SDL_DisableScreenSaver();
            AudioDevice.OnPlayerReturnedToWindow();
        }
        SceneTree.NotifyPause(isNowInBackground);
        // Measure frames from now on, so that the time in the background doesn't count as one long frame.
        lastFrameTime = nextFrameTime = Clock.RealSecondsSinceStart;
    }

    private void RunFrame()
    {
        renderer.ReloadTexturesIfComputerSlept();
        var now = Clock.RealSecondsSinceStart;
        var elapsed = now - lastFrameTime;
        lastFrameTime = now;
        var startTime = Stopwatch.GetTimestamp();
        var allocatedBytesAtStart = GC.GetAllocatedBytesForCurrentThread();
        FrameLoop.Step((float)elapsed);
        renderer.Draw();
        // This continues routines that wait for the drawn frame, for example to take a screenshot. Do it before the frame is shown,
        // because its pixels can't be read afterwards.
        FrameLoop.EndFrameAfterDrawing();
        if (Stats == null) ShowFrameOnTime();
        else ShowFrameAndMeasure(Stats, startTime, allocatedBytesAtStart);
        events.NeedsRedraw = false;
    }

    private void ShowFrameOnTime()
    {
        // Show frames at regular times: a third of a frame after their beginning, which is usually enough to finish them. The screen
        // refreshes regularly, so if a frame were shown as soon as it is finished, some would be visible twice and others never.
        renderer.Flush();
        WaitUntil(nextFrameTime + FrameSeconds / 3);
        context.ShowFrame();
    }

    private void ShowFrameAndMeasure(FrameStats stats, long startTime, long allocatedBytesAtStart)
    {
        var workMs = Stopwatch.GetElapsedTime(startTime).TotalMilliseconds;
        var allocatedBytes = GC.GetAllocatedBytesForCurrentThread() - allocatedBytesAtStart;
        context.ShowFrame();
        renderer.WaitUntilDrawn();
        stats.Add(workMs, Stopwatch.GetElapsedTime(startTime).TotalMilliseconds, allocatedBytes, renderer.DrawCallCount);
    }

    private void ShowLastFrameAgain()
    {
        events.NeedsRedraw = false;
        renderer.Draw();
        context.ShowFrame();
    }
}
