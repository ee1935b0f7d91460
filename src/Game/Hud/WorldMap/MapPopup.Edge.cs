using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud.WorldMap;

// Signs at the edge of the map. The next boss and the mission's ring are always shown: if they are outside the view, their sign is at
// the edge, and an arrow shows the direction.
public sealed partial class MapPopup
{
    /// <summary>Distance of the signs at the edge from the torn edge of the paper, in design pixels.</summary>
    private const float EdgeSignMarginPx = 76;
    /// <summary>Distance of the signs at the edge from the buttons, in design pixels.</summary>
    private const float ButtonMarginPx = 44;
    /// <summary>Distance of the arrow from its sign, in design pixels. It is large enough that the arrow doesn't cover the boss's horns.</summary>
    private const float ArrowDistanceFromSignPx = 30;
    /// <summary>Angle between two positions that are tried along the edge, in radians as seen from the centre.</summary>
    private const float EdgeSearchStepRadians = 0.02f;
    /// <summary>The signs look for better positions when the map hasn't moved for this many seconds.</summary>
    private const float SecondsUntilMapCountsAsStill = 0.33f;

    public MapEdgeArrow bossArrow = null!, missionArrow = null!;

    /// <summary>The locations outside the view that have a sign at the edge. Those without a lair belong to a mission.</summary>
    private readonly List<(Vector2 Location, string Name, Color Color, MapEdgeArrow Arrow, FieldLairs.Lair? Lair)> edgeSigns = [];
    private Instant lastMovedAt;
    /// <summary>True when all signs at the edge have reached their target positions.</summary>
    private bool areEdgeSignsInPlace;

    private bool IsStandingStill => Clock.UnscaledTime - lastMovedAt > SecondsUntilMapCountsAsStill;

    private void PlaceEdgeSigns()
    {
        if (IsStandingStill) FindRoomForEdgeSigns();
        areEdgeSignsInPlace = IsStandingStill;
        foreach (var sign in edgeSigns)
        {
            if (IsStandingStill)
            {
                sign.Arrow.MoveTowardsTarget(Clock.UnscaledDelta);
                areEdgeSignsInPlace &= sign.Arrow.IsAtTarget;
            }
            PlaceEdgeSign(sign.Location, sign.Color, sign.Arrow, sign.Lair);
        }
        // Write the names last, because while a sign is sliding, its name could cover the other sign.
        foreach (var sign in edgeSigns)
        {
            var at = GetEdgePosition(sign.Location, sign.Arrow.AsideAngle ?? 0);
            WriteName(sign.Name, at, SignRadius, sign.Color, mayCoverOthers: true);
        }
    }

    /// <summary>Shows a sign and its arrow where the sign is at the moment.</summary>
    /// <param name="lair">The lair that the sign marks. Null for a mission.</param>
    private void PlaceEdgeSign(Vector2 location, Color color, MapEdgeArrow arrow, FieldLairs.Lair? lair)
    {
        var at = GetEdgePosition(location, arrow.AsideAngle ?? 0);
        var arrowArea = GetArrowArea(at, location);
        signAreas.Add(arrowArea);
        (arrow.Object.IsActive, arrow.Area.Position) = (true, arrowArea.Center);
        arrow.Object.Rotation = float.RadiansToDegrees(MathF.Atan2(location.Y - at.Y, location.X - at.X));
        if (lair != null)
        {
            MarkLair(lair, at, isBeaten: false);
            return;
        }
        arrow.image.Color = color;
        AddRing(at, SignRadius, color);
        ReserveSpaceForSign(at, SignRadius);
    }

    /// <summary>Chooses the target positions of the signs at the edge, so that the signs, their arrows and their names have room.</summary>
    private void FindRoomForEdgeSigns()
    {
        if (TryFindRoomForEdgeSigns()) return;
        // The sign that was placed first left no room for the other one. Try again with the other one first.
        edgeSigns.Reverse();
        TryFindRoomForEdgeSigns();
    }

    /// <summary>Chooses a target position for each sign. Returns false if there isn't enough room for all of them.</summary>
    private bool TryFindRoomForEdgeSigns()
    {
        var (signsBefore, namesBefore, labelsBefore) = (signAreas.Count, nameAreas.Count, labels.Used);
        var hasRoom = true;
        foreach (var (location, name, color, arrow, _) in edgeSigns) hasRoom &= TryFindRoomForEdgeSign(location, name, color, arrow);
        // The areas were reserved only to find out whether all signs have room. Free them again, because the signs still have to move there.
        signAreas.RemoveRange(signsBefore, signAreas.Count - signsBefore);
        nameAreas.RemoveRange(namesBefore, nameAreas.Count - namesBefore);
        labels.Used = labelsBefore;
        return hasRoom;
    }

    /// <summary>
    /// Chooses the target position of a sign: as close as possible to the direction of its location, where the sign, its arrow and its name
    /// have room. Returns false if there is no such position. The sign then covers others.
    /// </summary>
    private bool TryFindRoomForEdgeSign(Vector2 location, string name, Color color, MapEdgeArrow arrow)
    {
        // First look for a position with some space around the sign, then for one without.
        for (var gap = ArrowDistanceFromSignPx; gap >= 0; gap -= ArrowDistanceFromSignPx)
        {
            for (var angle = 0f; angle <= arrow.MaxAsideAngle; angle += EdgeSearchStepRadians)
                if (TryAngle(angle, gap, mayCoverOthers: false) || TryAngle(-angle, gap, mayCoverOthers: false)) return true;
        }
        TryAngle(angle: 0, gap: 0, mayCoverOthers: true);
        return false;

        // Reserves the areas of the sign, its arrow and its name at an angle, if they are free.
        bool TryAngle(float angle, float gap, bool mayCoverOthers)
        {
            arrow.TargetAsideAngle = angle;
            var at = GetEdgePosition(location, angle);
            var (sign, arrowArea) = (Rect.Around(at, new Vector2(2 * SignRadius)), GetArrowArea(at, location));
            if (!mayCoverOthers && !(HasRoom(sign, gap) && HasRoom(arrowArea, gap))) return false;
            signAreas.Add(sign);
            signAreas.Add(arrowArea);
            if (WriteName(name, at, SignRadius, color, mayCoverOthers) || mayCoverOthers) return true;
            signAreas.RemoveRange(signAreas.Count - 2, 2);
            return false;
        }
    }

    private bool HasRoom(in Rect area, float gap) => OverlapsNone(area.Grow(gap), signAreas) && OverlapsNone(area, nameAreas);

    /// <summary>Returns the area of the arrow that points from a sign to its location.</summary>
    private Rect GetArrowArea(Vector2 sign, Vector2 location)
    {
        var direction = Vector2.Normalize(location - sign);
        return Rect.Around(sign + direction * (SignRadius + ArrowDistanceFromSignPx), new Vector2(ArrowDistanceFromSignPx));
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
        var (toLocation, room) = (location - middle, middle - new Vector2(EdgeSignMarginPx));
        // Shorten the line from the centre to the location so that it ends at the edge. If the location is inside, keep the whole line.
        var scaleToEdge = MathF.Min(1, MathF.Min(room.X / MathF.Max(MathF.Abs(toLocation.X), 1), room.Y / MathF.Max(MathF.Abs(toLocation.Y), 1)));
        var at = middle + toLocation * scaleToEdge;
        var buttons = ButtonsArea.Grow(ButtonMarginPx);
        if (at.X <= buttons.Left || at.Y >= buttons.Top) return at;
        // The point is on the buttons in the lower right corner. Return the point where the line reaches the left or upper side of their area.
        var (shareToLeftSide, shareToTopSide) = ((buttons.Left - middle.X) / toLocation.X, (buttons.Top - middle.Y) / toLocation.Y);
        return middle + toLocation * MathF.Max(shareToLeftSide, shareToTopSide);
    }
}
