using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Bosses;

/// <summary>
/// Marks the arena of each unbeaten boss with a glowing line on the ground. Moving dashes run along it.
/// </summary>
public sealed class BossLines : Component
{
    private const float CellPx = GameUnits.HtmlCellPx;

    /// <summary>The line appears when the hero is at most this far away, in cells.</summary>
    private const float SeenX = 30, SeenY = 34;

    /// <summary>Shape of the line, in design pixels.</summary>
    private const float Inset = 0.08f * CellPx, Radius = 24, GlowWidth = 18, DashWidth = 5, DashOn = 26, DashOff = 16, DashSpeed = 30;

    private const int CornerPoints = 7;

    private static readonly Color Glow = Color.FromBytes(255, 70, 50), Dash = Color.FromBytes(255, 120, 95);

    private readonly Vector2[] outline = new Vector2[4 * CornerPoints];
    private BossPaint paint = null!;
    private bool painted;

    protected override void OnCreated()
    {
        paint = BossPaint.Create("BossLines", Object);
    }

    protected override void OnUpdate()
    {
        if (GameField.Instance is not { Hero: { } hero, Save: { } save }) return;
        var here = hero.Object.WorldPosition;
        var any = false;
        foreach (var lair in FieldLairs.All)
        {
            var current = BossFight.Instance?.Lair == lair;
            if (!current && save.Data.BossDown.Contains(lair.Id)) continue;
            if (MathF.Abs(lair.X - here.X) > SeenX || MathF.Abs(lair.Y - here.Y) > SeenY) continue;
            if (!any) paint.BeginFrame();
            any = true;
            Paint(lair, current && BossFight.Fighting ? 0.75f + 0.2f * Clock.Time.GetWave(5) : 0.42f + 0.1f * Clock.Time.GetWave(2.4f));
        }
        if (any) paint.EndFrame();
        else if (painted) paint.Clear();
        painted = any;
    }

    private void Paint(FieldLairs.Lair lair, float alpha)
    {
        var layer = paint.Plane(DrawOrders.GroundWarnings);
        var (inner, outer) = (Radius - GlowWidth / 2, Radius + GlowWidth / 2);
        var arena = FieldLairs.Arena(lair);
        var box = new Rect(arena.X * CellPx, arena.Y * CellPx, arena.W * CellPx, arena.H * CellPx).Grow(-Inset - Radius);
        var last = Point(outline.Length - 1, out var lastWay);
        for (var i = 0; i < outline.Length; i++)
        {
            var corner = Point(i, out var way);
            var (from, to) = (last + lastWay * inner, last + lastWay * outer);
            layer.Quad(from, to, corner + way * outer, corner + way * inner, Glow.WithAlpha(0.32f * alpha));
            outline[i] = corner + way * Radius;
            (last, lastWay) = (corner, way);
        }
        var shift = Clock.Time.GetWrappedDistance(-DashSpeed, DashOn + DashOff);
        layer.DashPolyline(outline, DashWidth, Dash.WithAlpha(alpha), DashOn, DashOff, shift, closed: true);

        // Returns the centre of the rounded corner to which point i belongs, and the direction from there to the point.
        // The points run clockwise and begin at the upper right corner.
        Vector2 Point(int i, out Vector2 way)
        {
            var corner = i / CornerPoints;
            var (sin, cos) = MathF.SinCos(MathF.PI / 2 * (1 - corner - i % CornerPoints / (CornerPoints - 1f)));
            way = new Vector2(cos, sin);
            return new Vector2(corner < 2 ? box.Right : box.Left, corner is 0 or 3 ? box.Top : box.Bottom);
        }
    }
}
