using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Strokes;

namespace Lampwarren.Content.Places;

/// <summary>
/// Paints the gates of the crystal fort and of hell. Each is as wide as the gap between two cave walls. The cracked gate fades in over the
/// closed one, and then breaks into pieces. <see cref="Piece"/> explains the coordinates.
/// </summary>
public static class GateArt
{
    private const int GateWidthPx = 219;

    private static readonly SKColor Violet = Hex("#b07cf0"), Pink = Hex("#f0a0e8"), Mauve = Hex("#8f83ac"), Basalt = Hex("#7d5d62"),
        Door = Hex("#59404e"), Lava = Hex("#ff8a34"), Bone = Hex("#ecdcc8"), Steel = Hex("#b4a8b0");

    public static IEnumerable<AtlasSprite> PaintAll() =>
    [
        new("Field/crystal-gate-closed", PaintCrystalGate(isCracked: false)), new("Field/crystal-gate-cracked", PaintCrystalGate(isCracked: true)),
        new("Field/hell-gate-closed", PaintHellGate(isCracked: false)), new("Field/hell-gate-cracked", PaintHellGate(isCracked: true)),
    ];

    /// <summary>Paints a gate of crystals, kept shut by an eye in a golden band. The eye sleeps until the gate cracks.</summary>
    private static Picture PaintCrystalGate(bool isCracked) => new Piece("crystal-gate", GateWidthPx, 113, d =>
    {
        // Two rows of crystals
        (float X, float H)[] back = [(-86, 84), (-66, 95), (-45, 103), (-23, 107), (-1, 110), (21, 107), (43, 103), (64, 95), (84, 84)],
            fore = [(-79, 54), (-61, 75), (-40, 82), (-19, 92), (0, 89), (19, 93), (39, 82), (59, 75), (77, 54)];
        foreach (var (x, h) in back) d.Shard(x, -6, halfWidth: 11, height: h - 6, degrees: x * .05f, Violet.Darken(.16f));
        foreach (var (x, h) in fore) d.Shard(x, -6, 10, h - 6, x * .035f, Violet);
        // Pillars
        foreach (var side in new[] { -1, 1 })
        {
            d.Shard(side * 101, -6, 9, 92, 0, Pink);
            foreach (var y in new[] { -66, -28 }) d.Board(side * 101 - 9, y, 18, 7, Brass);
        }
        PaintThreshold(d, Mauve, Pink);

        // Golden band with jewels
        d.PaintLayer(o => o.Path(Brass, "M-96 -34 Q-50 -42 -20 -44 L20 -44 Q50 -42 96 -34 L96 -26 Q50 -34 20 -35 L-20 -35 Q-50 -34 -96 -26 Z"));
        foreach (var (x, y) in new[] { (-76, -33), (-46, -38), (46, -38), (76, -33) })
            d.PaintLayer(o => o.Polygon(Pink, x, y - 7, x + 6, y, x, y + 7, x - 6, y)
                .PaintOnPainted(m => m.Polygon(White, x, y - 7, x - 6, y, x, y)), shadeWidth: 0);
        // Frame of the eye
        d.PaintLayer(o => o.Polygon(Brass, -4, -62, 4, -62, 0, -80));
        d.PaintLayer(o => o.Path(Brass, "M-33 -46 Q0 -84 33 -46 Q0 -12 -33 -46 Z"));
        d.Path(Mauve.Darken(.5f), "M-26 -46 Q0 -74 26 -46 Q0 -21 -26 -46 Z");
        if (isCracked)
        {
            d.PaintOnPainted(m => m.Path(White, "M-24 -46 Q0 -71 24 -46 Q0 -24 -24 -46 Z").Oval(0, -47, 11, 11, Pink).Oval(0, -47, 3.4f, 9, Night)
                .Rect(-6, -53, 4, 4, White));
            PaintCracks(d, (7, -74), (-16, -28), Hex("#fff0ff"), Violet.Darken(.55f));
        }
        else
        {
            d.Path(Violet.Lighten(.55f), "M-25 -46 Q0 -73 25 -46 Q0 -30 -25 -46 Z").Path(Violet.Lighten(.1f), "M-14 -35 Q0 -30 14 -35 Q0 -24 -14 -35 Z")
                .Line(Night, 2, -23, -46, -12, -40, 0, -38, 12, -40, 23, -46);
            foreach (var (x, y, lean) in new[] { (-14, -40, -3), (-5, -38, -1), (5, -38, 1), (14, -40, 3) }) d.Line(Night, 1, x, y, x + lean, y + 5);
        }
    }).PaintPicture();

    /// <summary>Paints a gate in the shape of a mouth. Chains and three seals keep it shut; the seals burn when the gate cracks.</summary>
    private static Picture PaintHellGate(bool isCracked) => new Piece("hell-gate", GateWidthPx, 124, d =>
    {
        const string Mouth = "M-86 0 L-86 -74 Q-52 -96 0 -97 Q52 -96 86 -74 L86 0 Z";
        // Horns
        foreach (var side in new[] { -1, 1 })
            d.PaintAt(side * 94, -92, degrees: 0, static o => o.PaintLayer(static h =>
            {
                h.Path(Bone, "M-10 8 Q-16 -12 -1 -29 Q4 -16 18 -10 Q6 6 -2 10 Z");
                h.PaintOnPainted(static m => m.Path(Bone.Darken(.25f), "M-16 12 Q-14 -4 -6 -16 Q-6 2 2 12 Z"));
            }), scaleX: -side);
        // Stone arch
        d.PaintLayer(o =>
        {
            o.Path(Basalt, "M-109 0 L-107 -66 Q-102 -94 -70 -104 Q-36 -113 0 -113 Q36 -113 70 -104 Q102 -94 107 -66 L109 0 Z");
            o.PaintOnPainted(m => m.Path(Basalt.Lighten(.2f),
                "M-110 -60 Q-102 -94 -70 -104 Q0 -122 70 -104 Q102 -94 110 -60 L104 -62 Q98 -86 68 -98 Q0 -114 -68 -98 Q-98 -86 -104 -62 Z"));
        });
        // Glowing joints between the stones
        foreach (var side in new[] { -1, 1 })
            foreach (var (x0, y0, x1, y1) in new[] { (107, -30, 87, -30), (107, -54, 87, -49), (104, -78, 86, -70), (84, -98, 68, -84), (54, -107, 45, -92),
                (26, -111, 22, -96) })
                d.Line(Basalt.Darken(.45f), 2, side * x0, y0, side * x1, y1).Line(Lava, 1, side * x0, y0 + 1, side * x1, y1 + 1);
        // Door with a glowing gap in the middle
        d.Path(Door.Darken(.5f), "M-88 0 L-88 -75 Q-52 -98 0 -99 Q52 -98 88 -75 L88 0 Z").Path(Door, Mouth);
        d.PaintOnPainted(static m =>
        {
            for (var x = -82; x < 86; x += 9) if (x is < -5 or > 3) m.Rect(x, -90, 1, 90, Door.Darken(.35f));
        });
        d.Board(-86, -70, 172, 9, Door.Lighten(.14f)).Board(-86, -15, 172, 6, Door.Lighten(.1f));
        for (var x = -77; x < 84; x += 14) d.Rect(x, -67, 3, 3, Brass).Rect(x, -13, 3, 2, Brass);
        d.Rect(-2, -110, 4, 104, Lava.Darken(.15f)).Rect(-1, -110, 2, 104, LampYellow);
        // Teeth
        foreach (var (x, y, h) in new[] { (58, -83, 15), (44, -90, 11), (29, -94, 14), (14, -97, 10), (0, -98, 9) })
            foreach (var side in x == 0 ? new[] { 1 } : new[] { -1, 1 })
                d.PaintLayer(o => o.Polygon(Bone.Lighten(.3f), side * x - 5, y, side * x + 5, y, side * x, y + h), shadeWidth: 1);
        foreach (var side in new[] { -1, 1 })
        {
            PaintChain(d, side * 84, -78, side * 12, -42);
            PaintChain(d, side * 10, -42, side * 80, -10);
        }
        PaintSeal(d, 0, -46, Hex("#e0ac34"), isCracked ? Fire.Gold : null);
        PaintSeal(d, -60, -24, Hex("#e06a34"), isCracked ? Fire.Ember : null);
        PaintSeal(d, 60, -24, Hex("#b454a4"), isCracked ? Fire.Violet : null);
        PaintThreshold(d, Basalt, Lava);
        if (isCracked) PaintCracks(d, (3, -84), (-20, -32), LampYellow, Lava.Darken(.2f));
    }).PaintPicture();

    /// <summary>Paints the row of stones at the foot of a gate, each with a diamond on it.</summary>
    private static void PaintThreshold(Dots d, SKColor stone, SKColor diamond)
    {
        const int stoneCount = 8;
        for (var i = 0; i < stoneCount; i++)
        {
            var x = -109 + i * 27.3f;
            d.Board(x, -10, 27, 10, i % 2 == 0 ? stone : stone.Darken(.06f)).Rect(x + 5, -5, 6, 1, stone.Darken(.25f))
                .Polygon(diamond, x + 13.5f, -8, x + 16.5f, -5, x + 13.5f, -2, x + 10.5f, -5);
        }
    }

    private static void PaintChain(Dots d, float x0, float y0, float x1, float y1)
    {
        const int Links = 5;
        d.Line(Steel.Darken(.35f), 1.6f, x0, y0, x1, y1);
        for (var i = 0; i < Links; i++)
        {
            var (x, y) = (x0 + (x1 - x0) * i / (Links - 1), y0 + (y1 - y0) * i / (Links - 1));
            d.Ring(x, y, 4, Night, 3).Ring(x, y, 3.4f, Steel, 1.6f);
        }
    }

    private static void PaintSeal(Dots d, float x, float y, SKColor sleepingColour, Fire? fireWhenAwake)
    {
        // A cat's head of stone. In its middle is a glass ball with two eyes, which glows in the colour of a fire when the seal is awake.
        d.PaintLayer(o => o.Path(Basalt.Lighten(.12f), $"M{x - 15} {y - 17} L{x - 7} {y - 11} L{x + 7} {y - 11} L{x + 15} {y - 17} L{x + 15} {y + 3} " +
            $"Q{x + 13} {y + 15} {x} {y + 16} Q{x - 13} {y + 15} {x - 15} {y + 3} Z"));
        var colour = fireWhenAwake?.Warm ?? sleepingColour;
        d.Oval(x, y + 1, 11, 11, Night).PaintLayer(o =>
        {
            o.Oval(x, y + 1, 10, 10, colour);
            o.PaintOnPainted(m => m.Oval(x - 4, y - 4, 3.4f, 2.6f, colour.Lighten(.6f)));
        }, shadeWidth: 2, edgeDarkness: 0);
        // Eyes
        d.Rect(x - 5, y, 2, 5, Night).Rect(x + 3, y, 2, 5, Night);
    }

    private static void PaintCracks(Dots d, (float X, float Y) upper, (float X, float Y) lower, SKColor core, SKColor rim)
    {
        // The cracks run from two bright points, an upper and a lower one, and get thinner towards their ends.
        (float X, float Y)[][] arms =
        [
            [upper, (upper.X - 13, upper.Y - 5), (upper.X - 25, upper.Y + 4), (upper.X - 44, upper.Y - 3), (upper.X - 60, upper.Y + 6)],
            [upper, (upper.X + 14, upper.Y + 8), (upper.X + 30, upper.Y + 2), (upper.X + 47, upper.Y + 12), (upper.X + 68, upper.Y + 8)],
            [upper, (upper.X + 4, upper.Y - 9), (upper.X - 2, upper.Y - 16), (upper.X + 3, upper.Y - 24)],
            [upper, (upper.X - 7, upper.Y + 12), (lower.X + 9, lower.Y - 17), (lower.X + 3, lower.Y - 8), lower],
            [lower, (lower.X - 17, lower.Y + 5), (lower.X - 34, lower.Y - 5), (lower.X - 55, lower.Y + 4), (lower.X - 72, lower.Y - 2)],
            [lower, (lower.X + 18, lower.Y + 6), (lower.X + 36, lower.Y - 4), (lower.X + 58, lower.Y + 4), (lower.X + 76, lower.Y)],
            [lower, (lower.X - 4, lower.Y + 9), (lower.X + 3, lower.Y + 15)],
        ];
        foreach (var (colour, width) in new[] { (rim, 5), (core, 2.2f) })
            foreach (var arm in arms)
                for (var i = 0; i + 1 < arm.Length; i++) d.Line(colour, width * (1 - i * .2f), arm[i].X, arm[i].Y, arm[i + 1].X, arm[i + 1].Y);
        foreach (var (x, y) in new[] { upper, lower }) d.Star(x, y, 8, core, points: 4, innerShare: .45f);
    }
}
