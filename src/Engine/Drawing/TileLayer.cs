namespace Lampwarren.Engine.Drawing;

/// <summary>A layer of cells, one unit wide, kept in blocks of 32 × 32; cell (0, 0) has its corner at the object.</summary>
public sealed class TileLayer : Drawable
{
    public const int Block = 32;

    public override Rect LocalBounds => default;

    public Tile? this[int x, int y]
    {
        get => null;
        set { }
    }

    /// <summary>Writes a rectangle of cells at once, row by row from its lower left corner.</summary>
    public void Set(int x, int y, int width, int height, ReadOnlySpan<Tile?> tiles)
    {
    }

    public void Clear()
    {
    }

    /// <summary>Empties a rectangle of cells.</summary>
    public void Clear(int x, int y, int width, int height)
    {
    }

    protected internal override void Draw(DrawList list, int part)
    {
    }
}
