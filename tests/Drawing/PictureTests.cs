using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Drawing;

public sealed class PictureTests : PictureTest
{
    private static readonly Pixel Black = new(0, 0, 0);
    private static readonly Pixel Red = new(255, 0, 0);
    private static readonly Pixel Green = new(0, 255, 0);
    private static readonly Pixel Blue = new(0, 0, 255);

    // The pixels from the lower left: red and green below, blue and transparent above.
    private readonly Texture fourPixels = Texture.From(2, 2, [Red, Green, Blue, Pixel.Clear], "dots", isSmooth: false);

    [Fact]
    public void SpritesCanBeMirroredRotatedAndTinted()
    {
        var sprite = new Sprite("dots", fourPixels, new Vector2(0.5f, 0), 1);
        Add(sprite, 2, 1);
        Add(sprite, 5, 1).FlipX = true;
        Add(sprite, 8, 2).Object.Rotation = 90;
        Add(sprite, 2, 5).Color = new Color(0.5f, 1, 1);
        Add(sprite, 5, 5).OverlayColor = new Color(1, 1, 1, 0.5f);
        var picture = DrawFrame();
        Assert.Equal([Red, Green, Blue, Black], GetCorners(picture, 2, 1));
        Assert.Equal([Green, Red, Black, Blue], GetCorners(picture, 5, 1));
        Assert.Equal([Blue, Red, Black, Green], GetCorners(picture, 7, 1));
        Assert.Equal([new Pixel(128, 0, 0), Green, Blue, Black], GetCorners(picture, 2, 5));
        Assert.Equal([new Pixel(255, 128, 128), new Pixel(128, 255, 128), new Pixel(128, 128, 255), Black], GetCorners(picture, 5, 5));
        Assert.Equal(1, Renderer.DrawCalls);
    }

    [Fact]
    public void AdditiveAndHalfTransparentSpritesBlendCorrectlyOnScreenAndInTargets()
    {
        var white = new Sprite("white", Texture.White, default, 1);
        Add(white, 1, 1).Color = new Color(0.2f, 0.2f, 0.2f);
        Add(white, 1, 1, order: 1, material: Material.Additive).Color = new Color(1, 0, 0, 0.4f);
        var target = new RenderTarget(4, 4);
        var list = target.Begin(new Rect(0, 0, 4, 4), Color.Clear);
        list.Rectangle(new Rect(0, 0, 4, 4), Matrix3x2.Identity, new Color(1, 1, 1, 0.5f));
        list.Blend = Blend.Erase;
        list.Rectangle(new Rect(2, 0, 2, 4), Matrix3x2.Identity, new Color(1, 1, 1, 0.5f));
        target.End();
        Add(new Sprite("target", target, default, 1), 5, 1);
        var picture = DrawFrame();
        Assert.Equal(new Pixel(153, 51, 51), GetPixel(picture, 1.5f, 1.5f));
        Assert.Equal(new Pixel(128, 128, 128), GetPixel(picture, 5.5f, 2));
        Assert.Equal(new Pixel(64, 64, 64), GetPixel(picture, 8.5f, 2));
        target.ReadPixels();
        Assert.Equal(new Pixel(255, 255, 255, 128), target[0, 0]);
        Assert.Equal(new Pixel(255, 255, 255, 64), target[3, 3]);
    }

    [Fact]
    public void PixelsAreReadFromTheirSourceAgainWhenNeeded()
    {
        var green = new byte[] { 0, 255, 0, 255 };
        var texture = new Texture(1, 1) { Source = () => new MemoryStream(green) };
        Add(new Sprite("green", texture, default, 1), 1, 1);
        for (var device = 0; device < 2; device++)
        {
            Assert.Equal(Green, GetPixel(DrawFrame(), 1.5f, 1.5f));
            Assert.Equal(Green, texture[0, 0]);
            SharedPages.Reset();
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnUnloadedPageIsReadAgainEvenIntoAnotherArea(bool apart)
    {
        var first = CreatePageSprite(100, Red, apart);
        var view = Add(first, 1, 1);
        Assert.Equal([Red, Black], GetBothRows(DrawFrame()));
        first.Texture.UnloadFromDevice();
        view.Object.IsActive = false;
        DrawFrame();
        Add(CreatePageSprite(200, Green, apart), 1, 1);
        Assert.Equal([Green, Black], GetBothRows(DrawFrame()));
        (view.Object.IsActive, view.Order) = (true, 1);
        Assert.Equal([Red, Black], GetBothRows(DrawFrame()));
    }

    [Fact]
    public void ATargetIsTransparentBeforeItIsFirstDrawn()
    {
        Add(new Sprite("target", new RenderTarget(4, 4), default, 1), 1, 1);
        Add(new Sprite("white", Texture.White, default, 1), 1, 1, order: 1);
        var picture = DrawFrame();
        Assert.Equal([Pixel.White, Black], [GetPixel(picture, 1.5f, 1.5f), GetPixel(picture, 3, 3)]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhitePixelsOnWhiteGroundHaveNoDarkRim(bool smooth)
    {
        var dot = new Texture(3, 3, "dot") { IsSmooth = smooth };
        dot[1, 1] = Pixel.White;
        Add(new Sprite("ground", Texture.White, default, 0.1f), 0, 0);
        Add(new Sprite("dot", dot, default, 0.731f), 1, 1, order: 1).Object.Rotation = 7;
        Assert.Equal(-1, DrawFrame().Pixels.IndexOfAnyExcept(Pixel.White));
    }

    [Fact]
    public void SlicedSpritesKeepTheirBorderWidth()
    {
        var frame = new Texture(5, 5, "frame") { IsSmooth = false };
        frame.Pixels.Fill(Red);
        for (var y = 1; y < 4; y++) for (var x = 1; x < 4; x++) frame[x, y] = Green;
        var view = Add(new Sprite("frame", frame, new Vector2(0.5f, 0.5f), 5, Vector4.One), 5, 4);
        view.SlicedSize = new Vector2(6, 4);
        var picture = DrawFrame();
        Assert.Equal([Black, Red, Green], [GetPixel(picture, 1.95f, 4), GetPixel(picture, 2.15f, 4), GetPixel(picture, 2.25f, 4)]);
        Assert.Equal([Green, Red, Black], [GetPixel(picture, 5, 5.75f), GetPixel(picture, 5, 5.95f), GetPixel(picture, 5, 6.05f)]);
    }

    [Fact]
    public void TheGroundLineAndClipRectanglesCutOffSprites()
    {
        Add(new Sprite("dots", fourPixels, default, 0.5f), 1, 1).CutOffY = 2;
        Add(new CallbackDrawable { Act = list =>
        {
            list.Clip = new Rect(6, 2, 2, 1);
            list.Triangles([new(new(5, 1), Color.Black), new(new(9, 1), Color.White), new(new(5, 5), Color.Black)], [0, 1, 2],
                Matrix3x2.Identity, Color.White);
            list.Rectangle(new Rect(0, 0, 5, 1.5f), Matrix3x2.Identity, Color.White);
        } });
        var picture = DrawFrame();
        Assert.Equal([Black, Red, Blue], [GetPixel(picture, 1.5f, 1.9f), GetPixel(picture, 1.5f, 2.1f), GetPixel(picture, 1.5f, 4)]);
        Assert.Equal([Black, Black, Black, Black], [GetPixel(picture, 5.9f, 2.5f), GetPixel(picture, 6.5f, 1.9f), GetPixel(picture, 6.5f, 3.1f), GetPixel(picture, 8.1f, 1)]);
        Assert.InRange(GetPixel(picture, 6.55f, 2.5f).R, 95, 105);
    }

    [Fact]
    public void ThingsAreDrawnOnlyWhereTheMaskIsOpaque()
    {
        var mask = new Sprite("dots", fourPixels, default, 1);
        Add(new CallbackDrawable { Act = list =>
        {
            list.BeginMask(mask, new Rect(2, 2, 4, 4), Matrix3x2.Identity);
            list.Rectangle(new Rect(0, 0, 10, 8), Matrix3x2.Identity, Color.White);
            list.EndMask();
        } });
        var picture = DrawFrame();
        Assert.Equal([Pixel.White, Pixel.White, Pixel.White, Black], [GetPixel(picture, 2.5f, 2.5f), GetPixel(picture, 5.5f, 2.5f), GetPixel(picture, 2.5f, 5.5f), GetPixel(picture, 5.5f, 5.5f)]);
        Assert.Equal([Black, Black], [GetPixel(picture, 1.5f, 3), GetPixel(picture, 3, 6.5f)]);
    }

    [Fact]
    public void ShaderValuesComeFromDrawableThenMaterialThenGlobals()
    {
        Shader.AddFrom(typeof(PictureTests).Assembly);
        var material = new Material("Tests/Values");
        Assert.True(material.Has("_Mine"));
        Assert.False(material.Has("_Nobodys"));
        material.Set("_Mine", new Color(0, 1, 0));
        material.Set("_Row", [default, new Vector4(0, 0, 1, 0)]);
        Shader.Globals.Set("_Everybodys", 0.5f);
        var data = new Texture(2, 1, "data", PixelFormat.R8) { IsSmooth = false };
        data.Bytes[1] = 51;
        material.Set("_Data", data);
        var white = new Sprite("white", Texture.White, default, 1);
        Add(white, 1, 1, material: material);
        Add(white, 3, 1, material: material).Values.Set("_Mine", new Color(1, 0, 0));
        var picture = DrawFrame();
        Assert.Equal(new Pixel(51, 128, 128), GetPixel(picture, 1.5f, 1.5f));
        Assert.Equal(new Pixel(179, 0, 128), GetPixel(picture, 3.5f, 1.5f));

        // Change the texture while it is only on the shared page, then let the shader read it by name again.
        var shown = Add(new Sprite("data", Texture.From(2, 1, [Red, Red]), default, 1), 5, 1);
        material.Set("_Data", shown.Sprite!.Texture);
        Assert.Equal([new Pixel(255, 128, 128), Red], [GetPixel(DrawFrame(), 1.5f, 1.5f), GetPixel(DrawFrame(), 5.5f, 1.5f)]);
        material.Set("_Data", Texture.White);
        shown.Sprite.Texture.Pixels.Fill(Green);
        shown.Sprite.Texture.MarkChanged();
        Assert.Equal(Green, GetPixel(DrawFrame(), 5.5f, 1.5f));
        material.Set("_Data", shown.Sprite.Texture);
        Assert.Equal(new Pixel(0, 128, 128), GetPixel(DrawFrame(), 1.5f, 1.5f));
    }

    [Fact]
    public void ChangedAndReplacedTexturesAreShownInTheNextFrame()
    {
        var views = new List<(SpriteView View, Pixel Color)>();
        var random = new Random(3);
        for (var i = 0; i < 24; i++)
        {
            var color = new Pixel((byte)random.Next(256), (byte)random.Next(256), (byte)random.Next(256));
            views.Add((Add(CreateFilledSprite(random.Next(600, 1025), color), i % 8, i / 8), color));
        }
        foreach (var _ in new[] { 1, 2 })
        {
            var picture = DrawFrame();
            foreach (var (view, color) in views) Assert.Equal(color, GetPixel(picture, view.Object.Position.X + 0.5f, view.Object.Position.Y + 0.5f));
            // Dispose and replace some textures and repaint others, so that the second pass reuses free areas.
            for (var i = 0; i < views.Count; i++)
            {
                var view = views[i].View;
                if (i % 3 == 0)
                {
                    view.Sprite!.Texture.Pixels.Fill(Green);
                    view.Sprite.Texture.MarkChanged();
                    views[i] = (view, Green);
                }
                else if (i % 3 == 1)
                {
                    view.Sprite!.Texture.Dispose();
                    view.Sprite = CreateFilledSprite(random.Next(300, 1025), Blue);
                    views[i] = (view, Blue);
                }
            }
        }
    }

    [Fact]
    public void CoveredThingsAreDrawnOnlyInsideOpenings()
    {
        RenderToWindow();
        Camera.CoverHoles.IsEnabled = true;
        Camera.CoverHoles.CoverOrder = 10;
        Add(new Sprite("ground", Texture.White, default, 0.1f), 0, 0, order: 9);
        Add(new Sprite("lamp", Texture.White, default, 1), 8, 6, order: 10).Color = Color.Parse("#ff0000");
        Renderer.Draw();
        var picture = Renderer.Screenshot();
        Assert.Equal([Black, Red], [GetPixel(picture, 3, 3), GetPixel(picture, 8.5f, 6.5f)]);
        Camera.CoverHoles.AddCircle(new Vector2(3, 3), 1);
        Camera.CoverHoles.AddRect(new Rect(6, 1, 1, 1));
        Renderer.Draw();
        picture = Renderer.Screenshot();
        Assert.Equal([Pixel.White, Pixel.White, Pixel.White, Red],
            [GetPixel(picture, 3, 3), GetPixel(picture, 3.9f, 3), GetPixel(picture, 6.5f, 1.5f), GetPixel(picture, 8.5f, 6.5f)]);
        Assert.Equal([Black, Black, Black], [GetPixel(picture, 4.1f, 3), GetPixel(picture, 2.1f, 2.1f), GetPixel(picture, 7.1f, 1.5f)]);
    }

    [Fact]
    public void TilesAndCameraUseTheSameCoordinates()
    {
        var tile = new Tile(new Sprite("white", Texture.White, default, 1), Color.White);
        var layer = new SceneObject("tiles", SceneTree.Scene) { Position = new Vector2(5, 4) }.Add<TileLayer>();
        layer.SetTiles(-2, -1, 3, 2, [tile, null, tile, null, tile with { Color = Color.Parse("#00ff00") }, null]);
        layer[40, 0] = tile;
        var picture = DrawFrame();
        Assert.Equal([Pixel.White, Black, Pixel.White, Black, Green, Black],
            [GetPixel(picture, 3.5f, 3.5f), GetPixel(picture, 4.5f, 3.5f), GetPixel(picture, 5.5f, 3.5f), GetPixel(picture, 3.5f, 4.5f), GetPixel(picture, 4.5f, 4.5f), GetPixel(picture, 5.5f, 4.5f)]);
        Assert.Equal(new Vector2(45, 45), Camera.WorldToScreen(new Vector2(4.5f, 4.5f)));
        Assert.Equal(new Vector2(4.5f, 4.5f), Camera.ScreenToWorld(new Vector2(45, 45)));
        layer.ClearBlock(-1, -1);
        picture = DrawFrame();
        Assert.Equal([Black, Pixel.White], [GetPixel(picture, 3.5f, 3.5f), GetPixel(picture, 5.5f, 3.5f)]);
    }

    [Fact]
    public void ACameraCanRenderOneObjectIntoATargetAndSaveIt()
    {
        var stage = new SceneObject("stage", SceneTree.Scene) { Position = new Vector2(3, 0) };
        stage.Add<Stage>();
        stage.Add<SpriteView>(v => (v.Sprite, v.Color) = (new Sprite("dots", fourPixels, default, 1), new Color(1, 1, 1, 0.5f)));
        Add(new Sprite("ground", Texture.White, default, 0.1f), 0, 0);
        var photo = new RenderTarget(4, 4);
        var eye = new SceneObject("eye", stage) { Position = Vector2.One };
        eye.Add<Camera>(c => (c.Target, c.HalfHeight, c.DrawnRoot, c.IsEnabled) = (photo, 1, stage, false)).RenderToTarget();
        photo.ReadPixels();
        Assert.Equal([new(255, 0, 0, 128), new(0, 255, 0, 128), new(0, 0, 255, 128), Pixel.Clear], [photo[0, 0], photo[3, 0], photo[0, 3], photo[3, 3]]);
        Assert.Equal(Pixel.White, GetPixel(DrawFrame(), 3.5f, 0.5f));

        var path = Path.GetTempFileName();
        try
        {
            PictureFile.WritePng(photo, path);
            Assert.Equal(photo.Pixels, PictureFile.Read(path).Pixels);
        }
        finally
        {
            File.Delete(path);
        }
    }

    [Fact]
    public void FramesAllocateNothingAfterWarmUp()
    {
        var crowd = new List<SceneObject>();
        for (var i = 0; i < 300; i++)
        {
            var one = Add(new Sprite("dots", fourPixels, default, 1), i % 10, i / 40, material: i % 3 == 0 ? Material.Additive : null);
            one.CutOffY = i % 5 == 0 ? 3.3f : null;
            one.Object.Add<SortGroup>(g => g.Order = i % 2);
            crowd.Add(one.Object);
        }
        Draw();
        Assert.Equal(0, Garbage.MeasureAllocatedBytes(Draw));

        void Draw()
        {
            for (var frame = 0; frame < 20; frame++)
            {
                foreach (var one in crowd) one.Position += new Vector2(0.01f, frame % 2 == 0 ? 0.1f : -0.1f);
                crowd[frame].IsActive = frame % 4 > 1;
                Renderer.Draw();
            }
        }
    }

    private static Sprite CreateFilledSprite(int size, Pixel color)
    {
        var texture = new Texture(size, size, "filled");
        texture.Pixels.Fill(color);
        return new Sprite("filled", texture, default, size);
    }

    private static SpriteView Add(Sprite sprite, float x, float y, int order = 0, Material? material = null)
    {
        var sceneObject = new SceneObject(sprite.Name, SceneTree.Scene) { Position = new Vector2(x, y) };
        return sceneObject.Add<SpriteView>(v => (v.Sprite, v.Order, v.Material) = (sprite, order, material));
    }

    private static void Add(CallbackDrawable painter) => new SceneObject("painter", SceneTree.Scene).Add(painter);

    /// <summary>
    /// Returns a sprite on a texture as large as a baked atlas page. The top row of the page has the given colour, everything else is
    /// black. The sprite shows the two top rows.
    /// </summary>
    private static Sprite CreatePageSprite(int height, Pixel last, bool apart)
    {
        var pixels = new Pixel[SharedPages.Width * height];
        pixels.AsSpan().Fill(Black);
        pixels.AsSpan(^SharedPages.Width..).Fill(last);
        var bytes = System.Runtime.InteropServices.MemoryMarshal.AsBytes(pixels.AsSpan()).ToArray();
        var page = new Texture(SharedPages.Width, height) { IsSmooth = false, IsKeptOffSharedPages = apart, Source = () => new MemoryStream(bytes) };
        return new Sprite("end", page, new Rect(0, height - 2, 2, 2), default, 1);
    }

    private static Pixel[] GetBothRows(Texture picture) => [GetPixel(picture, 1.5f, 2.5f), GetPixel(picture, 1.5f, 1.5f)];

    // Returns the four corner pixels of a sprite at (x, y): lower left, lower right, upper left and upper right.
    private static Pixel[] GetCorners(Texture picture, float x, float y) =>
        [GetPixel(picture, x - 0.5f, y + 0.5f), GetPixel(picture, x + 0.5f, y + 0.5f), GetPixel(picture, x - 0.5f, y + 1.5f), GetPixel(picture, x + 0.5f, y + 1.5f)];

    private sealed class CallbackDrawable : Drawable
    {
        public required Action<DrawList> Act { get; init; }

        public override Rect LocalBounds => new(0, 0, 10, 8);

        protected internal override void Draw(DrawList list, int part) => Act(list);
    }
}
