/*
 * Checks the wallet arithmetic for gems, which are split into free ones (Gem) and bought ones
 * (GemPaid), and when the static event OnChanged reports a change. Each test subscribes to the
 * event first and then works on a wallet of its own.
 */
using Lampwarren.Game.Core.Save;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Save;

public sealed class CurrencyDataTests : GameTest
{
    private const CurrencyType Gem = CurrencyType.Gem, Gold = CurrencyType.Gold;

    /// <summary>
    /// In the first case, the 3 bought gems go first and 2 of the 10 free ones pay the rest, which
    /// leaves 8. Free gems below zero reduce what can be spent: -5 + 7 = 2 is too little for 3,
    /// although 7 were bought.
    /// </summary>
    [Theory]
    //          currency  free bought cost  isPaid freeLeft boughtLeft
    [InlineData(Gem,      10,  3,     5,    true,  8,       0)]
    [InlineData(Gem,      2,   2,     5,    false, 2,       2)]
    [InlineData(Gem,      2,   2,     4,    true,  0,       0)]
    [InlineData(Gem,      1,   9,     4,    true,  1,       5)]
    [InlineData(Gem,      -5,  7,     3,    false, -5,      7)]
    [InlineData(Gold,     0,   0,     -3,   true,  0,       0)] // A negative price counts as paid, but costs nothing.
    [InlineData(Gold,     9,   9,     1,    false, 9,       9)]
    public void PaymentsUseBoughtGemsFirstAndFailIfThePlayerHasTooLittle(
        CurrencyType currency, int free, int bought, int cost, bool isPaid, int freeLeft, int boughtLeft)
    {
        var changes = new List<CurrencyType>();
        CurrencyData.OnChanged += changes.Add;
        var wallet = new CurrencyData { Gem = free, GemPaid = bought };
        Assert.Equal(isPaid, wallet.TrySpend(currency, cost));
        Assert.Equal((freeLeft, boughtLeft), (wallet.Gem, wallet.GemPaid));
        // A payment is reported once, with its currency. A refused payment or one without a cost
        // reports nothing.
        Assert.Equal(isPaid && cost > 0 ? [currency] : [], changes);
    }

    [Fact]
    public void RewardsAddFreeGemsAndPurchasesAddBoughtGems()
    {
        var changeCount = 0;
        CurrencyData.OnChanged += _ => changeCount++;
        var wallet = new CurrencyData { Gem = 2 };
        // A negative number takes gems away, even if the player has too few.
        wallet.Add(Gem, -7);
        // 2 - 7 = -5: the debt stays with the free gems.
        Assert.Equal((-5, 0), (wallet.Gem, wallet.GemPaid));
        wallet.Add(Gem, 50);
        wallet.AddPaidGem(0);
        wallet.AddPaidGem(100);
        Assert.Equal((45, 100), (wallet.Gem, wallet.GemPaid));
        // Get returns the sum of both kinds, 45 + 100.
        Assert.Equal(145, wallet.Get(Gem));
        // Adding no gems isn't a change.
        Assert.Equal(3, changeCount);
    }
}
