namespace Lampwarren.Engine.Drawing;

/// <summary>Shows a sprite at its object.</summary>
public sealed class SpriteView : Drawable
{
    private const float Far = 1e6f;

    public Sprite? Sprite { get; set; }

    /// <summary>Mirrored around the pivot.</summary>
    public bool FlipX { get; set; }

    public bool FlipY { get; set; }

    /// <summary>Size in units of a picture whose borders keep their width; null shows the sprite as it is.</summary>
    public Vector2? SlicedSize { get; set; }

    /// <summary>Between its borders a sliced picture is empty: nothing needs to be drawn there.</summary>
    public bool Hollow { get; set; }

    /// <summary>Painted over the picture's shape; its alpha is the strength: flashes, silhouettes, afterimages.</summary>
    public Color Fill { get; set; }

    /// <summary>Nothing below this height of the world is shown.</summary>
    public float? GroundLine { get; set; }

    public override Rect LocalBounds
    {
        get
        {
            if (Sprite == null) return default;
            var area = Area(Sprite);
            if (FlipX) area = area with { X = -area.Right };
            if (FlipY) area = area with { Y = -area.Top };
            return area;
        }
    }

    protected internal override void Collect(SortList list)
    {
        if (Sprite is not { Alive: true } || Color.A <= 0) return;
        var place = Object.WorldMatrix;
        if (!list.Sees(LocalBounds.Place(place), Order)) return;
        if (FlipX || FlipY || SlicedSize != null || Material != null || OwnValues != null || Fill.A > 0 || GroundLine != null)
            list.Add(this, Order, place.M32);
        else
            list.Add(this, Order, Sprite, place);
    }

    protected internal override void Draw(DrawList list, int part)
    {
        var sprite = Sprite!;
        var place = Object.WorldMatrix;
        if (FlipX) (place.M11, place.M12) = (-place.M11, -place.M12);
        if (FlipY) (place.M21, place.M22) = (-place.M21, -place.M22);
        list.Fill = Fill;
        if (GroundLine is { } line) list.Clip = Rect.FromEdges(-Far, line, Far, Far);
        if (SlicedSize == null) list.Sprite(sprite, place, Color);
        else list.Sliced(sprite, Area(sprite), 1 / sprite.PixelsPerUnit, place, Color, Hollow);
    }

    private Rect Area(Sprite sprite)
    {
        if (SlicedSize is not { } size) return sprite.Bounds;
        var corner = -sprite.Pivot / sprite.Area.Size * size;
        return new Rect(corner.X, corner.Y, size.X, size.Y);
    }
}
