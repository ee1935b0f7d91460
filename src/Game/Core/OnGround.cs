namespace Lampwarren.Game.Core;

/// <summary>Measures along the ground, which is drawn squashed. They hold for cells as for design pixels.</summary>
public static class OnGround
{
    /// <summary>How far apart two points are.</summary>
    public static float Distance(Vector2 a, Vector2 b) => Unsquashed(b - a).Length();

    /// <summary>From a point to the line between two others.</summary>
    public static float ToLine(Vector2 point, Vector2 from, Vector2 to)
    {
        Vector2 way = Unsquashed(point - from), line = Unsquashed(to - from);
        var length = line.LengthSquared();
        return Vector2.Distance(way, line * Math.Clamp(Vector2.Dot(way, line) / (length > 0 ? length : 1), 0, 1));
    }

    /// <summary>A way as it is on the ground itself.</summary>
    public static Vector2 Unsquashed(Vector2 way) => way with { Y = way.Y / GameUnits.FloorSquash };
}
