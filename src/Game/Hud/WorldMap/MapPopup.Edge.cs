using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud.WorldMap;

// Signs at the edge of the map. The next boss and the mission's ring are always shown: if they are outside the view, their sign is at
// the edge, and an arrow shows the direction.
public sealed partial class MapPopup
{
    /// <summary>Distance of these signs from the torn edge of the paper, in design pixels.</summary>
    private const float EdgeSignMarginPx = 76;
    /// <summary>Distance of these signs from the buttons, in design pixels.</summary>
    private const float ButtonMarginPx = 44;
    /// <summary>Distance of the arrow from its sign, in design pixels. It is large enough that the arrow doesn't cover the boss's horns.</summary>
    private const float ArrowDistancePx = 30;
    /// <summary>Angle between two positions that are tried along the edge, in radians as seen from the centre.</summary>
    private const float AngleStepRadians = 0.02f;
    /// <summary>The signs look for better positions when the map hasn't moved for this many seconds.</summary>
    private const float StandstillSec = 0.33f;

    public MapEdgeArrow bossArrow = null!, missionArrow = null!;

    /// <summary>The locations outside the view that have a sign at the edge. Those without a lair belong to a mission.</summary>
    private readonly List<(Vector2 Location, string Name, Color Color, MapEdgeArrow Arrow, FieldLairs.Lair? Lair)> edgeSigns = [];
    private Instant lastMovedAt;
    /// <summary>True when all signs at the edge have reached their target positions.</summary>
    private bool areEdgeSignsInPlace;

    private bool IsStandingStill => Clock.UnscaledTime - lastMovedAt > StandstillSec;

    private void PlaceEdgeSigns()
    {
        areEdgeSignsInPlace = IsStandingStill;
        // If there is no room for both signs, try again with the other one first.
        if (IsStandingStill && !ChooseEdgePositions())
        {
            edgeSigns.Reverse();
            ChooseEdgePositions();
        }
        foreach (var (location, _, color, arrow, lair) in edgeSigns)
        {
            if (IsStandingStill) areEdgeSignsInPlace &= arrow.GlideToTarget(Clock.UnscaledDelta);
            var at = GetEdgePosition(location, arrow.Angle ?? 0);
            var arrowArea = GetArrowArea(at, location);
            signAreas.Add(arrowArea);
            (arrow.Object.IsActive, arrow.Area.Position) = (true, arrowArea.Center);
            arrow.Object.Rotation = float.RadiansToDegrees(MathF.Atan2(location.Y - at.Y, location.X - at.X));
            if (lair != null)
            {
                MarkLair(lair, at, isBeaten: false);
                continue;
            }
            arrow.arrow.Color = color;
            AddRing(at, SignRadius, color);
            ReserveSign(at, SignRadius);
        }
        // Write the names last, because while a sign is sliding, its name could cover the other sign.
        foreach (var (location, name, color, arrow, _) in edgeSigns)
            WriteName(name, GetEdgePosition(location, arrow.Angle ?? 0), SignRadius, color, mayCoverOthers: true);
    }

    /// <summary>Chooses the angles of all signs at the edge, so that signs, arrows and names have room.</summary>
    /// <returns>True if there is room for all of them.</returns>
    private bool ChooseEdgePositions()
    {
        var (signsBefore, namesBefore, labelsBefore) = (signAreas.Count, nameAreas.Count, labels.Used);
        var hasRoom = true;
        foreach (var (location, name, color, arrow, _) in edgeSigns) hasRoom &= ChooseEdgePosition(location, name, color, arrow);
        // This was only a test, because the signs still have to move there. Remove the reservations. The present areas are reserved later.
        signAreas.RemoveRange(signsBefore, signAreas.Count - signsBefore);
        nameAreas.RemoveRange(namesBefore, nameAreas.Count - namesBefore);
        labels.Used = labelsBefore;
        return hasRoom;
    }

    /// <summary>Chooses the smallest angle at which there is room for a sign, its arrow and its name.</summary>
    /// <returns>False if there is no room. The sign then covers other signs or names.</returns>
    private bool ChooseEdgePosition(Vector2 location, string name, Color color, MapEdgeArrow arrow)
    {
        // First look for a position with some space around the sign, then for one without.
        for (var gap = ArrowDistancePx; gap >= 0; gap -= ArrowDistancePx)
        {
            for (var angle = 0f; angle <= arrow.AngleLimit; angle += AngleStepRadians)
                if (TryAngle(angle, gap, mayCoverOthers: false) || TryAngle(-angle, gap, mayCoverOthers: false)) return true;
        }
        TryAngle(angle: 0, gap: 0, mayCoverOthers: true);
        return false;

        bool TryAngle(float angle, float gap, bool mayCoverOthers)
        {
            arrow.TargetAngle = angle;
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

    private bool HasRoom(in Rect area, float gap) => IsFree(area.Grow(gap), signAreas) && IsFree(area, nameAreas);

    /// <summary>Returns the area of the arrow that points from a sign to its location.</summary>
    private Rect GetArrowArea(Vector2 sign, Vector2 location)
    {
        var direction = Vector2.Normalize(location - sign);
        return Rect.Around(sign + direction * (SignRadius + ArrowDistancePx), new Vector2(ArrowDistancePx));
    }

    /// <summary>Returns the point at the edge in the direction of a location. The angle turns this direction about the centre of the map.</summary>
    private Vector2 GetEdgePosition(Vector2 location, float angle)
    {
        var middle = markers.Size / 2;
        var fromMiddle = Vector2.Transform(KeepInView(location) - middle, Matrix3x2.CreateRotation(angle));
        // Doubling the distance makes sure that the point is outside, so that KeepInView moves it to the edge.
        return KeepInView(middle + 2 * fromMiddle);
    }

    /// <summary>Returns the location itself, or the point where a line from the centre to the location reaches the edge or the buttons.</summary>
    private Vector2 KeepInView(Vector2 location)
    {
        var middle = markers.Size / 2;
        var (toLocation, room) = (location - middle, middle - new Vector2(EdgeSignMarginPx));
        // Shorten the line from the centre to the location so that it ends at the edge. If the location is inside, keep the whole line.
        var scaleToEdge = MathF.Min(1, MathF.Min(room.X / MathF.Max(MathF.Abs(toLocation.X), 1), room.Y / MathF.Max(MathF.Abs(toLocation.Y), 1)));
        var at = middle + toLocation * scaleToEdge;
        var buttons = ButtonsArea.Grow(ButtonMarginPx);
        if (at.X <= buttons.Left || at.Y >= buttons.Top) return at;
        // The point is on the buttons in the lower right corner. Return the point where the line reaches their area.
        return middle + toLocation * MathF.Max((buttons.Left - middle.X) / toLocation.X, (buttons.Top - middle.Y) / toLocation.Y);
    }
}
