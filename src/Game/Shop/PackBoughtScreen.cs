/*
 * Builds the scene tree of the popup that celebrates a purchase, and fills the fields of the
 * PackBoughtPopup that drives it. Build creates the popup object first, stores each control in it
 * while the tree grows, and attaches it to the root at the end. Sprites of the stage, the pack's
 * name and the heading of the benefits stay empty here, because PackBoughtPopup.Refresh sets them
 * for the current pack. Item cells and benefit rows aren't built here either: the popup gets two
 * factories and calls on them when it knows how many it needs.
 */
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
    /// <summary>
    /// The width is what the panel leaves for its content: 650 minus 32 on the left and 32 on the
    /// right. Change them together. The ranges in BuildConfetti also have to fit into this area.
    /// </summary>
    private const float BackgroundWidthPx = 586, BackgroundHeightPx = 358;

    private static readonly Color[] ConfettiColors = [Hex(0xFFD24A), Hex(0xFF7F98), Hex(0x8FDC6A), Hex(0x7CC0F4), Hex(0xB88CF0)];

    /// <summary>
    /// Children listed later are drawn over earlier ones, so the order within the stage matters.
    /// The opening animation scales and moves heroArt as a whole, which is why both pictures share
    /// a layer of their own, apart from the background, confetti and window.
    /// </summary>
    public static SceneObject Build()
    {
        var popup = new PackBoughtPopup { chipTemplate = Kit.Chip, featTemplate = BuildBenefitRow };
        // At the top is a picture (heroArt) in front of its background (heroBg). It shows the pack (art1), and behind it the sword that the pack contains
        // (art2). The items and permanent benefits (feats) follow.
        return Layer("PackBoughtPopup").FillParent().WithChildren(
            popup.dimButton = ColorArea(Hex(0x1F151D, 190)).FillParent().MakeButton(),
            popup.panel = Column(gap: 12, pad: (32, 32, 32, 36)).Width(650).FitContent(width: false).Pin(Align.MiddleCentre)
                .WithBackground("ui-panel").MakeTappable().WithChildren(
                Layer("Stage").Height(BackgroundHeightPx).WithChildren(
                    popup.heroBg = Icon(null, BackgroundWidthPx, BackgroundHeightPx).FillParent(),
                    Layer("Confetti").FillParent().WithChildren(Enumerable.Range(0, 26).Select(BuildConfetti)),
                    popup.heroArt = Layer("Art").FillParent().WithChildren(
                        popup.art2 = SpriteSizedImage().Pin(Align.LowerLeft, 70, 60),
                        popup.art1 = SpriteSizedImage().Pin(Align.LowerCentre, 54, 2)),
                    SlicedImage(FindSprite("shop-window")).FillParent()),
                popup.titleText = Text(40, Ink, align: Align.MiddleCentre).WithKey("packbought_title"),
                popup.nameText = Text(25, FlatPopupStyle.Muted, align: Align.MiddleCentre),
                popup.itemHead = BuildHeading(Text(21, FlatPopupStyle.Muted).WithKey("packbought_items")),
                popup.chips = Row(gap: 10, align: Align.MiddleCentre).Height(112).Area,
                popup.featHead = BuildHeading(popup.featHeadText = Text(21, FlatPopupStyle.Muted)),
                popup.feats = Column(gap: 9).Area,
                popup.noteText = Text(21, Good, align: Align.MiddleCentre).WithKey("packbought_note"),
                popup.okButton = TextButton(size: 30).Height(88).Configure(static b => b.label!.WithKey("common_ok"))).Area,
            // The store may answer late, and this popup shows what the player has paid for. Don't let a random tap close it.
            EarlyTapBlocker.Create()).AddComponent(popup).Object;
    }

    /// <summary>
    /// Called once per benefit row, so each row gets its own FadeGroup.
    /// </summary>
    private static PackFeatRow BuildBenefitRow()
    {
        // A "feat" is a permanent benefit of the pack.
        var row = new PackFeatRow { group = new FadeGroup() };
        // The opening animation slides only the inner row, while the column in feats places this
        // outer layer. The fade group sits on the outer layer and so covers the card, texts and
        // stamp together.
        return Layer("Feat").Height(94).WithComponent(row.group).WithChildren(
            row.inner = Row(gap: 14, pad: (14, 0, 14, 0)).FillParent().WithBackground(FlatPopupStyle.Card, FlatPopupStyle.Line).WithChildren(
                row.icon = Icon(null, 64),
                Column(gap: 2).Grow().WithChildren(row.nameText = Text(25, Ink), row.descText = Text(19, FlatPopupStyle.Muted, wrap: true, bold: false)),
                row.stamp = Layer("Stamp").Size(96, 52).Configure(static s => s.Object.RotationDegrees = 8).WithChildren(
                    SlicedImage(FindSprite("shop-stamp"), Hex(0xD9483A)).FillParent(),
                    row.stampText = Text(22, Hex(0xD9483A), align: Align.MiddleCentre).FillParent())).Area).AddComponent(row);
    }

    /// <summary>A heading between two horizontal lines.</summary>
    private static UiRect BuildHeading(Label text) =>
        Row(gap: 14, align: Align.MiddleCentre).Height(28).WithChildren(BuildHorizontalLine(), text, BuildHorizontalLine()).Area;

    /// <summary>
    /// Both lines of a heading grow equally, which keeps the text between them in the centre.
    /// </summary>
    private static Image BuildHorizontalLine() => ColorArea(FlatPopupStyle.Line).Height(2).Grow();

    /// <summary>
    /// Everything is computed from the index, so the confetti looks the same each time. Piece 1,
    /// for example, lands at about x = 14 + 0.7549 * 540 = 422 and y = 10 + 0.5698 * 260 = 158.
    /// </summary>
    private static Component BuildConfetti(int i)
    {
        // Multiples of these two fractions spread the confetti evenly.
        var at = new Vector2(14 + (i * 0.7549f % 1) * 540, 10 + (i * 0.5698f % 1) * 260);
        // Sizes run from 14 to 22, as i * 5 % 9 is evaluated from left to right: piece 2 gets 14 +
        // 10 % 9 = 15.
        return Icon(FindSprite($"confetti-{i % 4}"), 14 + i * 5 % 9).Pin(Align.UpperLeft, at.X, at.Y).Configure(c =>
        {
            // With five colours and four shapes, a pair of both repeats only after 20 pieces.
            c.Color = ConfettiColors[i % ConfettiColors.Length];
            c.Object.RotationDegrees = i * 47 % 90;
        }).WithComponent(new UiBob { Period = 2 + i % 5 * 0.3f, Amp = 5, Delay = i * 0.37f });
    }
}
