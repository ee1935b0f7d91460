/*
 * Acts as a store that can't be reached: requests with a callback get false before the call
 * returns, and the others do nothing or find nothing.
 */
namespace Lampwarren.Game.Core.Platform;

/// <summary>Replaces the store in builds without one. Connecting always fails, so the other methods are never called.</summary>
public sealed class NoStore : IStoreService
{
    /// <summary>
    /// The empty accessors drop each handler, and nothing in this class raises an event. Code that
    /// waited for ProductsFetched after FetchProducts would wait forever, so callers must go by the
    /// result of Connect.
    /// </summary>
    event Action? IStoreService.ProductsFetched { add { } remove { } }
    event Action? IStoreService.Disconnected { add { } remove { } }
    event Action<StoreOrder?>? IStoreService.PurchasePending { add { } remove { } }
    event Action<StoreOrder?, StoreFailure>? IStoreService.PurchaseFailed { add { } remove { } }
    event Action<StoreOrders?>? IStoreService.PurchasesFetched { add { } remove { } }
    event Action? IStoreService.PurchasesFetchFailed { add { } remove { } }

    StoreKind IStoreService.Kind => StoreKind.Other;

    StoreOrders IStoreService.Orders => StoreOrders.None;

    void IStoreService.Connect(Action<bool> done) => done(false);

    void IStoreService.FetchProducts(IReadOnlyList<(string Id, bool Consumable)> products)
    {
    }

    StoreProduct? IStoreService.FindProduct(string id) => null;

    void IStoreService.Purchase(StoreProduct product)
    {
    }

    void IStoreService.Confirm(StoreOrder order)
    {
    }

    void IStoreService.FetchPurchases()
    {
    }

    void IStoreService.RestoreTransactions(Action<bool> done) => done(false);
}
