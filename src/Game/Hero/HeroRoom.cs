using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero;

/// <summary>The part of the picture that the hero needs for himself and the bars over his head: nothing that is said or offered covers it.</summary>
public static class HeroRoom
{
    private const float HalfWidth = 0.6f, Feet = -0.15f, Top = 1.65f;

    /// <summary>How far a box has to move up so that he is seen, or down.</summary>
    /// <param name="box">In the world.</param>
    /// <param name="below">It belongs below him.</param>
    public static float Clear(in Rect box, bool below = false)
    {
        if (GameField.Instance is not { Hero: { } hero }) return 0;
        var at = hero.Object.WorldPosition;
        var room = Rect.FromEdges(at.X - HalfWidth, at.Y + Feet, at.X + HalfWidth, at.Y + Top);
        if (!room.Overlaps(box)) return 0;
        return below ? room.Bottom - box.Top : room.Top - box.Bottom;
    }
}
