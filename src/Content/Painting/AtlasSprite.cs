using SkiaSharp;

namespace Lampwarren.Content.Painting;

/// <summary>A finished image that will be packed into an atlas, with its settings there.</summary>
public sealed record AtlasSprite(string Name, Picture Picture)
{
    /// <summary>Pixels per world unit. With the default value, a pixel covers 2 × 2 design pixels.</summary>
    public float PixelsPerUnit { get; init; } = 43.2f;

    /// <summary>Margins that keep their size when the image is stretched, in pixels from the left, top, right and bottom.</summary>
    public SKRectI Border { get; init; }

    /// <summary>True when copies of the image lie edge to edge. Its edge pixels are then repeated around it, so that no gap shows.</summary>
    public bool IsTiled { get; init; }

    /// <summary>True when the image repeats endlessly in all directions.</summary>
    public bool RepeatsSeamlessly { get; init; }
}
