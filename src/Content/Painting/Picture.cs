namespace Lampwarren.Content.Painting;

/// <summary>
/// An image with its pivot, in painter's units from the upper left. One unit is one pixel in the field. <paramref name="Scale"/> is
/// the number of pixels that were painted per unit; it is above 1 for portraits, which show more detail.
/// </summary>
public sealed record Picture(Dots Art, float X, float Y, float Scale = 1)
{
    /// <summary>Returns the image without its transparent margin. The pivot stays at the same spot of the drawing.</summary>
    public Picture Trimmed()
    {
        var box = Art.Bounds();
        return new Picture(Art.Cut(box.Left, box.Top, box.Width, box.Height), X - box.Left / Scale, Y - box.Top / Scale, Scale);
    }

    /// <summary>The pivot is in the middle of the lower edge.</summary>
    public static Picture Foot(Dots art) => new(art, art.W / 2f, art.H);

    public static Picture Middle(Dots art) => new(art, art.W / 2f, art.H / 2f);

    /// <summary>The pivot is in the middle of the upper edge.</summary>
    public static Picture Top(Dots art) => new(art, art.W / 2f, 0);
}
