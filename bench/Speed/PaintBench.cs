/*
 * Paints the same moving snowflakes with and without sprites and times each stage of the work
 * separately. Run builds the painter and two cameras, then hands Offscreen.Measure a list of
 * actions: paint, record and draw, the same again with sprites, and last the search for sprites.
 * Recording works on what the painting just before it left behind, so the order of the actions
 * matters.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Pets;
using Lampwarren.Game.Art.Shrines;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Bench.Speed;

/// <summary>
/// "PaintBench [FRAMES]" measures the painter with as many shapes as the busiest boss: 10,000 triangles in 400 layers, then also 320
/// sprites. Without the work of the graphics device this may take 3 ms. Neither this nor finding sprites may allocate memory.
/// </summary>
public static class PaintBench
{
    private const int Layers = 400, Sprites = 320;
    private static readonly Color Snow = BossPaint.C("#eaf6ff"), Shade = BossPaint.C("#00000030");

    public static void Run(string[] args)
    {
        using var screen = new Offscreen();
        var paint = BossPaint.Create("Paint", SceneTree.Scene);
        // The middle of a picture of 750 x 1334 design pixels, at 86.4 of them to a scene unit.
        // With a half height of 667 / 86.4 the camera sees its full height.
        var eye = new SceneObject("Camera", SceneTree.Scene) { Position = new Vector2(375, 667) / 86.4f };
        eye.Add<Camera>(static c => c.HalfHeight = 667 / 86.4f);
        var rounds = args.Length > 0 ? int.Parse(args[0]) : 400;
        // Both painting actions share this clock and advance it by a sixtieth of a second per
        // call, so no two paintings are the same.
        var time = 0f;

        void Paint(bool withSprites)
        {
            time += 1f / 60;
            paint.BeginFrame();
            for (var i = 0; i < Layers; i++) PaintFlake(paint, i, time);
            // The remainders scatter the sprites over the picture: number 21 lies at 777 % 750 =
            // 27 and 1911 % 1334 = 577. As 37 and 750 have no common factor, no two of the 320
            // share an x.
            if (withSprites)
                for (var i = 0; i < Sprites; i++)
                    paint.Over.Sprite(FxSprites.SoftGlow, i * 37 % 750, i * 91 % 1334, 40, Snow, time, 0.5f, 0.5f);
            paint.EndFrame();
        }
        // This camera only records its pass, so it measures sorting and recording without the graphics device.
        var photographer = new SceneObject("Photographer", SceneTree.Scene) { Position = eye.Position }.Add<Camera>(static c =>
            (c.HalfHeight, c.Target, c.IsEnabled) = (667 / 86.4f, new RenderTarget(Offscreen.Width, Offscreen.Height), false));
        // The results are read by position below: 0 and 3 are painting, 1 and 4 recording, 6 the
        // search. Drawing (2 and 5) isn't printed. A new action in between would shift these
        // numbers.
        var times = Offscreen.Measure(rounds, () => Paint(false), photographer.RenderToTarget, screen.DrawFrame,
            () => Paint(true), photographer.RenderToTarget, screen.DrawFrame, AskForSprites);
        Console.WriteLine($"painting 400 layers           {times[0]}");
        Console.WriteLine($"sorting and recording them    {times[1]}");
        Console.WriteLine($"painting also 320 sprites     {times[3]}");
        Console.WriteLine($"sorting and recording them    {times[4]}");
        Console.WriteLine($"finding 500 sprites           {times[6]}");
        // Adds the medians of two stages, which can differ slightly from the median of whole
        // frames.
        Console.WriteLine($"without the graphics device: median {times[0].Median + times[1].Median:0.00} ms, with sprites {times[3].Median + times[4].Median:0.00} ms (at most 3)");
    }

    private static void AskForSprites()
    {
        for (var i = 0; i < 100; i++)
        {
            PixelSprites.Mound(i / 80f, Color.White, Color.Black);
            MatIcons.Get("dirt", MatIcons.Square.Ui);
            ShrineArt.ShrineState("awake");
            PixelPets.FrameFor("horn", i * 0.01f, true, new Instant(i), new Instant(i), 0);
            // C# doesn't allow a bare member access as a statement, hence the discard.
            _ = FxSprites.Circle;
        }
    }

    /// <summary>Paints a snowflake of 25 triangles.</summary>
    private static void PaintFlake(BossPaint paint, int i, float time)
    {
        // Flake 20 starts near x = 1060 % 750 = 310 and y = 1940 % 1334 = 606. y grows by 200 a
        // second and wraps to 0 at 1334.
        float x = i * 53 % 750, y = (i * 97 + 200 * time) % 1334;
        var layer = paint.Actor(x, y);
        // The shadow lies at the layer's own point, while the shapes after it are centred 20
        // higher.
        layer.Tri(x - 10, y, x + 10, y, x, y - 4, Shade);
        layer.Oval(x, y + 20, 8, 8, Snow);
        layer.Quad(new(x - 9, y + 18), new(x + 9, y + 18), new(x + 9, y + 22), new(x - 9, y + 22), Snow);
        layer.Line(x, y + 10, x, y + 30, 3, Snow);
        layer.Line(x - 8, y + 12, x + 8, y + 28, 3, Snow);
        layer.Line(x - 8, y + 28, x + 8, y + 12, 3, Snow);
    }
}
