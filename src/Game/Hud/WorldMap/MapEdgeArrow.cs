using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>
/// The arrow of a sign at the edge of the map. The sign stands for a location outside the view. If another sign is in the way, the sign
/// moves aside along the edge. This class keeps the angle by which it has moved, in radians as seen from the centre of the map.
/// </summary>
public sealed class MapEdgeArrow : UiElement
{
    /// <summary>Greatest angle. A sign that has moved farther aside would seem to mark another location.</summary>
    private const float MaxAngleRadians = 0.87f;
    /// <summary>
    /// For each radian that a sign has moved aside, its location has to be this many pixels outside the view. The sign needs this distance
    /// to slide back until the location comes into view.
    /// </summary>
    private const float PxPerRadian = 60;
    /// <summary>Share of the remaining angle that is left after one second.</summary>
    private const float GlideRemainder = 0.001f;
    /// <summary>Greatest speed of a sign, in radians a second.</summary>
    private const float MaxRadiansPerSecond = 2.5f;
    /// <summary>When a sign is this close to its target angle, it has arrived. In radians.</summary>
    private const float MaxAngleErrorRadians = 0.002f;

    public Image arrow = null!;

    private float distanceBeyondView;

    /// <summary>The present angle. Null until the sign is shown for the first time.</summary>
    public float? Angle { get; private set; }

    /// <summary>The angle at which there is room for the sign.</summary>
    public float TargetAngle { get; set; }

    /// <summary>Greatest angle that is allowed at the location's present distance.</summary>
    public float AngleLimit => MathF.Min(MaxAngleRadians, distanceBeyondView / PxPerRadian);

    /// <summary>Reduces the angle as the location comes nearer, so that the sign is exactly there when the location comes into view.</summary>
    /// <param name="distance">Distance of the location from the view, in pixels. 0 or less if it is in the view.</param>
    /// <returns>True if the sign has to be shown at the edge.</returns>
    public bool UpdateDistance(float distance)
    {
        Angle = distance > 0 ? Angle * MathF.Min(1, distance / distanceBeyondView) : 0;
        distanceBeyondView = distance;
        return distance > 0;
    }

    /// <summary>Moves the sign towards its target angle. Returns true when it has arrived.</summary>
    public bool GlideToTarget(float seconds)
    {
        var (remainingAngle, maxStep) = (TargetAngle - Angle ?? 0, MaxRadiansPerSecond * seconds);
        var step = Math.Clamp(remainingAngle * (1 - MathF.Pow(GlideRemainder, seconds)), -maxStep, maxStep);
        Angle = MathF.Abs(remainingAngle) < MaxAngleErrorRadians ? TargetAngle : Angle + step;
        return Angle == TargetAngle;
    }
}
