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
public static class FieldSpeed
{
    public static void Run(string[] args)
    {
        var rounds = args.Length > 0 ? int.Parse(args[0]) : 200;
        using var stage = new Offscreen();
        var field = CaveShots.OpenField(7, isDark: true);
        LightShots.EquipLantern(LanternBalance.Basic);
        stage.DrawFrame();
        var root = field.Object;
        var light = new[] { field.darkness!.Object, root.Find("HeroXray")!, root.Find("HeroXrayCam")!, root.Find("OreBreath")! };
        foreach (var (name, x, y) in LightShots.Places.Prepend(("camp", 1000, 1000)))
        {
            if (name != "camp") LightShots.CarveCave(field, x, y);
            field.Teleport(new Vector2(x, y));
            for (var i = 0; i < 60; i++) stage.DrawFrame();
            var times = Offscreen.Measure(rounds, () => Draw(true), () => Draw(false));
            var work = (CaveSpeed.MeasureProcessorTime(() => Draw(true)), CaveSpeed.MeasureProcessorTime(() => Draw(false)));
            var updates = Offscreen.Measure(rounds, () => FrameLoop.Step(1f / 60))[0];
            Console.WriteLine($"{name,-8} {times[0]}; darkness costs {times[0].Median - times[1].Median:0.0} "
                + $"(least {times[0].Least - times[1].Least:0.0}), "
                + $"processor time {work.Item1:0.0} with and {work.Item2:0.0} without; updates {updates.Median:0.00} ms; {stage.Renderer.DrawCalls} draw calls");
        }

        foreach (var one in light) one.IsActive = true;
        CaveSpeed.MeasureWalk(stage, field, 100);

        void Draw(bool dark)
        {
            foreach (var one in light) one.IsActive = dark;
            if (!dark) field.FieldCamera!.Camera.CoverHoles.IsEnabled = false;
            // Keep the hero alive, because monsters attack him all the time.
            field.HeroHealth!.SetMax(1_000_000, fill: true);
            stage.DrawFrame();
        }
    }
}
