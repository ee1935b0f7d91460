using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Hud;

// What comes, is read and goes.
internal static partial class HudScreen
{
    /// <summary>Above every popup: refusals are told here.</summary>
    private const int ToastOrder = 900;

    /// <summary>As high as the mission and the shop's button leave room, and the field shows through: it comes when something begins.</summary>
    private static FadeGroup Banner(FieldHud h) => h.banner = Layer("Banner").Pin(Align.UpperCentre, 0, 304, 540, 96).Of(
        Surface(Find("ui-banner-gold")).Fill().With(static s => s.Color = Color.White.WithAlpha(0.8f)),
        h.bannerText = Text(26, PixelUi.Ink, align: Align.MiddleCentre, wrap: true).Fill((54, 4, 54, 22))).As(new FadeGroup());

    /// <summary>Below the banner: both can be there at once.</summary>
    private static FadeGroup LevelTitle(FieldHud h) => h.levelTitle = Layer("LevelTitle").Pin(Align.UpperCentre, 0, 404, 530, 124).Of(
        h.levelTitleScale = Layer("Scale").Fill().Of(
            h.levelTitleText = Rimmed(60, PixelUi.Hex(0xFFE08A), Dusk, width: 8).Pin(Align.UpperCentre, 0, 0, 530, 64),
            h.levelSubText = Rimmed(26, Cream, Dusk, width: 5, align: Align.UpperCentre).With(static t => t.Wrap = true).Pin(Align.UpperCentre, 0, 62, 530, 62))).As(new FadeGroup());

    private static FadeGroup Toast(FieldHud h) => h.toast = Layer("Toast").Fill().And(new Canvas { OverridesOrder = true, Order = ToastOrder }).Of(
        h.toastBox = Layer("Box").Pin(Align.LowerCentre, 0, 500, 400, 60).On("ui-toast").Of(
            h.toastText = Text(22, Cream, align: Align.MiddleCentre, wrap: true).Fill((26, 0, 26, 4)),
            h.toastButton = Pressable(Layer("Button").Pin(Align.MiddleRight, 26, 2, 100, 40), 0.92f,
                Layer("Fill").Fill().On(Bark, PixelUi.Hex(0xFFCC80)),
                h.toastButtonText = Text(19, PixelUi.Hex(0xFFCC80), align: Align.MiddleCentre).Fill(),
                // A finger needs more than the button shows.
                Plain(Color.Clear).Fill(-16)))).As(new FadeGroup());
}
