using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Rules.Missions;

namespace Lampwarren.Game.Hud;

/// <summary>How far one thing is that a mission asks for.</summary>
public sealed class HudMissionChip : UiElement
{
    private static readonly Color Open = Color.White.WithAlpha(31 / 255f);
    private static readonly Color Full = Color.FromBytes(95, 194, 74, 64);
    private static readonly Color FullText = Color.Parse("#D6F5BD");

    public Image back = null!, icon = null!;
    public Label text = null!;

    public void Set(MissionBalance.Chip chip)
    {
        back.Color = chip.IsFull ? Full : Open;
        icon.Object.IsActive = chip.Mat != null;
        if (chip.Mat != null) icon.Sprite = HudMission.MatSprite(chip.Mat);
        text.Color = chip.IsFull ? FullText : Color.White;
        text.Text = $"{chip.V}<size=13><color=#e0cdb8>/{chip.N}</color></size>";
    }
}
