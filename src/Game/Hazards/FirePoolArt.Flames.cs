using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Art.Painting.BossPaint;

namespace Lampwarren.Game.Hazards;

// The flames that stand in a pool, and the sparks that rise from it.
public static partial class FirePoolArt
{
    private const int MostFlames = 8;
    private const float FlameFps = 15;

    private static readonly Color Ember = Rgba(255, 120, 50, 0.3f), Spark = Rgba(255, 220, 130, 0.95f);

    /// <summary>They stand among the figures.</summary>
    public static void DrawFlames(BossPaint painter, Pool pool)
    {
        var alpha = Alpha(pool);
        if (alpha <= 0 || pool.T >= pool.Life) return;
        var layer = painter.Actor(pool.X, pool.Y);
        var (r, heat, count) = (pool.R * Scale(pool), 1 - Cool(pool), PoolFlameCount(pool));
        // Those farther up the screen first.
        Span<float> depths = stackalloc float[count];
        Span<int> order = stackalloc int[count];
        for (var i = 0; i < count; i++)
        {
            PoolFlameSite(pool, i, r, out depths[i]);
            order[i] = i;
        }
        depths.Sort(order);
        for (var i = 0; i < count; i++) DrawFlame(layer, pool, order[i], r, heat, alpha);
        DrawRising(layer, pool, r, alpha * heat, count + 3);
    }

    private static void DrawFlame(Layer layer, Pool pool, int i, float r, float heat, float alpha)
    {
        var late = 1 - Clamp01((pool.T - 0.035f * i) / 0.28f);
        var grow = 1 - late * late * late;
        var size = (0.92f + 0.08f * MathF.Sin(7 * pool.T + 2.3f * i)) * (0.25f + 0.75f * heat) * grow;
        if (size <= 0.01f) return;
        var site = PoolFlameSite(pool, i, r, out var depth);
        var own = PoolHash(pool.Seed + 3.1f * i);
        var frame = (int)(FlameFps * pool.T + FlameFrames * PoolHash(1.9f * pool.Seed + 1.7f * i));
        layer.Sprite(Flame(frame), site.X, site.Y - 0.02f * r, size * r * (0.36f + 0.14f * own) * (0.8f + 0.3f * Clamp01(depth)),
            Color.White.WithAlpha(Clamp01(2.5f * heat) * alpha * Clamp01(3 * grow)), anchorY: 0.03f, flipX: own > 0.5f);
    }

    private static void DrawRising(Layer layer, Pool pool, float r, float alpha, int count)
    {
        if (alpha <= 0) return;
        for (var i = 0; i < count; i++)
        {
            var (u, v, own) = (PoolHash(3.7f * pool.Seed + 2.9f * i), PoolHash(2.3f * pool.Seed + 4.7f * i),
                PoolHash(0.4f * pool.Seed + 6.1f * i));
            var w = Frac(v + pool.T * (0.55f + 0.35f * u));
            var bright = alpha * (1 - w) * Clamp01(w / 0.12f);
            var (sin, cos) = MathF.SinCos(MathF.Tau * own);
            var away = 0.7f * r * MathF.Sqrt(u);
            var x = pool.X + away * cos + 0.06f * r * MathF.Sin(6 * w + i);
            var y = pool.Y + FloorY * away * sin + 0.3f * r + (0.5f * v + 0.8f) * r * w;
            var q = r * (0.02f + 0.014f * own) * (1 - 0.7f * w);
            layer.Oval(x, y, 1.8f * q, 1.8f * q, Ember.Fade(bright));
            layer.Oval(x, y, q, q, Spark.Fade(bright));
        }
    }

    private static int PoolFlameCount(Pool pool) =>
        pool.Flames > 0 ? Math.Min(pool.Flames, MostFlames) : (int)Math.Clamp(MathF.Round(pool.R / 12), 5, 7);

    /// <summary>Where a flame stands.</summary>
    /// <param name="pool">In this one.</param>
    /// <param name="i">Its number.</param>
    /// <param name="r">How far the pool has spread.</param>
    /// <param name="depth">Larger is nearer to the viewer.</param>
    private static Vector2 PoolFlameSite(Pool pool, int i, float r, out float depth)
    {
        var away = (MathF.Min(1, MathF.Sqrt(PoolHash(5.3f * i + 0.7f * pool.Seed))) * 0.6f + 0.12f) * r;
        var (sin, cos) = MathF.SinCos(2.39996f * i + pool.Seed);
        depth = (1 - away * sin / r) / 2;
        return new Vector2(pool.X + away * cos, pool.Y + FloorY * away * sin);
    }

    private static float PoolHash(float n) => Frac(MathF.Sin(12.9898f * n) * 43758.547f);

    private static float Frac(float value) => value - MathF.Floor(value);
}
