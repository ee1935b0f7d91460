using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Twins;

// Paints an eclipse: the red light outside of the bat's shadow, the growing sun, and its burst.
public sealed partial class TwinsBrain
{
    private const float BeamSeconds = 0.35f;
    private const float BurstWaveSeconds = 0.7f;

    private static readonly Color ShadowColor = BossPaint.Rgba(10, 4, 20, 1), ShadowRimColor = C("#d6b8ff"),
        SunCoreColor = BossPaint.Rgba(255, 250, 210, 0.95f), SunRimColor = BossPaint.Rgba(255, 170, 60, 0.85f),
        SunHaloColor = BossPaint.Rgba(255, 80, 30, 0), SunRayColor = BossPaint.Rgba(255, 250, 220, 0.85f),
        BlackoutColor = BossPaint.Rgba(8, 2, 6, 0.62f), BlackoutRimColor = C("#fff8e0"),
        OuterWaveColor = BossPaint.Rgba(255, 150, 60, 0.6f), InnerWaveColor = BossPaint.Rgba(255, 250, 230, 1),
        TransparentBeamColor = BossPaint.Rgba(255, 200, 90, 0), BeamMiddleColor = BossPaint.Rgba(255, 220, 130, 0.55f),
        BeamFootColor = BossPaint.Rgba(255, 255, 235, 1), BeamCoreColor = BossPaint.Rgba(255, 255, 240, 0.9f),
        BeamGroundColor = BossPaint.Rgba(255, 230, 160, 0.8f),
        BurstFlashColor = C("#fffbe8"), BurstGlowColor = C("#ff6a20"), BurstRimColor = BossPaint.Rgba(255, 242, 192, 1);

    private static float GetEclipseOpacity(EclipseAttack eclipse) => eclipse.HasBurst ? MathF.Max(1 - eclipse.SecondsSinceBurst / SunBurstLightSeconds, 0) : 1;

    private void PaintEclipseShadow(BossPaint.Layer layer)
    {
        if (attacks.Eclipse is not { } eclipse) return;
        const float Inner = 0.85f * SafeShadowRadiusPx, DashLength = 16, DashGap = 11;
        var (x, y) = (eclipse.ShadowPosition.X, eclipse.ShadowPosition.Y);
        layer.Alpha = Clamp(eclipse.ElapsedSeconds, 0, 1) * GetEclipseOpacity(eclipse);
        PaintGradientRing(layer, x, y, innerRadius: 0, Inner, ShadowColor.Fade(0.82f), ShadowColor.Fade(0.7f));
        PaintGradientRing(layer, x, y, Inner, SafeShadowRadiusPx, ShadowColor.Fade(0.7f), ShadowColor.Fade(0.25f));
        layer.StrokeZone(x, y, SafeShadowRadiusPx, 4.9f, ShadowRimColor, DashLength, DashGap, Time.GetWrappedDistance(speed: 60, DashLength + DashGap));
        layer.Alpha = 1;
    }

    private void PaintEclipseDiveWarning(BossPaint.Layer layer)
    {
        if (attacks.Eclipse is { HasBurst: false, ElapsedSeconds: >= SecondsFromEclipseToDive } eclipse)
            PaintImpactWarning(layer, eclipse.DiveArea, eclipse.ElapsedSeconds - SecondsFromEclipseToDive);
    }

    private void PaintEclipse(BossPaint.Layer layer)
    {
        if (attacks.Eclipse is not { } eclipse) return;
        var growth = Clamp((eclipse.ElapsedSeconds - SunRiseSeconds) / (SecondsUntilBurst - SunRiseSeconds), 0, 1);
        FillOutsideShadow(layer, eclipse.ShadowPosition, BossPaint.Rgba(255, 120 - 70 * growth, 40, (0.08f + 0.34f * growth) * GetEclipseOpacity(eclipse)));
        if (eclipse.HasBurst) PaintBurst(layer, eclipse);
        else PaintSun(layer, eclipse, growth, SecondsUntilBurst - eclipse.ElapsedSeconds);
    }

    private void PaintSun(BossPaint.Layer layer, EclipseAttack eclipse, float growth, float secondsLeft)
    {
        // The sun grows. In the last SunChargeSeconds before its burst, it pulls in rays of light. In the last ShrinkSeconds, it shrinks to a white
        // spark. In the last BlackoutSeconds, everything outside of the bat's shadow is dark.
        const float ShrinkSeconds = 0.5f;
        var shrink = Clamp((ShrinkSeconds - secondsLeft) / (ShrinkSeconds - BlackoutSeconds), 0, 1);
        var size = (50 + 170 * growth) * (1 - 0.78f * shrink);
        var (x, y) = (Dragon.X, Dragon.Y + Dragon.Z + 60);
        if (secondsLeft < BlackoutSeconds)
        {
            FillOutsideShadow(layer, eclipse.ShadowPosition, BlackoutColor);
            layer.StrokeZone(eclipse.ShadowPosition.X, eclipse.ShadowPosition.Y, SafeShadowRadiusPx, 7, BlackoutRimColor);
        }
        else if (secondsLeft < SunChargeSeconds)
            PaintSunRays(layer, x, y, size, charge: 1 - (secondsLeft - BlackoutSeconds) / (SunChargeSeconds - BlackoutSeconds));
        // The sun is a disc with a halo around it. Both have a gradient.
        layer.RadialOval(x, y, 0.83f * size + 1, 0.83f * size + 1, SunCoreColor, SunRimColor);
        layer.RingG(x, y, 0.83f * size, 1.6f * size, SunRimColor, SunHaloColor);
        if (shrink <= 0) return;
        // The white spark has a cross of light.
        layer.Oval(x, y, 0.75f * size, 0.75f * size, Color.White.Fade(shrink));
        var halfLength = 260 * shrink + 40 * Time.GetWave(radiansPerSecond: 40);
        layer.Line(x - halfLength, y, x + halfLength, y, 5, SunRayColor.Fade(shrink));
        layer.Line(x, y - 0.6f * halfLength, x, y + 0.6f * halfLength, 5, SunRayColor.Fade(shrink));
    }

    /// <summary>Paints rays of light that fall into the sun. The more the sun is charged, the longer, broader and brighter they are.</summary>
    private void PaintSunRays(BossPaint.Layer layer, float x, float y, float size, float charge)
    {
        const int Rays = 20;
        for (var i = 0; i < Rays; i++)
        {
            var progress = Time.GetCycleProgress(cyclesPerSecond: 1.6f, offset: 0.618f * i);
            // Each ray of light points to the sun and moves towards it. Its angle differs by about a sixth of a turn from that of the ray before, so that the
            // rays light up on all sides.
            var (sin, cos) = MathF.SinCos(0.7f * i + MathF.Tau * i / Rays);
            // Distances of its ends from the middle of the sun.
            var nearEnd = 0.6f * size + 1000 * (1 - progress);
            var farEnd = nearEnd + 120 * charge + 120;
            layer.Line(x + farEnd * cos, y + farEnd * sin, x + nearEnd * cos, y + nearEnd * sin, 4 + 6 * charge,
                BossPaint.Rgba(255, 200 + 40 * progress, 120, (0.15f + 0.55f * charge) * progress));
        }
    }

    private void PaintBurst(BossPaint.Layer layer, EclipseAttack eclipse)
    {
        if (eclipse.SecondsSinceBurst < BurstWaveSeconds)
        {
            // The wave grows quickly at first and then more slowly. Meanwhile it fades.
            const float MaxRadius = 1500;
            var strength = 1 - eclipse.SecondsSinceBurst / BurstWaveSeconds;
            var radius = MaxRadius * (1 - strength * strength);
            PaintBurstWave(layer, radius, width: 10 + 70 * strength, OuterWaveColor.Fade(strength));
            PaintBurstWave(layer, radius, width: 4 + 18 * strength, InnerWaveColor.Fade(strength));
        }
        foreach (var beam in eclipse.Beams)
        {
            var age = eclipse.SecondsSinceBurst - beam.SecondsFromBurstToBeam;
            if (age is >= 0 and <= BeamSeconds) PaintBeam(layer, beam, age / BeamSeconds);
        }
        // The whole view flashes white. The rectangle is larger than any view.
        const float FlashSeconds = 0.18f;
        FillRect(layer, -3000, -3000, 9000, 9000, BurstFlashColor.Fade(0.85f * MathF.Max(1 - eclipse.SecondsSinceBurst / FlashSeconds, 0)));
        FillOutsideShadow(layer, eclipse.ShadowPosition, BurstGlowColor.Fade(0.45f * GetEclipseOpacity(eclipse)));
        layer.StrokeZone(eclipse.ShadowPosition.X, eclipse.ShadowPosition.Y, SafeShadowRadiusPx, 8, BurstRimColor.Fade(GetEclipseOpacity(eclipse)));
    }

    private static void PaintBeam(BossPaint.Layer layer, in Beam beam, float progress)
    {
        // The beam lights up quickly, and then fades and gets narrower.
        var brightness = progress < 0.15f ? progress / 0.15f : 1 - (progress - 0.15f) / 0.85f;
        var width = (1 - 0.45f * progress) * beam.WidthPx;
        float left = beam.Position.X - width / 2, right = beam.Position.X + width / 2, foot = beam.Position.Y;
        // The beam has a bright lower part, and above it an upper part that fades out towards the sky.
        const float Height = 1300, MiddleHeight = 390;
        float middle = foot + MiddleHeight, top = foot + Height;
        var (footColor, middleColor, topColor) = (BeamFootColor.Fade(brightness), BeamMiddleColor.Fade(brightness), TransparentBeamColor);
        FillGradientQuad(layer, new(left, top), new(right, top), new(right, middle), new(left, middle), topColor, topColor, middleColor, middleColor);
        FillGradientQuad(layer, new(left, middle), new(right, middle), new(right, foot), new(left, foot), middleColor, middleColor, footColor, footColor);
        // A narrow core shines in the middle of the beam, and a round glow on the ground.
        FillRect(layer, beam.Position.X - 0.18f * width, foot, 0.36f * width, Height, BeamCoreColor.Fade(brightness));
        layer.RadialOval(beam.Position.X, foot, 1.5f * width, GroundYScale * 1.5f * width, BeamGroundColor.Fade(brightness), TransparentBeamColor);
    }

    private void PaintBurstWave(BossPaint.Layer layer, float radius, float width, Color color)
    {
        // The wave doesn't reach the bat's shadow, in which the hero is safe. So paint only the arcs of the circle outside of the shadow: collect their
        // points, and paint an arc whenever the circle enters the shadow.
        const int Steps = 160;
        Span<Vector2> arc = stackalloc Vector2[Steps + 1];
        var count = 0;
        for (var i = 0; i <= Steps; i++)
        {
            var point = GetPointAt(Dragon.X, Dragon.Y, MathF.Tau * i / Steps, radius);
            if (GroundGeometry.GetDistance(point, attacks.Eclipse!.ShadowPosition) > SafeShadowRadiusPx)
            {
                arc[count++] = point;
                continue;
            }
            layer.Polyline(arc[..count], width, color);
            count = 0;
        }
        layer.Polyline(arc[..count], width, color);
    }

    private static void PaintGradientRing(BossPaint.Layer layer, float x, float y, float innerRadius, float outerRadius, Color innerColor, Color outerColor)
    {
        const int Steps = 72;
        for (var i = 0; i < Steps; i++)
        {
            var (start, end) = (MathF.Tau * i / Steps, MathF.Tau * (i + 1) / Steps);
            FillGradientQuad(layer, GetPointAt(x, y, start, innerRadius), GetPointAt(x, y, end, innerRadius),
                GetPointAt(x, y, end, outerRadius), GetPointAt(x, y, start, outerRadius), innerColor, innerColor, outerColor, outerColor);
        }
    }
}
