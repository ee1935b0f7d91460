/*
 * Finds the cost of 40 bees by playing the same frames without and with them and subtracting the
 * processor times. Work averages many calls of Frame, which draws the bees between Begin and End
 * of the shared pool and then lets the stage play a frame. The allocated bytes are measured
 * separately, after both runs of Work have warmed everything up.
 */
using Lampwarren.Content.Bosses;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses.Bodies;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Bench.Speed;

/// <summary>What 40 bees around the hero cost: at most 2 ms a frame, and no memory. A folder as argument gets a picture.</summary>
public static class BeeSpeed
{
    private const int Many = 40;

    public static void Run(string[] args)
    {
        using var stage = new Offscreen();
        var field = CaveShots.OpenField(7);
        field.Spawner!.IsEnabled = false;
        for (var i = 0; i < 60; i++) stage.Frame();
        var pool = new RigPool(Bosses.OfRig("Character_Monster_Delving_04"), field.UnitRoot!, "Move");
        // Times of the processor, not of the clock: others may use the machine as well.
        var (alone, bees) = (Work(0), Work(Many));
        var steady = Offscreen.Measure(60, () => Frame(Many))[0];
        Console.WriteLine($"{Many} bees: {bees - alone:0.00} ms of one processor a frame ({bees:0.00} instead of {alone:0.00}), {steady.Bytes} bytes");
        if (args.Length == 0) return;
        stage.Renderer.Draw();
        PictureFile.WritePng(stage.Renderer.Screenshot(), Path.Combine(Directory.CreateDirectory(args[0]).FullName, "bees.png"));

        double Work(int count)
        {
            const int Frames = 300;
            // These frames aren't counted, because the first ones also pay for compiling methods.
            for (var i = 0; i < 30; i++) Frame(count);
            var began = Environment.CpuUsage.TotalTime;
            for (var i = 0; i < Frames; i++) Frame(count);
            return (Environment.CpuUsage.TotalTime - began).TotalMilliseconds / Frames;
        }

        void Frame(int count)
        {
            pool.Begin();
            for (var i = 0; i < count; i++)
            {
                // Distances grow from 1 to 4.12 for the last bee. While the angle grows, x changes
                // by -sin, so a bee flies right when sin is negative, and the last argument of
                // Draw follows that.
                var (sin, cos) = MathF.SinCos(i * 2.4f + Clock.Time.GetAngle(1));
                var at = field.Hero!.Object.WorldPosition + new Vector2(cos, sin * GameUnits.GroundYScale) * (1 + i * 0.08f);
                pool.Draw(at, 0.4f, 1.1f, sin < 0);
            }
            pool.End();
            stage.Frame();
        }
    }
}
