using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hud;

/// <summary>Finds out whether a part of the HUD covers a boss. A boss's face announces its attacks, so the player has to see it.</summary>
internal static class BossOverlap
{
    /// <param name="height">Height of the middle of the checked area above the ground, as a share of the boss's height.</param>
    /// <param name="size">Width and height of the checked area, as a share of the boss's height.</param>
    public static bool IsOver(UiRect panel, BossCore boss, float height, float size)
    {
        if (GameField.Instance is not { FieldCamera: { } camera }) return false;
        var checkedPoint = boss.Paint.U(boss.X, boss.Y + boss.Z + height * boss.Def.Height);
        var sizeInPx = size * boss.Def.Height / GameUnits.HtmlCellPx / camera.UnitsPerRefPx;
        return panel.TryGetLocalPoint(camera.Camera.WorldToScreen(checkedPoint), out var middle)
            && panel.LocalRect.Overlaps(Rect.Around(middle, new Vector2(sizeInPx)));
    }
}
