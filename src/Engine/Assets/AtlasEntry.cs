namespace Lampwarren.Engine.Assets;

/// <summary>Where one picture lies on the pages of an atlas. All places count in pixels from the
/// lower left; the pivot from that of the picture, and it may lie outside of it.</summary>
public sealed record AtlasEntry(string Name, int Page, int X, int Y, int Width, int Height)
{
    public Vector2 Pivot { get; init; }
    public float PixelsPerUnit { get; init; } = 43.2f;

    /// <summary>The parts that keep their size when the picture is stretched: left, bottom, right, top.</summary>
    public Vector4 Border { get; init; }
}
