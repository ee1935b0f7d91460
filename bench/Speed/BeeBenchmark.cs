using Lampwarren.Content.Bosses;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses.Bodies;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Bench.Speed;

/// <summary>"BeeSpeed [DIR]" measures drawing 40 bees. They may take 2 ms a frame and must allocate nothing. Writes a picture to DIR.</summary>
[Command("BeeSpeed")]
public static class BeeBenchmark
{
    private const int BeeCount = 40;
    private const string BeeRig = "Character_Monster_Delving_04";

    public static void Run(string[] args)
    {
        using var stage = new Offscreen();
        var field = CavePictures.OpenField(seed: 7);
        field.Spawner!.IsEnabled = false;
        for (var i = 0; i < 60; i++) stage.DrawFrame();
        // The class Bosses also contains the figures of these bees, because they guard a boss.
        var pool = new RigPool(Bosses.FindByRig(BeeRig), field.UnitRoot!, animation: "Move");
        // Use processor time, because other programs on this machine don't change it.
        var (withoutBees, withBees) = (MeasureCpuMsPerFrame(0), MeasureCpuMsPerFrame(BeeCount));
        var bytesPerFrame = Offscreen.MeasureFramesAlternately(60, () => PlayFrame(BeeCount))[0].Bytes;
        Console.WriteLine($"{BeeCount} bees: {withBees - withoutBees:0.00} ms of processor time a frame ({withBees:0.00} instead of {withoutBees:0.00}), "
            + $"{bytesPerFrame} bytes");
        if (args.Length == 0) return;
        stage.Renderer.Draw();
        PictureFile.WritePng(stage.Renderer.TakeScreenshot(), Path.Combine(Directory.CreateDirectory(args[0]).FullName, "bees.png"));

        double MeasureCpuMsPerFrame(int count)
        {
            const int Frames = 300;
            for (var i = 0; i < 30; i++) PlayFrame(count);
            var began = Environment.CpuUsage.TotalTime;
            for (var i = 0; i < Frames; i++) PlayFrame(count);
            return (Environment.CpuUsage.TotalTime - began).TotalMilliseconds / Frames;
        }

        void PlayFrame(int count)
        {
            pool.Begin();
            // The bees fly around the hero in a spiral.
            for (var i = 0; i < count; i++)
            {
                // With 2.4 radians from one bee to the next, they are spread evenly.
                var (sin, cos) = MathF.SinCos(i * 2.4f + Clock.Time.GetAngle(radiansPerSecond: 1));
                var distance = 1 + i * 0.08f;
                var ground = field.Hero!.Object.WorldPosition + new Vector2(cos, sin * GameUnits.GroundYScale) * distance;
                pool.Draw(ground, lift: 0.4f, heightInUnits: 1.1f, faceRight: sin < 0);
            }
            pool.End();
            stage.DrawFrame();
        }
    }
}
