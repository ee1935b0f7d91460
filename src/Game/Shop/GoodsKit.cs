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
    public static LinearLayout Goods(ShopPopup popup) => Column(gap: 13, pad: (0, 0, 0, 12)).WithChildren(
        Heading("ui_shop_gifts"),
        GiftRow("gift-gems", "ui_shop_gem_gift", ShopCatalog.AdGems,
            popup.adNote = NoteText(), popup.adButton = ClaimButton(), popup.adDot = GiftDot()),
        GiftRow("gift-feathers", "ui_shop_feather_gift", ShopCatalog.AdFeathers,
            popup.adFeatherNote = NoteText(), popup.adFeatherButton = ClaimButton(), popup.adFeatherDot = GiftDot()),
        popup.gemSection = Heading("ui_shop_gems"),
        OfferGrid(236).WithChildren(ShopCatalog.Gems.Select((pack, i) => GemOffer(popup, pack, i))),
        Heading("ui_shop_feathers"),
        OfferGrid(290).WithChildren(ShopCatalog.Feathers.Select((offer, i) => FeatherOffer(popup, offer, i))));

    private static UiRect Heading(string key) => Text(22, FlatPopupStyle.Muted, bold: false).WithKey(key).Height(28).Area;

    private static Label NoteText() => Text(18, FlatPopupStyle.Muted, wrap: true, bold: false);

    private static FlatButton ClaimButton() => TextButton(icon: "btn-ad", size: 21).Size(168, 76);

    private static UiRect GiftDot() => NewsDot().Pin(Align.UpperRight, -4, -4).Area;

    private static LinearLayout GiftRow(string art, string key, int amount, Label note, FlatButton claim, UiRect dot) =>
        Row(gap: 14, pad: (0, 0, 16, 0)).Height(132).WithBackground(FlatPopupStyle.Card, FlatPopupStyle.Line).WithChildren(
            AtlasIcon(art, 160), Column(gap: 2).Grow().WithChildren(Text(26, Ink).WithKey(key, amount), note), claim.WithChildren(dot));

    private static GridLayout OfferGrid(float height) => Grid(columns: 3, cell: new(186, height), gap: new(14));

    private static UiRect OfferCell(string art, bool isHighlighted)
    {
        var (fill, edge) = isHighlighted ? (Hex(0xFFF3D0), Hex(0xE0A63A)) : (FlatPopupStyle.Card, FlatPopupStyle.Line);
        return Layer("Cell").WithBackground(fill, edge).WithChildren(AtlasIcon(art, 160).Pin(Align.UpperCentre, 0, 2, 160, 132));
    }

    private static LinearLayout AmountRow(string icon, int amount) => Row(gap: 4, align: Align.MiddleCentre).WithChildren(
        AtlasIcon(icon, 32), Text(25, Ink, amount.ToString("N0", CultureInfo.InvariantCulture)));

    private static UiRect GemOffer(ShopPopup popup, (int Gems, int Won, string? Badge) pack, int index)
    {
        var isForSale = IapService.HasStore;
        var cell = OfferCell($"gems-{index + 1}", isForSale && pack.Badge == "BEST")
            .WithChildren(AmountRow("HUD_Icon_Goods_Gem", pack.Gems).Pin(Align.LowerCentre, 0, 68, 180, 34));
        if (!isForSale)
        {
            var note = Text(18, FlatPopupStyle.Muted, align: Align.MiddleCentre, wrap: true, bold: false).WithKey(IapService.NotForSaleKey);
            return cell.WithChildren(note.Pin(Align.LowerCentre, 0, 9, 168, 58));
        }

        var buy = TextButton("gold", size: 23).Pin(Align.LowerCentre, 0, 9, 168, 58);
        buy.SetText(ShopCatalog.Price(pack.Won));
        popup.gemButtons = [.. popup.gemButtons, buy];
        cell.WithChildren(buy);
        if (pack.Badge == null) return cell;
        return cell.WithChildren(RoundedArea(Hex(0xE2604C), 8).Pin(Align.UpperLeft, -2, -6, 72, 30)
            .WithChildren(Text(18, Color.White, pack.Badge, Align.MiddleCentre, bold: false).FillParent()));
    }

    private static UiRect FeatherOffer(ShopPopup popup, (string Label, int Feathers, int Gems, string Note, bool Highlighted) offer, int index)
    {
        var buy = TextButton("gold", "HUD_Icon_Goods_Gem", 23, 32).Pin(Align.LowerCentre, 0, 9, 168, 58);
        buy.SetText(offer.Gems.ToString("N0", CultureInfo.InvariantCulture));
        popup.featherButtons = [.. popup.featherButtons, buy];
        return OfferCell($"feathers-{index + 1}", offer.Highlighted).WithChildren(
            Text(20, Ink, align: Align.MiddleCentre).WithKey(offer.Label).Pin(Align.LowerCentre, 0, 124, 180, 26),
            AmountRow("wing-feather", offer.Feathers).Pin(Align.LowerCentre, 0, 92, 180, 32),
            Text(17, Good, align: Align.MiddleCentre, bold: false).WithKey(offer.Note, ShopCatalog.Off(offer.Feathers, offer.Gems))
                .Pin(Align.LowerCentre, 0, 70, 180, 22),
            buy);
    }
}
