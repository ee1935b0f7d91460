using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Platform;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Shop;

/// <summary>Connects the game with the store. Only one purchase runs at a time, and everything runs on the main thread.</summary>
public static partial class IapService
{
    /// <summary>Localisation key of the text <see cref="NotForSaleMessage"/>.</summary>
    public const string NotForSaleKey = "iap_no_store";

    private static readonly StaticFieldReset ResetBeforeNewGame = new(Reset);

    private static IStoreService? store;
    private static bool isConnected, hasProducts;

    private enum StoreActivity { Idle, Buy, Restore }

    /// <summary>Called when the store has sent its products and their prices.</summary>
    public static event Action? PricesChanged;

    public static bool Ready => isConnected && hasProducts;

    /// <summary>
    /// True when this game has a store, even if it hasn't answered yet. Without a store, screens show <see cref="NotForSaleMessage"/>.
    /// </summary>
    public static bool HasPaymentService => SdkKeys.IapStoreReady && PlatformServices.Store is not NoStore;

    /// <summary>The text in place of a price.</summary>
    public static string NotForSaleMessage => Loc.Get(NotForSaleKey);

    /// <summary>Connects to the store in the background. Further calls change nothing.</summary>
    public static void Init()
    {
        if (store != null || !SdkKeys.IapStoreReady) return;
        store = PlatformServices.Store;
        store.ProductsFetched += static () => MainThread.Run(OnProductsFetched);
        store.Disconnected += static () => MainThread.Run(static () => isConnected = false);
        store.PurchasePending += static order => Handle("pending", () => OnPurchasePending(order));
        store.PurchaseFailed += static (order, reason) => Handle("failure", () => OnPurchaseFailed(order, reason));
        store.PurchasesFetched += static orders => Handle("purchases", () => OnPurchasesFetched(orders));
        // Without the purchases, the order that the player is waiting for can't be found, so the purchase ends.
        store.PurchasesFetchFailed += static () => Handle("purchases", EndPurchaseIfOrderNotFetched);
        store.Connect(static ok => MainThread.Run(() =>
        {
            if (!ok) return;
            isConnected = true;
            var permanent = ShopGrant.NonConsumable.Select(static id => (id, isConsumable: false));
            var consumable = ShopGrant.Consumable.Select(static id => (id, isConsumable: true));
            store.FetchProducts([.. permanent, .. consumable]);
        }));

        static void Handle(string eventName, Action handler) => MainThread.Run(() => RunSafely(eventName, handler));
    }

    /// <summary>Returns the price as the store writes it, or null if the store hasn't sent one.</summary>
    public static string? Price(string sku) => FindPricedProduct(sku)?.PriceText;

    /// <summary>Returns whether the shown price is in Korean won. Until the store sends a price, the shop shows its own, which is in won.</summary>
    public static bool ShowsWon(string sku) => FindPricedProduct(sku) is not { } product || product.Currency == "KRW";

    /// <summary>Starts a purchase. While another one is running, nothing happens and <paramref name="done"/> isn't called.</summary>
    /// <param name="done">Called with what was granted, or with null if nothing was bought.</param>
    /// <param name="place">Where in the game the player buys it. Only for the analytics.</param>
    public static void Buy(string sku, Action<ShopGrant.Got?>? done, string place)
    {
        if (isBuying) return;
        if (!Ready || store?.FindProduct(sku) is not { IsAvailable: true } product)
        {
            ShowToast("iap_not_ready");
            done?.Invoke(null);
            return;
        }
        isBuying = true;
        storeActivity = StoreActivity.Buy;
        boughtSku = sku;
        purchasePlaceInGame = place;
        buyCallback = done;
        RunSafely("purchase", () =>
        {
            // An earlier order may still be open. Remember it, because the store may now deliver that one instead of a new order.
            unfinishedTransactionId = store.Orders.Pending.FirstOrDefault(o => o.Products.Any(p => p.Id == sku))?.TransactionId;
            Analytics.Log("m_purchase_popup", new() { ["idx"] = ShopGrant.LogIdx(sku), ["place"] = place, ["product_id"] = sku });
            store.Purchase(product);
        });
    }

    /// <summary>Grants permanent products again that the player bought earlier.</summary>
    public static void Restore(Action<bool> done)
    {
        // If no store is ready, restoring fails.
        switch (Ready ? store!.Kind : StoreKind.Other)
        {
            case StoreKind.Apple:
                // Apple's store reports earlier purchases only after this request.
                storeActivity = StoreActivity.Restore;
                store!.RestoreTransactions(ok => MainThread.Run(() =>
                {
                    storeActivity = StoreActivity.Idle;
                    done(ok);
                    // The goods are granted when the purchases arrive.
                    if (ok) store.FetchPurchases();
                }));
                break;
            case StoreKind.Android:
                // The store has already reported the earlier purchases.
                var restoredCount = 0;
                foreach (var sku in GetPurchasedProductIds())
                    if (TryRestoreNonConsumable(sku)) restoredCount++;
                done(restoredCount > 0);
                break;
            default:
                done(false);
                break;
        }
    }

    internal static void Reset()
    {
        PricesChanged = null;
        (store, isConnected, hasProducts) = (null, false, false);
        ForgetCurrentPurchase();
        SetSkuToFindInPurchases(null);
    }

    private static StoreProduct? FindPricedProduct(string sku) =>
        Ready && store!.FindProduct(sku) is { IsAvailable: true, PriceText.Length: > 0 } product ? product : null;

    private static string FormatPrice(StoreProduct product) => product.Price.ToString(CultureInfo.InvariantCulture);

    private static IEnumerable<string> GetPurchasedProductIds() => store?.Orders.All.SelectMany(static o => o.Products).Select(static p => p.Id) ?? [];

    /// <summary>Runs a part of the communication with the store. An exception ends the current purchase, but not the program.</summary>
    private static void RunSafely(string stepName, Action step)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            SdkLog.Error($"iap: {stepName} exception {e.Message}");
            if (isBuying) FailPurchase();
        }
    }

    private static void OnProductsFetched()
    {
        hasProducts = true;
        PricesChanged?.Invoke();
        store!.FetchPurchases();
    }

    private static void ShowToast(string key) => Toasts.Show(Loc.Get(key), seconds: 1.7f);
}
