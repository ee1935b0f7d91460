using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Queen;

// Paints the flying needles and bees.
public sealed partial class QueenBrain
{
    private const float NeedleHeightPx = 75;
    private const float NeedleWidthPx = 56;
    private const float WallBeeSpacingPx = 75;

    private static readonly Color DashShadowColor = C("#00000030"), WallShadowColor = C("#00000028");

    private readonly Sprite? needleSprite = AtlasManager.Instance.Find("boss-needle");

    public override void Actors(BossPaint painter)
    {
        foreach (var needle in needles)
        {
            var (x, y) = (needle.At.X, needle.At.Y);
            var (sin, cos) = MathF.SinCos(needle.FlightAngle);
            var layer = painter.Actor(x, y);
            layer.Oval(x, y, 15, 6.5f, DashShadowColor);
            layer.Sprite(needleSprite, x, y + NeedleHeightPx, NeedleWidthPx, Color.White, MathF.Atan2(GroundYScale * sin, cos), anchorY: 0.5f);
        }
        beePool?.Begin();
        foreach (var bee in bees)
        {
            // A bee moves up and down while it waits at the edge of the arena.
            var hover = bee.IsDashing ? 0 : 8.1f * Time.GetWave(9, bee.Start.X);
            var alpha = bee.IsDashing ? 1 : MathF.Min(bee.SecondsSinceCalled / 0.2f, 1);
            var isFacingRight = MathF.Cos(bee.FlightAngle) > 0;
            PaintBee(painter, bee.At.X, bee.At.Y, lift: 45 - hover, height: 107, isFacingRight, alpha, shadowHalfWidth: 26, DashShadowColor);
        }
        foreach (var wall in beeWalls)
            if (wall.IsMoving) PaintWallBees(painter, wall);
        if (beeGuard != null) PaintGuardBees(painter, beeGuard);
        beePool?.End();
    }

    /// <summary>Paints all bees of a wall. Its gap stays empty.</summary>
    private void PaintWallBees(BossPaint painter, BeeWall wall)
    {
        // The bees stand side by side, across the direction in which the wall moves. The first and the last one are outside of the arena.
        var isRow = wall.Path.IsVertical;
        var isFacingRight = isRow || wall.Path.DirectionSign > 0;
        var (at, end) = isRow ? (Area.Left - 65, Area.Right + 65) : (Area.Bottom - 49, Area.Top + 65);
        var scale = isRow ? 1 : GroundYScale;
        for (; at <= end; at += WallBeeSpacingPx * scale)
        {
            if (MathF.Abs(at - wall.GapMiddle) <= BeeWallGapWidthPx / 2 * scale) continue;
            var (x, y) = isRow ? (at, wall.PositionOnPath) : (wall.PositionOnPath, at);
            var lift = 39 - 6.5f * Time.GetWave(8, 0.1f * (x + y));
            PaintBee(painter, x, y, lift, height: 91, isFacingRight, alpha: 1, shadowHalfWidth: 23, WallShadowColor);
        }
    }

    private void PaintGuardBees(BossPaint painter, BeeGuard guard)
    {
        // The bees form a ring that turns around the queen. At the end, the remaining ones fly into a line in front of her.
        // At first they fly into the ring from outside.
        var distanceToRing = 900 * (1 - SmoothStep(MathF.Min(guard.SecondsSinceRingAppeared, 1)));
        var lineProgress = SmoothStep(guard.Stage == GuardStage.Gather ? MathF.Min(guard.SecondsInStage / GuardGatherSeconds, 1) : 1);
        foreach (var bee in guard.Bees)
        {
            if (!bee.IsInGuard) continue;
            var angle = bee.RingAngle + guard.Rotation;
            var at = guard.AreBeesInLine
                ? Vector2.Lerp(bee.GatherStartPosition, bee.GatherTargetPosition, lineProgress)
                : GetPointAt(B.X, B.Y, angle, GuardRadiusPx + distanceToRing);
            var isFacingRight = MathF.Cos(guard.AreBeesInLine ? guard.FanAngle : angle + MathF.PI / 2) > 0;
            if (bee.WarningSecondsLeft > 0)
            {
                // A bee that will fly off next trembles and looks at the hero.
                at.X += 5 * Time.GetWave(90);
                isFacingRight = Hx > at.X;
            }
            var lift = 39 - 6.5f * Time.GetWave(8, 5 * bee.RingAngle);
            var alpha = MathF.Min(guard.SecondsSinceRingAppeared / 0.3f, 1);
            PaintBee(painter, at.X, at.Y, lift, height: 91, isFacingRight, alpha, shadowHalfWidth: 23, WallShadowColor);
        }
        // These bees have already flown off.
        foreach (var shot in guard.Shots) DrawBee(shot.At.X, shot.At.Y, lift: 45, height: 100, isFacingRight: MathF.Cos(shot.FlightAngle) > 0, alpha: 1);
    }

    /// <param name="painter">Paints the shadow.</param>
    /// <param name="x">Point on the ground below the bee.</param>
    /// <param name="y">Point on the ground below the bee.</param>
    /// <param name="lift">Height above the ground.</param>
    /// <param name="height">Size of the bee.</param>
    /// <param name="isFacingRight">False for a mirrored bee.</param>
    /// <param name="alpha">Opacity of the bee, 0 to 1.</param>
    /// <param name="shadowHalfWidth">Half of the shadow's width.</param>
    /// <param name="shadowColor">Colour of the shadow.</param>
    private void PaintBee(BossPaint painter, float x, float y, float lift, float height, bool isFacingRight, float alpha, float shadowHalfWidth,
        Color shadowColor)
    {
        painter.Actor(x, y + 0.1f).Oval(x, y, shadowHalfWidth, 0.37f * shadowHalfWidth, shadowColor);
        DrawBee(x, y, lift, height, isFacingRight, alpha);
    }

    private void DrawBee(float x, float y, float lift, float height, bool isFacingRight, float alpha) =>
        beePool?.Draw(B.ArenaToWorld(new(x, y)), GameUnits.HtmlPxToUnits(lift), GameUnits.HtmlPxToUnits(height), isFacingRight, alpha);
}
