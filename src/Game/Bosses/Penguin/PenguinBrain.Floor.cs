using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Penguin;

// Paints the warnings on the ground. Red is danger, green is shelter.
public sealed partial class PenguinBrain
{
    private static readonly Color RedColor = BossPaint.Rgba(224, 72, 72, 1), IceMinionRimColor = C("#8fd0ffee"), AimedIcicleRimColor = C("#ff5a4aee"),
        StrongDangerEdgeColor = C("#ffb3a6ee"), LandingShadowColor = BossPaint.Rgba(30, 40, 60, 0.35f),
        BlizzardEdgeColor = C("#ffffffcc"), BlizzardSnowColor = BossPaint.Rgba(210, 240, 255, 0.3f), IceWarningFillColor = C("#e0484888");

    /// <summary>Darker than usual, because ice is light. The green shelters would be hard to see on a lighter red.</summary>
    protected override Color WarningFillColor => IceWarningFillColor;

    public override void Floor(BossPaint.Layer layer)
    {
        foreach (var lane in snowballLanes) PaintLaneWarning(layer, lane);
        // The way ahead of a ball stays marked. Otherwise a hero who stepped aside could step back too early.
        foreach (var ball in snowballs) PaintWarning(layer, ball.PathAhead, progress: 1);
        foreach (var wall in snowWalls)
        {
            PaintAvalancheWarning(layer, wall);
            PaintShelters(layer, wall);
        }
        if (Boss.State is "galeIce" or "gale") PaintGaleWarnings(layer);
        // In these states, the hero has to enter a ring, crystals close it, and he has to leave it before it freezes.
        if (Boss.State is "prisonSafe" or "prisonSet" or "prisonEscape" or "prisonBlast") PaintPrisonRing(layer);
        foreach (var trap in traps) trap.HitArea.Fill(layer, DangerColor.Fade(GetTrapAlpha(trap)));
        foreach (var icicle in bigIcicles)
            if (icicle.HasLandingSpot) PaintImpactWarning(layer, icicle.HitArea, icicle.AgeSeconds / BigIcicleWarningSeconds, icicle.IsAimedAtHero
                ? AimedIcicleRimColor : null);
        if (Boss.State is "leapAim" or "leapLock" or "leapFall") PaintLeapLandingWarning(layer);
        // The penguin slides to the place from which it will create the ice prison.
        if (Boss.State == "prisonSlide") PaintWarning(layer, new Band(BossPosition, SlideTarget, Boss.GetTouchArea(BossPosition).R), progress: 1);
        foreach (var icicle in icicles)
            if (icicle.AgeSeconds >= 0)
                PaintImpactWarning(layer, icicle.HitArea, icicle.AgeSeconds / IcicleWarningSecondsByDifficulty[Difficulty], icicle.HasMinionInside
                    ? IceMinionRimColor : null);
        if (Boss.State is "blizzWarn" or "blizz") PaintBlizzardFloor(layer);
    }

    private float ArrowAlpha => 0.55f + 0.4f * Time.GetWave(radiansPerSecond: 12);

    private void PaintLaneWarning(BossPaint.Layer layer, Lane lane)
    {
        // Less than 1, because a full warning flickers. It must not do so before the ball is there.
        PaintWarning(layer, lane.Path, MathF.Min(lane.ElapsedSeconds / LaneWarningSeconds, 0.99f));
        var (color, start, isForward) = (Color.White.WithAlpha(ArrowAlpha), lane.Path.At, lane.DirectionSign > 0);
        if (lane.IsVertical) Arrow(layer, start.X, isForward ? Area.Bottom + 20 : Area.Top - 30, lane.DirectionSign * MathF.PI / 2, halfLength: 30, color);
        else Arrow(layer, isForward ? Area.Left + 39 : Area.Right - 39, start.Y, isForward ? 0 : MathF.PI, halfLength: 30, color);
    }

    private void PaintAvalancheWarning(BossPaint.Layer layer, SnowWall wall)
    {
        ClipToFloor(layer);
        var growth = 0.08f * MathF.Min(wall.AgeSeconds / SnowWallWarningSeconds[Difficulty], 1);
        var flicker = 0.06f * Time.GetWave(radiansPerSecond: 18);
        wall.PathAhead.Fill(layer, RedColor.WithAlpha(0.6f + growth + flicker));
        EndClip(layer);
        if (wall.IsMoving) return;
        var color = Color.White.WithAlpha(ArrowAlpha);
        // Three arrows are side by side at the edge from which the wall will come, and point in its direction.
        var isFromLeft = wall.DirectionSign > 0;
        for (var i = 0; i < 3; i++)
        {
            var shareOfEdge = i / 2f;
            var (xAtUpperEdge, yAtSide) = (Lerp(Area.Left + 81, Area.Right - 81, shareOfEdge), Lerp(Area.Bottom + 97, Area.Top - 97, shareOfEdge));
            if (wall.IsPathVertical) Arrow(layer, xAtUpperEdge, Area.Top - 23, angle: -MathF.PI / 2, halfLength: 30, color);
            else Arrow(layer, isFromLeft ? Area.Left + 39 : Area.Right - 39, yAtSide, angle: isFromLeft ? 0 : MathF.PI, halfLength: 30, color);
        }
    }

    private void PaintShelters(BossPaint.Layer layer, SnowWall wall)
    {
        // Mark the shelters until the snow has passed them, because a hero on ice can slide out of a shelter without noticing it.
        ClipToFloor(layer);
        foreach (var pillar in pillars)
        {
            if (pillar.RiseProgress < MinRiseProgressForShelter) continue;
            var shelter = GetShelter(pillar, wall);
            // Find the edge of the shelter that the wall reaches last. A wall from above reaches the lower edge last.
            float lastEdge;
            if (wall.IsPathVertical) lastEdge = shelter.Area.Bottom;
            else lastEdge = wall.DirectionSign > 0 ? shelter.Area.Right : shelter.Area.Left;
            // DirectionSign is −1 for a wall that moves left or down. So the distance is positive until any wall reaches the edge.
            var remainingDistance = (lastEdge - wall.PositionAlongPath) * wall.DirectionSign;
            if (remainingDistance > 0) shelter.Fill(layer, SafeColor.WithAlpha(0.55f));
        }
        EndClip(layer);
    }

    /// <summary>Paints a shadow that grows while it follows the hero. As soon as the landing spot is fixed, a red warning replaces it.</summary>
    private void PaintLeapLandingWarning(BossPaint.Layer layer)
    {
        if (Boss.State == "leapAim")
        {
            var shadowSize = 1 - 0.55f * MathF.Max(StateSecondsLeft, 0) / LeapAimSeconds;
            LandingArea.Fill(layer, LandingShadowColor, shadowSize);
            LandingArea.DashOutline(layer, 5.5f, StrongDangerEdgeColor);
        }
        else PaintWarning(layer, LandingArea, progress: 1);
    }

    private void PaintBlizzardFloor(BossPaint.Layer layer)
    {
        var isBlowing = Boss.State == "blizz";
        var progress = isBlowing ? 1 : 1 - MathF.Max(StateSecondsLeft, 0) / BlizzardWarningSecondsByDifficulty[Difficulty];
        PaintWarning(layer, BlizzardArea, progress, isBlowing ? BlizzardEdgeColor : null);
        ClipToFloor(layer);
        if (isBlowing) BlizzardArea.Fill(layer, BlizzardSnowColor);
        foreach (var pillar in pillars)
        {
            var isPillarInBlizzard = BlizzardArea.Reaches(pillar.Position);
            if (pillar.RiseProgress >= MinRiseProgressForShelter && isPillarInBlizzard) GetWindShelter(pillar).Fill(layer, SafeColor.WithAlpha(0.55f));
        }
        EndClip(layer);
    }
}
