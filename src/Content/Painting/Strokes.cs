using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Painting;

/// <summary>Stones, boards, crystals, grass and fires, which appear all over the world.</summary>
public static partial class Strokes
{
    /// <summary>A rounded stone with a highlight.</summary>
    public static Dots Stone(this Dots d, float x, float y, float rx, float ry, SKColor? c = null) =>
        d.Layer(o => o.Oval(x, y, rx, ry, c ?? Rock)
            .Inside(m => m.Oval(x - rx * .3f, y - ry * .45f, rx * .4f, ry * .28f, (c ?? Rock).Lit(.4f))), 1);

    /// <summary>A sawn board with one or two lines of grain.</summary>
    public static Dots Board(this Dots d, float x, float y, float w, float h, SKColor c) => d.Layer(o =>
    {
        o.Rect(x, y, w, h, c);
        if (w >= h) o.Rect(x + w * .2f, y + h * .5f, w * .35f, 1, c.Dim(.22f));
        else o.Rect(x + w * .5f, y + h * .2f, 1, h * .35f, c.Dim(.22f));
    }, 1, .75f);

    /// <summary>A lying log. Its cut end is at (x1, y1).</summary>
    public static Dots Log(this Dots d, float x0, float y0, float x1, float y1, float r, SKColor? bark = null) =>
        d.Layer(o =>
        {
            var wood = bark ?? Bark;
            o.Line(wood, r * 2, x0, y0, x1, y1);
            float seamX = x0 * .7f + x1 * .3f, seamY = y0 * .7f + y1 * .3f, endX = x0 * .4f + x1 * .6f, endY = y0 * .4f + y1 * .6f;
            o.Inside(m => m.Line(wood.Dim(.25f), 1, seamX, seamY, endX, endY)
                .Oval(x1, y1, r * .9f, r, Hay).Oval(x1, y1, r * .4f, r * .45f, Oak));
        }, 1);

    /// <summary>A pointed crystal that rises from (x, y). Its left side is lit.</summary>
    public static Dots Shard(this Dots d, float x, float y, float r, float height, float lean, SKColor c) =>
        d.Placed(x, y, lean, q => q.Layer(o =>
        {
            float tip = -r * .1f, left = -height * .62f, middle = -height * .5f;
            o.Path(c, $"M{-r} 2 L{-r} {left} L{tip} {-height} L{r} {-height * .56f} L{r} 2 Z");
            o.Inside(m => m
                .Path(c.Dim(.28f), $"M{r * .25f} 3 L{r * .25f} {middle} L{tip} {-height} L{r * 2} {middle} L{r * 2} 3 Z")
                .Path(Mix(c, White, .55f), $"M{-r * 1.2f} 2 L{-r * 1.2f} {left} L{tip} {-height} L{-r * .35f} {middle} L{-r * .45f} 2 Z"));
        }, 0));

    /// <summary>A tuft of grass or a fern: blades that fan out from (x, y).</summary>
    public static Dots Tuft(this Dots d, float x, float y, float size, SKColor c, int blades = 5)
    {
        for (int i = 0; i < blades; i++)
        {
            float a = (i + .5f) / blades * 2 - 1, h = size * (1 - a * a * .45f);
            d.Path(i % 2 == 0 ? c : c.Dim(.2f),
                $"M{x + a * size * .25f - 1} {y} L{x + a * size * .9f} {y - h} L{x + a * size * .25f + 1.2f} {y} Z");
        }
        return d;
    }

    /// <summary>A small flower: petals around a yellow centre.</summary>
    public static Dots Bloom(this Dots d, float x, float y, SKColor petal, float r = 1.5f) =>
        d.Rect(x - r, y - r * .34f, r * 2, r * .8f, petal).Rect(x - r * .34f, y - r, r * .8f, r * 2, petal)
            .Rect(x - .5f, y - .5f, 1, 1, Lamp);

    /// <summary>A round glow in five visible steps, for additive blending.</summary>
    public static Dots Glow(int size, SKColor c)
    {
        var d = new Dots(size, size);
        for (int y = 0; y < size; y++)
            for (int x = 0; x < size; x++)
            {
                float q =
                    1 - MathF.Sqrt(MathF.Pow(x + .5f - size / 2f, 2) + MathF.Pow(y + .5f - size / 2f, 2)) * 2 / size;
                if (q > 0) d[x, y] = c.WithAlpha((byte)(MathF.Ceiling(q * 5) * 26));
            }
        return d;
    }
}
