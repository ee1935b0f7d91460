/*
 * Draws one chip of the mission panel: HudMission creates chips through its chipTemplate, keeps
 * them for reuse and calls Show again when progress changes.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Rules.Missions;

namespace Lampwarren.Game.Hud;

/// <summary>Progress of one thing that a mission asks for, such as "3/10" with an icon.</summary>
public sealed class HudMissionChip : UiElement
{
    private static readonly Color UnfinishedBackColor = Color.White.WithAlpha(31 / 255f);
    private static readonly Color FinishedBackColor = Color.FromBytes(95, 194, 74, 64);
    private static readonly Color FinishedTextColor = Color.Parse("#D6F5BD");

    public Image back = null!, icon = null!;
    public Label text = null!;

    public void Show(MissionBalance.Chip chip)
    {
        back.Color = chip.IsComplete ? FinishedBackColor : UnfinishedBackColor;
        // A reused chip may still hold an earlier sprite, so the icon is hidden when there is no
        // material.
        icon.Object.IsActive = chip.Mat != null;
        if (chip.Mat != null) icon.Sprite = HudMission.MatSprite(chip.Mat);
        text.Color = chip.IsComplete ? FinishedTextColor : Color.White;
        // The tags override size and colour for the second part, so only V follows text.Color: 3
        // of 10 gives "3" and a smaller "/10".
        text.Text = $"{chip.V}<size=13><color=#e0cdb8>/{chip.N}</color></size>";
    }
}
