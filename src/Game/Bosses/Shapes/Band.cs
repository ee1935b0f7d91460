using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Shapes;

/// <summary>
/// All ground that a disc sweeps on its way between two points: a lane, a lance, or one step of something that flies. It also
/// strikes a hero whom it only touches.
/// </summary>
public readonly record struct Band(Vector2 At, Vector2 To, float R) : IShape
{
    private float Reach => R + BossBrain.HeroFoot;

    /// <summary>From a point so far in a direction on the ground.</summary>
    public static Band Along(Vector2 from, float angle, float length, float r) =>
        new(from, BossBrain.GetPointAt(from.X, from.Y, angle, length), r);

    public bool Strikes(Vector2 hero) => GroundGeometry.GetDistanceToLine(hero, At, To) < Reach;

    public void Fill(BossPaint.Layer layer, Color color, float k = 1) =>
        layer.RoundRectT(At.X, At.Y, Angle, BossBrain.FloorY, -Reach, -Reach, MathF.Max(Length * k, 2 * Reach), 2 * Reach, Reach, color);

    public void Outline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11)
    {
        var r = Reach - width / 2;
        layer.StrokeRoundRectT(At.X, At.Y, Angle, BossBrain.FloorY, -r, -r, Length - width, 2 * r, r, width, color, dash, gap);
    }

    private float Angle => BossBrain.GetAngle(At.X, At.Y, To.X, To.Y);

    /// <summary>With both round ends.</summary>
    private float Length => BossBrain.Flat(At, To) + 2 * Reach;
}
