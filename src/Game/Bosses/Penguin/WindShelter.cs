using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Penguin;

/// <summary>The calm area behind a round obstacle, where the hero is safe from wind from one point. Fill always paints all of it.</summary>
internal readonly record struct WindShelter(Vector2 WindOrigin, Vector2 At, float Radius) : IShape
{
    /// <summary>Distance from the origin of the wind to the end of the painted area. The end is outside of the floor.</summary>
    private const float WindLengthPx = 1300;

    public bool Reaches(Vector2 hero) => GroundGeometry.GetDistanceToLine(point: At, from: WindOrigin, to: hero) < Radius;

    public void Fill(BossPaint.Layer layer, Color color, float filledShare = 1) => layer.Poly(GetWindlessAreaOutline(stackalloc Vector2[9]), color);

    public void DashOutline(BossPaint.Layer layer, float width, Color color, float dash = 16, float gap = 11) =>
        layer.DashPolyline(GetWindlessAreaOutline(stackalloc Vector2[9]), width, color, dash, gap, closed: true);

    private Span<Vector2> GetWindlessAreaOutline(Span<Vector2> points)
    {
        // The wind comes from one point. Two straight lines from this point touch the round obstacle on its left and right side. Behind the obstacle,
        // the ground between these lines is calm. The outline of this area begins with an arc around the side of the obstacle that faces the wind.
        var windAngle = BossBrain.GetAngle(WindOrigin.X, WindOrigin.Y, At.X, At.Y);
        var halfAngle = MathF.Asin(Radius / MathF.Max(GroundGeometry.GetDistance(WindOrigin, At), Radius));
        // Seen from the middle of the obstacle, the left line touches it a quarter turn to the left of the line's direction, and the right line a
        // quarter turn to the right. Three quarter turns to the left lead to the same point, but past the side that faces the wind.
        const float QuarterTurn = MathF.PI / 2;
        var (leftLineAngle, rightLineAngle) = (windAngle + halfAngle, windAngle - halfAngle);
        var arcStart = leftLineAngle + QuarterTurn;
        var arcEnd = rightLineAngle + 3 * QuarterTurn;
        var last = points.Length - 3;
        for (var i = 0; i <= last; i++) points[i] = BossBrain.GetPointAt(At.X, At.Y, BossBrain.Lerp(arcStart, arcEnd, (float)i / last), Radius);
        // The last two points are the far ends of the two lines.
        points[^2] = BossBrain.GetPointAt(WindOrigin.X, WindOrigin.Y, rightLineAngle, WindLengthPx);
        points[^1] = BossBrain.GetPointAt(WindOrigin.X, WindOrigin.Y, leftLineAngle, WindLengthPx);
        return points;
    }
}
