using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Auras;

/// <summary>The aura of a weapon: its light, and the particles that it emits at rest, while it is swung and where it hits.</summary>
public sealed class AuraKind
{
    /// <summary>Colour of the light. An aura with <see cref="IsRainbow"/> ignores it.</summary>
    public Color Glow { get; init; } = Color.White;

    /// <summary>The light changes to this colour and back. Null keeps the first colour.</summary>
    public Color? AlternatingGlow { get; init; }
    public float GlowChangesPerSecond { get; init; }

    /// <summary>The light goes through all colours.</summary>
    public bool IsRainbow { get; init; }
    /// <summary>The light changes its strength at random in each frame, like a fire. <see cref="Pulse"/> is ignored then.</summary>
    public bool IsFlickering { get; init; }

    /// <summary>Opacity of the light, before it is multiplied by <see cref="Pulse"/> or a random flicker.</summary>
    public required float GlowOpacity { get; init; }

    /// <summary>Makes the light pulse: its opacity is multiplied by base + amplitude × sin(speed × seconds).</summary>
    public (float Base, float Amplitude, float Speed) Pulse { get; init; } = (0.8f, 0.2f, 4);

    /// <summary>Particles per second at rest.</summary>
    public required AuraStream[] IdleParticles { get; init; }

    /// <summary>Additional particles per second during a swing.</summary>
    public required AuraStream[] SwingParticles { get; init; }

    /// <summary>Particles that appear at once when the weapon hits something.</summary>
    public AuraStream[] HitParticles { get; init; } = [];

    /// <summary>Number of small stars that circle the blade.</summary>
    public int OrbitingStarCount { get; init; }

    /// <summary>Colours of the weapon's slash. Empty uses the weapon's usual colours.</summary>
    public Color[] SlashColors { get; init; } = [];
}
