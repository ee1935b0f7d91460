using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Sanctuary;

// Rings of light that grow over the floor; the hero lets them pass in their gaps.
public sealed partial class SanctuaryBrain
{
    private const float RingT = 0.92f, CastLen = 1.41667f, RingBand = 75, RingDamage = 0.7f, RingEnd = 1330, RingWarnEnd = 1233;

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
            gaps[i] = MathF.Tau * Frac((first + Rand(-0.35f, 0.35f)) / MathF.Tau + (float)i / gaps.Length);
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
            waves.Add(new RingWave { X = B.X, Y = B.Y, R = RingStart, Gaps = gaps });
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
            w.R += L.RingSpeed * dt;
            var far = Flat(w.X, w.Y, Hx, Hy);
            const float Half = RingBand / 2 + HeroFoot;
            // All that it crossed since the last frame counts.
            if (!w.Hit && far > before - Half && far < w.R + Half && !InGap(w.Gaps, Angle(w.X, w.Y, Hx, Hy)))
                w.Hit = B.Hurt(RingDamage * B.Atk, w.X, w.Y);
        }
        waves.RemoveAll(static w => w.R > RingEnd);
    }

    private bool InGap(float[] of, float a)
    {
        foreach (var gap in of)
            if (MathF.Abs(Wrap(a - gap)) < GapHalf) return true;
        return false;
    }

    private void PaintRingCast(BossPaint.Layer layer)
    {
        if (B.State != "ringCast" || waved) return;
        var r0 = RingStart;
        ClipOn(layer);
        Arcs(layer, B.X, B.Y, r0, RingWarnEnd, Danger, gaps);
        Arcs(layer, B.X, B.Y, r0, Lerp(r0, RingWarnEnd, MathF.Min(wt / RingT, 1)), DangerFill, gaps);
        foreach (var gap in gaps)
        {
            for (var side = -1; side <= 1; side += 2)
            {
                var (from, to) = (Off(B.X, B.Y, gap + side * GapHalf, r0), Off(B.X, B.Y, gap + side * GapHalf, RingWarnEnd));
                layer.DashLine(from.X, from.Y, to.X, to.Y, 4.9f, DangerEdge, 16, 11);
            }
        }
        ClipOff(layer);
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
                Arcs(layer, w.X, w.Y, MathF.Max(r - Half, 0), r + Half, Rainbow[j].Fade(0.85f), w.Gaps);
            }
        }
        ClipOff(layer);
    }

    /// <summary>What lies between the gaps.</summary>
    private void Arcs(BossPaint.Layer layer, float x, float y, float r0, float r1, Color col, float[] between)
    {
        for (var i = 0; i < between.Length; i++)
        {
            var next = i + 1 < between.Length ? between[i + 1] : between[0] + MathF.Tau;
            layer.ZoneRing(x, y, r0, r1, col, between[i] + GapHalf, next - GapHalf);
        }
    }

    private struct RingWave
    {
        public float X, Y, R;

        /// <summary>The middles, from 0 upwards.</summary>
        public float[] Gaps;

        public bool Hit;
    }
}
