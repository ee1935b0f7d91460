using System.Runtime.InteropServices;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;

namespace Lampwarren.Bench.Speed;

/// <summary>
/// "ScreenSpeed NAME ..." opens screens for a player who has come far: what the slowest frame of opening costs, and what frames cost
/// while all that scrolls is scrolled. It counts the work of the game's own thread, so a busy machine tells the same; what a
/// graphics card does isn't in it. 33 ms and 16.6 ms are the bounds.
/// </summary>
public static class ScreenSpeed
{
    private const int Frames = 240;

    public static void Run(string[] args) => Popups.Play((game, renderer) =>
    {
        renderer.WarmUp();
        Popups.GetRich();
        game.RunSeconds(1);
        double Frame()
        {
            var began = Worked();
            game.RunFrames();
            renderer.Draw();
            return Worked() - began;
        }
        for (var i = 0; i < 60; i++) Frame();
        foreach (var name in args)
        {
            var type = typeof(PopupBase).Assembly.GetTypes().Single(t => t.Name == name);
            var open = typeof(PopupManager).GetMethod(nameof(PopupManager.OpenPopup))!.MakeGenericMethod(type);
            // The first time also compiles what wasn't compiled ahead.
            var slowest = new double[2];
            for (var time = 0; time < 2; time++)
            {
                PopupManager.Instance.CloseAll();
                for (var i = 0; i < 10; i++) Frame();
                open.Invoke(PopupManager.Instance, [null]);
                slowest[time] = Enumerable.Range(0, 10).Max(_ => Frame());
            }
            var views = new List<ScrollView>();
            Find(PopupManager.Instance.OpenPopups[^1].Object, views);
            var spent = new List<double>();
            for (var i = 0; i < Frames; i++)
            {
                foreach (var view in views) view.RelativePosition = 0.5f + 0.5f * MathF.Cos(i * 0.05f);
                spent.Add(Frame());
            }
            spent.Sort();
            Console.WriteLine($"{name}: opens in {slowest[0]:F1} ms, then in {slowest[1]:F1}; scrolling {spent[Frames / 2]:F1} ms, {spent[Frames * 95 / 100]:F1} at the 95th of 100");
        }
    });

    /// <summary>Milliseconds that this thread has worked.</summary>
    private static double Worked()
    {
        const int ThreadTime = 3;
        var time = new long[2]; // seconds and the nanoseconds after them
        if (ClockGetTime(ThreadTime, time) != 0) throw new InvalidOperationException("This system has no clock for threads.");
        return time[0] * 1e3 + time[1] / 1e6;
    }

    [DllImport("libc", EntryPoint = "clock_gettime")]
    private static extern int ClockGetTime(int clock, [Out] long[] time);

    private static void Find(SceneObject under, List<ScrollView> views)
    {
        if (under.Get<ScrollView>() is { } view) views.Add(view);
        foreach (var child in under.Children) Find(child, views);
    }
}
