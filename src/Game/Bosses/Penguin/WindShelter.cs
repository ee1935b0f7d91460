using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Penguin;

/// <summary>Ground behind a round thing that protects the hero from wind. The wind comes from one point.</summary>
internal readonly record struct WindShelter(Vector2 WindOrigin, Vector2 At, float Radius) : IShape
{
    /// <summary>Length of the painted area. It ends outside of the floor.</summary>
    private const float PaintedLengthPx = 1300;

    public bool HitsHeroAt(Vector2 hero) => GroundGeometry.GetDistanceToLine(At, WindOrigin, hero) < Radius;

    public void Fill(BossPaint.Layer layer, Color color, float share = 1) => layer.Poly(GetCalmAreaOutline(stackalloc Vector2[9]), color);

    public void Outline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11) =>
        layer.DashPolyline(GetCalmAreaOutline(stackalloc Vector2[9]), width, color, dash, gap, closed: true);

    /// <summary>Returns the corners of the area: an arc around the front of the thing, and the ends of the two lines that touch it.</summary>
    private Span<Vector2> GetCalmAreaOutline(Span<Vector2> points)
    {
        var angle = BossBrain.GetAngle(WindOrigin.X, WindOrigin.Y, At.X, At.Y);
        var halfAngle = MathF.Asin(Radius / MathF.Max(BossBrain.Flat(WindOrigin, At), Radius));
        var arcStart = angle + halfAngle + MathF.PI / 2;
        var arcEnd = angle - halfAngle + 1.5f * MathF.PI;

        // The last two points are the far corners. All others lie on the arc.
        var last = points.Length - 3;
        for (var i = 0; i <= last; i++) points[i] = BossBrain.GetPointAt(At.X, At.Y, BossBrain.Lerp(arcStart, arcEnd, (float)i / last), Radius);
        points[^2] = BossBrain.GetPointAt(WindOrigin.X, WindOrigin.Y, angle - halfAngle, PaintedLengthPx);
        points[^1] = BossBrain.GetPointAt(WindOrigin.X, WindOrigin.Y, angle + halfAngle, PaintedLengthPx);
        return points;
    }
}
