using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud.WorldMap;

// The next boss and the mission's ring never leave the view: they wait at its edge, and arrows say which way they lie.
public sealed partial class MapPopup
{
    /// <summary>Room that they keep from the torn paper, and from the buttons.</summary>
    private const float EdgeSignMargin = 76, ButtonMargin = 44;
    /// <summary>How far beyond a sign its arrow stands: clear of the horns.</summary>
    private const float ArrowDistance = 30;
    /// <summary>Steps in which room is looked for along the edge, as seen from the middle.</summary>
    private const float TurnStep = 0.02f;
    /// <summary>So long the map rests before they look for room again.</summary>
    private const float RestSec = 0.33f;

    public MapEdgeArrow bossArrow = null!, missionArrow = null!;

    /// <summary>What is to wait; it's a ring when it has no lair.</summary>
    private readonly List<(Vector2 Place, string Name, Color Color, MapEdgeArrow Way, FieldLairs.Lair? Lair)> edgeSigns = [];
    private Instant lastMovedAt;
    /// <summary>All that waits stands where there is room.</summary>
    private bool areEdgeSignsInPlace;

    private bool IsResting => Clock.UnscaledTime - lastMovedAt > RestSec;

    private void PlaceEdgeSigns()
    {
        areEdgeSignsInPlace = IsResting;
        // Who finds no room beside the other may choose first.
        if (IsResting && !AimEdgeSigns())
        {
            edgeSigns.Reverse();
            AimEdgeSigns();
        }
        foreach (var (place, _, color, way, lair) in edgeSigns)
        {
            if (IsResting) areEdgeSignsInPlace &= way.GlideToAim(Clock.UnscaledDelta);
            var at = GetEdgePosition(place, way.Turn ?? 0);
            var arrow = GetArrowArea(at, place);
            signAreas.Add(arrow);
            (way.Object.IsActive, way.Area.Position) = (true, arrow.Center);
            way.Object.Rotation = float.RadiansToDegrees(MathF.Atan2(place.Y - at.Y, place.X - at.X));
            if (lair != null)
            {
                MarkLair(lair, at, down: false);
                continue;
            }
            way.arrow.Color = color;
            AddRing(at, SignRadius, color);
            ReserveSign(at, SignRadius);
        }
        // While they slide, the name of one would lie on the other's sign.
        foreach (var (place, name, color, way, _) in edgeSigns) WriteName(name, GetEdgePosition(place, way.Turn ?? 0), SignRadius, color, must: true);
    }

    /// <summary>As near to their directions as there is room for the signs, their arrows and their names.</summary>
    /// <returns>Whether there is room for all.</returns>
    private bool AimEdgeSigns()
    {
        var (all, signsBefore, writtenBefore, labelsBefore) = (true, signAreas.Count, nameAreas.Count, labels.Used);
        foreach (var (place, name, color, way, _) in edgeSigns)
        {
            var (turn, gap) = (0f, ArrowDistance);
            while (!Fits(turn) && !Fits(-turn))
            {
                turn += TurnStep;
                if (turn > way.TurnLimit) (turn, gap) = (0, gap - ArrowDistance);
            }
            all &= gap >= 0;

            bool Fits(float turn)
            {
                way.Aim = turn;
                var (at, must) = (GetEdgePosition(place, turn), gap < 0);
                var (sign, arrow) = (Rect.Around(at, new Vector2(2 * SignRadius)), GetArrowArea(at, place));
                if (!must && !(IsFree(sign.Grow(gap), signAreas) && IsFree(arrow.Grow(gap), signAreas) && IsFree(sign, nameAreas) && IsFree(arrow, nameAreas))) return false;
                signAreas.Add(sign);
                signAreas.Add(arrow);
                if (WriteName(name, at, SignRadius, color, must) || must) return true;
                signAreas.RemoveRange(signAreas.Count - 2, 2);
                return false;
            }
        }
        // They only glide there.
        signAreas.RemoveRange(signsBefore, signAreas.Count - signsBefore);
        nameAreas.RemoveRange(writtenBefore, nameAreas.Count - writtenBefore);
        labels.Used = labelsBefore;
        return all;
    }

    /// <summary>Room for the arrow from a mark to its place.</summary>
    private Rect GetArrowArea(Vector2 at, Vector2 place) => Rect.Around(at + Vector2.Normalize(place - at) * (SignRadius + ArrowDistance), new Vector2(ArrowDistance));

    /// <summary>At the edge beside the way to a place.</summary>
    private Vector2 GetEdgePosition(Vector2 place, float turn)
    {
        var middle = markers.Size / 2;
        return KeepInView(middle + 2 * Vector2.Transform(KeepInView(place) - middle, Matrix3x2.CreateRotation(turn)));
    }

    /// <summary>The place itself, or where the way to it leaves the view or meets the buttons.</summary>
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
