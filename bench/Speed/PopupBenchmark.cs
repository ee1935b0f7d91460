using System.Runtime.InteropServices;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;

namespace Lampwarren.Bench.Speed;

/// <summary>
/// "ScreenSpeed NAME …" measures opening and scrolling these screens for a rich player. The slowest frame while opening may take 33 ms, a frame while
/// scrolling 16.6 ms. It measures the processor time of the main thread, so a busy machine doesn't matter. The work of a graphics card isn't included.
/// </summary>
[Command("ScreenSpeed")]
public static class PopupBenchmark
{
    private const int MeasuredFrames = 240;

    public static void Run(string[] args) => PopupPictures.PlayNewGame((game, renderer) =>
    {
        renderer.WarmUp();
        PopupPictures.GivePlayerRiches();
        game.RunSeconds(1);
        double MeasureFrame()
        {
            var began = GetThreadProcessorMilliseconds();
            game.RunFrames();
            renderer.Draw();
            return GetThreadProcessorMilliseconds() - began;
        }
        for (var i = 0; i < 60; i++) MeasureFrame();
        foreach (var name in args)
        {
            var type = typeof(PopupBase).Assembly.GetTypes().Single(t => t.Name == name);
            var open = typeof(PopupManager).GetMethod(nameof(PopupManager.OpenPopup))!.MakeGenericMethod(type);
            // Open the screen twice, because the first time also includes compiling.
            var slowestFrames = new double[2];
            for (var time = 0; time < 2; time++)
            {
                PopupManager.Instance.CloseAll();
                for (var i = 0; i < 10; i++) MeasureFrame();
                open.Invoke(PopupManager.Instance, [null]);
                slowestFrames[time] = Enumerable.Range(0, 10).Max(_ => MeasureFrame());
            }
            var views = new List<ScrollView>();
            FindScrollViews(PopupManager.Instance.OpenPopups[^1].Object, views);
            var spent = new List<double>();
            for (var i = 0; i < MeasuredFrames; i++)
            {
                // Scroll from the top to the end and back.
                foreach (var view in views) view.PositionShareFromBottom = 0.5f + 0.5f * MathF.Cos(i * 0.05f);
                spent.Add(MeasureFrame());
            }
            spent.Sort();
            Console.WriteLine($"{name}: slowest frame while opening {slowestFrames[0]:F1} ms, the second time {slowestFrames[1]:F1}; "
                + $"scrolling: median {spent[MeasuredFrames / 2]:F1} ms, 95th percentile {spent[MeasuredFrames * 95 / 100]:F1}");
        }
    });

    /// <summary>Returns the processor time of this thread in milliseconds.</summary>
    private static double GetThreadProcessorMilliseconds()
    {
        const int ClockOfThread = 3;
        var time = new long[2];
        if (ClockGetTime(ClockOfThread, time) != 0) throw new InvalidOperationException("This system has no clock for threads.");
        var (seconds, nanoseconds) = (time[0], time[1]);
        return seconds * 1e3 + nanoseconds / 1e6;
    }

    [DllImport("libc", EntryPoint = "clock_gettime")]
    private static extern int ClockGetTime(int clockId, [Out] long[] time);

    private static void FindScrollViews(SceneObject parent, List<ScrollView> views)
    {
        if (parent.Get<ScrollView>() is { } view) views.Add(view);
        foreach (var child in parent.Children) FindScrollViews(child, views);
    }
}
