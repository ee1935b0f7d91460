using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hud;

/// <summary>A face tells what comes: parts of the display that lie on a boss make room for him.</summary>
internal static class BossOverlap
{
    /// <param name="panel">The part of the display.</param>
    /// <param name="boss">Who may be behind it.</param>
    /// <param name="height">The middle of what shall be seen of him, in parts of his height.</param>
    /// <param name="size">How large that is, in the same.</param>
    public static bool IsOver(UiRect panel, BossCore boss, float height, float size)
    {
        if (GameField.Instance is not { FieldCamera: { } camera }) return false;
        var place = boss.Paint.U(boss.X, boss.Y + boss.Z + height * boss.Def.Height);
        var length = size * boss.Def.Height / GameUnits.HtmlCellPx / camera.UnitsPerRefPx;
        return panel.TryGetLocalPoint(camera.Camera.WorldToScreen(place), out var middle) && panel.LocalRect.Overlaps(Rect.Around(middle, new Vector2(length)));
    }
}
