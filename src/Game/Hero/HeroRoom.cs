using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Pets;

namespace Lampwarren.Game.Hero;

/// <summary>The part of the picture that the hero needs for himself and the bars over his head: nothing that is said or offered covers it.</summary>
public static class HeroRoom
{
    private const float HalfWidth = 0.6f, Feet = -0.15f, Top = 1.65f;

    /// <summary>In the world; empty without a hero, or while a cutscene has taken him out of the picture.</summary>
    public static Rect Box
    {
        get
        {
            if (HeroPets.Hidden || GameField.Instance is not { Hero: { } hero }) return default;
            var at = hero.Object.WorldPosition;
            return Rect.FromEdges(at.X - HalfWidth, at.Y + Feet, at.X + HalfWidth, at.Y + Top);
        }
    }

    /// <summary>How far a box has to move up so that he is seen, or down.</summary>
    /// <param name="box">In the world.</param>
    /// <param name="below">It belongs below him.</param>
    public static float Clear(in Rect box, bool below = false)
    {
        var room = Box;
        if (!room.Overlaps(box)) return 0;
        return below ? room.Bottom - box.Top : room.Top - box.Bottom;
    }

    /// <summary>The shortest way that frees him of a box: whoever walks towards it pushes it on.</summary>
    public static Vector2 ShortestWay(in Rect box)
    {
        if (!Box.Overlaps(box)) return default;
        var (up, down, side) = (Clear(box), Clear(box, below: true), Sides(box).Near);
        var upright = up < -down ? up : down;
        return MathF.Abs(side.X) < MathF.Abs(upright) ? side : new Vector2(0, upright);
    }

    /// <summary>The ways to either side that free him of a box, the shorter one first.</summary>
    public static (Vector2 Near, Vector2 Far) Sides(in Rect box)
    {
        var (left, right) = (new Vector2(Box.Left - box.Right, 0), new Vector2(Box.Right - box.Left, 0));
        return -left.X < right.X ? (left, right) : (right, left);
    }
}
