using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Hud;

// Display of a boss fight: health bar, title card and banner.
internal static partial class HudScreen
{
    private static UiRect BuildBossHud()
    {
        var b = new BossHud();
        return Layer("Boss").FillParent().WithComponent(b).WithChildren(
            b.group = Layer("Bar").FillParent().WithChildren(
                b.barRoot = Layer("Root").Pin(Align.UpperCentre, 0, 142, BossHud.W, 66).WithChildren(
                    b.nameText = Rimmed(29, Cream, Dusk, width: 5).Pin(Align.UpperCentre, 0, 0, 640, 34),
                    Layer("Frame").Pin(Align.LowerCentre, 0, 0, BossHud.W, BossHud.BH).On("ui-bar").WithChildren(
                        b.lag = Part(Cream, 0, BossHud.FullBarWidth, BossHud.BarThickness),
                        b.fill = Part(PixelUi.Hex(0xE2463C), 0, BossHud.FullBarWidth, BossHud.BarThickness),
                        b.gloss = ColorArea(Color.White.Fade(0.4f)).Pin(Align.MiddleLeft, 10, 5, BossHud.FullGlossWidth, 6),
                        b.marker = ColorArea(Cream).Pin(Align.MiddleLeft, 0, 0, 4, BossHud.BarThickness),
                        b.hpText = Rimmed(21, Color.White, Dusk).FillParent()),
                    Picture("icon-status-crown").Pin(Align.LowerLeft, -48, -6))).AddComponent(new FadeGroup()),
            b.card = Layer("Card").Pin(Align.MiddleCentre, 0, -120, 700, 140).WithChildren(
                b.cardScale = Layer("Scale").FillParent().WithChildren(
                    b.cardArea = Rimmed(26, Cream, Dusk, width: 5).Pin(Align.UpperCentre, 0, 0, 700, 32),
                    b.cardLine1 = ColorArea(Cream).Pin(Align.UpperCentre, 0, 40, 360, 3),
                    b.cardName = Rimmed(60, Cream, Dusk, width: 8).Pin(Align.UpperCentre, 0, 50, 700, 70),
                    b.cardLine2 = ColorArea(Cream).Pin(Align.UpperCentre, 0, 130, 360, 3))).AddComponent(new FadeGroup()),
            b.banner = Layer("BossBanner").Pin(Align.UpperCentre, 0, 400, 700, 80).WithChildren(
                b.bannerText = Rimmed(54, Cream, Dusk, width: 8).FillParent()).AddComponent(new FadeGroup()));

        static UiRect Part(Color color, float y, float width, float height) =>
            SlicedImage(Find("ui-bar-fill"), color).Pin(Align.MiddleLeft, 4, y, width, height);
    }
}
