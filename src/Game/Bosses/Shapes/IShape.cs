using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Shapes;

/// <summary>
/// Ground that a blow strikes. The warning is painted from the same value that the blow tests, so what is marked is what
/// hurts. Only shapes know how wide the hero stands. Lengths are pixels on the ground of the arena.
/// </summary>
public interface IShape
{
    /// <summary>Where a blow comes from, unless it tells.</summary>
    Vector2 At { get; }

    /// <summary>Whether it strikes a hero who stands there.</summary>
    bool Strikes(Vector2 hero);

    /// <param name="layer">Takes the paint.</param>
    /// <param name="color">Its colour.</param>
    /// <param name="k">How much of it is filled, from its middle or its start.</param>
    void Fill(BossPaint.Layer layer, Color color, float k = 1);

    /// <summary>A line along its edge, all of it inside; dashed unless told otherwise.</summary>
    void Outline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11);
}
