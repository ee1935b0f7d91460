using System.Diagnostics;
using System.Reflection;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hud;

namespace Lampwarren.Bench.Speed;

/// <summary>Measures the minimap while the hero runs through an explored cave. It may take 0.3 ms a frame on average.</summary>
[Command("HudSpeed")]
public static class MinimapBenchmark
{
    private const int MeasuredFrames = 3000, WarmUpFrames = 300;

    public static void Run(string[] args)
    {
        using var stage = new Offscreen();
        var field = CavePictures.OpenField(seed: 7);
        stage.DrawFrame();
        for (var y = 900; y < 1100; y++)
            for (var x = 900; x < 1100; x++) field.Sight!.MarkSeen(x, y);
        var map = SceneTree.SceneRoot.GetInSelfOrChildren<HudMinimap>()!;
        // Disable the map and call its update here instead, so that the time of nothing else is measured.
        var update = typeof(HudMinimap).GetMethod("OnLateUpdate", BindingFlags.Instance | BindingFlags.NonPublic)!.CreateDelegate<Action>(map);
        map.IsEnabled = false;
        var spent = new List<double>();
        for (var i = -WarmUpFrames; i < MeasuredFrames; i++)
        {
            // The hero runs to and fro.
            field.Hero!.Object.WorldPosition = new Vector2(1000 + 40 * MathF.Sin(i * 0.002f), 1000);
            FrameLoop.Step(1f / 60);
            var began = Stopwatch.GetTimestamp();
            update();
            if (i >= 0) spent.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
            FrameLoop.EndFrameAfterDrawing();
        }
        spent.Sort();
        Console.WriteLine($"minimap: {spent.Average():F4} ms a frame on average, {spent[MeasuredFrames * 99 / 100]:F3} 99th percentile");
    }
}
