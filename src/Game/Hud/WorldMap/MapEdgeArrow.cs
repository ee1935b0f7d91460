using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>
/// The arrow of a sign at the edge of the map, which stands for a place outside the view. If another sign is in the way, the sign moves
/// aside along the edge. This class keeps the angle by which it has moved, in radians as seen from the centre of the map.
/// </summary>
public sealed class MapEdgeArrow : UiElement
{
    /// <summary>Greatest angle. A sign that is farther aside would seem to mark another place.</summary>
    private const float MaxAngle = 0.87f;
    /// <summary>
    /// The place has to be this many pixels outside the view for each radian. The sign needs this distance to slide back when the place
    /// comes into view.
    /// </summary>
    private const float PxPerRadian = 60;
    /// <summary>Share of the angle that is left after one second, greatest speed in radians a second, and error at which it stops.</summary>
    private const float GlideRemainder = 0.001f, MaxSpeed = 2.5f, MaxAngleError = 0.002f;

    public Image arrow = null!;

    private float distanceBeyondView;

    /// <summary>The present angle. Null until the sign is shown for the first time.</summary>
    public float? Angle { get; private set; }

    /// <summary>The angle at which there is room for the sign.</summary>
    public float TargetAngle { get; set; }

    /// <summary>Greatest angle that is allowed at the present distance.</summary>
    public float AngleLimit => MathF.Min(MaxAngle, distanceBeyondView / PxPerRadian);

    /// <summary>Reduces the angle as the place comes nearer, so that the sign reaches the place when it comes into view.</summary>
    /// <param name="distance">Distance of the place from the view, in pixels. 0 or less if it is inside.</param>
    /// <returns>True if the sign has to be shown at the edge.</returns>
    public bool UpdateDistance(float distance)
    {
        Angle = distance > 0 ? Angle * MathF.Min(1, distance / distanceBeyondView) : 0;
        distanceBeyondView = distance;
        return distance > 0;
    }

    /// <summary>Turns the sign towards its aim. Returns true when it has arrived.</summary>
    public bool GlideToTarget(float seconds)
    {
        var (left, most) = (TargetAngle - Angle ?? 0, MaxSpeed * seconds);
        Angle = MathF.Abs(left) < MaxAngleError ? TargetAngle : Angle + Math.Clamp(left * (1 - MathF.Pow(GlideRemainder, seconds)), -most, most);
        return Angle == TargetAngle;
    }
}
