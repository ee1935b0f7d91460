using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Painting;

/// <summary>Stones, boards, crystals, grass and fires, which appear all over the world.</summary>
public static partial class Strokes
{
    /// <summary>A rounded stone with a highlight.</summary>
    public static Dots Stone(this Dots d, float x, float y, float rx, float ry, SKColor? colour = null) =>
        d.PaintLayer(o => o.Oval(x, y, rx, ry, colour ?? Rock)
            .PaintOnPainted(m => m.Oval(x - rx * .3f, y - ry * .45f, rx * .4f, ry * .28f, (colour ?? Rock).Lighten(.4f))), shadeWidth: 1);

    /// <summary>A sawn board with one or two lines of grain.</summary>
    public static Dots Board(this Dots d, float x, float y, float w, float h, SKColor colour) => d.PaintLayer(o =>
    {
        o.Rect(x, y, w, h, colour);
        if (w >= h) o.Rect(x + w * .2f, y + h * .5f, w * .35f, 1, colour.Darken(.22f));
        else o.Rect(x + w * .5f, y + h * .2f, 1, h * .35f, colour.Darken(.22f));
    }, shadeWidth: 1, edgeDarkness: .75f);

    /// <summary>A lying log. Its cut end is at (x1, y1).</summary>
    public static Dots WoodenLog(this Dots d, float x0, float y0, float x1, float y1, float radius, SKColor? bark = null) =>
        d.PaintLayer(o =>
        {
            var wood = bark ?? Bark;
            o.Line(wood, radius * 2, x0, y0, x1, y1);
            float seamX = x0 * .7f + x1 * .3f, seamY = y0 * .7f + y1 * .3f, endX = x0 * .4f + x1 * .6f, endY = y0 * .4f + y1 * .6f;
            o.PaintOnPainted(m => m.Line(wood.Darken(.25f), 1, seamX, seamY, endX, endY)
                .Oval(x1, y1, radius * .9f, radius, Hay).Oval(x1, y1, radius * .4f, radius * .45f, Oak));
        }, shadeWidth: 1);

    /// <summary>A pointed crystal that rises from (x, y). Its left side is lit.</summary>
    public static Dots Shard(this Dots d, float x, float y, float halfWidth, float height, float degrees, SKColor colour) =>
        d.PaintAt(x, y, degrees, q => q.PaintLayer(o =>
        {
            float tip = -halfWidth * .1f, left = -height * .62f, middle = -height * .5f;
            o.Path(colour, $"M{-halfWidth} 2 L{-halfWidth} {left} L{tip} {-height} L{halfWidth} {-height * .56f} L{halfWidth} 2 Z");
            o.PaintOnPainted(m => m
                .Path(colour.Darken(.28f),
                    $"M{halfWidth * .25f} 3 L{halfWidth * .25f} {middle} L{tip} {-height} L{halfWidth * 2} {middle} L{halfWidth * 2} 3 Z")
                .Path(Mix(colour, White, .55f),
                    $"M{-halfWidth * 1.2f} 2 L{-halfWidth * 1.2f} {left} L{tip} {-height} L{-halfWidth * .35f} {middle} L{-halfWidth * .45f} 2 Z"));
        }, shadeWidth: 0));

    /// <summary>A tuft of grass or a fern: blades that fan out from (x, y).</summary>
    public static Dots Tuft(this Dots d, float x, float y, float maxHeight, SKColor colour, int blades = 5)
    {
        for (int i = 0; i < blades; i++)
        {
            // "lean" is from -1 (left) to 1 (right). The farther outside a blade is, the more it leans and the shorter it is.
            float lean = (i + .5f) / blades * 2 - 1, height = maxHeight * (1 - lean * lean * .45f);
            d.Path(i % 2 == 0 ? colour : colour.Darken(.2f),
                $"M{x + lean * maxHeight * .25f - 1} {y} L{x + lean * maxHeight * .9f} {y - height} L{x + lean * maxHeight * .25f + 1.2f} {y} Z");
        }
        return d;
    }

    /// <summary>A small flower: petals around a yellow centre.</summary>
    public static Dots Flower(this Dots d, float x, float y, SKColor petal, float radius = 1.5f) =>
        d.Rect(x - radius, y - radius * .34f, radius * 2, radius * .8f, petal).Rect(x - radius * .34f, y - radius, radius * .8f, radius * 2, petal)
            .Rect(x - .5f, y - .5f, 1, 1, LampYellow);

    /// <summary>A round glow in five visible steps, for additive blending.</summary>
    public static Dots CreateGlow(int size, SKColor colour)
    {
        var d = new Dots(size, size);
        for (int y = 0; y < size; y++)
            for (int x = 0; x < size; x++)
            {
                // 1 in the middle, 0 at the edge
                float brightness = 1 - MathF.Sqrt(MathF.Pow(x + .5f - size / 2f, 2) + MathF.Pow(y + .5f - size / 2f, 2)) * 2 / size;
                const int steps = 5, alphaPerStep = 26;
                if (brightness > 0) d[x, y] = colour.WithAlpha((byte)(MathF.Ceiling(brightness * steps) * alphaPerStep));
            }
        return d;
    }
}
