using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Strokes;

namespace Lampwarren.Content.Places;

/// <summary>
/// Paints the hazards on the floor of the cave. The origin of a flat thing is its middle. The origin of a standing thing is the middle of
/// its lower edge. One unit is one pixel.
/// </summary>
public static partial class HazardArt
{
    private static readonly SKColor Bud = Hex("#b878e0"), Gas = Hex("#b8e070"), Basalt = Hex("#6f5862"),
        Lava = Hex("#ff8a34"), DeepBlue = Hex("#3f78b8"), Violet = Hex("#b07cf0"), Thorn = Hex("#fff0c0");

    public static readonly Piece[] All =
    [
        new("moss-vine", 46, 24, PaintVine) { HeightBelowOriginPx = 12 },
        new("moss-spore-bush", 44, 38, d => PaintBush(d, hasSpores: true)),
        new("moss-cleared-bush", 44, 38, d => PaintBush(d, hasSpores: false)),
        new("moss-gas-fissure", 52, 30, PaintFissure) { HeightBelowOriginPx = 14 },
        new("hell-vent-cold", 52, 32, PaintVent) { HeightBelowOriginPx = 14 },
        new("hell-vent-hot", 52, 32, PaintVentGlow) { HeightBelowOriginPx = 14, OutlineColour = Piece.NoOutline },
        new("hell-vent-front", 52, 32, d => PaintVentRocks(d, isOnlyFront: true)) { HeightBelowOriginPx = 14 },
        new("frost-statue-illustrated", 38, 52, PaintStatue),
        new("laser-tower-illustrated", 28, 44, PaintTower),
    ];

    /// <summary>
    /// Small sprites for the hazards. The game scales each sprite by its ScaleInGame. The atlas gives the sprite more pixels per unit by the same
    /// factor, because its pixels would otherwise differ in size from those of other sprites.
    /// </summary>
    public static readonly (Piece Piece, float ScaleInGame)[] SpritesScaledInGame =
    [
        (new("stump", 28, 20, PaintTowerStump), 1),
        (new("snowball", 34, 34, PaintSnowball), 1.3f),
        (new("bee", 34, 24, PaintBee), .8f),
        (new("comb", 13, 12, d => PaintHoneycombCell(d, isFull: true)), .6f),
        (new("combE", 13, 12, d => PaintHoneycombCell(d, isFull: false)), .6f),
        (new("warn", 12, 24, PaintExclamationMark), 1),
    ];

    // ---- Forest ----

    private static void PaintVine(Dots d)
    {
        // Stems
        d.PaintLayer(o => o.Line(Fern, 3, -20, 4, -12, 6, -4, 0, 4, -4, 12, 0, 19, -4).Line(Fern, 2.6f, -17, -4, -8, -3, 0, 4, 8, 7, 17, 6), shadeWidth: 1);
        d.Line(Leaf, 1, -18, 2, -12, 4, -4, -2, 3, -6).Line(Leaf, 1, -14, -5, -8, -4);
        // Thorns, which point up (-1) or down (1)
        foreach (var (x, y, direction) in ((float, float, int)[])[(-15, 3, -1), (-8, 1, -1), (0, -4, -1), (9, -3, -1), (15, -4, -1),
            (-12, 7, 1), (3, 8, 1), (12, 9, 1), (-10, -5, -1)])
            d.Path(Thorn, $"M{x - 2.2f} {y + direction} L{x + 1.4f} {y + direction * 5.6f} L{x + 2.2f} {y + direction} Z");
        // Leaves
        foreach (var (x, y, turn) in ((float, float, float)[])[(-19, 0, -40), (7, 3, 30), (18, 1, 60), (-2, 5, 150)])
            d.PaintAt(x, y, degrees: turn, q => q.PaintLayer(o => o.Path(Leaf, "M-4 0 Q0 -4 5 0 Q0 4 -4 0 Z"), shadeWidth: 0));
        d.Flower(-4, -4, Bud, radius: 2.2f);
    }

    private static void PaintBush(Dots d, bool hasSpores)
    {
        var green = hasSpores ? Hex("#5f9a52") : Hex("#8cc458");
        foreach (var (x, y, r) in ((float, float, float)[])[(-11, -9, 9), (11, -9, 9), (0, -17, 12), (-5, -9, 9.5f), (7, -8, 8)])
            d.PaintLayer(o =>
            {
                o.Oval(x, y, r, r * .86f, green);
                o.PaintOnPainted(m =>
                {
                    // Two rows of two light leaves
                    for (int row = 0; row < 2; row++)
                        for (int column = 0; column < 2; column++)
                            m.Oval(x - r * .5f + column * r * .8f, y - r * .45f + row * r * .6f, 2, 1.2f, green.Lighten(.28f));
                });
            }, shadeWidth: 2, edgeDarkness: .45f);
        if (hasSpores) PaintSporeBuds(d);
        else PaintBushFlowers(d);
    }

    private static void PaintSporeBuds(Dots d)
    {
        foreach (var (x, y, r) in ((float, float, float)[])[(-10, -13, 4), (10, -14, 4), (0, -22, 5), (-2, -9, 4.4f), (14, -6, 3)])
            d.PaintLayer(o =>
            {
                // A round bud with a pink, pointed top
                o.Path(Bud, $"M{x - r} {y} Q{x - r} {y - r * 1.2f} {x} {y - r * 1.7f} Q{x + r} {y - r * 1.2f} {x + r} {y} Q{x} {y + r} {x - r} {y} Z");
                o.PaintOnPainted(m => m.Oval(x, y - r * 1.6f, r * .6f, r * .7f, Rose.Lighten(.3f)).Rect(x - r * .5f, y - r * .6f, 1, 2, White));
            }, shadeWidth: 1);
    }

    private static void PaintBushFlowers(Dots d)
    {
        foreach (var (x, y, petal) in ((float, float, SKColor)[])[(-11, -12, Cream), (10, -13, Cream), (0, -23, Rose), (-3, -8, Rose),
            (7, -20, Cream), (14, -6, Rose), (-8, -21, Cream)]) d.Flower(x, y, petal, radius: 2.2f);
    }

    private const string CrackOutline = "M-21 2 L-14 -3 L-10 1 L-4 -6 L2 -2 L8 -7 L13 -1 L21 -4 L15 4 L9 3 L4 8 L-3 4 L-9 8 L-13 4 Z";

    private static void PaintFissure(Dots d)
    {
        var earth = Hex("#8f8266");
        // Earth around a dark crack, and gas in it, which is brightest in the middle
        d.PaintLayer(o => PaintCrack(o, 0, earth, scaleX: 1.12f, scaleY: 1.5f), shadeWidth: 1);
        d.Path(Night, CrackOutline).PaintOnPainted(m =>
        {
            PaintCrack(m, 2, Fern.Darken(.1f), .9f, .7f);
            PaintCrack(m, 2.4f, Gas, .74f, .42f);
            PaintCrack(m, 2.6f, Gas.Lighten(.6f), .45f, .2f);
        });
        // Stones, and bubbles of gas
        foreach (var (x, y) in ((float, float)[])[(-18, -7), (16, 8), (-12, 9), (19, -7)])
            d.Stone(x, y, 3, 2.2f, earth.Lighten(.1f));
        foreach (var (x, y, r) in ((float, float, float)[])[(-7, -9, 2.4f), (6, -11, 1.8f), (13, -6, 1.4f)])
            d.Oval(x, y, r, r, Gas).Rect(x - 1, y - 1, 1, 1, White);

        static void PaintCrack(Dots o, float y, SKColor colour, float scaleX, float scaleY) =>
            o.PaintAt(0, y, degrees: 0, q => q.Path(colour, CrackOutline), scaleX, scaleY);
    }

    /// <summary>Paints one of four steps in which thorns grow out of a vine. The image is 48 × 48 pixels large, and the vine lies on row 42.</summary>
    public static Dots PaintThornsRising(int step)
    {
        var d = new Dots(48, 48);
        d.Canvas.Translate(24, 42);
        if (step == 0)
        {
            PaintVine(d); // No thorn has begun to grow.
            return d.OutlineNonInkPixels();
        }
        // In steps 0 to 3, the thorns have 12, 41, 71 and 100 % of their full height.
        float heightScale = (step + .4f) / 3.4f;
        PaintThorns(d, heightScale, (-12, -4, -20, 24), (11, -4, 19, 26), (-4.5f, -5, -7, 34), (4.5f, -5, 8, 31));
        d.PaintLayer(o => o.Line(Fern, 3, -20, 1, -12, 3, -4, -1, 5, -2, 13, 1, 20, 0), shadeWidth: 1);
        PaintThorns(d, heightScale, (-8, 1, -15, 18), (8, 1, 14, 20), (0, 2, 2, 24));
        foreach (var (x, y, turn) in ((float, float, float)[])[(-18, 2, -150), (17, 2, -30), (-6, 3, 160), (6, 4, 20)])
            d.PaintAt(x, y, degrees: turn, q => q.PaintLayer(o => o.Path(Leaf, "M-4 0 Q0 -4 5 0 Q0 4 -4 0 Z"), shadeWidth: 0));
        // Earth that is thrown up
        if (step < 3)
            foreach (var (x, y) in ((float, float)[])[(-17, -9), (15, -11), (-9, -15), (20, -6)])
                d.Rect(x, y - step * 5, 2, 2, Hex("#8a664e"));
        return d.OutlineNonInkPixels();
    }

    /// <summary>Paints thorns that grow from (X, Y). Lean is in degrees. Height is that of a fully grown thorn, for which the scale is 1.</summary>
    private static void PaintThorns(Dots d, float heightScale, params (float X, float Y, float Lean, float Height)[] thorns)
    {
        foreach (var (x, y, lean, height) in thorns)
            d.PaintAt(x, y, degrees: lean, q => q.PaintLayer(o =>
            {
                float h = height * heightScale, bend = lean * .12f;
                o.Path(Fern, $"M-3.4 1 Q{-3 - bend} {-h * .5f} {bend} {-h} Q{3 - bend} {-h * .5f} 3.4 1 Z");
                // Coloured tip
                o.PaintOnPainted(m => m.Path(Thorn, $"M-6 {-h * .7f} L6 {-h * .76f} L6 {-h - 2} L-6 {-h - 2} Z"));
            }, shadeWidth: 1));
    }

    // ---- Hell ----

    private static void PaintVent(Dots d)
    {
        d.PaintLayer(o => o.Oval(0, 2, 24, 10.5f, Basalt.Darken(.15f)), shadeWidth: 2);
        PaintVentRocks(d, isOnlyFront: false);
        // Hole
        d.Oval(0, 0, 15, 4.6f, Night).PaintOnPainted(m => m.Oval(0, 1.4f, 11, 2.4f, Hex("#6a2430")));
    }

    /// <summary>Paints the rocks around a fire vent. The game draws the front rocks again over the fire, because it rises behind them.</summary>
    private static void PaintVentRocks(Dots d, bool isOnlyFront)
    {
        const int rockCount = 12;
        for (int i = 0; i < rockCount; i++)
        {
            // The rocks form a ring, clockwise from the back. The sine is negative for those behind the hole.
            var (sin, cos) = MathF.SinCos((i + .5f) / rockCount * MathF.Tau - MathF.PI / 2);
            if (isOnlyFront && sin < 0) continue;
            float x = cos * 18.5f, y = sin * 6.4f, r = 4.6f + i % 3 * .6f;
            d.PaintLayer(o => o.Path(i % 2 == 0 ? Basalt : Basalt.Lighten(.1f),
                $"M{x - r} {y + 2} L{x - r * .6f} {y - r * .8f} L{x + r * .3f} {y - r} L{x + r} {y - r * .2f} L{x + r * .8f} {y + 3} "
                + $"L{x - r * .5f} {y + 4} Z"), shadeWidth: 1);
        }
    }

    private static void PaintVentGlow(Dots d)
    {
        d.Oval(0, 0, 15, 4.6f, Hex("#e8502f")).Oval(0, .6f, 12, 3.4f, Lava).Oval(0, 1, 8, 2.2f, LampYellow);
        d.Line(Lava, 1, -16, 3, -19, 5, -20, 8).Line(Lava, 1, 16, 3, 18, 6, 22, 6).Line(Lava, 1, -6, 5, -7, 8, -5, 11)
            .Line(Lava, 1, 7, 5, 8, 9, 6, 10).Line(Lava, 1, -17, -3, -20, -5).Line(Lava, 1, 15, -4, 18, -6);
    }

    // ---- Ice ----

    /// <summary>Paints a cat of ice that looks to the right and breathes cold air.</summary>
    private static void PaintStatue(Dots d)
    {
        SKColor ice = Hex("#a8dcf4"), pale = Hex("#e8f8ff");
        // Plinth
        d.Board(-15, -6, 30, 6, Slate).Board(-13, -11, 26, 6, Rock);
        // Tail and body
        d.PaintLayer(o => o.Line(ice, 3.4f, -8, -13, -14, -15, -14, -22, -11, -25), shadeWidth: 1);
        d.PaintLayer(o =>
        {
            o.Path(ice, "M-10 -11 Q-12 -24 -2 -29 L8 -29 Q10 -20 9 -11 Z");
            o.PaintOnPainted(m => m.Oval(5, -18, 4, 7, pale).Rect(-1, -16, 1, 5, DeepBlue.Lighten(.3f)));
        });
        d.PaintLayer(o => o.Oval(6, -12, 4, 2.4f, pale), shadeWidth: 0);
        // Head
        d.PaintLayer(o =>
        {
            o.Path(ice, "M-9 -36 L-9 -48 L-2 -43 L6 -43 L12 -48 L13 -36 Q15 -28 3 -27 Q-10 -28 -9 -36 Z");
            o.PaintOnPainted(m => m.Path(pale, "M-9 -48 L-5 -45 L-8 -36 L-10 -36 Z").Oval(8, -32, 6, 4, pale));
        });
        d.Line(DeepBlue.Darken(.3f), 1, 0, -36, 2, -35, 4, -36).Line(DeepBlue.Darken(.3f), 1, 8, -36, 10, -35, 12, -36).Oval(9, -30.5f, 2.6f, 2, DeepBlue);
        // Snow on the head, and icicles on the plinth
        d.PaintLayer(o => o.Path(White, "M-5 -43 Q-2 -47 2 -46 Q7 -47 8 -43 Q5 -41 3 -43 Q0 -40 -5 -43 Z"), shadeWidth: 0);
        foreach (int x in (int[])[-13, -7, 3, 11]) d.Path(pale, $"M{x - 2} -11 L{x} {-6 + x % 3} L{x + 2} -11 Z");
    }

    // ---- Crystal ----

    private static void PaintTower(Dots d)
    {
        d.Board(-12, -6, 24, 6, Slate).PaintLayer(o =>
        {
            o.Path(Rock, "M-9 -13 L9 -13 L11 -6 L-11 -6 Z");
            o.PaintOnPainted(m => m.Rect(-5, -10, 10, 1, Violet));
        }, shadeWidth: 1);
        // Three crystals, of which the outer ones lean outwards
        d.Shard(-6, -11, halfWidth: 3, height: 13, degrees: -16, Violet.Darken(.1f)).Shard(6, -11, 3, 12, 16, Violet.Darken(.1f))
            .Shard(0, -11, 5, 30, 0, Violet);
        // Eye from which the laser beam comes
        d.PaintLayer(o => o.Oval(0, -28, 5, 4, White), shadeWidth: 0).Oval(0, -28, 2.4f, 3, Hex("#ff5aa0")).Rect(0, -29, 1, 2, Night);
    }
}
