using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Camp;

/// <summary>Objects in the camp that the hero can't walk through. Each one blocks a flat ellipse on the ground.</summary>
public static class CampBlockers
{
    private const float PushOutFactor = 1.002f;

    private static readonly List<(Vector2 Center, Vector2 Radius)> Ellipses = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(Ellipses.Clear);

    public static void Clear() => Ellipses.Clear();

    public static void Add(Vector2 center, float radiusX, float radiusY) => Ellipses.Add((center, new Vector2(radiusX, radiusY)));

    /// <summary>True when a body with these radii would overlap an ellipse at this position.</summary>
    public static bool Blocked(Vector2 position, float radiusX, float radiusY)
    {
        foreach (var (center, radius) in Ellipses)
            // Divided by the radii, the ellipse becomes a circle with the radius 1.
            if (((position - center) / (radius + new Vector2(radiusX, radiusY))).LengthSquared() < 1) return true;
        return false;
    }

    /// <summary>Returns the position of a body after a step. If an ellipse is in its way, it ends beside the ellipse or at its previous position.</summary>
    /// <param name="hitsTerrain">Returns true for positions in a wall.</param>
    public static Vector2 Slide(Vector2 wantedPosition, Vector2 previousPosition, float radiusX, float radiusY, Func<Vector2, bool> hitsTerrain)
    {
        if (!Blocked(wantedPosition, radiusX, radiusY)) return wantedPosition;
        var position = wantedPosition;
        foreach (var (center, radius) in Ellipses)
        {
            var combinedRadius = radius + new Vector2(radiusX, radiusY);
            // Divided by the radii, the ellipse becomes a circle with the radius 1. The body is outside if its distance is at least 1.
            var offset = (position - center) / combinedRadius;
            var distance = offset.Length();
            if (distance >= 1) continue;
            // At the centre there is no direction in which to push the body out.
            if (distance < 0.0001f)
            {
                position = previousPosition;
                continue;
            }
            // Push the body out of the ellipse, and a little farther (PushOutFactor), because rounding could leave it inside otherwise.
            var pushedOut = center + combinedRadius * (offset / distance) * PushOutFactor;
            position = hitsTerrain(pushedOut) ? previousPosition : pushedOut;
        }
        return Blocked(position, radiusX, radiusY) ? previousPosition : position;
    }
}
