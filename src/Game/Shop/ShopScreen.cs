/*
 * Builds the shop's element tree in code and stores the elements that the popup needs later in the
 * public fields of ShopPopup. Build creates the popup first, and the header and tab builders then
 * fill its fields while they nest the widgets. Refresh and ShowTab read these fields without null
 * checks, so each must be set before the popup opens.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Screens.Gear;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Shop;

[Template("Popup/ShopPopup")]
public sealed class ShopScreen : ITemplate
{
    /// <summary>
    /// Both tab views fill one area of this height and Refresh activates one of them, so changing
    /// tabs doesn't resize the popup.
    /// </summary>
    private const float TabContentHeightPx = 926;

    public static SceneObject Build()
    {
        // The tab order must match PackTab and GoodsTab, because the popup uses the index as the
        // tab number. OrderBy is stable, so packs of equal rank keep their catalogue order.
        var popup = new ShopPopup
        {
            gainTemplate = BuildGainedAmount, tabs = [Tab(), Tab()],
            banners = [.. ShopCatalog.Packs.OrderBy(GetSortOrder).Select(BannerKit.BuildBanner)],
        };
        // The next line needs the close button, so the sheet must be built first.
        var root = PopupSheet(popup, BuildHeader(popup), gap: 14, Tabs(popup.tabs[0], popup.tabs[1]), BuildTabContents(popup));
        popup.panel = popup.closeButton!.Object.Parent!.Require<UiRect>(); // The panel contains the close button.
        Icon(FindSprite("shop-awning"), 702, 76).Pin(Align.UpperCentre, 0, -64).CatchTaps().Object.SetParent(popup.panel);
        // A tap beside the description hides it.
        popup.gearCatcher = Layer("Catcher").FillParent().MakeButton();
        // The catcher joins the panel before the bubble, so that it lies beneath it and receives
        // only the taps beside it.
        popup.gearCatcher.Object.SetParent(popup.panel);
        GearScreen.BuildInfoBubble(popup.gearBubble = new GearInfoBubble()).Object.SetParent(popup.panel);
        popup.fly = Layer("Fly").FillParent().AddComponent(new CurrencyFly { flyIcon = static () => Icon(null, 56).Pin(Align.MiddleCentre) });
        popup.fly.Object.SetParent(root);
        return root;
    }

    private static LinearLayout BuildHeader(ShopPopup popup) => Row(gap: 10, pad: (0, 0, 84, 0)).Height(72).WithChildren(
        AtlasIcon("btn-shop", 48), Text(32, Ink).WithKey("ui_shop_title"), FlexibleSpace(),
        BuildCurrencyBox("HUD_Icon_Goods_Gem", popup.gemText = Text(23, Ink)).WithChildren(
            popup.gemPlus = AtlasIcon("btn-plus", 32).Configure(static i => i.Color = Hex(0x6FBF4A)).MakeButton()),
        BuildCurrencyBox("wing-feather", popup.featherText = Text(23, Ink)));

    /// <summary>
    /// Needs popup.banners, which Build has already filled.
    /// </summary>
    private static UiRect BuildTabContents(ShopPopup popup) => Layer("Views").Height(TabContentHeightPx).WithChildren(
        popup.packView = Layer("Packs").FillParent().WithChildren(popup.packScroll = ScrollArea(Column(gap: 14).WithChildren(popup.banners)).FillParent()),
        popup.goodsView = Layer("Goods").FillParent().WithChildren(popup.goodsScroll = ScrollArea(GoodsKit.BuildGoodsTab(popup)).FillParent()));

    /// <summary>Returns a pack's position in the list. Packs for new players come first.</summary>
    private static int GetSortOrder(ShopCatalog.Pack pack) => pack.Kind switch { ShopCatalog.Kind.Starter => 0, ShopCatalog.Kind.Once => 1, _ => 2 };

    private static LinearLayout BuildCurrencyBox(string icon, Label count) =>
        Row(gap: 6, pad: (8, 0, 10, 0)).Height(44).WithBackground(Color.White, FlatPopupStyle.Border).WithChildren(AtlasIcon(icon, 32).WithName("Icon"), count);

    private static IconCount BuildGainedAmount()
    {
        // The group lets taps through, so a gained amount doesn't block the buttons beneath it.
        var gain = new IconCount { group = new FadeGroup { CanCatchTaps = false } };
        return Row(gap: 4, align: Align.MiddleCentre).FitContent().Pin(Align.MiddleCentre).WithComponent(gain.group).WithChildren(
            gain.icon = Icon(null, 48), gain.count = OutlinedText(34, Color.White, TextRimColor)).AddComponent(gain);
    }
}
