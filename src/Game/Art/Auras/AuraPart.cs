using Lampwarren.Game.Art.Particles;

namespace Lampwarren.Game.Art.Auras;

/// <summary>One kind of particle that auras are made of. Sizes and speeds are design pixels; a positive speed falls.</summary>
public sealed class AuraPart
{
    public required AuraShape Shape { get; init; }
    public required AuraTint Tint { get; init; }
    public required (float Min, float Max) Vx { get; init; }
    public required (float Min, float Max) Vy { get; init; }
    public required (float Min, float Max) Life { get; init; }
    public required (float Min, float Max) Size { get; init; }

    /// <summary>Drawn this many times larger than its size says.</summary>
    public float Times { get; init; } = 2;

    /// <summary>Below 1 it's so much lower than wide, and lies level.</summary>
    public float Flat { get; init; } = 1;

    public float Alpha { get; init; } = 1;

    /// <summary>Radians a second, to either side.</summary>
    public float Spin { get; init; }

    /// <summary>Flies along the blade.</summary>
    public bool Aims { get; init; }

    /// <summary>Fades in and out; else it's there at once and goes at the end.</summary>
    public bool FadesIn { get; init; } = true;

    public bool Blinks { get; init; }

    public required ParticleLook Look { get; init; }
}
