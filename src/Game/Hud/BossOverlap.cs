using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hud;

/// <summary>Finds out whether a part of the HUD covers a boss. A boss's face announces its attacks, so the player has to see it.</summary>
internal static class BossOverlap
{
    /// <param name="partMiddleInBossHeights">Distance from the boss's feet up to the middle of the checked body part. 1 is the boss's height.</param>
    /// <param name="partSizeInBossHeights">Width and height of this body part. 1 is the boss's height.</param>
    public static bool IsPanelOverBoss(UiRect panel, BossCore boss, float partMiddleInBossHeights, float partSizeInBossHeights)
    {
        if (GameField.Instance is not { FieldCamera: { } camera }) return false;
        var checkedPoint = boss.Paint.U(boss.X, boss.Y + boss.Z + partMiddleInBossHeights * boss.Def.Height);
        var sizeInPx = partSizeInBossHeights * boss.Def.Height / GameUnits.HtmlCellPx / camera.UnitsPerRefPx;
        return panel.TryGetLocalPoint(camera.Camera.WorldToScreen(checkedPoint), out var middle)
            && panel.LocalRect.Overlaps(Rect.Around(middle, new Vector2(sizeInPx)));
    }
}
