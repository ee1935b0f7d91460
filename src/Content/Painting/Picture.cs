namespace Lampwarren.Content.Painting;

/// <summary>
/// An image with its pivot, in painter's units from the upper left. In the cave, one unit is one pixel. <paramref name="Scale"/> is
/// the number of pixels that were painted per unit; it is above 1 for portraits, which show more detail.
/// </summary>
public sealed record Picture(Dots Art, float PivotX, float PivotY, float Scale = 1)
{
    /// <summary>Returns the image without its transparent margin. The pivot stays at the same spot of the drawing.</summary>
    public Picture TrimTransparentMargin()
    {
        var box = Art.GetPaintedBounds();
        return new Picture(Art.Crop(box.Left, box.Top, box.Width, box.Height), PivotX - box.Left / Scale, PivotY - box.Top / Scale, Scale);
    }

    /// <summary>The pivot is in the middle of the lower edge.</summary>
    public static Picture PivotAtFoot(Dots art) => new(art, art.Width / 2f, art.Height);

    public static Picture PivotInMiddle(Dots art) => new(art, art.Width / 2f, art.Height / 2f);

    /// <summary>The pivot is in the middle of the upper edge.</summary>
    public static Picture PivotAtTop(Dots art) => new(art, art.Width / 2f, 0);
}
