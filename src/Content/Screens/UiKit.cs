using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

/// <summary>Paints panels, buttons, slots and bars.</summary>
// Each is painted as small as possible and stretched by the game. Its border (left, top, right and bottom, in pixels of the art) keeps its size.
// Coordinates are in pixels of the art, from the upper left of each image.
public static class UiKit
{
    private static readonly SKColor Paper = Hex("#FFF9F2"), Card = Hex("#FFFAF1"), Line = Hex("#ECDBC9"), Brown = Hex("#5A3A2E"),
        Shadow = new(58, 31, 46, 70);

    public static IEnumerable<AtlasSprite> CreateSprites() =>
    [
        // White shapes for tinting. The number in a name is the corner radius in design pixels. An art pixel covers 2 × 2 of them.
        CreateStretchable("round16", new Dots(24, 24).RoundedBox(0, 0, 24, 24, 8, White), 8),
        // The same box with a straight upper edge. It shows how far a round slot has been filled from below.
        CreateStretchable("round16-low", new Dots(24, 24).RoundedBox(0, 0, 24, 24, 8, White).Rect(0, 0, 24, 12, White), 8),
        CreateStretchable("round26", new Dots(36, 36).RoundedBox(0, 0, 36, 36, 13, White), 13),
        CreateStretchable("circle", new Dots(64, 64).RoundedBox(0, 0, 64, 64, 32, White), 0),
        CreateStretchable("ui-panel", PaintPanel(), 14, 17),
        CreateStretchable("ui-card", PaintBox(Card, Line), 8),
        CreateStretchable("ui-card-met", PaintBox(Hex("#F0F9EA"), Hex("#A9D08E")), 8),
        .. Skin.ButtonSkins.SelectMany(s => (AtlasSprite[])
        [
            CreateStretchable("ui-button-" + s.Name, PaintButton(s, isPressed: false), 10, 12),
                CreateStretchable($"ui-button-{s.Name}-down", PaintButton(s, isPressed: true), 10, 12),
        ]),
        CreateStretchable("ui-tabs", new Dots(24, 24).RoundedBox(0, 0, 24, 24, 9, Hex("#E3CDB9")).RoundedBox(0, 1, 24, 23, 9, Hex("#F0DFCF")), 10),
        CreateStretchable("ui-tab", new Dots(20, 22).RoundedBox(0, 1, 20, 21, 7, Hex("#D9BDA4")).RoundedBox(0, 0, 20, 21, 7, Paper), 8),
        CreateStretchable("ui-bar", new Dots(14, 12).RoundedBox(0, 0, 14, 12, 5, Hex("#8A5C40")).RoundedBox(1, 1, 12, 10, 4, Hex("#3A262C")), 5),
        CreateStretchable("ui-bar-fill", new Dots(8, 8).RoundedBox(0, 0, 8, 8, 3, Hex("#cfcfcf")).RoundedBox(0, 0, 8, 7, 3, White), 3),
        CreateStretchable("ui-slot-frame", PaintSelectionFrame(), 9),
        CreateStretchable("ui-slot-chosen", PaintChosenSlot(), 9),
        CreateStretchable("ui-slot-empty", PaintEmptySlot("#E0CDBA", "#F7EDE2"), 8),
        CreateStretchable("ui-slot-locked", PaintEmptySlot("#E6D8CA", "#EFE5DB"), 8),
        CreateStretchable("ui-slot-tint", PaintItemTierEdge(), 9),
        // White, so that the game can tint it.
        CreateStretchable("ui-toggle", new Dots(36, 20).RoundedBox(0, 0, 36, 20, 10, Hex("#b9b9b9")).RoundedBox(1, 1, 34, 18, 9, White), 0),
        CreateStretchable("ui-toggle-knob", new Dots(16, 17).Disc(8, 9, 8, new(0, 0, 0, 48)).Disc(8, 8, 8, Hex("#8F8F7A"))
            .Disc(8, 8, 7, White).Rect(6, 12, 5, 1, Hex("#E8DCD0")), 0),
        CreateStretchable("ui-chip", PaintChip("#C98F5A", "#FBE3C0"), 9, 11),
        CreateStretchable("ui-chip-gear", PaintChip("#7FA6CC", "#DCEBF8"), 9, 11),
        CreateStretchable("ui-bubble", new Dots(28, 30).RoundedBox(0, 3, 28, 27, 9, Shadow).RoundedBox(0, 0, 28, 27, 9, Hex("#C08A63"))
            .RoundedBox(1, 1, 26, 25, 8, Paper), 10, 13),
        CreateStretchable("ui-bubble-tail", PaintBubbleTail(), 0),
        CreateStretchable("ui-toast", new Dots(32, 34).RoundedBox(0, 2, 32, 32, 11, Shadow).RoundedBox(0, 0, 32, 32, 11, Hex("#FFCC80"))
            .RoundedBox(1, 1, 30, 30, 10, Hex("#4A2E22")), 12, 14),
        new("ui-banner-gold", Picture.PivotInMiddle(PaintBanner(Skin.ButtonSkins.First(s => s.Name == "gold")))) { UnstretchedMarginsPx = new(34, 0, 34, 0) },
        CreateStretchable("ui-stick-base", PaintJoystickBase(95), 0),
        CreateStretchable("ui-stick-knob", PaintJoystickKnob(), 0),
    ];

    /// <summary>Paints a filled box with round corners. The corners are computed row by row, so that all four look the same.</summary>
    public static Dots RoundedBox(this Dots d, int x, int y, int w, int h, int cornerRadius, SKColor c)
    {
        cornerRadius = Math.Min(cornerRadius, Math.Min(w, h) / 2);
        for (var i = 0; i < h; i++)
        {
            var rowsToEdge = Math.Min(i, h - 1 - i);
            var inset = rowsToEdge < cornerRadius ? GetInset(rowsToEdge) : 0;
            d.Rect(x + inset, y + i, w - 2 * inset, 1, c);
        }
        return d;

        // Returns how many pixels stay empty at each end of a row, because they are outside the circle that rounds the corner.
        int GetInset(int rowsToEdge)
        {
            // Large corners look better if their circle is slightly smaller.
            var squaredRadius = cornerRadius * cornerRadius - (cornerRadius > 6 ? 1.5f : 0);
            var heightAboveCentre = cornerRadius - rowsToEdge - .5f;
            var halfWidthOfCircle = MathF.Sqrt(Math.Max(0, squaredRadius - heightAboveCentre * heightAboveCentre));
            // Subtract half a pixel, because a pixel is painted if its middle is inside the circle.
            return Math.Max(0, (int)MathF.Ceiling(cornerRadius - .5f - halfWidthOfCircle));
        }
    }

    /// <summary>Makes the inside of a box transparent, so that only its rim is left. The corner radius is that of the hole.</summary>
    public static Dots HollowOut(this Dots d, int rimWidth, int cornerRadius)
    {
        var hole = new Dots(d.Width, d.Height).RoundedBox(rimWidth, rimWidth, d.Width - 2 * rimWidth, d.Height - 2 * rimWidth, cornerRadius, White);
        return d.SetPixels((x, y) => hole.IsPainted(x, y) ? SKColors.Empty : null);
    }

    private static Dots Disc(this Dots d, int cx, int cy, int r, SKColor c) => d.RoundedBox(cx - r, cy - r, 2 * r, 2 * r, r, c);

    /// <summary>Paints the large panel. Its shadow takes the last three rows.</summary>
    private static Dots PaintPanel() => new Dots(36, 40).RoundedBox(0, 4, 36, 36, 13, Shadow).RoundedBox(0, 0, 36, 37, 13, Hex("#DDC2AA"))
        .RoundedBox(1, 1, 34, 35, 12, Hex("#EBD6C2")).RoundedBox(1, 1, 34, 34, 12, White).RoundedBox(1, 2, 34, 33, 12, Paper);

    private static Dots PaintBox(SKColor fill, SKColor edge) => new Dots(20, 20).RoundedBox(0, 0, 20, 20, 7, edge).RoundedBox(1, 1, 18, 18, 6, fill);

    private static Dots PaintButton(Skin skin, bool isPressed)
    {
        const int w = 24, h = 28, r = 8;
        int top = isPressed ? 2 : 0, lowerEdgeHeight = isPressed ? 1 : 3;
        return new Dots(w, h).RoundedBox(0, top, w, h - top, r, skin.Outline).RoundedBox(1, top + 1, w - 2, h - top - 2, r - 1, skin.LowerEdge)
            .RoundedBox(1, top + 1, w - 2, h - top - 2 - lowerEdgeHeight, r - 1, isPressed ? skin.LowerEdge : skin.Light)
            .RoundedBox(1, top + 2, w - 2, h - top - 3 - lowerEdgeHeight, r - 1, isPressed ? Mix(skin.Fill, skin.LowerEdge, .5f) : skin.Fill);
    }

    private static Dots PaintChosenSlot() => new Dots(24, 24).RoundedBox(0, 0, 24, 24, 7, Hex("#F08A3C"))
        .RoundedBox(2, 2, 20, 20, 5, Mix(Card, Hex("#FFF7E6"), .35f));

    private static Dots PaintItemTierEdge()
    {
        // White, because the game gives it the colour of the item's tier. It is opaque at the rim, weaker next to it, and nearly transparent inside.
        var rim = new Dots(24, 24).RoundedBox(0, 0, 24, 24, 7, White);
        var ring = new Dots(24, 24).RoundedBox(1, 1, 22, 22, 6, White);
        var inner = new Dots(24, 24).RoundedBox(2, 2, 20, 20, 5, White);
        return new Dots(24, 24).SetPixels((x, y) =>
        {
            if (inner.IsPainted(x, y)) return White.WithAlpha(26);
            if (ring.IsPainted(x, y)) return White.WithAlpha(96);
            return rim.IsPainted(x, y) ? White : null;
        });
    }

    private static Dots PaintSelectionFrame() => new Dots(24, 24).RoundedBox(0, 0, 24, 24, 7, Hex("#F08A3C")).HollowOut(rimWidth: 2, cornerRadius: 5);

    private static Dots PaintEmptySlot(string edge, string fill) =>
        new Dots(20, 20).RoundedBox(0, 0, 20, 20, 7, Hex(edge)).RoundedBox(1, 1, 18, 18, 6, Hex(fill));

    /// <summary>Paints the background of one reward. Goods get a warm colour, gear a blue one.</summary>
    private static Dots PaintChip(string edge, string fill) => new Dots(22, 26).RoundedBox(0, 2, 22, 24, 8, Shadow)
        .RoundedBox(0, 0, 22, 24, 8, Hex(edge)).RoundedBox(1, 1, 20, 22, 7, White).RoundedBox(1, 2, 20, 21, 7, Hex(fill));

    /// <summary>Paints the tail of a speech bubble. It points down and covers one row of the bubble's outline.</summary>
    private static Dots PaintBubbleTail()
    {
        var d = new Dots(14, 8);
        for (var i = 0; i < 7; i++)
        {
            d.Rect(i, i, 14 - 2 * i, 1, Hex("#C08A63"));
            if (i < 6) d.Rect(i + 1, i, 12 - 2 * i, 1, Paper);
        }
        return d;
    }

    private static Dots PaintBanner(Skin skin)
    {
        // A ribbon. Its folded ends are as high as the middle part, but a fifth of the whole height lower.
        const int w = 80, h = 44, endsTop = h / 5;
        const float middleY = endsTop + (h - endsTop) / 2f;
        var d = new Dots(w, h);
        foreach (var isLeftEnd in (bool[])[true, false])
        {
            // The right end is the mirror image of the left one.
            float X(float x) => isLeftEnd ? x : w - x;
            // Edge, cloth, and the shadow where the cloth is folded behind the middle part.
            d.Polygon(skin.Outline, X(0), endsTop, X(30), endsTop, X(30), h, X(0), h, X(8), middleY)
                .Polygon(skin.LowerEdge, X(3), endsTop + 1, X(30), endsTop + 1, X(30), h - 1, X(3), h - 1, X(10), middleY)
                .Polygon(Mix(skin.Outline, Ink, .5f), X(18), h - endsTop, X(30), h - endsTop, X(30), h);
        }
        // Middle part, in front of both ends
        return d.RoundedBox(17, 0, w - 34, h - endsTop, 3, skin.Outline).RoundedBox(18, 1, w - 36, h - endsTop - 2, 2, skin.Light)
            .RoundedBox(18, 2, w - 36, h - endsTop - 3, 2, skin.Fill).Rect(21, h - endsTop - 5, w - 42, 1, skin.Light);
    }

    private static Dots PaintJoystickBase(int size)
    {
        // A disc. From outside to inside: nothing, a light rim, a dark rim, and a transparent middle
        var radius = size / 2f;
        var d = new Dots(size, size).SetPixels((x, y) =>
        {
            var distanceFromCentre = new SKPoint(x + .5f - radius, y + .5f - radius).Length;
            if (distanceFromCentre > radius) return null;
            if (distanceFromCentre > radius - 2) return new SKColor(255, 244, 224, 190);
            if (distanceFromCentre > radius - 4) return new SKColor(90, 58, 46, 150);
            return new SKColor(40, 24, 36, 80);
        });
        // Arrows.
        for (var i = 0; i < 4; i++)
            d.PaintAt(radius, radius, degrees: i * 90, o => o.Polygon(new(255, 244, 224, 170), 0, 6 - radius, 5, 11 - radius, -5, 11 - radius));
        return d;
    }

    private static Dots PaintJoystickKnob()
    {
        var pad = Hex("#C98042");
        return new Dots(44, 44).Disc(22, 22, 22, Brown).Disc(22, 22, 21, Hex("#DE9C50")).Disc(22, 21, 20, Hex("#FFE8BC"))
            .Disc(22, 22, 20, Hex("#FFCC80")).Oval(22, 26, 6, 4.6f, pad).Oval(15, 21, 2, 2.6f, pad).Oval(19, 17, 2, 2.6f, pad)
            .Oval(25, 17, 2, 2.6f, pad).Oval(29, 21, 2, 2.6f, pad);
    }

    private static AtlasSprite CreateStretchable(string name, Dots art, int border, int lowerBorder = 0) =>
        new(name, Picture.PivotInMiddle(art)) { UnstretchedMarginsPx = new(border, border, border, lowerBorder > 0 ? lowerBorder : border) };
}
