using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Screens.Motion;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Shrines.Blessing;

[Template("Popup/BlessPopup")]
public sealed class BlessScreen : ITemplate
{
    private const float SpiritStageWidthPx = 586;
    private const float SpiritStageHeightPx = 342;

    /// <summary>Positions of the leaves or flakes around the spirit, relative to the middle of the stage.</summary>
    private static readonly (float X, float Y, float Size)[] Sparkles =
        [(-60, 121, 28), (70, 127, 21), (-128, 61, 28), (126, 83, 21), (-104, -48, 28), (138, -30, 21)];

    public static SceneObject Build()
    {
        var p = new BlessPopup();
        // Layer() is an empty area: this popup has no title at its upper edge. Refresh sets the sprites that are null here.
        // The tick on the icon of the hazard shows that the hero is now protected from it.
        var whole = PopupSheet(p, title: Layer(), gap: 14,
            p.stage = Icon(null, SpiritStageWidthPx, SpiritStageHeightPx).WithChildren(
                p.glow = Icon(FxSprites.SoftGlow, 340).Pin(Align.MiddleCentre, 0, 6),
                p.spirit = Icon(null, 224, 200).Pin(Align.MiddleCentre, 0, 4).WithComponent(new UiBob { Period = 2.4f, Amp = 6 })),
            Column(gap: 4, align: Align.UpperCentre).WithChildren(
                p.titleText = Text(36, PixelUi.Ink, align: Align.MiddleCentre),
                p.descText = Text(22, FlatPopupStyle.Muted, align: Align.MiddleCentre, wrap: true, bold: false)),
            Row(gap: 12).WithChildren((p.shrineBoxes = [CreateShrineBox(), CreateShrineBox()]).Select(static box => box.Place)),
            Row(gap: 16, pad: (16, 10, 16, 10)).Height(102).WithBackground(FlatPopupStyle.Card, FlatPopupStyle.Line).WithChildren(
                Layer().Size(80, 80).WithBackground(FlatPopupStyle.Neutral, FlatPopupStyle.Neutral).WithChildren(
                    p.hazard = Icon(null, 64).Pin(Align.MiddleCentre),
                    AtlasIcon("btn-check", 32).Pin(Align.LowerRight, -6, -8)),
                Column(gap: 2, align: Align.MiddleLeft).Grow().WithChildren(
                    p.effectText = Text(27, PixelUi.Ink),
                    p.effectSub = Text(20, FlatPopupStyle.Muted, bold: false))),
            p.okButton = TextButton("green").Height(86).Configure(static b => b.label!.WithKey("common_ok")));
        p.sparkles = [.. Sparkles.Select(static (s, i) => Icon(null, s.Size).Pin(Align.MiddleCentre, s.X, s.Y)
            .WithComponent(new UiTwinkle { Period = 1.8f, Delay = 0.35f * i, MinOpacity = 0.2f, MinScale = 0.7f }))];
        p.stage.WithChildren(p.sparkles);
        // Hide the cross, so that the button is the only visible way to close the popup. A tap beside the popup closes it, too.
        p.closeButton!.StartHidden();
        // The player may still be fighting when the popup opens. The cover ignores taps in the first moment.
        whole.Get<UiRect>()!.WithChildren(EarlyTapBlocker.Create());
        return whole;
    }

    private static BlessPopup.ShrineBox CreateShrineBox()
    {
        // The paper is 2 pixels smaller on each side than the edge behind it, so that the edge shows around it.
        var edge = SlicedImage(FindSprite("round16")).FillParent();
        var icon = Icon(null, 28);
        var text = Text(22, PixelUi.Ink);
        var paper = RoundedArea(FlatPopupStyle.Paper).FillParent(2);
        var content = Row(gap: 12, align: Align.MiddleCentre).FillParent().WithChildren(icon, text);
        return new(Layer("ShrineBox").Height(56).ShareWidthEvenly().WithChildren(edge, paper, content), icon, edge, text);
    }
}
