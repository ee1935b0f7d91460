namespace Lampwarren.Engine.Drawing;

/// <summary>A part of a texture, with its pivot and its size in the world.</summary>
public sealed class Sprite
{
    /// <param name="area">In pixels of the texture. The y axis points up.</param>
    /// <param name="relativePivot">As a fraction of the area: (0.5, 0) is the centre of the bottom edge. May be outside of the area.</param>
    /// <param name="border">Borders that keep their width when the sprite is sliced: left, bottom, right and top in pixels.</param>
    public Sprite(string name, Texture texture, Rect area, Vector2 relativePivot, float pixelsPerUnit, Vector4 border = default)
    {
        Name = name;
        Texture = texture;
        Area = area;
        PivotPx = relativePivot * area.Size;
        PixelsPerUnit = pixelsPerUnit;
        BorderWidthsPx = border;
        Size = area.Size / pixelsPerUnit;
        Bounds = new Rect(-PivotPx.X / pixelsPerUnit, -PivotPx.Y / pixelsPerUnit, Size.X, Size.Y);
    }

    /// <summary>Creates a sprite that shows the whole texture.</summary>
    public Sprite(string name, Texture texture, Vector2 relativePivot, float pixelsPerUnit, Vector4 border = default)
        : this(name, texture, new Rect(0, 0, texture.Width, texture.Height), relativePivot, pixelsPerUnit, border)
    {
    }

    public string Name { get; set; }
    public Texture Texture { get; }

    /// <summary>Part of the texture that the sprite shows, in pixels.</summary>
    public Rect Area { get; }

    /// <summary>The sprite's origin, in pixels from the lower left corner of the area.</summary>
    public Vector2 PivotPx { get; }

    public float PixelsPerUnit { get; }

    /// <summary>Widths of the borders that aren't stretched with the sprite: left, bottom, right and top in pixels.</summary>
    public Vector4 BorderWidthsPx { get; }

    /// <summary>Size in world units.</summary>
    public Vector2 Size { get; }

    /// <summary>Area that the sprite covers when its pivot is at the origin, in world units.</summary>
    public Rect Bounds { get; }

    public bool IsAlive => Texture.IsAlive;

    public override string ToString() => Name;

    // Texture coordinates on the page or standalone texture: left, bottom, width and height, from 0 to 1. Valid while UvVersion equals
    // SharedPages.TextureAreasVersion.
    internal Vector4 Uv;

    internal int UvVersion;

    internal void UpdateUv()
    {
        UvVersion = SharedPages.TextureAreasVersion;
        Uv = Texture.ToPageUv(new Vector4(Area.X / Texture.Width, Area.Y / Texture.Height, Area.Width / Texture.Width, Area.Height / Texture.Height));
    }
}
