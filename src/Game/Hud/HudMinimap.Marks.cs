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
    /// <summary>Smallest distance of the boss's mark to the edges of the map, in design pixels.</summary>
    private const float BossMargin = 7;
    /// <summary>Smallest distance of the boss's mark to the upper edge, so that the mark doesn't cover the region's name.</summary>
    private const float BossTopMargin = 28;

    private void UpdateWaypoints()
    {
        if (waypointTemplate == null || !UserDataManager.Instance.IsLoaded) return;
        var drawn = 0;
        var (w, h) = (map.Area.Width, map.Area.Height);
        foreach (var waypoint in UserDataManager.Instance.Data.Camp.Waypoints)
        {
            if (waypoint == null) continue;
            var p = ToMapPosition(new(waypoint.X, waypoint.Y));
            if (p.X < 0 || p.Y < 0 || p.X > w || p.Y > h) continue;
            MoveTo(GetDot(waypointDots, drawn++, waypointTemplate, waypointLayer!), p);
        }
        HideUnusedDots(waypointDots, drawn);
    }

    private void DrawMarks(FieldShrines? shrines)
    {
        if (markTemplate == null || shrines == null) return;
        shrines.Marks(puzzleMarks, world: false);
        var drawn = 0;
        foreach (var mark in puzzleMarks)
        {
            var p = ToMapPosition(mark.WorldPos);
            if (!IsOnMap(p)) continue;
            var dot = GetDot(markDots, drawn++, markTemplate, markLayer!);
            dot.Color = mark.Col;
            MoveTo(dot, p);
        }
        HideUnusedDots(markDots, drawn);
    }

    /// <summary>Shows the lair of the next boss as a dot, or as an arrow at the map's edge if the lair is outside.</summary>
    private void UpdateBoss(GameField field)
    {
        var lair = field.Save == null ? null : FieldLairs.Next(field.Save.Data.BossDown);
        if (lair == null)
        {
            SetVisible(bossDot, false);
            SetVisible(bossArrow, false);
            return;
        }
        var p = ToMapPosition(new CellPos(lair.X, lair.Y).Center);
        var (w, h) = (map.Area.Width, map.Area.Height);
        if (p.X >= BossMargin && p.X <= w - BossMargin && p.Y >= BossMargin && p.Y <= h - BossTopMargin)
        {
            MoveTo(bossDot, p);
            SetVisible(bossDot, true);
            SetVisible(bossArrow, false);
            return;
        }
        SetVisible(bossDot, false);
        ShowArrowToBoss(p, new Vector2(w, h));
    }

    /// <summary>Shows an arrow where the line from the map's centre to the boss reaches the edge.</summary>
    private void ShowArrowToBoss(Vector2 boss, Vector2 mapSize)
    {
        var center = mapSize / 2;
        // Find the share of the way to the boss after which the line leaves the map.
        var toBoss = boss - center;
        var share = MathF.Min(
            GetShareToEdge(toBoss.X, BossMargin - center.X, mapSize.X - BossMargin - center.X),
            GetShareToEdge(toBoss.Y, BossMargin - center.Y, mapSize.Y - BossTopMargin - center.Y));
        SetVisible(bossArrow, float.IsFinite(share));
        if (bossArrow == null || !float.IsFinite(share)) return;
        MoveTo(bossArrow, center + toBoss * share);
        var angle = float.RadiansToDegrees(MathF.Atan2(toBoss.Y, toBoss.X));
        if (MathF.Abs(bossArrow.Object.Rotation - angle) > 0.01f) bossArrow.Object.Rotation = angle;
    }

    /// <summary>Returns the share of the way after which a coordinate reaches its lowest or highest value.</summary>
    private static float GetShareToEdge(float distance, float lowest, float highest)
    {
        if (distance > 0) return highest / distance;
        return distance < 0 ? lowest / distance : float.PositiveInfinity;
    }

    private static Image GetDot(List<Image> dots, int i, Func<Image> create, UiRect layer)
    {
        if (i == dots.Count)
        {
            var made = create();
            made.Object.SetParent(layer);
            dots.Add(made);
        }
        SetVisible(dots[i], true);
        return dots[i];
    }

    private static void HideUnusedDots(List<Image> dots, int from)
    {
        for (var i = from; i < dots.Count; i++) SetVisible(dots[i], false);
    }
}
