namespace Lampwarren.Engine.Assets;

/// <summary>Where one picture lies on the pages of an atlas. The place counts in pixels from the page's upper left; the
/// pivot counts in pixels from the picture's lower left and may lie outside of it.</summary>
public sealed record AtlasEntry(string Name, int Page, int X, int Y, int Width, int Height)
{
    public Vector2 Pivot { get; init; }
    public float PixelsPerUnit { get; init; } = 43.2f;

    /// <summary>The parts that keep their size when the picture is stretched: left, bottom, right, top.</summary>
    public Vector4 Border { get; init; }
}
