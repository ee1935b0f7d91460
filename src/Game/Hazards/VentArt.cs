using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;
using static Lampwarren.Game.Art.Painting.BossPaint;

namespace Lampwarren.Game.Hazards;

/// <summary>
/// A vent in the floor of hell: it glows while it waits, bursts into a column of fire, smokes, and heats up again. Keeps
/// nothing about any vent; all is worked out from these, places and lengths being design pixels:
/// <list type="bullet">
/// <item>cd: seconds until it may burst again, 3 when it does;</item>
/// <item>fire: seconds of fire left, 1 when it bursts;</item>
/// <item>t: any clock that runs on.</item>
/// </list>
/// </summary>
public static partial class VentArt
{
    public const float FireTime = 1, CoolTime = 3;

    private const float RingW = 104;

    /// <summary>The middle of the hole, in parts of the picture from its top.</summary>
    private const float RingAy = 0.563f;

    private const float HoleRx = 30.27027f, HoleRy = 8.648648f;

    private static readonly Color Ember = Rgba(255, 120, 50, 1), Spark = Rgba(255, 225, 140, 1);

    private static Sprite? Cold => AtlasManager.Instance.Find("Field/hell-vent-cold");

    private static Sprite? Hot => AtlasManager.Instance.Find("Field/hell-vent-hot");

    private static Sprite? Front => AtlasManager.Instance.Find("Field/hell-vent-front");

    /// <summary>What lies on the ground.</summary>
    public static void DrawFloor(Layer layer, float x, float y, float cd, float fire, Instant t)
    {
        if (Cold is not { } cold) return;
        var heat = Heat(cd, fire, t, Seed(x, y));
        layer.RadialOval(x, y - 4, 68.64f, 31.066465f, Rgba(10, 4, 3, 0.55f), Rgba(10, 4, 3, 0));
        layer.RadialOval(x, y - 4, 104, 43.68f, Rgba(255, 110, 40, heat * 0.26f), Rgba(255, 80, 30, 0));
        Ring(layer, cold, x, y, 1);
        Ring(layer, Hot, x, y, MathF.Min(1, heat * 1.15f));
        layer.RadialOval(x, y - HoleRy / 4, 0.9f * HoleRx, 0.8f * HoleRy, Rgba(255, 110, 40, heat * 0.7f), Rgba(120, 20, 10, 0));
        layer.RadialOval(x, y - 0.3f * HoleRy, 0.5f * HoleRx, 0.5f * HoleRy,
            fire > 0 ? Rgba(255, 240, 200, heat * 0.95f) : Rgba(255, 170, 70, heat * 0.95f), Rgba(255, 110, 40, 0));
        layer.RadialOval(x, y + 0.45f * HoleRy, 0.85f * HoleRx, 0.45f * HoleRy, Rgba(20, 8, 6, 0.6f), Rgba(20, 8, 6, 0));
    }

    /// <summary>What rises from it, among the figures.</summary>
    public static void DrawAbove(BossPaint painter, float x, float y, float cd, float fire, Instant t)
    {
        var layer = painter.Actor(x, y);
        var seed = Seed(x, y);
        if (cd <= 0)
        {
            DrawSparks(layer, x, y, t, seed);
            return;
        }
        var since = CoolTime - cd;
        if (since < FireTime + PuffLifeMax) DrawBlast(layer, x, y, since, fire, t, seed);
        if (fire > 0) DrawEmbers(layer, x, y, 1 - fire, seed);
        else if (since < 1.1f) DrawEmbers(layer, x, y, since, seed);
        if (fire <= 0) DrawSmoke(layer, x, y, since, t, seed);
    }

    /// <summary>How hot it looks, 0 to 1: it glows slowly while ready, and warms up again towards the end of a rest.</summary>
    private static float Heat(float cd, float fire, Instant t, float seed)
    {
        if (fire > 0) return 1;
        if (cd <= 0) return t.GetWave(3.2f, seed) * 0.2f + 0.78f;
        var k = Clamp01(1 - cd / 2);
        return k < 0.2f ? 1 - k / 0.2f * 0.95f : MathF.Pow((k - 0.2f) / 0.8f, 2.2f) * 0.6f + 0.05f;
    }

    private static void DrawBlast(Layer layer, float x, float y, float since, float fire, Instant t, float seed)
    {
        if (fire > 0)
        {
            var flicker = t.GetWave(31) * 0.1f + 0.9f;
            layer.RadialOval(x, y, 100, 50, Rgba(255, 190, 100, flicker * (0.5f - 0.22f * Clamp01(since / 0.3f))), Rgba(255, 90, 30, 0));
            var m = since / 0.35f;
            if (m < 1) layer.StrokeOval(x, y, m * 60 + 30, m * 26 + 10, (1 - m) * 4 + 1, Rgba(255, 200, 120, (1 - m) * 0.7f));
        }
        DrawBreath(layer, x, y, since, seed);
        // The near rim stands before the column.
        Ring(layer, Front, x, y, 1);
    }

    private static void DrawEmbers(Layer layer, float x, float y, float since, float seed)
    {
        for (var i = 0; i < 14; i++)
        {
            var (a, b) = (Hash(seed * 2.9f + 1.9f * i), Hash(seed * 1.7f + 5.3f * i));
            var life = a * 0.4f + 0.7f;
            if (since >= life) continue;
            var alpha = Clamp01((life - since) / life * 1.5f);
            var way = since * (b * 200 + 140);
            var (sin, cos) = MathF.SinCos((Hash(seed + 3.1f * i) - 0.5f) * 1.6f + MathF.PI / 2);
            DrawSpark(layer, x + (a - 0.5f) * 20 + way * cos * 0.6f, y + 6 + way * sin - 130 * since * since, b * 1.6f + 1.4f,
                alpha, 0.35f);
        }
    }

    private static void DrawSmoke(Layer layer, float x, float y, float since, Instant t, float seed)
    {
        var fade = since < 1 ? 1 : 1 - Clamp01((since - 1) / 2.2f);
        for (var i = 0; i < 5 && fade > 0; i++)
        {
            var (p, q) = (Hash(seed * 3.3f + 2.7f * i), Hash(seed * 0.9f + 4.1f * i));
            var rise = t.GetCycleProgress(q * 0.3f + 0.55f, p);
            var r = (q * 6 + 8) * (rise * 1.4f + 1);
            layer.RadialOval(x + (p - 0.5f) * 30 + MathF.Sin(5 * rise + i) * 5, y + 6 + 60 * rise, r, r,
                Rgba(70, 60, 62, fade * (1 - rise) * Clamp01(rise / 0.15f) * 0.45f), Rgba(60, 50, 52, 0));
        }
    }

    /// <summary>While it waits, one or two sparks come up.</summary>
    private static void DrawSparks(Layer layer, float x, float y, Instant t, float seed)
    {
        for (var j = 0; j < 2; j++)
        {
            var u = Hash(seed * 4.1f + 6.7f * j);
            var rise = 2 * t.GetCycleProgress(0.45f, 0.5f * j + u);
            if (rise > 1) continue;
            DrawSpark(layer, x + (u - 0.5f) * 30 + MathF.Sin(6 * rise + j) * 4, y + 4 + 40 * rise, 1, MathF.Sin(rise * MathF.PI), 0.3f);
        }
    }

    /// <summary>A bright grain with a halo of so much of its alpha.</summary>
    private static void DrawSpark(Layer layer, float x, float y, float size, float alpha, float halo)
    {
        layer.Oval(x, y, 2 * size, 2 * size, Ember.WithAlpha(alpha * halo));
        layer.Oval(x, y, size, size, Spark.WithAlpha(alpha));
    }

    private static void Ring(Layer layer, Sprite? sprite, float x, float y, float alpha) =>
        layer.Sprite(sprite, x, y, RingW, Color.White.WithAlpha(alpha), 0, 0.5f, 1 - RingAy);

    /// <summary>Neighbours flicker out of step.</summary>
    private static float Seed(float x, float y) => 10 * Hash(0.013f * x + 0.007f * y);

    private static float Hash(float n) => Frac(MathF.Sin(n * 12.9898f) * 43758.547f);

    private static float Frac(float value) => value - MathF.Floor(value);

    private static float Clamp01(float value) => Math.Clamp(value, 0, 1);
}
