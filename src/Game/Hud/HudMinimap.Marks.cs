using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Shrines;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud;

// What stands on the map besides the cells.
public sealed partial class HudMinimap
{
    /// <summary>The next boss keeps off the map's sides, and off the region's name at the top.</summary>
    private const float Margin = 7, TopMargin = 28;

    private void UpdateWaypoints()
    {
        if (waypointTemplate == null || !UserDataManager.Instance.IsLoaded) return;
        var drawn = 0;
        var (w, h) = (map.Area.Width, map.Area.Height);
        foreach (var waypoint in UserDataManager.Instance.Data.Camp.Waypoints)
        {
            if (waypoint == null) continue;
            var p = OnMap(new(waypoint.X, waypoint.Y));
            if (p.X < 0 || p.Y < 0 || p.X > w || p.Y > h) continue;
            Place(Dot(wpDots, drawn++, waypointTemplate, waypointLayer!), p);
        }
        HideRest(wpDots, drawn);
    }

    private void DrawMarks(FieldShrines? shrines)
    {
        if (markTemplate == null || shrines == null) return;
        shrines.Marks(marks, world: false);
        var drawn = 0;
        foreach (var mark in marks)
        {
            var p = OnMap(mark.WorldPos);
            if (!IsWithin(p)) continue;
            var dot = Dot(markDots, drawn++, markTemplate, markLayer!);
            dot.Color = mark.Col;
            Place(dot, p);
        }
        HideRest(markDots, drawn);
    }

    /// <summary>The lair of the next boss: a dot, or an arrow on the edge that points to it.</summary>
    private void UpdateBoss(GameField field)
    {
        var lair = field.Save == null ? null : FieldLairs.Next(field.Save.Data.BossDown);
        if (lair == null)
        {
            Show(bossDot, false);
            Show(bossArrow, false);
            return;
        }
        var p = OnMap(new CellPos(lair.X, lair.Y).Center);
        var (w, h) = (map.Area.Width, map.Area.Height);
        if (p.X >= Margin && p.X <= w - Margin && p.Y >= Margin && p.Y <= h - TopMargin)
        {
            Place(bossDot, p);
            Show(bossDot, true);
            Show(bossArrow, false);
            return;
        }
        var middle = new Vector2(w, h) / 2;
        var d = p - middle;
        var t = MathF.Min(
            d.X > 0 ? (w - Margin - middle.X) / d.X : d.X < 0 ? (Margin - middle.X) / d.X : float.PositiveInfinity,
            d.Y > 0 ? (h - TopMargin - middle.Y) / d.Y : d.Y < 0 ? (Margin - middle.Y) / d.Y : float.PositiveInfinity);
        Show(bossDot, false);
        Show(bossArrow, float.IsFinite(t));
        if (bossArrow == null || !float.IsFinite(t)) return;
        Place(bossArrow, middle + d * t);
        var angle = float.RadiansToDegrees(MathF.Atan2(d.Y, d.X));
        if (MathF.Abs(bossArrow.Object.Rotation - angle) > 0.01f) bossArrow.Object.Rotation = angle;
    }

    private static Image Dot(List<Image> dots, int i, Func<Image> make, UiRect layer)
    {
        if (i == dots.Count)
        {
            var made = make();
            made.Object.SetParent(layer);
            dots.Add(made);
        }
        Show(dots[i], true);
        return dots[i];
    }

    private static void HideRest(List<Image> dots, int from)
    {
        for (var i = from; i < dots.Count; i++) Show(dots[i], false);
    }
}
