using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Art.Painting.BossPaint;

namespace Lampwarren.Game.Hazards;

// Draws the flames that stand in a pool and the sparks that rise from it.
public static partial class FirePoolArt
{
    private const int MaxFlames = 8;
    private const float FlameFps = 15;

    private static readonly Color EmberColor = Rgba(255, 120, 50, 0.3f), SparkColor = Rgba(255, 220, 130, 0.95f);

    /// <summary>Draws the flames and sparks of a pool. They cover the hero when he is behind the pool.</summary>
    public static void DrawFlames(BossPaint painter, Pool pool)
    {
        var alpha = Alpha(pool);
        if (alpha <= 0 || pool.Age >= pool.Life) return;
        var layer = painter.Actor(pool.X, pool.Y);
        var (r, heat, count) = (pool.Radius * GetScaleWhileGrowing(pool), 1 - GetCoolingProgress(pool), GetFlameCount(pool));
        // Draw the flames from back to front.
        Span<float> nearness = stackalloc float[count];
        Span<int> order = stackalloc int[count];
        for (var i = 0; i < count; i++)
        {
            GetFlamePosition(pool, i, r, out nearness[i]);
            order[i] = i;
        }
        // This sorts the numbers of the flames in "order" by their nearness.
        nearness.Sort(order);
        for (var i = 0; i < count; i++) DrawFlame(layer, pool, order[i], r, heat, alpha);
        DrawSparks(layer, pool, r, alpha * heat, count + 3);
    }

    private static void DrawFlame(Layer layer, Pool pool, int number, float radius, float heat, float alpha)
    {
        // The flames appear one after another. Each grows quickly at first.
        var missingGrowth = 1 - Clamp01((pool.Age - 0.035f * number) / 0.28f);
        var growth = 1 - missingGrowth * missingGrowth * missingGrowth;
        // The flame flickers, and becomes smaller while the pool cools down.
        var flicker = 0.92f + 0.08f * MathF.Sin(7 * pool.Age + 2.3f * number);
        var shareOfFullSize = flicker * (0.25f + 0.75f * heat) * growth;
        if (shareOfFullSize <= 0.01f) return;
        var site = GetFlamePosition(pool, number, radius, out var nearness);
        // Each flame has its own random number, which is the same in all frames. It decides the flame's size and whether the flame is mirrored.
        var random = GetRepeatableRandom(pool.Seed + 3.1f * number);
        var fullSize = 0.36f + 0.14f * random;
        var perspective = 0.8f + 0.3f * Clamp01(nearness);
        var frame = (int)(FlameFps * pool.Age + FlameFrameCount * GetRepeatableRandom(1.9f * pool.Seed + 1.7f * number));
        var width = shareOfFullSize * radius * fullSize * perspective;
        var color = Color.White.WithAlpha(Clamp01(2.5f * heat) * alpha * Clamp01(3 * growth));
        layer.Sprite(GetFlameSprite(frame), site.X, site.Y - 0.02f * radius, width, color, anchorY: 0.03f, flipX: random > 0.5f);
    }

    private static void DrawSparks(Layer layer, Pool pool, float radius, float alpha, int count)
    {
        if (alpha <= 0) return;
        for (var i = 0; i < count; i++)
        {
            // Each spark rises again and again. Its three random numbers stay the same.
            var (randomA, randomB, randomC) = (GetRepeatableRandom(3.7f * pool.Seed + 2.9f * i), GetRepeatableRandom(2.3f * pool.Seed + 4.7f * i),
                GetRepeatableRandom(0.4f * pool.Seed + 6.1f * i));
            var risesPerSecond = 0.55f + 0.35f * randomA;
            var rise = GetFraction(randomB + pool.Age * risesPerSecond);
            var brightness = alpha * (1 - rise) * Clamp01(rise / 0.12f);
            var (sin, cos) = MathF.SinCos(MathF.Tau * randomC);
            // The spark starts at a random point of the pool. The square root spreads these points evenly over the area.
            var distance = 0.7f * radius * MathF.Sqrt(randomA);
            var (startX, startY) = (pool.X + distance * cos, pool.Y + GroundYScale * distance * sin + 0.3f * radius);
            var riseHeight = (0.5f * randomB + 0.8f) * radius;
            var (x, y) = (startX + 0.06f * radius * MathF.Sin(6 * rise + i), startY + riseHeight * rise);
            var size = radius * (0.02f + 0.014f * randomC) * (1 - 0.7f * rise);
            layer.Oval(x, y, 1.8f * size, 1.8f * size, EmberColor.Fade(brightness));
            layer.Oval(x, y, size, size, SparkColor.Fade(brightness));
        }
    }

    private static int GetFlameCount(Pool pool) => pool.Flames > 0 ? Math.Min(pool.Flames, MaxFlames) : (int)Math.Clamp(MathF.Round(pool.Radius / 12), 5, 7);

    /// <summary>Returns the position of a flame and its nearness to the viewer: 0 at the back of the pool, 1 at the front.</summary>
    private static Vector2 GetFlamePosition(Pool pool, int number, float radius, out float nearness)
    {
        // The angle grows by the golden angle from flame to flame, so that the flames are spread evenly.
        var away = (MathF.Min(1, MathF.Sqrt(GetRepeatableRandom(5.3f * number + 0.7f * pool.Seed))) * 0.6f + 0.12f) * radius;
        var (sin, cos) = MathF.SinCos(2.39996f * number + pool.Seed);
        nearness = (1 - away * sin / radius) / 2;
        return new Vector2(pool.X + away * cos, pool.Y + GroundYScale * away * sin);
    }

    private static float GetRepeatableRandom(float n) => GetFraction(MathF.Sin(12.9898f * n) * 43758.547f);

    private static float GetFraction(float value) => value - MathF.Floor(value);
}
