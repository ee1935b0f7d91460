using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Surface;

namespace Lampwarren.Content.FieldArt;

/// <summary>Paints things that stand on the floor of the cave. The origin is the upper left corner, and one unit is one pixel.</summary>
public static class PropArt
{
    private static readonly SKColor GoldDark = Hex("#b5782c");

    public static Dots PaintShadow(float radius)
    {
        int w = (int)(radius * 2) + 2, h = (int)(radius * .74f) + 2;
        return new Dots(w, h).Oval(w / 2f, h / 2f, radius, radius * .36f, Hex("#1c1020").WithAlpha(95));
    }

    // ---- Nests ----

    /// <summary>Paints a straw hive. Its door is 9 pixels above the lower edge.</summary>
    public static Dots PaintBeeNest()
    {
        SKColor straw = Hex("#eeb04a"), seam = Hex("#b9742b");
        var d = new Dots(42, 42);
        // Rings of straw
        float[] wide = [8, 12.5f, 15.5f, 17, 17, 15.5f];
        for (int i = 0; i < 6; i++) d.Oval(21, 6.5f + i * 5.6f, wide[i], 4.3f, straw);
        d.Rect(19, 1, 4, 3, straw).Shade(width: 2, light: .28f, dark: .22f).PaintOnPainted(o =>
        {
            for (int i = 0; i < 5; i++)
            {
                float r = wide[i], y = 9 + i * 5.6f;
                o.Line(seam, 1, 21 - r, y, 21 - r / 2, y + 1.6f, 21 + r / 2, y + 1.6f, 21 + r, y);
            }
            foreach (var spot in ScatterPoints(34, 32, count: 26, seed: 5))
                o.Rect((int)spot.X + 4, (int)spot.Y + 4, 3, 1, spot.Variation > .5f ? straw.Lighten(.35f) : Mix(straw, seam, .35f));
        });
        // Door
        d.Oval(21, 31.5f, 6, 5.4f, seam).Oval(21, 32, 4.8f, 4.4f, Night);
        // Honey that runs down from the top
        const string honey =
            "M8 8 Q12 2 21 2 Q30 2 34 9 L33 14 Q31 16 30.5 11 Q28 9 27 13 L26.5 18 Q24.5 20.5 23.5 17 " +
            "L23 11 Q20 9 18 12 Q16 15 14.5 11 Q12 9 11 12 Q9 13 8 8 Z";
        d.Path(Hex("#ffcf5c"), honey).Line(Hex("#fff3c4"), 1, 13, 6, 17, 4, 21, 4);
        return d.Outline();
    }

    /// <summary>Paints a nest that breathes in the game. Its mouth is 2 pixels left of the middle and 8 pixels above the lower edge.</summary>
    public static Dots PaintMonsterNest()
    {
        // A living nest, from which monsters crawl
        SKColor skin = Hex("#8a5aa6"), pale = Hex("#b988cc"), deep = Hex("#5d3a7c");
        // Lumpy body
        var d = new Dots(36, 30).Oval(18, 20, 16, 8.4f, skin).Oval(12, 15, 9.5f, 9, skin).Oval(24, 17, 9, 6, skin)
            .Oval(4, 25, 3, 3, skin)
            .Oval(31, 25.5f, 4, 2.6f, skin);
        d.Shade(width: 2, light: .2f, dark: .25f).PaintOnPainted(o =>
        {
            // Veins
            o.Line(deep, 1, 24, 27, 27, 22, 31, 21).Line(deep, 1, 4, 20, 8, 17, 9, 12).Line(deep, 1, 22, 12, 20, 15, 22, 18);
            // Warts
            o.Oval(8, 12, 2.4f, 1.8f, pale).Oval(15.5f, 9, 2, 1.2f, pale).Oval(28, 18, 1.8f, 1.2f, pale).Oval(5, 22, 1.4f, 1, pale);
        });
        // Hole
        return d.Oval(16, 21, 7, 5.6f, pale).Oval(16.3f, 21.5f, 5.6f, 4.4f, Night).Outline();
    }

    /// <summary>Paints the light in the nest's mouth and veins, which the game draws on top of the nest.</summary>
    public static Dots PaintNestGlow() => new Dots(36, 30).Oval(16.3f, 22.6f, 4.4f, 2.8f, Hex("#d65fd0"))
        .Oval(16.3f, 23.4f, 2.8f, 1.5f, Hex("#ffb4ec"))
        .Line(Hex("#d65fd0"), 1, 24, 27, 27, 22, 31, 21).Line(Hex("#d65fd0"), 1, 4, 20, 8, 17, 9, 12);

    /// <summary>Paints one egg of a nest. The variants differ in the colour of the shell.</summary>
    public static Dots PaintEgg(int variant)
    {
        SKColor shell = variant switch { 0 => Hex("#f3dcf5"), 1 => Hex("#e6c4ee"), _ => Hex("#f8e6d8") };
        return new Dots(8, 9).Oval(4, 5, 2.7f, 3.3f, shell).Shade(width: 1, light: .4f, dark: .25f)
            .PaintOnPainted(o => o.Rect(3 + variant % 2, 5, 2, 1, Hex("#b177c4")).Rect(2 + variant, 3, 1, 1, Hex("#b177c4")))
                .Outline();
    }

    // ---- Chests ----

    /// <summary>A style of chest: the colours of its body, bands and lock, and a painter for its decoration.</summary>
    public sealed record Chest(string Name, SKColor Body, SKColor Band, SKColor Lock, Action<Dots>? PaintTrim);

    public static readonly Chest[] Chests =
    [
        new("royal", Hex("#b8405e"), Gold, Hex("#fff0b0"), o => o.Oval(5, 24, 1.2f, 1.2f, Hex("#7ad7e8"))
            .Oval(29, 24, 1.2f, 1.2f, Hex("#7ad7e8"))),
        new("nebula", Hex("#4b468c"), Hex("#7eddd8"), Hex("#f2b6f0"), PaintStarsOnChest),
        new("iron", Hex("#8d93a6"), Hex("#5c6076"), Hex("#e8c46a"), PaintRivetsOnChest),
        new("moss", Hex("#8b7350"), Hex("#62803f"), Hex("#f0a8b8"), PaintMossTuftsOnChest),
        new("wood", Hex("#b57a48"), Hex("#6f5a62"), Hex("#e8c46a"), null),
    ];

    private static void PaintStarsOnChest(Dots o)
    {
        foreach (var spot in ScatterPoints(26, 10, count: 9, seed: 11))
            o.Rect((int)spot.X + 4, (int)spot.Y + 18, 1, 1, spot.Variation > .5f ? Hex("#d9d0ff") : Hex("#8f84d8"));
    }

    private static void PaintRivetsOnChest(Dots o)
    {
        for (int x = 3; x < 32; x += 5) o.Rect(x, 20, 1, 1, Hex("#dfe4ee")).Rect(x, 27, 1, 1, Hex("#dfe4ee"));
    }

    private static void PaintMossTuftsOnChest(Dots o) => o.Oval(6, 28, 4, 2, Hex("#8fae62")).Oval(27, 29, 5, 2, Hex("#8fae62"))
        .Rect(5, 27, 2, 1, Hex("#c3dc8a")).Rect(25, 28, 3, 1, Hex("#c3dc8a"));

    public static Dots PaintClosedChest(Chest chest)
    {
        var d = new Dots(34, 33).Path(chest.Body, "M2 17 V12 Q2 5 9 5 H25 Q32 5 32 12 V17 Z").Rect(2, 16, 30, 15, chest.Body)
            .Shade(width: 2, light: .24f, dark: .24f);
        return PaintChestFittings(d, chest, topY: 5).Oval(17, 18, 4, 4.4f, Ink).Oval(17, 18, 3, 3.4f, chest.Lock).Rect(16, 17, 2, 3, Night).Outline();
    }

    public static Dots PaintOpenChest(Chest chest)
    {
        var d = new Dots(34, 33).Path(chest.Body, "M3 15 L4 4 Q5 1 9 1 H25 Q29 1 30 4 L31 15 Z").Rect(2, 16, 30, 15, chest.Body)
            .Shade(width: 2, light: .24f, dark: .24f);
        PaintChestFittings(d, chest, topY: 1);
        // Inside of the lid
        d.Path(Mix(Night, chest.Body, .2f), "M6 15 L7 6 Q7 4 10 4 H24 Q27 4 27 6 L28 15 Z").Rect(3, 13, 28, 5, Night);
        // Gold
        d.Path(GoldDark, "M5 18 Q8 13 12 14 Q17 10 22 14 Q27 13 29 18 Z")
            .Path(Gold, "M6 18 Q9 14 12 15 Q17 11 21 15 Q26 14 28 18 Z").Rect(10, 15, 2, 1, Cream)
            .Rect(17, 13, 2, 1, Cream).Rect(23, 16, 2, 1, Cream);
        // Upper edge of the box, and the lock
        return d.Rect(2, 18, 30, 1, chest.Band.Lighten(.3f)).Rect(2, 19, 30, 1, Ink).Oval(17, 22, 2.4f, 2.4f, chest.Lock).Outline();
    }

    /// <summary>Paints boards, bands and the seam under the lid onto the shape of a chest.</summary>
    private static Dots PaintChestFittings(Dots d, Chest chest, int topY) => d.PaintOnPainted(o =>
    {
        o.Rect(2, 25, 30, 1, chest.Body.Darken(.28f)).Rect(2, (topY + 17) / 2, 30, 1, chest.Body.Darken(.2f));
        chest.PaintTrim?.Invoke(o);
        foreach (int x in (int[])[8, 22])
            o.Rect(x, topY, 4, 27, chest.Band).Rect(x, topY, 1, 27, chest.Band.Lighten(.35f)).Rect(x + 3, topY, 1, 27, chest.Band.Darken(.3f))
                .Rect(x + 1, 28, 1, 1, chest.Band.Lighten(.5f));
        o.Rect(2, 16, 30, 1, chest.Band.Darken(.45f)).Rect(2, 15, 30, 1, chest.Band.Lighten(.15f)).Rect(2, 17, 30, 1, chest.Band)
            .Rect(2, 30, 30, 1, chest.Band.Darken(.2f));
    });

    // ---- Barrel and bag ----

    public static Dots PaintBarrel()
    {
        SKColor wood = Hex("#b57a48"), hoop = Hex("#77707f");
        var d = new Dots(28, 33).Path(wood, "M5 5 Q-.5 17 5 29 Q14 34 23 29 Q28.5 17 23 5 Q14 0 5 5 Z")
            .Shade(width: 2, light: .2f, dark: .25f).PaintOnPainted(o =>
            {
                // Gaps between the staves, then two hoops
                foreach (int x in (int[])[7, 13, 20]) o.Rect(x, 5, 1, 27, wood.Darken(.3f));
                foreach (int y in (int[])[10, 23])
                    o.Path(hoop, $"M0 {y - 1} Q14 {y + 4} 28 {y - 1} V{y + 2} Q14 {y + 7} 0 {y + 2} Z")
                        .Line(hoop.Lighten(.4f), 1, 2, y, 7, y + 1.5f, 11, y + 2);
            });
        // Lid
        return d.Oval(14, 5, 9, 3.4f, wood.Darken(.4f)).Oval(14, 5, 8, 2.5f, wood.Lighten(.22f))
            .Rect(10, 4, 1, 3, wood.Darken(.2f)).Rect(16, 3, 1, 4, wood.Darken(.2f))
            .Outline();
    }

    /// <summary>Paints the bag that the hero has lost. The things that he had gathered look out of it.</summary>
    public static Dots PaintLostBag()
    {
        SKColor cloth = Hex("#d98a5a"), rope = Hex("#f6dc9a");
        // Three things that look out of the bag: a red, a green and an orange one
        var d = new Dots(34, 34).Oval(11, 7, 4, 4, Hex("#ec5a5a")).Oval(22, 7.5f, 4, 4.4f, Hex("#8bc45e"))
            .Path(Hex("#f2a13c"), "M14 10 L16 1 L19 10 Z")
            .Rect(10, 5, 1, 2, Cream).Rect(21, 5, 1, 2, Cream);
        // Bag with a rope
        d.Path(cloth, "M7 9 Q17 6 27 9 L24 14 Q33 20 31 28 Q28 33 17 33 Q6 33 3 28 Q1 20 10 14 Z").Shade(width: 2, light: .25f, dark: .25f);
        d.PaintOnPainted(o => o.Rect(9, 13, 16, 2, rope).Rect(9, 15, 16, 1, cloth.Darken(.35f)).Line(cloth.Darken(.25f), 1, 8, 19, 7, 23, 8, 27)
            .Line(cloth.Darken(.25f), 1, 26, 18, 28, 23, 27, 27));
        d.Line(rope, 2, 22, 15, 25, 19).Line(rope, 2, 20, 15, 20, 20);
        // Paw print on the bag
        d.Oval(15, 25.5f, 3.6f, 2.8f, Cream).Oval(11, 21.5f, 1.3f, 1.5f, Cream).Oval(15, 20.5f, 1.3f, 1.5f, Cream).Oval(19, 21.5f, 1.3f, 1.5f, Cream);
        return d.Outline();
    }
}
