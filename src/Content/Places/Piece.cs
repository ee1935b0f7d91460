using Lampwarren.Content.Painting;
using SkiaSharp;

namespace Lampwarren.Content.Places;

/// <summary>
/// A standing or lying thing: its canvas in dots and its painter. The origin is the foot: the middle of the lower edge, up
/// is negative y.
/// </summary>
public sealed record Piece(string Name, int W, int H, Action<Dots> Paint)
{
    /// <summary>Dots kept free below the foot, for things that reach in front of it.</summary>
    public int Below { get; init; } = 1;

    /// <summary>The outline, where it isn't the usual ink; clear for none.</summary>
    public SKColor? Edge { get; init; }

    public Picture Make()
    {
        var d = new Dots(W, H);
        d.Canvas.Translate(W / 2, H - Below);
        Paint(d);
        d.Canvas.ResetMatrix();
        return new Picture(Edge is { } e ? e.Alpha > 0 ? d.Outline(e) : d : d.OutlineBody(), W / 2, H - Below);
    }
}
