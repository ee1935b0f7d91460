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
    private const float ViewHeight = 926;

    public static SceneObject Build()
    {
        var p = new ShopPopup { gainTemplate = Gain, tabs = [Tab(), Tab()], banners = [.. ShopCatalog.Packs.OrderBy(Place).Select(BannerKit.Banner)] };
        var sheet = Sheet(p, Row(gap: 10, pad: (0, 0, 84, 0)).Height(72).WithChildren(
                Picture("btn-shop", 48), Text(32, Ink).WithKey("ui_shop_title"), FlexibleSpace(),
                Wallet("HUD_Icon_Goods_Gem", p.gemText = Text(23, Ink)).WithChildren(p.gemPlus = Picture("btn-plus", 32).Configure(static i => i.Color = Hex(0x6FBF4A)).MakeButton()),
                Wallet("wing-feather", p.featherText = Text(23, Ink))), gap: 14,
            Tabs(p.tabs[0], p.tabs[1]),
            Layer("Views").Height(ViewHeight).WithChildren(
                p.packView = Layer("Packs").FillParent().WithChildren(p.packScroll = ScrollArea(Column(gap: 14).WithChildren(p.banners)).FillParent()),
                p.goodsView = Layer("Goods").FillParent().WithChildren(p.goodsScroll = ScrollArea(GoodsKit.Goods(p)).FillParent())));
        p.panel = p.closeButton!.Object.Parent!.Require<UiRect>();
        Icon(Find("shop-awning"), 702, 76).Pin(Align.UpperCentre, 0, -64).Solid().Object.SetParent(p.panel);
        p.gearCatcher = Layer("Catcher").FillParent().MakeButton();
        p.gearCatcher.Object.SetParent(p.panel);
        GearScreen.Bubble(p.gearBubble = new GearInfoBubble()).Object.SetParent(p.panel);
        p.fly = Layer("Fly").FillParent().AddComponent(new CurrencyFly { flyIcon = static () => Icon(null, 56).Pin(Align.MiddleCentre) });
        p.fly.Object.SetParent(sheet);
        return sheet;
    }

    /// <summary>What helps a new cat stands first.</summary>
    private static int Place(ShopCatalog.Pack pack) => pack.Kind == ShopCatalog.Kind.Starter ? 0 : pack.Kind == ShopCatalog.Kind.Once ? 1 : 2;

    private static LinearLayout Wallet(string icon, Label count) =>
        Row(gap: 6, pad: (8, 0, 10, 0)).Height(44).On(Color.White, FlatPopupStyle.Border).WithChildren(Picture(icon, 32).WithName("Icon"), count);

    private static IconCount Gain()
    {
        var c = new IconCount { group = new FadeGroup { CanCatchTaps = false } };
        return Row(gap: 4, align: Align.MiddleCentre).FitContent().Pin(Align.MiddleCentre).WithComponent(c.group).WithChildren(
            c.icon = Icon(null, 48), c.count = Rimmed(34, Color.White, Bark)).AddComponent(c);
    }
}
