using System.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World.Light;

namespace Lampwarren.Bench.Speed;

/// <summary>
/// What a whole frame of the field costs without a graphics card, and what the darkness has to do with it: at most 16.6 ms in
/// the median and 25 ms in 99 of 100 frames. Frames with and without darkness are measured in turn.
/// </summary>
public static class FieldSpeed
{
    public static void Run(string[] args)
    {
        var rounds = args.Length > 0 ? int.Parse(args[0]) : 200;
        using var stage = new Offscreen();
        var field = CaveShots.OpenField(7, dark: true);
        LightShots.TakeLantern(LanternBalance.Basic);
        stage.Frame();
        var root = field.Object;
        var light = new[] { field.darkness!.Object, root.Find("HeroXray")!, root.Find("HeroXrayCam")!, root.Find("OreBreath")! };
        foreach (var (name, x, y) in LightShots.Places.Prepend(("camp", 1000, 1000)))
        {
            if (name != "camp") LightShots.Carve(field, x, y);
            field.Teleport(new Vector2(x, y));
            for (var i = 0; i < 60; i++) stage.Frame();
            var times = Offscreen.Measure(rounds, () => Draw(true), () => Draw(false));
            var work = (CaveSpeed.Work(() => Draw(true)), CaveSpeed.Work(() => Draw(false)));
            var updates = Offscreen.Measure(rounds, () => FrameLoop.Step(1f / 60))[0];
            Console.WriteLine($"{name,-8} {times[0]}; dark costs {times[0].Median - times[1].Median:0.0} "
                + $"(least {times[0].Least - times[1].Least:0.0}), "
                + $"processor time {work.Item1:0.0} with and {work.Item2:0.0} without; updates {updates.Median:0.00} ms; {stage.Renderer.DrawCalls} draw calls");
        }

        foreach (var one in light) one.IsActive = true;
        CaveSpeed.Walk(stage, field, 100);

        void Draw(bool dark)
        {
            foreach (var one in light) one.IsActive = dark;
            if (!dark) field.FieldCamera!.Camera.Openings.IsEnabled = false;
            // Monsters strike him all the while.
            field.HeroHealth!.SetMax(1_000_000, fill: true);
            stage.Frame();
        }
    }
}
