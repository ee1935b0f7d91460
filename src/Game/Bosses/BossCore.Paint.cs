using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Bosses;

// Paints the fight, from the beginning in each frame.
public sealed partial class BossCore
{
    /// <summary>The ring around the boss's feet appears when the hero's attacks fall short of the boss by less than this.</summary>
    private const float MaxMissingReachForRingPx = 227;

    private static readonly Color RingColor = BossPaint.C("#e8d6b8"), InReachColor = BossPaint.C("#ffe07aee"),
        OutOfReachColor = BossPaint.C("#ffffffcc"), SleepOutlineColor = BossPaint.C("#2a1e14"), SleepLetterColor = BossPaint.C("#e8f0ff"),
        SlowOutlineColor = BossPaint.C("#3a2030"), SlowArrowColor = BossPaint.C("#7cc354");

    private void PaintFrame()
    {
        Paint.BeginFrame();
        if (!HeroOff)
        {
            Brain.Under(Paint.Floor);
            Brain.Floor(Paint.Floor);
        }
        // The rings grow and fade.
        foreach (var (at, age) in rings)
        {
            var radii = Def.Foot * (1 + 1.4f * age);
            Paint.Floor.StrokeOval(at.X, at.Y, radii.X, radii.Y, 10, RingColor.Fade((1 - 2 * age) * 0.6f));
        }
        PaintReachRing(Paint.Floor);
        PlaceBody();
        Brain.OverBoss(Paint.Over);
        Brain.Actors(Paint);
        foreach (var particle in particles) PaintParticle(particle);
        if (Asleep) PaintSleepLetters(Paint.Over);
        if (!HeroOff)
        {
            if (HeroSlowed) PaintSlowdownArrows(Paint.Over);
            Brain.Over(Paint.Over);
        }
        Paint.EndFrame();
    }

    /// <summary>Paints a ring around the boss's feet. It turns gold when the hero's attacks reach the boss.</summary>
    private void PaintReachRing(BossPaint.Layer layer)
    {
        if (HeroOff || Over || WakeT > 0 || State is "dead" or "roar" || hero == null || field?.HeroHealth is { IsDown: true } ||
            Brain.Ghost()) return;
        // Distance by which the hero's attacks fall short of the boss.
        var gap = GetDistanceToHero() - (hero.Object.Get<HeroOverhead>()?.ReachPx ?? 100) - Def.Foot.X;
        if (gap >= MaxMissingReachForRingPx) return;
        var color = gap < 0 ? InReachColor : OutOfReachColor.Fade(Math.Clamp(1 - gap / MaxMissingReachForRingPx, 0.2f, 0.75f));
        layer.StrokeOval(X, Y, Def.Foot.X, Def.Foot.Y, 5, color, 16, 13, Time.GetWrappedDistance(32, 16 + 13));
    }

    private void PaintParticle(in Particle particle)
    {
        switch (particle.Kind)
        {
            case ParticleKind.Smoke:
                var frame = Math.Min((int)(12 * particle.Age), 11);
                if (Art == null || frame >= Art.Smoke.Count) break;
                var width = particle.Size * (0.8f + 0.5f * particle.Age);
                Paint.Actor(particle.X, particle.Y).Sprite(Art.Smoke[frame], particle.X, particle.Y + 0.3f * width, width,
                    Def.Smoke.Fade((1 - 0.5f * particle.Age) * 0.85f), anchorY: 0.5f);
                break;
            case ParticleKind.Chip:
                PaintChip(Paint.Actor(particle.X, particle.Y), particle);
                break;
            case ParticleKind.Dust:
                Paint.Actor(particle.X, particle.Y + 4).Sprite(Art?.Dust, particle.X, particle.Y, particle.Size * (1 + 0.5f * particle.Age),
                    Color.White.WithAlpha(1 - particle.Age));
                break;
            default:
                Paint.Over.Sprite(Art?.Hit, particle.X, particle.Y, particle.Size * (0.6f + 0.8f * particle.Age),
                    Color.White.WithAlpha(1 - particle.Age), anchorY: 0.5f);
                break;
        }
    }

    private void PaintChip(BossPaint.Layer layer, in Particle particle)
    {
        var alpha = MathF.Min(4 * (particle.Life - particle.SecondsAlive), 1);
        var (sin, cos) = MathF.SinCos(particle.Rot);
        var (x, y, size) = (particle.X, particle.Y + particle.Z, particle.Size);
        ReadOnlySpan<Vector2> edge = [Turn(-1, -0.4f), Turn(-0.2f, -1), Turn(1, -0.2f), Turn(0.4f, 0.8f), Turn(-0.7f, 0.6f)];
        layer.Poly(edge, Def.Chip0.Fade(alpha));
        layer.Polyline(edge, 3.2f, Def.Chip1.Fade(alpha), closed: true);

        // Rotates a corner around the middle of the chip. The corners are defined for a chip of size 1.
        Vector2 Turn(float u, float v) => new(x + size * (u * cos - v * sin), y + size * (u * sin + v * cos));
    }

    /// <summary>Paints three letters Z that rise from the head of a sleeping boss.</summary>
    private void PaintSleepLetters(BossPaint.Layer layer)
    {
        for (var i = 0; i < 3; i++)
        {
            var progress = Time.GetCycleProgress(0.45f, i / 3f);
            var sway = MathF.Sin(6 * progress + i);
            var (x, y) = (X + 49 + 65 * progress + 10 * sway, Y - Def.DrawDY + 0.95f * Def.Height + 114 * progress);
            var size = 29 + 26 * progress;
            var alpha = MathF.Sin(MathF.PI * progress);
            var (half, height) = (0.31f * size, 0.7f * size);
            ReadOnlySpan<Vector2> letter = [new(x - half, y + height), new(x + half, y + height), new(x - half, y), new(x + half, y)];
            layer.Polyline(letter, 0.26f * size, SleepOutlineColor.Fade(alpha));
            layer.Polyline(letter, 0.13f * size, SleepLetterColor.Fade(alpha));
        }
    }

    /// <summary>Paints two arrows that sink above the head of a slowed hero.</summary>
    private void PaintSlowdownArrows(BossPaint.Layer layer)
    {
        for (var i = 0; i < 2; i++)
        {
            var y = HeroY + 167 + 15 * i + 3 * Time.GetWave(-6);
            ReadOnlySpan<Vector2> arrow = [new(HeroX - 13, y), new(HeroX, y - 10), new(HeroX + 13, y)];
            layer.Polyline(arrow, 8, SlowOutlineColor);
            layer.Polyline(arrow, 4.2f, SlowArrowColor);
        }
    }
}
