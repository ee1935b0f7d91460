using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Particles;

/// <summary>One particle. Lengths are in world units, times in seconds, angles in degrees.</summary>
public struct Particle
{
    public Vector2 Position;
    public Vector2 Velocity;
    /// <summary>Size before <see cref="ParticleLook"/> changes it over the particle's life.</summary>
    public Vector2 Size;
    public Color Color;
    public float LifetimeSeconds, AgeSeconds;
    public float RotationDegrees, RotationDegreesPerSecond;
    /// <summary>−1 when the particle first sways to the left, 1 for the right.</summary>
    public float SwaySign;
}
