using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Platform;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Shop;

// What becomes of orders.
public static partial class IapService
{
    private static Mode mode;
    private static bool buying;
    private static string? buyingSku, buyingPlace;
    private static Action<ShopGrant.Got?>? buyDone;

    /// <summary>The running purchase ends with an order that was paid for earlier.</summary>
    private static string? stuckTransactionId;

    /// <summary>Whose order the next look at the purchases shall bring; and why that look was taken.</summary>
    private static string? awaitedSku;
    private static bool isDuplicateFetch, isDuplicateReasonConfirmed;

    private static ShopData Bought => UserDataManager.Instance.Data.Shop;

    private static void OnPending(StoreOrder? order)
    {
        if (FirstProduct(order) is not { } product) return;
        if (mode != Mode.Buy)
        {
            HandleIdlePending(order!, product.Id);
            return;
        }
        // An order from elsewhere doesn't take the place of the one that the player waits for.
        if (product.Id == buyingSku || awaitedSku != buyingSku) Await(product.Id);
        store!.FetchPurchases();
    }

    private static void OnFailed(StoreOrder? failed, StoreFailure reason)
    {
        if (!buying) return;
        var sku = FirstProduct(failed)?.Id ?? "";
        if (reason == StoreFailure.UserCancelled)
        {
            FailBuying();
        }
        else if (store!.Kind == StoreKind.Android && reason is StoreFailure.DuplicateTransaction or StoreFailure.Unknown && sku.Length > 0)
        {
            stuckTransactionId = failed?.TransactionId ?? sku;
            Await(sku, duplicate: true, reason == StoreFailure.DuplicateTransaction);
            store.FetchPurchases();
        }
        else
        {
            Tell("iap_fail");
            FailBuying();
        }
    }

    private static void OnPurchasesFetched(StoreOrders? orders)
    {
        if (awaitedSku is { } sku)
        {
            if (orders?.Pending.FirstOrDefault(o => FirstProduct(o)?.Id == sku) is { } order)
            {
                Await(null);
                CompleteBuying(FirstProduct(order)!, order);
                return;
            }
            FailAwaited();
        }
        if (mode == Mode.Buy || orders == null) return;
        foreach (var order in orders.Pending)
            if (FirstProduct(order) is { } product) HandleIdlePending(order, product.Id);
        foreach (var product in orders.Confirmed.SelectMany(static o => o.Products)) TryRestoreNonConsumable(product.Id);
    }

    /// <summary>The order that was waited for isn't there.</summary>
    private static void FailAwaited()
    {
        if (awaitedSku is not { } sku) return;
        var (duplicate, sure) = (isDuplicateFetch, isDuplicateReasonConfirmed);
        Await(null);
        if (duplicate) FailDuplicate(sku, sure);
        else FailBuying();
    }

    private static void FailDuplicate(string sku, bool showRestoreHint)
    {
        if (ShopGrant.IsNonConsumable(sku))
        {
            if (PurchasedSkus().Contains(sku)) TryRestoreNonConsumable(sku);
            if (ShopGrant.Owned(sku))
            {
                EndBuying(new ShopGrant.Got { Id = sku });
                return;
            }
        }
        FailBuying();
        if (showRestoreHint && ShopGrant.IsNonConsumable(sku)) Tell("iap_restore_hint");
    }

    /// <summary>Nobody waits for this order: only what is owned for good is given now, and what was given before is closed.</summary>
    private static void HandleIdlePending(StoreOrder order, string sku)
    {
        if (WasGiven(order) || TryRestoreNonConsumable(sku)) Confirm(order);
    }

    private static bool TryRestoreNonConsumable(string sku)
    {
        if (!ShopGrant.IsNonConsumable(sku)) return false;
        if (!ShopGrant.Owned(sku)) ShopGrant.Apply(sku);
        return true;
    }

    /// <summary>The goods are given and stand in the file before the store may forget the order.</summary>
    private static void CompleteBuying(StoreProduct product, StoreOrder order)
    {
        var sku = product.Id;
        if (WasGiven(order))
        {
            Confirm(order);
            if (sku == buyingSku) FailBuying();
            return;
        }
        var transaction = order.TransactionId ?? sku;
        var restored = !string.IsNullOrEmpty(stuckTransactionId) && stuckTransactionId == transaction;
        ShopGrant.Got? got = null;
        UserDataManager.Instance.SaveTogether(() =>
        {
            got = ShopGrant.IsNonConsumable(sku) && ShopGrant.Owned(sku) ? new ShopGrant.Got { Id = sku } : ShopGrant.Apply(sku);
            if (got == null) SdkLog.Error("iap: unknown product " + sku);
            if (order.TransactionId is { } id) Bought.Unconfirmed.Add(id);
            LogPurchase(product, order, sku == buyingSku ? buyingPlace ?? "none" : "none", restored);
        });
        Confirm(order);
        if (buying && sku == buyingSku) EndBuying(got);
    }

    /// <summary>If the store breaks here, it offers the order again, and what was given isn't given twice.</summary>
    private static void Confirm(StoreOrder order)
    {
        if (!SdkLog.TryCall("iap: confirm", () => store!.Confirm(order))) return;
        if (order.TransactionId is { } id && Bought.Unconfirmed.Remove(id)) UserDataManager.Instance.Save();
    }

    private static bool WasGiven(StoreOrder order) => order.TransactionId is { } id && Bought.Unconfirmed.Contains(id);

    private static void LogPurchase(StoreProduct product, StoreOrder order, string place, bool restored)
    {
        var (sku, idx) = (product.Id, ShopGrant.LogIdx(product.Id));
        var count = ++UserDataManager.Instance.Data.Log.InappCount;
        UserDataManager.Instance.SaveImmediate();
        Analytics.Log("m_purchase_inapp", new()
        {
            ["idx"] = idx, ["product_id"] = sku, ["count"] = count, ["place"] = place, ["currency"] = product.Currency, ["price"] = (double)product.Price,
        });
        if (count == 1) Analytics.Log("m_purchase_first", new() { ["idx"] = idx, ["place"] = place, ["product_id"] = sku });
        if (restored)
            Analytics.Log("m_purchase_restore", new() { ["idx"] = idx, ["count"] = count, ["place"] = place, ["user_id"] = "", ["order_id"] = order.OrderId ?? "" });
        AttributionSdk.Purchase(sku, product.Currency, PriceText(product), order.OrderId ?? "", idx);
    }

    private static StoreProduct? FirstProduct(StoreOrder? order) => order?.Products.FirstOrDefault();

    private static void Await(string? sku, bool duplicate = false, bool sure = false) =>
        (awaitedSku, isDuplicateFetch, isDuplicateReasonConfirmed) = (sku, duplicate, sure);

    private static void FailBuying() => EndBuying(null);

    private static void EndBuying(ShopGrant.Got? got)
    {
        var done = buyDone;
        ClearBuying();
        done?.Invoke(got);
    }

    private static void ClearBuying() =>
        (buying, mode, buyingSku, buyingPlace, buyDone, stuckTransactionId) = (false, Mode.Idle, null, null, null, null);
}
