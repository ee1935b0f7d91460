using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>
/// The arrow of a mark at the edge of the map. The mark stands for a location outside the view, and the arrow points there. If another
/// mark is in the way, the mark moves aside along the edge. This class keeps how far it has moved aside, as an angle in radians, seen from
/// the centre of the map. 0 is exactly in the direction of the location.
/// </summary>
public sealed class MapEdgeArrow : UiElement
{
    /// <summary>A mark never moves farther aside than this. Otherwise it would seem to mark another location.</summary>
    private const float MaxShiftAlongEdgeRadians = 0.87f;
    /// <summary>
    /// The farther its location is outside the view, the farther a mark may move aside: one radian for each 60 pixels. So it points in the right
    /// direction again when the location comes into view.
    /// </summary>
    private const float DistancePxPerShiftRadian = 60;
    /// <summary>Share of the remaining angle that is left after one second of moving aside.</summary>
    private const float RemainingAngleShareAfterOneSecond = 0.001f;
    private const float MaxRadiansPerSecond = 2.5f;
    private const float ArrivalToleranceRadians = 0.002f;

    public Image image = null!;

    private float distanceBeyondView;

    /// <summary>How far the mark has moved aside. Null until it is shown for the first time.</summary>
    public float? ShiftAlongEdgeRadians { get; private set; }

    public float WantedShiftAlongEdgeRadians { get; set; }

    /// <summary>How far the mark may move aside now. The limit shrinks as its location comes nearer.</summary>
    public float AllowedShiftAlongEdgeRadians => MathF.Min(MaxShiftAlongEdgeRadians, distanceBeyondView / DistancePxPerShiftRadian);

    public bool IsLocationOutsideView => distanceBeyondView > 0;

    public bool HasReachedWantedShift => ShiftAlongEdgeRadians == WantedShiftAlongEdgeRadians;

    /// <summary>Call this when the map has moved. The mark moves back to the right direction as its location comes nearer.</summary>
    /// <param name="distance">Distance of the location from the view, in pixels. 0 or less if it is in the view.</param>
    public void UpdateDistance(float distance)
    {
        ShiftAlongEdgeRadians = distance > 0 ? ShiftAlongEdgeRadians * MathF.Min(1, distance / distanceBeyondView) : 0;
        distanceBeyondView = distance;
    }

    public void MoveTowardsWantedShift(float dt)
    {
        var (remainingAngle, maxStep) = (WantedShiftAlongEdgeRadians - ShiftAlongEdgeRadians ?? 0, MaxRadiansPerSecond * dt);
        var step = Math.Clamp(remainingAngle * (1 - MathF.Pow(RemainingAngleShareAfterOneSecond, dt)), -maxStep, maxStep);
        ShiftAlongEdgeRadians = MathF.Abs(remainingAngle) < ArrivalToleranceRadians ? WantedShiftAlongEdgeRadians : ShiftAlongEdgeRadians + step;
    }
}
