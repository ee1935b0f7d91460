using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Text;

public sealed class TextPictureTests : PictureTest
{
    private const int PictureWidthPx = 240, PictureHeightPx = 60;
    private static readonly Color Red = new(1, 0, 0);
    private static readonly Pixel White = Pixel.White;

    private readonly TextBlock block = new() { Text = "등불 Wave ネコ", IsWrapped = false, BoxSize = new Vector2(PictureWidthPx, PictureHeightPx) };

    [Fact]
    public void TextIsSharpBetweenPixelsAndAfterAZoom()
    {
        // A text that is moved by less than a pixel looks the same, because its letters are placed on whole pixels.
        var sharp = Render();
        Assert.Contains(White, sharp);
        Assert.Equal(sharp, Render(Matrix3x2.CreateTranslation(0.4f, -0.3f)));

        // Large bold letters are made heavier than small ones, so compare letters that aren't bold.
        block.IsBold = false;
        // After some frames with the new scale, the text must be as sharp as a text of half the font size.
        var zoomed = Matrix3x2.CreateScale(0.5f);
        for (var i = 0; i < 15; i++)
        {
            Clock.Advance(0.01f);
            Render(zoomed);
        }
        var half = new TextBlock { Text = block.Text, IsWrapped = false, IsBold = false, FontSize = block.FontSize / 2, BoxSize = block.BoxSize / 2 };
        Assert.Equal(Render(half, Matrix3x2.Identity), Render(zoomed));
    }

    [Fact]
    public void OutlineIsBehindAllLetters()
    {
        block.Text = "WAVE광맥";
        var plain = Render();
        block.Outline = new TextOutline(Red);
        var outlined = Render();

        Assert.True(outlined.Count(p => p == new Pixel(255, 0, 0)) > 100);
        // The outline of a letter doesn't cover its neighbours, so everything that was white before still is.
        Assert.All(plain.Zip(outlined).Where(p => p.First == White), p => Assert.Equal(White, p.Second));
    }

    [Fact]
    public void VisibleCharacterCountHidesTheRestWithoutMovingAnything()
    {
        block.Text = "<color=#ff0000>가</color><mark=#0000ff>나 다</mark>라";
        var all = Render();
        block.VisibleCharacterCount = 2;
        var some = Render();

        // Only "가" and "나" are visible. The hidden characters begin with the space after them.
        var end = (int)block.GetCaretPosition(block.Text.IndexOf(' ')).X;
        for (var i = 0; i < all.Length; i++)
        {
            var x = i % PictureWidthPx;
            // Skip the pixel columns where the visible and the hidden characters meet, because both may touch them.
            if (x < end - 1) Assert.Equal(all[i], some[i]);
            else if (x > end) Assert.Equal(Pixel.Clear, some[i]);
        }
        Assert.Contains(new Pixel(255, 0, 0), some);
        Assert.Contains(new Pixel(0, 0, 255), some);
        Assert.Contains(White, some);
    }

    [Fact]
    public void LettersArePaintedAgainAfterTheirSheetWasRemoved()
    {
        var before = Render();
        // Only a few letters this large fit into a glyph texture. The many new textures must not change how the first text looks.
        var crowd = new TextBlock { FontSize = 230, IsWrapped = false };
        for (var i = 0; i < 100; i++)
        {
            Clock.Advance(0.01f);
            crowd.Text = ((char)('가' + i)).ToString();
            Render(crowd, Matrix3x2.Identity);
            Renderer.Draw();
        }

        Assert.Equal(before, Render());
    }

    [Fact]
    public void WorldTextIsCentredOnItsObjectAndScalesWithItsFontSize()
    {
        var view = new SceneObject("text", SceneTree.SceneRoot) { Position = new Vector2(5, 4) }.Add<TextView>();
        view.Text = "■";
        view.FontSize = 20;
        var width = view.PreferredWidth;
        var small = DrawFrame().Pixels.ToArray().Count(p => p == White);
        Assert.Equal(White, GetPixel(DrawFrame(), 5, 4));
        Assert.Equal(new Vector2(5, 4), view.Bounds.Center);

        view.FontSize = 40;
        Assert.Equal(2 * width, view.PreferredWidth, 0.001f);
        // Twice the font size covers about four times the area.
        Assert.InRange(DrawFrame().Pixels.ToArray().Count(p => p == White), small * 3, small * 5);
    }

    [Fact]
    public void DrawingTheSameTextsAgainAllocatesNothing()
    {
        string[] texts = ["<color=#ff0000>1,204</color> 광맥", "<size=70%>▲</size> 1,205 광맥"];
        block.Outline = new TextOutline(Red);
        var list = DrawList.Dummy;
        list.BeginPass(target: null, PictureWidthPx, new Rect(0, 0, PictureWidthPx, PictureHeightPx), clear: null, yDown: false);
        for (var i = 0; i < 20; i++) Step(i);
        var bytes = Garbage.MeasureAllocatedBytes(() =>
        {
            for (var i = 0; i < 50; i++) Step(i);
        });
        list.EndPass();

        Assert.Equal(0, bytes);

        // Changes colour, opacity, position, scale and text. The texts repeat.
        void Step(int i)
        {
            Clock.Advance(0.01f);
            block.Color = new Color(1, i % 3, 0, 0.5f);
            block.Text = texts[i / 10 % 2];
            block.Draw(list, Matrix3x2.CreateScale(1 + i % 5 * 0.1f) * Matrix3x2.CreateTranslation(i, 0));
        }
    }

    private Pixel[] Render(Matrix3x2? place = null) => Render(block, place ?? Matrix3x2.Identity);

    // Draws the text with one pixel per unit.
    private static Pixel[] Render(TextBlock text, Matrix3x2 place)
    {
        using var target = new RenderTarget(PictureWidthPx, PictureHeightPx);
        text.Draw(target.BeginDrawing(new Rect(0, 0, PictureWidthPx, PictureHeightPx), Color.Clear), place);
        target.EndDrawing();
        target.DownloadPixels();
        return target.Pixels.ToArray();
    }
}
