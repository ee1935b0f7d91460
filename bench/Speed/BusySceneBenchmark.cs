/*
 * Builds a crowded scene without the game and measures how long its frames take. Discs, labels and
 * darkness layers are created once, before the measurement, so that the times contain only moving
 * the objects and drawing. Discs and labels share the list of movers, which the measured action
 * goes through before each DrawFrame. The random numbers have a fixed seed, so the scene is the
 * same in each run as long as the order of the random calls stays the same.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;

namespace Lampwarren.Bench.Speed;

/// <summary>"BusyScene [FRAMES [PICTURE]]" measures frames with 1,000 moving sprites, 50 labels and three transparent layers. They may take 14 ms.</summary>
[Command("BusyScene")]
public static class BusySceneBenchmark
{
    public static void Run(string[] args)
    {
        using var screen = new Offscreen();
        var random = new Random(1);
        var camera = new SceneObject("camera", SceneTree.SceneRoot) { Position = new Vector2(Offscreen.WidthPx, Offscreen.HeightPx) / 2 };
        // Half the screen's height in pixels makes one unit one pixel. With the camera in the
        // middle, the visible area begins at (0, 0), which the random positions and the wrapping
        // below rely on.
        camera.Add<Camera>(c => (c.ViewHalfHeight, c.Background) = (Offscreen.HeightPx / 2f, Color.FromBytes(40, 30, 50)));
        var sprites = new Sprite[100];
        // The upper bound is exclusive, so discs are 24 to 72 pixels wide. A thousand sprites
        // share these 100 textures.
        for (var i = 0; i < sprites.Length; i++) sprites[i] = MakeDisc(random, random.Next(24, 73));
        var movers = new List<(SceneObject Object, Vector2 Speed)>();
        for (var i = 0; i < 1000; i++)
        {
            var mover = new SceneObject("sprite", SceneTree.SceneRoot) { Position = GetRandomPosition(random) };
            mover.Add<SpriteView>(v => (v.Sprite, v.DrawOrder) = (sprites[random.Next(sprites.Length)], 1));
            // Up to 2 pixels a frame in each direction, because the random numbers lie between
            // -0.5 and 0.5 before the multiplication.
            movers.Add((mover, new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * 4));
        }
        for (var i = 0; i < 50; i++)
        {
            var label = new SceneObject("label", SceneTree.SceneRoot) { Position = GetRandomPosition(random) };
            label.Add<TextView>(t => (t.Text, t.DrawOrder, t.FontSize) = ($"-{random.Next(10_000)} 피해", 900, 240));
            movers.Add((label, new Vector2(0, 0.5f)));
        }
        // The orders are 3000, 3100 and 3200, beyond the 1 of the discs and the 900 of the labels.
        for (var i = 0; i < 3; i++) AddDarknessLayer(order: 3000 + i * 100);
        var times = Offscreen.MeasureFramesAlternately(args.Length > 0 ? int.Parse(args[0]) : 300, () =>
        {
            foreach (var (mover, speed) in movers)
            {
                // What leaves the screen comes back on the other side.
                var position = mover.Position + speed;
                // The size is added first because % keeps the sign in C#. With a width of 1000, -1
                // becomes 999 and 1001 becomes 1. This is enough because no speed comes near the
                // size of the screen.
                mover.Position = new Vector2((position.X + Offscreen.WidthPx) % Offscreen.WidthPx, (position.Y + Offscreen.HeightPx) % Offscreen.HeightPx);
            }
            screen.DrawFrame();
        });
        Console.WriteLine($"{times[0]}, {screen.Renderer.DrawCallCount} draw calls (at most 14 ms)");
        if (args.Length > 1)
        {
            screen.Renderer.Draw();
            PictureFile.WritePng(screen.Renderer.TakeScreenshot(), args[1]);
        }
    }

    private static Vector2 GetRandomPosition(Random random) => new(random.NextSingle() * Offscreen.WidthPx, random.NextSingle() * Offscreen.HeightPx);

    private static Sprite MakeDisc(Random random, int size)
    {
        var texture = new Texture(size, size, "blob") { IsSmooth = false };
        var color = new Pixel((byte)random.Next(80, 256), (byte)random.Next(80, 256), (byte)random.Next(80, 256));
        // Pixels are counted from 0, so the middle of 24 pixels is 11.5. Only pixels less than 12
        // away from it are coloured, which leaves the corners untouched.
        var middle = new Vector2(size - 1) / 2;
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
                if (Vector2.Distance(new Vector2(x, y), middle) < size / 2f) texture[x, y] = color;
        return new Sprite("blob", texture, new Vector2(0.5f, 0), 1);
    }

    /// <summary>Adds a transparent layer like the darkness of the cave, with a hole where the light is.</summary>
    private static void AddDarknessLayer(int order)
    {
        // Paint it with a quarter of the screen's width and height, and show it enlarged. The "+ 2" rounds to the nearest whole number.
        const int Width = (Offscreen.WidthPx + 2) / 4, Height = (Offscreen.HeightPx + 2) / 4;
        // Each layer has a target of its own, painted only here. The measured frames just blend it
        // over the scene.
        var target = new RenderTarget(Width, Height, "darkness");
        var list = target.BeginDrawing(new Rect(0, 0, Width, Height), new Color(0.1f, 0.05f, 0.15f, 0.5f));
        // Cut the light out of the darkness.
        list.Blend = Blend.Erase;
        // In pixels of the small target: enlarged four times, the hole is about 320 pixels wide
        // and high on the screen.
        list.DrawRectangle(new Rect(50, 100, 80, 80), Matrix3x2.Identity, new Color(1, 1, 1, 0.8f));
        target.EndDrawing();
        var quad = new SceneObject("darkness", SceneTree.SceneRoot)
        {
            Position = new Vector2(Offscreen.WidthPx, Offscreen.HeightPx) / 2,
            Scale = new Vector2(Offscreen.WidthPx, Offscreen.HeightPx),
        };
        quad.Add<MeshView>(v => (v.Mesh, v.Texture, v.DrawOrder) = (Mesh.CreateUnitQuad(), target, order));
    }
}
