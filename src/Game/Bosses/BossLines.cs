using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Bosses;

/// <summary>Marks the arena of each unbeaten boss with a glowing line on the ground. Moving dashes run along it.</summary>
public sealed class BossLines : Component
{
    private const float PxPerCell = GameUnits.HtmlCellPx;

    /// <summary>The line is visible while the hero is at most this far away from the arena.</summary>
    private const float LineVisibleDistanceCellsX = 30, LineVisibleDistanceCellsY = 34;

    /// <summary>Distance between the edge of the arena and the line inside it.</summary>
    private const float LineInsetPx = 0.08f * PxPerCell;
    private const float CornerRadiusPx = 24;
    private const float GlowWidthPx = 18;
    private const float DashedLineWidthPx = 5, DashLengthPx = 26, GapBetweenDashesPx = 16, DashedLinePxPerSecond = 30;
    private const int PointsPerCorner = 7, OutlinePointCount = 4 * PointsPerCorner;

    private static readonly Color GlowColor = Color.FromBytes(255, 70, 50), DashColor = Color.FromBytes(255, 120, 95);

    /// <summary>Direction from the centre of a rounded corner to each point of the outline, clockwise from the upper right corner.</summary>
    private static readonly Vector2[] DirectionsFromCornerCentre = [.. Enumerable.Range(0, OutlinePointCount).Select(GetDirectionFromCornerCentre)];

    private readonly Vector2[] arenaOutline = new Vector2[OutlinePointCount];
    private BossPaint borderPaint = null!;
    private bool wasAnyBorderVisible;

    protected override void OnCreated() => borderPaint = BossPaint.Create("BossLines", Object);

    protected override void OnUpdate()
    {
        if (GameField.Instance is not { Hero: { } hero, Save: { } save }) return;
        var here = hero.Object.WorldPosition;
        var isAnyVisible = false;
        foreach (var lair in FieldLairs.All)
        {
            // The arenas of beaten bosses have no border, except during a rematch.
            var isCurrent = BossFight.Instance?.Lair == lair;
            if (!isCurrent && save.Data.BossDown.Contains(lair.Id)) continue;
            if (MathF.Abs(lair.X - here.X) > LineVisibleDistanceCellsX || MathF.Abs(lair.Y - here.Y) > LineVisibleDistanceCellsY) continue;
            if (!isAnyVisible) borderPaint.BeginFrame();
            isAnyVisible = true;
            var isFighting = isCurrent && BossFight.Fighting;
            PaintArenaBorder(lair, isFighting ? 0.75f + 0.2f * Clock.Time.GetWave(5) : 0.42f + 0.1f * Clock.Time.GetWave(2.4f));
        }
        // When the last arena is no longer visible, remove its line, which would otherwise stay.
        if (isAnyVisible) borderPaint.EndFrame();
        else if (wasAnyBorderVisible) borderPaint.Clear();
        wasAnyBorderVisible = isAnyVisible;
    }

    private void PaintArenaBorder(FieldLairs.Lair lair, float alpha)
    {
        var layer = borderPaint.AddLayer(DrawOrders.GroundWarnings);
        var arena = FieldLairs.Arena(lair);
        // The line is a rectangle with rounded corners. Their centres are the corners of this smaller rectangle.
        var centres = new Rect(arena.X * PxPerCell, arena.Y * PxPerCell, arena.Width * PxPerCell, arena.Height * PxPerCell).Grow(-LineInsetPx - CornerRadiusPx);

        // Paint a broad glow: one quad between each point of the line and the point before it.
        var (inner, outer) = (CornerRadiusPx - GlowWidthPx / 2, CornerRadiusPx + GlowWidthPx / 2);
        for (var i = 0; i < OutlinePointCount; i++)
        {
            var previous = i == 0 ? OutlinePointCount - 1 : i - 1;
            layer.Quad(GetPoint(previous, inner), GetPoint(previous, outer), GetPoint(i, outer), GetPoint(i, inner), GlowColor.WithAlpha(0.32f * alpha));
        }

        // Paint dashes that move along the middle of the glow.
        for (var i = 0; i < OutlinePointCount; i++) arenaOutline[i] = GetPoint(i, CornerRadiusPx);
        var shift = Clock.Time.GetWrappedDistance(-DashedLinePxPerSecond, DashLengthPx + GapBetweenDashesPx);
        layer.DashPolyline(arenaOutline, DashedLineWidthPx, DashColor.WithAlpha(alpha), DashLengthPx, GapBetweenDashesPx, shift, closed: true);

        // Returns point i of a rectangle whose rounded corners have this radius.
        Vector2 GetPoint(int i, float radius)
        {
            var corner = i / PointsPerCorner;
            var centre = new Vector2(corner < 2 ? centres.Right : centres.Left, corner is 0 or 3 ? centres.Top : centres.Bottom);
            return centre + DirectionsFromCornerCentre[i] * radius;
        }
    }

    private static Vector2 GetDirectionFromCornerCentre(int pointIndex)
    {
        var (corner, indexInCorner) = (pointIndex / PointsPerCorner, pointIndex % PointsPerCorner);
        var (sin, cos) = MathF.SinCos(MathF.PI / 2 * (1 - corner - indexInCorner / (PointsPerCorner - 1f)));
        return new Vector2(cos, sin);
    }
}
