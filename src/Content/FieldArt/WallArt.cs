using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Surface;

namespace Lampwarren.Content.FieldArt;

/// <summary>Paints the faces of the cave's walls. A cell is 43 pixels wide. Its top face is 43 pixels high, its front face 33.</summary>
public static partial class WallArt
{
    public const int CellSizePx = 43, FrontHeightPx = 33, PatternSizePx = 6 * CellSizePx;

    /// <summary>A wall material: its colours and the painters of its faces.</summary>
    public sealed record Look(string Name, SKColor Top, SKColor Face, SKColor Rim, Func<Look, Dots> PaintTop, Action<Dots, Look, int> PaintFront);

    public static readonly Look[] All =
    [
        new("dirt", Hex("#b28a65"), Hex("#805b46"), Hex("#d8ad7c"), PaintDirtTop, PaintDirtFront),
        new("stone", Hex("#9b9aa9"), Hex("#6c6679"), Hex("#c4c5ce"), PaintStoneTop, PaintStoneFront),
        new("rock", Hex("#6b6178"), Hex("#473c55"), Hex("#8f839e"), PaintRockTop, PaintRockFront),
        new("moss", Hex("#8a977a"), Hex("#5c6a52"), Hex("#b8c79a"), PaintMossTop, PaintMossFront),
        new("honey", Hex("#e8a83e"), Hex("#b0701e"), Hex("#ffd77a"), PaintHoneyTop, PaintHoneyFront),
        new("sand", Hex("#d9b77a"), Hex("#a8814c"), Hex("#f2dcaa"), PaintSandTop, PaintSandFront),
        new("ice", Hex("#a9dcf0"), Hex("#6aa6c8"), Hex("#eaffff"), PaintIceTop, PaintIceFront),
        new("lava", Hex("#4f3e48"), Hex("#2c2028"), Hex("#8a6a70"), PaintLavaTop, PaintLavaFront),
        new("quartz", Hex("#8f7fc4"), Hex("#5a4a8a"), Hex("#d0c4f4"), PaintQuartzTop, PaintQuartzFront),
        new("plank", Hex("#b8743c"), Hex("#74401e"), Hex("#e8b47a"), PaintPlankTop, PaintPlankFront),
    ];

    public static Look Get(string name) => All.First(l => l.Name == name);

    /// <summary>Paints a front face with a dark lower edge and a ragged shadow above it. All variants fit together at their sides.</summary>
    public static Dots PaintFrontFace(Look look, int variant)
    {
        var d = new Dots(CellSizePx, FrontHeightPx).Rect(0, 0, CellSizePx, FrontHeightPx, look.Face);
        look.PaintFront(d, look, variant);
        return d.SetPixels((x, y) =>
        {
            if (y >= FrontHeightPx - 1) return look.Face.Darken(.62f);
            // The shadow is three or four pixels high, which makes its upper edge ragged.
            int shadowTop = FrontHeightPx - (x * 5 % 7 > 3 ? 3 : 4);
            // Null leaves the pixel as it is.
            return y >= shadowTop ? d[x, y].Darken(.22f) : null;
        });
    }

    private static void PaintPebble(Dots o, Spot spot, SKColor ground, float r)
    {
        var c = Mix(ground, Hex("#9a8c8c"), .3f);
        o.Oval(spot.X + .8f, spot.Y + 1, r + .5f, r * .8f + .5f, ground.Darken(.26f));
        o.Oval(spot.X, spot.Y, r, r * .8f, c);
        o.Rect((int)spot.X - 1, (int)(spot.Y - r * .5f), 2, 1, c.Lighten(.35f));
    }

    private static void PaintFlower(Dots o, float x, float y, SKColor petal)
    {
        x = (int)x;
        y = (int)y;
        o.Rect(x - 1, y, 3, 1, petal).Rect(x, y - 1, 1, 3, petal).Rect(x, y, 1, 1, Hex("#f2b43c"));
    }
}
