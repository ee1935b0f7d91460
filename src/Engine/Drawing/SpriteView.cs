namespace Lampwarren.Engine.Drawing;

/// <summary>Draws a sprite at the position of its object.</summary>
public sealed class SpriteView : Drawable
{
    private const float CoordinateOutsideWorld = 1e6f;

    public Sprite? Sprite { get; set; }

    /// <summary>Mirrors the sprite at its pivot, so that left and right are exchanged.</summary>
    public bool IsFlippedX { get; set; }

    public bool IsFlippedY { get; set; }

    /// <summary>Stretches the sprite to this size in world units, but keeps the width of its borders. Null draws it at its natural size.</summary>
    public Vector2? NineSliceSize { get; set; }

    /// <summary>True if the middle of a sliced sprite is transparent. It is then left out to save time.</summary>
    public bool HasTransparentMiddle { get; set; }

    /// <summary>Colour painted over the sprite's shape, for flashes and silhouettes. Its alpha is the strength of the effect.</summary>
    public Color OverlayColor { get; set; }

    /// <summary>For sprites that sink into the ground. Null shows the whole sprite.</summary>
    public float? HiddenBelowWorldY { get; set; }

    public override Rect LocalBounds
    {
        get
        {
            if (Sprite == null) return default;
            var area = GetDrawnArea(Sprite);
            if (IsFlippedX) area = area with { X = -area.Right };
            if (IsFlippedY) area = area with { Y = -area.Top };
            return area;
        }
    }

    protected internal override void AddTo(SortList list)
    {
        if (Sprite is not { IsAlive: true } || Color.A <= 0) return;
        var matrix = Object.WorldMatrix;
        if (!list.IsVisible(LocalBounds.Place(matrix), DrawOrder)) return;
        // Sprites without special settings take a faster way.
        var isSpecial = IsFlippedX || IsFlippedY || NineSliceSize != null || Material != null || ShaderValuesOrNull != null
            || OverlayColor.A > 0 || HiddenBelowWorldY != null;
        if (isSpecial)
            list.Add(this, DrawOrder, groundY: matrix.Translation.Y);
        else
            list.Add(this, DrawOrder, Sprite, matrix);
    }

    protected internal override void Draw(DrawList list, int part)
    {
        var sprite = Sprite!;
        // The first row of the matrix is the direction of the sprite's x axis, and the second row that of its y axis.
        var matrix = Object.WorldMatrix;
        if (IsFlippedX) (matrix.M11, matrix.M12) = (-matrix.M11, -matrix.M12);
        if (IsFlippedY) (matrix.M21, matrix.M22) = (-matrix.M21, -matrix.M22);
        list.OverlayColor = OverlayColor;
        // The draw list resets the clip rectangle for the next drawable.
        if (HiddenBelowWorldY is { } line) list.ClipRect = Rect.FromEdges(-CoordinateOutsideWorld, line, CoordinateOutsideWorld, CoordinateOutsideWorld);
        if (NineSliceSize == null) list.DrawSprite(sprite, matrix, Color);
        else list.DrawNineSlices(sprite, GetDrawnArea(sprite), 1 / sprite.PixelsPerUnit, matrix, Color, HasTransparentMiddle);
    }

    private Rect GetDrawnArea(Sprite sprite)
    {
        if (NineSliceSize is not { } size) return sprite.Bounds;
        var corner = -sprite.PivotPx / sprite.Area.Size * size;
        return new Rect(corner.X, corner.Y, size.X, size.Y);
    }
}
