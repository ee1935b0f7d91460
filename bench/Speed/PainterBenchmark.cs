using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Pets;
using Lampwarren.Game.Art.Shrines;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Bench.Speed;

/// <summary>
/// "PaintBench [FRAMES]" measures painting as many shapes as the busiest boss has: 10,000 triangles in 400 layers, first alone and then with
/// 320 sprites. A frame may take 3 ms without the work of the graphics device. Neither painting nor finding sprites may allocate memory.
/// </summary>
[Command("PaintBench")]
public static class PainterBenchmark
{
    private const int SnowflakeLayerCount = 400, SpriteCount = 320;
    private static readonly Color Snow = BossPaint.C("#eaf6ff"), Shade = BossPaint.C("#00000030");

    public static void Run(string[] args)
    {
        using var screen = new Offscreen();
        var paint = BossPaint.Create("Paint", SceneTree.SceneRoot);
        // The painter uses design pixels, and the scene uses cells.
        const float HalfHeight = Offscreen.HeightPx / 2 / GameUnits.HtmlCellPx;
        var middle = new Vector2(Offscreen.WidthPx, Offscreen.HeightPx) / 2 / GameUnits.HtmlCellPx;
        new SceneObject("Camera", SceneTree.SceneRoot) { Position = middle }.Add<Camera>(static c => c.ViewHalfHeight = HalfHeight);
        var rounds = args.Length > 0 ? int.Parse(args[0]) : 400;
        var time = 0f;

        void Paint(bool withSprites)
        {
            time += 1f / 60;
            paint.BeginFrame();
            for (var i = 0; i < SnowflakeLayerCount; i++) PaintSnowflake(paint, i, time);
            if (withSprites)
            {
                for (var i = 0; i < SpriteCount; i++)
                    paint.Over.Sprite(FxSprites.SoftGlow, i * 37 % 750, i * 91 % 1334, 40, Snow, time, anchorX: 0.5f, anchorY: 0.5f);
            }
            paint.EndFrame();
        }
        // RenderToTarget only sorts and records what this camera will draw. So its time doesn't include the graphics device.
        var recorder = new SceneObject("Recorder", SceneTree.SceneRoot) { Position = middle }.Add<Camera>(static c =>
            (c.ViewHalfHeight, c.Target, c.IsEnabled) = (HalfHeight, new RenderTarget(Offscreen.WidthPx, Offscreen.HeightPx), false));
        // The result contains one time for each action, in this order. Drawing is part of it because the game does it, too, but its time isn't printed.
        var times = Offscreen.MeasureFramesAlternately(rounds,
            () => Paint(withSprites: false), recorder.RenderToTarget, screen.DrawFrame,
            () => Paint(withSprites: true), recorder.RenderToTarget, screen.DrawFrame,
            LookUpCachedSprites);
        var (painting, recording) = (times[0], times[1]);
        var (paintingWithSprites, recordingWithSprites) = (times[3], times[4]);
        var finding = times[6];
        Console.WriteLine($"painting 400 layers           {painting}");
        Console.WriteLine($"sorting and recording them    {recording}");
        Console.WriteLine($"painting also 320 sprites     {paintingWithSprites}");
        Console.WriteLine($"sorting and recording them    {recordingWithSprites}");
        Console.WriteLine($"finding 500 sprites           {finding}");
        Console.WriteLine($"without the graphics device: median {painting.MedianMs + recording.MedianMs:0.00} ms, "
            + $"with sprites {paintingWithSprites.MedianMs + recordingWithSprites.MedianMs:0.00} ms (at most 3)");
    }

    /// <summary>
    /// Looks up 500 sprites, as the game does in each frame: 100 with each of five methods. They were painted in the first rounds, which
    /// aren't measured, so this measures only the search.
    /// </summary>
    private static void LookUpCachedSprites()
    {
        // Height and times change, so that mounds of all heights and several frames of the pet are looked up.
        for (var i = 0; i < 100; i++)
        {
            PixelSprites.Mound(height: i / 80f, Color.White, Color.Black);
            MatIcons.Get("dirt", MatIcons.Square.Ui);
            ShrineArt.ShrineState("awake");
            PixelPets.FrameFor("horn", secondsSinceAttack: i * 0.01f, isWalking: true, timeWalked: new Instant(i), time: new Instant(i), seed: 0);
            _ = FxSprites.Circle;
        }
    }

    /// <summary>Paints a snowflake from several kinds of shapes, as in the paintings of bosses. Together they have 25 triangles.</summary>
    private static void PaintSnowflake(BossPaint paint, int flakeIndex, float time)
    {
        float x = flakeIndex * 53 % 750, y = (flakeIndex * 97 + 200 * time) % 1334;
        // This layer is sorted among the figures by the point (x, y) on the ground. y grows upwards, so the flake floats above its shadow.
        var layer = paint.Actor(x, y);
        layer.Tri(x - 10, y, x + 10, y, x, y - 4, Shade);
        layer.Oval(x, y + 20, 8, 8, Snow);
        layer.Quad(new(x - 9, y + 18), new(x + 9, y + 18), new(x + 9, y + 22), new(x - 9, y + 22), Snow);
        layer.Line(x, y + 10, x, y + 30, 3, Snow);
        layer.Line(x - 8, y + 12, x + 8, y + 28, 3, Snow);
        layer.Line(x - 8, y + 28, x + 8, y + 12, 3, Snow);
    }
}
