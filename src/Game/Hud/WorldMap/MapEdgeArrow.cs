using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>
/// An arrow at the edge of the map that points from a mark to its location outside the view. It also keeps how far the mark has moved aside
/// along the edge, because another mark was in the way: the angle between the mark and the location, seen from the centre of the map.
/// </summary>
public sealed class MapEdgeArrow : UiElement
{
    /// <summary>A mark never moves farther aside than this. Otherwise it would seem to mark another location.</summary>
    private const float MaxSlideAlongEdgeRadians = 0.87f;
    /// <summary>A mark may move aside by one radian for each 60 pixels between its location and the view, so not at all in the view.</summary>
    private const float PxBeyondViewPerSlideRadian = 60;
    /// <summary>Share of the remaining angle that is left after one second of moving aside.</summary>
    private const float RemainingAngleShareAfterOneSecond = 0.001f;
    private const float MaxRadiansPerSecond = 2.5f;
    private const float ArrivalToleranceRadians = 0.002f;

    public Image image = null!;

    private float distanceBeyondView;

    /// <summary>How far the mark has moved aside. Null until it is shown for the first time.</summary>
    public float? SlideAlongEdgeRadians { get; private set; }

    public float WantedSlideAlongEdgeRadians { get; set; }

    /// <summary>How far the mark may move aside now. The limit shrinks as its location comes nearer.</summary>
    public float AllowedSlideAlongEdgeRadians => MathF.Min(MaxSlideAlongEdgeRadians, distanceBeyondView / PxBeyondViewPerSlideRadian);

    public bool IsLocationOutsideView => distanceBeyondView > 0;

    public bool HasReachedWantedAngle => SlideAlongEdgeRadians == WantedSlideAlongEdgeRadians;

    /// <summary>Call this when the map has moved. The mark moves back to the right direction as its location comes nearer.</summary>
    /// <param name="distance">Distance of the location from the view, in pixels. 0 or less if it is in the view.</param>
    public void UpdateDistanceBeyondView(float distance)
    {
        SlideAlongEdgeRadians = distance > 0 ? SlideAlongEdgeRadians * MathF.Min(1, distance / distanceBeyondView) : 0;
        distanceBeyondView = distance;
    }

    public void MoveTowardsWantedAngle(float dt)
    {
        var (remainingAngle, maxStep) = (WantedSlideAlongEdgeRadians - SlideAlongEdgeRadians ?? 0, MaxRadiansPerSecond * dt);
        var step = Math.Clamp(remainingAngle * (1 - MathF.Pow(RemainingAngleShareAfterOneSecond, dt)), -maxStep, maxStep);
        SlideAlongEdgeRadians = MathF.Abs(remainingAngle) < ArrivalToleranceRadians ? WantedSlideAlongEdgeRadians : SlideAlongEdgeRadians + step;
    }
}
