using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;
using static Lampwarren.Game.Art.Painting.BossPaint;

namespace Lampwarren.Game.Hazards;

// The column of fire: puffs that leave the hole one after another, grow, rise and cool. "Since" is the time since the burst.
public static partial class VentArt
{
    private const float PuffRate = 45, PuffLifeMax = 0.7f, PuffRise = 190;

    private static readonly Color Rim = Rgba(170, 30, 10, 1), Core = Rgba(255, 248, 200, 1);
    private static readonly (float At, Color Color)[] Cooling =
    [
        (0, Rgba(255, 252, 225, 1)), (0.15f, Rgba(255, 228, 120, 1)), (0.45f, Rgba(255, 150, 40, 1)), (1, Rgba(215, 60, 18, 1)),
    ];

    private static Sprite PuffSprite => FxSprites.Get("fx-fire-puff", static () => FxSprites.Radial(64, static d =>
    {
        var x = Math.Clamp((d - 0.6f) / 0.4f, 0, 1);
        return 1 - (3 - 2 * x) * x * x;
    }, Color.White));

    private static void DrawBreath(Layer layer, float x, float y, float since, float seed)
    {
        var first = Math.Max(0, (int)MathF.Floor((since - PuffLifeMax) * PuffRate));
        var last = Math.Min((int)PuffRate, (int)(PuffRate * since));
        for (var i = first; i <= last; i++)
        {
            if (!PuffAt(i, since, seed, x, y, out var puff)) continue;
            var (k, r) = (puff.K, puff.R);
            var alpha = Clamp01(k / 0.05f) * (k < 0.7f ? 1 : 1 - (k - 0.7f) / 0.3f);
            var fire = FireColor(k);
            Puff(layer, puff.X, puff.Y, 1.1f * r, Color.Lerp(Rim, fire, 0.25f).Fade(0.9f * alpha), puff.Rot, null, 1.3f);
            Puff(layer, puff.X, puff.Y, r, fire.Fade(alpha), puff.Rot, null, 1.3f);
            Puff(layer, puff.X, puff.Y + 0.18f * r, 0.58f * r, Color.Lerp(fire, Core, 0.55f).Fade(0.9f * alpha), puff.Rot, null, 1.3f);
        }
        for (var i = first; i <= last; i++)
        {
            if (!PuffAt(i, since, seed, x, y, out var puff) || puff.K > 0.55f) continue;
            var alpha = (1 - puff.K / 0.55f) * Clamp01(puff.K / 0.05f) * 0.55f;
            Puff(layer, puff.X, puff.Y, 0.5f * puff.R, Rgba(255, 240, 190, alpha), puff.Rot, Material.Additive, 1.5f);
        }
        if (since >= FireTime) return;
        var mouth = Clamp01(since / 0.12f) * Clamp01((1 - since) / 0.1f) * (MathF.Sin(37 * since) * 0.15f + 0.85f);
        Puff(layer, x, y + 6, 34 * mouth, Rgba(255, 170, 60, 0.7f), 0, Material.Additive, 1);
        Puff(layer, x, y + 6, 18 * mouth, Rgba(255, 250, 220, 0.9f), 0, Material.Additive, 1);
    }

    /// <summary>Where the i-th puff is now; false when it has yet to come or is gone.</summary>
    private static bool PuffAt(int i, float since, float seed, float x, float y, out PuffPose puff)
    {
        puff = default;
        var b = Hash(1.31f * i + seed);
        var (age, life) = (since - i / PuffRate, b * 0.22f + 0.48f);
        if (age < 0 || age >= life) return false;
        var k = age / life;
        var grown = 1 - MathF.Pow(1 - k, 1.7f);
        var (o, q) = (Hash(0.73f * i + 1.7f * seed), Hash(2.11f * i + 2.3f * seed));
        var side = (o - 0.5f) * 2;
        puff = new PuffPose(
            X: x + k * 7 * MathF.Sin(9 * age + 6.28f * q) + side * 24 * grown,
            Y: y + 8 + (q * 0.3f + 0.85f) * PuffRise * grown,
            R: (o * 0.4f + 0.8f) * (30 * grown + 13),
            Rot: side * 0.35f + MathF.PI / 2 + (b - 0.5f) * 1.2f * k,
            K: k);
        return true;
    }

    private static Color FireColor(float k)
    {
        var i = k < Cooling[1].At ? 0 : k < Cooling[2].At ? 1 : 2;
        var (from, to) = (Cooling[i], Cooling[i + 1]);
        return Color.Lerp(from.Color, to.Color, Clamp01((k - from.At) / (to.At - from.At)));
    }

    private static void Puff(Layer layer, float x, float y, float r, Color col, float rot, Material? material, float stretch)
    {
        if (layer.Sprite(PuffSprite, x, y, 2 * r, col, rot, 0.5f, 0.5f, material: material) is { } puff)
            puff.Scale *= new Vector2(stretch, 1 / MathF.Sqrt(stretch));
    }

    /// <param name="K">How much of its life is over.</param>
    private readonly record struct PuffPose(float X, float Y, float R, float Rot, float K);
}
