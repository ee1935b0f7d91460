namespace Lampwarren.Game.Core.Platform;

/// <summary>A store that sells the game's products for money. It may raise its events on any thread.</summary>
public interface IStoreService
{
    event Action? ProductsFetched;
    event Action? Disconnected;
    /// <summary>Paid for, and waiting for the game to confirm it.</summary>
    event Action<StoreOrder?>? PurchasePending;
    event Action<StoreOrder?, StoreFailure>? PurchaseFailed;
    event Action<StoreOrders?>? PurchasesFetched;
    event Action? PurchasesFetchFailed;

    /// <summary>Whose rules for failures and restoring hold.</summary>
    StoreKind Kind { get; }

    /// <summary>All orders it knows now; empty before it is connected.</summary>
    StoreOrders Orders { get; }

    /// <param name="done">Whether it can be used.</param>
    void Connect(Action<bool> done);

    /// <param name="products">Ids, and whether one can be bought again and again.</param>
    void FetchProducts(IReadOnlyList<(string Id, bool Consumable)> products);

    StoreProduct? Product(string id);

    void Purchase(StoreProduct product);

    /// <summary>The goods were given: the order is closed.</summary>
    void Confirm(StoreOrder order);

    void FetchPurchases();

    void RestoreTransactions(Action<bool> done);
}

public enum StoreKind { Other, Apple, Android }

public enum StoreFailure
{
    Unknown, UserCancelled, DuplicateTransaction, PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid, PaymentDeclined,
    ValidationFailure, StoreNotConnected, PurchaseMissing,
}

/// <param name="Available">It can be bought.</param>
/// <param name="PriceText">As the store writes it, in the buyer's currency.</param>
/// <param name="Currency">ISO 4217 code.</param>
public sealed record StoreProduct(string Id, bool Available, string? PriceText, string Currency, decimal Price);

/// <param name="Products">What is in the cart.</param>
/// <param name="OrderId">The store's name for the completed order, where it has one.</param>
public sealed record StoreOrder(IReadOnlyList<StoreProduct> Products, string? TransactionId, string? OrderId = null);

public sealed record StoreOrders(IReadOnlyList<StoreOrder> Pending, IReadOnlyList<StoreOrder> Confirmed)
{
    public static readonly StoreOrders None = new([], []);

    public IEnumerable<StoreOrder> All => Pending.Concat(Confirmed);
}
