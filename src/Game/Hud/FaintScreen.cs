using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Hud;

/// <summary>
/// The screen that opens when the hero has fainted. Only its three buttons close it, and they ignore taps at first. Otherwise a tap
/// that was meant for the fight, or the back key, could cost the player the bag.
/// </summary>
[Template("Popup/FaintPopup")]
public sealed class FaintScreen : ITemplate
{
    private const float PanelRowGapPx = 18, OldBagHeight = 112, ButtonHeight = 92;

    private static readonly Color BackdropColor = PixelUi.Hex(0x1A0E1A, 215);
    private static readonly Color OldBagFillColor = PixelUi.Hex(0xFBE1DA), OldBagEdgeColor = PixelUi.Hex(0xE3A79A);

    public static SceneObject Build()
    {
        var popup = new FaintPopup { blockBackKey = true };
        var panel = Column(PanelRowGapPx, pad: (32, 24, 32, 44)).Width(650).FitContent(width: false).Pin(Align.MiddleCentre)
            .WithBackground("ui-panel").MakeTappable().WithName("Panel");
        panel.WithChildren(
            Column(gap: 2, pad: (0, 6, 0, 0)).WithChildren(
                popup.titleText = Text(38, PixelUi.Ink, align: Align.MiddleCentre),
                popup.subText = Text(23, FlatPopupStyle.Muted, align: Align.MiddleCentre)),
            // The bag that the hero may lose now, and one that he lost earlier and hasn't fetched yet.
            BuildBag(popup),
            BuildOldBag(popup),
            // The player pays with gems, watches an ad, or leaves the bag where it is.
            popup.gemButton = TextButton("gold").Height(ButtonHeight),
            popup.adButton = TextButton("green", "btn-ad").Height(ButtonHeight),
            popup.dropButton = TextButton("tan").Height(ButtonHeight));
        return Layer(nameof(FaintPopup)).FillParent()
            .WithChildren(ColorArea(BackdropColor).FillParent().MakeTappable(), panel, EarlyTapBlocker.Create()).AddComponent(popup);
    }

    /// <summary>Builds the card that shows what the hero carries.</summary>
    private static LinearLayout BuildBag(FaintPopup popup) =>
        Column(gap: 14, pad: (16, 14), align: Align.MiddleCentre, stretch: false).Height(216).WithBackground("ui-card").WithChildren(
            Row(gap: 14).WithChildren(
                AtlasIcon("Dynamic_Icon_FruitBag"),
                Column(gap: 2, stretch: false).WithChildren(popup.bagText = Text(27, PixelUi.Ink), popup.bagSub = Text(21, FlatPopupStyle.Muted))),
            popup.chips = Row(gap: 6));

    private static UiRect BuildOldBag(FaintPopup popup) =>
        popup.oldCard = Row(gap: 12, pad: (14, 8)).Height(OldBagHeight).WithBackground(OldBagFillColor, OldBagEdgeColor).WithChildren(
            AtlasIcon("icon-map-lost-bag", 48),
            Column(gap: 4).Grow().WithChildren(
                popup.oldText = Text(22, PixelUi.Ink, wrap: true), popup.warnText = Text(19, PixelUi.Lack, wrap: true)));
}
