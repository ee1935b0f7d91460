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
        return Layer("PackBoughtPopup").Fill().Of(
            p.dimButton = Plain(Hex(0x1F151D, 190)).Fill().Button(),
            p.panel = Column(gap: 12, pad: (32, 32, 32, 36)).Width(650).Fit(width: false).Pin(Align.MiddleCentre).On("ui-panel").Tappable().Of(
                Layer("Stage").Height(StageHeight).Of(
                    p.heroBg = Icon(null, StageWidth, StageHeight).Fill(),
                    Layer("Confetti").Fill().Of(Enumerable.Range(0, 26).Select(Confetti)),
                    p.heroArt = Layer("Art").Fill().Of(
                        p.art2 = Painting().Pin(Align.LowerLeft, 70, 60),
                        p.art1 = Painting().Pin(Align.LowerCentre, 54, 2)),
                    Surface(Find("shop-window")).Fill()),
                p.titleText = Text(40, Ink, align: Align.MiddleCentre).Key("packbought_title"),
                p.nameText = Text(25, FlatPopupStyle.Muted, align: Align.MiddleCentre),
                p.itemHead = Head(Text(21, FlatPopupStyle.Muted).Key("packbought_items")),
                p.chips = Row(gap: 10, align: Align.MiddleCentre).Height(112).Area,
                p.featHead = Head(p.featHeadText = Text(21, FlatPopupStyle.Muted)),
                p.feats = Column(gap: 9).Area,
                p.noteText = Text(21, Good, align: Align.MiddleCentre).Key("packbought_note"),
                p.okButton = Push(size: 30).Height(88).With(static b => b.label!.Key("common_ok"))).Area,
            // The store takes its time, and it's money that was paid.
            FirstMoment.Cover()).As(p).Object;
    }

    private static PackFeatRow Feat()
    {
        var r = new PackFeatRow { group = new FadeGroup() };
        return Layer("Feat").Height(94).And(r.group).Of(
            r.inner = Row(gap: 14, pad: (14, 0, 14, 0)).Fill().On(FlatPopupStyle.Card, FlatPopupStyle.Line).Of(
                r.icon = Icon(null, 64),
                Column(gap: 2).Grow().Of(r.nameText = Text(25, Ink), r.descText = Text(19, FlatPopupStyle.Muted, wrap: true, bold: false)),
                r.stamp = Layer("Stamp").Size(96, 52).With(static s => s.Object.Rotation = 8).Of(
                    Surface(Find("shop-stamp"), Hex(0xD9483A)).Fill(),
                    r.stampText = Text(22, Hex(0xD9483A), align: Align.MiddleCentre).Fill())).Area).As(r);
    }

    /// <summary>A heading between two lines.</summary>
    private static UiRect Head(Label text) => Row(gap: 14, align: Align.MiddleCentre).Height(28).Of(Rule(), text, Rule()).Area;

    private static Image Rule() => Plain(FlatPopupStyle.Line).Height(2).Grow();

    private static Component Confetti(int i)
    {
        // Two golden steps strew them evenly.
        var at = new Vector2(14 + i * 0.7549f % 1 * 540, 10 + i * 0.5698f % 1 * 260);
        return Icon(Find($"confetti-{i % 4}"), 14 + i * 5 % 9).Pin(Align.UpperLeft, at.X, at.Y).With(c =>
        {
            c.Color = Paper[i % Paper.Length];
            c.Object.Rotation = i * 47 % 90;
        }).And(new UiBob { Period = 2 + i % 5 * 0.3f, Amp = 5, Delay = i * 0.37f });
    }
}
