namespace Lampwarren.Game.Core;

/// <summary>
/// Measures distances on the ground. The screen shows the ground at an angle, so vertical distances look shorter than they are. Points
/// may be in any unit, such as cells or design pixels; the result has the same unit.
/// </summary>
public static class GroundGeometry
{
    public static float GetDistance(Vector2 a, Vector2 b) => Unsquash(b - a).Length();

    public static float GetDistanceToLine(Vector2 point, Vector2 from, Vector2 to)
    {
        Vector2 offset = Unsquash(point - from), line = Unsquash(to - from);
        var lengthSquared = line.LengthSquared();
        var share = Math.Clamp(Vector2.Dot(offset, line) / (lengthSquared > 0 ? lengthSquared : 1), 0, 1);
        return Vector2.Distance(offset, line * share);
    }

    /// <summary>Converts an offset between two points as drawn into their real offset on the ground.</summary>
    public static Vector2 Unsquash(Vector2 offset) => offset with { Y = offset.Y / GameUnits.GroundYScale };
}
