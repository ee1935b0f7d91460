using SkiaSharp;

namespace Lampwarren.Content.Painting;

/// <summary>A finished picture on its way into an atlas.</summary>
public sealed record Sketch(string Name, Picture Picture)
{
    /// <summary>How many dots make one world unit: normally a dot is two design pixels.</summary>
    public float DotsPerUnit { get; init; } = 43.2f;

    /// <summary>What keeps its size when the picture is stretched: dots from the left, top, right and bottom.</summary>
    public SKRectI Border { get; init; }

    /// <summary>Lies edge to edge with its neighbours: its rim is repeated around it, so that no gap ever shows.</summary>
    public bool Tiled { get; init; }

    /// <summary>A surface without end: beyond its rim it begins again.</summary>
    public bool Endless { get; init; }
}
