namespace Lampwarren.Engine.Drawing;

/// <summary>A part of a texture with the point it stands on and its size in the world.</summary>
public sealed class Sprite
{
    /// <param name="area">In pixels of the texture, y up.</param>
    /// <param name="pivot">In parts of the area: (0.5, 0) is its bottom centre. May lie outside.</param>
    /// <param name="border">What keeps its size in a sliced picture: left, bottom, right and top in pixels.</param>
    public Sprite(string name, Texture texture, Rect area, Vector2 pivot, float pixelsPerUnit, Vector4 border = default)
    {
        Name = name;
        Texture = texture;
        Area = area;
        Pivot = pivot * area.Size;
        PixelsPerUnit = pixelsPerUnit;
        Border = border;
        Size = area.Size / pixelsPerUnit;
        Bounds = new Rect(-Pivot.X / pixelsPerUnit, -Pivot.Y / pixelsPerUnit, Size.X, Size.Y);
    }

    /// <summary>The whole texture.</summary>
    public Sprite(string name, Texture texture, Vector2 pivot, float pixelsPerUnit, Vector4 border = default)
        : this(name, texture, new Rect(0, 0, texture.Width, texture.Height), pivot, pixelsPerUnit, border)
    {
    }

    public string Name { get; set; }
    public Texture Texture { get; }

    /// <summary>In pixels of the texture.</summary>
    public Rect Area { get; }

    /// <summary>In pixels from the lower left corner of the area.</summary>
    public Vector2 Pivot { get; }

    public float PixelsPerUnit { get; }

    /// <summary>Left, bottom, right and top in pixels.</summary>
    public Vector4 Border { get; }

    /// <summary>Natural size in units.</summary>
    public Vector2 Size { get; }

    /// <summary>In units around the pivot.</summary>
    public Rect Bounds { get; }

    public bool Alive => Texture.Alive;

    public override string ToString() => Name;

    /// <summary>Where it lies on its page or texture: left, bottom, width and height, 0 to 1. Valid with the stamp.</summary>
    internal Vector4 Uv;

    internal int UvStamp;

    internal void Locate()
    {
        UvStamp = Pages.Order;
        Uv = Texture.Locate(new Vector4(Area.X / Texture.Width, Area.Y / Texture.Height,
            Area.Width / Texture.Width, Area.Height / Texture.Height));
    }
}
