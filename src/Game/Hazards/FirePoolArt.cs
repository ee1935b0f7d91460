using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Atlases;
using static Lampwarren.Game.Art.Painting.BossPaint;

namespace Lampwarren.Game.Hazards;

/// <summary>
/// A burning pool: it spreads, flickers, cools from orange to a dark red, and fades. Draw the floors of all pools first,
/// then their flames. Places and lengths are design pixels.
/// </summary>
public static partial class FirePoolArt
{
    public const float FadeTime = 0.4f;

    private const float PoolSpreadTime = 0.24f, PoolCoolTime = 0.6f;
    private const int FlameFrames = 16, Segments = 56;

    private static readonly string[] FrameNames =
        [.. Enumerable.Range(0, FlameFrames).Select(static f => $"Field/hell-brazier-fire-ember/{f}")];

    private static readonly Color Hot = Rgba(255, 140, 50, 0.4f), Cold = Rgba(42, 20, 18, 0.42f);
    private static readonly Color HotEdge = Rgba(214, 62, 30, 0.4f), ColdEdge = Rgba(60, 26, 22, 0.3f);
    private static readonly Color Core = Rgba(255, 210, 110, 0.38f), CoreRim = Rgba(255, 120, 40, 0);
    private static readonly Color Glow = Rgba(255, 200, 100, 0.35f), GlowRim = Rgba(255, 110, 40, 0);

    /// <summary>Without their pictures a pool has no flames, only its floor.</summary>
    public static bool HasFlames => Flame(0) != null;

    /// <summary>One of the sixteen pictures of a flame; numbers go round.</summary>
    public static Sprite? Flame(int frame) => AtlasManager.Instance.Find(FrameNames[frame & (FlameFrames - 1)]);

    /// <summary>How much of the pool is to be seen.</summary>
    public static float Alpha(Pool pool) => Clamp01(pool.T / 0.15f) * (1 - Clamp01((pool.T - pool.Life) / FadeTime));

    public static void DrawFloor(Layer layer, Pool pool, float alpha)
    {
        if (alpha <= 0) return;
        var (r, k) = (pool.R * Scale(pool), Cool(pool));
        var flicker = 0.85f + 0.1f * MathF.Sin(9 * pool.T + pool.Seed) + 0.05f * MathF.Sin(17 * pool.T + 2 * pool.Seed);
        var inner = Color.Lerp(Hot.Fade(flicker), Cold, k).Fade(alpha);
        var edge = Color.Lerp(HotEdge, ColdEdge, k).Fade(alpha);
        var middle = Color.Lerp(inner, edge, 0.5f);
        layer.RadialOval(pool.X, pool.Y, 0.55f * r, 0.55f * r * FloorY, inner, middle);
        DrawRim(layer, pool, r, middle, edge);
        if (k >= 1) return;
        layer.RadialOval(pool.X, pool.Y, 0.45f * r, 0.45f * r * FloorY, Core.Fade(flicker * (1 - k) * alpha), CoreRim);
        if (!HasFlames) return;
        for (var j = PoolFlameCount(pool) - 1; j >= 0; j--)
        {
            var site = PoolFlameSite(pool, j, r, out _);
            var w = 0.2f * r * (0.9f + 0.1f * MathF.Sin(11 * pool.T + 1.7f * j));
            layer.RadialOval(site.X, site.Y, w, w * FloorY, Glow.Fade((1 - k) * alpha), GlowRim);
        }
    }

    private static void DrawRim(Layer layer, Pool pool, float r, Color middle, Color edge)
    {
        var rim = edge.WithAlpha(0);
        Vector2 from0 = default, from1 = default, from2 = default;
        for (var i = 0; i <= Segments; i++)
        {
            var a = MathF.Tau * i / Segments;
            var (sin, cos) = MathF.SinCos(a);
            var to0 = new Vector2(pool.X + 0.55f * r * cos, pool.Y + 0.55f * r * sin * FloorY);
            var (to1, to2) = (PoolEdge(pool, a, 0.84f * r), PoolEdge(pool, a, r));
            if (i > 0)
            {
                layer.QuadG(from0, to0, to1, from1, middle, middle, edge, edge);
                layer.QuadG(from1, to1, to2, from2, edge, edge, rim, rim);
            }
            (from0, from1, from2) = (to0, to1, to2);
        }
    }

    /// <summary>A new pool spreads, and goes a little too far.</summary>
    private static float Scale(Pool pool)
    {
        var a = Clamp01(pool.T / PoolSpreadTime);
        return 0.5f + 0.5f * (1 - (1 - a) * (1 - a)) + 0.16f * MathF.Sin(MathF.PI * a);
    }

    /// <summary>0 while it is hot, 1 when it begins to fade.</summary>
    private static float Cool(Pool pool) => Clamp01((pool.T - (pool.Life - PoolCoolTime)) / PoolCoolTime);

    /// <summary>A point of its rim, which never stands still.</summary>
    private static Vector2 PoolEdge(Pool pool, float a, float r)
    {
        var k = 1 + 0.045f * MathF.Sin(pool.Seed + 5 * a + 3.1f * pool.T)
            + 0.03f * MathF.Sin(3 * a - 2.3f * pool.T + 1.7f * pool.Seed);
        var (sin, cos) = MathF.SinCos(a);
        return new Vector2(pool.X + r * k * cos, pool.Y + r * k * sin * FloorY);
    }

    private static float Clamp01(float value) => Math.Clamp(value, 0, 1);

    /// <summary>Kept by whoever lit it, who lets <see cref="T"/> grow.</summary>
    public sealed class Pool
    {
        public float X, Y, R;
        /// <summary>Its age, and the age at which it begins to fade.</summary>
        public float T, Life;
        /// <summary>0 has as many as fit.</summary>
        public int Flames;
        /// <summary>No two look alike.</summary>
        public float Seed = Rand.Looks.NextFloat(0, 100);
    }
}
