using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Platform;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Shop;

// Turns the store's orders into goods:
// 1. The player buys a product. The store reports a paid order as pending, or a failure.
// 2. The service fetches all purchases and looks for that order. On Android it also does so after some failures, because the
//    product may have been paid for earlier.
// 3. The goods are granted and saved, and then the order is confirmed. Until the store has accepted that, the save lists the
//    order as unconfirmed, so that the same goods aren't granted twice.
// Orders that arrive while the player isn't buying anything grant only permanent products. All others stay open until the player
// buys the product again.
public static partial class IapService
{
    private static Mode mode;
    private static bool isBuying;
    private static string? buyingSku, buyingPlace;
    private static Action<ShopGrant.Got?>? buyCallback;

    /// <summary>Transaction of an older order that was paid for but never finished. If the purchase ends with it, it is logged as restored.</summary>
    private static string? olderTransactionId;

    /// <summary>The product whose order is expected among the purchases that are being fetched. Null if none is expected.</summary>
    private static string? awaitedSku;
    /// <summary>True when the purchases are fetched because the player may have paid for the product earlier.</summary>
    private static bool isDuplicateFetch;
    /// <summary>True when the store itself has reported that the product was bought earlier.</summary>
    private static bool hasStoreReportedDuplicate;

    private static ShopData Shop => UserDataManager.Instance.Data.Shop;

    private static void OnPurchasePending(StoreOrder? order)
    {
        if (GetFirstProduct(order) is not { } product) return;
        if (mode != Mode.Buy)
        {
            HandleUnexpectedOrder(order!, product.Id);
            return;
        }
        // If this order isn't the player's own, keep waiting for the player's order.
        if (product.Id == buyingSku || awaitedSku != buyingSku) SetAwaitedOrder(product.Id);
        store!.FetchPurchases();
    }

    private static void OnPurchaseFailed(StoreOrder? failed, StoreFailure reason)
    {
        if (!isBuying) return;
        var sku = GetFirstProduct(failed)?.Id ?? "";
        if (reason == StoreFailure.UserCancelled)
        {
            FailBuying();
        }
        else if (store!.Kind == StoreKind.Android && reason is StoreFailure.DuplicateTransaction or StoreFailure.Unknown && sku.Length > 0)
        {
            olderTransactionId = failed?.TransactionId ?? sku;
            SetAwaitedOrder(sku, isDuplicate: true, reason == StoreFailure.DuplicateTransaction);
            store.FetchPurchases();
        }
        else
        {
            ShowToast("iap_fail");
            FailBuying();
        }
    }

    private static void OnPurchasesFetched(StoreOrders? orders)
    {
        if (awaitedSku is { } sku)
        {
            if (orders?.Pending.FirstOrDefault(o => GetFirstProduct(o)?.Id == sku) is { } order)
            {
                SetAwaitedOrder(null);
                CompleteBuying(GetFirstProduct(order)!, order);
                return;
            }
            FailMissingOrder();
        }
        if (mode == Mode.Buy || orders == null) return;
        foreach (var order in orders.Pending)
            if (GetFirstProduct(order) is { } product) HandleUnexpectedOrder(order, product.Id);
        foreach (var product in orders.Confirmed.SelectMany(static o => o.Products)) TryRestoreNonConsumable(product.Id);
    }

    /// <summary>Ends the purchase, because the fetched purchases don't contain the awaited order.</summary>
    private static void FailMissingOrder()
    {
        if (awaitedSku is not { } sku) return;
        var (isDuplicate, isReasonConfirmed) = (isDuplicateFetch, hasStoreReportedDuplicate);
        SetAwaitedOrder(null);
        if (isDuplicate) FailDuplicate(sku, isReasonConfirmed);
        else FailBuying();
    }

    /// <summary>
    /// Ends a purchase that failed because the product had been bought before, although no open order was found. If the player owns
    /// a permanent product, the purchase counts as successful.
    /// </summary>
    private static void FailDuplicate(string sku, bool showRestoreHint)
    {
        if (ShopGrant.IsNonConsumable(sku))
        {
            if (GetPurchasedSkus().Contains(sku)) TryRestoreNonConsumable(sku);
            if (ShopGrant.Owned(sku))
            {
                EndBuying(new ShopGrant.Got { Id = sku });
                return;
            }
        }
        FailBuying();
        if (showRestoreHint && ShopGrant.IsNonConsumable(sku)) ShowToast("iap_restore_hint");
    }

    /// <summary>
    /// Handles an order that arrives while the player isn't buying anything. Only permanent products are granted. Their orders
    /// are confirmed, and so are orders whose goods were granted earlier.
    /// </summary>
    private static void HandleUnexpectedOrder(StoreOrder order, string sku)
    {
        if (WereGoodsGiven(order) || TryRestoreNonConsumable(sku)) Confirm(order);
    }

    private static bool TryRestoreNonConsumable(string sku)
    {
        if (!ShopGrant.IsNonConsumable(sku)) return false;
        if (!ShopGrant.Owned(sku)) ShopGrant.Apply(sku);
        return true;
    }

    /// <summary>Grants the goods of an order, saves them, and then confirms the order. The store may forget an order once it is confirmed.</summary>
    private static void CompleteBuying(StoreProduct product, StoreOrder order)
    {
        var sku = product.Id;
        if (WereGoodsGiven(order))
        {
            Confirm(order);
            if (sku == buyingSku) FailBuying();
            return;
        }
        var transaction = order.TransactionId ?? sku;
        var isRestored = !string.IsNullOrEmpty(olderTransactionId) && olderTransactionId == transaction;
        ShopGrant.Got? got = null;
        UserDataManager.Instance.SaveTogether(() =>
        {
            got = ShopGrant.IsNonConsumable(sku) && ShopGrant.Owned(sku) ? new ShopGrant.Got { Id = sku } : ShopGrant.Apply(sku);
            if (got == null) SdkLog.Error("iap: unknown product " + sku);
            if (order.TransactionId is { } id) Shop.Unconfirmed.Add(id);
            LogPurchase(product, order, sku == buyingSku ? buyingPlace ?? "none" : "none", isRestored);
        });
        Confirm(order);
        if (isBuying && sku == buyingSku) EndBuying(got);
    }

    /// <summary>
    /// Tells the store to close an order. If this fails, the store reports the order again, but the goods aren't granted twice.
    /// </summary>
    private static void Confirm(StoreOrder order)
    {
        if (!SdkLog.TryCall("iap: confirm", () => store!.Confirm(order))) return;
        if (order.TransactionId is { } id && Shop.Unconfirmed.Remove(id)) UserDataManager.Instance.Save();
    }

    private static bool WereGoodsGiven(StoreOrder order) => order.TransactionId is { } id && Shop.Unconfirmed.Contains(id);

    private static void LogPurchase(StoreProduct product, StoreOrder order, string place, bool isRestored)
    {
        var (sku, idx) = (product.Id, ShopGrant.LogIdx(product.Id));
        var purchaseCount = ++UserDataManager.Instance.Data.Log.InappCount;
        UserDataManager.Instance.SaveImmediate();
        Analytics.Log("m_purchase_inapp", new()
        {
            ["idx"] = idx, ["product_id"] = sku, ["count"] = purchaseCount, ["place"] = place,
            ["currency"] = product.Currency, ["price"] = (double)product.Price,
        });
        if (purchaseCount == 1) Analytics.Log("m_purchase_first", new() { ["idx"] = idx, ["place"] = place, ["product_id"] = sku });
        if (isRestored)
            Analytics.Log("m_purchase_restore", new()
            {
                ["idx"] = idx, ["count"] = purchaseCount, ["place"] = place, ["user_id"] = "", ["order_id"] = order.OrderId ?? "",
            });
        AttributionSdk.Purchase(sku, product.Currency, FormatPrice(product), order.OrderId ?? "", idx);
    }

    private static StoreProduct? GetFirstProduct(StoreOrder? order) => order?.Products.FirstOrDefault();

    private static void SetAwaitedOrder(string? sku, bool isDuplicate = false, bool isReasonConfirmed = false) =>
        (awaitedSku, isDuplicateFetch, hasStoreReportedDuplicate) = (sku, isDuplicate, isReasonConfirmed);

    private static void FailBuying() => EndBuying(null);

    private static void EndBuying(ShopGrant.Got? got)
    {
        var done = buyCallback;
        ClearBuying();
        done?.Invoke(got);
    }

    private static void ClearBuying() =>
        (isBuying, mode, buyingSku, buyingPlace, buyCallback, olderTransactionId) = (false, Mode.Idle, null, null, null, null);
}
