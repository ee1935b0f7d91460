/*
 * Opens the gallery's list in a game without a window and times update and drawing separately in
 * three situations. One text in the list changes by itself, so Measure runs all frames but keeps
 * only those in which that text did, or did not, change, as its caller asks. Run must wait until
 * the gallery is ready before it looks up the list and the text.
 */
using System.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.DevTools.Gallery;
using Lampwarren.Game.Start;

namespace Lampwarren.Bench.Speed;

/// <summary>Measures a long list in the developers' gallery of controls: at rest, scrolling, and when one of its texts changes height.</summary>
[Command("UiList")]
public static class ScrollingListBenchmark
{
    private const int MeasuredFrames = 1800;

    public static void Run(string[] args)
    {
        // The renderer gets its functions from the context, so the context comes first. The using
        // declarations dispose of them in reverse order.
        using var context = GlContext.CreateOffscreen(Screen.Width, Screen.Height);
        using var renderer = new Renderer(GlContext.FindFunction);
        using var game = new HeadlessGame();
        GameStart.PrepareForFirstScene();
        ScreenGallery.Open("List");
        for (; !ScreenGallery.IsReady; game.RunFrames()) Thread.Sleep(1);
        var list = SceneTree.SceneRoot.GetInSelfOrChildren<ScrollView>()!;
        game.RunFrames();
        // One text of the gallery grows and shrinks by itself all the time.
        var texts = new List<Label>();
        list.Content!.Object.Children[1].GetAllInSelfOrChildren(texts);
        var changingText = texts.Find(static t => t.IsWrapped)!;
        Measure("at rest", static _ => { }, isTextChanging: false);
        Measure("one text changes", static _ => { }, isTextChanging: true);
        // Moves 7 pixels a frame and jumps back to the top at the end: with a maximum of 1000,
        // frame 143 gives 1001 % 1000 = 1.
        Measure("scrolling", frame => list.ScrolledPx = frame * 7 % list.MaxScrolledPx, isTextChanging: false);

        // Measures only frames in which changingText gets a new text (isTextChanging is true), or only frames in which it keeps its text (false).
        void Measure(string what, Action<int> beforeFrame, bool isTextChanging)
        {
            const int WarmUpFrames = 120;
            var (steps, draws) = (new List<double>(), new List<double>());
            long bytes = 0;
            for (var i = -WarmUpFrames; i < MeasuredFrames; i++)
            {
                // Warm-up frames have negative numbers, so the shift lets the callback count from
                // 0.
                beforeFrame(i + WarmUpFrames);
                var text = changingText.Text;
                var before = GC.GetAllocatedBytesForCurrentThread();
                var clock = Stopwatch.GetTimestamp();
                game.RunFrames();
                var step = Stopwatch.GetElapsedTime(clock).TotalMilliseconds;
                renderer.Draw();
                // Runs on from the same start as step, so all - step is the drawing alone.
                var all = Stopwatch.GetElapsedTime(clock).TotalMilliseconds;
                var used = GC.GetAllocatedBytesForCurrentThread() - before;
                // Waits only after the clock and the byte counter were read, so the wait is in
                // neither result.
                renderer.WaitUntilDrawn();
                context.ShowFrame();
                var hasChanged = changingText.Text != text;
                // The text is compared after the frame has run, so a frame can only be sorted out
                // once it is measured. The lists therefore usually hold fewer than 1800 times.
                if (i < 0 || hasChanged != isTextChanging) continue;
                steps.Add(step);
                draws.Add(all - step);
                bytes += used;
            }
            Console.WriteLine($"{what}: update and layout {SummariseTimes(steps)}, drawing {SummariseTimes(draws)}, "
                + $"{bytes / steps.Count} bytes a frame, {renderer.DrawCallCount} draw calls");
        }
    }

    /// <summary>
    /// Needs at least one time, and sorts the caller's list in place. With 1800 times it reads
    /// index 900 for the median and 1782 for the 99th percentile.
    /// </summary>
    private static string SummariseTimes(List<double> times)
    {
        times.Sort();
        return $"{times[times.Count / 2]:0.00} ms (99th percentile {times[times.Count * 99 / 100]:0.00})";
    }
}
