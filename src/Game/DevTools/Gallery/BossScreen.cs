using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.DevTools.Gallery.Look;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>The heads-up display in a boss fight as it was drawn.</summary>
[Template("Gallery/Boss")]
internal sealed class BossScreen : ITemplate
{
    public static SceneObject Build() => FieldScreen.Hud("모카  Lv.12", "276 / 600", 0.46f, 0.6f).Of(
        Rimmed(26, Hex("#FFE9B8"), "슬라임 대왕", Hex("#3A262C")).Pin(Align.UpperCentre, 4, 116, 472, 32),
        Gauge(472, 30, 0.58f, Hex("#E0483C"), "5,800 / 10,000", 0.68f).Pin(Align.UpperCentre, 0, 150).Of(
            Picture("icon-status-crown").Pin(Align.MiddleLeft, -28, 2)),
        Ribbon("대왕이 뛰어오른다!").Pin(Align.UpperCentre, 0, 400, 560, 96),
        Row(gap: 10, align: Align.MiddleCentre).Pin(Align.LowerCentre, 0, 502, 400, 56).On(Ink, Hex("#FFCC80"), 11).Of(
            Picture("potion-heal", 32), Text(22, Cream, "체력이 절반도 남지 않았어요")));

    private static UiRect Ribbon(string text) => Layer("Banner").Of(
        End(Align.LowerLeft), End(Align.LowerRight),
        Slab(3, Hex(Skin.Red.Edge)).Fill((34, 0, 34, 20)).Of(
            Slab(2, Hex(Skin.Red.Light)).Fill(2),
            Slab(2, Hex(Skin.Red.Fill)).Fill((2, 4, 2, 2)),
            Text(32, Cream, text, Align.MiddleCentre).Fill()));

    private static UiRect End(Align side) => Layer("End").Pin(side, 0, 0, 60, 76)
        .And(new RibbonEnd { left = side == Align.LowerLeft, Color = Hex(Skin.Red.Lip), edge = Hex(Skin.Red.Edge) });
}
