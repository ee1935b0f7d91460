using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Auras;

/// <summary>The aura of one weapon: its light, and what it scatters at rest, in a swing and where it hits.</summary>
public sealed class AuraKind
{
    /// <summary>The light's colour; a rainbow has none of its own.</summary>
    public Color Glow { get; init; } = Color.White;

    /// <summary>The light goes to this colour and back.</summary>
    public Color? Glow2 { get; init; }
    public float GlowCycle { get; init; }

    public bool Rainbow { get; init; }
    public bool Flickers { get; init; }

    /// <summary>Of the light.</summary>
    public required float Strength { get; init; }

    /// <summary>How its light breathes.</summary>
    public (float Base, float Amp, float Speed) Pulse { get; init; } = (0.8f, 0.2f, 4);

    /// <summary>Particles a second.</summary>
    public required AuraStream[] Idle { get; init; }
    public required AuraStream[] Swing { get; init; }

    /// <summary>Particles where it hits.</summary>
    public AuraStream[] Hit { get; init; } = [];

    /// <summary>Small stars that circle the blade.</summary>
    public int Orbit { get; init; }

    /// <summary>The slash goes through these colours; none leaves them to the weapon.</summary>
    public Color[] Trail { get; init; } = [];
}
