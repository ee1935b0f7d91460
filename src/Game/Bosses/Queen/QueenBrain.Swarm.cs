/*
 * Paints the needles, single bees, bee walls and guard bees, reading their state without moving
 * them. Actors goes through them in turn, and nearly every bee passes through PaintBee, which lays
 * a shadow on the ground before DrawBee puts the figure above it. The figures come from beePool,
 * so bees must be drawn between its Begin and End calls in Actors.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Queen;

// What flies between the figures: needles and bees.
public sealed partial class QueenBrain
{
    private const float NeedleHigh = 75, NeedleWidth = 56, WallStep = 75;

    private static readonly Color DashShadow = C("#00000030"), WallShadow = C("#00000028");

    private readonly Sprite? needleArt = AtlasManager.Instance.Find("boss-needle");

    public override void Actors(BossPaint painter)
    {
        foreach (var needle in needles)
        {
            var (x, y) = (needle.At.X, needle.At.Y);
            var (sin, cos) = MathF.SinCos(needle.Way);
            var layer = painter.Actor(x, y);
            layer.Oval(x, y, 15, 6.5f, DashShadow);
            // Scaling the sine by GroundYScale turns the ground direction into the angle seen on
            // the screen, so the needle points along its visible path.
            layer.Sprite(needleArt, x, y + NeedleHigh, NeedleWidth, Color.White, MathF.Atan2(GroundYScale * sin, cos), anchorY: 0.5f);
        }
        beePool?.Begin();
        foreach (var bee in bees)
        {
            var hover = bee.Go ? 0 : 8.1f * Time.GetWave(9, bee.Start.X);
            // The alpha rises with T while Go is false: 0.05 gives 0.25, and from 0.2 on the bee
            // is opaque.
            PaintBee(painter, bee.At.X, bee.At.Y, 45 - hover, 107, MathF.Cos(bee.Way) > 0, bee.Go ? 1 : MathF.Min(bee.T / 0.2f, 1), 26, DashShadow);
        }
        foreach (var wall in walls)
            if (wall.Go) PaintBees(painter, wall);
        if (guard != null) PaintRing(painter, guard);
        beePool?.End();
    }

    /// <summary>All bees of a wall, with its gap between them.</summary>
    private void PaintBees(BossPaint painter, Wall wall)
    {
        var vert = wall.Way.Vert;
        var (at, end) = vert ? (Area.Left - 65, Area.Right + 65) : (Area.Bottom - 49, Area.Top + 65);
        // In a column, spacing and gap both shrink with the ground's vertical scale, so they match
        // those of a row.
        var squash = vert ? 1 : GroundYScale;
        for (; at <= end; at += WallStep * squash)
        {
            if (MathF.Abs(at - wall.Gap) <= WallGap / 2 * squash) continue;
            var (x, y) = vert ? (at, wall.Pos) : (wall.Pos, at);
            PaintBee(painter, x, y, 39 - 6.5f * Time.GetWave(8, 0.1f * (x + y)), 91, vert || wall.Way.Sign > 0, 1, 23, WallShadow);
        }
    }

    private void PaintRing(BossPaint painter, Guard g)
    {
        // They come flying from outside.
        var outside = 900 * (1 - Smooth(MathF.Min(g.T, 1)));
        // Runs from 0 to 1 during Gather and stays 1 in other steps, which keeps gathered bees at
        // slot.To.
        var lined = Smooth(g.Step == GuardStep.Gather ? MathF.Min(g.St / GuardGather, 1) : 1);
        foreach (var slot in g.Slots)
        {
            if (!slot.Alive) continue;
            var angle = slot.A + g.Rot;
            var p = g.Gathered ? Vector2.Lerp(slot.From, slot.To, lined) : GetPointAt(B.X, B.Y, angle, GuardR + outside);
            var right = MathF.Cos(g.Gathered ? g.FanAim : angle + MathF.PI / 2) > 0;
            if (slot.Warn > 0)
            {
                // Shakes only the painted position, since p is a local copy.
                p.X += 5 * Time.GetWave(90);
                right = Hx > p.X;
            }
            PaintBee(painter, p.X, p.Y, 39 - 6.5f * Time.GetWave(8, 5 * slot.A), 91, right, MathF.Min(g.T / 0.3f, 1), 23, WallShadow);
        }
        // Shots have no shadow and skip the fade-in.
        foreach (var shot in g.Shots) DrawBee(shot.At.X, shot.At.Y, 45, 100, MathF.Cos(shot.Way) > 0, 1);
    }

    private void PaintBee(BossPaint painter, float x, float y, float lift, float height, bool right, float alpha, float wide, Color shadow)
    {
        painter.Actor(x, y + 0.1f).Oval(x, y, wide, 0.37f * wide, shadow);
        DrawBee(x, y, lift, height, right, alpha);
    }

    private void DrawBee(float x, float y, float lift, float height, bool right, float alpha) =>
        beePool?.Draw(B.Paint.U(x, y), GameUnits.HtmlPxToUnits(lift), GameUnits.HtmlPxToUnits(height), right, alpha);
}
