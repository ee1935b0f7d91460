using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hud;

/// <summary>Finds out whether a part of the HUD covers a boss. A boss's face announces its attacks, so the player has to see it.</summary>
internal static class BossOverlap
{
    /// <param name="areaMiddleShare">Height of the middle of the checked area above the ground, as a share of the boss's height.</param>
    /// <param name="areaSizeShare">Width and height of the checked area, as a share of the boss's height.</param>
    public static bool IsPanelOverBoss(UiRect panel, BossCore boss, float areaMiddleShare, float areaSizeShare)
    {
        if (GameField.Instance is not { FieldCamera: { } camera }) return false;
        var checkedPoint = boss.Paint.U(boss.X, boss.Y + boss.Z + areaMiddleShare * boss.Def.Height);
        var sizeInPx = areaSizeShare * boss.Def.Height / GameUnits.HtmlCellPx / camera.UnitsPerRefPx;
        return panel.TryGetLocalPoint(camera.Camera.WorldToScreen(checkedPoint), out var middle)
            && panel.LocalRect.Overlaps(Rect.Around(middle, new Vector2(sizeInPx)));
    }
}
