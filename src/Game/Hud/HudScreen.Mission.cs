using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Hud;

// The mission panel: a tab with the mission's number, a header with chapter and reward, and below it the goal with its progress.
internal static partial class HudScreen
{
    /// <summary>Width of the panel. The longest title, chapter, reward and row of chips fit into it in every language.</summary>
    private const float MissionWidth = 336;
    private const float MissionHeight = 112, MissionBorder = 3, MissionHeaderHeight = 30;
    /// <summary>The texts about the goal are to the right of its icon.</summary>
    private const float MissionTextLeft = 84;
    private const float MissionTextWidth = MissionWidth - MissionTextLeft - 8;

    private static UiRect BuildMission(Button shopButton, out HudMission mission)
    {
        const float BelowHeader = MissionHeight - MissionBorder - MissionHeaderHeight;
        mission = new HudMission { shopButton = shopButton, chipTemplate = BuildMissionChip };
        mission.button = MakePressable(Layer("Panel").Pin(Align.UpperLeft, 16, 185, MissionWidth, MissionHeight), pressedScale: 0.97f,
            mission.glow = BuildRoundedBoxOutline().FillParent(-6),
            // The tab with the mission's number. Its lower part is hidden behind the panel.
            Row(pad: (14, 3, 14, 11)).Pin(Align.UpperLeft, 10, -HudMission.TabHeightAbovePanel).Height(30).FitContent(height: false)
                .WithBackground(Brown, Wood).WithChildren(mission.header = Text(15, Wheat)),
            RoundedAreaWithoutMiddle(Wood).FillParent(),
            RoundedArea(DarkBrown, 14).FillParent(MissionBorder),
            // The header's background is rounded at the top only: the second area covers its lower corners.
            RoundedArea(Brown, 14).FillParent((MissionBorder, MissionBorder, MissionBorder, BelowHeader)),
            ColorArea(Brown).FillParent((MissionBorder, 16, MissionBorder, BelowHeader)),
            Row(gap: 6, pad: (12, 0, 12, 0)).Pin(Align.UpperCentre, 0, 2, MissionWidth, MissionHeaderHeight).WithChildren(
                mission.chapter = Text(16, Wheat), FlexibleSpace(),
                mission.rewardIcon = AtlasIcon("icon-reward-gift", 24), mission.rewardText = Text(17, Color.White)),
            // The goal: on the left its icon or a text. On the right its title, and below this either the missing materials (chips) or a hint.
            RoundedArea(Color.White.Fade(0.1f), 12).Pin(Align.LowerLeft, 10, 9, 66, 66).WithComponent(new Mask()).WithChildren(
                mission.icon = Icon(null, 64).FillParent(1),
                mission.iconText = Text(17, Cream, align: Align.MiddleCentre, wrap: true).FillParent()),
            mission.titleText = Text(18, Cream).Pin(Align.UpperLeft, MissionTextLeft, 37, MissionTextWidth, 26),
            mission.chips = Row(gap: 4).Pin(Align.UpperLeft, MissionTextLeft, 67).Height(32).FitContent(height: false).StartHidden(),
            mission.hint = Text(15, PixelUi.Hex(0xE0CDB8), align: Align.UpperLeft, wrap: true).Pin(Align.UpperLeft, MissionTextLeft, 65, MissionTextWidth, 38),
            mission.border = BuildRoundedBoxOutline().FillParent());
        mission.panel = mission.button.Area;
        return Layer("Mission").FillParent().WithComponent(mission).WithChildren(mission.panel);
    }

    private static HudMissionChip BuildMissionChip()
    {
        var chip = new HudMissionChip { back = RoundedArea(Color.White, 10).FillParent(), icon = Icon(null, 26), text = Text(17, Color.White) };
        return Row(gap: 3, pad: (4, 2, 8, 2)).WithChildren(chip.back, chip.icon, chip.text).AddComponent(chip);
    }
}
