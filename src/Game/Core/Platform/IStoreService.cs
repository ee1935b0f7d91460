namespace Lampwarren.Game.Core.Platform;

/// <summary>A store that sells the game's products for money. It may raise its events on any thread.</summary>
public interface IStoreService
{
    event Action? ProductsFetched;
    event Action? Disconnected;
    /// <summary>Raised when an order has been paid for. The game has to give the product and then call <see cref="Confirm"/>.</summary>
    event Action<StoreOrder?>? PurchasePending;
    event Action<StoreOrder?, StoreFailure>? PurchaseFailed;
    event Action<StoreOrders?>? PurchasesFetched;
    event Action? PurchasesFetchFailed;

    /// <summary>The kind of store. Failures and restored purchases are handled differently for each.</summary>
    StoreKind Kind { get; }

    /// <summary>All orders that the store knows now. Empty until it is connected.</summary>
    StoreOrders Orders { get; }

    /// <param name="done">Called with true if the store can be used.</param>
    void Connect(Action<bool> done);

    /// <param name="products">The id of each product, and whether it can be bought more than once.</param>
    void FetchProducts(IReadOnlyList<(string Id, bool Consumable)> products);

    /// <summary>Returns a product that was fetched before.</summary>
    StoreProduct? FindProduct(string id);

    void Purchase(StoreProduct product);

    /// <summary>Closes an order after the player has received its products.</summary>
    void Confirm(StoreOrder order);

    /// <summary>Asks for all orders of the player. The answer comes with <see cref="PurchasesFetched"/> or <see cref="PurchasesFetchFailed"/>.</summary>
    void FetchPurchases();

    void RestoreTransactions(Action<bool> done);
}

public enum StoreKind { Other, Apple, Android }

public enum StoreFailure
{
    Unknown, UserCancelled, DuplicateTransaction, PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid, PaymentDeclined,
    ValidationFailure, StoreNotConnected, PurchaseMissing,
}

/// <param name="PriceText">The price as the store writes it, in the player's currency.</param>
/// <param name="Currency">The ISO 4217 code of the currency.</param>
public sealed record StoreProduct(string Id, bool IsAvailable, string? PriceText, string Currency, decimal Price);

/// <param name="OrderId">The store's id for the completed order, if it has one.</param>
public sealed record StoreOrder(IReadOnlyList<StoreProduct> Products, string? TransactionId, string? OrderId = null);

/// <param name="Pending">Orders that the game hasn't confirmed yet.</param>
public sealed record StoreOrders(IReadOnlyList<StoreOrder> Pending, IReadOnlyList<StoreOrder> Confirmed)
{
    public static readonly StoreOrders None = new([], []);

    public IEnumerable<StoreOrder> All => Pending.Concat(Confirmed);
}
