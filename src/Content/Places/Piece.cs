using Lampwarren.Content.Painting;
using SkiaSharp;

namespace Lampwarren.Content.Places;

/// <summary>A thing and its painter. The origin is the middle of its lower edge, up is negative y, and one unit is one pixel.</summary>
public sealed record Piece(string Name, int W, int H, Action<Dots> Paint)
{
    /// <summary>Height of the part of the image below the origin, for things that reach in front of their foot.</summary>
    public int HeightBelowOrigin { get; init; } = 1;

    /// <summary>Colour of the outline. Null means the usual ink, and a transparent colour means no outline.</summary>
    public SKColor? OutlineColour { get; init; }

    public Picture PaintPicture()
    {
        var d = new Dots(W, H);
        d.Canvas.Translate(W / 2, H - HeightBelowOrigin);
        Paint(d);
        d.Canvas.ResetMatrix();
        if (OutlineColour is not { } colour) d.OutlineBody();
        else if (colour.Alpha > 0) d.Outline(colour);
        return new Picture(d, W / 2, H - HeightBelowOrigin);
    }
}
