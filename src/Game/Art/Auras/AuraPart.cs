using Lampwarren.Game.Art.Particles;

namespace Lampwarren.Game.Art.Auras;

/// <summary>One kind of particle. Lengths are in design pixels (see GameUnits), times in seconds. Ranges are limits for random values.</summary>
public sealed class AuraPart
{
    public required AuraTint ColorRule { get; init; }
    public required (float Min, float Max) SidewaysPxPerSecond { get; init; }
    public required (float Min, float Max) DownwardPxPerSecond { get; init; }
    public required (float Min, float Max) LifetimeSeconds { get; init; }
    public required (float Min, float Max) BaseWidthPx { get; init; }

    /// <summary>The width of a particle is a random value from the range <see cref="BaseWidthPx"/>, multiplied by this factor.</summary>
    public float WidthPerBaseWidth { get; init; } = 2;

    /// <summary>Height of the particle, as a share of its width. Flat particles (below 1) start without a random rotation.</summary>
    public float HeightPerWidth { get; init; } = 1;

    public float Alpha { get; init; } = 1;

    public float MaxSpinRadiansPerSecond { get; init; }

    /// <summary>Speed of particles that fly roughly in the direction of the blade. The others have null.</summary>
    public (float Min, float Max)? AlongBladePxPerSecond { get; init; }

    public required ParticleLook Look { get; init; }
}
