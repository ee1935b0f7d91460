using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Painting;

/// <summary>Small things that grow and lie all over the world.</summary>
public static class Strokes
{
    /// <summary>A cut gem or ice spike that stands on (x, y).</summary>
    public static Dots Shard(this Dots d, float x, float y, float w, float h, float degrees, SKColor c) =>
        d.Placed(x, y, degrees, q => q.Layer(o =>
    {
        o.Path(c, $"M{-w} 0 L{-w} {-h * .68f} L0 {-h} L{w} {-h * .62f} L{w} 0 Z");
        o.Inside(
            m => m.Path(
                Mix(c, White, .6f), $"M{-w} 0 L{-w} {-h * .68f} L0 {-h} L{-w * .25f} {-h * .55f} L{-w * .25f} 0 Z")
                .Path(c.Dim(.25f), $"M{w * .5f} 0 L{w * .4f} {-h * .55f} L{w} {-h * .62f} L{w} 0 Z"));
    }, 0, 1));
}
