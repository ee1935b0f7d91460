using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Strokes;

namespace Lampwarren.Content.Places;

/// <summary>Scenery and things for the picture stories.</summary>
public static class StoryArt
{
    private static readonly SKColor Hall = Hex("#9583b8"), Gilt = Hex("#f3bd4d"), Moon = Hex("#bcd4ff"),
        Blue = Hex("#7fd8ff"), Deep = Hex("#3a2f66");

    public static readonly Piece[] All =
    [
        new("temple-window", 48, 96, Window),
        new("temple-banner", 64, 110, Banner),
        new("temple-pillar", 32, 140, Pillar),
        new("temple-candle", 32, 64, Candle),
        new("big-campfire", 128, 71, BigCampfire),
        new("story-pick", 88, 88, Pick),
    ];

    // ---- The temple ----

    /// <summary>Bricks that go on without a seam on all four sides.</summary>
    public static Dots Wall()
    {
        var d = new Dots(108, 108).Rect(0, 0, 108, 108, Hall.Dim(.32f));
        for (int row = 0; row < 6; row++)
            for (int i = -1; i < 4; i++)
            {
                int x = i * 27 + row % 2 * 13, y = row * 18;
                var c = (((i + 4) % 4 * 7 + row * 5) % 6) switch { 0 => Hall.Lit(.12f), 1 => Hall.Dim(.1f), _ => Hall };
                d.Rect(x + 1, y + 1, 25, 16, c).Rect(x + 1, y + 1, 25, 2, c.Lit(.25f))
                    .Rect(x + 1, y + 15, 25, 2, c.Dim(.2f));
                if (i is -1 && row % 2 == 1)
                    d.Rect(x + 109, y + 1, 25, 16, c).Rect(x + 109, y + 1, 25, 2, c.Lit(.25f))
                        .Rect(x + 109, y + 15, 25, 2, c.Dim(.2f));
            }
        return d;
    }

    private static void Window(Dots d)
    {
        d.Layer(o => o.Path(Hall.Lit(.1f), "M-22 0 L-22 -62 Q-20 -86 0 -94 Q20 -86 22 -62 L22 0 Z"))
            .Path(Deep, "M-16 -6 L-16 -62 Q-14 -80 0 -87 Q14 -80 16 -62 L16 -6 Z");
        d.Inside(m => m.Path(Hex("#5f7ad0"), "M-16 -6 L-16 -40 L16 -66 L16 -6 Z")
            .Path(Moon, "M-16 -6 L-16 -18 L16 -44 L16 -22 L0 -6 Z"));
        d.Oval(2, -64, 8, 8, Lamp.Lit(.5f)).Oval(5, -66, 6.6f, 6.6f, Deep).Rect(-9, -72, 1, 1, Cream)
            .Rect(-10, -56, 2, 2, Cream).Rect(10, -54, 1, 1, Cream);
        d.Rect(-1, -87, 2, 82, Hall.Dim(.4f)).Rect(-16, -34, 32, 2, Hall.Dim(.4f)).Board(-24, -6, 47, 6, Hall.Lit(.2f));
    }

    private static void Banner(Dots d)
    {
        d.Layer(o =>
        {
            o.Path(Hex("#8a3f7c"), "M-17 -102 L17 -102 L17 -14 L9 -4 L0 -13 L-9 -4 L-17 -14 Z");
            o.Inside(m => m.Rect(-15, -102, 1, 92, Gilt).Rect(14, -102, 1, 92, Gilt).Rect(-25, -24, 50, 2, Gilt));
        }, 3);
        // a cat before a lamp
        d.Layer(o => o.Oval(0, -60, 13, 13, Gilt), 1)
            .Path(Deep, "M-9 -52 L-9 -69 L-4 -64 L4 -64 L9 -69 L9 -52 Q0 -46 -9 -52 Z").Oval(-4, -56, 1.6f, 2.4f, Lamp)
            .Oval(4, -56, 1.6f, 2.4f, Lamp);
        d.Path(Gilt, "M0 -96 L4 -88 L0 -80 L-4 -88 Z M0 -38 L3 -33 L0 -28 L-3 -33 Z")
            .Layer(o => o.Line(Gilt, 4, -21, -104, 20, -104).Oval(-21, -104, 3, 3, Gilt).Oval(20, -104, 3, 3, Gilt), 1);
    }

    private static void Pillar(Dots d)
    {
        d.Layer(o =>
        {
            o.Rect(-9, -128, 18, 118, Hall.Lit(.1f));
            o.Inside(m => { foreach (int x in (int[])[-6, -1, 4]) m.Rect(x, -128, 2, 118, Hall.Dim(.2f)); });
        }, 3);
        d.Board(-12, -12, 24, 6, Hall.Lit(.2f)).Board(-15, -6, 30, 6, Hall).Board(-12, -132, 24, 6, Hall.Lit(.2f))
            .Board(-15, -139, 30, 7, Hall).Rect(-9, -72, 18, 4, Gilt).Rect(-9, -69, 18, 1, Gilt.Dim());
    }

    private static void Candle(Dots d)
    {
        d.Layer(o => o.Oval(0, -3, 11, 3, Gilt).Rect(-1.5f, -22, 3, 18, Gilt).Oval(0, -22, 8, 3, Gilt), 1).Layer(o =>
        {
            o.Rect(-4, -46, 8, 23, Cream);
            o.Inside(m => m.Path(Cream.Dim(.12f), "M-4 -46 L4 -46 L4 -38 L2 -42 L0 -36 L-2 -41 Z"));
        }, 1);
        d.Line(Ink, 1, 0, -46, 0, -48).Burn(0, -47, 7, 14, .1f, Fire.Gold);
    }

    /// <summary>Seen from above; it's laid flat and turned where it's used.</summary>
    public static Dots MagicCircle()
    {
        var d = new Dots(88, 88);
        d.C.Translate(44, 44);
        void Ring(float r, float w, SKColor c)
        {
            var xy = new float[66];
            for (int i = 0; i < 33; i++)
                (xy[i * 2], xy[i * 2 + 1]) = (r * MathF.Cos(i * MathF.Tau / 32), r * MathF.Sin(i * MathF.Tau / 32));
            d.Line(c, w, xy);
        }
        Ring(41, 2, Blue);
        Ring(34, 1, Blue);
        Ring(18, 1.6f, Blue);
        // eight little flames with a dot between each two
        for (int i = 0; i < 8; i++)
            d.Placed(0, 0, i * 45, q => q.Path(Blue, "M0 -33 Q5 -26 3 -22 Q0 -19 -3 -22 Q-5 -26 0 -33 Z")
                .Oval(0, -23.5f, 1.4f, 1.8f, Cream)).Placed(0, 0, i * 45 + 22.5f, q => q.Oval(0, -27, 1.6f, 1.6f, Cream)
                .Rect(-1, -39, 2, 4, Cream));
        // a paw in the middle
        return d.Oval(0, 4, 7, 5.6f, Cream).Oval(-8, -3, 2.4f, 3, Cream).Oval(-3, -8, 2.4f, 3, Cream)
            .Oval(3, -8, 2.4f, 3, Cream).Oval(8, -3, 2.4f, 3, Cream);
    }

    // ---- Ground and walls of the lairs ----

    /// <summary>One lair's floor: its ground, what lies on it, and the small marks between.</summary>
    public sealed record Lair(string Name, SKColor Ground, SKColor Thing, SKColor Mark, string Kind);
    private static Lair L(string name, string ground, string thing, string mark, string kind) =>
        new(name, Hex(ground), Hex(thing), Hex(mark), kind);
    public static readonly Lair[] Lairs =
    [
        L("slime", "#5a7a6a", "#7fd0a8", "#a8ecc8", "puddle"),
        L("mine", "#7a6658", "#9a8878", "#5c4a44", "stone"),
        L("moss", "#5f7a4a", "#86b058", "#b4d878", "tuft"),
        L("queen", "#c08a3c", "#f0b848", "#ffe08a", "comb"),
        L("crystal", "#6a5a90", "#b07cf0", "#f0c0ff", "shard"),
        L("penguin", "#9cc4de", "#d8f2ff", "#ffffff", "puddle"),
        L("sanctuary", "#7a7494", "#9a94b4", "#5e5878", "slab"),
        L("twins", "#6a4a50", "#8a626a", "#ff8a34", "slab"),
        L("b100", "#3c2c58", "#5a4480", "#c890ff", "slab"),
        L("camp", "#8a6a56", "#a88468", "#6fa04a", "stone"),
    ];

    /// <summary>
    /// 70 x 71 dots that go on without a seam: nothing touches the border but the ground and its joints.
    /// </summary>
    public static Dots Floor(Lair l)
    {
        var d = new Dots(70, 71).Rect(0, 0, 70, 71, l.Ground);
        if (l.Kind == "slab")
            foreach (var (x, y, w, h) in ((int, int, int, int)[])[(1, 1, 33, 22), (36, 1, 33, 33), (1, 25, 33, 34),
                (36, 36, 33, 23), (1, 61, 68, 9)])
                d.Rect(x, y, w, h, l.Thing).Rect(x, y, w, 1, l.Thing.Lit(.3f))
                    .Rect(x, y + h - 1, w, 1, l.Thing.Dim(.25f)).Rect(x + w / 3, y + h / 2, 5, 1, l.Mark);
        (float, float, float)[] spots = [(15, 14, 8), (50, 22, 10), (27, 45, 9), (58, 56, 6), (10, 62, 5)];
        foreach (var (i, (x, y, r)) in spots.Index())
            switch (l.Kind)
            {
                case "puddle":
                    d.Oval(x, y, r, r * .6f, l.Thing).Oval(x - r * .3f, y - r * .2f, r * .35f, r * .14f, l.Mark);
                    break;
                case "stone":
                    d.Placed(x, y, 0, q => q.Stone(0, 0, r * .7f, r * .46f, l.Thing)).Rect(x + r, y + 4, 3, 1, l.Mark)
                        .Rect(x - r, y - 5, 2, 1, l.Mark);
                    break;
                case "tuft":
                    d.Oval(x, y, r, r * .5f, l.Thing).Tuft(x, y + 2, r, l.Mark.Dim(.15f), 4);
                    if (i % 2 == 0) d.Bloom(x + 4, y - 4, Cream, 2);
                    break;
                case "comb":
                    d.Path(l.Thing,
                            $"M{x - r} {y} L{x - r / 2} {y - r * .7f} L{x + r / 2} {y - r * .7f} L{x + r} {y} L{x + r / 2} {y + r * .7f} L{x - r / 2} {y + r * .7f} Z")
                        .Path(l.Ground.Dim(.2f),
                            $"M{x - r * .6f} {y} L{x - r * .3f} {y - r * .42f} L{x + r * .3f} {y - r * .42f} L{x + r * .6f} {y} L{x + r * .3f} {y + r * .42f} L{x - r * .3f} {y + r * .42f} Z")
                        .Rect(x - r * .4f, y - r * .6f, 3, 1, l.Mark);
                    break;
                case "shard":
                    d.Placed(x, y, 0, q => q.Shard(-2, 3, r * .3f, r, -14, l.Thing)
                        .Shard(3, 3, r * .24f, r * .7f, 20, l.Mark));
                    break;
            }
        return d;
    }

    /// <summary>The roof of the hot cave: 116 x 116 dots without a seam.</summary>
    public static Dots Roof()
    {
        var c = Hex("#5a4450");
        var d = new Dots(116, 116).Rect(0, 0, 116, 116, c.Dim(.25f));
        for (int row = 0; row < 4; row++)
            for (int i = 0; i < 4; i++)
            {
                float x = i * 29 + (row % 2 == 0 ? 2 : 0), y = row * 29 + 1, w = 26 - (i + row) % 3;
                d.Path(c,
                    $"M{x + 5} {y} L{x + w - 4} {y + 1} L{x + w} {y + 9} L{x + w - 2} {y + 24} L{x + 6} {y + 26} L{x} {y + 15} Z")
                    .Path(c.Lit(.16f),
                        $"M{x + 5} {y} L{x + w - 4} {y + 1} L{x + w - 7} {y + 6} L{x + 5} {y + 8} L{x} {y + 15} Z");
            }
        return d;
    }

    /// <summary>
    /// A piece of the roof's front edge, 58 x 44 dots; <paramref name="glow"/> is only the hot seams, to be laid over it.
    /// </summary>
    public static Dots RoofFront(int variant, bool glow)
    {
        var d = new Dots(58, 44);
        var c = Hex("#4a3644");
        if (!glow)
        {
            d.Rect(0, 0, 58, 22, c);
            for (int i = 0; i < 5; i++)
                d.Path(i % 2 == 0 ? c : c.Dim(.15f),
                    $"M{i * 12 - 3} 14 L{i * 12 + 12} 14 L{i * 12 + 4 + variant} {30 + (i * 7 + variant * 5) % 13} Z");
            return d.Shade(2, .12f, .2f).Rect(0, 0, 58, 2, c.Lit(.2f));
        }
        SKColor hot = Hex("#ff8a5a");
        return variant switch { 0 => d.Line(hot, 1.6f, 4, 6, 14, 12, 20, 8, 30, 16),
            1 => d.Line(hot, 1.6f, 20, 4, 26, 14, 40, 12, 46, 20), _ => d.Line(hot, 1.6f, 10, 14, 24, 8, 34, 14, 50, 6) };
    }

    // ---- Things ----

    private static void BigCampfire(Dots d)
    {
        d.C.Scale(2.75f);
        foreach (var name in (string[])["campfire-base", "campfire-front"]) CampArt.All.First(p => p.Name == name).Paint(d);
    }

    private static void Pick(Dots d) => d.Placed(0, -42, 38, q => q.Layer(o =>
    {
        o.Line(Oak, 7, 0, 38, 0, -26);
        o.Inside(m => m.Rect(-4, 14, 8, 3, Red).Rect(-4, 20, 8, 3, Red).Rect(-3, -20, 1, 30, Oak.Lit()));
    }).Layer(o =>
    {
        o.Path(Iron.Lit(.2f), "M-36 -10 Q-20 -34 0 -34 Q20 -34 36 -10 Q18 -22 0 -22 Q-18 -22 -36 -10 Z");
        o.Inside(m => m.Path(Hex("#e0e6f4"), "M-36 -10 Q-20 -36 0 -35 Q12 -35 22 -28 Q8 -31 -2 -30 Q-20 -28 -36 -10 Z"));
    }, 3)
        .Layer(o => o.Rect(-7, -37, 14, 17, Gilt), 2));
}
