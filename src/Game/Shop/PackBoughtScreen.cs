using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Screens.Motion;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Shop;

[Template("Popup/PackBoughtPopup")]
public sealed class PackBoughtScreen : ITemplate
{
    private const float StageWidth = 586, StageHeight = 358;

    private static readonly Color[] Paper = [Hex(0xFFD24A), Hex(0xFF7F98), Hex(0x8FDC6A), Hex(0x7CC0F4), Hex(0xB88CF0)];

    public static SceneObject Build()
    {
        var p = new PackBoughtPopup { chipTemplate = Kit.Chip, featTemplate = Feat };
        return Layer("PackBoughtPopup").FillParent().WithChildren(
            p.dimButton = ColorArea(Hex(0x1F151D, 190)).FillParent().MakeButton(),
            p.panel = Column(gap: 12, pad: (32, 32, 32, 36)).Width(650).FitContent(width: false).Pin(Align.MiddleCentre).On("ui-panel").MakeTappable().WithChildren(
                Layer("Stage").Height(StageHeight).WithChildren(
                    p.heroBg = Icon(null, StageWidth, StageHeight).FillParent(),
                    Layer("Confetti").FillParent().WithChildren(Enumerable.Range(0, 26).Select(Confetti)),
                    p.heroArt = Layer("Art").FillParent().WithChildren(
                        p.art2 = Painting().Pin(Align.LowerLeft, 70, 60),
                        p.art1 = Painting().Pin(Align.LowerCentre, 54, 2)),
                    SlicedImage(Find("shop-window")).FillParent()),
                p.titleText = Text(40, Ink, align: Align.MiddleCentre).WithKey("packbought_title"),
                p.nameText = Text(25, FlatPopupStyle.Muted, align: Align.MiddleCentre),
                p.itemHead = Head(Text(21, FlatPopupStyle.Muted).WithKey("packbought_items")),
                p.chips = Row(gap: 10, align: Align.MiddleCentre).Height(112).Area,
                p.featHead = Head(p.featHeadText = Text(21, FlatPopupStyle.Muted)),
                p.feats = Column(gap: 9).Area,
                p.noteText = Text(21, Good, align: Align.MiddleCentre).WithKey("packbought_note"),
                p.okButton = Push(size: 30).Height(88).Configure(static b => b.label!.WithKey("common_ok"))).Area,
            // The store takes its time, and it's money that was paid.
            FirstMoment.Cover()).AddComponent(p).Object;
    }

    private static PackFeatRow Feat()
    {
        var r = new PackFeatRow { group = new FadeGroup() };
        return Layer("Feat").Height(94).WithComponent(r.group).WithChildren(
            r.inner = Row(gap: 14, pad: (14, 0, 14, 0)).FillParent().On(FlatPopupStyle.Card, FlatPopupStyle.Line).WithChildren(
                r.icon = Icon(null, 64),
                Column(gap: 2).Grow().WithChildren(r.nameText = Text(25, Ink), r.descText = Text(19, FlatPopupStyle.Muted, wrap: true, bold: false)),
                r.stamp = Layer("Stamp").Size(96, 52).Configure(static s => s.Object.Rotation = 8).WithChildren(
                    SlicedImage(Find("shop-stamp"), Hex(0xD9483A)).FillParent(),
                    r.stampText = Text(22, Hex(0xD9483A), align: Align.MiddleCentre).FillParent())).Area).AddComponent(r);
    }

    /// <summary>A heading between two lines.</summary>
    private static UiRect Head(Label text) => Row(gap: 14, align: Align.MiddleCentre).Height(28).WithChildren(Rule(), text, Rule()).Area;

    private static Image Rule() => ColorArea(FlatPopupStyle.Line).Height(2).Grow();

    private static Component Confetti(int i)
    {
        // Two golden steps strew them evenly.
        var at = new Vector2(14 + i * 0.7549f % 1 * 540, 10 + i * 0.5698f % 1 * 260);
        return Icon(Find($"confetti-{i % 4}"), 14 + i * 5 % 9).Pin(Align.UpperLeft, at.X, at.Y).Configure(c =>
        {
            c.Color = Paper[i % Paper.Length];
            c.Object.Rotation = i * 47 % 90;
        }).WithComponent(new UiBob { Period = 2 + i % 5 * 0.3f, Amp = 5, Delay = i * 0.37f });
    }
}
