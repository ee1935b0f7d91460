using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Platform;
using Lampwarren.Game.Core.Save;
using BoughtGoods = Lampwarren.Game.Shop.ShopGrant.Got;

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
    private static StoreActivity storeActivity;
    private static bool isBuying;
    /// <summary>The product that the player is buying now, and where in the game.</summary>
    private static string? boughtSku, purchasePlaceInGame;
    private static Action<BoughtGoods?>? buyCallback;

    /// <summary>Transaction id, or else product id, of an earlier, unfinished order. Goods of this order are logged as a restored purchase.</summary>
    private static string? unfinishedTransactionId;

    /// <summary>Id of the product whose order the game is looking for in the store's list of purchases, or null.</summary>
    private static string? skuToFindInPurchases;
    // Whether that order may have been paid for earlier, and whether the store itself has reported that.
    private static bool mayPlayerHavePaidEarlier, hasStoreReportedEarlierPayment;

    private static ShopData Shop => UserDataManager.Instance.Data.Shop;

    private static void OnPurchasePending(StoreOrder? order)
    {
        if (GetFirstProduct(order) is not { } product) return;
        if (storeActivity != StoreActivity.Buy)
        {
            GrantAndConfirmIfPermanent(order!, product.Id);
            return;
        }
        // OnPurchasesFetched completes only the order for skuToFindInPurchases. Don't replace the product that the player is buying by another one.
        var shouldStayOpen = skuToFindInPurchases == boughtSku && product.Id != boughtSku;
        if (!shouldStayOpen) SetSkuToFindInPurchases(product.Id);
        store!.FetchPurchases();
    }

    private static void OnPurchaseFailed(StoreOrder? failed, StoreFailure reason)
    {
        if (!isBuying) return;
        if (reason == StoreFailure.UserCancelled)
        {
            FailPurchase();
            return;
        }
        var sku = GetFirstProduct(failed)?.Id ?? "";
        // On Android, the store may fail in these ways because the product is already paid for. Look for the earlier order then.
        var isDuplicateOrUnknown = reason is StoreFailure.DuplicateTransaction or StoreFailure.Unknown;
        var mayHavePaidEarlier = store!.Kind == StoreKind.Android && isDuplicateOrUnknown && sku.Length > 0;
        if (mayHavePaidEarlier)
        {
            unfinishedTransactionId = failed?.TransactionId ?? sku;
            // OnPurchasesFetched looks for the order. Only with DuplicateTransaction has the store itself said that the product was bought earlier.
            SetSkuToFindInPurchases(sku, mayHavePaidEarlier: true, isReportedByStore: reason == StoreFailure.DuplicateTransaction);
            store.FetchPurchases();
            return;
        }
        ShowToast("iap_fail");
        FailPurchase();
    }

    private static void OnPurchasesFetched(StoreOrders? orders)
    {
        // Pending orders are paid, but not finished. If the game is looking for one of them, complete only that order now.
        var foundOrder = skuToFindInPurchases is { } sku ? orders?.Pending.FirstOrDefault(o => GetFirstProduct(o)?.Id == sku) : null;
        if (foundOrder != null)
        {
            SetSkuToFindInPurchases(null);
            CompletePurchase(GetFirstProduct(foundOrder)!, foundOrder);
            return;
        }
        EndPurchaseIfOrderNotFetched();
        if (orders == null || storeActivity == StoreActivity.Buy) return;
        // The player isn't buying anything. Grant the permanent products of all orders.
        foreach (var order in orders.Pending)
            if (GetFirstProduct(order) is { } product) GrantAndConfirmIfPermanent(order, product.Id);
        foreach (var product in orders.Confirmed.SelectMany(static o => o.Products)) TryRestoreNonConsumable(product.Id);
    }

    /// <summary>Ends the purchase whose order wasn't found. Does nothing if the game wasn't looking for one.</summary>
    private static void EndPurchaseIfOrderNotFetched()
    {
        if (skuToFindInPurchases is not { } sku) return;
        var (mayHavePaidEarlier, isReportedByStore) = (mayPlayerHavePaidEarlier, hasStoreReportedEarlierPayment);
        SetSkuToFindInPurchases(null);
        if (mayHavePaidEarlier) EndPurchaseRefusedAsDuplicate(sku, showRestoreHint: isReportedByStore);
        else FailPurchase();
    }

    private static void EndPurchaseRefusedAsDuplicate(string sku, bool showRestoreHint)
    {
        // The store refused to sell the product, probably because the player has bought it before. But there is no unfinished order to complete.
        var isPermanentProduct = ShopGrant.IsNonConsumable(sku);
        if (isPermanentProduct)
        {
            // If the store lists the product as bought, the player gets it now. If they own it, now or from earlier, the purchase counts as successful.
            if (GetPurchasedProductIds().Contains(sku)) TryRestoreNonConsumable(sku);
            if (ShopGrant.Owned(sku))
            {
                EndPurchase(new BoughtGoods { Id = sku });
                return;
            }
        }
        FailPurchase();
        if (showRestoreHint && isPermanentProduct) ShowToast("iap_restore_hint");
    }

    /// <summary>Handles an order that arrives while the player isn't buying anything. Grants only permanent products.</summary>
    private static void GrantAndConfirmIfPermanent(StoreOrder order, string sku)
    {
        if (IsGrantedButUnconfirmed(order) || TryRestoreNonConsumable(sku)) Confirm(order);
    }

    private static bool TryRestoreNonConsumable(string sku)
    {
        if (!ShopGrant.IsNonConsumable(sku)) return false;
        if (!ShopGrant.Owned(sku)) ShopGrant.Apply(sku);
        return true;
    }

    /// <summary>Grants the goods, saves them, and only then confirms the order, because the store may forget a confirmed order.</summary>
    private static void CompletePurchase(StoreProduct product, StoreOrder order)
    {
        var sku = product.Id;
        var isCurrentPurchase = sku == boughtSku;
        if (IsGrantedButUnconfirmed(order))
        {
            // The player already got these goods, but the store hasn't accepted the confirmation yet. Only confirm the order again.
            Confirm(order);
            // If the player is buying the product again right now, they get nothing new, so this purchase has failed.
            if (isCurrentPurchase) FailPurchase();
            return;
        }
        // For the analytics: "restored" means that the player had paid earlier, but had got nothing then.
        var transactionIdOrSku = order.TransactionId ?? sku;
        var isRestored = !string.IsNullOrEmpty(unfinishedTransactionId) && unfinishedTransactionId == transactionIdOrSku;
        var place = (isCurrentPurchase ? purchasePlaceInGame : null) ?? "none";
        BoughtGoods? goods = null;
        UserDataManager.Instance.SaveTogether(() =>
        {
            // A permanent product that the player already owns isn't granted again, but the purchase is successful.
            var isOwned = ShopGrant.IsNonConsumable(sku) && ShopGrant.Owned(sku);
            goods = isOwned ? new BoughtGoods { Id = sku } : ShopGrant.Apply(sku);
            // An order for an unknown product is confirmed, too. Otherwise the store would report it again and again.
            if (goods == null) SdkLog.Error("iap: unknown product " + sku);
            // Remember the order until the store has confirmed it. Otherwise its goods would be granted twice.
            if (order.TransactionId is { } id) Shop.Unconfirmed.Add(id);
            LogPurchase(product, order, place, isRestored);
        });
        Confirm(order);
        if (isBuying && isCurrentPurchase) EndPurchase(goods);
    }

    private static void Confirm(StoreOrder order)
    {
        // If this fails, the store reports the order again, but the goods aren't granted twice.
        if (!SdkLog.TryCall("iap: confirm", () => store!.Confirm(order))) return;
        if (order.TransactionId is { } id && Shop.Unconfirmed.Remove(id)) UserDataManager.Instance.Save();
    }

    private static bool IsGrantedButUnconfirmed(StoreOrder order) => order.TransactionId is { } id && Shop.Unconfirmed.Contains(id);

    private static void LogPurchase(StoreProduct product, StoreOrder order, string place, bool isRestored)
    {
        var (sku, productNumber) = (product.Id, ShopGrant.LogIdx(product.Id));
        var purchaseCount = ++UserDataManager.Instance.Data.Log.InappCount;
        UserDataManager.Instance.SaveImmediate();
        Analytics.Log("m_purchase_inapp", new()
        {
            ["idx"] = productNumber, ["product_id"] = sku, ["count"] = purchaseCount, ["place"] = place,
            ["currency"] = product.Currency, ["price"] = (double)product.Price,
        });
        if (purchaseCount == 1) Analytics.Log("m_purchase_first", new() { ["idx"] = productNumber, ["place"] = place, ["product_id"] = sku });
        if (isRestored)
            Analytics.Log("m_purchase_restore", new()
            {
                ["idx"] = productNumber, ["count"] = purchaseCount, ["place"] = place, ["user_id"] = "", ["order_id"] = order.OrderId ?? "",
            });
        AttributionSdk.Purchase(sku, product.Currency, FormatPrice(product), order.OrderId ?? "", productNumber);
    }

    private static StoreProduct? GetFirstProduct(StoreOrder? order) => order?.Products.FirstOrDefault();

    private static void SetSkuToFindInPurchases(string? sku, bool mayHavePaidEarlier = false, bool isReportedByStore = false) =>
        (skuToFindInPurchases, mayPlayerHavePaidEarlier, hasStoreReportedEarlierPayment) = (sku, mayHavePaidEarlier, isReportedByStore);

    private static void FailPurchase() => EndPurchase(null);

    private static void EndPurchase(BoughtGoods? goods)
    {
        var done = buyCallback;
        ForgetCurrentPurchase();
        done?.Invoke(goods);
    }

    private static void ForgetCurrentPurchase() =>
        (isBuying, storeActivity, boughtSku, purchasePlaceInGame, buyCallback, unfinishedTransactionId) =
            (false, StoreActivity.Idle, null, null, null, null);
}
