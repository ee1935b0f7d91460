using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud.WorldMap;

// Marks at the edge of the map. Each stands for a location outside the view, and an arrow points there. The next boss and the mission's ring
// always have a mark. While the map stands still, the marks slide apart along the edge until none covers another.
public sealed partial class MapPopup
{
    /// <summary>Distances of the marks from the torn edge of the paper and from the buttons.</summary>
    private const float EdgeMarkMarginPx = 76, ButtonMarginPx = 44;
    /// <summary>Distance between an arrow and its mark. It is large enough that the arrow doesn't cover the boss's horns.</summary>
    private const float ArrowDistanceFromMarkPx = 30;
    /// <summary>Angle between two positions that are tried along the edge, in radians as seen from the centre.</summary>
    private const float MarkPositionSearchStepRadians = 0.02f;
    private const float SecondsUntilMapCountsAsStill = 0.33f;

    public MapEdgeArrow bossArrow = null!, missionArrow = null!;

    /// <summary>The locations outside the view that have a mark at the edge. Those without a lair belong to a mission.</summary>
    private readonly List<(Vector2 Location, string Name, Color Color, MapEdgeArrow Arrow, FieldLairs.Lair? LairOfNextBoss)> edgeMarks = [];
    private Instant lastMovedAt;
    private bool areEdgeMarksInPlace;

    private bool IsMapStandingStill => Clock.UnscaledTime - lastMovedAt > SecondsUntilMapCountsAsStill;

    private void PlaceEdgeMarks()
    {
        areEdgeMarksInPlace = false;
        if (IsMapStandingStill) SlideEdgeMarksApart();
        foreach (var mark in edgeMarks) ShowEdgeMark(mark.Location, mark.Color, mark.Arrow, mark.LairOfNextBoss);
        // Write the names last, above all marks. They may cover a mark, because there may be no free position while the marks slide.
        foreach (var mark in edgeMarks)
        {
            var at = GetEdgePosition(mark.Location, mark.Arrow.SlideAlongEdgeRadians ?? 0);
            WriteName(mark.Name, at, MarkRadius, mark.Color, mayCoverMarks: true);
        }
    }

    /// <summary>Moves the marks at the edge a little towards positions with enough room.</summary>
    private void SlideEdgeMarksApart()
    {
        if (!TryChooseMarkPositions())
        {
            // The mark that was placed first left no room for the other one. Try again with the other one first.
            edgeMarks.Reverse();
            TryChooseMarkPositions();
        }
        areEdgeMarksInPlace = true;
        foreach (var mark in edgeMarks)
        {
            mark.Arrow.MoveTowardsWantedAngle(Clock.UnscaledDeltaSeconds);
            areEdgeMarksInPlace &= mark.Arrow.HasReachedWantedAngle;
        }
    }

    /// <param name="lair">Null if the mark belongs to a mission.</param>
    private void ShowEdgeMark(Vector2 location, Color color, MapEdgeArrow arrow, FieldLairs.Lair? lair)
    {
        var at = GetEdgePosition(location, arrow.SlideAlongEdgeRadians ?? 0);
        var arrowArea = GetArrowArea(at, location);
        markAreas.Add(arrowArea);
        (arrow.Object.IsActive, arrow.Area.Position) = (true, arrowArea.Center);
        arrow.Object.RotationDegrees = float.RadiansToDegrees(MathF.Atan2(location.Y - at.Y, location.X - at.X));
        if (lair != null)
        {
            MarkLair(lair, at, isBeaten: false); // Only the next boss has a mark at the edge.
            return;
        }
        arrow.image.Color = color;
        AddRing(at, MarkRadius, color);
        ReserveMarkArea(at, MarkRadius);
    }

    /// <summary>Chooses a target position for each mark at the edge. Returns false if there isn't enough room for all of them.</summary>
    private bool TryChooseMarkPositions()
    {
        // TryChooseMarkPosition tells the arrow its target position, and reserves the areas there, so that the next mark chooses other ones.
        var (markAreasBefore, nameAreasBefore, labelsBefore) = (markAreas.Count, nameAreas.Count, labels.UsedMarkCount);
        var haveAllRoom = true;
        foreach (var (location, name, color, arrow, _) in edgeMarks) haveAllRoom &= TryChooseMarkPosition(location, name, color, arrow);
        // Remove these reservations again: the marks are still on their way, and ShowEdgeMark reserves the areas where they really are.
        markAreas.RemoveRange(markAreasBefore, markAreas.Count - markAreasBefore);
        nameAreas.RemoveRange(nameAreasBefore, nameAreas.Count - nameAreasBefore);
        labels.UsedMarkCount = labelsBefore;
        return haveAllRoom;
    }

    /// <summary>Chooses the target position of one mark at the edge, and reserves its areas. Returns false if there is no free position.</summary>
    private bool TryChooseMarkPosition(Vector2 location, string name, Color color, MapEdgeArrow arrow)
    {
        // The best position is in the direction of the location (angle 0). If something is there, try positions farther and farther to both sides.
        // First look for one with a gap around the mark, then for one without.
        foreach (var gap in (ReadOnlySpan<float>)[ArrowDistanceFromMarkPx, 0])
        {
            for (var angle = 0f; angle <= arrow.AllowedSlideAlongEdgeRadians; angle += MarkPositionSearchStepRadians)
                if (TryChooseAngle(angle, gap) || TryChooseAngle(-angle, gap)) return true;
        }
        // There is no room. The mark stays in the direction of its location and covers others.
        ChooseAngle(0, mayNameCoverMarks: true);
        return false;

        // Makes an angle the mark's target, and reserves the areas of the mark, its arrow and its name. Returns false if the name has no room.
        bool ChooseAngle(float angle, bool mayNameCoverMarks)
        {
            arrow.WantedSlideAlongEdgeRadians = angle;
            var at = GetEdgePosition(location, angle);
            markAreas.Add(GetMarkArea(at));
            markAreas.Add(GetArrowArea(at, location));
            return WriteName(name, at, MarkRadius, color, mayNameCoverMarks);
        }

        bool TryChooseAngle(float angle, float gap)
        {
            var at = GetEdgePosition(location, angle);
            if (!HasRoom(GetMarkArea(at), gap) || !HasRoom(GetArrowArea(at, location), gap)) return false;
            if (ChooseAngle(angle, mayNameCoverMarks: false)) return true;
            // Without room for the name, remove the two areas that ChooseAngle has added for the mark and its arrow.
            markAreas.RemoveRange(markAreas.Count - 2, 2);
            return false;
        }
    }

    private Rect GetMarkArea(Vector2 center) => Rect.Around(center, new Vector2(2 * MarkRadius));

    private bool HasRoom(in Rect area, float gap) => OverlapsNone(area.Grow(gap), markAreas) && OverlapsNone(area, nameAreas);

    private Rect GetArrowArea(Vector2 mark, Vector2 location)
    {
        var direction = Vector2.Normalize(location - mark);
        return Rect.Around(mark + direction * (MarkRadius + ArrowDistanceFromMarkPx), new Vector2(ArrowDistanceFromMarkPx));
    }

    /// <summary>Returns the point at the edge in the direction of a location. The angle turns this direction about the centre of the map.</summary>
    private Vector2 GetEdgePosition(Vector2 location, float angle)
    {
        var middle = markers.Size / 2;
        var fromMiddle = Vector2.Transform(GetVisiblePointTowards(location) - middle, Matrix3x2.CreateRotation(angle));
        // Doubling the distance makes sure that the point is outside, so that GetVisiblePointTowards moves it to the edge.
        return GetVisiblePointTowards(middle + 2 * fromMiddle);
    }

    /// <summary>
    /// Returns the location itself if it is in the view. Otherwise returns the point where a line from the centre to the location reaches the
    /// edge of the map or its buttons.
    /// </summary>
    private Vector2 GetVisiblePointTowards(Vector2 location)
    {
        var middle = markers.Size / 2;
        var line = location - middle;
        var distanceToEdge = middle - new Vector2(EdgeMarkMarginPx);
        // The share of the line that is on the map: 1 if the location itself is there.
        var shareOnMap = MathF.Min(1, MathF.Min(distanceToEdge.X / MathF.Max(MathF.Abs(line.X), 1), distanceToEdge.Y / MathF.Max(MathF.Abs(line.Y), 1)));
        var end = middle + line * shareOnMap;
        var buttons = ButtonsArea.Grow(ButtonMarginPx);
        var isOnButtons = end.X > buttons.Left && end.Y < buttons.Top;
        return isOnButtons ? FindWhereLineReachesButtons(middle, line, buttons) : end;
    }

    private static Vector2 FindWhereLineReachesButtons(Vector2 start, Vector2 direction, Rect buttons)
    {
        // The buttons are in the lower right corner. The line reaches them as soon as it is both to the right of their left side and below their
        // upper side. So take the later of these two points.
        var shareToLeftSide = (buttons.Left - start.X) / direction.X;
        var shareToUpperSide = (buttons.Top - start.Y) / direction.Y;
        return start + direction * MathF.Max(shareToLeftSide, shareToUpperSide);
    }
}
