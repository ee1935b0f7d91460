using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud.WorldMap;

// Names of marks. A name is inside the view and beside its sign, and it covers no other sign if there is room.
public sealed partial class MapPopup
{
    /// <summary>Distance between a sign and its name, in design pixels.</summary>
    private const float NameGapPx = 12;
    /// <summary>Distance between names and the torn edge of the paper, in design pixels.</summary>
    private const float NameEdgeMarginPx = 18;

    /// <summary>Distance between two names in one line. With a smaller one, they would be read as one name.</summary>
    private const float GapBetweenNamesPx = 18;

    private readonly Pool<Label> labels = new();
    private readonly List<(NamePriority Rank, string Text, Vector2 At, float R, Color Color)> waitingNames = [];
    /// <summary>Areas of signs. Only important names may cover them, and only if there is no other room.</summary>
    private readonly List<Rect> signAreas = [];
    private readonly List<Rect> nameAreas = [];

    /// <summary>The order in which names are written. Earlier names have more room.</summary>
    private enum NamePriority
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

    /// <summary>Area of the buttons in the lower right corner. As for all positions on the map, the lower left corner is (0, 0).</summary>
    private Rect ButtonsArea => zoomIn.Area.GetRectIn(markers).Union(here.Area.GetRectIn(markers)).Move(-markers.LocalRect.Min);

    /// <summary>Adds a name that is written later.</summary>
    /// <param name="at">Centre of the sign.</param>
    /// <param name="radius">Radius of the sign.</param>
    private void AddName(NamePriority rank, string? text, Vector2 at, float radius, Color color)
    {
        if (!string.IsNullOrEmpty(text)) waitingNames.Add((rank, text, at, radius, color));
    }

    /// <summary>Reserves the area of a round sign, so that names don't cover it.</summary>
    private void ReserveSpaceForSign(Vector2 middle, float radius) => signAreas.Add(Rect.Around(middle, new Vector2(2 * radius)));

    /// <summary>Reserves the area of a pin or of the camp's mark. Their position is the middle of their lower edge.</summary>
    private void ReserveSpaceForSign(UiRect sign)
    {
        var size = sign.Size * sign.Object.Scale;
        if (sign.Object.IsActive) signAreas.Add(new Rect(sign.Position.X - size.X / 2, sign.Position.Y, size.X, size.Y));
    }

    private void WriteNames(NamePriority first, NamePriority last)
    {
        for (var rank = first; rank <= last; rank++)
        {
            foreach (var name in waitingNames)
                if (name.Rank == rank) WriteName(name.Text, name.At, name.R, name.Color, mayCoverOthers: rank <= NamePriority.Mission);
        }
    }

    /// <summary>Writes a name beside its sign. Returns false if there is no room.</summary>
    /// <param name="mayCoverOthers">Whether the name may cover other signs if there is no other room.</param>
    private bool WriteName(string text, Vector2 at, float radius, Color color, bool mayCoverOthers)
    {
        var label = labels.TakeOrCreate(labelTemplate, labelLayer);
        (label.Text, label.Size, label.Color) = (text, MathF.Round(SignScale * 14), color);
        var size = new Vector2(label.PreferredWidth, label.Size * 1.2f);
        var found = FindNameArea(at, radius, size, mayCoverSigns: false);
        if (found == null && mayCoverOthers) found = FindNameArea(at, radius, size, mayCoverSigns: true);
        if (found is not { } area)
        {
            // Give the label back.
            labels.Used--;
            return false;
        }
        nameAreas.Add(area);
        label.Area.Position = new Vector2(area.Center.X, area.Bottom);
        return true;
    }

    /// <summary>Returns a free area above the sign, or else below or beside it. Null if there is none.</summary>
    private Rect? FindNameArea(Vector2 at, float radius, Vector2 size, bool mayCoverSigns)
    {
        var view = Rect.FromEdges(NameEdgeMarginPx, NameEdgeMarginPx, markers.Width - NameEdgeMarginPx, markers.Height - NameEdgeMarginPx);
        var distance = new Vector2(radius + NameGapPx) + size / 2;
        var (up, right) = (new Vector2(0, distance.Y), new Vector2(distance.X, 0));
        ReadOnlySpan<Vector2> centers = [at + up, at - up, at + right, at - right];
        for (var i = 0; i < centers.Length; i++)
        {
            var isAboveOrBelow = i < 2;
            var area = Rect.Around(centers[i], size);
            if (isAboveOrBelow)
            {
                // Near the left or right edge, move the name inwards, but keep a part of it above or below its sign.
                var (minX, maxX) = (MathF.Min(view.Left, at.X), MathF.Max(view.Right, at.X) - size.X);
                area = area with { X = MathF.Max(minX, MathF.Min(area.X, maxX)) };
            }
            var isInside = area.Left >= view.Left && area.Right <= view.Right + 0.01f && area.Bottom >= view.Bottom && area.Top <= view.Top;
            var withGaps = area with { X = area.X - GapBetweenNamesPx, Width = area.Width + 2 * GapBetweenNamesPx };
            if (isInside && OverlapsNone(withGaps, nameAreas) && (mayCoverSigns || OverlapsNone(area, signAreas))) return area;
        }
        return null;
    }

    private static bool OverlapsNone(in Rect area, List<Rect> obstacles)
    {
        foreach (var other in obstacles)
            if (other.Overlaps(area)) return false;
        return true;
    }
}
