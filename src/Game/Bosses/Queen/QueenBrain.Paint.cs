using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Queen;

// Warnings on the ground, and the honey.
public sealed partial class QueenBrain
{
    private const float CombShown = 79.1f, HoneyWidth = 128;

    private static readonly Color Landing = C("#00000022"), LaneEdge = C("#ffb35acc"), LastEdge = C("#ff7b6bee"), CombBurst = C("#ffe9a0"),
        WallArrow = BossPaint.Rgba(255, 190, 150, 1);

    private readonly Sprite? honeyArt = AtlasManager.Instance.Find("boss-honey-cell");

    public override void Under(BossPaint.Layer layer)
    {
        foreach (var pool in honey)
        {
            var seen = MathF.Min(pool.T / 0.15f, 1) * Math.Clamp(1 - (pool.T - Honey[D]) / HoneyFades, 0, 1);
            layer.Sprite(honeyArt, pool.At.X, pool.At.Y, HoneyWidth, Color.White.WithAlpha(0.8f * seen), anchorY: 0.5f);
        }
    }

    public override void Floor(BossPaint.Layer layer)
    {
        if (B.State == "fly")
        {
            layer.Oval(to.X, to.Y, 0.7f * B.Def.Foot.X, 0.7f * B.Def.Foot.Y, Landing);
            PaintWarning(layer, B.GetTouchArea(to), 1 - B.T / FlyTime);
        }
        if (B.State == "fanWarn")
            for (var i = 0; i < FanN[D]; i++) PaintWarning(layer, Lane(GetPointAt(B.X, B.Y, NeedleAngle(i), Muzzle), NeedleAngle(i), FanR), Warned);
        // What lies before a flying needle or bee stays in danger.
        foreach (var needle in needles) PaintWarning(layer, Lane(needle.At, needle.Way, FanR), 1, LastEdge);
        foreach (var bee in bees)
        {
            var k = bee.T / BeeWarn[D];
            PaintWarning(layer, Lane(bee.At, bee.Way, BeeR), k, k > 0.6f ? LastEdge : LaneEdge);
        }
        foreach (var comb in combs) PaintComb(layer, comb);
        if (guard != null) PaintGuard(layer, guard);
        foreach (var wall in walls)
            if (!wall.Go) PaintWall(layer, wall);
    }

    public override void OverBoss(BossPaint.Layer layer)
    {
        foreach (var comb in combs)
            if (!comb.Done && FindLayerOverBody(comb.Burst.At, CombR) is { } body) PaintComb(body, comb);
    }

    private static void PaintComb(BossPaint.Layer layer, Comb comb)
    {
        Span<Vector2> hex = stackalloc Vector2[6];
        for (var i = 0; i < hex.Length; i++)
            hex[i] = GetPointAt(comb.Burst.At.X, comb.Burst.At.Y, MathF.PI / 6 + i * MathF.PI / 3, CombShown);
        if (comb.Done)
        {
            ClipOn(layer);
            layer.Poly(hex, CombBurst.WithAlpha(MathF.Max(1 - (comb.T - comb.At) / CombFades, 0)));
            ClipOff(layer);
            return;
        }
        ClipOn(layer);
        comb.Burst.Fill(layer, DangerColor);
        // It fills in the last moments.
        var k = Math.Clamp(1 - (comb.At - comb.T) / 0.6f, 0, 1);
        comb.Burst.Fill(layer, DangerFillColor, k);
        ClipOff(layer);
        layer.DashPolyline(hex, 4.9f, LaneEdge, 13, 9.7f, closed: true);
    }

    /// <summary>The bees that will fly next, those that fly, and the fan.</summary>
    private void PaintGuard(BossPaint.Layer layer, Guard g)
    {
        foreach (var slot in g.Slots)
            if (slot.Alive && slot.Warn > 0) WarnBee(layer, RingPos(g, slot), 1 - slot.Warn / GuardAimWarn);
        foreach (var shot in g.Shots)
        {
            if (g.Step == GuardStep.Fan) PaintWarning(layer, Lane(shot.At, shot.Way, BeeR), 1, LastEdge);
            else WarnBee(layer, shot.At, 1);
        }
        if (!g.Gathered) return;
        var k = g.Step == GuardStep.FanWarn ? g.St / GuardFanWarn : 0;
        for (var i = 0; i < g.FanN; i++) PaintWarning(layer, Lane(FanFrom(g), FanAngle(g, i), BeeR), k);
    }

    /// <summary>Half of the ring is behind her.</summary>
    private void WarnBee(BossPaint.Layer layer, Vector2 at, float k)
    {
        PaintWarning(layer, new Disc(at, BeeR), k);
        if (FindLayerOverBody(at, BeeR) is { } body) PaintWarning(body, new Disc(at, BeeR), k);
    }

    /// <summary>The whole arena is in danger, but for the lane of the gap where no bee touches the hero.</summary>
    private void PaintWall(BossPaint.Layer layer, Wall wall)
    {
        var (x, y, wide, high) = (Area.Left - 97, Area.Bottom - 113, Area.Width + 195, Area.Height + 227);
        ClipOn(layer);
        FillRect(layer, x, y, wide, high, DangerColor.WithAlpha(0.12f + 0.12f * wall.T / WallWarn[D]));
        wall.Lane.Fill(layer, SafeColor.WithAlpha(1 / 3f));
        ClipOff(layer);

        var col = WallArrow.WithAlpha(0.5f + 0.4f * Time.GetWave(10));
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
