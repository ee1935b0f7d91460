using System.Text.Json.Serialization;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core.Save;

/// <summary>
/// The wallet. Gems lie in two pots, free and bought; a payment takes bought gems first. No operation writes the save:
/// the caller asks for that when its whole change is done.
/// </summary>
public sealed class CurrencyData
{
    private static readonly StaticReset Resets = new(() => OnChanged = null);

    public BigInteger Gold;
    public BigInteger Gem;
    public BigInteger GemPaid;
    public int PrestigeCount;
    /// <summary>Spent and granted directly, without an event.</summary>
    public int Feathers = 5;
    [JsonIgnore] public BigInteger CachedIncomePerSecond;

    public static event Action<CurrencyType>? OnChanged;

    /// <summary>Free and bought gems, as screens show them.</summary>
    public int Gems => (int)BigInteger.Clamp(Get(CurrencyType.Gem), int.MinValue, int.MaxValue);

    public BigInteger Get(CurrencyType type) => type == CurrencyType.Gem ? Gem + GemPaid : Gold;

    public void Add(CurrencyType type, BigInteger amount)
    {
        if (type == CurrencyType.Gem) AddGem(amount);
        else Gold += amount;
        OnChanged?.Invoke(type);
    }

    public void AddPaidGem(BigInteger amount)
    {
        if (amount.Sign <= 0) return;
        GemPaid += amount;
        OnChanged?.Invoke(CurrencyType.Gem);
    }

    /// <summary>Pays a cost; false, and nothing changes, when the balance is too small.</summary>
    public bool TrySpend(CurrencyType type, BigInteger amount)
    {
        if (amount.Sign <= 0) return true;
        if (Get(type) < amount) return false;
        Add(type, -amount);
        return true;
    }

    private void AddGem(BigInteger amount)
    {
        if (amount.Sign < 0)
        {
            var fromPaid = BigInteger.Min(-amount, BigInteger.Max(GemPaid, 0));
            GemPaid -= fromPaid;
            amount += fromPaid;
        }
        Gem += amount;
    }
}
