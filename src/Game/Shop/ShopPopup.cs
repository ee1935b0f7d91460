using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Shop;

/// <summary>The shop: packs on one tab, gems, feathers and the gifts of the day on the other.</summary>
public sealed partial class ShopPopup : PixelPopup
{
    /// <summary>Holds what only the shop shows.</summary>
    public const string AtlasName = "Shop";

    private const int PackTab = 0, GoodsTab = 1;

    /// <summary>A banner or heading that is scrolled to stands this far below the top of the view.</summary>
    private const float TopMargin = 12;

    private static readonly StaticReset Resets = new(static () => (NextTab, NextGems, NextRemote) = (PackTab, false, false));

    public Label gemText = null!, featherText = null!;
    public Button gemPlus = null!;
    public FlatTab[] tabs = [];
    public UiRect packView = null!, goodsView = null!, gemSection = null!;
    public ScrollView packScroll = null!, goodsScroll = null!;
    public ShopBanner[] banners = [];
    public FlatButton[] featherButtons = [], gemButtons = [];

    private int tab;
    private UiRect? goTo;
    private int goFrames;
    private float tick;

    /// <summary>Where it opens next; read and cleared when it does.</summary>
    public static int NextTab { get; set; }

    /// <summary>Opens next at the gems.</summary>
    public static bool NextGems { get; set; }

    /// <summary>Opens next at the pack that brings the storage within reach.</summary>
    public static bool NextRemote { get; set; }

    public override void OnOpen()
    {
        var (gems, remote) = (NextGems, NextRemote);
        tab = remote ? PackTab : NextTab;
        (NextTab, NextGems, NextRemote) = (PackTab, false, false);
        base.OnOpen();
        Shop.SawStarlight |= StarlightOpen;
        Shop.SawAngel |= AngelOpen;
        ShowTab(tab, gems);
        if (remote) GoTo(Array.Find(banners, static b => b.id == "remote")?.Area);
    }

    /// <summary>From its top, or from the gems on.</summary>
    public void ShowTab(int t, bool gems)
    {
        HideGear();
        tab = t;
        Refresh();
        (t == PackTab ? packScroll : goodsScroll).RelativePosition = 1;
        GoTo(gems && t == GoodsTab ? gemSection : null);
    }

    public override void Refresh()
    {
        gemText.Text = Count(GemBalance() - fly.Pending(gemText));
        featherText.Text = Count(FeatherBalance() - fly.Pending(featherText));
        tabs[PackTab].SetText(Loc.Get("shopui_tab_pack"));
        tabs[GoodsTab].SetText(Loc.Get("shopui_tab_goods"));
        tabs[PackTab].SetState(tab == PackTab, false);
        (packView.Object.IsActive, goodsView.Object.IsActive) = (tab == PackTab, tab == GoodsTab);
        foreach (var banner in banners) Show(banner);
        for (var i = 0; i < gemButtons.Length; i++)
            if (IapService.Price(ShopGrant.GemSku(i)) is { } price) gemButtons[i].SetText(price);
        RefreshAds();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        for (var i = 0; i < tabs.Length; i++)
        {
            var t = i;
            tabs[i].onTap = () => ShowTab(t, false);
        }
        // Without a store, more gems come only from the gifts at the top of the tab.
        gemPlus.Clicked += () => ShowTab(GoodsTab, gems: IapService.HasStore);
        foreach (var banner in banners) banner.SetGearTap(ShowGear);
        gearCatcher.Clicked += HideGear;
        gearBubble.Object.Add(new BackKeyTarget(HideGear));
        WireBuying();
        IapService.PricesChanged += OnPrices;
    }

    protected override void OnDestroyed()
    {
        IapService.PricesChanged -= OnPrices;
        AtlasManager.Instance.FreeMemory();
        base.OnDestroyed();
    }

    protected override void OnUpdate()
    {
        tick -= Clock.UnscaledDelta;
        if (tick <= 0)
        {
            tick = 1;
            RefreshAds();
        }
        if (goFrames > 0 && --goFrames == 0 && goTo != null) ScrollTo(goTo);
    }

    /// <summary>Two pictures later, when the tab has its layout.</summary>
    private void GoTo(UiRect? place) => (goTo, goFrames) = (place, place == null ? 0 : 2);

    private void ScrollTo(UiRect place)
    {
        goTo = null;
        var view = tab == PackTab ? packScroll : goodsScroll;
        var content = view.Content!;
        content.UpdateLayout();
        view.Offset = content.LocalRect.Top - place.GetRectIn(content).Top - TopMargin;
    }

    private void Show(ShopBanner banner)
    {
        banner.Object.IsActive = IsOffered(banner.id);
        banner.Set(ShopGrant.Owned(banner.id), [Pays] () => BuyPack(ShopCatalog.Find(banner.id)!));
    }

    private void OnPrices()
    {
        if (Object.IsActiveInScene) Refresh();
    }

    private static int GemBalance() => Data.Currency.Gems;

    private static int FeatherBalance() => Data.Currency.Feathers;

    private static string Count(int n) => Math.Max(0, n).ToString("N0", CultureInfo.CurrentCulture);
}
