namespace Lampwarren.Content.Painting;

/// <summary>A painted piece with the point it turns about, in painter's units from the upper left. A unit is a dot of the
/// field; <paramref name="Scale"/> tells how many dots were painted for each (more for portraits).</summary>
public sealed record Picture(Dots Art, float X, float Y, float Scale = 1)
{
    /// <summary>Without the clear margin.</summary>
    public Picture Trimmed()
    {
        var box = Art.Bounds();
        return new Picture(Art.Cut(box.Left, box.Top, box.Width, box.Height), X - box.Left / Scale, Y - box.Top / Scale, Scale);
    }

    /// <summary>Standing on the middle of its lower edge.</summary>
    public static Picture Foot(Dots art) => new(art, art.W / 2f, art.H);

    public static Picture Middle(Dots art) => new(art, art.W / 2f, art.H / 2f);

    /// <summary>Hanging from the middle of its upper edge.</summary>
    public static Picture Top(Dots art) => new(art, art.W / 2f, 0);
}
