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

/// <summary>The real scene with the painted sprites: 10 pixels to the cell, and any complaint of a shader is an error.</summary>
public sealed class CavePictureTests : PictureTest
{
    private readonly RenderTarget picture = new(100, 80);
    private readonly CellPos corner;

    public CavePictureTests()
    {
        GameStart.Prepare();
        TestSave.CreateInMemory();
        for (var loading = AtlasManager.Instance.Load(); loading.MoveNext(); AssetLoader.CompleteLoads()) Thread.Sleep(1);
        var scene = AssetLoader.LoadNow<Template>(GameSceneManager.MainGameSceneKey)!.Create();
        (scene.GetInSelfOrChildren<GameField>()!.debugSeed, scene.GetInSelfOrChildren<GameField>()!.darkness) = (7, null);
        SceneTree.Open(scene);
        RunFrames();
        var field = GameField.Instance!;
        corner = CellPos.FromPoint(field.FieldCamera!.Object.WorldPosition) + new CellPos(-5, -9);
        for (var i = 0; i < 10 * 8; i++)
        {
            // Three cells of each kind, a wall, and plain ground around them.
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

        // Ground that is about to freeze shows no ice yet; what lies beside it stays frozen.
        IceFrostMap.Begin(new CellRect(corner.X + 5, corner.Y + 5, 1, 3));
        RunFrames();
        Renderer.Draw();
        picture.ReadPixels();
        Pixel bare = GetPixel(picture, 5.5f, 6.5f), beside = GetPixel(picture, 6.7f, 6.5f);
        Assert.True(bare.R > bare.B, $"bare {bare}");
        Assert.True(beside.B > 210 && beside.R > 130, $"beside {beside}");
    }

    [Fact]
    public void WhatTheCardForgotWhileNothingWasDrawnIsDrawnAnew()
    {
        // Waves show the time of the frame before.
        Film();
        var before = Film();
        ForgetAll();
        Assert.NotEqual(before, Film());
        Calendar.SetUtcNow(Calendar.UtcNow.AddSeconds(2));
        // It may have been in the middle of a frame.
        Film();
        Assert.True(Renderer.ReloadAfterSleep());
        Assert.Equal(before, Film());
        Assert.False(Renderer.ReloadAfterSleep());
    }

    [Fact]
    public void WaterAndLavaFlowOnWhenTheirTimeBeginsAnew()
    {
        const double Lap = Engine.Drawing.Shader.TimeCycle;
        // In the middle all patterns move on by a dot as well.
        Assert.InRange(Change(Lap), 1, 2 * Change(Lap / 2));

        double Change(double at) => FilmAt(at - 0.01).Zip(FilmAt(at + 0.01), static (a, b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G)).Sum();

        Pixel[] FilmAt(double time)
        {
            Clock.StartAt(time);
            // Waves show the time of the frame before.
            Film();
            return Film();
        }
    }

    private Pixel[] Film()
    {
        RunFrames(1, step: 0);
        Renderer.Draw();
        picture.ReadPixels();
        return picture.Pixels.ToArray();
    }

    /// <summary>Paints over all that the card holds: targets, shared pages, and what stands alone.</summary>
    private static void ForgetAll()
    {
        var gl = GL.GetApi(GlContext.FindFunction);
        var pen = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, pen);
        gl.Disable(EnableCap.ScissorTest);
        gl.ClearColor(1, 0, 1, 1);
        // Earlier tests of this process have left their textures there, which took the first names.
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

        // Only pages have layers, and nothing but these.
        void Clear()
        {
            if (gl.GetError() == GLEnum.NoError) gl.Clear(ClearBufferMask.ColorBufferBit);
        }
    }
}
