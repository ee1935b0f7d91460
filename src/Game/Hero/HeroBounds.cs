using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Pets;

namespace Lampwarren.Game.Hero;

/// <summary>The area with the hero and the bars above his head, which texts and buttons must not cover. All boxes are in world coordinates.</summary>
public static class HeroBounds
{
    /// <summary>Edges of the area, relative to the hero's feet.</summary>
    private const float HalfWidthCells = 0.6f;
    private const float BottomOffsetCells = -0.15f;
    private const float TopOffsetCells = 1.65f;

    /// <summary>The area that texts and buttons must not cover. It is empty without a hero, and while a cutscene hides him.</summary>
    public static Rect WorldAreaToKeepUncovered
    {
        get
        {
            if (HeroPets.Hidden || GameField.Instance is not { Hero: { } hero }) return default;
            var at = hero.Object.WorldPosition;
            return Rect.FromEdges(at.X - HalfWidthCells, at.Y + BottomOffsetCells, at.X + HalfWidthCells, at.Y + TopOffsetCells);
        }
    }

    /// <summary>Returns how far a box has to move up so that it doesn't cover the hero. 0 when it doesn't cover him.</summary>
    /// <param name="box">The box of a text or a button.</param>
    /// <param name="isBelowHero">True for a box that belongs below the hero. It has to move down, so the result is negative.</param>
    public static float GetVerticalShiftOffHero(in Rect box, bool isBelowHero = false)
    {
        var area = WorldAreaToKeepUncovered;
        if (!area.Overlaps(box)) return 0;
        return isBelowHero ? area.Bottom - box.Top : area.Top - box.Bottom;
    }

    /// <summary>Returns the shortest movement after which a box doesn't cover the hero. So a hero who walks into a text pushes it along.</summary>
    public static Vector2 GetShortestShiftOffHero(in Rect box)
    {
        if (!WorldAreaToKeepUncovered.Overlaps(box)) return default;
        var (up, down, sideways) = (GetVerticalShiftOffHero(box), GetVerticalShiftOffHero(box, isBelowHero: true), GetSidewaysShifts(box).Shorter);
        var vertical = up < -down ? up : down;
        return MathF.Abs(sideways.X) < MathF.Abs(vertical) ? sideways : new Vector2(0, vertical);
    }

    /// <summary>Returns the movements to the left and right after which a box doesn't cover the hero, the shorter one first.</summary>
    public static (Vector2 Shorter, Vector2 Longer) GetSidewaysShifts(in Rect box)
    {
        var (left, right) = (new Vector2(WorldAreaToKeepUncovered.Left - box.Right, 0), new Vector2(WorldAreaToKeepUncovered.Right - box.Left, 0));
        return -left.X < right.X ? (left, right) : (right, left);
    }
}
