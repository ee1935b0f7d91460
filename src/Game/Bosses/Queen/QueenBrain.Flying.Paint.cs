using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Queen;

// Paints the flying needles and bees.
public sealed partial class QueenBrain
{
    private const float NeedleAboveGroundPx = 75;
    private const float NeedleWidthPx = 56;
    private const float BeeSpacingInWallPx = 75;

    private static readonly Color FlyingShadowColor = C("#00000030"), BeeGroupShadowColor = C("#00000028");

    private readonly Sprite? needleSprite = AtlasManager.Instance.Find("boss-needle");

    public override void Actors(BossPaint painter)
    {
        foreach (var needle in needles)
        {
            var (x, y) = (needle.Position.X, needle.Position.Y);
            var (sin, cos) = MathF.SinCos(needle.FlightAngle);
            var layer = painter.Actor(x, y);
            layer.Oval(x, y, 15, 6.5f, FlyingShadowColor);
            layer.Sprite(needleSprite, x, y + NeedleAboveGroundPx, NeedleWidthPx, Color.White, MathF.Atan2(GroundYScale * sin, cos), anchorY: 0.5f);
        }
        // beePool draws all bees: single bees, walls of bees, and the bees that guard the queen.
        beePool?.Begin();
        foreach (var bee in bees)
        {
            // A bee moves up and down while it waits at the edge of the arena.
            var hover = bee.IsDashing ? 0 : 8.1f * Time.GetWave(radiansPerSecond: 9, bee.StartPosition.X);
            var alpha = bee.IsDashing ? 1 : MathF.Min(bee.SecondsSinceCalled / 0.2f, 1);
            var isFacingRight = MathF.Cos(bee.FlightAngle) > 0;
            PaintBee(painter, bee.Position.X, bee.Position.Y, lift: 45 - hover, height: 107, isFacingRight, alpha, shadowHalfWidth: 26, FlyingShadowColor);
        }
        foreach (var wall in beeWalls)
            if (wall.IsMoving) PaintWallBees(painter, wall);
        if (beeGuard != null) PaintGuardBees(painter, beeGuard);
        beePool?.End();
    }

    private void PaintWallBees(BossPaint painter, BeeWall wall)
    {
        // A wall that moves up or down is a row of bees, and one that moves sideways is a column. It reaches a little beyond the arena.
        const float Margin = 65, LowerMargin = 49;
        var isRow = wall.Path.IsVertical;
        var (at, end) = isRow ? (Area.Left - Margin, Area.Right + Margin) : (Area.Bottom - LowerMargin, Area.Top + Margin);
        // Vertical distances on the ground are drawn shorter.
        var scale = isRow ? 1 : GroundYScale;
        var isFacingRight = isRow || wall.Path.DirectionSign > 0;
        for (; at <= end; at += BeeSpacingInWallPx * scale)
        {
            // Leave out the bees in the gap, through which the hero can escape.
            if (MathF.Abs(at - wall.GapCoordinate) <= BeeWallGapWidthPx / 2 * scale) continue;
            var (x, y) = isRow ? (at, wall.PositionOnPath) : (wall.PositionOnPath, at);
            PaintBee(painter, x, y, GetFlutterHeight(0.1f * (x + y)), height: 91, isFacingRight, alpha: 1, shadowHalfWidth: 23, BeeGroupShadowColor);
        }
    }

    /// <summary>Returns the height above the ground of a bee that flutters up and down. Bees with different phases don't move in step.</summary>
    private float GetFlutterHeight(float phase) => 39 - 6.5f * Time.GetWave(radiansPerSecond: 8, phase);

    private void PaintGuardBees(BossPaint painter, BeeGuard guard)
    {
        var alpha = MathF.Min(guard.SecondsSinceRingAppeared / 0.3f, 1);
        foreach (var bee in guard.Bees)
        {
            if (!bee.IsGuardingQueen) continue;
            var (at, flightAngle) = GetGuardBeePose(guard, bee);
            var isFacingRight = MathF.Cos(flightAngle) > 0;
            if (bee.IsTrembling)
            {
                // A bee that will fly off next trembles and looks at the hero.
                at.X += 5 * Time.GetWave(radiansPerSecond: 90);
                isFacingRight = HeroPosition.X > at.X;
            }
            var flutterHeight = GetFlutterHeight(5 * bee.RingAngle);
            PaintBee(painter, at.X, at.Y, flutterHeight, height: 91, isFacingRight, alpha, shadowHalfWidth: 23, BeeGroupShadowColor);
        }
        // These bees have left the guard and fly through the arena.
        foreach (var shot in guard.Shots)
            PaintBeeWithoutShadow(shot.Position.X, shot.Position.Y, lift: 45, height: 100, isFacingRight: MathF.Cos(shot.FlightAngle) > 0, alpha: 1);
    }

    private (Vector2 At, float FlightAngle) GetGuardBeePose(BeeGuard guard, GuardBee bee)
    {
        if (guard.IsPreparingVolley)
        {
            // The bee flies from its place in the ring to its place in the line, and waits there.
            var progress = guard.Stage == GuardStage.Gather ? MathF.Min(guard.SecondsInStage / GuardLineFormationSeconds, 1) : 1;
            return (Vector2.Lerp(bee.PositionBeforeGathering, bee.PositionInLine, SmoothStep(progress)), guard.VolleyAngle);
        }
        // In the first second, the bee flies into the ring from outside.
        var distanceToRing = 900 * (1 - SmoothStep(MathF.Min(guard.SecondsSinceRingAppeared, 1)));
        var angle = bee.RingAngle + guard.RingRotation;
        return (GetPointAt(Boss.X, Boss.Y, angle, GuardRingRadiusPx + distanceToRing), angle + MathF.PI / 2);
    }

    /// <summary>Paints a bee and its shadow. X and Y are the point on the ground below it, and lift is its height above the ground.</summary>
    private void PaintBee(BossPaint painter, float x, float y, float lift, float height, bool isFacingRight, float alpha, float shadowHalfWidth,
        Color shadowColor)
    {
        painter.Actor(x, y + 0.1f).Oval(x, y, shadowHalfWidth, 0.37f * shadowHalfWidth, shadowColor);
        PaintBeeWithoutShadow(x, y, lift, height, isFacingRight, alpha);
    }

    private void PaintBeeWithoutShadow(float x, float y, float lift, float height, bool isFacingRight, float alpha) =>
        beePool?.Draw(Boss.ArenaToWorld(new(x, y)), GameUnits.HtmlPxToUnits(lift), GameUnits.HtmlPxToUnits(height), isFacingRight, alpha);
}
