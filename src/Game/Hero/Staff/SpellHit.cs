namespace Lampwarren.Game.Hero.Staff;

/// <summary>How a spell hits.</summary>
/// <param name="Mul">What the hit makes of the hero's attack.</param>
public readonly record struct SpellHit(float Mul)
{
    /// <summary>A heavy hit.</summary>
    public bool Big { get; init; }

    /// <summary>One of many small ones.</summary>
    public bool Quiet { get; init; }

    /// <summary>Nothing flies.</summary>
    public bool NoFx { get; init; }
}
