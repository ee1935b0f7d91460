/*
 * Lays the pieces of a boss fight over the display that FieldScreen.Hud builds: the boss's name
 * and health gauge, a banner and a toast, all with fixed sample values.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.DevTools.Gallery.Look;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>The heads-up display in a boss fight as it was drawn.</summary>
[Template("Gallery/Boss")]
internal sealed class BossScreen : ITemplate
{
    /// <summary>
    /// Shares and texts are passed separately and have to agree: 276 / 600 is 0.46, under half as
    /// the toast says, and 5,800 / 10,000 is 0.58.
    /// </summary>
    public static SceneObject Build() => FieldScreen.Hud("모카  Lv.12", "276 / 600", 0.46f, 0.6f).Of(
        Rimmed(26, Hex("#FFE9B8"), "슬라임 대왕", Hex("#3A262C")).Pin(Align.UpperCentre, 4, 116, 472, 32),
        Gauge(472, 30, 0.58f, Hex("#E0483C"), "5,800 / 10,000", 0.68f).Pin(Align.UpperCentre, 0, 150).Of(
            Picture("icon-status-crown").Pin(Align.MiddleLeft, -28, 2)),
        Layer("Banner").Pin(Align.UpperCentre, 0, 400, 560, 88).On("ui-banner-red").Of(
            Text(32, Cream, "대왕이 뛰어오른다!", Align.MiddleCentre).Fill((0, 0, 0, 18))),
        Row(gap: 10, pad: (0, 0, 0, 4), align: Align.MiddleCentre).Pin(Align.LowerCentre, 0, 498, 400, 60).On("ui-toast").Of(
            Picture("potion-heal", 32), Text(22, Cream, "체력이 절반도 남지 않았어요")));
}
