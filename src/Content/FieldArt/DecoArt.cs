using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Surface;

namespace Lampwarren.Content.FieldArt;

/// <summary>Paints what grows, hangs and glitters on the walls of the cave. The origin is the upper left corner, and one unit is one pixel.</summary>
public static class DecoArt
{
    private static readonly SKColor Leaf = Hex("#8fae62"), LeafDark = Hex("#62803f"), LeafEdge = Hex("#3f5238");
    private static readonly SKColor Honey = Hex("#f2ab36"), HoneyEdge = Hex("#8a4c1c"), Frost = Hex("#c9f1fb"), FrostEdge = Hex("#4f86a8");

    /// <summary>Paints a round tuft of moss. Size step 0 is the smallest, 3 the largest.</summary>
    public static Dots PaintMossBlob(int sizeStep)
    {
        // Three round cushions, one large and two small ones
        float r = 2.6f + sizeStep * .8f, x = r + 3, y = r + 1.5f;
        var d = new Dots((int)(2 * x), (int)(2 * y)).Oval(x, y + .6f, r, r * .72f, Leaf).Oval(x - r * .4f, y - .2f, r * .6f, r * .6f, Leaf)
            .Oval(x + r * .4f, y - .8f, r * .56f, r * .52f, Leaf).Shade(width: 2, light: .3f, dark: .28f);
        return d.PaintOnPainted(o =>
        {
            // Single lit and dark leaves
            o.Rect((int)(x - r * .5f), (int)(y - r * .4f), 2, 1, Hex("#c3dc8a"));
            if (sizeStep > 0) o.Rect((int)(x + r * .4f), (int)(y - r * .6f), 2, 1, Hex("#c3dc8a")).Rect((int)x, (int)(y + r * .4f), 2, 1, LeafDark);
        }).Outline(LeafEdge);
    }

    /// <summary>Paints a fringe of moss that hangs down from the top of a wall.</summary>
    public static Dots PaintMossOverhang() => new Dots(29, 13)
        .Path(Leaf, "M2 3 Q8 1 14 2 Q22 1 27 3 L26 6 L24 5 L22 9 L20 6 L17 7 L15 11 L12 6 L9 8 L7 5 L4 7 Z")
        .Shade(width: 2, light: .3f, dark: .28f)
        .PaintOnPainted(o => o.Rect(6, 3, 4, 1, Hex("#c3dc8a")).Rect(16, 3, 5, 1, Hex("#c3dc8a"))).Outline(LeafEdge);

    /// <summary>Paints a hanging vine. Higher variants are longer.</summary>
    public static Dots PaintVine(int variant)
    {
        int length = 15 + variant * 6;
        var d = new Dots(11, length + 5);
        float GetStemX(int y) => 5 + MathF.Round(MathF.Sin(y * .35f + variant));
        for (int y = 0; y < length; y++) d.Rect(GetStemX(y), y, 1, 1, LeafDark);
        // Leaves grow alternately on the left and the right.
        for (int y = 3, leaf = variant; y < length; y += 4, leaf++)
        {
            bool isLeft = leaf % 2 == 0;
            float x = GetStemX(y) + (isLeft ? -2 : 2.6f);
            d.Oval(x, y + .5f, 2, 1.5f, Leaf, isLeft ? 25 : -25).Rect((int)x - 1, y - 1, 1, 1, Hex("#c3dc8a"));
        }
        // Flower at the end
        if (variant == 1) d.Oval(5.5f, length, 2, 2, Hex("#f0a8b8")).Rect(5, length - 1, 1, 1, Hex("#fff0d8"));
        return d.Outline(LeafEdge);
    }

    /// <summary>Paints honey that runs down from the edge of a wall. Higher variants are longer.</summary>
    public static Dots PaintHoneyDrip(int variant)
    {
        int length = 18 + variant * 5;
        return new Dots(13, length + 3).Path(Honey,
                $"M1 0 H12 Q9 2 8.6 6 V{length - 3} Q9.5 {length + 1} 6.5 {length + 1} Q3.6 {length + 1} 4.4 {length - 3} V6 Q4 2 1 0 Z")
            .Shade(width: 2, light: .1f, dark: .3f).PaintOnPainted(o => o.Rect(5, 3, 1, length - 7, Hex("#ffe08a")).Rect(5, length - 3, 2, 2, Hex("#fff4cc")))
            .Outline(HoneyEdge);
    }

    public static Dots PaintHoneyDrop() => new Dots(5, 7).Path(Honey, "M2.5 0 L4 3 Q4.5 6 2.5 6 Q.5 6 1 3 Z")
        .Rect(1, 3, 1, 2, Hex("#fff0b0"))
        .Rect(3, 5, 1, 1, Hex("#c87a1e"));

    /// <summary>Paints the reflection of light on honey.</summary>
    public static Dots PaintHoneyShine() => new Dots(14, 10).Line(Hex("#fff6cf"), 2, 2, 7, 4, 4, 8, 2.5f).Line(Hex("#fff6cf"), 2, 11, 2, 11.5f, 2);

    /// <summary>Paints ice spikes for the foot of a wall. Higher variants are taller.</summary>
    public static Dots PaintIceSpike(int variant)
    {
        int h = 13 + variant * 6;
        return new Dots(17, h + 2).Path(Frost, $"M5 {h + 1} L{8 + variant % 2} 1 L12 {h + 1} Z")
            .Path(Frost, $"M2 {h + 1} L3.5 {h * .55f} L7 {h + 1} Z").Path(Frost, $"M10 {h + 1} L14 {h * .42f} L15 {h + 1} Z")
            .PaintOnPainted(o => o.Path(Hex("#86c8e4"), $"M{8.6f + variant % 2} 1 L9 {h + 2} H13 Z")
                .Path(Hex("#86c8e4"), $"M14 {h * .42f} L13 {h + 2} H17 Z").Rect(7, h / 2, 1, h / 3, White)).Outline(FrostEdge);
    }

    /// <summary>Paints a sparkle. Size 0 is the smallest, 2 the largest.</summary>
    public static Dots PaintSparkle(int size) => size switch
    {
        0 => new Dots(3, 3).Rect(1, 0, 1, 3, White.WithAlpha(150)).Rect(0, 1, 3, 1, White.WithAlpha(150)).Rect(1, 1, 1, 1, White),
        1 => new Dots(7, 7).Rect(3, 0, 1, 7, White.WithAlpha(170)).Rect(0, 3, 7, 1, White.WithAlpha(170)).Rect(2, 2, 3, 3, White),
        _ => new Dots(11, 11).Rect(5, 0, 1, 11, White.WithAlpha(190)).Rect(0, 5, 11, 1, White.WithAlpha(190))
            .Rect(5, 2, 1, 7, White).Rect(2, 5, 7, 1, White).Rect(4, 4, 3, 3, White),
    };

    /// <summary>Paints a ragged white strip. The game tints it like the next wall and lays it over a wall's edge, so that both walls blend.</summary>
    public static Dots PaintRaggedWallEdge() => new Dots(10, 43).SetPixels((x, y) =>
    {
        float reach = 5.5f + 2.2f * MathF.Sin(y * MathF.Tau * 2 / 43) + 1.6f * MathF.Sin(y * MathF.Tau * 5 / 43 + 1);
        if (10 - x < reach) return White;
        return 10 - x < reach + 2 ? White.WithAlpha(130) : null;
    });

    /// <summary>Paints the star that appears where a hit lands.</summary>
    public static Dots PaintHitStar() => new Dots(41, 41)
        .Path(Hex("#fff0a8"),
            "M20.5 1 L24 14 L34 7 L27 17 L40 20.5 L27 24 L34 34 L24 27 L20.5 40 L17 27 L7 34 L14 24 L1 20.5 L14 17 " +
            "L7 7 L17 14 Z")
        .Oval(20.5f, 20.5f, 6, 6, White);

    /// <summary>Paints a lump of ore with its shadow. Size 0 is the smallest, 2 the largest.</summary>
    public static Dots PaintOreLump(GearMaterial ore, int size)
    {
        var lump = PaintOreWithoutShadow(ore, 7 + 2 * size);
        var d = new Dots(lump.Width + 4, lump.Height + 3);
        return d.Oval(d.Width / 2f + .5f, lump.Height - .5f, lump.Width / 2f + .8f, 2.6f, Hex("#2a1d30").WithAlpha(90)).Paste(lump, 2, 0);
    }

    /// <summary>Paints a round nugget for metals, or a cut crystal for gems.</summary>
    private static Dots PaintOreWithoutShadow(GearMaterial ore, int size)
    {
        var d = new Dots(size + 2, size + 2);
        var s = size / 10f;
        // The coordinates of a facet are tenths of the lump's size.
        void PaintFacet(SKColor c, params ReadOnlySpan<float> xy)
        {
            Span<float> at = stackalloc float[xy.Length];
            for (var i = 0; i < xy.Length; i++) at[i] = xy[i] * s + 1;
            d.Polygon(c, at);
        }
        if (ore.HasCrystalOre)
        {
            // Two crystals, each with a bright left side and a glint
            PaintFacet(ore.Main, 0, 9, 1, 4, 3, 2.5f, 5, 8, 5, 10, 1, 10);
            PaintFacet(ore.Light, 0, 9, 1, 4, 3, 2.5f, 2.5f, 9);
            PaintFacet(ore.Main, 3.5f, 9, 5.5f, 0, 8, 0, 10, 4, 9, 10, 5, 10);
            PaintFacet(ore.Light, 3.5f, 9, 5.5f, 0, 8, 0, 6.5f, 4, 6, 10);
            PaintFacet(Mix(ore.Main, ore.Dark, .5f), 10, 4, 9, 10, 7, 10, 7.5f, 4);
            d.Rect((int)(5.5f * s) + 1, (int)(2 * s) + 1, 1, 2, White);
        }
        else
        {
            // A round lump with a lit top, a dark right side and a glint
            PaintFacet(ore.Main, 0, 4, 3, 1, 6, 0, 10, 2, 10, 7, 8, 10, 2, 10, 0, 8);
            PaintFacet(ore.Light, 0, 4, 3, 1, 6, 0, 10, 2, 6, 4, 2, 5);
            PaintFacet(Mix(ore.Main, ore.Dark, .55f), 10, 2, 10, 7, 8, 10, 5, 10, 6, 4);
            PaintFacet(Mix(ore.Main, ore.Dark, .25f), 0, 8, 3, 7.5f, 5.4f, 10, 2, 10);
            d.Rect((int)(3 * s) + 1, (int)(2 * s) + 1, 2, 1, White);
        }
        return d.Outline(ore.Dark.Darken(.35f));
    }
}
