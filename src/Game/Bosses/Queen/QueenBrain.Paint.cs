using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Queen;

// Paints the warnings and the honey on the ground.
public sealed partial class QueenBrain
{
    private const float HoneycombOutlineRadiusPx = 79.1f;
    private const float HoneyWidthPx = 128;

    private static readonly Color LandingShadowColor = C("#00000022"), WarningEdgeColor = C("#ffb35acc"), UrgentEdgeColor = C("#ff7b6bee"),
        BurstColor = C("#ffe9a0"),
        WallArrowColor = BossPaint.Rgba(255, 190, 150, 1);

    private readonly Sprite? honeySprite = AtlasManager.Instance.Find("boss-honey-cell");

    public override void Under(BossPaint.Layer layer)
    {
        foreach (var pool in honeyPools)
        {
            var alpha = MathF.Min(pool.AgeSeconds / 0.15f,
                1) * Math.Clamp(1 - (pool.AgeSeconds - HoneyLifetimeSecondsByDifficulty[Difficulty]) / HoneyFadeSeconds, 0, 1);
            layer.Sprite(honeySprite, pool.Position.X, pool.Position.Y, HoneyWidthPx, Color.White.WithAlpha(0.8f * alpha), anchorY: 0.5f);
        }
    }

    public override void Floor(BossPaint.Layer layer)
    {
        if (Boss.State == "fly")
        {
            // Mark the ground on which the queen will land.
            layer.Oval(flightTarget.X, flightTarget.Y, 0.7f * BossFootprintRadii.X, 0.7f * BossFootprintRadii.Y, LandingShadowColor);
            PaintWarning(layer, Boss.GetTouchArea(flightTarget), 1 - StateSecondsLeft / FlightSeconds);
        }
        if (Boss.State == "fanWarn")
        {
            // Mark the paths of the needles that she will shoot.
            for (var i = 0; i < NeedlesPerVolleyByDifficulty[Difficulty]; i++)
            {
                var angle = GetNeedleAngle(i);
                PaintWarning(layer, GetFlightLane(GetPointAt(Boss.X, Boss.Y, angle, NeedleStartDistancePx), angle, NeedleRadiusPx), WarningProgress);
            }
        }
        // The way ahead of a flying needle or bee stays marked, because it can still hit the hero there.
        foreach (var needle in needles) PaintWarning(layer, GetFlightLane(needle.Position, needle.FlightAngle, NeedleRadiusPx), progress: 1, UrgentEdgeColor);
        foreach (var bee in bees)
        {
            var progress = bee.SecondsSinceCalled / BeeWarningSecondsByDifficulty[Difficulty];
            PaintWarning(layer, GetFlightLane(bee.Position, bee.FlightAngle, BeeRadiusPx), progress, progress > 0.6f ? UrgentEdgeColor : WarningEdgeColor);
        }
        foreach (var cell in honeycombCells) PaintHoneycombCell(layer, cell);
        if (beeGuard != null) PaintGuardWarnings(layer, beeGuard);
        foreach (var wall in beeWalls)
            if (!wall.IsMoving) PaintWallWarning(layer, wall);
    }

    public override void OverBoss(BossPaint.Layer layer)
    {
        foreach (var cell in honeycombCells)
            if (!cell.HasBurst && FindLayerInFrontOfBody(cell.HitArea.At, HoneycombCellRadiusPx) is { } body) PaintHoneycombCell(body, cell);
    }

    private static void PaintHoneycombCell(BossPaint.Layer layer, HoneycombCell cell)
    {
        Span<Vector2> outline = stackalloc Vector2[6];
        for (var i = 0; i < outline.Length; i++)
            outline[i] = GetPointAt(cell.HitArea.At.X, cell.HitArea.At.Y, MathF.PI / 6 + i * MathF.PI / 3, HoneycombOutlineRadiusPx);
        ClipToFloor(layer);
        if (cell.HasBurst)
        {
            layer.Poly(outline, BurstColor.WithAlpha(MathF.Max(1 - (cell.AgeSeconds - cell.AgeAtBurst) / BurstFadeSeconds, 0)));
            EndClip(layer);
            return;
        }
        // The dashed hexagon shows the whole cell, but only the disc will hurt the hero. The disc fills until the cell bursts.
        cell.HitArea.Fill(layer, DangerColor);
        const float FillSecondsBeforeBurst = 0.6f;
        var progress = Math.Clamp(1 - (cell.AgeAtBurst - cell.AgeSeconds) / FillSecondsBeforeBurst, 0, 1);
        cell.HitArea.Fill(layer, DangerFillColor, progress);
        EndClip(layer);
        layer.DashPolyline(outline, 4.9f, WarningEdgeColor, dash: 13, gap: 9.7f, closed: true);
    }

    private void PaintGuardWarnings(BossPaint.Layer layer, BeeGuard guard)
    {
        // A guard is a ring of bees around the queen. They fly off one by one, and the last ones together as a volley.
        foreach (var bee in guard.Bees)
            if (bee.IsTrembling) PaintBeeWarning(layer, GetRingPosition(guard, bee), 1 - bee.WarningSecondsLeft / GuardShotWarningSeconds);
        foreach (var shot in guard.Shots)
        {
            if (guard.Stage == GuardStage.Volley)
                PaintWarning(layer, GetFlightLane(shot.Position, shot.FlightAngle, BeeRadiusPx), progress: 1, UrgentEdgeColor);
            else PaintBeeWarning(layer, shot.Position, progress: 1);
        }
        // While the bees gather and wait in their line, mark the paths on which they will fly off.
        if (!guard.IsPreparingVolley) return;
        var progress = guard.Stage == GuardStage.VolleyWarning ? guard.SecondsInStage / GuardVolleyWarningSeconds : 0;
        for (var i = 0; i < guard.VolleyBeeCount; i++)
            PaintWarning(layer, GetFlightLane(GetVolleyStart(guard), GetVolleyFlightAngle(guard, i), BeeRadiusPx), progress);
    }

    /// <summary>Paints the warning of one bee. It is repeated on the queen's body, because the body hides half of the ring.</summary>
    private void PaintBeeWarning(BossPaint.Layer layer, Vector2 at, float progress)
    {
        PaintWarning(layer, new Disc(at, BeeRadiusPx), progress);
        if (FindLayerInFrontOfBody(at, BeeRadiusPx) is { } body) PaintWarning(body, new Disc(at, BeeRadiusPx), progress);
    }

    private void PaintWallWarning(BossPaint.Layer layer, BeeWall wall)
    {
        // The wall of bees will cross the whole arena, but it has a gap. Paint everything red except for the lane on which the gap will move. The red
        // rectangle is larger than the floor, and is clipped at its edge.
        var (x, y, width, height) = (Area.Left - 97, Area.Bottom - 113, Area.Width + 195, Area.Height + 227);
        ClipToFloor(layer);
        FillRect(layer, x, y, width, height, DangerColor.WithAlpha(0.12f + 0.12f * wall.AgeSeconds / WallWarningSecondsByDifficulty[Difficulty]));
        wall.SafeLane.Fill(layer, SafeColor.WithAlpha(1 / 3f));
        EndClip(layer);

        var color = WallArrowColor.WithAlpha(0.5f + 0.4f * Time.GetWave(radiansPerSecond: 10));
        var isForward = wall.Path.DirectionSign > 0;
        for (var i = 0; i < 3; i++)
        {
            // The three arrows are side by side at the edge from which the wall will come.
            if (wall.Path.IsVertical)
            {
                var arrowX = Lerp(Area.Left + 65, Area.Right - 65, i / 2f);
                Arrow(layer, arrowX, isForward ? Area.Bottom + 16 : Area.Top - 16, wall.Path.DirectionSign * MathF.PI / 2, halfLength: 26, color);
            }
            else
            {
                var arrowY = Lerp(Area.Bottom + 65, Area.Top - 65, i / 2f);
                Arrow(layer, isForward ? Area.Left + 49 : Area.Right - 49, arrowY, isForward ? 0 : MathF.PI, halfLength: 26, color);
            }
        }
    }
}
