using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Bosses;

// Paints the fight. Everything is painted again in each frame.
public sealed partial class BossCore
{
    private const float RingVisibleBeyondHeroReachPx = 227;

    private static readonly Color GrowingRingColor = BossPaint.C("#e8d6b8"), InHeroReachColor = BossPaint.C("#ffe07aee"),
        OutOfHeroReachColor = BossPaint.C("#ffffffcc"), SleepOutlineColor = BossPaint.C("#2a1e14"), SleepLetterColor = BossPaint.C("#e8f0ff"),
        SlowOutlineColor = BossPaint.C("#3a2030"), SlowArrowColor = BossPaint.C("#7cc354");

    private void PaintBossAndAttacks()
    {
        Paint.BeginFrame();
        if (!IsIgnoringHero)
        {
            // Let the brain paint what lies on the ground, and then the warnings of attacks above it.
            Brain.Under(Paint.Floor);
            Brain.Floor(Paint.Floor);
        }
        // The rings on the ground grow, and fade until their lifetime of half a second is over.
        foreach (var (at, age) in growingRings)
        {
            var radii = Def.Foot * (1 + 1.4f * age);
            Paint.Floor.StrokeOval(at.X, at.Y, radii.X, radii.Y, 10, GrowingRingColor.Fade((1 - 2 * age) * 0.6f));
        }
        PaintHeroReachRing(Paint.Floor);
        PlaceBody();
        // Let the brain paint on the body, and things that stand between the figures, such as rocks and bees.
        Brain.OverBoss(Paint.Over);
        Brain.Actors(Paint);
        foreach (var particle in particles) PaintParticle(particle);
        if (Asleep) PaintSleepLetters(Paint.Over);
        if (!IsIgnoringHero)
        {
            if (HeroSlowed) PaintSlowdownArrows(Paint.Over);
            // Last of all, the brain paints what must cover everything else.
            Brain.Over(Paint.Over);
        }
        Paint.EndFrame();
    }

    /// <summary>Paints a ring around the boss's feet. It turns gold when the hero's attacks reach the boss.</summary>
    private void PaintHeroReachRing(BossPaint.Layer layer)
    {
        if (!CanHit || hero == null || field?.HeroHealth is { IsDown: true }) return;
        const float UsualReachPx = 100;
        // Distance by which the hero's attacks fall short of the boss. Def.Foot is half of the width and height of the ground that the boss covers.
        var missingReach = GetDistanceToHero() - (hero.Object.Get<HeroOverhead>()?.ReachPx ?? UsualReachPx) - Def.Foot.X;
        if (missingReach >= RingVisibleBeyondHeroReachPx) return;
        var opacityOutOfReach = Math.Clamp(1 - missingReach / RingVisibleBeyondHeroReachPx, 0.2f, 0.75f);
        var color = missingReach < 0 ? InHeroReachColor : OutOfHeroReachColor.Fade(opacityOutOfReach);
        const float DashLength = 16, DashGap = 13;
        layer.StrokeOval(X, Y, Def.Foot.X, Def.Foot.Y, width: 5, color, DashLength, DashGap, Time.GetWrappedDistance(speed: 32, DashLength + DashGap));
    }

    private void PaintParticle(in Particle particle)
    {
        // Smoke, dust and sparks grow and fade.
        switch (particle.Kind)
        {
            case ParticleKind.Smoke:
                const int SmokeFrames = 12;
                var frame = Math.Min((int)(SmokeFrames * particle.Progress), SmokeFrames - 1);
                // Without a sprite for this frame, the smoke is invisible.
                if (Art == null || frame >= Art.Smoke.Count) break;
                var width = particle.Size * (0.8f + 0.5f * particle.Progress);
                Paint.Actor(particle.X, particle.Y).Sprite(Art.Smoke[frame], particle.X, particle.Y + 0.3f * width, width,
                    Def.Smoke.Fade((1 - 0.5f * particle.Progress) * 0.85f), anchorY: 0.5f);
                break;
            case ParticleKind.Chip:
                PaintRockChip(Paint.Actor(particle.X, particle.Y), particle);
                break;
            case ParticleKind.Dust:
                Paint.Actor(particle.X, particle.Y + 4).Sprite(Art?.Dust, particle.X, particle.Y, particle.Size * (1 + 0.5f * particle.Progress),
                    Color.White.WithAlpha(1 - particle.Progress));
                break;
            case ParticleKind.Spark:
                Paint.Over.Sprite(Art?.Hit, particle.X, particle.Y, particle.Size * (0.6f + 0.8f * particle.Progress),
                    Color.White.WithAlpha(1 - particle.Progress), anchorY: 0.5f);
                break;
        }
    }

    private void PaintRockChip(BossPaint.Layer layer, in Particle particle)
    {
        // The chip is opaque at first, and fades in the last quarter of a second.
        var alpha = MathF.Min(4 * (particle.Life - particle.SecondsAlive), 1);
        var (sin, cos) = MathF.SinCos(particle.RotationDegrees);
        var (x, y, size) = (particle.X, particle.Y + particle.Z, particle.Size);
        var (color, edgeColor) = (Def.Chip0.Fade(alpha), Def.Chip1.Fade(alpha));
        ReadOnlySpan<Vector2> edge = [Turn(-1, -0.4f), Turn(-0.2f, -1), Turn(1, -0.2f), Turn(0.4f, 0.8f), Turn(-0.7f, 0.6f)];
        layer.Poly(edge, color);
        layer.Polyline(edge, width: 3.2f, edgeColor, closed: true);

        // Rotates a corner around the middle of the chip. The corners are defined for a chip of size 1.
        Vector2 Turn(float u, float v) => new(x + size * (u * cos - v * sin), y + size * (u * sin + v * cos));
    }

    private void PaintSleepLetters(BossPaint.Layer layer)
    {
        for (var i = 0; i < 3; i++)
        {
            // Each letter begins beside the top of the head. It rises to the right, grows, and sways from side to side.
            var progress = Time.GetCycleProgress(cyclesPerSecond: 0.45f, offset: i / 3f);
            var sway = 10 * MathF.Sin(6 * progress + i);
            var headTop = BodyBottom + 0.95f * Def.Height;
            var (x, y) = (X + 49 + 65 * progress + sway, headTop + 114 * progress);
            var size = 29 + 26 * progress;
            var alpha = MathF.Sin(MathF.PI * progress);
            var (half, height) = (0.31f * size, 0.7f * size);
            ReadOnlySpan<Vector2> letterZ = [new(x - half, y + height), new(x + half, y + height), new(x - half, y), new(x + half, y)];
            layer.Polyline(letterZ, 0.26f * size, SleepOutlineColor.Fade(alpha));
            layer.Polyline(letterZ, 0.13f * size, SleepLetterColor.Fade(alpha));
        }
    }

    /// <summary>Paints two arrows that point down, above the head of a slowed hero.</summary>
    private void PaintSlowdownArrows(BossPaint.Layer layer)
    {
        const float HeightAboveHeroFeet = 167;
        for (var i = 0; i < 2; i++)
        {
            var y = HeroY + HeightAboveHeroFeet + 15 * i - 3 * Time.GetWave(radiansPerSecond: 6);
            ReadOnlySpan<Vector2> arrow = [new(HeroX - 13, y), new(HeroX, y - 10), new(HeroX + 13, y)];
            layer.Polyline(arrow, 8, SlowOutlineColor);
            layer.Polyline(arrow, 4.2f, SlowArrowColor);
        }
    }
}
