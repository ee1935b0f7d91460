using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Sanctuary;

// Rings of light that grow over the whole floor. The hero is safe in their gaps.
public sealed partial class SanctuaryBrain
{
    private const float SecondsFromCastToRing = 0.92f;
    private const float RingCastSeconds = 1.41667f;
    private const float RingWidthPx = 75;
    private const float RingDamageFactor = 0.7f;
    private const float MaxRingRadiusPx = 1330;

    private readonly List<RingWave> ringWaves = [];
    private float[] nextRingGapAngles = [];
    private int ringsLeft;
    private float secondsInCast;
    private bool isRingSent;

    private float MinRingRadius => 0.6f * BossFootprintRadii.X;
    private float HalfGapRadians => Tuning.GapDegrees * MathF.PI / 360;

    private void BeginRingSeries()
    {
        ringsLeft = Tuning.RingCount;
        BeginRingCast();
    }

    private void BeginRingCast()
    {
        var first = Rand(0, MathF.Tau);
        nextRingGapAngles = new float[Tuning.GapCount];
        // The gaps are evenly distributed around the ring, apart from a small random angle. A Halo needs sorted angles below a full turn.
        for (var i = 0; i < nextRingGapAngles.Length; i++)
            nextRingGapAngles[i] = MathF.Tau * GetFraction((first + Rand(-0.35f, 0.35f)) / MathF.Tau + (float)i / nextRingGapAngles.Length);
        Array.Sort(nextRingGapAngles);
        (Boss.State, secondsInCast, isRingSent) = ("ringCast", 0, false);
        PlayCastAnimation();
        GameSfx.Play("beamCharge", volume: 0.8f);
    }

    private void UpdateRingCast(float dt)
    {
        secondsInCast += dt;
        if (secondsInCast >= SecondsFromCastToRing && !isRingSent)
        {
            isRingSent = true;
            Boss.Shake(strength: 0.2f);
            GameSfx.Play("ringPulse");
            ringWaves.Add(new RingWave { Position = BossPosition, Radius = MinRingRadius, GapAngles = nextRingGapAngles });
            BurstSparks(HornTip.X, HornTip.Y, count: 8);
        }
        if (secondsInCast < RingCastSeconds) return;
        ringsLeft--;
        if (ringsLeft > 0) BeginRingCast();
        else EndCast();
    }

    private void UpdateRingWaves(float dt)
    {
        foreach (ref var ring in CollectionsMarshal.AsSpan(ringWaves))
        {
            var lastRadius = ring.Radius;
            ring.Radius = MathF.Min(ring.Radius + Tuning.RingSpeed * dt, MaxRingRadiusPx);
            // Hit everything that the ring has crossed since the last frame: otherwise a fast ring could skip the hero.
            if (!ring.HasHitHero) ring.HasHitHero = HitHeroIn(GetAreaSweptByRing(ring.Position, lastRadius, ring.Radius, ring.GapAngles), RingDamageFactor);
        }
        ringWaves.RemoveAll(static ring => ring.Radius >= MaxRingRadiusPx);
    }

    /// <summary>Returns the area that a ring hits while it grows from one radius to another.</summary>
    private Halo GetAreaSweptByRing(Vector2 at, float from, float to, float[] gaps) =>
        new Halo(at, from - RingWidthPx / 2, to + RingWidthPx / 2, gaps, HalfGapRadians).GrowByHeroRadius();

    private void PaintRingWarning(BossPaint.Layer layer)
    {
        if (Boss.State == "ringCast" && !isRingSent)
            PaintWarning(layer, GetAreaSweptByRing(BossPosition, MinRingRadius, MaxRingRadiusPx, nextRingGapAngles), secondsInCast / SecondsFromCastToRing);
    }

    private void PaintRingWaves(BossPaint.Layer layer)
    {
        // The coloured bands overlap a little. Otherwise gaps would be visible between them.
        const float Step = 9, Half = (Step + 1.6f) / 2;
        if (ringWaves.Count == 0) return;
        ClipToFloor(layer);
        foreach (var ring in ringWaves)
        {
            for (var j = 0; j < RainbowColors.Length; j++)
            {
                // The third of the five colours is exactly at the ring's radius.
                var radius = MathF.Max(ring.Radius + (j - 2) * Step, 1);
                new Halo(ring.Position, MathF.Max(radius - Half, 0), radius + Half, ring.GapAngles, HalfGapRadians).Fill(layer, RainbowColors[j].Fade(0.85f));
            }
        }
        EndClip(layer);
    }

    private struct RingWave
    {
        public Vector2 Position;
        public float Radius;

        /// <summary>Directions of the gaps in radians, in ascending order.</summary>
        public float[] GapAngles;

        public bool HasHitHero;
    }
}
