/*
 * Builds the shop's tab of gifts and offers as one column, and gives the ShopPopup the controls it
 * needs later. BuildGoodsTab sets the order of the sections and turns the catalogue's offers into
 * cells, while small helpers supply the shared headings, rows and cells. Gem offers cost money and
 * depend on the payment service; feather offers cost gems and don't. The offer methods also add
 * their buy buttons to arrays in the popup, so building has a side effect and should happen once
 * per popup.
 */
using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Shop;

/// <summary>Builds the second tab of the shop: gifts, gems and feathers.</summary>
internal static class GoodsKit
{
    /// <summary>
    /// The position of an offer in the catalogue decides its picture and, as the cells are built in
    /// that order, the place of its button in the popup's array. Reordering the offers therefore
    /// also changes which picture each one gets.
    /// </summary>
    public static LinearLayout BuildGoodsTab(ShopPopup popup) => Column(gap: 13, pad: (0, 0, 0, 12)).WithChildren(
        BuildHeading("ui_shop_gifts"),
        BuildGiftRow("gift-gems", "ui_shop_gem_gift", ShopCatalog.AdGems,
            popup.adNote = BuildNoteText(), popup.adButton = BuildClaimButton(), popup.adDot = BuildGiftDot()),
        BuildGiftRow("gift-feathers", "ui_shop_feather_gift", ShopCatalog.AdFeathers,
            popup.adFeatherNote = BuildNoteText(), popup.adFeatherButton = BuildClaimButton(), popup.adFeatherDot = BuildGiftDot()),
        popup.gemSection = BuildHeading("ui_shop_gems"),
        BuildOfferGrid(236).WithChildren(ShopCatalog.GemOffers.Select((pack, i) => BuildGemOffer(popup, pack, i))),
        BuildHeading("ui_shop_feathers"),
        BuildOfferGrid(290).WithChildren(ShopCatalog.FeatherOffers.Select((offer, i) => BuildFeatherOffer(popup, offer, i))));

    private static UiRect BuildHeading(string key) => Text(22, FlatPopupStyle.Muted, bold: false).WithKey(key).Height(28).Area;
    private static Label BuildNoteText() => Text(18, FlatPopupStyle.Muted, wrap: true, bold: false);
    private static FlatButton BuildClaimButton() => TextButton(icon: "btn-ad", size: 21).Size(168, 76);
    private static UiRect BuildGiftDot() => NewsDot().Pin(Align.UpperRight, -4, -4).Area;

    /// <summary>
    /// The dot becomes a child of the button, so it moves and disappears together with it. The
    /// amount is passed to the translated title as its argument.
    /// </summary>
    private static LinearLayout BuildGiftRow(string art, string key, int amount, Label note, FlatButton claim, UiRect dot) =>
        Row(gap: 14, pad: (0, 0, 16, 0)).Height(132).WithBackground(FlatPopupStyle.Card, FlatPopupStyle.Line).WithChildren(
            AtlasIcon(art, 160), Column(gap: 2).Grow().WithChildren(Text(26, Ink).WithKey(key, amount), note), claim.WithChildren(dot));

    /// <summary>
    /// Three cells of 186 and two gaps of 14 give 586 pixels, the same width as a pack's banner.
    /// </summary>
    private static GridLayout BuildOfferGrid(float height) => Grid(columns: 3, cell: new(186, height), gap: new(14));

    /// <summary>
    /// The picture takes the upper 134 pixels (2 + 132). Callers pin their own content to the lower
    /// edge, so the cell's height decides whether the two overlap: a gem cell of 236 leaves 236 −
    /// 68 − 34 = 134 above its amount, which just fits.
    /// </summary>
    private static UiRect BuildOfferCell(string art, bool isHighlighted)
    {
        var (fill, edge) = isHighlighted ? (Hex(0xFFF3D0), Hex(0xE0A63A)) : (FlatPopupStyle.Card, FlatPopupStyle.Line);
        return Layer("Cell").WithBackground(fill, edge).WithChildren(AtlasIcon(art, 160).Pin(Align.UpperCentre, 0, 2, 160, 132));
    }

    /// <summary>
    /// The invariant culture groups digits with commas on any device, for example "1,200".
    /// </summary>
    private static LinearLayout BuildAmountRow(string icon, int amount) => Row(gap: 4, align: Align.MiddleCentre).WithChildren(
        AtlasIcon(icon, 32), Text(25, Ink, amount.ToString("N0", CultureInfo.InvariantCulture)));

    private static UiRect BuildGemOffer(ShopPopup popup, (int Gems, int PriceInWon, string? Badge) offer, int index)
    {
        var isForSale = IapService.HasPaymentService;
        var isBestOffer = offer.Badge == "BEST";
        // Highlighted only while it can be bought. Pictures are numbered from 1, the index from 0.
        var cell = BuildOfferCell($"gems-{index + 1}", isHighlighted: isForSale && isBestOffer)
            .WithChildren(BuildAmountRow("HUD_Icon_Goods_Gem", offer.Gems).Pin(Align.LowerCentre, 0, 68, 180, 34));
        // The note takes exactly the button's place. This path adds nothing to gemButtons and
        // shows no badge.
        if (!isForSale)
        {
            var note = Text(18, FlatPopupStyle.Muted, align: Align.MiddleCentre, wrap: true, bold: false).WithKey(IapService.NotForSaleKey);
            return cell.WithChildren(note.Pin(Align.LowerCentre, 0, 9, 168, 58));
        }

        var buy = TextButton("gold", size: 23).Pin(Align.LowerCentre, 0, 9, 168, 58);
        buy.SetText(ShopCatalog.Price(offer.PriceInWon));
        // Makes a longer array with the new button at the end, so the existing array must not be
        // null. Position i then belongs to gem offer i, provided that the array was empty at the
        // start.
        popup.gemButtons = [.. popup.gemButtons, buy];
        cell.WithChildren(buy);
        // Any badge text is shown as it stands in the catalogue, without translation. Only "BEST"
        // also changes the cell's colours.
        if (offer.Badge == null) return cell;
        return cell.WithChildren(RoundedArea(Hex(0xE2604C), 8).Pin(Align.UpperLeft, -2, -6, 72, 30)
            .WithChildren(Text(18, Color.White, offer.Badge, Align.MiddleCentre, bold: false).FillParent()));
    }

    private static UiRect BuildFeatherOffer(
        ShopPopup popup, (string LabelKey, int Feathers, int PriceInGems, string NoteKey, bool IsHighlighted) offer, int index)
    {
        var buy = TextButton("gold", "HUD_Icon_Goods_Gem", 23, 32).Pin(Align.LowerCentre, 0, 9, 168, 58);
        buy.SetText(offer.PriceInGems.ToString("N0", CultureInfo.InvariantCulture));
        // Appended in catalogue order, as with the gem buttons, but without a condition, because
        // no payment service is involved.
        popup.featherButtons = [.. popup.featherButtons, buy];
        // Measured from the lower edge, the parts are stacked closely: button 9 to 67, note 70 to
        // 92, amount 92 to 124, label 124 to 150. Making one higher means moving those above it
        // and checking the cell height of 290.
        return BuildOfferCell($"feathers-{index + 1}", offer.IsHighlighted).WithChildren(
            Text(20, Ink, align: Align.MiddleCentre).WithKey(offer.LabelKey).Pin(Align.LowerCentre, 0, 124, 180, 26),
            BuildAmountRow("wing-feather", offer.Feathers).Pin(Align.LowerCentre, 0, 92, 180, 32),
            Text(17, Good, align: Align.MiddleCentre, bold: false).WithKey(offer.NoteKey, ShopCatalog.Off(offer.Feathers, offer.PriceInGems))
                .Pin(Align.LowerCentre, 0, 70, 180, 22),
            buy);
    }
}
