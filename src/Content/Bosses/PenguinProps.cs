using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

/// <summary>Paints the penguin's ice: icicles, barriers, snowballs, traps and prisons.</summary>
public static class PenguinProps
{
    private const int SnowballFrameCount = 12, TrapFrameCount = 3;

    private static readonly SKColor Snow = Hex("#f6fbff"), Shade = Hex("#c4dcef"), DeepShade = Hex("#aac6dc"), Rim = Hex("#4d6f92"),
        Ice = Hex("#bfe8fb"), IceDeep = Hex("#5fa4d8"), Frost = Hex("#f2fcff"), SpikeIce = Hex("#cdeeff"),
        SpikeRim = Hex("#3d6488");

    /// <summary>Dents in a snowball. The angle is in radians. The distance from the middle and the radius are shares of the ball's radius.</summary>
    private static readonly (float Angle, float Distance, float Radius)[] SnowballDents =
    [
        (4.05f, .62f, .14f), (5.25f, .5f, .09f), (3.2f, .76f, .1f), (2.75f, .2f, .08f), (.15f, .36f, .15f), (2, .62f, .12f),
        (.95f, .78f, .09f),
    ];

    public static IEnumerable<AtlasSprite> PaintAll() =>
    [
        new("Boss/Penguin/ice-barrier", Picture.PivotAtFoot(PaintIceBarrier())),
        new("Boss/Penguin/falling-icicle", Picture.PivotAtFoot(PaintIcicle(23, 48, pointsDown: true))),
        new("Boss/Penguin/falling-icicle-big", Picture.PivotAtFoot(PaintIcicle(30, 62, pointsDown: true))),
        new("Boss/Penguin/gale-icicle", Picture.PivotAtFoot(PaintIcicle(20, 36, pointsDown: false))),
        new("Boss/Penguin/prison-crystal", Picture.PivotAtFoot(PaintIcePrison())),
        new("Boss/Penguin/prison-crystal-red", Picture.PivotAtFoot(ColourRed(PaintIcePrison()))),
        new("Boss/Penguin/prison-sparkle", Picture.PivotInMiddle(PaintSparkle())),
        .. Enumerable.Range(0, SnowballFrameCount).Select(static i => new AtlasSprite($"boss-snowball/{i}", Picture.PivotInMiddle(PaintSnowball(35, i)))),
        .. Enumerable.Range(0, SnowballFrameCount).Select(static i => new AtlasSprite($"boss-snowball-small/{i}", Picture.PivotInMiddle(PaintSnowball(31, i)))),
        .. Enumerable.Range(0, TrapFrameCount).Select(static i =>
            new AtlasSprite($"boss-ice-trap/{i}", Picture.PivotAtFoot(PaintIceSpikeTrap((i + 1f) / TrapFrameCount)))),
        new("boss-flake", Picture.PivotInMiddle(PaintSnowflake())),
    ];

    /// <summary>Paints one frame of a rolling snowball. Only its dents rotate; the light stays where it is.</summary>
    private static Dots PaintSnowball(int radius, int frame)
    {
        var d = new Dots(2 * radius + 2, 2 * radius + 2);
        d.Canvas.Translate(radius + 1, radius + 1);
        return d.Oval(0, 0, radius, radius, DeepShade).PaintOnPainted(o =>
        {
            // Light from the upper left
            o.Oval(-.04f * radius, -.05f * radius, radius, radius, Shade).Oval(-.16f * radius, -.2f * radius, radius * .94f, radius * .92f, Snow);
            foreach (var (angle, distance, size) in SnowballDents)
            {
                var (sin, cos) = MathF.SinCos(angle + frame * MathF.Tau / SnowballFrameCount);
                var (x, y, wide) = (distance * radius * cos, distance * radius * sin, size * radius);
                // A dent: its lit lower edge, its dark upper edge and its bottom
                o.Oval(x + 1, y + 1, wide, wide * .8f, White).Oval(x, y, wide, wide * .8f, DeepShade.Lighten(.15f))
                    .Oval(x + .6f, y + .8f, wide * .66f, wide * .5f, Hex("#d4e6f4"));
            }
        }).Outline(Rim);
    }

    /// <summary>Paints spikes of ice that come out of the ground.</summary>
    /// <param name="heightScale">1 for spikes that are fully grown.</param>
    private static Dots PaintIceSpikeTrap(float heightScale)
    {
        var d = new Dots(36, 34);
        d.Canvas.Translate(18, 29);
        (float X, float Y, float Height, float HalfWidth)[] spikes = [(-4, -6, 15, 4.5f), (10, -3, 20, 5.5f), (-11, -2, 22, 6), (6, 1, 17, 5), (0, 3, 29, 7)];
        foreach (var (x, y, height, halfWidth) in spikes)
        {
            var top = y - height * heightScale;
            // Each spike is white on its left side and dark on its right side.
            d.PaintLayer(o => o.Polygon(SpikeIce, x - halfWidth, y, x, top, x + halfWidth, y).PaintOnPainted(m => m
                .Polygon(White, x - halfWidth - 1, y, x, top, x - halfWidth * .1f, y)
                .Polygon(Hex("#7fb6de"), x + halfWidth * .35f, y, x, top, x + halfWidth + 1, y)), shadeWidth: 0);
        }
        return d.Outline(SpikeRim);
    }

    private static Dots PaintIceBarrier()
    {
        var d = new Dots(46, 66);
        d.Canvas.Translate(23, 64);
        return d.Shard(-12, 0, halfWidth: 7, height: 40, degrees: -9, IceDeep.Lighten(.3f)).Shard(12, 0, 7, 36, 10, IceDeep.Lighten(.3f))
            .Shard(0, 0, 10, 62, 0, Ice)
            .Shard(-8, 0, 5, 22, -16, Frost).Shard(9, 0, 5, 18, 18, Frost).OutlineNonInkPixels();
    }

    private static Dots PaintIcicle(int width, int height, bool pointsDown)
    {
        var d = new Dots(width, height);
        d.Canvas.Translate(width / 2f, pointsDown ? 1 : height - 1);
        d.Canvas.Scale((width - 2) / 20f, (pointsDown ? 1 : -1) * (height - 2) / 40f);
        d.Path(Ice, "M-10 2 L-6 0 L0 3 L6 0 L10 2 L7 14 L3 27 L0 40 L-4 26 L-8 12 Z")
            .PaintOnPainted(o => o.Path(Frost, "M-10 0 L-2 2 L-3 24 L0 40 L-6 24 Z").Path(IceDeep, "M4 0 L11 0 L8 14 L1 40 L3 20 Z"));
        return d.Outline();
    }

    private static Dots PaintIcePrison()
    {
        // A tall block of ice. The hero is caught inside.
        var d = new Dots(38, 66);
        d.Path(Ice, "M19 1 L36 17 L36 49 L19 64 L2 49 L2 17 Z");
        // Cut edges: light on the left, dark on the right
        d.PaintOnPainted(o => o.Path(Frost, "M19 1 L2 17 L12 22 L19 12 Z").Path(Ice.Lighten(.4f), "M2 17 L12 22 L12 45 L2 49 Z")
            .Path(IceDeep.Lighten(.25f), "M36 17 L27 22 L27 45 L36 49 Z").Path(IceDeep, "M19 64 L36 49 L27 45 L19 54 Z")
            .Path(IceDeep.Lighten(.4f), "M2 49 L12 45 L19 54 L19 64 Z"));
        // Reflection
        d.PaintOnPainted(o => o.Rect(15, 24, 2, 12, White).Rect(15, 38, 2, 3, White));
        return d.Outline();
    }

    /// <summary>Colours a crystal red, but keeps its light and dark parts. Red means that the hero can't break the crystal.</summary>
    private static Dots ColourRed(Dots d) => d.SetPixels((x, y) =>
    {
        if (!d.IsPainted(x, y)) return null;
        var c = d[x, y];
        var light = (.3f * c.Red + .59f * c.Green + .11f * c.Blue) / 255;
        return new SKColor((byte)(255 * MathF.Min(.42f + .62f * light, 1)), (byte)(82 * light), (byte)(82 * light), c.Alpha);
    });

    private static Dots PaintSparkle() => new Dots(13, 13).Star(6.5f, 6.5f, 6.5f, Hex("#9fe4ff"), points: 4, innerShare: .34f)
        .Star(6.5f, 6.5f, 4.4f, White, 4, .4f);

    private static Dots PaintSnowflake() => new Dots(13, 13).SetPixelsFromText(1, 1,
        ".....#...../...#.#.#.../.#..###..#./.##..#..##./...#.#.#.../....###..../" +
        "...#.#.#.../.##..#..##./.#..###..#./...#.#.#.../.....#.....",
        ('#', Hex("#e8fbff"))).Outline(Hex("#3f78ac"));
}
