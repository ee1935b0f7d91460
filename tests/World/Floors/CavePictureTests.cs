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
    private readonly RenderTarget picture = new(100, 80);
    private readonly CellPos corner;

    public CavePictureTests()
    {
        GameStart.Prepare();
        TestSave.CreateInMemory();
        for (var loading = AtlasManager.Instance.Load(); loading.MoveNext(); AssetLoader.ReportFinishedLoads()) Thread.Sleep(1);
        var scene = AssetLoader.LoadNow<Template>(GameSceneManager.MainGameSceneKey)!.Create();
        (scene.GetInSelfOrChildren<GameField>()!.debugSeed, scene.GetInSelfOrChildren<GameField>()!.darkness) = (7, null);
        SceneTree.Open(scene);
        RunFrames();
        var field = GameField.Instance!;
        corner = CellPos.FromPoint(field.FieldCamera!.Object.WorldPosition) + new CellPos(-5, -9);
        for (var i = 0; i < 10 * 8; i++)
        {
            // Three cells of each kind, one wall, and plain ground around them.
            var (x, y) = (i % 10, i / 10);
            var pool = x is > 0 and < 4 or > 4 and < 8;
            var kind = !pool || y is 0 or 4 ? FloorKind.Ground : (FloorKind)((y < 4 ? 1 : 3) + (x < 4 ? 0 : 1));
            field.World!.Set(corner.X + x, corner.Y + y, new CellData { FloorKind = kind });
        }
        field.World!.Set(corner.X + 9, corner.Y + 6, CellData.Wall(WallType.Ice, 0));
        new SceneObject("eye", SceneTree.Scene) { Position = new Vector2(corner.X + 5, corner.Y + 4) }
            .Add<Camera>(c => (c.Target, c.HalfHeight) = (picture, 4));
        RunFrames();
    }

    [Fact]
    public void EveryFloorShowsWhereNoWallHidesIt()
    {
        Renderer.Draw();
        picture.ReadPixels();
        Pixel ground = GetPixel(picture, 0.5f, 4.5f), wood = GetPixel(picture, 2.5f, 2.5f), water = GetPixel(picture, 6.5f, 2.5f);
        Pixel lava = GetPixel(picture, 2.5f, 6.5f), ice = GetPixel(picture, 6.5f, 6.5f), wall = GetPixel(picture, 9.5f, 7.3f);
        Assert.True(ground.R > ground.G && ground.G > ground.B && ground.R < 150, $"ground {ground}");
        Assert.True(wood.R > 130 && wood.B < 90, $"wood {wood}");
        Assert.True(water.B > 120 && water.R < 100, $"water {water}");
        Assert.True(lava.R > 200 && lava.B < 80, $"lava {lava}");
        Assert.True(ice.B > 210 && ice.R > 130, $"ice {ice}");
        Assert.True(wall.B > 210 && wall.R > 130, $"wall {wall}");

        // Ground that is about to freeze shows no ice yet. The ice beside it stays.
        IceFrostMap.Begin(new CellRect(corner.X + 5, corner.Y + 5, Width: 1, Height: 3));
        RunFrames();
        Renderer.Draw();
        picture.ReadPixels();
        Pixel bare = GetPixel(picture, 5.5f, 6.5f), beside = GetPixel(picture, 6.7f, 6.5f);
        Assert.True(bare.R > bare.B, $"bare {bare}");
        Assert.True(beside.B > 210 && beside.R > 130, $"beside {beside}");
    }

    [Fact]
    public void LostTexturesAreRestoredAfterSleep()
    {
        // Draw one frame in advance, because waves show the time of the frame before.
        DrawPixels();
        var before = DrawPixels();
        OverwriteAllTextures();
        Assert.NotEqual(before, DrawPixels());
        Calendar.SetUtcNow(Calendar.UtcNow.AddSeconds(2));
        // The computer may have slept in the middle of a frame, so one frame may still be drawn before the reload.
        DrawPixels();
        Assert.True(Renderer.ReloadAfterSleep());
        Assert.Equal(before, DrawPixels());
        Assert.False(Renderer.ReloadAfterSleep());
    }

    [Fact]
    public void WaterAndLavaDoNotJumpWhenTheTimeCycleRestarts()
    {
        const double Lap = Engine.Drawing.Shader.ClockCycleSeconds;
        // In the middle of the cycle all patterns move on by an art pixel as well. The restart may change the image twice as much at most.
        Assert.InRange(MeasureChange(Lap), 1, 2 * MeasureChange(Lap / 2));

        double MeasureChange(double at) => DrawAt(at - 0.01).Zip(DrawAt(at + 0.01), static (a, b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G)).Sum();

        Pixel[] DrawAt(double time)
        {
            Clock.StartAt(time);
            // Draw one frame in advance, because waves show the time of the frame before.
            DrawPixels();
            return DrawPixels();
        }
    }

    private Pixel[] DrawPixels()
    {
        RunFrames(1, step: 0);
        Renderer.Draw();
        picture.ReadPixels();
        return picture.Pixels.ToArray();
    }

    /// <summary>Overwrites everything in graphics memory: render targets, shared pages, and textures that lie outside of these.</summary>
    private static void OverwriteAllTextures()
    {
        var gl = GL.GetApi(GlContext.FindFunction);
        var pen = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, pen);
        gl.Disable(EnableCap.ScissorTest);
        gl.ClearColor(1, 0, 1, 1);
        // Check many names, because textures of earlier tests in this process took the first ones.
        for (uint name = 1; name < 100_000; name++)
        {
            if (!gl.IsTexture(name)) continue;
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, name, 0);
            Clear();
            for (var layer = 0; layer < 3; layer++)
            {
                gl.FramebufferTextureLayer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, name, 0, layer);
                Clear();
            }
        }
        gl.DeleteFramebuffer(pen);

        // The calls above report an error if they expect layers and the texture has none, or the reverse. Then there is nothing to clear.
        void Clear()
        {
            if (gl.GetError() == GLEnum.NoError) gl.Clear(ClearBufferMask.ColorBufferBit);
        }
    }
}
