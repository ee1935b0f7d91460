using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud.WorldMap;

// Signs at the edge of the map. The next boss and the mission's ring are always shown: if they are outside the view, their sign is at
// the edge, and an arrow shows the direction.
public sealed partial class MapPopup
{
    /// <summary>Distances of these signs from the torn paper edge, and from the buttons.</summary>
    private const float EdgeSignMargin = 76, ButtonMargin = 44;
    /// <summary>Distance of the arrow from its sign. It is far enough to keep clear of the boss's horns.</summary>
    private const float ArrowDistance = 30;
    /// <summary>Angle between two positions that are tried along the edge, in radians as seen from the centre.</summary>
    private const float AngleStep = 0.02f;
    /// <summary>Seconds for which the map must not move before the signs look for better positions.</summary>
    private const float RestSec = 0.33f;

    public MapEdgeArrow bossArrow = null!, missionArrow = null!;

    /// <summary>The places outside the view. Those without a lair are rings of a mission.</summary>
    private readonly List<(Vector2 Place, string Name, Color Color, MapEdgeArrow Arrow, FieldLairs.Lair? Lair)> edgeSigns = [];
    private Instant lastMovedAt;
    /// <summary>True when all signs at the edge have arrived where there is room for them.</summary>
    private bool areEdgeSignsInPlace;

    private bool IsResting => Clock.UnscaledTime - lastMovedAt > RestSec;

    private void PlaceEdgeSigns()
    {
        areEdgeSignsInPlace = IsResting;
        // If there is no room for both signs, try again with the other one first.
        if (IsResting && !ChooseEdgePositions())
        {
            edgeSigns.Reverse();
            ChooseEdgePositions();
        }
        foreach (var (place, _, color, arrow, lair) in edgeSigns)
        {
            if (IsResting) areEdgeSignsInPlace &= arrow.GlideToTarget(Clock.UnscaledDelta);
            var at = GetEdgePosition(place, arrow.Angle ?? 0);
            var arrowArea = GetArrowArea(at, place);
            signAreas.Add(arrowArea);
            (arrow.Object.IsActive, arrow.Area.Position) = (true, arrowArea.Center);
            arrow.Object.Rotation = float.RadiansToDegrees(MathF.Atan2(place.Y - at.Y, place.X - at.X));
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
        foreach (var (place, name, color, arrow, _) in edgeSigns)
            WriteName(name, GetEdgePosition(place, arrow.Angle ?? 0), SignRadius, color, must: true);
    }

    /// <summary>Chooses the angles of all signs at the edge, so that signs, arrows and names have room.</summary>
    /// <returns>True if there is room for all of them.</returns>
    private bool ChooseEdgePositions()
    {
        var (signsBefore, namesBefore, labelsBefore) = (signAreas.Count, nameAreas.Count, labels.Used);
        var hasRoom = true;
        foreach (var (place, name, color, arrow, _) in edgeSigns) hasRoom &= ChooseEdgePosition(place, name, color, arrow);
        // The signs still have to slide to their aims. So remove what was reserved there, and reserve their present areas later.
        signAreas.RemoveRange(signsBefore, signAreas.Count - signsBefore);
        nameAreas.RemoveRange(namesBefore, nameAreas.Count - namesBefore);
        labels.Used = labelsBefore;
        return hasRoom;
    }

    /// <summary>Chooses the smallest angle at which there is room for a sign, its arrow and its name.</summary>
    /// <returns>False if there is no room. The sign then covers others.</returns>
    private bool ChooseEdgePosition(Vector2 place, string name, Color color, MapEdgeArrow arrow)
    {
        // First look for a position with some space around the sign, then for one without.
        for (var gap = ArrowDistance; gap >= 0; gap -= ArrowDistance)
        {
            for (var angle = 0f; angle <= arrow.AngleLimit; angle += AngleStep)
                if (TryAim(angle, gap, must: false) || TryAim(-angle, gap, must: false)) return true;
        }
        TryAim(angle: 0, gap: 0, must: true);
        return false;

        bool TryAim(float angle, float gap, bool must)
        {
            arrow.TargetAngle = angle;
            var at = GetEdgePosition(place, angle);
            var (sign, arrowArea) = (Rect.Around(at, new Vector2(2 * SignRadius)), GetArrowArea(at, place));
            if (!must && !(HasRoom(sign, gap) && HasRoom(arrowArea, gap))) return false;
            signAreas.Add(sign);
            signAreas.Add(arrowArea);
            if (WriteName(name, at, SignRadius, color, must) || must) return true;
            signAreas.RemoveRange(signAreas.Count - 2, 2);
            return false;
        }
    }

    private bool HasRoom(in Rect area, float gap) => IsFree(area.Grow(gap), signAreas) && IsFree(area, nameAreas);

    /// <summary>Returns the area of the arrow that points from a sign to its place.</summary>
    private Rect GetArrowArea(Vector2 sign, Vector2 place)
    {
        var direction = Vector2.Normalize(place - sign);
        return Rect.Around(sign + direction * (SignRadius + ArrowDistance), new Vector2(ArrowDistance));
    }

    /// <summary>Returns the point at the edge in the direction of a place. The angle turns this direction about the centre of the map.</summary>
    private Vector2 GetEdgePosition(Vector2 place, float angle)
    {
        var middle = markers.Size / 2;
        return KeepInView(middle + 2 * Vector2.Transform(KeepInView(place) - middle, Matrix3x2.CreateRotation(angle)));
    }

    /// <summary>Returns the place itself, or the point where a line from the centre to the place reaches the edge or the buttons.</summary>
    private Vector2 KeepInView(Vector2 place)
    {
        var middle = markers.Size / 2;
        var (way, room) = (place - middle, middle - new Vector2(EdgeSignMargin));
        var at = middle + way * MathF.Min(1, MathF.Min(room.X / MathF.Max(MathF.Abs(way.X), 1), room.Y / MathF.Max(MathF.Abs(way.Y), 1)));
        var corner = ButtonsArea.Grow(ButtonMargin);
        if (at.X <= corner.Left || at.Y >= corner.Top) return at;
        return middle + way * MathF.Max((corner.Left - middle.X) / way.X, (corner.Top - middle.Y) / way.Y);
    }
}
