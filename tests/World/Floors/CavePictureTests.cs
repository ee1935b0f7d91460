using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Field;
using Lampwarren.Game.Start;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Floors;
using Lampwarren.Tests.Support;
using Silk.NET.OpenGL;

namespace Lampwarren.Tests.World.Floors;

/// <summary>Draws the real scene with the painted sprites, 10 pixels to a cell. A shader that reports a problem fails the tests.</summary>
public sealed class CavePictureTests : PictureTest
{
    /// <summary>A map of the floors that the test draws: lava (l), ice (i), wood (o) and water (w), with plain ground around them.</summary>
    private static readonly string[] FloorMap =
    [
        ".lll.iii..",
        ".lll.iii..",
        ".lll.iii..",
        "..........",
        ".ooo.www..",
        ".ooo.www..",
        ".ooo.www..",
        "..........",
    ];

    private readonly RenderTarget picture = new(100, 80);

    private readonly CellPos mapLowerLeft;

    public CavePictureTests()
    {
        GameStart.PrepareForFirstScene();
        TestSave.CreateInMemory();
        // The game loop doesn't run yet, so this loop waits until the atlases are loaded.
        for (var loading = AtlasManager.Instance.Load(); loading.MoveNext(); AssetLoader.CompleteReadyRequests()) Thread.Sleep(1);
        var scene = AssetLoader.LoadNow<Template>(GameSceneManager.MainGameSceneKey)!.Create();
        var newField = scene.GetInSelfOrChildren<GameField>()!;
        (newField.debugSeed, newField.darkness) = (7, null);
        SceneTree.OpenScene(scene);
        RunFrames();
        var field = GameField.Instance!;
        // Place the floors where the field's camera sees them, otherwise the game wouldn't draw them. The test's own camera shows only them.
        mapLowerLeft = CellPos.FromPoint(field.FieldCamera!.Object.WorldPosition) + new CellPos(-5, -9);
        PlaceFloors(field.World!);
        // One wall, to the right of the ice.
        field.World!.Set(mapLowerLeft.X + 9, mapLowerLeft.Y + 6, CellData.Wall(WallType.Ice, need: 0));
        new SceneObject("eye", SceneTree.SceneRoot) { Position = new Vector2(mapLowerLeft.X + 5, mapLowerLeft.Y + 4) }
            .Add<Camera>(c => (c.Target, c.ViewHalfHeight) = (picture, 4));
        RunFrames();
    }

    private void PlaceFloors(WorldGrid world)
    {
        for (var row = 0; row < FloorMap.Length; row++)
            for (var x = 0; x < FloorMap[row].Length; x++)
            {
                var kind = FloorMap[row][x] switch
                {
                    'o' => FloorKind.Wood, 'w' => FloorKind.Water, 'l' => FloorKind.Lava, 'i' => FloorKind.Ice, _ => FloorKind.Ground,
                };
                world.Set(mapLowerLeft.X + x, mapLowerLeft.Y + FloorMap.Length - 1 - row, new CellData { FloorKind = kind });
            }
    }

    /// <remarks>Positions are in cells, from the lower left corner of <see cref="FloorMap"/>.</remarks>
    [Fact]
    public void EveryFloorHasItsColours()
    {
        Renderer.Draw();
        picture.DownloadPixels();
        Pixel ground = GetPixel(picture, 0.5f, 4.5f), wood = GetPixel(picture, 2.5f, 2.5f), water = GetPixel(picture, 6.5f, 2.5f);
        Pixel lava = GetPixel(picture, 2.5f, 6.5f), ice = GetPixel(picture, 6.5f, 6.5f), iceWall = GetPixel(picture, 9.5f, 7.3f);
        Assert.True(ground.R > ground.G && ground.G > ground.B && ground.R < 150, $"ground {ground}");
        Assert.True(wood.R > 130 && wood.B < 90, $"wood {wood}");
        Assert.True(water.B > 120 && water.R < 100, $"water {water}");
        Assert.True(lava.R > 200 && lava.B < 80, $"lava {lava}");
        Assert.True(ice.B > 210 && ice.R > 130, $"ice {ice}");
        Assert.True(iceWall.B > 210 && iceWall.R > 130, $"ice wall {iceWall}");

        // In the cells passed to Begin, ice still has to grow. Here they are the left column of the ice, so the ground is visible there.
        IceFrostMap.Begin(new CellRect(mapLowerLeft.X + 5, mapLowerLeft.Y + 5, Width: 1, Height: 3));
        RunFrames();
        Renderer.Draw();
        picture.DownloadPixels();
        Pixel withoutFrost = GetPixel(picture, 5.5f, 6.5f), iceBeside = GetPixel(picture, 6.7f, 6.5f);
        Assert.True(withoutFrost.R > withoutFrost.B, $"without frost {withoutFrost}");
        Assert.True(iceBeside.B > 210 && iceBeside.R > 130, $"ice beside {iceBeside}");
    }

    [Fact]
    public void TexturesLostWhileTheComputerSleptAreRestored()
    {
        // Draw one frame in advance, because waves show the time of the frame before.
        DrawFrameAndReadPixels();
        var before = DrawFrameAndReadPixels();
        DamageAllTextures();
        // The damage is visible. The game loads all textures again when the clock shows that the computer has slept.
        Assert.NotEqual(before, DrawFrameAndReadPixels());
        // The date goes on, but the game's own timer doesn't, just as while the computer sleeps.
        ClockSource.SetUtcNow(ClockSource.UtcNow.AddSeconds(2));
        // The computer may have slept in the middle of a frame, so one frame may still be drawn before the reload.
        DrawFrameAndReadPixels();
        Assert.True(Renderer.ReloadTexturesIfComputerSlept());
        Assert.Equal(before, DrawFrameAndReadPixels());
        Assert.False(Renderer.ReloadTexturesIfComputerSlept());
    }

    [Fact]
    public void WaterAndLavaDoNotJumpWhenTheTimeCycleRestarts()
    {
        const double Cycle = Engine.Drawing.Shader.ClockCycleSeconds;
        // Water and lava always move a little. When the shader clock restarts at 0, the picture may change at most twice as much as usual.
        Assert.InRange(MeasureChangeAt(Cycle), 1, 2 * MeasureChangeAt(Cycle / 2));

        double MeasureChangeAt(double time) => DrawAt(time - 0.01).Zip(DrawAt(time + 0.01), GetDifference).Sum();

        static int GetDifference(Pixel a, Pixel b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G);

        Pixel[] DrawAt(double time)
        {
            Clock.StartAt(time);
            // Draw one frame in advance, because waves show the time of the frame before.
            DrawFrameAndReadPixels();
            return DrawFrameAndReadPixels();
        }
    }

    private Pixel[] DrawFrameAndReadPixels()
    {
        RunFrames(1, step: 0);
        Renderer.Draw();
        picture.DownloadPixels();
        return picture.Pixels.ToArray();
    }

    /// <summary>Paints all textures pink, as if their contents were lost. A texture that isn't loaded again is then visible in the picture.</summary>
    private static void DamageAllTextures()
    {
        var gl = GL.GetApi(GlContext.FindFunction);
        var framebuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.Disable(EnableCap.ScissorTest);
        gl.ClearColor(1, 0, 1, 1);
        // Check many names, because textures of earlier tests in this process took the first ones.
        for (uint name = 1; name < 100_000; name++)
        {
            if (!gl.IsTexture(name)) continue;
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, name, 0);
            Clear();
            const int MostLayers = 3;
            for (var layer = 0; layer < MostLayers; layer++)
            {
                gl.FramebufferTextureLayer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, name, 0, layer);
                Clear();
            }
        }
        gl.DeleteFramebuffer(framebuffer);

        // One of the calls above is for textures with layers, the other one for those without. When the wrong one fails, there is nothing to clear.
        void Clear()
        {
            if (gl.GetError() == GLEnum.NoError) gl.Clear(ClearBufferMask.ColorBufferBit);
        }
    }
}
