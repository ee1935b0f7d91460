using System.Text.Json.Serialization;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core.Save;

/// <summary>The player's gold, gems and feathers. No method here writes the save. The caller does so when all of its changes are made.</summary>
public sealed class CurrencyData
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => OnChanged = null);

    public BigInteger Gold;
    /// <summary>Free and bought gems.</summary>
    public BigInteger Gem;
    public BigInteger GemPaid;
    /// <summary>Unused, but kept because saves contain it.</summary>
    public int PrestigeCount;
    /// <summary>Feathers pay for journeys. Changing their number doesn't raise <see cref="OnChanged"/>.</summary>
    public int Feathers = 5;
    [JsonIgnore] public BigInteger CachedIncomePerSecond;

    public static event Action<CurrencyType>? OnChanged;

    /// <summary>Free and bought gems together, as the screens show them.</summary>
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

    /// <summary>Pays the amount. Returns false and changes nothing if the player has too little.</summary>
    public bool TrySpend(CurrencyType type, BigInteger amount)
    {
        if (amount.Sign <= 0) return true;
        if (Get(type) < amount) return false;
        Add(type, -amount);
        return true;
    }

    private void AddGem(BigInteger amount)
    {
        // A negative amount is a payment. It uses the gems first that were bought for money (GemPaid).
        if (amount.Sign < 0)
        {
            var fromPaid = BigInteger.Min(-amount, BigInteger.Max(GemPaid, 0));
            GemPaid -= fromPaid;
            amount += fromPaid;
        }
        Gem += amount;
    }
}
