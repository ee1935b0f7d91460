namespace Lampwarren.Engine.Assets;

/// <summary>
/// Position of a sprite on the pages of an atlas, in pixels from the lower left corner of the page. The pivot is relative to the
/// sprite's lower left corner and may be outside of the sprite.
/// </summary>
public sealed record AtlasEntry(string Name, int Page, int X, int Y, int Width, int Height)
{
    public Vector2 PivotPx { get; init; }
    public float PixelsPerUnit { get; init; } = 43.2f;

    /// <summary>Widths of the borders that aren't stretched with the sprite: left, bottom, right and top in pixels.</summary>
    public Vector4 BorderWidthsPx { get; init; }
}
