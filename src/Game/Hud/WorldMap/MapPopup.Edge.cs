using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud.WorldMap;

// The next boss and the mission's ring never leave the view: they wait at its edge, and arrows say which way they lie.
public sealed partial class MapPopup
{
    /// <summary>Room that they keep from the torn paper, and from the buttons.</summary>
    private const float WaitRim = 76, ButtonRim = 44;
    /// <summary>How far beyond a sign its arrow stands: clear of the horns.</summary>
    private const float WayOut = 30;
    /// <summary>Steps in which room is looked for along the edge, as seen from the middle.</summary>
    private const float TurnStep = 0.02f;
    /// <summary>So long the map rests before they look for room again.</summary>
    private const float Pause = 0.33f;

    public MapWay bossWay = null!, ringWay = null!;

    /// <summary>What is to wait; it's a ring when it has no lair.</summary>
    private readonly List<(Vector2 Place, string Name, Color Color, MapWay Way, FieldLairs.Lair? Lair)> beyond = [];
    private Instant moved;
    /// <summary>All that waits stands where there is room.</summary>
    private bool settled;

    private bool Rests => Clock.UnscaledTime - moved > Pause;

    private void MarkBeyond()
    {
        settled = Rests;
        // Who finds no room beside the other may choose first.
        if (Rests && !FindRoom())
        {
            beyond.Reverse();
            FindRoom();
        }
        foreach (var (place, _, color, way, lair) in beyond)
        {
            if (Rests) settled &= way.GlideToAim(Clock.UnscaledDelta);
            var at = Along(place, way.Turn ?? 0);
            var arrow = Arrow(at, place);
            signs.Add(arrow);
            (way.Object.IsActive, way.Area.Position) = (true, arrow.Center);
            way.Object.Rotation = float.RadiansToDegrees(MathF.Atan2(place.Y - at.Y, place.X - at.X));
            if (lair != null)
            {
                MarkLair(lair, at, down: false);
                continue;
            }
            way.arrow.Color = color;
            Ghost(at, Badge, color);
            Keep(at, Badge);
        }
        // While they slide, the name of one would lie on the other's sign.
        foreach (var (place, name, color, way, _) in beyond) Write(name, Along(place, way.Turn ?? 0), Badge, color, must: true);
    }

    /// <summary>As near to their directions as there is room for the signs, their arrows and their names.</summary>
    /// <returns>Whether there is room for all.</returns>
    private bool FindRoom()
    {
        var (all, signsBefore, writtenBefore, labelsBefore) = (true, signs.Count, written.Count, labels.Used);
        foreach (var (place, name, color, way, _) in beyond)
        {
            var (turn, gap) = (0f, WayOut);
            while (!Fits(turn) && !Fits(-turn))
            {
                turn += TurnStep;
                if (turn > way.MostTurn) (turn, gap) = (0, gap - WayOut);
            }
            all &= gap >= 0;

            bool Fits(float turn)
            {
                way.Aim = turn;
                var (at, must) = (Along(place, turn), gap < 0);
                var (sign, arrow) = (Rect.Around(at, new Vector2(2 * Badge)), Arrow(at, place));
                if (!must && !(IsFree(sign.Grow(gap), signs) && IsFree(arrow.Grow(gap), signs) && IsFree(sign, written) && IsFree(arrow, written))) return false;
                signs.Add(sign);
                signs.Add(arrow);
                if (Write(name, at, Badge, color, must) || must) return true;
                signs.RemoveRange(signs.Count - 2, 2);
                return false;
            }
        }
        // They only glide there.
        signs.RemoveRange(signsBefore, signs.Count - signsBefore);
        written.RemoveRange(writtenBefore, written.Count - writtenBefore);
        labels.Used = labelsBefore;
        return all;
    }

    /// <summary>Room for the arrow from a mark to its place.</summary>
    private Rect Arrow(Vector2 at, Vector2 place) => Rect.Around(at + Vector2.Normalize(place - at) * (Badge + WayOut), new Vector2(WayOut));

    /// <summary>At the edge beside the way to a place.</summary>
    private Vector2 Along(Vector2 place, float turn)
    {
        var middle = markers.Size / 2;
        return Edge(middle + 2 * Vector2.Transform(Edge(place) - middle, Matrix3x2.CreateRotation(turn)));
    }

    /// <summary>The place itself, or where the way to it leaves the view or meets the buttons.</summary>
    private Vector2 Edge(Vector2 place)
    {
        var middle = markers.Size / 2;
        var (way, room) = (place - middle, middle - new Vector2(WaitRim));
        var at = middle + way * MathF.Min(1, MathF.Min(room.X / MathF.Max(MathF.Abs(way.X), 1), room.Y / MathF.Max(MathF.Abs(way.Y), 1)));
        var corner = Buttons.Grow(ButtonRim);
        if (at.X <= corner.Left || at.Y >= corner.Top) return at;
        return middle + way * MathF.Max((corner.Left - middle.X) / way.X, (corner.Top - middle.Y) / way.Y);
    }
}
