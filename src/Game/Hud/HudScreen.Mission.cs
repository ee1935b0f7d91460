using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Hud;

// The mission: a dark card with its number on a tab above.
internal static partial class HudScreen
{
    private static UiRect Mission(Button shopButton)
    {
        var m = new HudMission { shopButton = shopButton, chipTemplate = Chip };
        return Layer("Mission").Fill().And(m).Of(
            m.panel = Layer("Panel").Pin(Align.UpperLeft, 16, 185, 300, 112).Of(
                m.glow = Rim().Fill(-6),
                Layer("Tab").Pin(Align.UpperLeft, 10, -20, 120, 30).On(Brown, Wood).Of(
                    m.header = Text(15, Wheat, align: Align.MiddleCentre).Pin(Align.UpperCentre, 0, 2, 120, 20)),
                Round(Wood).Fill(),
                Round(Dusk, 14).Fill(3),
                Round(Brown, 14).Fill((3, 3, 3, 79)),
                Plain(Brown).Fill((3, 16, 3, 79)),
                Row(gap: 6, pad: (12, 0, 12, 0)).Pin(Align.UpperCentre, 0, 2, 300, 30).Of(
                    m.chapter = Text(16, Wheat), Spring(),
                    m.rewardIcon = Picture("icon-reward-gift", 24), m.rewardText = Text(17, Color.White)),
                Layer("Icon").Pin(Align.LowerLeft, 10, 8, 64, 64).Of(
                    m.icon = Icon(null, 64).Fill(), m.iconText = Text(17, Cream, align: Align.MiddleCentre, wrap: true).Fill()),
                m.titleText = Text(18, Cream).Pin(Align.UpperLeft, 82, 35, 208, 26),
                m.chips = Row(gap: 4).Pin(Align.UpperLeft, 82, 64, 208, 32).Hidden(),
                m.hint = Text(15, PixelUi.Hex(0xE0CDB8), align: Align.UpperLeft, wrap: true).Pin(Align.UpperLeft, 82, 62, 208, 44),
                m.border = Rim().Fill(),
                m.button = Plain(Color.Clear).Fill().Button()));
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
