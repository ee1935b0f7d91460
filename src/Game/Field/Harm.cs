using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Field;

/// <summary>What a foe is hit with.</summary>
/// <param name="Amount">Hit points it costs.</param>
/// <param name="From">Where it comes from: monsters are pushed away from there.</param>
public readonly record struct Harm(int Amount, Vector2 From)
{
    /// <summary>A heavy blow.</summary>
    public bool Big { get; init; }

    /// <summary>Shown as critical.</summary>
    public bool Crit { get; init; }

    /// <summary>The hero's own blow: only that shakes a boss.</summary>
    public bool Own { get; init; }

    /// <summary>One of many small hits, by a spell or a power: a boss takes it without a thud.</summary>
    public bool Quiet { get; init; }

    /// <summary>How hard it pushes a monster; 1 is usual.</summary>
    public float Knock { get; init; }

    /// <summary>Of the number, for harm of a special kind.</summary>
    public Color? Tint { get; init; }
}
