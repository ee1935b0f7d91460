using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud.WorldMap;

// Names stand whole within the view, beside their signs and over none of them, as far as there is room.
public sealed partial class MapPopup
{
    /// <summary>Between a sign and its name, and between names and the torn edge.</summary>
    private const float NameGap = 12, EdgeMargin = 18;

    /// <summary>Distance between two names in one line. With less, they would read as one name.</summary>
    private const float NextNameGap = 18;

    private readonly Pool<Label> labels = new();
    private readonly List<(Rank Rank, string Text, Vector2 At, float R, Color Color)> names = [];
    /// <summary>Signs that a name may cover only when the player looks for what it names.</summary>
    private readonly List<Rect> signAreas = [];
    private readonly List<Rect> nameAreas = [];

    /// <summary>Whose name is written first.</summary>
    private enum Rank
    {
        LostBag,
        NextBoss,
        Mission,
        Hero,
        BeatenBoss,
        Shrine,
        Site,
        Last = Site,
    }

    /// <summary>The buttons in the lower right corner; like all places on the map, they count from its lower left one.</summary>
    private Rect ButtonsArea => zoomIn.Area.GetRectIn(markers).Union(here.Area.GetRectIn(markers)).Move(-markers.LocalRect.Min);

    /// <param name="at">The middle of the sign, and how far it reaches.</param>
    private void AddName(Rank rank, string? text, Vector2 at, float r, Color c)
    {
        if (!string.IsNullOrEmpty(text)) names.Add((rank, text, at, r, c));
    }

    /// <summary>A sign of this size, which names leave free.</summary>
    private void ReserveSign(Vector2 middle, float r) => signAreas.Add(Rect.Around(middle, new Vector2(2 * r)));

    /// <summary>Pins and the camp's mark stand on their lower edge.</summary>
    private void ReserveSign(UiRect sign)
    {
        var size = sign.Size * sign.Object.Scale;
        if (sign.Object.IsActive) signAreas.Add(new Rect(sign.Position.X - size.X / 2, sign.Position.Y, size.X, size.Y));
    }

    private void WriteNames(Rank first, Rank last)
    {
        for (var rank = first; rank <= last; rank++)
        {
            foreach (var name in names)
                if (name.Rank == rank) WriteName(name.Text, name.At, name.R, name.Color, must: rank <= Rank.Mission);
        }
    }

    /// <returns>Whether there is room.</returns>
    private bool WriteName(string text, Vector2 at, float r, Color c, bool must)
    {
        var label = labels.GetNext(labelTemplate, labelLayer);
        (label.Text, label.Size, label.Color) = (text, MathF.Round(SignScale * 14), c);
        var size = new Vector2(label.PreferredWidth, label.Size * 1.2f);
        if ((FindNameArea(at, r, size, overSigns: false) ?? (must ? FindNameArea(at, r, size, overSigns: true) : null)) is not { } room)
        {
            labels.Used--;
            return false;
        }
        nameAreas.Add(room);
        label.Area.Position = new Vector2(room.Center.X, room.Bottom);
        return true;
    }

    /// <summary>Above the sign, else below it, else beside it.</summary>
    private Rect? FindNameArea(Vector2 at, float r, Vector2 size, bool overSigns)
    {
        var (view, off) = (Rect.FromEdges(EdgeMargin, EdgeMargin, markers.Width - EdgeMargin, markers.Height - EdgeMargin), new Vector2(r + NameGap) + size / 2);
        ReadOnlySpan<Vector2> places = [at + new Vector2(0, off.Y), at - new Vector2(0, off.Y), at + new Vector2(off.X, 0), at - new Vector2(off.X, 0)];
        for (var i = 0; i < places.Length; i++)
        {
            var room = Rect.Around(places[i], size);
            // At the side of the view it moves in, as long as it still stands over its sign.
            if (i < 2) room = room with { X = MathF.Max(MathF.Min(view.Left, at.X), MathF.Min(room.X, MathF.Max(view.Right, at.X) - size.X)) };
            var whole = room.Left >= view.Left && room.Right <= view.Right + 0.01f && room.Bottom >= view.Bottom && room.Top <= view.Top;
            var apart = room with { X = room.X - NextNameGap, Width = room.Width + 2 * NextNameGap };
            if (whole && IsFree(apart, nameAreas) && (overSigns || IsFree(room, signAreas))) return room;
        }
        return null;
    }

    private static bool IsFree(in Rect room, List<Rect> from)
    {
        foreach (var other in from)
            if (other.Overlaps(room)) return false;
        return true;
    }
}
