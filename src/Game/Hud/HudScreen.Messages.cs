using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Hud;

// Messages that disappear by themselves: banner, level title and toast.
internal static partial class HudScreen
{
    /// <summary>Toasts are above all popups, because they also say why a popup refuses something.</summary>
    private const int ToastDrawingOrder = 900;

    /// <summary>
    /// Builds the banner. It fits below the mission panel and beside the shop button. It is slightly transparent, because a banner often
    /// says that something begins, and then the player has to see the field.
    /// </summary>
    private static FadeGroup BuildBanner(FieldHud hud) => hud.banner = Layer("Banner").Pin(Align.UpperCentre, 0, 304, 540, 96).WithChildren(
        SlicedImage(FindSprite("ui-banner-gold")).FillParent().Configure(static s => s.Color = Color.White.WithAlpha(0.8f)),
        hud.bannerText = Text(26, PixelUi.Ink, align: Align.MiddleCentre, wrap: true).FillParent((54, 4, 54, 22))).AddComponent(new FadeGroup());

    /// <summary>Builds the level title. It is below the banner, because both can be shown at the same time.</summary>
    private static FadeGroup BuildLevelTitle(FieldHud hud) => hud.levelTitle = Layer("LevelTitle").Pin(Align.UpperCentre, 0, 404, 530, 124).WithChildren(
        hud.levelTitleScale = Layer("Scale").FillParent().WithChildren(
            hud.levelTitleText = OutlinedText(60, PixelUi.Hex(0xFFE08A), DarkBrown, width: 8).Pin(Align.UpperCentre, 0, 0, 530, 64),
            hud.levelSubText = OutlinedText(26, Cream, DarkBrown, width: 5, align: Align.UpperCentre)
                .Configure(static t => t.IsWrapped = true).Pin(Align.UpperCentre, 0, 62, 530, 62))).AddComponent(new FadeGroup());

    private static FadeGroup BuildToast(FieldHud hud) => hud.toast = Layer("Toast").FillParent()
        .WithComponent(new Canvas { HasOwnDrawingOrder = true, DrawOrder = ToastDrawingOrder }).WithChildren(
        hud.toastBox = Layer("Box").Pin(Align.LowerCentre, 0, 500, 400, 60).WithBackground("ui-toast").WithChildren(
            hud.toastText = Text(22, Cream, align: Align.MiddleCentre, wrap: true).FillParent((26, 0, 26, 4)),
            hud.toastButton = MakePressable(Layer("Button").Pin(Align.MiddleRight, 26, 2, 100, 40), pressedScale: 0.92f,
                Layer("Fill").FillParent().WithBackground(TextRimColor, PixelUi.Hex(0xFFCC80)),
                hud.toastButtonText = Text(19, PixelUi.Hex(0xFFCC80), align: Align.MiddleCentre).FillParent(),
                // An invisible area makes the button easier to hit with a finger.
                ColorArea(Color.Clear).FillParent(-16)))).AddComponent(new FadeGroup());
}
