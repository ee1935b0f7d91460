using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Monsters;

/// <summary>A thrown thing, painted flying to the right around its own middle. Trail colours tint the dots it leaves
/// behind.</summary>
public sealed record ShotKind(string Name, Action<Dots, int> Paint, params string[] Trail)
{
    public int Frames { get; init; } = 1;
}
