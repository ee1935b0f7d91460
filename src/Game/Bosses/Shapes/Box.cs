using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Shapes;

/// <summary>
/// A field, a row or a column of the floor. It strikes a hero who stands in it, for the next field may begin at its edge.
/// </summary>
public readonly record struct Box(Rect Area) : IShape
{
    /// <summary>The same, but it also strikes a hero whom it only touches.</summary>
    public Box Touching() => Grow(BossBrain.HeroFoot);

    /// <summary>Where a hero stands who is wholly in it: a shelter.</summary>
    public Box Within() => Grow(-BossBrain.HeroFoot);

    public Vector2 At => Area.Center;

    /// <summary>All across the floor.</summary>
    /// <param name="y">Its middle.</param>
    /// <param name="half">To both sides of it, on the screen.</param>
    public static Box Row(float y, float half) => new(new Rect(BossBrain.FloorArea.Left, y - half, BossBrain.FloorArea.Width, 2 * half));

    /// <summary>All up the floor.</summary>
    /// <param name="x">Its middle.</param>
    /// <param name="half">To both sides of it.</param>
    public static Box Column(float x, float half) =>
        new(new Rect(x - half, BossBrain.FloorArea.Bottom, 2 * half, BossBrain.FloorArea.Height));

    public bool Strikes(Vector2 hero) => Area.Contains(hero);

    public void Fill(BossPaint.Layer layer, Color color, float k = 1)
    {
        var (low, size) = (Area.Center - k / 2 * Area.Size, k * Area.Size);
        layer.RoundRect(0, 0, 0, low.X, low.Y, size.X, size.Y, 0, color);
    }

    private Box Grow(float by) => new(Rect.Around(Area.Center, Area.Size + 2 * by * new Vector2(1, BossBrain.FloorY)));

    public void Outline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11)
    {
        var line = Area.Grow(-width / 2);
        layer.StrokeRoundRectT(0, 0, 0, 1, line.X, line.Y, line.Width, line.Height, 0, width, color, dash, gap);
    }
}
