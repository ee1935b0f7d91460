using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Shapes;

/// <summary>
/// A rectangle, a row or a column of the floor. It hits the hero only if the middle of his feet is in it. So a hero between two neighbouring
/// boxes is hit by one of them, not by both.
/// </summary>
public readonly record struct Box(Rect Area) : IShape
{
    /// <summary>Returns a larger box, which hits the hero as soon as the original box touches him.</summary>
    public Box GrowByHeroRadius() => Grow(BossBrain.HeroFoot);

    /// <summary>Returns a smaller box. A hero whose feet are in it is completely inside the original box, for example a shelter.</summary>
    public Box ShrinkByHeroRadius() => Grow(-BossBrain.HeroFoot);

    public Vector2 At => Area.Center;

    /// <summary>Creates a box across the whole floor. Its height is measured on the screen, where the ground looks flattened.</summary>
    public static Box Row(float middleY, float halfHeight) => new(new Rect(BossBrain.FloorArea.Left, middleY - halfHeight, BossBrain.FloorArea.Width, 2 * halfHeight));

    /// <summary>Creates a box from the lower to the upper edge of the floor.</summary>
    public static Box Column(float middleX, float halfWidth) =>
        new(new Rect(middleX - halfWidth, BossBrain.FloorArea.Bottom, 2 * halfWidth, BossBrain.FloorArea.Height));

    public bool Reaches(Vector2 hero) => Area.Contains(hero);

    public void Fill(BossPaint.Layer layer, Color color, float filledShare = 1)
    {
        var (low, size) = (Area.Center - filledShare / 2 * Area.Size, filledShare * Area.Size);
        layer.RoundRect(moveX: 0, moveY: 0, rotation: 0, low.X, low.Y, size.X, size.Y, radius: 0, color);
    }

    private Box Grow(float by) => new(Rect.Around(Area.Center, Area.Size + 2 * by * new Vector2(1, BossBrain.GroundYScale)));

    public void DashOutline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11)
    {
        var line = Area.Grow(-width / 2);
        layer.StrokeRoundRectT(moveX: 0, moveY: 0, rotation: 0, scaleY: 1, line.X, line.Y, line.Width, line.Height, radius: 0, width, color, dash, gap);
    }
}
