using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Particles;

/// <summary>The properties that all particles of a kind share: their sprite, and how they change and move during their life.</summary>
public sealed class ParticleLook
{
    /// <summary>Largest number of particles with the same look in a cloud.</summary>
    public const int MaxParticlesPerCloud = 120;

    public static readonly Ramp AlwaysOne = new(0, 1);

    /// <summary>Returns the sprite for a width in pixels.</summary>
    public required Func<int, Sprite> GetSpriteForPixelWidth { get; init; }

    /// <summary>Sprites of pixel art are never stretched. They are rotated only if <see cref="SwayTiltDegrees"/> is above 0.</summary>
    public bool IsPixelArt { get; init; }

    public bool IsAdditive { get; init; }

    // Factors for the width, height and alpha with which the particle was emitted.
    public Ramp WidthOverLife { get; init; } = AlwaysOne;
    public Ramp HeightOverLife { get; init; } = AlwaysOne;
    public Ramp AlphaOverLife { get; init; } = AlwaysOne;

    /// <summary>Multiplies the particle's colour with these colours, one after another in equal times. Empty keeps the colour.</summary>
    public Color[] ColorsOverLife { get; init; } = [];

    /// <summary>Greatest speed of swaying from side to side, in world units per second.</summary>
    public float PeakSidewaysSpeed { get; init; }
    public float SwaysPerLife { get; init; }
    /// <summary>How far the particle leans while it sways, in degrees.</summary>
    public float SwayTiltDegrees { get; init; }

    /// <summary>Speed of irregular movements, as if the air carried the particle. In world units per second.</summary>
    public float TurbulentDriftSpeed { get; init; }
}
