using Lampwarren.Game.Hero;

namespace Lampwarren.Tests.Hero;

public sealed class ManaTests
{
    [Theory]
    // Raising the maximum also adds the difference to the mana. Lowering it cuts off what is above. It can't be lower than 1.
    [InlineData(30, 100, 120, 50, 120)]
    [InlineData(110, 120, 100, 100, 100)]
    [InlineData(5, 100, 0, 1, 1)]
    public void TrainingChangesTheMaximumAndAdjustsTheMana(float startMana, int startMax, int trainedMax, float expectedMana, int expectedMax)
    {
        var mana = new HeroMana { Cur = startMana, Max = startMax };
        mana.SetTrain(trainedMax, regen: 0.02f, thrift: 0.1f);
        Assert.Equal((expectedMana, expectedMax), (mana.Cur, mana.Max));
        Assert.Equal((0.02f, 0.1f), (mana.Regen, mana.Thrift));
    }

    [Fact]
    public void ASpellCostsItsFullManaOrNothing()
    {
        // A spell that is too expensive only shows a message.
        var mana = new HeroMana { Cur = 20 };
        Assert.False(mana.Use(21));
        Assert.Equal((20f, HeroMana.NoManaMessageSeconds), (mana.Cur, mana.EmptyT));
        Assert.True(mana.Use(20));
        // In each second, 1 of 100 points returns. The message disappears.
        mana.Tick(2);
        Assert.Equal((2f, 0f), (mana.Cur, mana.EmptyT));
        mana.Refill(share: 0.99f);
        Assert.Equal(100, mana.Cur);
        mana.Tick(1);
        Assert.Equal(100, mana.Cur);
    }
}
