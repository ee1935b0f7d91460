using Lampwarren.Tests.Support;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hero.Pets;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Tests.Hero;

public sealed class PetTests : FieldTest
{
    private const int X = 1040, Y = 1040;

    public PetTests()
    {
        LoadTablesAndAtlases();
        OpenField();
        PutHeroOnOpenGround(X, Y, 12);
    }

    [Fact]
    public void AHurtHeroIsHealedAndAWholeOneIsnt()
    {
        var info = Wear("heal");
        var gain = Math.Max(1, (int)MathF.Round(Health.MaxHp * info.V));
        Health.Restore(50);
        Game.RunSeconds(info.Every + 0.1f);
        Assert.Equal(50 + gain, Health.Hp);
        Health.Restore(Health.MaxHp);
        Game.RunSeconds(info.Every + 0.1f);
        Health.Restore(50);
        Game.RunSeconds(1.1f); // it asks again each second
        Assert.Equal(50 + gain, Health.Hp);
    }

    [Fact]
    public void ThornsAnswerABlowOnceInAWhile()
    {
        var info = Wear("thorn");
        var foe = SpawnIdleMonster(info.Range - 0.2f, hp: 100_000);
        CheatFlags.NoAttack = false;
        Hit();
        var lost = 100_000 - foe.Hp;
        Assert.True(lost > 0);
        Hit();
        Assert.Equal(lost, 100_000 - foe.Hp);
    }

    [Fact]
    public void AStarFindsWhomTheHeroHasSeen()
    {
        var info = Wear("star");
        var foe = SpawnIdleMonster(5, hp: 100_000);
        Game.RunSeconds(info.Every + 2);
        Assert.True(foe.Hp < 100_000);
    }

    /// <summary>They fly to his body, also while he leaps high above his place.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(300)]
    public void AStarHitsTheBossWhereverHeIs(float z)
    {
        var info = Wear("star");
        var boss = IdleBoss.StartFight();
        boss.Z = z;
        Assert.True(Game.RunUntil(() => boss.Hp < boss.Max, info.Every + 2));
        IdleBoss.EndFight();
    }

    [Fact]
    public void CompanionsCatchUpAndNeverBlockTheWay()
    {
        Wear("heal");
        Field.Teleport(HeroPosition + new Vector2(9, 0));
        RunFrames();
        var pet = Field.UnitRoot!.Children.Single(static o => o.Name.StartsWith("Pet_"));
        Assert.True(Vector2.Distance(pet.WorldPosition, HeroPosition) < 3);
    }

    private AccBalance.PetInfo Wear(string type)
    {
        var acc = AccBalance.All.First(a => a.Type == type);
        var bag = UserDataManager.Instance.Data.Inventory;
        var item = Inventory.NewItem(acc.Idx);
        item.Star = 1;
        bag.Accs.Add(item);
        bag.AccOn = item.Id;
        Inventory.NotifyChanged();
        RunFrames(2);
        return AccBalance.PetOf(item)!;
    }

    private void Hit()
    {
        Health.ClearInvincible();
        Health.Hurt(1, HeroPosition + Vector2.UnitX);
        RunFrames(2);
    }
}
