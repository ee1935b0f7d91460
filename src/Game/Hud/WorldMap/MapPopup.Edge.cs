using Lampwarren.Engine.Drawing;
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
    private const float Turn = 0.02f;

    public Image bossWay = null!, ringWay = null!;

    /// <summary>What is to wait; it's a ring when it has no lair.</summary>
    private readonly List<(Vector2 Place, string Name, Color Color, Image Way, FieldLairs.Lair? Lair)> beyond = [];

    private void MarkBeyond()
    {
        foreach (var (place, name, color, way, lair) in beyond)
        {
            var at = FindRoom(place, name, color, way);
            way.Object.Active = true;
            way.Object.Rotation = float.RadiansToDegrees(MathF.Atan2(place.Y - at.Y, place.X - at.X));
            if (lair != null)
            {
                MarkLair(lair, at, down: false);
                continue;
            }
            way.Color = color;
            Ghost(at, Badge, color);
            Keep(at, Badge);
        }
    }

    /// <summary>As near as there is room for the sign, its arrow and its name.</summary>
    private Vector2 FindRoom(Vector2 place, string name, Color color, Image way)
    {
        var (edge, middle) = (Edge(place), markers.Size / 2);
        for (var turn = 0f; turn < MathF.PI; turn += Turn)
        {
            if (Fits(Along(turn), must: false)) return Along(turn);
            if (Fits(Along(-turn), must: false)) return Along(-turn);
        }
        Fits(edge, must: true);
        return edge;

        Vector2 Along(float turn) => turn == 0 ? edge : Edge(middle + 2 * Vector2.Transform(edge - middle, Matrix3x2.CreateRotation(turn)));

        bool Fits(Vector2 at, bool must)
        {
            way.Area.Position = at + Vector2.Normalize(place - at) * (Badge + WayOut);
            var (sign, arrow) = (Rect.Around(at, new Vector2(2 * Badge)), Rect.Around(way.Area.Position, new Vector2(WayOut)));
            if (!must && !(IsFree(sign.Grow(WayOut), signs) && IsFree(sign, written) && IsFree(arrow, written))) return false;
            signs.Add(arrow);
            if (Write(name, at, Badge, color, must)) return true;
            signs.RemoveAt(signs.Count - 1);
            return false;
        }
    }

    /// <summary>The place itself, or where the way to it leaves the view.</summary>
    private Vector2 Edge(Vector2 place)
    {
        var middle = markers.Size / 2;
        var (way, room) = (place - middle, middle - new Vector2(WaitRim));
        var at = middle + way * MathF.Min(1, MathF.Min(room.X / MathF.Max(MathF.Abs(way.X), 1), room.Y / MathF.Max(MathF.Abs(way.Y), 1)));
        var corner = Buttons.Grow(ButtonRim);
        if (at.Y >= corner.Top || at.X <= corner.Left) return at;
        return at.Y > WaitRim + 1 ? at with { Y = corner.Top } : at with { X = corner.Left };
    }
}
