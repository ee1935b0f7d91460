using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using static Lampwarren.Game.Art.Painting.BossPaint;

namespace Lampwarren.Game.Hazards;

/// <summary>
/// Draws a burning pool. It spreads, flickers, cools down from orange to dark red, and fades. Draw the floors of all pools first and
/// then the flames. Coordinates and lengths are design pixels.
/// </summary>
public static partial class FirePoolArt
{
    public const float FadeTime = 0.4f;

    private const float PoolGrowSeconds = 0.24f;
    private const float CoolingSeconds = 0.6f;
    private const int FlameFrameCount = 16;
    private const int RimSegments = 56;
    private const float GroundYScale = GameUnits.GroundYScale;

    /// <summary>The inner area ends and the rim begins at this share of the pool's radius.</summary>
    private const float RimStartRadiusShare = 0.55f;
    /// <summary>The rim begins to fade out at this share of the pool's radius.</summary>
    private const float FadeStartRadiusShare = 0.84f;

    private static readonly string[] FlameNames = [.. Enumerable.Range(0, FlameFrameCount).Select(static f => $"Field/hell-brazier-fire-ember/{f}")];

    private static readonly Color HotColor = Rgba(255, 140, 50, 0.4f), ColdColor = Rgba(42, 20, 18, 0.42f);
    private static readonly Color HotEdgeColor = Rgba(214, 62, 30, 0.4f), ColdEdgeColor = Rgba(60, 26, 22, 0.3f);
    private static readonly Color CoreColor = Rgba(255, 210, 110, 0.38f), CoreRimColor = Rgba(255, 120, 40, 0);
    private static readonly Color GlowColor = Rgba(255, 200, 100, 0.35f), GlowRimColor = Rgba(255, 110, 40, 0);

    /// <summary>False when the sprites of the flames are missing. Only the floor of a pool is drawn then.</summary>
    public static bool HasFlames => GetFlameSprite(0) != null;

    /// <summary>Returns a frame of the flame's animation. The animation repeats, so any number is allowed.</summary>
    public static Sprite? GetFlameSprite(int frame) => AtlasManager.Instance.Find(FlameNames[frame & (FlameFrameCount - 1)]);

    public static float Alpha(Pool pool) => Clamp01(pool.Age / 0.15f) * (1 - Clamp01((pool.Age - pool.Life) / FadeTime));

    public static void DrawFloor(Layer layer, Pool pool, float alpha)
    {
        if (alpha <= 0) return;
        var (r, cooling) = (pool.Radius * GetScaleWhileGrowing(pool), GetCoolingProgress(pool));
        var flicker = 0.85f + 0.1f * MathF.Sin(9 * pool.Age + pool.Seed) + 0.05f * MathF.Sin(17 * pool.Age + 2 * pool.Seed);
        var centerColor = Color.Lerp(HotColor.Fade(flicker), ColdColor, cooling).Fade(alpha);
        var edgeColor = Color.Lerp(HotEdgeColor, ColdEdgeColor, cooling).Fade(alpha);
        var rimInnerColor = Color.Lerp(centerColor, edgeColor, 0.5f);
        layer.RadialOval(pool.X, pool.Y, RimStartRadiusShare * r, RimStartRadiusShare * r * GroundYScale, centerColor, rimInnerColor);
        DrawRim(layer, pool, r, rimInnerColor, edgeColor);
        // While the pool is hot, it has a bright core, and a light below each flame.
        if (cooling >= 1) return;
        layer.RadialOval(pool.X, pool.Y, 0.45f * r, 0.45f * r * GroundYScale, CoreColor.Fade(flicker * (1 - cooling) * alpha), CoreRimColor);
        if (!HasFlames) return;
        for (var i = GetFlameCount(pool) - 1; i >= 0; i--)
        {
            var flame = GetFlamePosition(pool, i, r, out _);
            var glowRadius = 0.2f * r * (0.9f + 0.1f * MathF.Sin(11 * pool.Age + 1.7f * i));
            layer.RadialOval(flame.X, flame.Y, glowRadius, glowRadius * GroundYScale, GlowColor.Fade((1 - cooling) * alpha), GlowRimColor);
        }
    }

    private static void DrawRim(Layer layer, Pool pool, float radius, Color innerColor, Color edgeColor)
    {
        // The rim is drawn in segments between rays from the middle of the pool. Each ray has three points: the inner one has the innerColor,
        // the middle one the edgeColor, and the outer one is transparent.
        var transparent = edgeColor.WithAlpha(0);
        Vector2 lastInner = default, lastMiddle = default, lastOuter = default;
        for (var i = 0; i <= RimSegments; i++)
        {
            var angle = MathF.Tau * i / RimSegments;
            var (sin, cos) = MathF.SinCos(angle);
            var inner = new Vector2(pool.X + RimStartRadiusShare * radius * cos, pool.Y + RimStartRadiusShare * radius * sin * GroundYScale);
            var (middle, outer) = (GetEdgePoint(pool, angle, FadeStartRadiusShare * radius), GetEdgePoint(pool, angle, radius));
            if (i > 0)
            {
                layer.QuadG(lastInner, inner, middle, lastMiddle, innerColor, innerColor, edgeColor, edgeColor);
                layer.QuadG(lastMiddle, middle, outer, lastOuter, edgeColor, edgeColor, transparent, transparent);
            }
            (lastInner, lastMiddle, lastOuter) = (inner, middle, outer);
        }
    }

    /// <summary>Returns the size of a pool. A new pool grows a little beyond its full size and shrinks back.</summary>
    private static float GetScaleWhileGrowing(Pool pool)
    {
        var progress = Clamp01(pool.Age / PoolGrowSeconds);
        return 0.5f + 0.5f * (1 - (1 - progress) * (1 - progress)) + 0.16f * MathF.Sin(MathF.PI * progress);
    }

    /// <summary>Returns 0 while the pool is hot, and 1 when it begins to fade.</summary>
    private static float GetCoolingProgress(Pool pool) => Clamp01((pool.Age - (pool.Life - CoolingSeconds)) / CoolingSeconds);

    /// <summary>Returns a point of the edge, which moves all the time.</summary>
    private static Vector2 GetEdgePoint(Pool pool, float angle, float radius)
    {
        var wobble = 1 + 0.045f * MathF.Sin(pool.Seed + 5 * angle + 3.1f * pool.Age) + 0.03f * MathF.Sin(3 * angle - 2.3f * pool.Age + 1.7f * pool.Seed);
        var (sin, cos) = MathF.SinCos(angle);
        return new Vector2(pool.X + radius * wobble * cos, pool.Y + radius * wobble * sin * GroundYScale);
    }

    private static float Clamp01(float value) => Math.Clamp(value, 0, 1);

    /// <summary>The data of a pool. Its owner has to increase <see cref="T"/> in every frame.</summary>
    public sealed class Pool
    {
        // Age and Radius are clear names for T and R, which TwinsBrain still uses.
        public float X, Y, R;
        /// <summary>Age of the pool, in seconds.</summary>
        public float T;
        /// <summary>Age at which the pool begins to fade, in seconds.</summary>
        public float Life;
        /// <summary>Number of flames. With 0, it follows from the pool's size.</summary>
        public int Flames;
        /// <summary>A random number, so that pools don't look alike.</summary>
        public float Seed = Rand.Visuals.NextFloat(0, 100);

        internal ref float Age => ref T;
        internal ref float Radius => ref R;
    }
}
