using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Shapes;

/// <summary>
/// The area that a circle covers while it moves from one point to another: a charge, a lance, or one step of something that flies. It hits
/// the hero as soon as it touches him.
/// </summary>
public readonly record struct Band(Vector2 At, Vector2 To, float R) : IShape
{
    private float HitRadius => R + BossBrain.HeroFoot;

    /// <summary>Creates a band that begins at a point and has this direction and length on the ground.</summary>
    public static Band FromAngle(Vector2 from, float angle, float length, float r) => new(from, BossBrain.GetPointAt(from.X, from.Y, angle, length), r);

    public bool Reaches(Vector2 hero) => GroundGeometry.GetDistanceToLine(hero, At, To) < HitRadius;

    public void Fill(BossPaint.Layer layer, Color color, float filledShare = 1)
    {
        var (r, length) = (HitRadius, MathF.Max(Length * filledShare, 2 * HitRadius));
        layer.RoundRectT(At.X, At.Y, Angle, BossBrain.GroundYScale, -r, -r, length, 2 * r, r, color);
    }

    public void DashOutline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11)
    {
        var r = HitRadius - width / 2;
        layer.StrokeRoundRectT(At.X, At.Y, Angle, BossBrain.GroundYScale, -r, -r, Length - width, 2 * r, r, width, color, dash, gap);
    }

    private float Angle => BossBrain.GetAngle(At.X, At.Y, To.X, To.Y);

    /// <summary>Length including the half circles at both ends.</summary>
    private float Length => GroundGeometry.GetDistance(At, To) + 2 * HitRadius;
}
