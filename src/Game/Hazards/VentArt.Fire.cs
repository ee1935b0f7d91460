using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Art.Painting.BossPaint;

namespace Lampwarren.Game.Hazards;

// Draws the column of fire. It consists of puffs that leave the hole one after another, grow, rise and cool down.
public static partial class VentArt
{
    private const float PuffsPerSecond = 45, MaxPuffSeconds = 0.7f;
    private const float PuffRisePx = 190, PuffStartRadiusPx = 13, PuffGrowthPx = 30;

    private static void DrawFireColumn(Layer layer, float x, float y, float secondsSinceBurst, float seed)
    {
        // Only these puffs can be visible now: earlier ones are gone, and later ones haven't appeared yet.
        var first = Math.Max(0, (int)MathF.Floor((secondsSinceBurst - MaxPuffSeconds) * PuffsPerSecond));
        var last = Math.Min((int)(FireTime * PuffsPerSecond), (int)(PuffsPerSecond * secondsSinceBurst));
        // Draw the glows of all puffs over all of their discs. Otherwise, the discs would hide some of the light.
        for (var i = first; i <= last; i++)
            if (TryGetPuff(i, secondsSinceBurst, seed, x, y, out var puff))
                FirePuff.Draw(layer, FirePuff.SoftDisc, puff.X, puff.Y, puff.Radius, puff.Progress, puff.Rotation);
        for (var i = first; i <= last; i++)
            if (TryGetPuff(i, secondsSinceBurst, seed, x, y, out var puff)) FirePuff.DrawGlow(layer, puff.X, puff.Y, puff.Radius, puff.Progress, puff.Rotation);
        if (secondsSinceBurst >= FireTime) return;
        // The hole itself glows. Its light grows, flickers and fades.
        var (growth, fade) = (Clamp01(secondsSinceBurst / 0.12f), Clamp01((FireTime - secondsSinceBurst) / 0.1f));
        var flicker = MathF.Sin(37 * secondsSinceBurst) * 0.15f + 0.85f;
        FirePuff.DrawFlameAtStreamStart(layer, x, y + 6, 34 * growth * fade * flicker);
    }

    /// <summary>Calculates where a puff is at this moment. Returns false if it hasn't appeared yet or is gone.</summary>
    private static bool TryGetPuff(int number, float secondsSinceBurst, float seed, float x, float y, out PuffPose puff)
    {
        puff = default;
        // Three random numbers make each puff different. They depend only on the puff's number and the seed, so they are the same in all frames.
        var randomLifetime = GetRepeatableRandom(1.31f * number + seed);
        var (age, lifetime) = (secondsSinceBurst - number / PuffsPerSecond, randomLifetime * 0.22f + 0.48f);
        if (age < 0 || age >= lifetime) return false;
        var progress = age / lifetime;
        // From 0 to 1, quickly at first: how far the puff has risen, spread and grown.
        var growth = 1 - MathF.Pow(1 - progress, 1.7f);
        var (randomSide, randomRise) = (GetRepeatableRandom(0.73f * number + 1.7f * seed), GetRepeatableRandom(2.11f * number + 2.3f * seed));
        // −1 to 1: whether the puff flies to the left or to the right, and how far.
        var sideways = (randomSide - 0.5f) * 2;
        var sway = progress * 7 * MathF.Sin(9 * age + 6.28f * randomRise);
        puff = new PuffPose(
            X: x + sway + sideways * 24 * growth,
            Y: y + 8 + (randomRise * 0.3f + 0.85f) * PuffRisePx * growth,
            Radius: (randomSide * 0.4f + 0.8f) * (PuffGrowthPx * growth + PuffStartRadiusPx),
            Rotation: sideways * 0.35f + MathF.PI / 2 + (randomLifetime - 0.5f) * 1.2f * progress,
            Progress: progress);
        return true;
    }

    /// <summary>A puff at one moment. Progress is the share of its life that is over.</summary>
    private readonly record struct PuffPose(float X, float Y, float Radius, float Rotation, float Progress);
}
