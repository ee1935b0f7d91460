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
    private readonly Texture fourPixels = Texture.FromPixels(2, 2, [Red, Green, Blue, Pixel.Clear], "dots", isSmooth: false);

    [Fact]
    public void SpritesCanBeMirroredRotatedAndTinted()
    {
        var sprite = new Sprite("dots", fourPixels, new Vector2(0.5f, 0), 1);
        AddSprite(sprite, 2, 1);
        AddSprite(sprite, 5, 1).IsFlippedX = true;
        // Turned by 90 degrees around (8, 2), the middle of its lower edge. So it is to the left of this point.
        AddSprite(sprite, 8, 2).Object.RotationDegrees = 90;
        AddSprite(sprite, 2, 5).Color = new Color(0.5f, 1, 1);
        AddSprite(sprite, 5, 5).OverlayColor = new Color(1, 1, 1, 0.5f);
        var picture = DrawFrame();
        Assert.Equal([Red, Green, Blue, Black], GetTwoByTwoPixelsAbove(picture, 2, 1));
        Assert.Equal([Green, Red, Black, Blue], GetTwoByTwoPixelsAbove(picture, 5, 1));
        Assert.Equal([Blue, Red, Black, Green], GetTwoByTwoPixelsAbove(picture, 7, 1));
        // The tint halves the red part of each colour. The overlay mixes each colour with the same amount of white.
        Assert.Equal([new Pixel(128, 0, 0), Green, Blue, Black], GetTwoByTwoPixelsAbove(picture, 2, 5));
        Assert.Equal([new Pixel(255, 128, 128), new Pixel(128, 255, 128), new Pixel(128, 128, 255), Black], GetTwoByTwoPixelsAbove(picture, 5, 5));
        Assert.Equal(1, Renderer.DrawCallCount);
    }

    [Fact]
    public void AdditiveSpritesAddTheirColour()
    {
        var white = new Sprite("white", Texture.White, default, 1);
        AddSprite(white, 1, 1).Color = new Color(0.2f, 0.2f, 0.2f);
        AddSprite(white, 1, 1, order: 1, material: Material.Additive).Color = new Color(1, 0, 0, 0.4f);
        Assert.Equal(new Color(0.2f + 0.4f, 0.2f, 0.2f).ToPixel(), GetPixel(DrawFrame(), 1.5f, 1.5f));
    }

    [Fact]
    public void ErasingMakesARenderTargetMoreTransparent()
    {
        var target = new RenderTarget(4, 4);
        var list = target.BeginDrawing(new Rect(0, 0, 4, 4), Color.Clear);
        list.DrawRectangle(new Rect(0, 0, 4, 4), Matrix3x2.Identity, new Color(1, 1, 1, 0.5f));
        list.Blend = Blend.Erase;
        list.DrawRectangle(new Rect(2, 0, 2, 4), Matrix3x2.Identity, new Color(1, 1, 1, 0.5f));
        target.EndDrawing();
        AddSprite(new Sprite("target", target, default, 1), 5, 1);
        // On a black background, white becomes as bright as it is opaque.
        var picture = DrawFrame();
        Assert.Equal(new Pixel(128, 128, 128), GetPixel(picture, 5.5f, 2));
        Assert.Equal(new Pixel(64, 64, 64), GetPixel(picture, 8.5f, 2));
        target.DownloadPixels();
        Assert.Equal(new Pixel(255, 255, 255, 128), target[0, 0]);
        Assert.Equal(new Pixel(255, 255, 255, 64), target[3, 3]);
    }

    [Fact]
    public void PixelsAreReadFromTheirSourceAgainWhenNeeded()
    {
        var green = new byte[] { 0, 255, 0, 255 };
        var texture = new Texture(1, 1) { OpenSource = () => new MemoryStream(green) };
        AddSprite(new Sprite("green", texture, default, 1), 1, 1);
        for (var pass = 0; pass < 2; pass++)
        {
            Assert.Equal(Green, GetPixel(DrawFrame(), 1.5f, 1.5f));
            Assert.Equal(Green, texture[0, 0]);
            // Forget everything on the graphics card, as if it had lost its memory.
            SharedPages.Reset();
        }
    }

    /// <summary>Most textures are packed into large ones (shared pages), some have memory of their own. Both kinds of memory can be reused.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnUnloadedTextureIsLoadedAgainEvenIfItsMemoryWasUsedMeanwhile(bool isKeptOffSharedPages)
    {
        // Both sprites are two pixels high: a coloured row above a black one.
        var first = CreateSpriteFromTopOfTexture(textureHeight: 100, topRowColor: Red, isKeptOffSharedPages);
        var view = AddSprite(first, 1, 1);
        Assert.Equal([Red, Black], GetUpperAndLowerPixelOfSprite(DrawFrame()));
        first.Texture.UnloadFromDevice();
        view.Object.IsActive = false;
        DrawFrame();
        // Another texture takes the memory that became free.
        AddSprite(CreateSpriteFromTopOfTexture(textureHeight: 200, topRowColor: Green, isKeptOffSharedPages), 1, 1);
        Assert.Equal([Green, Black], GetUpperAndLowerPixelOfSprite(DrawFrame()));
        view.Object.IsActive = true;
        view.DrawOrder = 1;
        Assert.Equal([Red, Black], GetUpperAndLowerPixelOfSprite(DrawFrame()));
    }

    [Fact]
    public void ARenderTargetIsTransparentBeforeItIsFirstDrawn()
    {
        AddSprite(new Sprite("target", new RenderTarget(4, 4), default, 1), 1, 1);
        AddSprite(new Sprite("white", Texture.White, default, 1), 1, 1, order: 1);
        var picture = DrawFrame();
        // The target covers 4 × 4 world units. It is transparent, so only the white sprite of 1 × 1 is visible.
        Assert.Equal([Pixel.White, Black], [GetPixel(picture, 1.5f, 1.5f), GetPixel(picture, 3, 3)]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhitePixelsOnWhiteGroundHaveNoDarkRim(bool smooth)
    {
        var dot = new Texture(3, 3, "dot") { IsSmooth = smooth };
        dot[1, 1] = Pixel.White;
        AddSprite(new Sprite("ground", Texture.White, default, pixelsPerUnit: 0.1f), 0, 0);
        // With this size and rotation, the dot covers some pixels only in part. They must not be mixed with the black of transparent pixels.
        AddSprite(new Sprite("dot", dot, default, pixelsPerUnit: 0.731f), 1, 1, order: 1).Object.RotationDegrees = 7;
        Assert.Equal(-1, DrawFrame().Pixels.IndexOfAnyExcept(Pixel.White));
    }

    [Fact]
    public void SlicedSpritesKeepTheirBorderWidth()
    {
        // A green square with a red border. The border is one pixel wide, which is 0.2 world units.
        var frame = new Texture(5, 5, "frame") { IsSmooth = false };
        frame.Pixels.Fill(Red);
        for (var y = 1; y < 4; y++) for (var x = 1; x < 4; x++) frame[x, y] = Green;
        var view = AddSprite(new Sprite("frame", frame, new Vector2(0.5f, 0.5f), pixelsPerUnit: 5, border: Vector4.One), 5, 4);
        view.NineSliceSize = new Vector2(6, 4);
        var picture = DrawFrame();
        // The sprite reaches from x = 2 to 8 and from y = 2 to 6. First look at its left border, then at the upper one.
        Assert.Equal([Black, Red, Green], [GetPixel(picture, 1.95f, 4), GetPixel(picture, 2.15f, 4), GetPixel(picture, 2.25f, 4)]);
        Assert.Equal([Green, Red, Black], [GetPixel(picture, 5, 5.75f), GetPixel(picture, 5, 5.95f), GetPixel(picture, 5, 6.05f)]);
    }

    [Fact]
    public void SpritesAreCutOffBelowTheGroundLine()
    {
        // The sprite is four units wide and high. Its lower half is red on the left, its upper half blue.
        AddSprite(new Sprite("dots", fourPixels, default, pixelsPerUnit: 0.5f), 1, 1).HiddenBelowWorldY = 2;
        var picture = DrawFrame();
        Assert.Equal(Black, GetPixel(picture, 1.5f, 1.9f));
        Assert.Equal(Red, GetPixel(picture, 1.5f, 2.1f));
        Assert.Equal(Blue, GetPixel(picture, 1.5f, 4));
    }

    [Fact]
    public void ShapesAreVisibleOnlyInsideTheClipRectangle()
    {
        AddDrawable(new CallbackDrawable { DrawAction = list =>
        {
            list.ClipRect = new Rect(6, 2, 1, 1);
            // A triangle whose colour changes from black at x = 5 to white at x = 9.
            list.DrawTriangles([new(new(5, 1), Color.Black), new(new(9, 1), Color.White), new(new(5, 5), Color.Black)], [0, 1, 2],
                Matrix3x2.Identity, Color.White);
            // This rectangle is completely outside of the clip rectangle.
            list.DrawRectangle(new Rect(0, 0, 5, 1.5f), Matrix3x2.Identity, Color.White);
        } });
        var picture = DrawFrame();
        Assert.Equal(Black, GetPixel(picture, 1, 1));
        // To the left of the clip rectangle, below it, above it and to the right.
        Assert.Equal(Black, GetPixel(picture, 5.9f, 2.5f));
        Assert.Equal(Black, GetPixel(picture, 6.5f, 1.9f));
        Assert.Equal(Black, GetPixel(picture, 6.5f, 3.1f));
        Assert.Equal(Black, GetPixel(picture, 7.1f, 2.3f));
        // Inside, the triangle has the same colour as without clipping: 255 * (6.55 - 5) / (9 - 5) = 99.
        Assert.InRange(GetPixel(picture, 6.55f, 2.5f).R, 95, 105);
    }

    [Fact]
    public void ThingsAreDrawnOnlyWhereTheMaskIsOpaque()
    {
        // The mask is opaque except in its upper right quarter.
        var mask = new Sprite("dots", fourPixels, default, 1);
        AddDrawable(new CallbackDrawable { DrawAction = list =>
        {
            list.BeginMask(mask, new Rect(2, 2, 4, 4), Matrix3x2.Identity);
            list.DrawRectangle(new Rect(0, 0, 10, 8), Matrix3x2.Identity, Color.White);
            list.EndMask();
        } });
        var picture = DrawFrame();
        Assert.Equal([Pixel.White, Pixel.White], [GetPixel(picture, 2.5f, 2.5f), GetPixel(picture, 5.5f, 2.5f)]);
        Assert.Equal([Pixel.White, Black], [GetPixel(picture, 2.5f, 5.5f), GetPixel(picture, 5.5f, 5.5f)]);
        // Nothing is visible around the mask.
        Assert.Equal([Black, Black], [GetPixel(picture, 1.5f, 3), GetPixel(picture, 3, 6.5f)]);
    }

    [Fact]
    public void ShaderValuesComeFromDrawableThenMaterialThenGlobals()
    {
        // The shader of this test paints (_Mine + _Row[1]) * _Everybodys. With the values of CreateTestMaterial, this is (green + blue) * 0.5.
        // Then the shader adds the second pixel of _Data, which is 51 here, to the red part.
        var material = CreateTestMaterial();
        Assert.True(material.Has("_Mine"));
        Assert.False(material.Has("_Nobodys"));
        var data = new Texture(2, 1, "data", PixelFormat.R8) { IsSmooth = false };
        data.Bytes[1] = 51;
        material.Set("_Data", data);
        var white = new Sprite("white", Texture.White, default, 1);
        AddSprite(white, 1, 1, material: material);
        // This sprite has a value of its own for _Mine, red, which replaces the material's green.
        AddSprite(white, 3, 1, material: material).ShaderValues.Set("_Mine", new Color(1, 0, 0));
        var picture = DrawFrame();
        Assert.Equal(new Pixel(51, 128, 128), GetPixel(picture, 1.5f, 1.5f));
        Assert.Equal(new Pixel(128 + 51, 0, 128), GetPixel(picture, 3.5f, 1.5f));
    }

    [Fact]
    public void AShaderSeesATextureThatWasChangedOnASharedPage()
    {
        // Textures are packed into larger ones (shared pages). A shader can't read a part of a page, so it gets a copy of the texture.
        var material = CreateTestMaterial();
        AddSprite(new Sprite("white", Texture.White, default, 1), 1, 1, material: material);
        var texture = Texture.FromPixels(2, 1, [Red, Red]);
        AddSprite(new Sprite("data", texture, default, 1), 5, 1);
        // The shader paints the white sprite in the colour (0, 128, 128), and adds the red part of this texture.
        material.Set("_Data", texture);
        Assert.Equal([new Pixel(255, 128, 128), Red], [GetPixel(DrawFrame(), 1.5f, 1.5f), GetPixel(DrawFrame(), 5.5f, 1.5f)]);
        // The texture becomes green while the shader reads another one. Afterwards, the shader must not get the old red copy.
        material.Set("_Data", Texture.White);
        texture.Pixels.Fill(Green);
        texture.MarkChanged();
        Assert.Equal(Green, GetPixel(DrawFrame(), 5.5f, 1.5f));
        material.Set("_Data", texture);
        Assert.Equal(new Pixel(0, 128, 128), GetPixel(DrawFrame(), 1.5f, 1.5f));
    }

    [Fact]
    public void ChangedAndReplacedTexturesAreShownInTheNextFrame()
    {
        // 24 sprites in three rows, each one unit wide and on a texture of its own. Textures of different sizes are hard to fit on the shared pages.
        var views = new List<(SpriteView View, Pixel Color)>();
        var random = new Random(3);
        for (var i = 0; i < 24; i++)
        {
            var color = new Pixel((byte)random.Next(256), (byte)random.Next(256), (byte)random.Next(256));
            views.Add((AddSprite(CreateFilledSprite(size: random.Next(600, 1025), color), i % 8, i / 8), color));
        }
        foreach (var _ in new[] { 1, 2 })
        {
            var picture = DrawFrame();
            foreach (var (view, color) in views)
                Assert.Equal(color, GetPixel(picture, view.Object.Position.X + 0.5f, view.Object.Position.Y + 0.5f));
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
                    view.Sprite = CreateFilledSprite(size: random.Next(300, 1025), Blue);
                    views[i] = (view, Blue);
                }
            }
        }
    }

    [Fact]
    public void TheDarknessHidesThingsExceptInItsHoles()
    {
        SwitchCameraToWindow();
        Camera.AreasVisibleInDarkness.IsEnabled = true;
        Camera.AreasVisibleInDarkness.DarknessDrawOrder = 10;
        // A black cover hides everything below the order 10, except in its holes. The lamp has this order, so it is drawn above the cover.
        // With 0.1 pixels for each unit, the ground is ten units large.
        AddSprite(new Sprite("ground", Texture.White, default, pixelsPerUnit: 0.1f), 0, 0, order: 9);
        AddSprite(new Sprite("lamp", Texture.White, default, pixelsPerUnit: 1), 8, 6, order: 10).Color = Color.Parse("#ff0000");
        Renderer.Draw();
        var picture = Renderer.TakeScreenshot();
        Assert.Equal([Black, Red], [GetPixel(picture, 3, 3), GetPixel(picture, 8.5f, 6.5f)]);

        Camera.AreasVisibleInDarkness.AddCircle(new Vector2(3, 3), radius: 1);
        Camera.AreasVisibleInDarkness.AddRect(new Rect(6, 1, 1, 1));
        Renderer.Draw();
        picture = Renderer.TakeScreenshot();
        // Two points in the round hole, one in the rectangular hole, and the lamp.
        Assert.Equal([Pixel.White, Pixel.White], [GetPixel(picture, 3, 3), GetPixel(picture, 3.9f, 3)]);
        Assert.Equal([Pixel.White, Red], [GetPixel(picture, 6.5f, 1.5f), GetPixel(picture, 8.5f, 6.5f)]);
        // Two points just outside of the round hole, and one beside the rectangular hole.
        Assert.Equal([Black, Black, Black], [GetPixel(picture, 4.1f, 3), GetPixel(picture, 2.1f, 2.1f), GetPixel(picture, 7.1f, 1.5f)]);
    }

    [Fact]
    public void TilesAndCameraUseTheSameCoordinates()
    {
        var white = new Tile(new Sprite("white", Texture.White, default, 1), Color.White);
        var green = white with { Color = Color.Parse("#00ff00") };
        var layer = new SceneObject("tiles", SceneTree.SceneRoot) { Position = new Vector2(5, 4) }.Add<TileLayer>();
        // Two rows of three tiles. Tiles are counted from the layer's position, so the first one is at (5 - 2, 4 - 1) = (3, 3) in the world.
        layer.SetTiles(x: -2, y: -1, width: 3, height: 2, [white, null, white, null, green, null]);
        // This tile is outside of the picture, and far enough away to be stored in another block.
        layer[40, 0] = white;
        var picture = DrawFrame();
        Assert.Equal([Pixel.White, Black, Pixel.White], GetThreeTiles(3.5f));
        Assert.Equal([Black, Green, Black], GetThreeTiles(4.5f));
        Assert.Equal(new Vector2(45, 45), Camera.WorldToScreen(new Vector2(4.5f, 4.5f)));
        Assert.Equal(new Vector2(4.5f, 4.5f), Camera.ScreenToWorld(new Vector2(45, 45)));
        // The upper right corner of this block is the layer's position, (5, 4). So it contains the white tile at (3, 3), but not the one at (5, 3).
        layer.ClearBlock(-1, -1);
        picture = DrawFrame();
        Assert.Equal([Black, Pixel.White], [GetPixel(picture, 3.5f, 3.5f), GetPixel(picture, 5.5f, 3.5f)]);

        Pixel[] GetThreeTiles(float y) => [GetPixel(picture, 3.5f, y), GetPixel(picture, 4.5f, y), GetPixel(picture, 5.5f, y)];
    }

    [Fact]
    public void ACameraCanRenderOneObjectIntoATargetAndSaveIt()
    {
        var stage = AddStageAndWhiteGround();
        // The sprite fills the photo, because its middle is at (1, 1) and it is 2 units high. The camera is disabled, so it only draws when it's told to.
        var photo = new RenderTarget(4, 4);
        var camera = new SceneObject("camera", stage) { Position = Vector2.One }.Add<Camera>(c =>
            (c.Target, c.ViewHalfHeight, c.RootToDraw, c.IsEnabled) = (photo, 1, stage, false));
        camera.RenderToTarget();
        photo.DownloadPixels();
        // Red and green below, blue and nothing above. The ground isn't in the photo.
        Assert.Equal([new(255, 0, 0, 128), new(0, 255, 0, 128)], [photo[0, 0], photo[3, 0]]);
        Assert.Equal([new(0, 0, 255, 128), Pixel.Clear], [photo[0, 3], photo[3, 3]]);
        Assert.Equal(photo.Pixels, SaveAndReadPng(photo).Pixels);
    }

    [Fact]
    public void AnObjectWithAStageIsHiddenFromTheMainCamera()
    {
        AddStageAndWhiteGround();
        Assert.Equal(Pixel.White, GetPixel(DrawFrame(), 3.5f, 0.5f));
    }

    [Fact]
    public void FramesAllocateNothingAfterWarmUp()
    {
        // Use much of the renderer: sprites of two materials, in sorting groups, some cut off below y = 3.3. All move, and some appear and disappear.
        var crowd = new List<SceneObject>();
        for (var i = 0; i < 300; i++)
        {
            var one = AddSprite(new Sprite("dots", fourPixels, default, 1), i % 10, i / 40, material: i % 3 == 0 ? Material.Additive : null);
            one.HiddenBelowWorldY = i % 5 == 0 ? 3.3f : null;
            one.Object.Add<SortGroup>(g => g.DrawOrder = i % 2);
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

    /// <summary>Adds a stage, which only its own camera draws. It shows the four pixels half transparent, with their lower left corner at (3, 0).</summary>
    private SceneObject AddStageAndWhiteGround()
    {
        var stage = new SceneObject("stage", SceneTree.SceneRoot) { Position = new Vector2(3, 0) };
        stage.Add<Stage>();
        stage.Add<SpriteView>(v => (v.Sprite, v.Color) = (new Sprite("dots", fourPixels, default, 1), new Color(1, 1, 1, 0.5f)));
        AddSprite(new Sprite("ground", Texture.White, default, pixelsPerUnit: 0.1f), 0, 0, order: -1);
        return stage;
    }

    private static Material CreateTestMaterial()
    {
        Shader.AddAssembly(typeof(PictureTests).Assembly);
        var material = new Material("Tests/Values");
        material.Set("_Mine", new Color(0, 1, 0));
        material.Set("_Row", [default, new Vector4(0, 0, 1, 0)]);
        Shader.Globals.Set("_Everybodys", 0.5f);
        return material;
    }

    private static Texture SaveAndReadPng(Texture picture)
    {
        using var folder = new TestFolder();
        PictureFile.WritePng(picture, folder.GetFilePath("picture.png"));
        return PictureFile.Read(folder.GetFilePath("picture.png"));
    }

    private static Sprite CreateFilledSprite(int size, Pixel color)
    {
        var texture = new Texture(size, size, "filled");
        texture.Pixels.Fill(color);
        return new Sprite("filled", texture, default, size);
    }

    private static SpriteView AddSprite(Sprite sprite, float x, float y, int order = 0, Material? material = null)
    {
        var sceneObject = new SceneObject(sprite.Name, SceneTree.SceneRoot) { Position = new Vector2(x, y) };
        return sceneObject.Add<SpriteView>(v => (v.Sprite, v.DrawOrder, v.Material) = (sprite, order, material));
    }

    private static void AddDrawable(CallbackDrawable painter) => new SceneObject("painter", SceneTree.SceneRoot).Add(painter);

    /// <summary>Returns the upper left 2 × 2 pixels of a texture. The lower row is black, so that wrongly placed textures are noticed.</summary>
    private static Sprite CreateSpriteFromTopOfTexture(int textureHeight, Pixel topRowColor, bool isKeptOffSharedPages)
    {
        // Like a baked atlas, the texture is exactly as wide as a shared page.
        var pixels = new Pixel[SharedPages.Width * textureHeight];
        pixels.AsSpan().Fill(Black);
        // The top row is stored last.
        pixels.AsSpan(^SharedPages.Width..).Fill(topRowColor);
        var bytes = System.Runtime.InteropServices.MemoryMarshal.AsBytes(pixels.AsSpan()).ToArray();
        var texture = new Texture(SharedPages.Width, textureHeight)
        {
            IsSmooth = false, IsKeptOffSharedPages = isKeptOffSharedPages, OpenSource = () => new MemoryStream(bytes),
        };
        return new Sprite("top rows", texture, area: new Rect(0, textureHeight - 2, 2, 2), default, 1);
    }

    /// <summary>Returns the colours of the two rows of the sprite at (1, 1).</summary>
    private static Pixel[] GetUpperAndLowerPixelOfSprite(Texture picture) => [GetPixel(picture, 1.5f, 2.5f), GetPixel(picture, 1.5f, 1.5f)];

    /// <summary>Returns the pixels of a 2 × 2 sprite that stands on (x, y): lower left, lower right, upper left and upper right.</summary>
    private static Pixel[] GetTwoByTwoPixelsAbove(Texture picture, float x, float y)
    {
        var (left, right, lower, upper) = (x - 0.5f, x + 0.5f, y + 0.5f, y + 1.5f);
        return [GetPixel(picture, left, lower), GetPixel(picture, right, lower), GetPixel(picture, left, upper), GetPixel(picture, right, upper)];
    }

    private sealed class CallbackDrawable : Drawable
    {
        public required Action<DrawList> DrawAction { get; init; }

        public override Rect LocalBounds => new(0, 0, 10, 8);

        protected internal override void Draw(DrawList list, int part) => DrawAction(list);
    }
}
