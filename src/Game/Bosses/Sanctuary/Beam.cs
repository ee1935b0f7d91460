using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Sanctuary;

/// <summary>
/// A beam of light from a point to the edge of the floor. On the screen, it has the same width in every direction. Other areas on the ground
/// are drawn flatter, because the camera looks down at an angle. The beam hits the hero as soon as it touches him.
/// </summary>
/// <param name="Angle">Direction on the screen, in radians.</param>
internal readonly record struct Beam(Vector2 At, float Angle, float Width) : IShape
{
    /// <summary>A beam with this length always reaches the edge of the floor.</summary>
    public const float MaxBeamLengthPx = 2271;

    private float HalfHitWidth => Width / 2 + BossBrain.HeroFoot;

    private Vector2 Direction => new(MathF.Cos(Angle), MathF.Sin(Angle));

    public bool Reaches(Vector2 hero)
    {
        var (to, way) = (hero - At, Direction);
        // The hero must be in front of the beam's start and close enough to its middle line.
        return Vector2.Dot(to, way) > 0 && MathF.Abs(to.Y * way.X - to.X * way.Y) < HalfHitWidth;
    }

    public void Fill(BossPaint.Layer layer, Color color, float filledShare = 1) => layer.RoundRect(At.X, At.Y, Angle, 0, -HalfHitWidth,
        filledShare < 1 ? filledShare * BossBrain.GetDistanceToEdge(At, Direction, BossBrain.FloorArea) : MaxBeamLengthPx, 2 * HalfHitWidth, 0, color);

    public void DashOutline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11) =>
        layer.StrokeRoundRectT(At.X, At.Y, Angle, scaleY: 1, 0, -HalfHitWidth, MaxBeamLengthPx, 2 * HalfHitWidth, radius: 0, width, color, dash, gap);
}
