/*
 * Lays out a table of named samples on a fixed grid. Paint goes through OperationSamples in order,
 * calls each entry's function with a point in its slot, and writes the entry's name below. The
 * functions are static lambdas, so they capture nothing and get the layer, position and time as
 * parameters. They all draw on the same layer, paint.Floor, so a sample that changes the layer's
 * state must restore it before it returns, as Alpha and Clip do.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Sprites;
using static Lampwarren.Game.Art.Painting.BossPaint;

namespace Lampwarren.Game.DevTools.Sheets;

/// <summary>Shows every operation of the painter with its name.</summary>
internal sealed class PainterSheet : ArtSheet
{
    /// <summary>
    /// The 29 samples fill the 32 slots row by row from the top left. Raise Rows before adding a
    /// 33rd: it would get row 8, where y is HeightPx - 8.5 * HeightPx / 8, below the page.
    /// </summary>
    private const int Columns = 4, Rows = 8;

    private static readonly Color Red = C("#e8505a"), Gold = C("#ffd04a"), Sea = C("#58b8d8"), Leaf = C("#7ccf6a"), Ink = C("#2a2028"), Cream = C("#fff2d8");

    /// <summary>Each function paints a sample of one operation. It gets the layer, the centre of the sample and the time in seconds.</summary>
    private static readonly (string Name, Action<Layer, float, float, float> Paint)[] OperationSamples =
    [
        ("Oval", static (l, x, y, _) => l.Oval(x, y, 60, 36, Red)),
        ("RadialOval", static (l, x, y, _) => l.RadialOval(x, y, 60, 44, Gold, A(Red, 0))),
        ("Zone: disc", static (l, x, y, _) => l.Zone(x, y, innerRadius: 0, outerRadius: 60, A(Red, 0.5f))),
        ("Zone: ring", static (l, x, y, _) => l.Zone(x, y, innerRadius: 40, outerRadius: 60, Red)),
        ("ZoneRing", static (l, x, y, t) => l.ZoneRing(x, y, innerRadius: 24, outerRadius: 60, Gold, t, t + 1.6f)),
        ("RingG", static (l, x, y, _) => l.RingG(x, y, innerRadius: 20, outerRadius: 48, Sea, A(Sea, 0))),
        ("Poly", static (l, x, y, _) =>
            l.Poly([new(x - 50, y - 30), new(x + 20, y - 40), new(x + 54, y + 4), new(x, y + 44), new(x - 40, y + 20)], Leaf)),
        ("Tri", static (l, x, y, _) => l.Tri(x - 50, y - 36, x + 50, y - 36, x + 14, y + 40, Leaf)),
        ("Quad", static (l, x, y, _) =>
            l.Quad(new(x - 50, y - 30), new(x + 40, y - 36), new(x + 54, y + 30), new(x - 30, y + 40), Sea)),
        ("QuadG", static (l, x, y, _) =>
            l.QuadG(new(x - 54, y - 36), new(x + 54, y - 36), new(x + 54, y + 36), new(x - 54, y + 36), Red, Gold, Leaf, Sea)),
        ("Star", static (l, x, y, t) =>
        {
            l.Star(x - 30, y, radius: 34, Gold);
            l.Star(x + 36, y, radius: 26, Cream, notchShare: 0.3f, tipCount: 4, t);
        }),
        ("RoundRect", static (l, x, y, t) =>
        {
            l.RoundRect(x - 30, y, rotation: 0, -26, -34, 52, 68, radius: 12, Sea);
            // A radius of 99 is far more than half of the height of 24, so this shows how the
            // painter handles a radius that doesn't fit.
            l.RoundRect(x + 36, y, t, -30, -12, 60, 24, radius: 99, Red);
        }),
        ("RoundRectT", static (l, x, y, t) =>
            l.RoundRectT(x, y, t * 0.5f, FloorY, -40, -40, 80, 80, radius: 12, A(Red, 0.6f))),
        ("StrokeRoundRect", static (l, x, y, t) => l.StrokeRoundRect(x, y, -t * 0.5f, -50, -24, 100, 48, radius: 14, lineWidth: 5, Cream)),
        ("StrokeRoundRectT", static (l, x, y, t) =>
            l.StrokeRoundRectT(x, y, rotation: 0.6f, FloorY, -42, -42, 84, 84, radius: 12, lineWidth: 5, Gold, dash: 14, gap: 9, t * 40)),
        ("Line", static (l, x, y, _) =>
        {
            // The right ends are 16 pixels apart but the left ones 12, so each line has another
            // slope. The widths grow from 1 to 8.5.
            for (var i = 0; i < 6; i++) l.Line(x - 50, y - 34 + 12 * i, x + 50, y - 40 + 16 * i, 1 + 1.5f * i, Cream);
        }),
        ("Polyline", static (l, x, y, _) =>
            l.Polyline([new(x - 54, y - 20), new(x - 20, y + 34), new(x + 10, y - 34), new(x + 54, y + 24)], 6, Leaf)),
        ("Polyline: closed", static (l, x, y, _) =>
            l.Polyline([new(x - 44, y - 30), new(x + 44, y - 30), new(x, y + 40)], 6, Leaf, closed: true)),
        ("DashPolyline", static (l, x, y, t) =>
            l.DashPolyline([new(x - 50, y - 30), new(x + 50, y - 30), new(x + 50, y + 30), new(x - 50, y + 30)],
                5, Cream, dash: 16, gap: 10, -t * 40, closed: true)),
        ("DashLine", static (l, x, y, t) =>
        {
            // A dash and a gap take 26 pixels together, so at 40 pixels a second the pattern
            // repeats every 0.65 seconds.
            l.DashLine(x - 55, y + 14, x + 55, y + 14, 6, Gold, dash: 16, gap: 10, t * 40);
            l.DashLine(x - 55, y - 14, x + 55, y - 14, 6, Red, dash: 16, gap: 10, -t * 40);
        }),
        ("StrokeOval", static (l, x, y, _) => l.StrokeOval(x, y, 58, 36, 5, Sea)),
        ("StrokeZone: dashes", static (l, x, y, t) => l.StrokeZone(x, y, radius: 56, 5, Red, dash: 18, gap: 12, t * 40)),
        ("Sprite: foot, turned", static (l, x, y, t) =>
        {
            var bottle = MatIcons.Icon("rare-gold-honey");
            l.Sprite(bottle, x - 30, y - 30, 48, Color.White);
            l.Sprite(bottle, x + 30, y, 48, Color.White, t, anchorX: 0.5f, anchorY: 0.5f);
        }),
        ("Sprite: mirrored, stretched", static (l, x, y, _) =>
        {
            var wing = MatIcons.Icon("mob-bat-wing");
            l.Sprite(wing, x - 36, y - 24, 48, Color.White);
            l.Sprite(wing, x + 10, y - 24, 48, Color.White, flipX: true);
            // Sprite takes only a width, so the stretching is done on the object that it returns,
            // if there is one. Multiplying keeps the scale that Sprite has set: the glow, 30
            // pixels wide, becomes 120 wide at the same height.
            if (l.Sprite(FxSprites.SoftGlow, x, y + 24, 30, Gold, rotation: 0, anchorX: 0.5f, anchorY: 0.5f) is { } puff) puff.Scale *= new Vector2(4, 1);
        }),
        ("Sprite: light, tint above 1", static (l, x, y, _) =>
        {
            l.Oval(x, y, 60, 40, Ink);
            // The two additive glows span x - 51 to x + 19 and x - 19 to x + 51. Where they
            // overlap, red and green add up. The dark oval must come first, as added light hardly
            // shows on a bright ground.
            l.Sprite(FxSprites.SoftGlow, x - 16, y, 70, Red, rotation: 0, anchorX: 0.5f, anchorY: 0.5f, material: Material.Additive);
            l.Sprite(FxSprites.SoftGlow, x + 16, y, 70, Leaf, rotation: 0, anchorX: 0.5f, anchorY: 0.5f, material: Material.Additive);
            l.Sprite(MatIcons.Icon("mob-jelly"), x, y, 36, new Color(1.6f, 1.6f, 1.6f), rotation: 0, anchorX: 0.5f, anchorY: 0.5f);
        }),
        ("Text", static (l, x, y, t) =>
        {
            l.Text("불꽃 " + TextIcon.Gem, x, y + 10, 28, Gold);
            l.Text("炎 <color=#7ccf6a>flame</color>", x, y - 30, 20 + 4 * MathF.Sin(4 * t), Cream);
        }),
        ("Alpha", static (l, x, y, _) =>
        {
            for (var i = 0; i < 4; i++)
            {
                l.Alpha = 1 - i * 0.25f;
                l.Oval(x - 45 + 30 * i, y, 22, 30, Gold);
            }
            // The last oval leaves Alpha at 0.25, which would fade all samples after this one.
            l.Alpha = 1;
        }),
        ("Clip: blended at the cut", static (l, x, y, t) =>
        {
            l.StrokeRoundRect(x, y, rotation: 0, -51, -31, 102, 62, radius: 0, lineWidth: 2, Cream);
            l.Clip = true;
            l.ClipRect = new Rect(x - 50, y - 30, 100, 60);
            // The oval's radius of 70 exceeds the clip area's half height of 30, and its centre
            // swings 40 pixels to both sides, so there is always something to cut off.
            l.RadialOval(x + 40 * MathF.Sin(t), y, 70, 70, Gold, C("#7a2a6a"));
            l.StrokeZone(x + 40, y - 20, radius: 50, 6, Cream, dash: 14, gap: 8, t * 40);
            l.Clip = false;
        }),
        ("in the order of the calls", static (l, x, y, _) =>
        {
            l.Oval(x - 16, y, 34, 34, Red);
            l.Sprite(MatIcons.Get("ice", MatIcons.Square.Ui), x, y, 64, Color.White, rotation: 0, anchorX: 0.5f, anchorY: 0.5f);
            // Shapes, a sprite and text overlap in turn, so a painter that grouped them by kind
            // would show a wrong order here.
            l.Oval(x + 16, y - 10, 22, 22, Gold);
            l.Text("1 2 3 4", x, y - 34, 22, Cream);
        }),
    ];

    protected override void Paint(BossPaint paint, float time)
    {
        for (var i = 0; i < OperationSamples.Length; i++)
        {
            var x = (i % Columns + 0.5f) * WidthPx / Columns;
            // Row 0 is at the top although y grows upwards, hence the subtraction. The division i
            // / Columns drops the remainder: sample 5 is in column 1 and row 1, at 0.375 of the
            // width and 0.8125 of the height.
            var y = HeightPx - (i / Columns + 0.5f) * HeightPx / Rows;
            OperationSamples[i].Paint(paint.Floor, x, y + 12, time);
            paint.Over.Text(OperationSamples[i].Name, x, y - 62, 14, Color.White);
        }
    }
}
