using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Sanctuary;

// Rings of light that grow over the floor; the hero lets them pass in their gaps.
public sealed partial class SanctuaryBrain
{
    private const float RingT = 0.92f, CastLen = 1.41667f, RingBand = 75, RingDamage = 0.7f, RingEnd = 1330;

    private readonly List<RingWave> waves = [];
    private float[] gaps = [];
    private int ringsLeft;

    /// <summary>Since the cast began.</summary>
    private float wt;
    private bool waved;

    private float RingStart => 0.6f * B.Def.Foot.X;

    /// <summary>Half the width of a gap, in radians.</summary>
    private float GapHalf => L.RingGapDeg * MathF.PI / 360;

    private void ToRings()
    {
        ringsLeft = L.Rings;
        ToRing();
    }

    private void ToRing()
    {
        var first = Rand(0, MathF.Tau);
        gaps = new float[L.RingGaps];
        for (var i = 0; i < gaps.Length; i++)
            gaps[i] = MathF.Tau * GetFraction((first + Rand(-0.35f, 0.35f)) / MathF.Tau + (float)i / gaps.Length);
        Array.Sort(gaps);
        (B.State, wt, waved) = ("ringCast", 0, false);
        Cast();
        GameSfx.Play("beamCharge", 0.8f);
    }

    private void StepRingCast(float dt)
    {
        wt += dt;
        if (wt >= RingT && !waved)
        {
            waved = true;
            B.Shake(0.2f);
            GameSfx.Play("ringPulse");
            waves.Add(new RingWave { At = BossPosition, R = RingStart, Gaps = gaps });
            Sparkle(Horn.X, Horn.Y, 8);
        }
        if (wt < CastLen) return;
        ringsLeft--;
        if (ringsLeft > 0) ToRing();
        else EndCast();
    }

    private void StepWaves(float dt)
    {
        foreach (ref var w in CollectionsMarshal.AsSpan(waves))
        {
            var before = w.R;
            w.R = MathF.Min(w.R + L.RingSpeed * dt, RingEnd);
            // All that it crossed since the last frame counts.
            if (!w.Hit) w.Hit = HitHeroIn(Swept(w.At, before, w.R, w.Gaps), RingDamage);
        }
        waves.RemoveAll(static w => w.R >= RingEnd);
    }

    /// <summary>The ground that a ring strikes while it grows from one radius to another.</summary>
    private Halo Swept(Vector2 at, float from, float to, float[] between) =>
        new Halo(at, from - RingBand / 2, to + RingBand / 2, between, GapHalf).Touching();

    private void PaintRingCast(BossPaint.Layer layer)
    {
        if (B.State == "ringCast" && !waved) PaintWarning(layer, Swept(BossPosition, RingStart, RingEnd, gaps), wt / RingT);
    }

    private void PaintWaves(BossPaint.Layer layer)
    {
        // The bands overlap a little, or seams would show.
        const float Step = 9, Half = (Step + 1.6f) / 2;
        if (waves.Count == 0) return;
        ClipOn(layer);
        foreach (var w in waves)
        {
            for (var j = 0; j < Rainbow.Length; j++)
            {
                var r = MathF.Max(w.R + (j - 2) * Step, 1);
                new Halo(w.At, MathF.Max(r - Half, 0), r + Half, w.Gaps, GapHalf).Fill(layer, Rainbow[j].Fade(0.85f));
            }
        }
        ClipOff(layer);
    }

    private struct RingWave
    {
        public Vector2 At;
        public float R;

        /// <summary>The middles, from 0 upwards.</summary>
        public float[] Gaps;

        public bool Hit;
    }
}
