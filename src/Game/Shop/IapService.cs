using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Platform;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Shop;

/// <summary>
/// Between the game and the store: prices, one purchase at a time, and what becomes of orders. All of it happens on the main
/// thread. Screens ask <see cref="HasStore"/> whether they may offer anything for money.
/// </summary>
public static partial class IapService
{
    /// <summary>Localisation key of <see cref="NotForSale"/>, for labels that don't change.</summary>
    public const string NotForSaleKey = "iap_no_store";

    private static readonly StaticReset Resets = new(Stop);

    private static IStoreService? store;
    private static bool connected, fetched;

    private enum Mode { Idle, Buy, Restore }

    /// <summary>The store has told its products.</summary>
    public static event Action? PricesChanged;

    public static bool Ready => connected && fetched;

    /// <summary>
    /// True when this game has a store, even while the store hasn't answered yet. Without one, nothing can be bought for money, and
    /// screens show <see cref="NotForSale"/> in place of a price.
    /// </summary>
    public static bool HasStore => SdkKeys.IapStoreReady && PlatformServices.Store is not NoStore;

    /// <summary>Tells that something can't be bought in this game. All screens use the same words.</summary>
    public static string NotForSale => Loc.Get(NotForSaleKey);

    /// <summary>Starts it in the background.</summary>
    public static void Init()
    {
        if (store != null || !SdkKeys.IapStoreReady) return;
        store = PlatformServices.Store;
        store.ProductsFetched += static () => MainThread.Run(OnProductsFetched);
        store.Disconnected += static () => MainThread.Run(static () => connected = false);
        store.PurchasePending += static order => Then("pending", () => OnPending(order));
        store.PurchaseFailed += static (order, reason) => Then("failure", () => OnFailed(order, reason));
        store.PurchasesFetched += static orders => Then("purchases", () => OnPurchasesFetched(orders));
        store.PurchasesFetchFailed += static () => Then("purchases", FailAwaited);

        static void Then(string what, Action step) => MainThread.Run(() => Guard(what, step));
        store.Connect(static ok => MainThread.Run(() =>
        {
            if (!ok) return;
            connected = true;
            store.FetchProducts([.. ShopGrant.NonConsumable.Select(static id => (id, false)), .. ShopGrant.Consumable.Select(static id => (id, true))]);
        }));
    }

    /// <summary>As the store writes it; null while it names none.</summary>
    public static string? Price(string sku) => Priced(sku)?.PriceText;

    /// <summary>Whether former prices, which are in won, mean anything beside the store's.</summary>
    public static bool ShowsWon(string sku) => Priced(sku) is not { } product || product.Currency == "KRW";

    /// <summary>While another purchase runs, nothing happens and nobody hears of it.</summary>
    /// <param name="sku">The product.</param>
    /// <param name="done">Hears what was granted, null when nothing was bought.</param>
    /// <param name="place">Where the player bought it.</param>
    public static void Buy(string sku, Action<ShopGrant.Got?>? done, string place)
    {
        if (buying) return;
        if (!Ready || store?.FindProduct(sku) is not { IsAvailable: true } product)
        {
            Tell("iap_not_ready");
            done?.Invoke(null);
            return;
        }
        buying = true;
        mode = Mode.Buy;
        buyingSku = sku;
        buyingPlace = place;
        buyDone = done;
        Guard("purchase", () =>
        {
            stuckTransactionId = store.Orders.Pending.FirstOrDefault(o => o.Products.Any(p => p.Id == sku))?.TransactionId;
            Analytics.Log("m_purchase_popup", new() { ["idx"] = ShopGrant.LogIdx(sku), ["place"] = place, ["product_id"] = sku });
            store.Purchase(product);
        });
    }

    /// <summary>Gives again what was bought for good.</summary>
    public static void Restore(Action<bool> done)
    {
        switch (Ready ? store!.Kind : StoreKind.Other)
        {
            case StoreKind.Apple:
                mode = Mode.Restore;
                store!.RestoreTransactions(ok => MainThread.Run(() =>
                {
                    mode = Mode.Idle;
                    done(ok);
                    if (ok) store.FetchPurchases();
                }));
                break;
            case StoreKind.Android:
                done(PurchasedSkus().Count(TryRestoreNonConsumable) > 0);
                break;
            default:
                done(false);
                break;
        }
    }

    /// <summary>As at the start of the program.</summary>
    internal static void Stop()
    {
        PricesChanged = null;
        (store, connected, fetched) = (null, false, false);
        ClearBuying();
        Await(null);
    }

    private static StoreProduct? Priced(string sku) =>
        Ready && store!.FindProduct(sku) is { IsAvailable: true, PriceText.Length: > 0 } product ? product : null;

    private static string PriceText(StoreProduct product) => product.Price.ToString(CultureInfo.InvariantCulture);

    private static IEnumerable<string> PurchasedSkus() => store?.Orders.All.SelectMany(static o => o.Products).Select(static p => p.Id) ?? [];

    /// <summary>Whatever is thrown ends the purchase, never the shop.</summary>
    private static void Guard(string what, Action step)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            SdkLog.Error($"iap: {what} exception {e.Message}");
            if (buying) FailBuying();
        }
    }

    private static void OnProductsFetched()
    {
        fetched = true;
        PricesChanged?.Invoke();
        store!.FetchPurchases();
    }

    private static void Tell(string key) => Toasts.Show(Loc.Get(key), 1.7f);
}
