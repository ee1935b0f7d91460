using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>A small shape that flies for a moment. Lengths are in design pixels, times in seconds, angles in radians.</summary>
public struct SpellParticle(SpellParticle.Shape shape, Vector2 position, Color color)
{
    public readonly Shape ParticleShape = shape;
    public readonly Color Color = color;
    public Vector2 Position = position, Velocity;
    /// <summary>Downward acceleration.</summary>
    public float Gravity;
    public float Drag;
    public float Age, Life = 1, SizePx = 4;
    public float Rotation, RotationSpeed;
    /// <summary>How much the radius of a ring grows during its life.</summary>
    public float RingGrowthPx;
    /// <summary>Height of a ring divided by its width.</summary>
    public float RingHeightFactor = 1;
    /// <summary>How much the particle grows during its life; 1 doubles its size.</summary>
    public float GrowthShareOverLife;
    /// <summary>The higher this value, the later the particle begins to fade.</summary>
    public float FadeSteepness = 2.2f;
    /// <summary>True when the particle gets smaller during its life. Has no effect on a particle that grows.</summary>
    public bool IsShrinking = true;
    /// <summary>True when a small ring appears at the end of its life, as if a bubble burst.</summary>
    public bool HasBurstRing;

    public enum Shape { Spark, Dot, Leaf, Heart, Paw, Drip, Ember, Bubble, PaleBubble, Dust, Ring }

    public bool UpdateAndCheckAlive(float dt)
    {
        Age += dt;
        Velocity.Y -= Gravity * dt;
        Velocity *= MathF.Exp(-Drag * dt);
        Position += Velocity * dt;
        Rotation += RotationSpeed * dt;
        return Age < Life;
    }
}
