using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Bosses;

// Smoke, chips of rock, sparks and rings. They are decoration and don't affect the fight.
public sealed partial class BossCore
{
    private const float GrowingRingLifetimeSeconds = 0.5f;

    private readonly List<Particle> particles = [];
    private readonly List<(Vector2 At, float Age)> growingRings = [];

    private enum ParticleKind { Smoke, Chip, Dust, Spark }

    public void Puff(float x, float y, float size, float life, float velocityX = 0, float velocityY = 0) =>
        particles.Add(new Particle { Kind = ParticleKind.Smoke, X = x, Y = y, Size = size, Life = life, Vx = velocityX, Vy = velocityY });

    /// <summary>Adds puffs of smoke around an ellipse. They move outwards.</summary>
    public void Burst(float x, float y, float radiusX, float radiusY, int count, float size)
    {
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / count + Rand.Visuals.NextFloat(-0.3f, 0.3f));
            Puff(x + radiusX * cos, y + radiusY * sin, size * Rand.Visuals.NextFloat(0.8f, 1.2f), life: 0.6f, 114 * cos, 57 * sin);
        }
    }

    /// <summary>Adds chips of rock that fly up and bounce.</summary>
    public void Chips(float x, float y, int count, float force)
    {
        var r = Rand.Visuals;
        for (var i = 0; i < count; i++)
        {
            particles.Add(new Particle
            {
                // Z is the height above the ground.
                Kind = ParticleKind.Chip, X = x, Y = y, Z = 13, Life = 0.9f,
                Vx = r.NextFloat(-276, 276) * force, Vy = r.NextFloat(-73, 73), Vz = r.NextFloat(373, 649) * force,
                Size = r.NextFloat(8, 16), RotationDegrees = r.NextFloat(0, 6),
            });
        }
    }

    /// <summary>Adds a ring that grows on the ground.</summary>
    public void Ring(float x, float y) => growingRings.Add((new Vector2(x, y), 0));

    /// <summary>Shakes the camera. If several effects shake it, the strongest one counts.</summary>
    public void Shake(float strength) => cameraShakeStrength = MathF.Max(cameraShakeStrength, strength);

    private void UpdateParticles(float dt)
    {
        for (var i = particles.Count - 1; i >= 0; i--)
        {
            var particle = particles[i];
            particle.Step(dt);
            if (particle.SecondsAlive >= particle.Life) particles.RemoveAt(i);
            else particles[i] = particle;
        }
    }

    private void UpdateGrowingRings(float dt)
    {
        for (var i = growingRings.Count - 1; i >= 0; i--)
        {
            if (growingRings[i].Age + dt > GrowingRingLifetimeSeconds) growingRings.RemoveAt(i);
            else growingRings[i] = growingRings[i] with { Age = growingRings[i].Age + dt };
        }
    }

    /// <summary>Shows a spark on the side on which the hero stands. The last hit of a combo also raises dust there.</summary>
    private void ShowHit(bool isComboEnd)
    {
        // Direction from the boss to the hero, as it would be seen from above.
        var toHero = new Vector2(HeroX - X, (HeroY - Y) / BossBrain.GroundYScale) / MathF.Max(GetDistanceToHero(), 0.0001f);
        var hitPoint = GetHitPoint(toHero);
        // The spark's width depends on the boss's height. The sprite is wider than the spark, because it also contains a faint glow.
        const float SpriteWidthPerSparkWidth = 1.2f;
        var spriteWidth = (isComboEnd ? 0.32f : 0.22f) * Def.Height * SpriteWidthPerSparkWidth;
        particles.Add(new Particle { Kind = ParticleKind.Spark, X = hitPoint.X, Y = hitPoint.Y, Size = spriteWidth, Life = 0.25f });
        // The weapon adds sparks of its own. They have the colour of its trail, which can change in the last stage of a combo.
        const int FirstComboStage = 0, LastComboStage = 3;
        var trailColor = hero?.Object.Get<HeroGear>()?.TrailColor(isComboEnd ? LastComboStage : FirstComboStage) ?? Engine.Drawing.Color.White;
        SlashFx.Instance?.AddHit(ArenaToWorld(hitPoint), isComboEnd, trailColor, scale: 1);
        if (!isComboEnd) return;
        var dustXOnHeroSide = X + 0.24f * Def.Height * toHero.X;
        particles.Add(new Particle { Kind = ParticleKind.Dust, X = dustXOnHeroSide, Y = BodyBottom - 5, Size = 0.52f * Def.Height, Life = 0.4f });
    }

    private Vector2 GetHitPoint(Vector2 toHero)
    {
        // The point is near the edge of the body, on the hero's side and a little above the ground.
        const float ShareOfRadius = 0.85f, MaxHeightAboveGround = 45;
        var fromMiddle = ShareOfRadius * Def.Foot * toHero;
        var heightAboveGround = MathF.Min(0.62f * Def.Height, MaxHeightAboveGround);
        return new Vector2(X + fromMiddle.X, Y + Z + fromMiddle.Y - Def.DrawDY + heightAboveGround);
    }

    private struct Particle
    {
        public ParticleKind Kind;
        public float X, Y, Z, Vx, Vy, Vz, Size, RotationDegrees, SecondsAlive, Life;

        public readonly float Progress => SecondsAlive / Life;

        public void Step(float dt)
        {
            const float Gravity = 2109, HardFall = 195;
            SecondsAlive += dt;
            // Only smoke and chips of rock move.
            if (Kind is ParticleKind.Dust or ParticleKind.Spark) return;
            X += Vx * dt;
            Y += Vy * dt;
            if (Kind == ParticleKind.Smoke)
            {
                // Air slows the smoke down.
                Vx *= 1 - 3 * dt;
                Vy *= 1 - 3 * dt;
                return;
            }
            Vz -= Gravity * dt;
            Z += Vz * dt;
            RotationDegrees += 10 * dt;
            if (Z > 0) return;
            // The chip has hit the ground. If it fell fast, it bounces. Otherwise it stays there.
            Z = 0;
            Vz = MathF.Abs(Vz) > HardFall ? -0.35f * Vz : 0;
            Vx /= 2;
            Vy /= 2;
        }
    }
}
