using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Penguin;

/// <summary>The ground that a round thing shelters from a wind out of one point.</summary>
internal readonly record struct Lee(Vector2 Wind, Vector2 At, float R) : IShape
{
    /// <summary>Behind this there is no floor.</summary>
    private const float Deep = 1300;

    public bool HitsHeroAt(Vector2 hero) => GroundGeometry.GetDistanceToLine(At, Wind, hero) < R;

    public void Fill(BossPaint.Layer layer, Color color, float share = 1) => layer.Poly(Edge(stackalloc Vector2[9]), color);

    public void Outline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11) =>
        layer.DashPolyline(Edge(stackalloc Vector2[9]), width, color, dash, gap, closed: true);

    /// <summary>Round its front, then along the two lines that touch it.</summary>
    private Span<Vector2> Edge(Span<Vector2> into)
    {
        var way = BossBrain.GetAngle(Wind.X, Wind.Y, At.X, At.Y);
        var half = MathF.Asin(R / MathF.Max(BossBrain.Flat(Wind, At), R));
        var (from, to, last) = (way + half + MathF.PI / 2, way - half + 1.5f * MathF.PI, into.Length - 3);
        for (var i = 0; i <= last; i++) into[i] = BossBrain.GetPointAt(At.X, At.Y, BossBrain.Lerp(from, to, (float)i / last), R);
        into[^2] = BossBrain.GetPointAt(Wind.X, Wind.Y, way - half, Deep);
        into[^1] = BossBrain.GetPointAt(Wind.X, Wind.Y, way + half, Deep);
        return into;
    }
}
