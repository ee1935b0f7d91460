using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Queen;

// Warnings on the ground, and the honey.
public sealed partial class QueenBrain
{
    private const float Across = 2271, FanLong = 1460, NeedleLane = 55.7f, CombShown = 79.1f, HoneyWidth = 128, ShotRing = 1.35f * BeeR;

    private static readonly Color Landing = C("#00000022"), LaneEdge = C("#ffb35acc"), LastEdge = C("#ff7b6bee"),
        CombPale = C("#e0484855"), CombBurst = C("#ffe9a0"), CalledPale = C("#e0484840"), CalledFill = C("#e0484899"),
        Safe = C("#7ee08a55"), WallArrow = BossPaint.Rgba(255, 190, 150, 1);

    private readonly Sprite? honeyArt = AtlasManager.Instance.Find("boss-honey-cell");

    public override void Floor(BossPaint.Layer layer)
    {
        if (B.State == "fly") layer.Oval(to.X, to.Y, 0.7f * B.Def.Foot.X, 0.7f * B.Def.Foot.Y, Landing);
        // Below all warnings.
        foreach (var pool in honey)
        {
            var seen = MathF.Min(pool.T / 0.15f, 1) * Math.Clamp(1 - (pool.T - Honey[D]) / HoneyFades, 0, 1);
            layer.Sprite(honeyArt, pool.X, pool.Y, HoneyWidth, Color.White.WithAlpha(0.8f * seen), ay: 0.5f);
        }
        ClipOn(layer);
        if (B.State == "fanWarn")
            for (var i = 0; i < FanN[D]; i++)
                WarnBand(layer, B.X, B.Y, NeedleAngle(i), FanLong, NeedleLane, Math.Clamp(Warned, 0, 1), DangerEdge);
        // What lies before a flying needle or bee stays in danger.
        foreach (var needle in needles)
            WarnBand(layer, needle.X, needle.Y, Angle(0, 0, needle.Vx, needle.Vy), FanLong, NeedleLane, 1, LastEdge);
        foreach (var bee in bees)
        {
            var k = MathF.Min(bee.T / BeeWarn[D], 1);
            WarnBand(layer, bee.X, bee.Y, MathF.Atan2(bee.Dy, bee.Dx), Across, 91, k, k > 0.6f ? LastEdge : LaneEdge);
        }
        ClipOff(layer);
        foreach (var comb in combs) PaintComb(layer, comb);
        if (guard != null) PaintGuard(layer, guard);
        foreach (var wall in walls)
            if (!wall.Go) PaintWall(layer, wall);
    }

    public override void OverBoss(BossPaint.Layer layer)
    {
        foreach (var comb in combs)
            if (!comb.Done && Hides(new(comb.X, comb.Y), CombR)) PaintComb(layer, comb);
    }

    private void PaintComb(BossPaint.Layer layer, Comb comb)
    {
        Span<Vector2> hex = stackalloc Vector2[6];
        ClipOn(layer);
        if (comb.Done) layer.Poly(Hex(hex, comb, 1), CombBurst.WithAlpha(MathF.Max(1 - (comb.T - comb.At) / CombFades, 0)));
        else
        {
            layer.Poly(Hex(hex, comb, 1), CombPale);
            PaintRim(layer, comb, hex);
            // It fills in the last moments.
            var k = Math.Clamp(1 - (comb.At - comb.T) / 0.6f, 0, 1);
            if (k > 0) layer.Poly(Hex(hex, comb, k), DangerFill);
        }
        ClipOff(layer);
        if (!comb.Done) layer.DashPolyline(Hex(hex, comb, 1), 4.9f, LaneEdge, 13, 9.7f, closed: true);
    }

    /// <summary>Where no other cell lies beside it, its burst reaches a little beyond its edge.</summary>
    private void PaintRim(BossPaint.Layer layer, Comb comb, ReadOnlySpan<Vector2> hex)
    {
        for (var k = 0; k < hex.Length; k++)
        {
            var way = (k + 1) * MathF.PI / 3;
            if (IsComb(Off(comb.X, comb.Y, way, CombStep))) continue;
            var (a, b, tip) = (hex[k], hex[(k + 1) % hex.Length], Off(comb.X, comb.Y, way, CombReach));
            layer.Tri(a.X, a.Y, tip.X, tip.Y, b.X, b.Y, CombPale);
        }
    }

    private static Span<Vector2> Hex(Span<Vector2> into, Comb comb, float size)
    {
        for (var k = 0; k < into.Length; k++) into[k] = Off(comb.X, comb.Y, MathF.PI / 6 + k * MathF.PI / 3, CombShown * size);
        return into;
    }

    /// <summary>The bees that will fly next, those that fly, and the fan.</summary>
    private void PaintGuard(BossPaint.Layer layer, Guard g)
    {
        const float Rx = ShotRing, Ry = ShotRing * FloorY;
        foreach (var slot in g.Slots)
        {
            if (!slot.Alive || slot.Warn <= 0) continue;
            var (p, q) = (RingPos(g, slot), 1 - slot.Warn / GuardAimWarn);
            layer.Oval(p.X, p.Y, Rx, Ry, CalledPale);
            layer.Oval(p.X, p.Y, Rx * q, Ry * q, CalledFill);
            layer.StrokeOval(p.X, p.Y, Rx, Ry, 3.6f, DangerEdge, 11, 8);
        }
        foreach (var shot in g.Shots)
        {
            layer.Oval(shot.X, shot.Y, Rx, Ry, Danger.WithAlpha(0.45f + 0.12f * MathF.Sin(30 * Time)));
            layer.StrokeOval(shot.X, shot.Y, Rx, Ry, 3.6f, DangerEdge);
        }
        if (!g.Gathered) return;
        var k = g.Step == GuardStep.FanWarn ? Math.Clamp(g.St / GuardFanWarn, 0, 1) : 0;
        var from = FanFrom(g);
        ClipOn(layer);
        for (var i = 0; i < g.FanN; i++) WarnBand(layer, from.X, from.Y, FanAngle(g, i), FanLong, 87.7f, k, DangerEdge);
        ClipOff(layer);
    }

    /// <summary>The whole arena is in danger, but for the lane of the gap where no bee touches the hero.</summary>
    private void PaintWall(BossPaint.Layer layer, Wall wall)
    {
        var (x, y, wide, high) = (Area.Left - 97, Area.Bottom - 113, Area.Width + 195, Area.Height + 227);
        ClipOn(layer);
        FillRect(layer, x, y, wide, high, Danger.WithAlpha(0.12f + 0.12f * wall.T / WallWarn[D]));
        if (wall.Way.Vert) FillRect(layer, wall.Gap - WallSafe, y, 2 * WallSafe, high, Safe);
        else FillRect(layer, x, wall.Gap - WallSafe * FloorY, wide, 2 * WallSafe * FloorY, Safe);
        ClipOff(layer);

        var col = WallArrow.WithAlpha(0.5f + 0.4f * MathF.Sin(10 * Time));
        var (vert, ahead) = (wall.Way.Vert, wall.Way.Sign);
        for (var i = 0; i < 3; i++)
        {
            if (vert) Arrow(layer, Lerp(Area.Left + 65, Area.Right - 65, i / 2f), ahead > 0 ? Area.Bottom + 16 : Area.Top - 16,
                ahead * MathF.PI / 2, 26, col);
            else Arrow(layer, ahead > 0 ? Area.Left + 49 : Area.Right - 49, Lerp(Area.Bottom + 65, Area.Top - 65, i / 2f),
                ahead > 0 ? 0 : MathF.PI, 26, col);
        }
    }
}
