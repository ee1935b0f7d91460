using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Particles;

/// <summary>What all particles of a kind have in common: their picture, and how they change and drift while they live.</summary>
public sealed class ParticleLook
{
    /// <summary>More at once are not made.</summary>
    public const int Most = 120;

    public static readonly Ramp Same = new(0, 1);

    /// <summary>The picture for a width in dots.</summary>
    public required Func<int, Sprite> Picture { get; init; }

    /// <summary>Made of dots, which are never stretched or turned.</summary>
    public bool Crisp { get; init; }

    /// <summary>Adds its light to what lies below.</summary>
    public bool Light { get; init; }

    public Ramp Width { get; init; } = Same;
    public Ramp Height { get; init; } = Same;
    public Ramp Alpha { get; init; } = Same;

    /// <summary>White turns into these colours, evenly over its life; none leaves it as it was emitted.</summary>
    public Color[] Heat { get; init; } = [];

    /// <summary>Swings from side to side: its greatest speed in units a second, the swings in a life, and the degrees it leans.</summary>
    public float Sway { get; init; }
    public float SwayCycles { get; init; }
    public float Tilt { get; init; }

    /// <summary>Units a second by which the air carries it about.</summary>
    public float Noise { get; init; }
}
