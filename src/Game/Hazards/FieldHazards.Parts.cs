using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hazards;

// Particles: dust, splinters, spores and sparks.
public sealed partial class FieldHazards
{
    private const int MaxParticles = 400;

    private readonly List<Particle> particles = [];

    /// <summary>Creates particles that fly apart along the ground. Their speed and life differ a little from the given values.</summary>
    /// <param name="spread">Width of the area in which the particles start.</param>
    private void SpawnParticles(float x, float y, Color[] colors, int count, float speed, float riseSpeed = 0, float gravity = 0, float life = 0.5f,
        float spread = 10, bool isRound = false)
    {
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * Rand.Visuals.NextFraction);
            var ownSpeed = (0.8f * Rand.Visuals.NextFraction + 0.4f) * speed;
            particles.Add(new Particle
            {
                X = x + (Rand.Visuals.NextFraction - 0.5f) * spread,
                Y = y + (Rand.Visuals.NextFraction - 0.5f) * spread * GroundYScale,
                SpeedX = cos * ownSpeed,
                SpeedY = sin * ownSpeed * GroundYScale + riseSpeed,
                Gravity = gravity,
                TimeLeft = (0.6f * Rand.Visuals.NextFraction + 0.6f) * life,
                Color = colors[i % colors.Length],
                IsRound = isRound,
                SizeArtPixels = Rand.Visuals.RollChance(0.3f) ? 2 : 1,
            });
        }
    }

    /// <summary>Creates one particle, whose colour is chosen at random.</summary>
    private void SpawnParticle(float x, float y, Color[] colors, float speed, float riseSpeed = 0, float life = 0.5f, float spread = 10, bool isRound = false)
    {
        SpawnParticles(x, y, colors, count: 1, speed, riseSpeed, gravity: 0, life, spread, isRound);
        CollectionsMarshal.AsSpan(particles)[^1].Color = colors[Rand.Visuals.NextInt(0, colors.Length)];
    }

    private void SpawnGlidingParticle(float x, float y, float targetX, float targetY, Color color, float life) =>
        particles.Add(new Particle { X = x, Y = y, HasTarget = true, TargetX = targetX, TargetY = targetY, Color = color, TimeLeft = life, SizeArtPixels = 1 });

    private void UpdateParticles()
    {
        // Particles with a target cover this share of the remaining distance in each frame, so they slow down before they arrive.
        var approach = MathF.Min(1, 8 * frameSeconds);
        var all = CollectionsMarshal.AsSpan(particles);
        // Move the particles that are left to the front of the list, then cut off the rest. This keeps their order.
        var kept = 0;
        for (var i = 0; i < all.Length; i++)
        {
            var p = all[i];
            if (p.HasTarget)
            {
                p.X += (p.TargetX - p.X) * approach;
                p.Y += (p.TargetY - p.Y) * approach;
            }
            else
            {
                p.X += p.SpeedX * frameSeconds;
                p.Y += p.SpeedY * frameSeconds;
                p.SpeedY -= p.Gravity * frameSeconds;
            }
            p.TimeLeft -= frameSeconds;
            if (p.TimeLeft > 0) all[kept++] = p;
        }
        particles.RemoveRange(kept, particles.Count - kept);
        if (kept > MaxParticles) particles.RemoveRange(0, kept - MaxParticles);
    }

    private void DrawParticles()
    {
        foreach (ref readonly var p in CollectionsMarshal.AsSpan(particles))
        {
            if (!IsInDrawRange(p.X, p.Y)) continue;
            if (p.IsRound)
            {
                // A disc looks smaller than a square, so make it a little larger. It is placed by its middle, a square by its lower left corner.
                var size = (p.SizeArtPixels + 0.4f) * ArtPixelSizePx;
                DrawDisc(p.X + size / 2, p.Y + size / 2, size, size, p.Color.Fade(Math.Clamp(3 * p.TimeLeft, 0, 1) * 0.8f), ParticleOrder);
            }
            else DrawRect(MathF.Round(p.X), MathF.Round(p.Y), p.SizeArtPixels * ArtPixelSizePx, p.SizeArtPixels * ArtPixelSizePx, p.Color, ParticleOrder);
        }
    }

    private struct Particle
    {
        public float X, Y, SpeedX, SpeedY, Gravity, TimeLeft;
        public Color Color;
        /// <summary>Width and height of the particle, in art pixels.</summary>
        public int SizeArtPixels;
        /// <summary>True for a round particle that fades out, false for a square.</summary>
        public bool IsRound;
        /// <summary>True when the particle glides to its target instead of flying freely.</summary>
        public bool HasTarget;
        public float TargetX, TargetY;
    }
}
