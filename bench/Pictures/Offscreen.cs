using System.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// Plays and draws the game without a window, at the design size. The seed is fixed and the clock moves only with the frames, so
/// that a command writes the same pictures each time it runs.
/// </summary>
internal sealed class Offscreen : IDisposable
{
    public const int WidthPx = 750, HeightPx = 1334;

    private readonly HeadlessGame game;

    /// <param name="height">Height of the screen in design pixels.</param>
    /// <param name="shrink">Divides width and height of the pictures. Smaller pictures are drawn faster.</param>
    public Offscreen(int height = HeightPx, int shrink = 1)
    {
        game = new HeadlessGame();
        var (wide, high) = (WidthPx / shrink, height / shrink);
        Context = GlContext.CreateOffscreen(wide, high);
        Renderer = new Renderer(GlContext.FindFunction);
        Screen.FitToWindow(wide, high);
        Console.WriteLine($"{Renderer.DeviceName}, {wide} × {high}, {Environment.ProcessorCount} processors");
    }

    public GlContext Context { get; }

    public Renderer Renderer { get; }

    /// <summary>Plays one frame, draws it and waits until its last pixel is finished.</summary>
    public void DrawFrame()
    {
        game.Draw = DrawAndWaitUntilFinished;
        game.RunFrames();
    }

    /// <summary>Plays one frame without drawing it.</summary>
    public void PlayFrameWithoutDrawing(float seconds = 1f / 60)
    {
        game.Draw = null;
        game.RunFrames(1, seconds);
    }

    /// <summary>Measures several kinds of frames. It runs them alternately, so that other programs slow all of them down alike.</summary>
    /// <returns>One result for each kind, in the order of the arguments.</returns>
    public static Timing[] MeasureFramesAlternately(int framesOfEachKind, params Action[] playFrameOfKind)
    {
        var times = playFrameOfKind.Select(_ => new List<double>()).ToArray();
        var bytes = new long[playFrameOfKind.Length];
        // The rounds with negative numbers warm up and aren't counted.
        for (var round = -framesOfEachKind / 4; round < framesOfEachKind; round++)
        {
            for (var i = 0; i < playFrameOfKind.Length; i++)
            {
                var allocated = GC.GetAllocatedBytesForCurrentThread();
                var began = Stopwatch.GetTimestamp();
                playFrameOfKind[i]();
                var time = Stopwatch.GetElapsedTime(began).TotalMilliseconds;
                allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
                if (round < 0) continue;
                times[i].Add(time);
                bytes[i] += allocated;
            }
        }
        return times.Select((t, i) => new Timing(t.Order().ToArray(), bytes[i] / framesOfEachKind)).ToArray();
    }

    public void Dispose()
    {
        game.Dispose();
        Renderer.Dispose();
        Context.Dispose();
    }

    private void DrawAndWaitUntilFinished()
    {
        Renderer.Draw();
        Context.ShowFrame();
        Renderer.WaitUntilDrawn();
    }
}
