using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Art.Painting.BossPaint;

namespace Lampwarren.Game.Hazards;

// The column of fire: puffs that leave the hole one after another, grow, rise and cool. "Since" is the time since the burst.
public static partial class VentArt
{
    private const float PuffRate = 45, PuffLifeMax = 0.7f, PuffRise = 190;

    private static void DrawBreath(Layer layer, float x, float y, float since, float seed)
    {
        var first = Math.Max(0, (int)MathF.Floor((since - PuffLifeMax) * PuffRate));
        var last = Math.Min((int)PuffRate, (int)(PuffRate * since));
        for (var i = first; i <= last; i++)
            if (PuffAt(i, since, seed, x, y, out var puff)) FirePuff.Draw(layer, FirePuff.SoftDisc, puff.X, puff.Y, puff.R, puff.K, puff.Rot);
        for (var i = first; i <= last; i++)
            if (PuffAt(i, since, seed, x, y, out var puff)) FirePuff.DrawGlow(layer, puff.X, puff.Y, puff.R, puff.K, puff.Rot);
        if (since >= FireTime) return;
        FirePuff.DrawSource(layer, x, y + 6,
            34 * Clamp01(since / 0.12f) * Clamp01((1 - since) / 0.1f) * (MathF.Sin(37 * since) * 0.15f + 0.85f));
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

    /// <param name="K">How much of its life is over.</param>
    private readonly record struct PuffPose(float X, float Y, float R, float Rot, float K);
}
