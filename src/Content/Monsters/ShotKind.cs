using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Monsters;

/// <summary>A kind of shot, painted flying to the right around its middle. The trail's colours tint the particles that it leaves behind.</summary>
public sealed record ShotKind(string Name, Action<Dots, int> Paint, params string[] TrailColours)
{
    public int FrameCount { get; init; } = 1;

    /// <summary>True when the shot rotates as it flies.</summary>
    public bool IsSpinning { get; init; }

    /// <summary>True when the trail consists of drops instead of sparks.</summary>
    public bool IsDripping { get; init; }
}
