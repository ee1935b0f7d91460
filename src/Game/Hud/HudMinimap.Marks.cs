using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Shrines;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud;

// The marks on the map: the player's saved locations, puzzles and the next boss.
public sealed partial class HudMinimap
{
    /// <summary>Smallest distance of the boss's mark to the edges of the map. At the upper edge, the mark must not cover the region's name.</summary>
    private const float BossMarkMarginPx = 7, BossMarkTopMarginPx = 28;

    private void UpdateWaypoints()
    {
        if (waypointTemplate == null || !UserDataManager.Instance.IsLoaded) return;
        var drawn = 0;
        var (width, height) = (map.Area.Width, map.Area.Height);
        foreach (var waypoint in UserDataManager.Instance.Data.Camp.Waypoints)
        {
            if (waypoint == null) continue;
            var position = ToMapPosition(new(waypoint.X, waypoint.Y));
            if (position.X < 0 || position.Y < 0 || position.X > width || position.Y > height) continue;
            MoveTo(GetDot(waypointDots, drawn++, waypointTemplate, waypointLayer!), position);
        }
        HideUnusedDots(waypointDots, drawn);
    }

    private void DrawPuzzleMarks(FieldShrines? shrines)
    {
        if (markTemplate == null || shrines == null) return;
        // Fill the list with the puzzles for this small map. The large one shows others.
        shrines.Marks(puzzleMarks, world: false);
        var drawn = 0;
        foreach (var mark in puzzleMarks)
        {
            var position = ToMapPosition(mark.WorldPos);
            if (!IsOnMap(position)) continue;
            var dot = GetDot(markDots, drawn++, markTemplate, markLayer!);
            dot.Color = mark.Col;
            MoveTo(dot, position);
        }
        HideUnusedDots(markDots, drawn);
    }

    /// <summary>Shows the lair of the next boss as a dot, or as an arrow at the map's edge if the lair is outside.</summary>
    private void UpdateBossMark(GameField field)
    {
        var lair = field.Save == null ? null : FieldLairs.FindNextLair(field.Save.Data.BossDown);
        if (lair == null)
        {
            SetVisible(bossDot, isVisible: false);
            SetVisible(bossArrow, isVisible: false);
            return;
        }
        var position = ToMapPosition(new CellPos(lair.X, lair.Y).Center);
        var (width, height) = (map.Area.Width, map.Area.Height);
        var isInside = position.X >= BossMarkMarginPx && position.X <= width - BossMarkMarginPx
            && position.Y >= BossMarkMarginPx && position.Y <= height - BossMarkTopMarginPx;
        if (isInside)
        {
            MoveTo(bossDot, position);
            SetVisible(bossDot, isVisible: true);
            SetVisible(bossArrow, isVisible: false);
            return;
        }
        SetVisible(bossDot, isVisible: false);
        ShowArrowToBoss(position, new Vector2(width, height));
    }

    /// <summary>Shows an arrow where the line from the map's centre to the boss reaches the edge.</summary>
    private void ShowArrowToBoss(Vector2 boss, Vector2 mapSize)
    {
        var center = mapSize / 2;
        // Find the factor by which the line from the centre to the boss has to be scaled so that it ends at the edge. If the boss is exactly at the
        // centre, the factor is infinite, and there is no direction for an arrow.
        var toBoss = boss - center;
        var scaleToEdge = MathF.Min(
            GetLineScaleToEdge(toBoss.X, BossMarkMarginPx - center.X, mapSize.X - BossMarkMarginPx - center.X),
            GetLineScaleToEdge(toBoss.Y, BossMarkMarginPx - center.Y, mapSize.Y - BossMarkTopMarginPx - center.Y));
        SetVisible(bossArrow, float.IsFinite(scaleToEdge));
        if (bossArrow == null || !float.IsFinite(scaleToEdge)) return;
        MoveTo(bossArrow, center + toBoss * scaleToEdge);
        var angle = float.RadiansToDegrees(MathF.Atan2(toBoss.Y, toBoss.X));
        if (MathF.Abs(bossArrow.Object.RotationDegrees - angle) > 0.01f) bossArrow.Object.RotationDegrees = angle;
    }

    /// <summary>Returns the factor by which a line from the map's centre has to be scaled to end at an edge. Infinite if its length is 0.</summary>
    private static float GetLineScaleToEdge(float lineEndFromCenter, float lowerEdgeFromCenter, float upperEdgeFromCenter)
    {
        if (lineEndFromCenter > 0) return upperEdgeFromCenter / lineEndFromCenter;
        return lineEndFromCenter < 0 ? lowerEdgeFromCenter / lineEndFromCenter : float.PositiveInfinity;
    }

    /// <summary>Returns the dot with this index, and creates it if it is missing.</summary>
    private static Image GetDot(List<Image> dots, int i, Func<Image> create, UiRect layer)
    {
        if (i == dots.Count)
        {
            var made = create();
            made.Object.SetParent(layer);
            dots.Add(made);
        }
        SetVisible(dots[i], isVisible: true);
        return dots[i];
    }

    private static void HideUnusedDots(List<Image> dots, int from)
    {
        for (var i = from; i < dots.Count; i++) SetVisible(dots[i], isVisible: false);
    }
}
