using System.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World.Light;

namespace Lampwarren.Bench.Speed;

/// <summary>
/// "FieldSpeed [FRAMES]" measures whole frames of the field without a graphics card, and how much of them the darkness costs. The median
/// may be 16.6 ms, and 99 of 100 frames must take less than 25 ms. Frames with and without darkness alternate.
/// </summary>
[Command("FieldSpeed")]
public static class FieldFrameBenchmark
{
    public static void Run(string[] args)
    {
        var rounds = args.Length > 0 ? int.Parse(args[0]) : 200;
        using var stage = new Offscreen();
        var field = CavePictures.OpenField(seed: 7, isDark: true);
        LightPictures.EquipLantern(LanternBalance.Basic);
        stage.DrawFrame();
        var root = field.Object;
        // The darkness, and what is only visible in it: the hero's outline behind walls, the camera that draws this outline, and the glow of ores.
        var darknessParts = new[] { field.darkness!.Object, root.Find("HeroXray")!, root.Find("HeroXrayCam")!, root.Find("OreBreath")! };
        foreach (var (name, x, y) in LightPictures.OnePlacePerRegion.Prepend(("camp", 1000, 1000)))
        {
            if (name != "camp") LightPictures.CarveCave(field, x, y);
            field.Teleport(new Vector2(x, y));
            for (var i = 0; i < 60; i++) stage.DrawFrame();
            var times = Offscreen.MeasureFramesAlternately(rounds, DrawWithDarkness, DrawWithoutDarkness);
            var (with, without) = (times[0], times[1]);
            var processorTimeWith = CaveBenchmark.MeasureCpuMsPerFrame(DrawWithDarkness);
            var processorTimeWithout = CaveBenchmark.MeasureCpuMsPerFrame(DrawWithoutDarkness);
            var updates = Offscreen.MeasureFramesAlternately(rounds, () => FrameLoop.Step(1f / 60))[0];
            Console.WriteLine($"{name,-8} {with}; "
                + $"darkness costs {with.MedianMs - without.MedianMs:0.0} (least {with.ShortestMs - without.ShortestMs:0.0}), "
                + $"processor time {processorTimeWith:0.0} with and {processorTimeWithout:0.0} without; "
                + $"updates {updates.MedianMs:0.00} ms; {stage.Renderer.DrawCallCount} draw calls");
        }

        foreach (var part in darknessParts) part.IsActive = true;
        CaveBenchmark.PrintFrameTimesOfWalk(stage, field, walkedCells: 100);

        void DrawWithDarkness() => Draw(hasDarkness: true);

        void DrawWithoutDarkness() => Draw(hasDarkness: false);

        void Draw(bool hasDarkness)
        {
            foreach (var part in darknessParts) part.IsActive = hasDarkness;
            // The camera skips what the darkness hides. Without darkness it must draw everything. An active darkness enables these areas again.
            if (!hasDarkness) field.FieldCamera!.Camera.AreasVisibleInDarkness.IsEnabled = false;
            // Keep the hero alive, because monsters attack him all the time.
            field.HeroHealth!.SetMax(1_000_000, fill: true);
            stage.DrawFrame();
        }
    }
}
