using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Shapes;

/// <summary>
/// A sector of a circle on the ground, between two angles. It always hits a hero who stands on its tip, because he has no direction from there.
/// </summary>
public readonly record struct Fan(Vector2 At, float R, float FromAngle, float ToAngle) : IShape
{
    public bool Reaches(Vector2 hero)
    {
        var (distance, angle) = (GroundGeometry.GetDistance(At, hero), BossBrain.GetAngle(At.X, At.Y, hero.X, hero.Y));
        return distance <= R && (distance < 1 || MathF.Abs(BossBrain.WrapAngle(angle - (FromAngle + ToAngle) / 2)) < (ToAngle - FromAngle) / 2);
    }

    public void Fill(BossPaint.Layer layer, Color color, float filledShare = 1) => layer.ZoneRing(At.X, At.Y, 0, R * filledShare, color, FromAngle, ToAngle);

    public void DashOutline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11)
    {
        Span<Vector2> rim = stackalloc Vector2[40];
        rim[0] = At;
        for (var i = 1; i < rim.Length; i++)
            rim[i] = BossBrain.GetPointAt(At.X, At.Y, BossBrain.Lerp(FromAngle, ToAngle, (i - 1f) / (rim.Length - 2)), R - width / 2);
        layer.DashPolyline(rim, width, color, dash, gap, closed: true);
    }
}
