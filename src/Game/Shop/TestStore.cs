using System.Globalization;
using Lampwarren.Game.Core.Platform;

namespace Lampwarren.Game.Shop;

/// <summary>
/// A store in memory, for developers and tests: nobody pays, and each purchase ends as <see cref="Next"/> says. It answers from
/// another thread, as real ones do.
/// </summary>
/// <param name="known">Orders from earlier runs of the program.</param>
public sealed class TestStore(StoreOrders? known = null) : IStoreService
{
    private readonly Lock access = new();
    private readonly List<StoreOrder> pending = [.. known?.Pending ?? []], confirmed = [.. known?.Confirmed ?? []];
    private Dictionary<string, StoreProduct> products = [];
    private int transactions = known?.All.Count() ?? 0;

    public event Action? ProductsFetched;
    public event Action? Disconnected;
    public event Action<StoreOrder?>? PurchasePending;
    public event Action<StoreOrder?, StoreFailure>? PurchaseFailed;
    public event Action<StoreOrders?>? PurchasesFetched;
    public event Action? PurchasesFetchFailed;

    public enum Outcome
    {
        /// <summary>Paid for; if an older order of the product is still open, that one comes instead, as a duplicate.</summary>
        Paid,
        /// <summary>Paid for, but the program never hears of it.</summary>
        Lost,
        /// <summary>Paid for, but it breaks when it shall close the order.</summary>
        ConfirmThrows,
        Cancelled, Declined, Duplicate, DuplicateOfNothing, Unknown, Throws, FetchFails,
    }

    public Outcome Next { get; set; }

    public StoreKind Kind { get; set; } = StoreKind.Android;

    public string Currency { get; set; } = "KRW";

    /// <summary>What was asked of it and is worth knowing: "confirm gems_1".</summary>
    public List<string> Calls { get; } = [];

    public StoreOrders Orders
    {
        get
        {
            lock (access) return new StoreOrders([.. pending], [.. confirmed]);
        }
    }

    public void Connect(Action<bool> done) => Elsewhere(() => done(true));

    public void Disconnect() => Elsewhere(() => Disconnected?.Invoke());

    public void FetchProducts(IReadOnlyList<(string Id, bool Consumable)> asked)
    {
        products = asked.ToDictionary(static p => p.Id, p => new StoreProduct(p.Id, true, Text(Won(p.Id)), Currency, Currency == "KRW" ? Won(p.Id) : Won(p.Id) / 1000m));
        Elsewhere(() => ProductsFetched?.Invoke());
    }

    public StoreProduct? FindProduct(string id) => products.GetValueOrDefault(id);

    public void Purchase(StoreProduct product)
    {
        if (Next == Outcome.Throws) throw new InvalidOperationException("the store is closed");
        StoreOrder order;
        lock (access)
        {
            var open = pending.Find(o => o.Products[0].Id == product.Id);
            order = open ?? new StoreOrder([product], "t" + ++transactions, "order" + transactions);
            if (Next is Outcome.Paid or Outcome.Lost or Outcome.FetchFails or Outcome.ConfirmThrows && open == null) pending.Add(order);
            else if (Next == Outcome.Paid) Next = Outcome.Duplicate;
        }
        Elsewhere(() =>
        {
            switch (Next)
            {
                case Outcome.Paid or Outcome.FetchFails or Outcome.ConfirmThrows: PurchasePending?.Invoke(order); break;
                case Outcome.Cancelled: PurchaseFailed?.Invoke(order, StoreFailure.UserCancelled); break;
                case Outcome.Declined: PurchaseFailed?.Invoke(order, StoreFailure.PaymentDeclined); break;
                case Outcome.Duplicate: PurchaseFailed?.Invoke(order, StoreFailure.DuplicateTransaction); break;
                case Outcome.DuplicateOfNothing: PurchaseFailed?.Invoke(null, StoreFailure.DuplicateTransaction); break;
                case Outcome.Unknown: PurchaseFailed?.Invoke(order, StoreFailure.Unknown); break;
            }
        });
    }

    public void Confirm(StoreOrder order)
    {
        if (Next == Outcome.ConfirmThrows) throw new InvalidOperationException("the store is closed");
        lock (access)
        {
            if (!pending.Remove(order)) return;
            confirmed.Add(order);
            Calls.Add("confirm " + order.Products[0].Id);
        }
    }

    /// <summary>Bought on another device, long ago.</summary>
    public void Remember(string id) => confirmed.Add(new StoreOrder([products[id]], "old-" + id));

    /// <summary>Bought on another device, just now.</summary>
    public void Deliver(string id)
    {
        var order = new StoreOrder([products[id]], "new-" + id);
        lock (access) pending.Add(order);
        Elsewhere(() => PurchasePending?.Invoke(order));
    }

    public void FetchPurchases()
    {
        var orders = Orders;
        Elsewhere(() =>
        {
            if (Next == Outcome.FetchFails) PurchasesFetchFailed?.Invoke();
            else PurchasesFetched?.Invoke(orders);
        });
    }

    public void RestoreTransactions(Action<bool> done) => Elsewhere(() => done(true));

    private static void Elsewhere(Action answer) => Task.Run(answer).Wait();

    private static int Won(string id) => ShopCatalog.Find(id)?.Won ?? (id == ShopGrant.FeatherPackSku ? ShopCatalog.FeatherPack.Won
        : ShopCatalog.Gems[int.Parse(id[5..], CultureInfo.InvariantCulture) - 1].Won);

    private string Text(int won) => Currency == "KRW" ? ShopCatalog.Price(won) : "$" + (won / 1000m).ToString("0.00", CultureInfo.InvariantCulture);
}
