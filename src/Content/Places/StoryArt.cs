using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Strokes;
using static Lampwarren.Content.Painting.Surface;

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
        new("pick", 88, 88, Pick),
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
    public sealed record Lair(string Name, SKColor Ground, SKColor Thing, SKColor Mark, Action<Dots, Lair> Paint);

    private static Lair L(string name, string ground, string thing, string mark, Action<Dots, Lair> paint) =>
        new(name, Hex(ground), Hex(thing), Hex(mark), paint);

    public static readonly Lair[] Lairs =
    [
        L("slime", "#56705f", "#74b898", "#a8ecc8", Puddles),
        L("mine", "#77635a", "#9a8878", "#5f4e4c", Pebbles),
        L("moss", "#5a6b4a", "#7d9a56", "#c8d890", Grass),
        L("queen", "#b98440", "#cf9a4c", "#e8ba68", Comb),
        L("crystal", "#c09456", "#d8b070", "#a87a44", Pebbles),
        L("penguin", "#8fb4d0", "#b4d6ea", "#e8f8ff", Puddles),
        L("sanctuary", "#5d5288", "#a58ad8", "#d8c0ff", Shards),
        L("twins", "#56404a", "#76565e", "#ff8a34", Slabs),
        L("camp", "#84685a", "#a08c80", "#6e8a4c", Pebbles),
    ];

    /// <summary>70 x 71 dots that go on without a seam, quiet enough for figures to stand on.</summary>
    public static Dots Floor(Lair l)
    {
        var d = new Dots(70, 71).Rect(0, 0, 70, 71, l.Ground);
        d.Strew(4, 11, (o, s) => o.Patch(s, 7 + 4 * s.R, s.R > .5f ? l.Ground.Lit(.06f) : l.Ground.Dim(.07f)));
        l.Paint(d, l);
        return d;
    }

    private static void Puddles(Dots d, Lair l) => d.Strew(4, 5, (o, s) =>
    {
        o.Patch(s with { Y = s.Y + 1 }, 4 + 3 * s.R, l.Ground.Dim(.14f)).Patch(s, 4 + 3 * s.R, Mix(l.Ground, l.Thing, .6f))
            .Rect((int)s.X - 4, (int)s.Y - 1, 4, 1, l.Mark);
    });

    private static void Pebbles(Dots d, Lair l) => d.Strew(5, 7, (o, s) =>
    {
        var r = 1.8f + 2 * s.R;
        o.Oval(s.X + 1, s.Y + 1.2f, r + .6f, r * .7f + .5f, l.Ground.Dim(.26f)).Oval(s.X, s.Y, r, r * .7f, l.Thing)
            .Rect((int)(s.X - r * .5f), (int)(s.Y - r * .5f), 2, 1, l.Thing.Lit(.35f));
    }).Strew(7, 9, (o, s) => o.Rect((int)s.X, (int)s.Y, 3, 1, l.Mark).Rect((int)s.X + 2, (int)s.Y + 1, 2, 1, l.Mark));

    private static void Grass(Dots d, Lair l) => d.Strew(9, 13, (o, s) =>
    {
        int x = (int)s.X, y = (int)s.Y;
        o.Rect(x - 2, y + 1, 7, 1, l.Ground.Dim(.2f)).Rect(x, y - 4, 1, 5, l.Thing).Rect(x - 2, y - 2, 1, 3, l.Thing)
            .Rect(x + 2, y - 3, 1, 4, l.Thing.Lit(.15f)).Rect(x + 4, y - 1, 1, 2, l.Thing);
        if (s.R > .7f) o.Rect(x - 2, y - 4, 2, 2, l.Mark);
    });

    private static void Comb(Dots d, Lair l)
    {
        var cells = Pave(d.W, d.H, Surface.Comb(d.W, 3, 4, d.H), 2);
        d.Relief(cells, l.Mark.Dim(.12f), i => i * 5 % 7 < 2 ? l.Ground.Dim(.1f) : l.Ground, .06f, .12f);
    }

    private static void Shards(Dots d, Lair l) => d
        .Strew(5, 17, (o, s) => o.Line(l.Ground.Dim(.22f), 1, s.X, s.Y, s.X + 5, s.Y + 2, s.X + 7, s.Y + 6 * s.R))
        .Strew(5, 19, (o, s) =>
        {
            float h = 4 + 5 * s.R;
            o.Path(l.Ground.Dim(.26f), $"M{s.X - 3} {s.Y + 1} h8 l-2 1.4 h-5 Z")
                .Path(l.Mark, $"M{s.X - 3} {s.Y + 1} L{s.X} {s.Y - h} L{s.X + 3} {s.Y + 1} Z")
                .Path(l.Thing, $"M{s.X} {s.Y + 1} L{s.X} {s.Y - h} L{s.X + 3} {s.Y + 1} Z");
        });

    private static void Slabs(Dots d, Lair l)
    {
        var slabs = Pave(d.W, d.H, Scatter(d.W, d.H, 7, 23), 1.8f);
        d.Relief(slabs, l.Ground, i => i % 3 == 0 ? l.Thing.Dim(.1f) : l.Thing, .14f, .16f)
            .Strew(3, 29, (o, s) => o.Rect((int)s.X, (int)s.Y, 4, 1, Mix(l.Thing, l.Mark, .6f)));
    }

    /// <summary>The roof of the hot cave: 116 x 116 dots without a seam.</summary>
    public static Dots Roof()
    {
        var rock = Hex("#5a4450");
        var d = new Dots(116, 116);
        return d.Relief(Pave(d.W, d.H, Scatter(d.W, d.H, 18, 31), 2.4f), rock.Dim(.45f), i => i % 4 == 0 ? rock.Dim(.1f) : rock, .2f, .2f);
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
