using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Sanctuary;

// Rings of light that grow over the whole floor. The hero is safe in their gaps.
public sealed partial class SanctuaryBrain
{
    private const float SecondsUntilRingStarts = 0.92f;
    private const float RingCastSeconds = 1.41667f;
    private const float RingWidthPx = 75;
    private const float RingDamageFactor = 0.7f;
    private const float MaxRingRadiusPx = 1330;

    private readonly List<RingWave> rings = [];
    private float[] nextGaps = [];
    private int ringsLeft;

    /// <summary>Seconds since the present cast began.</summary>
    private float secondsInCast;
    private bool isRingSent;

    private float MinRingRadius => 0.6f * B.Def.Foot.X;

    /// <summary>Half the width of a gap, in radians.</summary>
    private float HalfGapRadians => Tuning.GapDegrees * MathF.PI / 360;

    private void BeginRings()
    {
        ringsLeft = Tuning.RingCount;
        BeginRing();
    }

    private void BeginRing()
    {
        // Choose the directions of the gaps, in which the hero will be safe.
        var first = Rand(0, MathF.Tau);
        nextGaps = new float[Tuning.GapCount];
        // The gaps are evenly distributed around the ring, apart from a small random angle. Calculate in full turns: GetFraction then removes whole turns.
        for (var i = 0; i < nextGaps.Length; i++)
            nextGaps[i] = MathF.Tau * GetFraction((first + Rand(-0.35f, 0.35f)) / MathF.Tau + (float)i / nextGaps.Length);
        Array.Sort(nextGaps);
        (B.State, secondsInCast, isRingSent) = ("ringCast", 0, false);
        PlayCastAnimation();
        GameSfx.Play("beamCharge", 0.8f);
    }

    private void UpdateRingCast(float dt)
    {
        secondsInCast += dt;
        if (secondsInCast >= SecondsUntilRingStarts && !isRingSent)
        {
            isRingSent = true;
            B.Shake(0.2f);
            GameSfx.Play("ringPulse");
            rings.Add(new RingWave { At = BossPosition, Radius = MinRingRadius, Gaps = nextGaps });
            BurstSparks(HornTip.X, HornTip.Y, 8);
        }
        if (secondsInCast < RingCastSeconds) return;
        ringsLeft--;
        if (ringsLeft > 0) BeginRing();
        else EndCast();
    }

    private void UpdateRings(float dt)
    {
        foreach (ref var ring in CollectionsMarshal.AsSpan(rings))
        {
            var lastRadius = ring.Radius;
            ring.Radius = MathF.Min(ring.Radius + Tuning.RingSpeed * dt, MaxRingRadiusPx);
            // Hit everything that the ring has crossed since the last frame: otherwise a fast ring could skip the hero.
            if (!ring.HasHitHero) ring.HasHitHero = HitHeroIn(GetSweptArea(ring.At, lastRadius, ring.Radius, ring.Gaps), RingDamageFactor);
        }
        rings.RemoveAll(static ring => ring.Radius >= MaxRingRadiusPx);
    }

    /// <summary>Returns the area that a ring hits while it grows from one radius to another.</summary>
    private Halo GetSweptArea(Vector2 at, float from, float to, float[] gaps) =>
        new Halo(at, from - RingWidthPx / 2, to + RingWidthPx / 2, gaps, HalfGapRadians).GrowByHeroRadius();

    private void PaintRingWarning(BossPaint.Layer layer)
    {
        if (B.State == "ringCast" && !isRingSent)
            PaintWarning(layer, GetSweptArea(BossPosition, MinRingRadius, MaxRingRadiusPx, nextGaps), secondsInCast / SecondsUntilRingStarts);
    }

    private void PaintRings(BossPaint.Layer layer)
    {
        // The coloured bands overlap a little. Otherwise gaps would be visible between them.
        const float Step = 9, Half = (Step + 1.6f) / 2;
        if (rings.Count == 0) return;
        ClipOn(layer);
        foreach (var ring in rings)
        {
            for (var j = 0; j < RainbowColors.Length; j++)
            {
                // The third of the five colours is exactly at the ring's radius.
                var radius = MathF.Max(ring.Radius + (j - 2) * Step, 1);
                new Halo(ring.At, MathF.Max(radius - Half, 0), radius + Half, ring.Gaps, HalfGapRadians).Fill(layer, RainbowColors[j].Fade(0.85f));
            }
        }
        ClipOff(layer);
    }

    private struct RingWave
    {
        public Vector2 At;
        public float Radius;

        /// <summary>Directions of the gaps in radians, in ascending order.</summary>
        public float[] Gaps;

        public bool HasHitHero;
    }
}
