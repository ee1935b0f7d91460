using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Pets;
using Lampwarren.Game.Art.Shrines;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Bench.Speed;

/// <summary>
/// What the busiest boss asks of the painter: 10,000 triangles in 400 actor layers, then 320 sprites besides. The
/// painter's own work, without the device's, may take 3 ms and must allocate nothing; nor must asking for sprites.
/// </summary>
public static class PaintBench
{
    private const int Layers = 400, Sprites = 320;
    private static readonly Color Snow = BossPaint.C("#eaf6ff"), Shade = BossPaint.C("#00000030");

    public static void Run(string[] args)
    {
        using var screen = new Offscreen();
        var paint = BossPaint.Create("Paint", SceneTree.Scene);
        var eye = new SceneObject("Camera", SceneTree.Scene) { Position = new Vector2(375, 667) / 86.4f };
        eye.Add<Camera>(static c => c.HalfHeight = 667 / 86.4f);
        var rounds = args.Length > 0 ? int.Parse(args[0]) : 400;
        var time = 0f;

        void Paint(bool sprites)
        {
            time += 1f / 60;
            paint.BeginFrame();
            for (var i = 0; i < Layers; i++) Flake(paint, i, time);
            if (sprites)
                for (var i = 0; i < Sprites; i++)
                    paint.Over.Sprite(FxSprites.SoftGlow, i * 37 % 750, i * 91 % 1334, 40, Snow, time, 0.5f, 0.5f);
            paint.EndFrame();
        }
        // Films into a target without drawing yet: sorting and handing over, the device left out.
        var photographer = new SceneObject("Photographer", SceneTree.Scene) { Position = eye.Position }.Add<Camera>(static c =>
            (c.HalfHeight, c.Target, c.IsEnabled) = (667 / 86.4f, new RenderTarget(Offscreen.Width, Offscreen.Height), false));
        var times = Offscreen.Measure(rounds, () => Paint(false), photographer.RenderToTarget, screen.Frame,
            () => Paint(true), photographer.RenderToTarget, screen.Frame, Ask);
        Console.WriteLine($"painting 400 layers       {times[0]}");
        Console.WriteLine($"sorting, handing over     {times[1]}");
        Console.WriteLine($"the same and 320 sprites  {times[3]}");
        Console.WriteLine($"sorting, handing over     {times[4]}");
        Console.WriteLine($"asking for 500 sprites    {times[6]}");
        Console.WriteLine($"own work: median {times[0].Median + times[1].Median:0.00} ms, with sprites {times[3].Median + times[4].Median:0.00} ms (at most 3)");
    }

    private static void Ask()
    {
        for (var i = 0; i < 100; i++)
        {
            PixelSprites.Mound(i / 80f, Color.White, Color.Black);
            MatIcons.Get("dirt", MatIcons.Square.Ui);
            ShrineArt.ShrineState("awake");
            PixelPets.FrameFor("horn", i * 0.01f, true, new Instant(i), new Instant(i), 0);
            _ = FxSprites.Circle;
        }
    }

    /// <summary>25 triangles.</summary>
    private static void Flake(BossPaint paint, int i, float time)
    {
        float x = i * 53 % 750, y = (i * 97 + 200 * time) % 1334;
        var layer = paint.Actor(x, y);
        layer.Tri(x - 10, y, x + 10, y, x, y - 4, Shade);
        layer.Oval(x, y + 20, 8, 8, Snow);
        layer.Quad(new(x - 9, y + 18), new(x + 9, y + 18), new(x + 9, y + 22), new(x - 9, y + 22), Snow);
        layer.Line(x, y + 10, x, y + 30, 3, Snow);
        layer.Line(x - 8, y + 12, x + 8, y + 28, 3, Snow);
        layer.Line(x - 8, y + 28, x + 8, y + 12, 3, Snow);
    }
}
