/*
 * Builds the banner of one shop pack and fills a ShopBanner with its data and controls.
 * BuildBanner chooses between two layouts: a pack with gear gets a sword preview and tappable
 * cards, any other pack a list of named perks. The helpers create the parts, and some also write
 * to the banner they receive, so the banner object has to exist before they run. Whether a payment
 * service exists affects the height, the note's width, the button and the discount burst.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Screens.Motion;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Shop;

internal static class BannerKit
{
    /// <summary>
    /// A perk row takes 38 pixels: the row's own 32 and the column's gap of 6. Change them
    /// together, because both the banner's height and the list's height are calculated from this
    /// value.
    /// </summary>
    private const float BannerWidthPx = 586, BackgroundHeightPx = 358, PerkRowHeightPx = 38;

    public static ShopBanner BuildBanner(ShopCatalog.Pack pack)
    {
        // Perks that aren't gear are left out here, but BuildGearAndGoods reads them from the pack
        // again.
        var gear = pack.Perks.Where(static p => p.IsGear).ToArray();
        var hasGear = gear.Length > 0;
        var (price, formerPrice, discountPercent) = (pack.Won, pack.Was, pack.Off);
        var buttonHeight = formerPrice > 0 ? 84 : 68; // The button may also show the former price.
        var banner = new ShopBanner
        {
            id = pack.Id, off = discountPercent, forSaleTextKey = pack.Kind == ShopCatalog.Kind.Forever ? "shopui_permanent" : "shopui_once",
            priceText = ShopCatalog.Price(price), wasText = formerPrice > 0 ? ShopCatalog.Price(formerPrice) : "",
        };
        // With these heights, the lower edge of the shop's list cuts off a banner. That shows players that they can scroll.
        var canBuy = IapService.HasPaymentService; // Otherwise, the banner has no button.
        // Without gear, 196 is 96 above the list plus 100 below it, just enough for the tall
        // button (84) and its margin (16). Three perks give 196 + 3 × 38 = 310, or 310 − 68 = 242
        // if there is neither a payment service nor a former price.
        var height = (hasGear ? 348 : 196 + PerkRowHeightPx * pack.Perks.Length) - (canBuy ? 0 : buttonHeight);
        // The background picture is 358 high and stands on the lower edge, so in a lower banner
        // its top sticks out. The ClipArea cuts that off.
        var root = Layer("Banner").Height(height).WithComponent(new ClipArea()).WithChildren(
            Icon(FindSprite("pack-ground-" + pack.Background), BannerWidthPx, BackgroundHeightPx).Pin(Align.LowerCentre),
            SpriteSizedImage("pack-" + pack.Id).Pin(Align.LowerRight, 0, 2));
        // Only the first piece of gear is previewed, even if the pack has several. The swordIdx
        // and swordFx fields are set only on this path.
        if (hasGear) root.WithChildren(BuildSwordPreview(banner, gear[0].Idx));
        root.WithChildren(
            // The note at the top says "Yours forever" or "One per player", or else "Not available in this version", which needs more width.
            banner.limBg = RoundedArea(Color.White, 12).Pin(Align.UpperLeft, 18, 15, canBuy ? 132 : 260, 30).WithChildren(
                banner.limText = Text(18, Color.White, align: Align.MiddleCentre, bold: false).FillParent()),
            OutlinedText(32, Color.White, TextRimColor, align: Align.MiddleLeft).WithKey($"shop_{pack.Id}_name").Pin(Align.UpperLeft, 18, 50, 400, 44),
            hasGear ? BuildGearAndGoods(banner, pack, gear) : BuildPerkList(pack),
            banner.buyButton = BuildBuyButton(hasGear ? 252 : 236, buttonHeight),
            SlicedImage(FindSprite("shop-window")).FillParent());
        // A discount without a way to buy isn't announced. This kit sets offText only in this
        // case.
        if (discountPercent > 0 && canBuy) root.WithChildren(BuildDiscountBurst(banner));
        return root.AddComponent(banner);
    }

    private static FlatButton BuildBuyButton(float width, float height)
    {
        var button = TextButton("gold", size: 29).Pin(Align.LowerLeft, 18, 16, width, height);
        // The button is created even without a payment service and is merely inactive, so
        // buyButton is assigned in both cases.
        button.Object.IsActive = IapService.HasPaymentService;
        // Draw a red stroke through the former price (sub).
        button.sub!.WithChildren(ColorArea(Hex(0xB8503C)).FillParent((-2, 13, -2, 10)));
        return button;
    }

    /// <summary>
    /// The inset of 14 leaves 96 − 2 × 14 = 68 pixels for the text, which therefore wraps. The text
    /// itself isn't set here.
    /// </summary>
    private static Image BuildDiscountBurst(ShopBanner banner) => Icon(FindSprite("shop-burst"), 96).Pin(Align.UpperRight, -4, -2).WithChildren(
        banner.offText = OutlinedText(19, Color.White, Hex(0xA8342E), width: 2).FillParent(14).Configure(static t => t.IsWrapped = true));

    private static UiRect BuildSwordPreview(ShopBanner banner, int gearIndex)
    {
        var art = SpriteSizedImage($"sword-{GearDB.Get(gearIndex)?.key}-large").Pin(Align.MiddleCentre);
        var glow = Icon(FxSprites.SoftGlow, 150).Configure(static g => g.Material = Material.Additive).Pin(Align.MiddleCentre);
        (banner.swordIdx, banner.swordFx) = (gearIndex, new ForgeWeaponPreviewFx { art = art, glow = glow });
        // UiBob sits on the parent layer, so glow, sword and aura move together. The effect object
        // gets both images beforehand, because it is attached to the separate aura layer.
        return Layer("Sword").Pin(Align.UpperLeft, 296, 18, 110, 190).WithComponent(new UiBob { Amp = 6 })
            .WithChildren(glow, art, Layer("Aura").FillParent().WithComponent(banner.swordFx));
    }

    private static UiRect BuildGearAndGoods(ShopBanner banner, ShopCatalog.Pack pack, ShopCatalog.Perk[] gear)
    {
        // Build a card for each piece of gear, and beside them a column with the gems, feathers and tokens. A tap on a card describes the piece.
        banner.gearIdx = [.. gear.Select(static g => g.Idx)];
        // Stored as an array before the cards are made from it. A lazy query would create new
        // images each time it was enumerated, and the cards would then contain others than
        // gearArts.
        banner.gearArts = [.. gear.Select(static g => AtlasIcon(g.Icon, 64).Pin(Align.MiddleCentre))];
        banner.gearCards = [.. banner.gearArts.Select(static art => Layer("Card").Size(84, 84).WithBackground(FlatPopupStyle.Card, FlatPopupStyle.Border)
            .WithChildren(art).WithComponent(new PressScale()).MakeButton())];
        var goods = pack.Perks.Where(static p => !p.IsGear).Select(static p =>
            Row(gap: 4).Height(32).WithChildren(AtlasIcon(p.Icon, 32), OutlinedText(21, Color.White, TextRimColor, FormatCount(p))));
        // Cards come first, then the goods. With two cards, the goods start 2 × (84 + 8) = 184
        // pixels from the row's left edge.
        return Row(gap: 8).Pin(Align.UpperLeft, 18, 118, 380, 98).WithChildren(banner.gearCards)
            .WithChildren(Column(gap: 0, stretch: false).WithChildren(goods)).Area;
    }

    private static UiRect BuildPerkList(ShopCatalog.Pack pack) => Column(gap: 6, stretch: false)
        .Pin(Align.UpperLeft, 18, 96, 360, PerkRowHeightPx * pack.Perks.Length).WithChildren(
        pack.Perks.Select(static p =>
        {
            var row = Row(gap: 8).Height(32).WithChildren(AtlasIcon(p.Icon, 32), OutlinedText(21, Color.White, TextRimColor).WithKey(p.NameKey));
            // ValueKey has priority over ValueText, and ValueText over the count. A perk with none
            // of these and a count of 0 shows only its name.
            var value = p.ValueText ?? (p.Count > 0 ? FormatCount(p) : null);
            if (p.ValueKey != null) row.WithChildren(BuildPerkValueText().WithKey(p.ValueKey, p.Count));
            else if (value != null) row.WithChildren(BuildPerkValueText(value));
            return row;
        })).Area;

    /// <summary>
    /// Groups digits by the current culture, so 1500 becomes "×1,500" in English but may look
    /// different elsewhere.
    /// </summary>
    private static string FormatCount(ShopCatalog.Perk perk) => $"×{perk.Count:N0}";
    private static Label BuildPerkValueText(string text = "") => OutlinedText(22, Hex(0xFFD66A), TextRimColor, text);
}
