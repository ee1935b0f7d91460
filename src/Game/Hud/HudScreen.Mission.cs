using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Hud;

// The mission: a dark card with its number on a tab above.
internal static partial class HudScreen
{
    /// <summary>The longest title, chapter, reward and row of chips fit, in every language.</summary>
    private const float MissionWidth = 336, MissionTextLeft = 84, MissionTextWidth = MissionWidth - MissionTextLeft - 8;

    private static UiRect BuildMission(Button shopButton, out HudMission m)
    {
        m = new HudMission { shopButton = shopButton, chipTemplate = BuildMissionChip };
        m.button = MakePressable(Layer("Panel").Pin(Align.UpperLeft, 16, 185, MissionWidth, 112), 0.97f,
            m.glow = Outline().FillParent(-6),
            Row(pad: (14, 3, 14, 11)).Pin(Align.UpperLeft, 10, -HudMission.TabHeight).Height(30).FitContent(height: false).On(Brown, Wood).WithChildren(m.header = Text(15, Wheat)),
            Ring(Wood).FillParent(),
            Round(Dusk, 14).FillParent(3),
            Round(Brown, 14).FillParent((3, 3, 3, 79)),
            ColorArea(Brown).FillParent((3, 16, 3, 79)),
            Row(gap: 6, pad: (12, 0, 12, 0)).Pin(Align.UpperCentre, 0, 2, MissionWidth, 30).WithChildren(
                m.chapter = Text(16, Wheat), FlexibleSpace(),
                m.rewardIcon = Picture("icon-reward-gift", 24), m.rewardText = Text(17, Color.White)),
            Round(Color.White.Fade(0.1f), 12).Pin(Align.LowerLeft, 10, 9, 66, 66).WithComponent(new Mask()).WithChildren(
                m.icon = Icon(null, 64).FillParent(1), m.iconText = Text(17, Cream, align: Align.MiddleCentre, wrap: true).FillParent()),
            m.titleText = Text(18, Cream).Pin(Align.UpperLeft, MissionTextLeft, 37, MissionTextWidth, 26),
            m.chips = Row(gap: 4).Pin(Align.UpperLeft, MissionTextLeft, 67).Height(32).FitContent(height: false).StartHidden(),
            m.hint = Text(15, PixelUi.Hex(0xE0CDB8), align: Align.UpperLeft, wrap: true).Pin(Align.UpperLeft, MissionTextLeft, 65, MissionTextWidth, 38),
            m.border = Outline().FillParent());
        m.panel = m.button.Area;
        return Layer("Mission").FillParent().WithComponent(m).WithChildren(m.panel);
    }

    private static HudMissionChip BuildMissionChip()
    {
        var c = new HudMissionChip();
        return Row(gap: 3, pad: (4, 2, 8, 2)).WithChildren(
            c.back = Round(Color.White, 10).FillParent(),
            c.icon = Icon(null, 26),
            c.text = Text(17, Color.White)).AddComponent(c);
    }
}
