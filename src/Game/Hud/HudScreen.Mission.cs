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
    private const float MissionWidth = 336, WordsLeft = 84, WordsWidth = MissionWidth - WordsLeft - 8;

    private static UiRect Mission(Button shopButton, out HudMission m)
    {
        m = new HudMission { shopButton = shopButton, chipTemplate = Chip };
        m.button = Pressable(Layer("Panel").Pin(Align.UpperLeft, 16, 185, MissionWidth, 112), 0.97f,
            m.glow = Rim().Fill(-6),
            Row(pad: (14, 3, 14, 11)).Pin(Align.UpperLeft, 10, -HudMission.TabHeight).Height(30).Fit(height: false).On(Brown, Wood).Of(m.header = Text(15, Wheat)),
            Ring(Wood).Fill(),
            Round(Dusk, 14).Fill(3),
            Round(Brown, 14).Fill((3, 3, 3, 79)),
            Plain(Brown).Fill((3, 16, 3, 79)),
            Row(gap: 6, pad: (12, 0, 12, 0)).Pin(Align.UpperCentre, 0, 2, MissionWidth, 30).Of(
                m.chapter = Text(16, Wheat), Spring(),
                m.rewardIcon = Picture("icon-reward-gift", 24), m.rewardText = Text(17, Color.White)),
            Round(Color.White.Fade(0.1f), 12).Pin(Align.LowerLeft, 10, 9, 66, 66).And(new Mask()).Of(
                m.icon = Icon(null, 64).Fill(1), m.iconText = Text(17, Cream, align: Align.MiddleCentre, wrap: true).Fill()),
            m.titleText = Text(18, Cream).Pin(Align.UpperLeft, WordsLeft, 37, WordsWidth, 26),
            m.chips = Row(gap: 4).Pin(Align.UpperLeft, WordsLeft, 67).Height(32).Fit(height: false).Hidden(),
            m.hint = Text(15, PixelUi.Hex(0xE0CDB8), align: Align.UpperLeft, wrap: true).Pin(Align.UpperLeft, WordsLeft, 65, WordsWidth, 38),
            m.border = Rim().Fill());
        m.panel = m.button.Area;
        return Layer("Mission").Fill().And(m).Of(m.panel);
    }

    private static HudMissionChip Chip()
    {
        var c = new HudMissionChip();
        return Row(gap: 3, pad: (4, 2, 8, 2)).Of(
            c.back = Round(Color.White, 10).Fill(),
            c.icon = Icon(null, 26),
            c.text = Text(17, Color.White)).As(c);
    }
}
