using Lampwarren.Content.Painting;
using SkiaSharp;

namespace Lampwarren.Content.Places;

/// <summary>A thing and its painter. The origin is the middle of its lower edge, up is negative y, and one unit is one pixel.</summary>
public sealed record Piece(string Name, int W, int H, Action<Dots> Paint)
{
    /// <summary>Height of the part of the image below the origin. It is large for things that lie flat on the ground or hang down.</summary>
    public int HeightBelowOriginPx { get; init; } = 1;

    /// <summary>Colour of the outline. Null means ink.</summary>
    public SKColor? OutlineColour { get; init; }
    public static readonly SKColor NoOutline = SKColors.Empty;

    public Picture PaintPicture()
    {
        var d = new Dots(W, H);
        d.Canvas.Translate(W / 2, H - HeightBelowOriginPx);
        Paint(d);
        d.Canvas.ResetMatrix();
        if (OutlineColour == null) d.OutlineNonInkPixels(); // Thin ink lines such as whiskers get no outline.
        else if (OutlineColour != NoOutline) d.Outline(OutlineColour.Value);
        return new Picture(d, W / 2, H - HeightBelowOriginPx);
    }
}
