using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Painting;

/// <summary>Canvas, eyes, mouths and cheeks that all creatures share. The origin is the point on the ground between the feet.</summary>
public static class Creature
{
    public static readonly SKColor CheekColour = Hex("#ffab9c"), MouthInsideColour = Hex("#8c3046");

    /// <summary>Creates an empty image for a creature. A zoom above 1 paints the creature larger, with pixels of the same size.</summary>
    public static Dots CreateCanvas(int width, int height, float zoom = 1)
    {
        var d = new Dots((int)MathF.Ceiling(width * zoom / 2) * 2, (int)MathF.Ceiling(height * zoom));
        d.Canvas.Translate(d.Width / 2, d.Height - 4);
        d.Canvas.Scale(zoom);
        return d;
    }

    /// <summary>Returns an image from <see cref="CreateCanvas"/> without its transparent margin, with the pivot on the ground.</summary>
    public static Picture ToPicture(this Dots d) => new Picture(d, d.Width / 2, d.Height - 4).TrimTransparentMargin();

    /// <summary>A round dark eye with a highlight.</summary>
    public static Dots Eye(this Dots d, float x, float y, float width = 4, float height = 5, SKColor? colour = null)
    {
        // Find the pixels of the image that the eye covers, and paint them one by one. So the eye stays sharp at every zoom.
        var centre = d.Canvas.TotalMatrix.MapPoint(x, y);
        var (pixelWidth, pixelHeight) = ((int)MathF.Round(width * d.Zoom), (int)MathF.Round(height * d.Zoom));
        var (left, top) = ((int)MathF.Round(centre.X - pixelWidth / 2f), (int)MathF.Round(centre.Y - pixelHeight / 2f));
        // The highlight is a square in the upper half of the eye.
        var highlightSize = Math.Max(1, pixelWidth / 2);
        var highlightLeft = (pixelWidth - highlightSize) / 2;
        for (var j = 0; j < pixelHeight; j++)
        {
            for (var i = 0; i < pixelWidth; i++)
            {
                // Leave out the four corners.
                if (pixelWidth > 2 && (i == 0 || i == pixelWidth - 1) && (j == 0 || j == pixelHeight - 1)) continue;
                var isHighlight = i >= highlightLeft && i < highlightLeft + highlightSize && j >= 1 && j < 1 + highlightSize;
                d[left + i, top + j] = isHighlight ? White : colour ?? Night;
            }
        }
        return d;
    }

    /// <summary>Two eyes, <paramref name="halfDistance"/> left and right of a point. Angry eyes get slanted brows.</summary>
    public static Dots Eyes(this Dots d, float x, float y, float halfDistance, float width = 4, float height = 5, bool isAngry = false, SKColor? colour = null)
    {
        d.Eye(x - halfDistance, y, width, height, colour).Eye(x + halfDistance, y, width, height, colour);
        if (!isAngry) return d;
        var (top, low) = (y - height / 2 - 1.6f, y - height / 2 + .6f);
        return d.Line(Ink, 1.4f, x - halfDistance - width / 2 - .5f, top, x - halfDistance + width / 2, low)
            .Line(Ink, 1.4f, x + halfDistance + width / 2 + .5f, top, x + halfDistance - width / 2, low);
    }

    /// <summary>A small smile, or an open mouth with two fangs.</summary>
    public static Dots Mouth(this Dots d, float x, float y, bool isOpen, float size = 3) => isOpen
        ? d.Oval(x, y + 1, size, size * .8f, MouthInsideColour).Rect(x - size * .7f, y - size * .5f, 1.2f, 1.6f, White)
            .Rect(x + size * .7f - 1.2f, y - size * .5f, 1.2f, 1.6f, White)
        : d.Line(Ink, 1, x - size / 2 - .5f, y - .5f, x, y + .5f, x + size / 2 + .5f, y - .5f);

    public static Dots Cheeks(this Dots d, float x, float y, float halfDistance) =>
        d.Oval(x - halfDistance, y, 1.7f, 1.1f, CheekColour).Oval(x + halfDistance, y, 1.7f, 1.1f, CheekColour);

    /// <summary>An antenna: a thin bent line with a small square at its end.</summary>
    public static Dots Antenna(this Dots d, float x0, float y0, float x1, float y1, float x2, float y2) =>
        d.Line(Ink, 1, x0, y0, x1, y1, x2, y2).Rect(x2 - 1, y2 - 1, 2, 2, Ink);

    /// <summary>Returns the image with the creature sunk into the floor: moved down, and cut off at the ground.</summary>
    public static Dots SinkIntoGround(this Dots d, int depth) =>
        new Dots(d.Width, d.Height).SetPixels((x, y) => y >= depth && y < d.Height - 4 ? d[x, y - depth] : null);
}
