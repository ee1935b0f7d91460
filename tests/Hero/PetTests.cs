using Lampwarren.Tests.Support;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hero.Pets;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Tests.Hero;

public sealed class PetTests : FieldTest
{
    public PetTests()
    {
        LoadTablesAndAtlases();
        OpenField();
        PutHeroOnOpenGround(1040, 1040, radius: 12);
    }

    [Fact]
    public void ACompanionHealsTheHeroOnlyWhenHeIsHurt()
    {
        var info = WearCompanion("heal");
        var healedHp = Math.Max(1, (int)MathF.Round(Health.MaxHp * info.V));
        SetHeroHp(50);
        Game.RunSeconds(info.Every + 0.1f);
        Assert.Equal(50 + healedHp, Health.Hp);
        // The companion doesn't heal a hero with full health. It waits, and heals him soon after he is hurt again.
        SetHeroHp(Health.MaxHp);
        Game.RunSeconds(info.Every + 0.1f);
        SetHeroHp(50);
        Game.RunSeconds(1.1f); // the companion checks the hero's health again each second
        Assert.Equal(50 + healedHp, Health.Hp);
    }

    [Fact]
    public void ThornsStrikeBackOnlyOnceDuringTheirCooldown()
    {
        const int MonsterHp = 100_000;
        var info = WearCompanion("thorn");
        var monster = SpawnIdleMonster(info.Range - 0.2f, hp: MonsterHp);
        HurtHero();
        // The hero's own attack takes longer to hit, so this damage comes only from the thorns.
        var thornDamage = MonsterHp - monster.Hp;
        Assert.True(thornDamage > 0);
        // The thorns need some time before they can strike again.
        HurtHero();
        Assert.Equal(thornDamage, MonsterHp - monster.Hp);
    }

    [Fact]
    public void ACompanionsStarHitsAMonsterThatTheHeroSees()
    {
        var info = WearCompanion("star");
        var monster = SpawnIdleMonster(x: 5, hp: 100_000);
        Game.RunSeconds(info.Every + 2);
        Assert.True(monster.Hp < 100_000);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(300)]
    public void ACompanionsStarHitsABossOnTheGroundAndInTheAir(float heightPx)
    {
        // The stars fly to the boss's body, also while he jumps high above his position on the ground.
        var info = WearCompanion("star");
        var boss = IdleBoss.StartFight();
        boss.Z = heightPx;
        Assert.True(Game.RunUntil(() => boss.Hp < boss.Max, info.Every + 2));
        IdleBoss.EndFight();
    }

    [Fact]
    public void CompanionsFollowTheHeroAfterATeleport()
    {
        WearCompanion("heal");
        Field.Teleport(HeroPosition + new Vector2(9, 0));
        RunFrames();
        var pet = Field.UnitRoot!.Children.Single(static o => o.Name.StartsWith("Pet_"));
        Assert.True(Vector2.Distance(pet.WorldPosition, HeroPosition) < 3);
    }

    private AccBalance.PetInfo WearCompanion(string type)
    {
        var acc = AccBalance.All.First(a => a.Type == type);
        var bag = UserDataManager.Instance.Data.Inventory;
        var item = Inventory.NewItem(acc.Idx);
        item.Star = 1; // an accessory with more stars has a stronger companion
        bag.Accs.Add(item);
        bag.AccOn = item.Id;
        Inventory.NotifyChanged();
        RunFrames(2);
        return AccBalance.PetOf(item)!;
    }

    private void HurtHero()
    {
        Health.ClearInvincible();
        Health.Hurt(1, HeroPosition + Vector2.UnitX);
        RunFrames(2);
    }
}
