using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Hud;

// Builds the part of the HUD that belongs to a boss fight: health bar, title card and banner.
internal static partial class HudScreen
{
    private static UiRect BuildBossHud()
    {
        var hud = new BossHud();
        return Layer("Boss").FillParent().WithComponent(hud).WithChildren(BuildBossBar(hud), BuildBossNameCard(hud), BuildBossBanner(hud));
    }

    private static FadeGroup BuildBossBar(BossHud hud) => hud.group = Layer("Bar").FillParent().WithChildren(
        hud.barRoot = Layer("Root").Pin(Align.UpperCentre, 0, 142, BossHud.W, 66).WithChildren(
            hud.nameText = OutlinedText(29, Cream, DarkBrown, width: 5).Pin(Align.UpperCentre, 0, 0, 640, 34),
            Layer("Frame").Pin(Align.LowerCentre, 0, 0, BossHud.W, BossHud.BH).WithBackground("ui-bar").WithChildren(
                // hud.fill is the bar with the present hit points. hud.lag is behind it, shows the hit points before the last hits and shrinks later.
                hud.lag = BuildBossBarFill(Cream),
                hud.fill = BuildBossBarFill(PixelUi.Hex(0xE2463C)),
                hud.gloss = ColorArea(Color.White.Fade(0.4f)).Pin(Align.MiddleLeft, 10, 5, BossHud.FullHpGlossWidthPx, 6),
                // The marker shows at how many hit points the second phase of the fight begins.
                hud.marker = ColorArea(Cream).Pin(Align.MiddleLeft, 0, 0, 4, BossHud.BarThickness),
                hud.hpText = OutlinedText(21, Color.White, DarkBrown).FillParent()),
            AtlasIcon("icon-status-crown").Pin(Align.LowerLeft, -48, -6))).AddComponent(new FadeGroup());

    private static UiRect BuildBossBarFill(Color color) =>
        SlicedImage(FindSprite("ui-bar-fill"), color).Pin(Align.MiddleLeft, 4, 0, BossHud.FullHpFillWidthPx, BossHud.BarThickness);

    /// <summary>Builds the large title that is shown while the boss wakes: the name of its area, and below it the boss's name between two lines.</summary>
    private static FadeGroup BuildBossNameCard(BossHud hud) => hud.card = Layer("Card").Pin(Align.MiddleCentre, 0, -120, 700, 140).WithChildren(
        hud.cardScale = Layer("Scale").FillParent().WithChildren(
            hud.cardArea = OutlinedText(26, Cream, DarkBrown, width: 5).Pin(Align.UpperCentre, 0, 0, 700, 32),
            hud.cardLine1 = ColorArea(Cream).Pin(Align.UpperCentre, 0, 40, 360, 3),
            hud.cardName = OutlinedText(60, Cream, DarkBrown, width: 8).Pin(Align.UpperCentre, 0, 50, 700, 70),
            hud.cardLine2 = ColorArea(Cream).Pin(Align.UpperCentre, 0, 130, 360, 3))).AddComponent(new FadeGroup());

    /// <summary>Builds the text that announces the boss's rage or the victory.</summary>
    private static FadeGroup BuildBossBanner(BossHud hud) => hud.banner = Layer("BossBanner").Pin(Align.UpperCentre, 0, 400, 700, 80).WithChildren(
        hud.bannerText = OutlinedText(54, Cream, DarkBrown, width: 8).FillParent()).AddComponent(new FadeGroup());
}
