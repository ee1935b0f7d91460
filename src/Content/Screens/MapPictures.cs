using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

/// <summary>What lies on the map of the world: its paper, pins and marks.</summary>
public static class MapPictures
{
    /// <summary>Dots across the paper; the map itself shows through its torn middle.</summary>
    private const int Paper = 335, Tear = 24;

    private static readonly Tone Pin = Tone.Of("#3fae6a", "#8fe0a4", "#237a4a"), Lost = Tone.Of("#a4a4ac", "#d8d8de", "#74747e"),
        Flag = Tone.Of("#d9523f", "#ff9a80", "#9c2f2c"), Wind = Tone.Of("#8a5f48", "#f2d9ae", "#5e3f33");

    public static IEnumerable<AtlasSprite> All() =>
    [
        .. TornPaper(),
        new("map-pin-on", Picture.PivotAtFoot(CatPin(Pin, Hex("#fff3d8")))),
        new("map-pin-locked", Picture.PivotAtFoot(CatPin(Lost, Hex("#dcdcd6")))),
        new("map-pin-cross", Picture.PivotInMiddle(Cross())),
        new("map-camp", Picture.PivotAtFoot(Camp())),
        new("map-horns", Picture.PivotInMiddle(Horns())),
        new("map-way", Picture.PivotInMiddle(Way())),
        new("map-hint-ring", Picture.PivotInMiddle(HintRing())),
        new("map-rose", Picture.PivotInMiddle(WindRose())),
        UiIcons.Icon("btn-edit", Pencil),
        UiIcons.Icon("btn-trash", Trash),
        UiIcons.Icon("btn-here", Here),
        UiIcons.Icon("btn-zoom-in", d => Glass(d, plus: true)),
        UiIcons.Icon("btn-zoom-out", d => Glass(d, plus: false)),
    ];

    /// <summary>The four sides of a sheet whose middle is torn out: one picture would draw that, too.</summary>
    private static AtlasSprite[] TornPaper()
    {
        const int Inner = Paper - 2 * Tear;
        var sheet = TornSheet();
        return
        [
            new("map-paper-top", Picture.PivotInMiddle(sheet.Crop(0, 0, Paper, Tear))), new("map-paper-bottom", Picture.PivotInMiddle(sheet.Crop(0, Paper - Tear, Paper, Tear))),
            new("map-paper-left", Picture.PivotInMiddle(sheet.Crop(0, Tear, Tear, Inner))), new("map-paper-right", Picture.PivotInMiddle(sheet.Crop(Paper - Tear, Tear, Tear, Inner))),
        ];
    }

    /// <summary>Ragged, with a burnt line along the tear.</summary>
    private static Dots TornSheet()
    {
        SKColor light = Hex("#f3dfb2"), shade = Hex("#dcb987"), edge = Hex("#a4703f"), spot = Hex("#e6cb98");
        var d = new Dots(Paper, Paper);
        return d.SetPixels((x, y) =>
        {
            var fromSide = Math.Min(Math.Min(x, Paper - 1 - x), Math.Min(y, Paper - 1 - y));
            // The corners are rounder than the sides.
            float cx = MathF.Abs(x - Paper / 2f), cy = MathF.Abs(y - Paper / 2f), corner = 26 - (Paper / 2f - cx) - (Paper / 2f - cy);
            var along = x < y == x < Paper - 1 - y ? y : x;
            var tear = 4.5f + 1.6f * Wave(along, 23) + 0.9f * Wave(along, 9) + 0.5f * Wave(along, 4) + MathF.Max(0, corner * 0.45f);
            if (fromSide > tear) return null;
            if (fromSide > tear - 1.2f) return edge;
            if (fromSide > tear - 2.4f) return shade;
            return fromSide == 0 ? shade : (x * 31 + y * 17) % 97 == 0 ? spot : light;
        });
    }

    private static float Wave(int along, float length) => MathF.Sin(along * MathF.Tau / length + length);

    /// <summary>A pin with ears, and room for a number.</summary>
    private static Dots CatPin(Tone t, SKColor face)
    {
        var d = new Dots(24, 36);
        d.Path(t.Main, "M2 1 L8 6 L16 6 L22 1 L23 14 Q23 22 12 35 Q1 22 1 14 Z")
            .PaintInside(o => o.Path(t.Dark, "M20 2 L23 1 L23 16 Q22 24 12 35 L12 30 Q19 22 19 14 Z").Path(t.Light, "M2 2 L4 4 L4 16 Q3 14 2 13 Z"))
            .Polygon(Hex("#ffb9a6"), 4, 4, 7, 7, 4, 9).Polygon(Hex("#ffb9a6"), 20, 4, 17, 7, 20, 9)
            .Oval(12, 15, 8.4f, 8.4f, t.Dark).Oval(12, 15, 7.6f, 7.6f, face);
        return d.Outline();
    }

    private static Dots Cross()
    {
        var d = new Dots(17, 17);
        return d.Oval(8.5f, 8.5f, 7.4f, 7.4f, Flag.Main).Oval(8, 7.6f, 6, 5.6f, Hex("#ef6a58"))
            .Line(White, 2.4f, 5.5f, 5.5f, 11.5f, 11.5f).Line(White, 2.4f, 11.5f, 5.5f, 5.5f, 11.5f).Outline();
    }

    /// <summary>A tent under stars, on a large red pin.</summary>
    private static Dots Camp()
    {
        var d = new Dots(38, 40);
        d.Path(Flag.Main, "M19 2 Q36 3 36 17 Q36 28 24 32 L19 38 L14 32 Q2 28 2 17 Q2 3 19 2 Z")
            .PaintInside(o => o.Path(Flag.Dark, "M32 6 Q36 12 35 20 Q32 30 23 32 L19 38 L17 36 Q30 28 32 16 Z").Path(Flag.Light, "M5 12 Q8 4 18 4 Q9 6 7 14 Z"))
            .Oval(19, 17, 14, 12.6f, Hex("#3f4a6c"))
            .Path(Hex("#5f8f4c"), "M6 22 Q19 18 32 22 Q28 30 19 30 Q10 30 6 22 Z")
            .Polygon(Hex("#fff3d8"), 19, 9, 28, 25, 10, 25).Polygon(Hex("#d8b98e"), 19, 9, 28, 25, 23, 25)
            .Polygon(Hex("#4a3440"), 19, 15, 22, 25, 16, 25).Line(Gold, 1, 19, 6, 19, 10).Rect(19, 6, 4, 2, Gold)
            .Rect(9, 12, 1, 1, White).Rect(27, 10, 1, 1, White).Rect(12, 8, 1, 1, White).Rect(30, 15, 1, 1, White);
        return d.Outline();
    }

    /// <summary>The white ring around a boss, with horns; the screen tints it.</summary>
    private static Dots Horns()
    {
        var d = new Dots(34, 42);
        d.Path(White, "M1 1 Q8 2 13 8 L6 13 Q1 8 1 1 Z M33 1 Q26 2 21 8 L28 13 Q33 8 33 1 Z");
        return d.Ring(17, 25, 15, White, 2.4f);
    }

    /// <summary>An arrow to the right; the screen tints it.</summary>
    private static Dots Way() => new Dots(18, 14).Path(Hex("#ececec"), "M2 2 L16 7 L2 12 L6 7 Z")
        .PaintInside(static o => o.Path(Hex("#a0a0a0"), "M16 7 L2 12 L4 9 Z").Path(White, "M3 3 L11 6 L7 6 Z")).Outline();

    private static Dots HintRing()
    {
        const int Size = 51, Dashes = 20;
        return new Dots(Size, Size).SetPixels(static (x, y) =>
        {
            float dx = x - Size / 2, dy = y - Size / 2, r = MathF.Sqrt(dx * dx + dy * dy);
            var turn = (MathF.Atan2(dy, dx) / MathF.Tau + 1) * Dashes % 1;
            return MathF.Abs(r - 24.4f) < 0.8f && turn < 0.62f ? White : null;
        });
    }

    /// <summary>A wind rose; north is where the cat looks out.</summary>
    private static Dots WindRose()
    {
        var d = new Dots(44, 58);
        foreach (var (x, y) in new[] { (22f, 16f), (43f, 36f), (22f, 57f), (1f, 36f) })
        {
            var (dx, dy) = (Math.Sign(y - 36) * 3.4f, Math.Sign(x - 22) * 3.4f);
            d.Polygon(Wind.Light, 22, 36, 22 + dx, 36 + dy, x, y).Polygon(Wind.Main, 22, 36, 22 - dx, 36 - dy, x, y);
        }
        foreach (var (x, y) in new[] { (13f, 27f), (31f, 27f), (31f, 45f), (13f, 45f) })
            d.Polygon(Wind.Main, 22, 33, 25, 36, 22, 39, 19, 36, x, y);
        d.Oval(22, 36, 3, 3, Flag.Main).Rect(21, 12, 2, 6, Wind.Light);
        d.Path(Wind.Light, "M16 1 L19 4 L25 4 L28 1 L28 10 Q22 14 16 10 Z").Rect(19, 6, 1, 2, Wind.Dark).Rect(24, 6, 1, 2, Wind.Dark)
            .Rect(21, 8, 2, 1, Wind.Dark);
        return d.Outline(Wind.Dark);
    }

    private static void Pencil(Dots d) => d.Turn(45, 16, 16, static o => o
        .Rect(12, 7, 8, 18, Gold).Rect(12, 7, 3, 18, Hex("#ffe9a0")).Rect(18, 7, 2, 18, Hex("#dc9430"))
        .Rect(12, 4, 8, 3, Hex("#b8c4d4")).Rect(12, -1, 8, 5, Rose).Rect(12, -1, 3, 5, Hex("#ffc0cc"))
        .Polygon(Hex("#f6d8b0"), 12, 25, 20, 25, 16, 33).Polygon(Ink, 14.6f, 30, 17.4f, 30, 16, 33));

    /// <summary>A bin from which a fishbone looks out.</summary>
    private static void Trash(Dots d)
    {
        SKColor steel = Hex("#9aa6ba"), light = Hex("#ccd6e2"), dark = Hex("#6e7a92");
        d.Line(Cream, 1.6f, 16, 2, 16, 12).Line(Cream, 1.4f, 12, 6, 20, 4).Line(Cream, 1.4f, 12, 10, 20, 8).Line(Cream, 1.6f, 12, 1, 16, 4, 20, 1)
            .Polygon(steel, 6, 14, 26, 14, 24, 30, 8, 30).Polygon(light, 6, 14, 11, 14, 12, 30, 8, 30).Polygon(dark, 22, 14, 26, 14, 24, 30, 21, 30)
            .Rect(4, 11, 24, 4, steel).Rect(4, 11, 24, 1, light).Line(dark, 1, 14, 17, 14.6f, 28).Line(dark, 1, 18.5f, 17, 18, 28);
    }

    /// <summary>The cat in a blue sight.</summary>
    private static void Here(Dots d)
    {
        var blue = Hex("#3a8cff");
        d.Ring(16, 16, 12, blue, 2.4f).Oval(16, 16, 10, 10, Hex("#d9eaff"))
            .Rect(14, 0, 4, 7, blue).Rect(14, 25, 4, 7, blue).Rect(0, 14, 7, 4, blue).Rect(25, 14, 7, 4, blue)
            .Path(Hex("#f2a65a"), "M9 9 L13 12 L19 12 L23 9 L23 19 Q16 25 9 19 Z").Rect(12, 15, 2, 3, Ink).Rect(18, 15, 2, 3, Ink)
            .Rect(15, 18, 2, 1, Rose).Rect(13, 19, 6, 2, Cream);
    }

    private static void Glass(Dots d, bool plus)
    {
        var blue = Hex("#2f78d8");
        d.Line(Hex("#74452f"), 6, 21, 22, 28, 29).Line(Hex("#b8764a"), 3.4f, 21, 21, 27.4f, 28)
            .Oval(13, 13, 12, 12, Gold).Oval(13, 13, 9.4f, 9.4f, Hex("#bfe4ff")).Path(White, "M6 12 Q6 6 12 5 Q8 8 8 13 Z")
            .Rect(8, 11.5f, 10, 3, blue);
        if (plus) d.Rect(11.5f, 8, 3, 10, blue);
    }
}
