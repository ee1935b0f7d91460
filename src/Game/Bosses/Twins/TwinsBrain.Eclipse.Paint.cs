using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Twins;

// A burning world with one dark round place in it, the sun that grows, and its burst.
public sealed partial class TwinsBrain
{
    private const float EclBeamLife = 0.35f, EclWave = 0.7f;

    private static readonly Color Umbra = BossPaint.Rgba(10, 4, 20, 1), ShadowRim = C("#d6b8ff"),
        SunCore = BossPaint.Rgba(255, 250, 210, 0.95f), SunRim = BossPaint.Rgba(255, 170, 60, 0.85f),
        SunHalo = BossPaint.Rgba(255, 80, 30, 0), SunStar = BossPaint.Rgba(255, 250, 220, 0.85f),
        Hush = BossPaint.Rgba(8, 2, 6, 0.62f), HushRim = C("#fff8e0"),
        WaveOuter = BossPaint.Rgba(255, 150, 60, 0.6f), WaveInner = BossPaint.Rgba(255, 250, 230, 1),
        BeamTop = BossPaint.Rgba(255, 200, 90, 0), BeamBody = BossPaint.Rgba(255, 220, 130, 0.55f),
        BeamFoot = BossPaint.Rgba(255, 255, 235, 1), BeamCore = BossPaint.Rgba(255, 255, 240, 0.9f),
        BeamPool = BossPaint.Rgba(255, 230, 160, 0.8f),
        BurstFlash = C("#fffbe8"), BurstGlow = C("#ff6a20"), BurstRim = BossPaint.Rgba(255, 242, 192, 1);

    /// <summary>How much of the eclipse is still to be seen after the burst.</summary>
    private static float Left(EclipseS e) => e.Burst ? MathF.Max(1 - e.Boom / EclFlash, 0) : 1;

    private void PaintShadow(BossPaint.Layer layer)
    {
        if (now.Eclipse is not { } e) return;
        const float Inner = 0.85f * EclSafeR;
        var (x, y) = (e.At.X, e.At.Y);
        layer.Alpha = Clamp(e.T, 0, 1) * Left(e);
        GroundRing(layer, x, y, 0, Inner, Umbra.Fade(0.82f), Umbra.Fade(0.7f));
        GroundRing(layer, x, y, Inner, EclSafeR, Umbra.Fade(0.7f), Umbra.Fade(0.25f));
        layer.StrokeZone(x, y, EclSafeR, 4.9f, ShadowRim, 16, 11, Time.GetWrappedDistance(60, 16 + 11));
        layer.Alpha = 1;
    }

    private void PaintLastDive(BossPaint.Layer layer)
    {
        if (now.Eclipse is { Burst: false, T: >= EclTime - 1 } e) PaintFallWarning(layer, e.Dive, e.T - (EclTime - 1));
    }

    private void PaintEclipse(BossPaint.Layer layer)
    {
        if (now.Eclipse is not { } e) return;
        var f = Clamp((e.T - EclRise) / (EclTime - EclRise), 0, 1);
        Outside(layer, e.At, BossPaint.Rgba(255, 120 - 70 * f, 40, (0.08f + 0.34f * f) * Left(e)));
        if (e.Burst) PaintBurst(layer, e);
        else PaintSun(layer, e, f, EclTime - e.T);
    }

    /// <param name="layer">Above the field.</param>
    /// <param name="e">The eclipse.</param>
    /// <param name="f">How far the sun has grown.</param>
    /// <param name="last">Seconds until it bursts.</param>
    private void PaintSun(BossPaint.Layer layer, EclipseS e, float f, float last)
    {
        var shrink = Clamp((0.5f - last) / 0.35f, 0, 1);
        var size = (50 + 170 * f) * (1 - 0.78f * shrink);
        var (x, y) = (Dragon.X, Dragon.Y + Dragon.Z + 60);
        if (last < EclHold)
        {
            Outside(layer, e.At, Hush);
            layer.StrokeZone(e.At.X, e.At.Y, EclSafeR, 7, HushRim);
        }
        else if (last < EclCharge) PaintRays(layer, x, y, size, 1 - (last - EclHold) / (EclCharge - EclHold));
        layer.RadialOval(x, y, 0.83f * size + 1, 0.83f * size + 1, SunCore, SunRim);
        layer.RingG(x, y, 0.83f * size, 1.6f * size, SunRim, SunHalo);
        if (shrink <= 0) return;
        layer.Oval(x, y, 0.75f * size, 0.75f * size, Color.White.Fade(shrink));
        var far = 260 * shrink + 40 * Time.GetWave(40);
        layer.Line(x - far, y, x + far, y, 5, SunStar.Fade(shrink));
        layer.Line(x, y - 0.6f * far, x, y + 0.6f * far, 5, SunStar.Fade(shrink));
    }

    /// <summary>Streaks that fall into the sun.</summary>
    private void PaintRays(BossPaint.Layer layer, float x, float y, float size, float s)
    {
        const int Rays = 20;
        for (var i = 0; i < Rays; i++)
        {
            var u = Time.GetCycleProgress(1.6f, 0.618f * i);
            var (sin, cos) = MathF.SinCos(0.7f * i + MathF.Tau * i / Rays);
            var near = 0.6f * size + 1000 * (1 - u);
            var far = near + 120 * s + 120;
            layer.Line(x + far * cos, y + far * sin, x + near * cos, y + near * sin, 4 + 6 * s,
                BossPaint.Rgba(255, 200 + 40 * u, 120, (0.15f + 0.55f * s) * u));
        }
    }

    private void PaintBurst(BossPaint.Layer layer, EclipseS e)
    {
        if (e.Boom < EclWave)
        {
            var m = 1 - e.Boom / EclWave;
            var r = 1500 * (1 - m * m);
            WaveOutside(layer, r, 10 + 70 * m, WaveOuter.Fade(m));
            WaveOutside(layer, r, 4 + 18 * m, WaveInner.Fade(m));
        }
        foreach (var beam in e.Beams)
            if (e.Boom - beam.D is >= 0 and <= EclBeamLife and var age) PaintLight(layer, beam, age / EclBeamLife);
        FillRect(layer, -3000, -3000, 9000, 9000, BurstFlash.Fade(0.85f * MathF.Max(1 - e.Boom / 0.18f, 0)));
        Outside(layer, e.At, BurstGlow.Fade(0.45f * Left(e)));
        layer.StrokeZone(e.At.X, e.At.Y, EclSafeR, 8, BurstRim.Fade(Left(e)));
    }

    private static void PaintLight(BossPaint.Layer layer, in Beam beam, float k)
    {
        const float High = 1300, Low = 390;
        var v = k < 0.15f ? k / 0.15f : 1 - (k - 0.15f) / 0.85f;
        var w = (1 - 0.45f * k) * beam.W;
        float x0 = beam.At.X - w / 2, x1 = beam.At.X + w / 2, y = beam.At.Y;
        var (body, foot) = (BeamBody.Fade(v), BeamFoot.Fade(v));
        layer.QuadG(new(x0, y + High), new(x1, y + High), new(x1, y + Low), new(x0, y + Low), BeamTop, BeamTop, body, body);
        layer.QuadG(new(x0, y + Low), new(x1, y + Low), new(x1, y), new(x0, y), body, body, foot, foot);
        FillRect(layer, beam.At.X - 0.18f * w, y, 0.36f * w, High, BeamCore.Fade(v));
        layer.RadialOval(beam.At.X, y, 1.5f * w, GroundYScale * 1.5f * w, BeamPool.Fade(v), BeamTop);
    }

    /// <summary>The wave runs out from the dragon, but never into the shadow.</summary>
    private void WaveOutside(BossPaint.Layer layer, float r, float width, Color col)
    {
        const int Steps = 160;
        Span<Vector2> run = stackalloc Vector2[Steps + 1];
        var n = 0;
        for (var i = 0; i <= Steps; i++)
        {
            var p = GetPointAt(Dragon.X, Dragon.Y, MathF.Tau * i / Steps, r);
            if (Flat(p, now.Eclipse!.At) > EclSafeR)
            {
                run[n++] = p;
                continue;
            }
            layer.Polyline(run[..n], width, col);
            n = 0;
        }
        layer.Polyline(run[..n], width, col);
    }

    /// <summary>A ring on the ground that blends from its inner to its outer edge.</summary>
    private static void GroundRing(BossPaint.Layer layer, float x, float y, float r0, float r1, Color c0, Color c1)
    {
        const int Steps = 72;
        for (var i = 0; i < Steps; i++)
        {
            var (a, b) = (MathF.Tau * i / Steps, MathF.Tau * (i + 1) / Steps);
            layer.QuadG(GetPointAt(x, y, a, r0), GetPointAt(x, y, b, r0), GetPointAt(x, y, b, r1), GetPointAt(x, y, a, r1), c0, c0, c1, c1);
        }
    }
}
