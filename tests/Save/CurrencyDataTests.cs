using Lampwarren.Game.Core.Save;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Save;

public sealed class CurrencyDataTests : GameTest
{
    private const CurrencyType Gem = CurrencyType.Gem, Gold = CurrencyType.Gold;

    [Theory]
    [InlineData(Gem, 10, 3, 5, true, 8, 0, 1)]
    [InlineData(Gem, 2, 2, 5, false, 2, 2, 0)]
    [InlineData(Gem, 2, 2, 4, true, 0, 0, 1)]
    [InlineData(Gem, 1, 9, 4, true, 1, 5, 1)]
    [InlineData(Gem, -5, 7, 3, false, -5, 7, 0)]
    [InlineData(Gold, 0, 0, -3, true, 0, 0, 0)]
    [InlineData(Gold, 9, 9, 1, false, 9, 9, 0)]
    public void PaymentsUseBoughtGemsFirstAndFailIfThePlayerHasTooLittle(
        CurrencyType type, int free, int paid, int cost, bool ok, int freeLeft, int paidLeft, int events)
    {
        var told = 0;
        CurrencyData.OnChanged += changed => told += changed == type ? 1 : 100;
        var wallet = new CurrencyData { Gem = free, GemPaid = paid };
        Assert.Equal(ok, wallet.TrySpend(type, cost));
        Assert.Equal((freeLeft, paidLeft, events), (wallet.Gem, wallet.GemPaid, told));
    }

    [Fact]
    public void RewardsAddFreeGemsAndPurchasesAddBoughtGems()
    {
        var told = 0;
        CurrencyData.OnChanged += _ => told++;
        var wallet = new CurrencyData { Gem = 2 };
        wallet.Add(Gem, -7);
        Assert.Equal((-5, 0), (wallet.Gem, wallet.GemPaid));
        wallet.Add(Gem, 50);
        wallet.AddPaidGem(0);
        wallet.AddPaidGem(100);
        Assert.Equal((45, 100, 145, 3), (wallet.Gem, wallet.GemPaid, wallet.Get(Gem), told));
    }
}
