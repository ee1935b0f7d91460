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

/// <summary>The shop. The first tab contains the packs, the second one gifts, gems and feathers.</summary>
public sealed partial class ShopPopup : PixelPopup
{
    /// <summary>The atlas with the sprites that only the shop uses.</summary>
    public const string AtlasName = "Shop";

    private const int PackTab = 0, GoodsTab = 1;

    /// <summary>Distance that remains above a banner or heading to which the shop scrolls.</summary>
    private const float MarginAboveScrollTargetPx = 12;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => (NextTab, NextGems, NextRemote) = (PackTab, false, false));

    public Label gemText = null!, featherText = null!;
    public Button gemPlus = null!;
    public FlatTab[] tabs = [];
    public UiRect packView = null!, goodsView = null!, gemSection = null!;
    public ScrollView packScroll = null!, goodsScroll = null!;
    public ShopBanner[] banners = [];
    public FlatButton[] featherButtons = [], gemButtons = [];

    private int selectedTab;
    private UiRect? scrollTarget;
    private int framesUntilScroll;
    private float secondsToGiftRefresh;

    /// <summary>The tab at which the shop opens next. Opening it resets this to the packs.</summary>
    public static int NextTab { get; set; }

    /// <summary>Whether the shop scrolls to the gems when it opens next.</summary>
    public static bool NextGems { get; set; }

    /// <summary>Whether the shop opens next at the pack that makes the storage available everywhere.</summary>
    public static bool NextRemote { get; set; }

    public override void OnOpen()
    {
        // Another screen may have chosen what the shop shows first. That applies only once.
        var (shouldShowGems, shouldShowRemotePack) = (NextGems, NextRemote);
        selectedTab = shouldShowRemotePack ? PackTab : NextTab;
        (NextTab, NextGems, NextRemote) = (PackTab, false, false);
        base.OnOpen();
        // The player sees the new packs now, so the HUD needn't mark them with a dot any more.
        Shop.SawStarlight |= StarlightOpen;
        Shop.SawAngel |= AngelOpen;
        ShowTab(selectedTab, shouldShowGems);
        if (shouldShowRemotePack) ScrollAfterLayout(Array.Find(banners, static b => b.id == "remote")?.Area);
    }

    /// <summary>Shows a tab from its top, or from the gems.</summary>
    public void ShowTab(int newTab, bool shouldShowGems)
    {
        HideGearInfo();
        selectedTab = newTab;
        Refresh();
        (newTab == PackTab ? packScroll : goodsScroll).PositionShareFromBottom = 1;
        ScrollAfterLayout(shouldShowGems && newTab == GoodsTab ? gemSection : null);
    }

    public override void Refresh()
    {
        // The counters don't contain amounts whose icons are still flying to them (Pending).
        gemText.Text = FormatAmount(GetGemBalance() - fly.Pending(gemText));
        featherText.Text = FormatAmount(GetFeatherBalance() - fly.Pending(featherText));
        tabs[PackTab].SetText(Loc.Get("shopui_tab_pack"));
        tabs[GoodsTab].SetText(Loc.Get("shopui_tab_goods"));
        // RefreshGifts sets the state of the other tab, which may have a dot.
        tabs[PackTab].SetState(selectedTab == PackTab, hasDot: false);
        (packView.Object.IsActive, goodsView.Object.IsActive) = (selectedTab == PackTab, selectedTab == GoodsTab);
        foreach (var banner in banners) ShowBanner(banner);
        for (var i = 0; i < gemButtons.Length; i++)
            if (IapService.Price(ShopGrant.GemSku(i)) is { } price) gemButtons[i].SetText(price);
        RefreshGifts();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        for (var i = 0; i < tabs.Length; i++)
        {
            var index = i;
            tabs[i].onTap = () => ShowTab(index, shouldShowGems: false);
        }
        // With a store, scroll down to the gems for sale. Without one, there are only gifts, which are at the top of the tab.
        gemPlus.Clicked += () => ShowTab(GoodsTab, shouldShowGems: IapService.HasPaymentService);
        foreach (var banner in banners) banner.SetGearTap(ToggleGearInfo);
        gearCatcher.Clicked += HideGearInfo;
        gearBubble.Object.Add(new BackKeyTarget(HideGearInfo));
        SetUpAdAndBuyButtons();
        IapService.PricesChanged += OnPricesChanged;
    }

    protected override void OnDestroyed()
    {
        IapService.PricesChanged -= OnPricesChanged;
        AtlasManager.Instance.FreeMemory();
        base.OnDestroyed();
    }

    protected override void OnUpdate()
    {
        secondsToGiftRefresh -= Clock.UnscaledDeltaSeconds;
        if (secondsToGiftRefresh <= 0)
        {
            secondsToGiftRefresh = 1;
            RefreshGifts();
        }
        if (framesUntilScroll == 0) return;
        framesUntilScroll--;
        if (framesUntilScroll == 0 && scrollTarget != null) ScrollTo(scrollTarget);
    }

    /// <summary>Scrolls to an element. This happens two frames later, because the positions of a newly opened tab aren't known before.</summary>
    private void ScrollAfterLayout(UiRect? target) => (scrollTarget, framesUntilScroll) = (target, target == null ? 0 : 2);

    private void ScrollTo(UiRect target)
    {
        scrollTarget = null;
        var view = selectedTab == PackTab ? packScroll : goodsScroll;
        var content = view.Content!;
        content.UpdateLayout();
        view.ScrolledPx = content.LocalRect.Top - target.GetRectIn(content).Top - MarginAboveScrollTargetPx;
    }

    private void ShowBanner(ShopBanner banner)
    {
        banner.Object.IsActive = IsOffered(banner.id);
        // NeedsTimeToRead makes the button ignore clicks until the player has had time to read the price.
        banner.Set(ShopGrant.Owned(banner.id), buy: [NeedsTimeToRead] () => BuyPack(ShopCatalog.Find(banner.id)!));
    }

    private void OnPricesChanged()
    {
        if (Object.IsActiveInScene) Refresh();
    }

    private static int GetGemBalance() => Data.Currency.Gems;

    private static int GetFeatherBalance() => Data.Currency.Feathers;

    private static string FormatAmount(int amount) => Math.Max(0, amount).ToString("N0", CultureInfo.CurrentCulture);
}
