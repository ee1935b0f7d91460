using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Sanctuary;

/// <summary>
/// Light that runs from a point across the floor. It isn't squashed like what lies on the ground, for light has no perspective.
/// It also strikes a hero whom it only touches.
/// </summary>
/// <param name="At">Where it leaves.</param>
/// <param name="Angle">Its direction on the screen.</param>
/// <param name="Width">Of the light.</param>
internal readonly record struct Beam(Vector2 At, float Angle, float Width) : IShape
{
    /// <summary>Beyond every floor.</summary>
    private const float Far = 2271;

    private float Half => Width / 2 + BossBrain.HeroFoot;

    private Vector2 Way => new(MathF.Cos(Angle), MathF.Sin(Angle));

    public bool HitsHeroAt(Vector2 hero)
    {
        var (to, way) = (hero - At, Way);
        return Vector2.Dot(to, way) > 0 && MathF.Abs(to.Y * way.X - to.X * way.Y) < Half;
    }

    public void Fill(BossPaint.Layer layer, Color color, float share = 1) => layer.RoundRect(At.X, At.Y, Angle, 0, -Half,
        share < 1 ? share * BossBrain.GetDistanceToEdge(At, Way, BossBrain.FloorArea) : Far, 2 * Half, 0, color);

    public void Outline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11) =>
        layer.StrokeRoundRectT(At.X, At.Y, Angle, 1, 0, -Half, Far, 2 * Half, 0, width, color, dash, gap);
}
