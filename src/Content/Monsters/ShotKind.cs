using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Monsters;

/// <summary>A thrown thing, painted flying to the right around its own middle. Trail colours tint the dots it leaves
/// behind.</summary>
public sealed record ShotKind(string Name, Action<Dots, int> Paint, params string[] Trail)
{
    public int Frames { get; init; } = 1;

    /// <summary>It tumbles as it flies.</summary>
    public bool Spins { get; init; }

    /// <summary>It loses drops, not sparks.</summary>
    public bool Drips { get; init; }
}
