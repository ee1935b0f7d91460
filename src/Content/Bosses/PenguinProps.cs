using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

/// <summary>What the penguin rolls, and what its icicles leave on the ground.</summary>
public static class PenguinProps
{
    private const int Turn = 12, Steps = 3;

    private static readonly SKColor Snow = Hex("#f6fbff"), Shade = Hex("#c4dcef"), Deep = Hex("#aac6dc"), Rim = Hex("#4d6f92"),
        Ice = Hex("#cdeeff"), IceRim = Hex("#3d6488");

    /// <summary>Hollows in the snow: direction, way from the middle and size, in parts of the ball.</summary>
    private static readonly (float Way, float Far, float R)[] Hollows =
        [(4.05f, .62f, .14f), (5.25f, .5f, .09f), (3.2f, .76f, .1f), (2.75f, .2f, .08f), (.15f, .36f, .15f), (2.0f, .62f, .12f), (.95f, .78f, .09f)];

    public static IEnumerable<Sketch> All() =>
    [
        .. Enumerable.Range(0, Turn).Select(static i => new Sketch($"boss-snowball/{i}", Picture.Middle(Ball(35, i)))),
        .. Enumerable.Range(0, Turn).Select(static i => new Sketch($"boss-snowball-small/{i}", Picture.Middle(Ball(31, i)))),
        .. Enumerable.Range(0, Steps).Select(static i => new Sketch($"boss-ice-trap/{i}", Picture.Foot(Trap((i + 1f) / Steps)))),
        new("boss-flake", Picture.Middle(Flake())),
    ];

    /// <summary>A twelfth of a turn to the right with each step; the light stays where it is.</summary>
    private static Dots Ball(int r, int step)
    {
        var d = new Dots(2 * r + 2, 2 * r + 2);
        d.C.Translate(r + 1, r + 1);
        return d.Oval(0, 0, r, r, Deep).Inside(o =>
        {
            o.Oval(-.04f * r, -.05f * r, r, r, Shade).Oval(-.16f * r, -.2f * r, r * .94f, r * .92f, Snow);
            foreach (var (way, far, size) in Hollows)
            {
                var (sin, cos) = MathF.SinCos(way + step * MathF.Tau / Turn);
                var (x, y, wide) = (far * r * cos, far * r * sin, size * r);
                o.Oval(x + 1, y + 1, wide, wide * .8f, White).Oval(x, y, wide, wide * .8f, Deep.Lit(.15f))
                    .Oval(x + .6f, y + .8f, wide * .66f, wide * .5f, Hex("#d4e6f4"));
            }
        }).Outline(Rim);
    }

    /// <summary>Spikes on their way out of the ground.</summary>
    private static Dots Trap(float risen)
    {
        var d = new Dots(36, 34);
        d.C.Translate(18, 29);
        (float X, float Y, float High, float R)[] spikes = [(-4, -6, 15, 4.5f), (10, -3, 20, 5.5f), (-11, -2, 22, 6), (6, 1, 17, 5), (0, 3, 29, 7)];
        foreach (var (x, y, high, r) in spikes)
        {
            var top = y - high * risen;
            d.Layer(o => o.Poly(Ice, x - r, y, x, top, x + r, y).Inside(m => m
                .Poly(White, x - r - 1, y, x, top, x - r * .1f, y).Poly(Hex("#7fb6de"), x + r * .35f, y, x, top, x + r + 1, y)), 0);
        }
        return d.Outline(IceRim);
    }

    private static Dots Flake() => new Dots(13, 13).Bits(1, 1,
        "....#.#..../.#...#...#./..#..#..#../...#.#.#.../#...###...#/.##########/#...###...#/...#.#.#.../..#..#..#../.#...#...#./....#.#....",
        ('#', Hex("#e8fbff"))).Outline(Hex("#3f78ac"));
}
