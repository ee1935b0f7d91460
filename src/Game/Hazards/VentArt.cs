using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;
using static Lampwarren.Game.Art.Painting.BossPaint;

namespace Lampwarren.Game.Hazards;

/// <summary>
/// Draws a vent in the floor of hell. It glows while it waits, bursts into a column of fire, smokes, and heats up again.
/// Everything is calculated from these values, so the class stores nothing about single vents:
/// <list type="bullet">
/// <item>x, y: the middle of the hole, in design pixels</item>
/// <item>cooldownLeft: seconds until the vent can burst again; <see cref="CoolTime"/> at the moment of the burst</item>
/// <item>fireSecondsLeft: remaining seconds of fire; <see cref="FireTime"/> at the moment of the burst</item>
/// <item>time: any clock that doesn't stop while the vent is visible</item>
/// </list>
/// </summary>
public static partial class VentArt
{
    public const float FireTime = 1, CoolTime = 3;

    private const float SpriteWidthPx = 104;

    /// <summary>Distance from the sprite's upper edge to the middle of the hole, as a share of the sprite's height.</summary>
    private const float TopToHoleShareOfHeight = 0.563f;

    private const float HoleRadiusXPx = 30.27027f, HoleRadiusYPx = 8.648648f;
    private const float EmberSeconds = 1.1f;

    private static readonly Color EmberColor = Rgba(255, 120, 50, 1), SparkColor = Rgba(255, 225, 140, 1);

    private static Sprite? ColdSprite => AtlasManager.Instance.Find("Field/hell-vent-cold");

    private static Sprite? HotSprite => AtlasManager.Instance.Find("Field/hell-vent-hot");

    private static Sprite? FrontRimSprite => AtlasManager.Instance.Find("Field/hell-vent-front");

    /// <summary>Draws the part that lies on the ground.</summary>
    public static void DrawFloor(Layer layer, float x, float y, float cooldownLeft, float fireSecondsLeft, Instant time)
    {
        if (ColdSprite is not { } cold) return;
        var heat = GetHeatShare(cooldownLeft, fireSecondsLeft, time, GetSeed(x, y));
        // The shadow of the vent, and its light on the ground around it.
        const float ShadowRadiusX = 68.64f, ShadowRadiusY = 31.066465f;
        layer.RadialOval(x, y - 4, ShadowRadiusX, ShadowRadiusY, Rgba(10, 4, 3, 0.55f), Rgba(10, 4, 3, 0));
        layer.RadialOval(x, y - 4, 104, 43.68f, Rgba(255, 110, 40, heat * 0.26f), Rgba(255, 80, 30, 0));
        DrawVentSprite(layer, cold, x, y, alpha: 1);
        DrawVentSprite(layer, HotSprite, x, y, MathF.Min(1, heat * 1.15f));
        // The glowing inside of the hole: a wide orange light, a small bright one, and a shadow below the upper rim.
        layer.RadialOval(x, y - HoleRadiusYPx / 4, 0.9f * HoleRadiusXPx, 0.8f * HoleRadiusYPx, Rgba(255, 110, 40, heat * 0.7f), Rgba(120, 20, 10, 0));
        layer.RadialOval(x, y - 0.3f * HoleRadiusYPx, 0.5f * HoleRadiusXPx, 0.5f * HoleRadiusYPx,
            fireSecondsLeft > 0 ? Rgba(255, 240, 200, heat * 0.95f) : Rgba(255, 170, 70, heat * 0.95f), Rgba(255, 110, 40, 0));
        layer.RadialOval(x, y + 0.45f * HoleRadiusYPx, 0.85f * HoleRadiusXPx, 0.45f * HoleRadiusYPx, Rgba(20, 8, 6, 0.6f), Rgba(20, 8, 6, 0));
    }

    /// <summary>Draws the fire, sparks and smoke. They cover the hero when he is behind the vent.</summary>
    public static void DrawAbove(BossPaint painter, float x, float y, float cooldownLeft, float fireSecondsLeft, Instant time)
    {
        var layer = painter.Actor(x, y);
        var seed = GetSeed(x, y);
        if (cooldownLeft <= 0)
        {
            DrawSparks(layer, x, y, time, seed);
            return;
        }
        // A burst begins with fire and embers. When the fire is gone, smoke follows.
        var secondsSinceBurst = CoolTime - cooldownLeft;
        if (secondsSinceBurst < FireTime + MaxPuffSeconds) DrawBlast(layer, x, y, secondsSinceBurst, fireSecondsLeft, time, seed);
        // The embers fly out with the fire, but are visible longer. So their age must still be known when fireSecondsLeft is 0.
        var emberAge = fireSecondsLeft > 0 ? FireTime - fireSecondsLeft : secondsSinceBurst;
        if (emberAge < EmberSeconds) DrawEmbers(layer, x, y, emberAge, seed);
        if (fireSecondsLeft <= 0) DrawSmoke(layer, x, y, secondsSinceBurst, time, seed);
    }

    /// <summary>Returns how hot the vent looks, 0 to 1. The glow pulses while the vent is ready. After a burst, it first fades and then grows again.</summary>
    private static float GetHeatShare(float cooldownLeft, float fireSecondsLeft, Instant time, float seed)
    {
        if (fireSecondsLeft > 0) return 1;
        if (cooldownLeft <= 0) return time.GetWave(radiansPerSecond: 3.2f, offset: seed) * 0.2f + 0.78f;
        var progress = Clamp01(1 - cooldownLeft / 2);
        if (progress < 0.2f) return 1 - progress / 0.2f * 0.95f;
        return MathF.Pow((progress - 0.2f) / 0.8f, 2.2f) * 0.6f + 0.05f;
    }

    private static void DrawBlast(Layer layer, float x, float y, float secondsSinceBurst, float fireSecondsLeft, Instant time, float seed)
    {
        if (fireSecondsLeft > 0)
        {
            // The fire lights the ground. This light flickers, and is strongest right after the burst.
            var flicker = time.GetWave(radiansPerSecond: 31) * 0.1f + 0.9f;
            layer.RadialOval(x, y, 100, 50, Rgba(255, 190, 100, flicker * (0.5f - 0.22f * Clamp01(secondsSinceBurst / 0.3f))), Rgba(255, 90, 30, 0));
            // A ring spreads over the ground right after the burst.
            var wave = secondsSinceBurst / 0.35f;
            if (wave < 1) layer.StrokeOval(x, y, wave * 60 + 30, wave * 26 + 10, (1 - wave) * 4 + 1, Rgba(255, 200, 120, (1 - wave) * 0.7f));
        }
        DrawFireColumn(layer, x, y, secondsSinceBurst, seed);
        // Draw the front of the rim again, so that the column of fire comes out of the hole.
        DrawVentSprite(layer, FrontRimSprite, x, y, alpha: 1);
    }

    private static void DrawEmbers(Layer layer, float x, float y, float secondsSinceBurst, float seed)
    {
        for (var i = 0; i < 14; i++)
        {
            // Random numbers that stay the same for each ember. The factors only make them differ.
            var (randomA, randomB) = (GetRepeatableRandom(seed * 2.9f + 1.9f * i), GetRepeatableRandom(seed * 1.7f + 5.3f * i));
            var lifetime = randomA * 0.4f + 0.7f;
            if (secondsSinceBurst >= lifetime) continue;
            var alpha = Clamp01((lifetime - secondsSinceBurst) / lifetime * 1.5f);
            // The ember flies up at a random angle, and gravity pulls it down again.
            var distance = secondsSinceBurst * (randomB * 200 + 140);
            var (sin, cos) = MathF.SinCos((GetRepeatableRandom(seed + 3.1f * i) - 0.5f) * 1.6f + MathF.PI / 2);
            DrawSpark(layer, x + (randomA - 0.5f) * 20 + distance * cos * 0.6f, y + 6 + distance * sin - 130 * secondsSinceBurst * secondsSinceBurst,
                    size: randomB * 1.6f + 1.4f, alpha, haloAlpha: 0.35f);
        }
    }

    private static void DrawSmoke(Layer layer, float x, float y, float secondsSinceBurst, Instant time, float seed)
    {
        var fade = secondsSinceBurst < 1 ? 1 : 1 - Clamp01((secondsSinceBurst - 1) / 2.2f);
        for (var i = 0; i < 5 && fade > 0; i++)
        {
            // Each cloud of smoke rises again and again. Its random numbers stay the same.
            var (randomA, randomB) = (GetRepeatableRandom(seed * 3.3f + 2.7f * i), GetRepeatableRandom(seed * 0.9f + 4.1f * i));
            var cyclesPerSecond = randomB * 0.3f + 0.55f;
            var rise = time.GetCycleProgress(cyclesPerSecond, offset: randomA);
            var radius = (randomB * 6 + 8) * (rise * 1.4f + 1);
            layer.RadialOval(x + (randomA - 0.5f) * 30 + MathF.Sin(5 * rise + i) * 5, y + 6 + 60 * rise, radius, radius,
                Rgba(70, 60, 62, fade * (1 - rise) * Clamp01(rise / 0.15f) * 0.45f), Rgba(60, 50, 52, 0));
        }
    }

    /// <summary>Draws one or two sparks that rise from a waiting vent.</summary>
    private static void DrawSparks(Layer layer, float x, float y, Instant time, float seed)
    {
        for (var i = 0; i < 2; i++)
        {
            var random = GetRepeatableRandom(seed * 4.1f + 6.7f * i);
            // A spark is visible for half of its cycle.
            var rise = 2 * time.GetCycleProgress(cyclesPerSecond: 0.45f, offset: 0.5f * i + random);
            if (rise > 1) continue;
            var alpha = MathF.Sin(rise * MathF.PI);
            DrawSpark(layer, x + (random - 0.5f) * 30 + MathF.Sin(6 * rise + i) * 4, y + 4 + 40 * rise, size: 1, alpha, haloAlpha: 0.3f);
        }
    }

    /// <summary>Draws a bright spark with a halo around it. The halo's opacity is multiplied by the spark's.</summary>
    private static void DrawSpark(Layer layer, float x, float y, float size, float alpha, float haloAlpha)
    {
        layer.Oval(x, y, 2 * size, 2 * size, EmberColor.WithAlpha(alpha * haloAlpha));
        layer.Oval(x, y, size, size, SparkColor.WithAlpha(alpha));
    }

    private static void DrawVentSprite(Layer layer, Sprite? sprite, float x, float y, float alpha) =>
        layer.Sprite(sprite, x, y, SpriteWidthPx, Color.White.WithAlpha(alpha), rotation: 0, anchorX: 0.5f, 1 - TopToHoleShareOfHeight);

    /// <summary>Returns a number for a vent's position, so that neighbouring vents don't flicker alike.</summary>
    private static float GetSeed(float x, float y) => 10 * GetRepeatableRandom(0.013f * x + 0.007f * y);

    private static float GetRepeatableRandom(float n) => GetFraction(MathF.Sin(n * 12.9898f) * 43758.547f);

    private static float GetFraction(float value) => value - MathF.Floor(value);

    private static float Clamp01(float value) => Math.Clamp(value, 0, 1);
}
