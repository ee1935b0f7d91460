using System.Globalization;
using Lampwarren.Game.Core.Platform;

namespace Lampwarren.Game.Shop;

/// <summary>
/// A store in memory, for developers and tests. Nothing costs money. Like a real store, it raises its events on another thread.
/// </summary>
/// <param name="known">Orders from earlier runs of the program.</param>
public sealed class TestStore(StoreOrders? known = null) : IStoreService
{
    private readonly Lock access = new();
    private readonly List<StoreOrder> pending = [.. known?.Pending ?? []], confirmed = [.. known?.Confirmed ?? []];
    private Dictionary<string, StoreProduct> products = [];
    private int transactionCount = known?.All.Count() ?? 0;

    public event Action? ProductsFetched;
    public event Action? Disconnected;
    public event Action<StoreOrder?>? PurchasePending;
    public event Action<StoreOrder?, StoreFailure>? PurchaseFailed;
    public event Action<StoreOrders?>? PurchasesFetched;
    public event Action? PurchasesFetchFailed;

    public enum Outcome
    {
        /// <summary>The order is paid. If an older order for the product is still open, the store reports the older one as a duplicate.</summary>
        Paid,
        /// <summary>The order is paid, but the store never notifies the program.</summary>
        Lost,
        /// <summary>The order is paid, but the store throws an exception when the order is confirmed.</summary>
        ConfirmThrows,
        Cancelled, Declined, Duplicate, DuplicateOfNothing, Unknown, Throws, FetchFails,
    }

    /// <summary>Decides how the next purchase ends.</summary>
    public Outcome NextPurchaseOutcome { get; set; }

    public StoreKind Kind { get; set; } = StoreKind.Android;

    public string Currency { get; set; } = "KRW";

    /// <summary>The orders that were confirmed, for example "confirm gems_1".</summary>
    public List<string> ConfirmedProductLog { get; } = [];

    public StoreOrders Orders
    {
        get
        {
            lock (access) return new StoreOrders([.. pending], [.. confirmed]);
        }
    }

    public void Connect(Action<bool> done) => RunOnOtherThread(() => done(true));

    public void Disconnect() => RunOnOtherThread(() => Disconnected?.Invoke());

    public void FetchProducts(IReadOnlyList<(string Id, bool Consumable)> asked)
    {
        products = asked.ToDictionary(static p => p.Id, p =>
        {
            var won = GetPriceInWon(p.Id);
            // For other currencies, 1000 won are one unit.
            return new StoreProduct(p.Id, IsAvailable: true, FormatPrice(won), Currency, Currency == "KRW" ? won : won / 1000m);
        });
        RunOnOtherThread(() => ProductsFetched?.Invoke());
    }

    public StoreProduct? FindProduct(string id) => products.GetValueOrDefault(id);

    public void Purchase(StoreProduct product)
    {
        if (NextPurchaseOutcome == Outcome.Throws) throw new InvalidOperationException("the store is closed");
        StoreOrder order;
        lock (access)
        {
            // A paid order stays open until the game confirms it. Until then, the store refuses to sell the same product again.
            var openOrder = pending.Find(o => o.Products[0].Id == product.Id);
            if (openOrder != null)
            {
                order = openOrder;
                if (NextPurchaseOutcome == Outcome.Paid) NextPurchaseOutcome = Outcome.Duplicate;
            }
            else
            {
                order = new StoreOrder([product], "t" + ++transactionCount, "order" + transactionCount);
                // FetchFails and ConfirmThrows are failures that happen after the payment.
                var isPaid = NextPurchaseOutcome is Outcome.Paid or Outcome.Lost or Outcome.FetchFails or Outcome.ConfirmThrows;
                if (isPaid) pending.Add(order);
            }
        }
        RunOnOtherThread(() =>
        {
            switch (NextPurchaseOutcome)
            {
                case Outcome.Paid or Outcome.FetchFails or Outcome.ConfirmThrows: PurchasePending?.Invoke(order); break;
                case Outcome.Cancelled: PurchaseFailed?.Invoke(order, StoreFailure.UserCancelled); break;
                case Outcome.Declined: PurchaseFailed?.Invoke(order, StoreFailure.PaymentDeclined); break;
                case Outcome.Duplicate: PurchaseFailed?.Invoke(order, StoreFailure.DuplicateTransaction); break;
                // The store says that the product was bought earlier, but not in which order.
                case Outcome.DuplicateOfNothing: PurchaseFailed?.Invoke(null, StoreFailure.DuplicateTransaction); break;
                case Outcome.Unknown: PurchaseFailed?.Invoke(order, StoreFailure.Unknown); break;
                case Outcome.Lost: break;
            }
        });
    }

    public void Confirm(StoreOrder order)
    {
        if (NextPurchaseOutcome == Outcome.ConfirmThrows) throw new InvalidOperationException("the store is closed");
        lock (access)
        {
            if (!pending.Remove(order)) return;
            confirmed.Add(order);
            ConfirmedProductLog.Add("confirm " + order.Products[0].Id);
        }
    }

    /// <summary>Adds a finished purchase from another device.</summary>
    public void AddOldPurchase(string id) => confirmed.Add(new StoreOrder([products[id]], "old-" + id));

    /// <summary>Adds an open order from another device and notifies the program.</summary>
    public void DeliverNewPurchase(string id)
    {
        var order = new StoreOrder([products[id]], "new-" + id);
        lock (access) pending.Add(order);
        RunOnOtherThread(() => PurchasePending?.Invoke(order));
    }

    public void FetchPurchases()
    {
        var orders = Orders;
        RunOnOtherThread(() =>
        {
            if (NextPurchaseOutcome == Outcome.FetchFails) PurchasesFetchFailed?.Invoke();
            else PurchasesFetched?.Invoke(orders);
        });
    }

    public void RestoreTransactions(Action<bool> done) => RunOnOtherThread(() => done(true));

    private static void RunOnOtherThread(Action answer) => Task.Run(answer).Wait();

    private static int GetPriceInWon(string id) => ShopCatalog.Find(id)?.Won ?? (id == ShopGrant.FeatherPackSku ? ShopCatalog.FeatherPack.Won
        : ShopCatalog.GemOffers[int.Parse(id[5..], CultureInfo.InvariantCulture) - 1].PriceInWon);

    private string FormatPrice(int won) => Currency == "KRW" ? ShopCatalog.Price(won) : "$" + (won / 1000m).ToString("0.00", CultureInfo.InvariantCulture);
}
