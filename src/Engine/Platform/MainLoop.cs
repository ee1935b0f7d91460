using System.Diagnostics;
using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>Plays frame after frame until the player leaves; stands still while the window is away.</summary>
internal sealed unsafe class MainLoop(GlContext context, Renderer renderer, WindowEvents events, EndWatch end)
{
    /// <summary>When the last frame began, and when the next is due.</summary>
    private double last, due;

    private bool away;

    /// <summary>Measures when there is one.</summary>
    public FrameStats? Stats { get; set; }

    private static double FrameLength => 1.0 / GameProgram.FrameRate;

    public void Run()
    {
        last = due = Clock.RealTime;
        // Not earlier: the game's own shaders are known by now.
        renderer.WarmUp();
        Frame();
        SDL_ShowWindow(context.Window);
        // Started from a terminal, it would open behind that and without the keyboard.
        if (OperatingSystem.IsMacOS()) SDL_RaiseWindow(context.Window);
        WindowPlace.KeepTitleInSight(context.Window);
        Show();
        Stats?.FirstPicture();
        // Opening the sound takes a while, and looking for gamepads a minute where some USB device doesn't answer: the first picture
        // stands by then.
        AudioDevice.Open();
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
        using var resize = new LiveResize(() =>
        {
            events.FitScreen();
            Frame();
        });
        while (true)
        {
            events.Take();
            AudioDevice.Watch();
            resize.Rethrow();
            if (events.CloseAsked || end.Asked || DisplayWatch.WindowGone) return;
            if (events.Away != away) Leave(events.Away);
            if (away)
            {
                Input.EndFrame();
                if (!events.Exposed) continue;
                if (renderer.Woke())
                {
                    // Only a frame draws everything anew; this one takes no time.
                    last = Clock.RealTime;
                    Frame();
                }
                else Show();
                continue;
            }
            Frame();
            // A late frame moves the timetable: catching up would only make the next ones uneven.
            due = Math.Max(due + FrameLength, Clock.RealTime - FrameLength);
            WaitUntil(due);
        }
    }

    private static void WaitUntil(double moment)
    {
        var early = moment - Clock.RealTime;
        if (early > 0) SDL_DelayPrecise((ulong)(early * 1e9));
    }

    private void Leave(bool leaves)
    {
        away = leaves;
        if (leaves)
        {
            Input.LetGo();
            UiPointers.LetGo();
        }
        // The screen may sleep while nobody plays. Holding that off can wait for the desktop: sound and time go on afterwards.
        if (leaves) SDL_EnableScreenSaver();
        else
        {
            SDL_DisableScreenSaver();
            AudioDevice.PlayerCame();
        }
        SceneTree.Pause(leaves);
        last = due = Clock.RealTime;
    }

    private void Frame()
    {
        renderer.Woke();
        var now = Clock.RealTime;
        var elapsed = now - last;
        last = now;
        var began = Stopwatch.GetTimestamp();
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        FrameLoop.Step((float)elapsed);
        renderer.Draw();
        // Before the window shows it: afterwards nobody can read the picture any more.
        FrameLoop.Finish();
        if (Stats == null)
        {
            // Screens take pictures at fixed moments: shown whenever its drawing ends, one stands twice and the next is skipped.
            renderer.Send();
            WaitUntil(due + FrameLength / 3);
            context.Show();
        }
        else
        {
            var worked = Stopwatch.GetElapsedTime(began).TotalMilliseconds;
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
            context.Show();
            renderer.Finish();
            Stats.Add(worked, Stopwatch.GetElapsedTime(began).TotalMilliseconds, bytes, renderer.DrawCalls);
        }
        events.Exposed = false;
    }

    /// <summary>Draws the frame that stands once more.</summary>
    private void Show()
    {
        events.Exposed = false;
        renderer.Draw();
        context.Show();
    }
}
