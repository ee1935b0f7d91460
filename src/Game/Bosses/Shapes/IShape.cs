using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Shapes;

/// <summary>
/// The area of an attack on the ground. The warning and the hit use the same shape, so that they can't differ. The shapes take the size of
/// the hero's feet into account, so that callers don't have to. Radii are measured on the ground, in pixels of the arena.
/// </summary>
public interface IShape
{
    /// <summary>Middle or start of the shape. A hit knocks the hero back from there, unless the attack names another point.</summary>
    Vector2 At { get; }

    /// <summary>Whether the attack hits a hero at this position.</summary>
    bool Reaches(Vector2 hero);

    /// <summary>Fills a share of the shape with a colour, beginning at its middle or at its start.</summary>
    void Fill(BossPaint.Layer layer, Color color, float filledShare = 1);

    /// <summary>Paints a line inside the edge. The line is dashed unless the dash is 0.</summary>
    void DashOutline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11);
}
