using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hazards;

// All of it is painted anew in each frame: puddles lie on the floor, flames stand among the figures.
public sealed partial class FieldPools
{
    /// <summary>The share of a goo's picture that it fills.</summary>
    private const float GooFill = 0.92f;
    private const float GooGrow = 0.25f, GooFade = 0.5f, EdgePx = 3;
    private const int RingFlames = 9;

    private static readonly Color Danger = Color.Parse("#e04848");

    private BossPaint paint = null!;
    private bool drawn;

    private void Draw()
    {
        drawn = pools.Count + rings.Count > 0;
        paint.BeginFrame();
        var floor = paint.AddLayer(DrawOrders.Spills);
        foreach (var pool in pools)
        {
            if (pool.Kind == Kind.Fire) FirePoolArt.DrawFloor(floor, pool.Art, FirePoolArt.Alpha(pool.Art));
            else DrawPuddle(floor, pool);
        }
        if (FirePoolArt.HasFlames)
            foreach (var pool in pools)
                if (pool.Kind == Kind.Fire) FirePoolArt.DrawFlames(paint, pool.Art);
        if (rings.Count > 0)
        {
            var layer = paint.AddLayer(DrawOrders.CloudsAndAfterimages);
            foreach (var ring in rings) DrawRing(layer, ring);
        }
        paint.EndFrame();
    }

    private static void DrawPuddle(BossPaint.Layer floor, Pool pool)
    {
        var (at, r) = (pool.Pos * CellPx, pool.R * CellPx);
        var fade = MathF.Min(1, pool.Life / GooFade);
        if (Goo(pool.Kind, pool.Look / 2) is { } goo)
        {
            var age = pool.Max - pool.Life;
            var size = (0.85f + 0.15f * fade) * Grown(MathF.Min(1, age / GooGrow));
            var color = Color.White.WithAlpha(fade * MathF.Min(1, age / 0.08f));
            if (floor.Sprite(goo, at.X, at.Y, 2 * r / GooFill * size, color, anchorY: 0.5f, flipX: pool.Look % 2 == 1) is { } shown)
                shown.Scale *= new Vector2(1, FloorY);
            // Ice on ice and green poison don't look as if they hurt; what only holds him needs no warning.
            if (Hurts(pool.Kind)) floor.StrokeZone(at.X, at.Y, r, EdgePx, Danger.WithAlpha(0.8f * color.A));
            return;
        }
        floor.Oval(at.X, at.Y, r, FloorY * r, pool.C0.WithAlpha(0.75f * fade));
        floor.StrokeZone(at.X, at.Y, r, EdgePx, pool.C1.WithAlpha(fade));
    }

    /// <summary>Springs to its full size, a little beyond, and back.</summary>
    private static float Grown(float e)
    {
        if (e >= 1) return 1;
        var left = e - 1;
        return MathF.Max(0, 1 + 1.12f * left * left * left + 0.12f * MathF.Sin(MathF.PI * e));
    }

    private static void DrawRing(BossPaint.Layer layer, in Ring ring)
    {
        var (at, r, alpha) = (ring.Pos * CellPx, ring.Radius * CellPx, 1 - ring.T / ring.Life);
        var burns = FirePoolArt.HasFlames;
        layer.StrokeZone(at.X, at.Y, r, EdgePx, ring.Col.WithAlpha(burns ? 0.4f * alpha : alpha));
        for (var i = 0; i < RingFlames && burns; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / RingFlames);
            layer.Sprite(FirePoolArt.Flame((int)((ring.T + 0.043f * i) * 15)), at.X + r * cos, at.Y + FloorY * r * sin,
                0.25f * ring.R1 * CellPx, Color.White.WithAlpha(0.85f * alpha), rotation: -0.13f * cos);
        }
    }
}
