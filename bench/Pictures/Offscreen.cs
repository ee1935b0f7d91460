using System.Diagnostics;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Bench.Pictures;

/// <summary>Draws without a window at the design size and measures frames until they are finished.</summary>
internal sealed class Offscreen : IDisposable
{
    public const int Width = 750, Height = 1334;

    /// <param name="shrink">Draws so many times smaller, which is faster.</param>
    public Offscreen(int height = Height, int shrink = 1)
    {
        StaticReset.RunAll();
        var (wide, high) = (Width / shrink, height / shrink);
        Context = GlContext.CreateOffscreen(wide, high);
        Renderer = new Renderer(GlContext.FindFunction);
        Screen.Fit(wide, high);
        Console.WriteLine($"{Renderer.DeviceName}, {wide} × {high}, {Environment.ProcessorCount} processors");
    }

    public GlContext Context { get; }

    public Renderer Renderer { get; }

    /// <summary>A whole frame: updates, drawing, showing, waiting for the last pixel.</summary>
    public void Frame()
    {
        FrameLoop.Step(1f / 60);
        Renderer.Draw();
        Context.ShowFrame();
        Renderer.WaitUntilDrawn();
        FrameLoop.Finish();
    }

    /// <summary>Runs all in turn, so that other work on the machine hits them alike.</summary>
    public static Timing[] Measure(int rounds, params Action[] frames)
    {
        var times = frames.Select(_ => new List<double>()).ToArray();
        var bytes = new long[frames.Length];
        for (var round = -rounds / 4; round < rounds; round++)
        {
            for (var i = 0; i < frames.Length; i++)
            {
                var allocated = GC.GetAllocatedBytesForCurrentThread();
                var began = Stopwatch.GetTimestamp();
                frames[i]();
                var time = Stopwatch.GetElapsedTime(began).TotalMilliseconds;
                allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
                if (round < 0) continue;
                times[i].Add(time);
                bytes[i] += allocated;
            }
        }
        return times.Select((t, i) => new Timing(t.Order().ToArray(), bytes[i] / rounds)).ToArray();
    }

    public void Dispose()
    {
        Renderer.Dispose();
        Context.Dispose();
    }
}
