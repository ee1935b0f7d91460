using Lampwarren.Content.Painting;
using Lampwarren.Content.Screens;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Shop;

/// <summary>Paints heaps of gems, bunches of feathers and the two daily gifts.</summary>
// Coordinates are in pixels of the art, from the upper left.
public static class ShopGoods
{
    private static readonly SKColor Gold = Hex("#ffc94a"), Iron = Hex("#7d8098"), Blue = Hex("#7cc0f4"), DarkBlue = Hex("#4a86d0");

    public static IEnumerable<AtlasSprite> CreateSprites() =>
    [
        CreateSprite("gems-1", static d => d.PaintGems((36, 31, 1.15f), (9, 52, .44f), (64, 48, .68f))),
        CreateSprite("gems-2", static d => PaintBowl(d.PaintGems((25, 35, .62f), (47, 35, .62f), (36, 30, .7f)))),
        CreateSprite("gems-3", PaintSack), CreateSprite("gems-4", PaintBucket), CreateSprite("gems-5", PaintChest), CreateSprite("gems-6", PaintCart),
        CreateSprite("feathers-1", static d => d.PaintFeathers(36, 60, count: 3, degreesBetween: 34, scale: 1.35f)),
        CreateSprite("feathers-2", static d => d.PaintFeathers(37, 58, 9, 16, 1.22f)
            .PaintLayer(static o => o.Path(Red, "M20 44 L36 48 L56 44 L56 54 L38 52 L20 54 Z"), shadeWidth: 1)
            .PaintLayer(static o => o.Oval(38, 49, 4, 4, Red.Lighten(.2f)), shadeWidth: 1)),
        CreateSprite("feathers-3", PaintNest),
        CreateSprite("gift-gems", static d => PaintGift(d.PaintGems((36, 33, .72f)), Hex("#d9523f"))),
        CreateSprite("gift-feathers", static d => PaintGift(d.PaintFeathers(36, 46, 7, 17, .95f), Hex("#4a949c"))),
    ];

    private static AtlasSprite CreateSprite(string name, Action<Dots> paint)
    {
        var d = new Dots(80, 66);
        d.Canvas.Translate(3, 1);
        paint(d);
        return new AtlasSprite(name, Picture.PivotAtFoot(d.Outline()));
    }

    /// <summary>Paints gems. X and Y are the middle of each gem; a size of 1 is 32 pixels.</summary>
    private static Dots PaintGems(this Dots d, params ReadOnlySpan<(float X, float Y, float Size)> gems)
    {
        foreach (var (x, y, s) in gems)
            d.PaintLayer(o => o.PaintAt(x - 16 * s, y - 16 * s, degrees: 0, UiIcons.PaintGem, scaleX: s, scaleY: s), shadeWidth: 0, edgeDarkness: .8f);
        return d;
    }

    /// <summary>Paints a fan of feathers that start at one point. <paramref name="degreesBetween"/> is the angle between two feathers, in degrees.</summary>
    private static Dots PaintFeathers(this Dots d, float x, float y, int count, float degreesBetween, float scale)
    {
        // Paint the outermost feathers first, so that the middle one is in front. Sides alternate; with an even count, the left has one more.
        for (var i = 0; i < count; i++)
        {
            int side = i % 2 == 0 ? -1 : 1, stepsFromMiddle = (count - i) / 2;
            var turn = side * stepsFromMiddle * degreesBetween;
            d.PaintLayer(o => o.PaintAt(x, y, degrees: turn, static f => f.Path(White, "M0 0 Q-9 -12 -7 -26 L0 -38 L7 -26 Q9 -12 0 0 Z")
                .Path(Blue, "M0 0 L0 -38 L7 -26 Q9 -12 0 0 Z").Path(DarkBlue, "M0 0 Q9 -12 7 -26 L4 -22 L4 -8 Z")
                .Line(Gold, 1.4f, 0, 0, 0, -30), scaleX: scale, scaleY: scale), shadeWidth: 0, edgeDarkness: .8f);
        }
        return d;
    }

    private static void PaintBowl(Dots d) => d.PaintLayer(static o => o.Polygon(Teal, 12, 43, 62, 43, 70, 62, 4, 62), shadeWidth: 2)
        .Oval(37, 55, 5, 3.6f, Cream).Rect(30, 49, 3, 3, Cream).Rect(35, 47, 4, 3, Cream).Rect(41, 49, 3, 3, Cream);

    private static void PaintSack(Dots d) => d.PaintGems((27, 14, .5f), (46, 14, .5f), (36, 9, .62f))
        .PaintLayer(static o =>
        o.Path(LightLeather, "M22 18 L17 12 L27 15 L37 12 L47 15 L56 12 L51 20 L51 26 Q68 36 66 52 Q64 63 52 63 L20 63 Q8 63 6 52 Q6 36 22 26 Z"),
            shadeWidth: 3)
        .Rect(21, 22, 31, 4, Gold).Oval(18, 42, 2.6f, 6, LightLeather.Lighten(.4f), 20).PaintGems((7, 57, .4f), (66, 55, .46f));

    private static void PaintBucket(Dots d)
    {
        // Handle, and gems that stick out.
        d.Line(Iron, 3.4f, 10, 28, 14, 8, 36, 1, 58, 8, 62, 28)
            .PaintGems((X: 22, Y: 26, Size: .58f), (50, 26, .58f), (29, 17, .58f), (43, 17, .58f), (36, 25, .68f));
        // Bucket, and gems beside it.
        d.PaintLayer(static o => o.Polygon(Oak, 6, 31, 66, 31, 61, 63, 11, 63).PaintOnPainted(static s =>
        {
            for (var x = 14; x < 62; x += 9) s.Rect(x, 31, 1, 33, Bark);
            s.Rect(4, 36, 66, 3, Iron).Rect(4, 55, 66, 4, Iron);
        }), shadeWidth: 2).PaintGems((3, 59, .4f), (70, 57, .46f));
    }

    private static void PaintChest(Dots d)
    {
        var wood = Hex("#c23a56");
        // Open lid, and gems in the chest.
        d.PaintLayer(o => o.Path(wood, "M8 28 Q8 1 20 1 L54 1 Q66 1 66 28 Z").Rect(18, 10, 38, 20, Night).Rect(17, 1, 5, 12, Gold)
            .Rect(52, 1, 5, 12, Gold), shadeWidth: 2)
            .PaintGems((20, 26, .56f), (53, 26, .56f), (28, 17, .6f), (46, 17, .6f), (37, 23, .76f));
        // Front of the chest, and gems beside it.
        d.PaintLayer(o => o.Rect(6, 32, 62, 31, wood).Rect(13, 32, 5, 31, Gold).Rect(56, 32, 5, 31, Gold).Rect(6, 57, 62, 6, wood.Darken(.3f)), shadeWidth: 2)
            .PaintLayer(static o => o.Oval(37, 43, 6.4f, 6.4f, Gold), shadeWidth: 1).Rect(36, 40, 2, 6, Night).PaintGems((3, 58, .42f), (71, 57, .46f));
    }

    private static void PaintCart(Dots d)
    {
        // Head of the cat, and gems around it.
        d.PaintAt(37, 46, degrees: 0, static o => o.PaintHead(PackCat.Mood.Merry), scaleX: .42f, scaleY: .42f)
            .PaintGems((X: 13, Y: 26, Size: .46f), (62, 26, .46f), (18, 32, .5f), (57, 32, .5f), (27, 35, .46f), (48, 35, .46f));
        // Cart.
        d.PaintLayer(static o => o.Polygon(Iron, 1, 36, 74, 36, 64, 55, 12, 55).Rect(2, 36, 71, 3, Iron.Lighten(.4f)), shadeWidth: 2);
        // Wheels.
        foreach (var x in (float[])[21, 54]) d.PaintLayer(o => o.Oval(x, 56, 7.4f, 7.4f, Bark), shadeWidth: 1).Oval(x, 56, 2.6f, 2.6f, Gold);
    }

    private static void PaintNest(Dots d)
    {
        // Feathers and a blue bird.
        d.PaintFeathers(37, 56, count: 6, degreesBetween: 26, scale: 1.15f).PaintLayer(static o => o.Oval(38, 33, 17, 17, Hex("#5fa8e8"))
            .Path(Hex("#5fa8e8"), "M36 18 Q33 6 40 6 Q46 8 41 18 Z").Oval(38, 42, 11, 9, Cream), shadeWidth: 2);
        // Face of the bird.
        d.Rect(29, 29, 3, 5, Night).Rect(45, 29, 3, 5, Night).Rect(29, 29, 1, 2, White).Rect(45, 29, 1, 2, White).Rect(25, 35, 4, 2, Hex("#ffa0a8"))
            .Rect(48, 35, 4, 2, Hex("#ffa0a8")).Polygon(Gold, 34, 34, 43, 34, 38.5f, 40);
        // Nest.
        d.PaintLayer(static o => o.Path(Hay, "M5 46 Q20 50 38 48 Q56 50 71 46 Q66 64 38 64 Q10 64 5 46 Z")
            .PaintOnPainted(static s =>
            {
                for (var x = 6; x < 70; x += 9) s.Line(Hex("#cf9a50"), 1, x, 62, x + 12, 48).Line(Hay.Lighten(.4f), 1, x, 48, x + 9, 58);
            }), shadeWidth: 2);
    }

    private static void PaintGift(Dots d, SKColor paper)
    {
        // Box with a golden ribbon.
        d.PaintLayer(o => o.Rect(14, 39, 46, 24, paper).Rect(33, 39, 9, 24, Gold).Rect(52, 39, 8, 24, paper.Darken(.2f))
            .Rect(14, 39, 46, 2, paper.Darken(.3f)), shadeWidth: 1);
        // The open lid is in the air above the box, slightly tilted.
        d.PaintAt(37, 12, degrees: -10, lid =>
        {
            lid.PaintLayer(o => o.Rect(-18, -4, 36, 8, paper).Rect(-4, -4, 9, 8, Gold).Rect(-18, 2, 36, 2, paper.Darken(.25f)), shadeWidth: 1);
            // Bow.
            lid.PaintLayer(static o => o.Path(Gold, "M0 -4 Q-12 -3 -10 -9 Q-4 -12 0 -5 Q6 -12 11 -9 Q12 -3 0 -4 Z"), shadeWidth: 1);
        });
    }
}
