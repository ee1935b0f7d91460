using System.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;
using Lampwarren.Game.World.Floors;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Bench.Speed;

/// <summary>
/// "CaveSpeed [CELLS]" compares frames with and without walls and floors, in turn and without a graphics card. Walls and floors may cost 7 ms
/// a frame. Then the hero walks CELLS cells (usually 200). No frame of the walk may take over 25 ms, and entering the next cell may cost 2 ms.
/// </summary>
[Command("CaveSpeed")]
public static class CaveBenchmark
{
    private static readonly (string Name, float CellX, float CellY)[] Places =
    [
        ("camp", 1000, 1004), ("dirt", 1018, 1010), ("moss", 1000, 1110), ("hive", 1000, 1190), ("ice", 700, 1000), ("hell", 1000, 700),
    ];

    public static void Run(string[] args)
    {
        using var stage = new Offscreen();
        var field = CavePictures.OpenField(seed: 7);
        stage.DrawFrame();
        var ground = field.Object.GetInSelfOrChildren<FloorPlane>()!;
        var tiles = field.Object.GetInSelfOrChildren<FloorTiles>()!;
        var views = new List<WallView>();
        foreach (var (name, x, y) in Places)
        {
            field.Teleport(new Vector2(x, y));
            for (var i = 0; i < 10; i++) stage.DrawFrame();
            views.Clear();
            field.WallRoot!.GetAllInSelfOrChildren(views);
            // First measure how long the frames take, and then how long the processors work for them.
            var times = Offscreen.MeasureFramesAlternately(100, DrawNeither, DrawFloors, DrawBoth);
            var (neither, both) = (times[0], times[2]);
            var workForNeither = MeasureCpuMsPerFrame(DrawNeither);
            var workForFloors = MeasureCpuMsPerFrame(DrawFloors);
            var workForBoth = MeasureCpuMsPerFrame(DrawBoth);
            Console.WriteLine($"{name,-8} walls and floors {both.MedianMs - neither.MedianMs:0.0} ms (least {both.ShortestMs - neither.ShortestMs:0.0}), "
                + $"processor time: floors {workForFloors - workForNeither:0.0}, walls {workForBoth - workForFloors:0.0} ms; "
                + $"{views.Count} walls, {both.Bytes} bytes a frame");
        }
        PrintFrameTimesOfWalk(stage, field, args.Length > 0 ? int.Parse(args[0]) : 200);

        void DrawNeither() => Draw(walls: false, floors: false);

        void DrawFloors() => Draw(walls: false, floors: true);

        void DrawBoth() => Draw(walls: true, floors: true);

        void Draw(bool walls, bool floors)
        {
            foreach (var view in views) view.IsHidden = !walls;
            ground.IsEnabled = tiles.IsEnabled = floors;
            stage.DrawFrame();
        }
    }

    /// <summary>Returns the processor time of a frame in milliseconds, for all processors together. Other programs hardly change it.</summary>
    internal static double MeasureCpuMsPerFrame(Action playFrame)
    {
        playFrame();
        var before = Process.GetCurrentProcess().TotalProcessorTime;
        for (var i = 0; i < 100; i++) playFrame();
        return (Process.GetCurrentProcess().TotalProcessorTime - before).TotalMilliseconds / 100;
    }

    /// <summary>Lets the hero walk this many cells, and prints how long updates and whole frames take.</summary>
    internal static void PrintFrameTimesOfWalk(Offscreen stage, GameField field, int walkedCells)
    {
        // The hero walks 2.78 cells a second.
        const float CellsPerFrame = 2.78f / 60;
        var (updates, frames) = (new List<double>(), new List<double>());
        field.Hero!.Object.WorldPosition = new Vector2(900.5f, 1100.5f);
        for (var i = 0; i < 60; i++) stage.DrawFrame();
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < walkedCells / CellsPerFrame; i++)
        {
            // Walk straight through all walls and slowly down the map.
            field.Hero.Object.WorldPosition += new Vector2(CellsPerFrame, -CellsPerFrame / 3);
            // Monsters attack the hero all the time, and must not end the walk.
            field.HeroHealth!.SetMax(1_000_000, fill: true);
            var began = Stopwatch.GetTimestamp();
            FrameLoop.Step(1f / 60);
            updates.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
            stage.Renderer.Draw();
            stage.Context.ShowFrame();
            stage.Renderer.WaitUntilDrawn();
            FrameLoop.EndFrameAfterDrawing();
            frames.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
        }
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Console.WriteLine($"walking: updates {SummariseTimes(updates)}; frames {SummariseTimes(frames)}; {bytes / frames.Count} bytes a frame");
    }

    private static string SummariseTimes(List<double> times)
    {
        var late = times.Count(t => t > 25);
        times.Sort();
        return $"median {times[times.Count / 2]:0.00}, 99th {times[times.Count * 99 / 100]:0.00}, worst {times[^1]:0.00} ms, {late} over 25";
    }
}
