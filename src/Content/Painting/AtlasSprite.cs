using SkiaSharp;

namespace Lampwarren.Content.Painting;

/// <summary>A finished image that will be packed into an atlas, with its settings there.</summary>
public sealed record AtlasSprite(string Name, Picture Picture)
{
    /// <summary>Pixels per world unit of most sprites. Each covers 2 × 2 design pixels. The screen is 750 design pixels wide.</summary>
    public const float NormalPixelsPerUnit = 43.2f;

    public float PixelsPerUnit { get; init; } = NormalPixelsPerUnit;

    /// <summary>Margins that keep their size when the image is stretched, in pixels from the left, top, right and bottom.</summary>
    public SKRectI UnstretchedMarginsPx { get; init; }

    /// <summary>True for tiles. Their edge pixels are repeated around them in the atlas, so that no gap shows between two tiles.</summary>
    public bool HasRepeatedEdgePixels { get; init; }

    /// <summary>True for a pattern that continues at its opposite edge, so that it can cover any area without a seam.</summary>
    public bool RepeatsSeamlessly { get; init; }
}
