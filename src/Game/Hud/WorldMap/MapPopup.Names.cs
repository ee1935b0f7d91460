using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud.WorldMap;

// Names of marks. A name is inside the view and beside its mark, and it covers no other mark if there is room.
public sealed partial class MapPopup
{
    /// <summary>Distance between a mark and its name.</summary>
    private const float GapBetweenMarkAndNamePx = 12;
    /// <summary>Distance between names or pins and the torn edge of the paper.</summary>
    private const float PaperEdgeMarginPx = 18;
    /// <summary>With a smaller distance, two names in one line would be read as one name.</summary>
    private const float GapBetweenNamesPx = 18;

    private readonly Pool<Label> labels = new();
    private readonly List<(NamePriority Rank, string Text, Vector2 At, float R, Color Color)> waitingNames = [];
    /// <summary>
    /// Areas of the important marks: bosses, missions, pins, the camp, the hero and the lost bag. Only important names may cover them, and only if
    /// there is no other room.
    /// </summary>
    private readonly List<Rect> markAreas = [];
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

    private void AddName(NamePriority rank, string? text, Vector2 at, float radius, Color color)
    {
        if (!string.IsNullOrEmpty(text)) waitingNames.Add((rank, text, at, radius, color));
    }

    /// <summary>Reserves the area of a round mark, so that names don't cover it.</summary>
    private void ReserveMarkArea(Vector2 middle, float radius) => markAreas.Add(Rect.Around(middle, new Vector2(2 * radius)));

    /// <summary>Reserves the area of a pin or of the camp's mark. Their position is the middle of their lower edge.</summary>
    private void ReserveMarkArea(UiRect mark)
    {
        var size = mark.Size * mark.Object.Scale;
        if (mark.Object.IsActive) markAreas.Add(new Rect(mark.Position.X - size.X / 2, mark.Position.Y, size.X, size.Y));
    }

    private void WriteNames(NamePriority first, NamePriority last)
    {
        for (var rank = first; rank <= last; rank++)
        {
            foreach (var name in waitingNames)
                if (name.Rank == rank) WriteName(name.Text, name.At, name.R, name.Color, mayCoverMarks: rank <= NamePriority.Mission);
        }
    }

    /// <summary>Writes a name beside its mark. Returns false if there is no room.</summary>
    private bool WriteName(string text, Vector2 at, float radius, Color color, bool mayCoverMarks)
    {
        const float FontSize = 14;
        var label = labels.TakeOrCreate(labelTemplate, labelLayer);
        (label.Text, label.Size, label.Color) = (text, MathF.Round(MarkScale * FontSize), color);
        var size = new Vector2(label.PreferredWidth, label.Size * 1.2f);
        var found = FindNameArea(at, radius, size, mayCoverMarks: false);
        if (found == null && mayCoverMarks) found = FindNameArea(at, radius, size, mayCoverMarks: true);
        if (found is not { } area)
        {
            // Give the label back.
            labels.UsedMarkCount--;
            return false;
        }
        nameAreas.Add(area);
        label.Area.Position = new Vector2(area.Center.X, area.Bottom);
        return true;
    }

    /// <summary>Returns a free area above, below, to the right or to the left of the mark, in this order. Null if there is none.</summary>
    private Rect? FindNameArea(Vector2 at, float radius, Vector2 size, bool mayCoverMarks)
    {
        var view = Rect.FromEdges(PaperEdgeMarginPx, PaperEdgeMarginPx, markers.Width - PaperEdgeMarginPx, markers.Height - PaperEdgeMarginPx);
        var distance = new Vector2(radius + GapBetweenMarkAndNamePx) + size / 2;
        var (up, right) = (new Vector2(0, distance.Y), new Vector2(distance.X, 0));
        ReadOnlySpan<Vector2> centers = [at + up, at - up, at + right, at - right];
        for (var i = 0; i < centers.Length; i++)
        {
            var area = Rect.Around(centers[i], size);
            var isAboveOrBelow = i < 2;
            if (isAboveOrBelow) area = MoveSidewaysIntoView(area, view, at.X);
            // At the right edge, the area may be a little too far to the right because of rounding.
            const float RoundingErrorPx = 0.01f;
            var isInView = area.Left >= view.Left && area.Right <= view.Right + RoundingErrorPx && area.Bottom >= view.Bottom && area.Top <= view.Top;
            var withGaps = area with { X = area.X - GapBetweenNamesPx, Width = area.Width + 2 * GapBetweenNamesPx };
            if (isInView && OverlapsNone(withGaps, nameAreas) && (mayCoverMarks || OverlapsNone(area, markAreas))) return area;
        }
        return null;
    }

    private static Rect MoveSidewaysIntoView(Rect area, Rect view, float markX)
    {
        // Move the name only so far that it is still above or below its mark. If the mark is outside the view, a part of the name stays there, too.
        var leftLimit = MathF.Min(view.Left, markX);
        var rightLimit = MathF.Max(view.Right, markX);
        return area with { X = MathF.Max(leftLimit, MathF.Min(area.X, rightLimit - area.Width)) };
    }

    private static bool OverlapsNone(in Rect area, List<Rect> obstacles)
    {
        foreach (var other in obstacles)
            if (other.Overlaps(area)) return false;
        return true;
    }
}
