/*
 * Draws the projectiles of monsters and the crown sprite from vector shapes. Each entry of Shots
 * joins a name and colours to a delegate that paints the shot around (0, 0), flying to the right.
 * MonsterAlbum calls PaintShot for each entry, frame and direction; PaintShot turns the canvas
 * before it runs the delegate, so a delegate needs to know nothing of directions. The small
 * helpers at the end hold shapes such as balls, globs and flames that several entries use.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Monsters;

/// <summary>Paints the monsters' shots, and the crown of the elites. The origin of a shot is its middle, and one unit is one pixel.</summary>
public static class MonsterEffects
{
    /// <summary>
    /// One direction is 360 / 16 = 22.5 degrees. MonsterAlbum also numbers sprites with this count:
    /// direction 3 of frame 1 gets 3 + 16 * 1 = 19.
    /// </summary>
    public const int ShotDirectionCount = 16;

    /// <summary>Width and height of a shot's image, in pixels.</summary>
    private const int ShotImageSizePx = 24;

    /// <summary>
    /// The second argument of a delegate is the frame. Only sand, fire and ghostflame use it, and
    /// they set FrameCount to 2, because MonsterAlbum paints just as many frames as FrameCount
    /// tells it.
    /// </summary>
    public static readonly ShotKind[] Shots =
    [
        new("petal", (d, _) => d.Path(Hex("#ff93b5"), "M-6 0 Q-3 -6 7 -2 Q4 4 -6 0 Z")
            .PaintOnPainted(m => m.Line(Hex("#ffd0e0"), 1.4f, -4, 0, 4, -1.5f)), "#ff93b5", "#ffd0e0"),
        new("spore", (d, _) => PaintBall(d, 5.4f, "#ffd27a", "#d5ad69", "#fff0d4"), "#d5ad69", "#ffd27a"),
        new("sting", (d, _) => d.Path(Hex("#4c3440"), "M-7 -2.5 L-2 -2.5 L-2 2.5 L-7 2.5 Z")
            .Path(Hex("#fff3c4"), "M-3 -2.5 L8 0 L-3 2.5 Z"), "#fff3c4", "#ff8a3c"),
        new("honey", (d, _) => PaintGlob(d, 5, "#ffb52e", "#d87f28", "#fff0a0"), "#ffb52e", "#ffe07a") { IsDripping = true },
        new("wax", (d, _) => PaintGlob(d, 5, "#fff0cf", "#e8c48e", "#ffffff"), "#fff0cf", "#e8c48e") { IsDripping = true },
        new("bone", (d, _) =>
        {
            foreach (int x in new[] { -6, 6 }) d.Oval(x, -2, 2.5f, 2.5f, Hex("#fff4dc")).Oval(x, 2, 2.5f, 2.5f, Hex("#fff4dc"));
            d.Rect(-6, -1.5f, 12, 3, Hex("#fff4dc"));
        }, "#fff4dc", "#dcbf9c") { IsSpinning = true },
        new("needle", (d, _) => d.Path(Hex("#d6f0b8"), "M-8 -2.2 L9 0 L-8 2.2 Z")
            .Rect(-8, -2.2f, 5, 4.4f, Hex("#5fb08a")), "#d6f0b8", "#5fb08a"),
        new("sand", (d, f) =>
        {
            PaintBall(d, 5.4f, "#f7d79a", "#d0743f", "#fff8e4");
            // The two grains behind the ball trade places: their x is -10 and -9 in frame 0, then
            // -9 and -10 in frame 1.
            d.Rect(-10 + f, -4, 2, 2, Hex("#f7d79a")).Rect(-9 - f, 3, 2, 2, Hex("#d0743f"));
        }, "#f7d79a", "#d0743f") { FrameCount = 2 },
        new("ice", (d, _) => PaintSplinter(d, "#9fe0f8", "#ffffff"), "#e8f6ff", "#9fd8ff"),
        new("drop", (d, _) => d.Path(Hex("#7cc4f0"), "M-8 0 Q-1 -6 5 -4 Q9 0 5 4 Q-1 6 -8 0 Z")
            .PaintOnPainted(m => m.Oval(3, -1, 2.4f, 2, White)), "#e8f6ff", "#9fd8ff"),
        new("spike", (d, _) =>
        {
            // Eight thorns, 45 degrees apart, reach 9 pixels out. The ball is painted after them
            // and covers their inner ends.
            for (int i = 0; i < 8; i++) d.PaintAt(0, 0, degrees: i * 45, q => q.Path(Hex("#6fa6e6"), "M0 -2.4 L9 0 L0 2.4 Z"));
            PaintBall(d, 4.5f, "#4f86d6", "#35609f", "#dff4ff");
        }, "#6fa6e6", "#dff4ff") { IsSpinning = true },
        new("icicle", (d, _) => d.Path(Hex("#bfeaff"), "M-9 -3.5 L-5 -4.5 L10 0 L-5 4.5 L-9 3.5 Z")
            .PaintOnPainted(m => m.Path(White, "M-9 -4 L-5 -5 L8 -1 L-9 -1 Z")), "#e8f6ff", "#9fd8ff"),
        new("crystal", (d, _) => PaintSplinter(d, "#7ff0f0", "#ffffff"), "#7ff0f0", "#e58cf0"),
        new("shard", (d, _) => PaintSplinter(d, "#e070f0", "#ffe0fa"), "#e070f0", "#ffe0fa"),
        new("fire", (d, f) => PaintFire(d, f, "#ff6a2a", "#ffd04a", "#fff6d0"), "#ff6a2a", "#ffd04a") { FrameCount = 2 },
        new("lava", (d, _) =>
        {
            PaintGlob(d, 6.5f, "#ff7a34", "#c8403a", "#ffe07a");
            d.PaintOnPainted(m => m.Path(Hex("#5c4450"), "M-1 -7 L4 -6 L2 -2 L-2 -3 Z M3 3 L7 2 L4 7 Z"));
        }, "#ff7a34", "#ffd04a") { IsDripping = true },
        new("ghostflame", (d, f) => PaintFire(d, f, "#b48ae0", "#e8d4ff", "#ffffff"), "#b48ae0", "#e8d4ff") { FrameCount = 2 },
        new("poison", (d, _) => PaintGlob(d, 5.5f, "#9ad050", "#5a8a30", "#eafcb0"), "#9ad050", "#5a8a30") { IsDripping = true },
    ];

    /// <summary>Paints a shot in one of its 16 directions, counted clockwise from the right.</summary>
    public static Dots PaintShot(ShotKind kind, int direction, int frame = 0)
    {
        var d = new Dots(ShotImageSizePx, ShotImageSizePx);
        // The origin moves to the middle before the canvas turns, so that the shot turns around
        // its own middle. Direction 4 gives 90 degrees, which points down because y grows
        // downwards.
        d.Canvas.Translate(ShotImageSizePx / 2f, ShotImageSizePx / 2f);
        d.Canvas.RotateDegrees(direction * 360f / ShotDirectionCount);
        kind.Paint(d, frame);
        return d.Shade(width: 1).OutlineNonInkPixels();
    }

    /// <summary>Paints the crown of the elites. Its lower edge rests on the head.</summary>
    public static Picture PaintCrown()
    {
        var d = CreateCanvas(24, 20);
        d.Path(Hex("#ffd84a"), "M-9 -1 L-10 -11 L-5 -6 L0 -13 L5 -6 L10 -11 L9 -1 Q0 1 -9 -1 Z");
        d.PaintOnPainted(m => m.Path(Hex("#d89a34"), "M-10 -3 Q0 -1 10 -3 L10 2 L-10 2 Z"));
        // The jewels come after the shading, which therefore leaves them flat, and before the
        // outline.
        d.Shade(width: 1).Rect(-1, -7, 2, 3, Hex("#e0414b")).Rect(-6, -5, 2, 2, Hex("#58d6e8")).Rect(4, -5, 2, 2, Hex("#58d6e8"));
        return d.OutlineNonInkPixels().ToPicture();
    }

    private static void PaintBall(Dots d, float r, string main, string deep, string pale) => d.Oval(0, 0, r, r, Hex(main))
        .PaintOnPainted(m => m.Oval(r * .4f, r * .6f, r * .7f, r * .4f, Hex(deep))
            .Oval(-r * .3f, -r * .4f, r * .35f, r * .35f, Hex(pale)));

    /// <summary>Paints a sticky drop with a tail.</summary>
    private static void PaintGlob(Dots d, float r, string main, string deep, string pale)
    {
        d.Path(Hex(deep), $"M{-r * 2} 0 Q{-r * .5f} {-r * .6f} 0 {-r} L0 {r} Q{-r * .6f} {r * .8f} {-r * 2} 0 Z");
        d.Oval(1, 0, r, r, Hex(main)).Oval(2, -r * .35f, r * .35f, r * .3f, Hex(pale));
    }

    private static void PaintSplinter(Dots d, string main, string pale) =>
        d.Path(Hex(main), "M-8 0 L-2 -4 L9 0 L-2 4 Z").PaintOnPainted(m => m.Path(Hex(pale), "M-8 0 L-2 -5 L9 0 L-2 -1 Z"));

    private static void PaintFire(Dots d, int frame, string outer, string inner, string heart)
    {
        // The tail tip jumps between y = 3.5 and y = -3.5, and the curves beside it follow by half
        // of that. The inner flame stays still.
        float flick = frame == 0 ? 3.5f : -3.5f;
        d.Path(Hex(outer), $"M-10 {flick} Q-4 {-1 + flick / 2} -4 -5 Q8 -7 8 0 Q8 7 -4 5 Q-7 {3 + flick / 2} -10 {flick} Z");
        d.Path(Hex(inner), "M-5 0 Q0 -5 5 -2 Q7 0 5 2 Q0 5 -5 0 Z").Oval(3, 0, 2, 1.6f, Hex(heart));
    }
}
