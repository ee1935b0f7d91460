using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Lantern;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hero;

public sealed class LanternPowerTests : FieldTest
{
    private readonly HeroCombat combat;
    private readonly HeroLanternPower lantern;
    private readonly List<(Monster Foe, int Amount)> hits = [];

    public LanternPowerTests()
    {
        LoadTablesAndAtlases();
        OpenField(new UserData());
        PutHeroOnOpenGround(1040, 1040, 9);
        combat = Hero.Object.Get<HeroCombat>()!;
        lantern = Hero.Object.Get<HeroLanternPower>()!;
        Hero.Object.Get<HeroStats>()!.IsEnabled = false;
        combat.Attack = 100;
        CheatFlags.NoAttack = true;
        Monster.Damaged += (foe, amount, _) => hits.Add((foe, amount));
    }

    private static LanternBalance.Lantern Row => LanternBalance.Worn!;

    [Theory]
    // Where a foe stands, and what he loses: power by power those in its reach, and just outside.
    [InlineData("waterdrop", 2.45f, 0, 80)]
    [InlineData("waterdrop", 2.55f, 0, 0)]
    [InlineData("waterdrop", 0, 1.95f, 0)]
    [InlineData("acorn", 4.5f, 0.85f, 80)]
    [InlineData("acorn", 4.5f, 0.95f, 0)]
    [InlineData("acorn", -0.5f, 0, 0)]
    [InlineData("moon", 5.6f, -1.05f, 100)]
    [InlineData("moon", 5.8f, 0, 0)]
    // Two bites a second, for three seconds.
    [InlineData("mushroom", 1.7f, 0, 180)]
    [InlineData("mushroom", 1.8f, 0, 0)]
    public void EveryThirdAttackCallsIt(string id, float x, float y, int loss)
    {
        Wear(id);
        var foe = SpawnIdleMonster(x, y);
        lantern.OnStaffCast(HeroPosition);
        lantern.OnStaffCast(HeroPosition);
        Game.RunSeconds(0.2f);
        Assert.Empty(hits);
        lantern.OnStaffCast(HeroPosition);
        Game.RunSeconds(0.9f);
        Assert.Equal(id == "acorn" && loss > 0, foe.Stunned);
        Game.RunSeconds(2.3f);
        Assert.Equal(1000 - loss, foe.Hp);
    }

    [Fact]
    public void FullPearlsBurstWithTheNextAttack()
    {
        Wear("pearl-shell");
        SpawnIdleMonster(1);
        for (var i = 0; i < Row.AbEvery; i++)
        {
            lantern.OnStaffCast(HeroPosition);
            Assert.Empty(hits);
            Health.ClearInvincible();
            Health.Hurt(1, HeroPosition);
        }
        lantern.OnStaffCast(HeroPosition);
        lantern.OnStaffCast(HeroPosition);
        Assert.Equal([200], hits.Select(static h => h.Amount));
    }

    [Fact]
    public void TheLastStackOfFireBurstsAndSpreadsButSetsOffNoOther()
    {
        Wear("lava");
        var (first, second) = (SpawnIdleMonster(1), SpawnIdleMonster(1.8f));
        for (var i = 1; i < Row.AbEvery; i++)
        {
            lantern.AfterHit(first, 1, false);
            lantern.AfterHit(second, 1, false);
        }
        Assert.Empty(hits);
        lantern.AfterHit(first, 1, false);
        Assert.Equal([(first, 150), (second, 150)], hits.OrderBy(h => h.Foe == second));
        hits.Clear();
        // The first burns no more, the second with all its stacks: 8 a hundred each, twice a second for three seconds.
        Game.RunSeconds(Row.AbTime + 0.6f);
        Assert.All(hits, h => Assert.Equal((second, 40), h));
        Assert.Equal(6, hits.Count);
    }

    [Fact]
    public void WhoWasPutAwayBurnsNoMore()
    {
        Wear("lava");
        var foe = SpawnIdleMonster(1);
        lantern.AfterHit(foe, 1, false);
        foe.OnDespawn();
        Game.RunSeconds(1);
        foe.Damage(5, false, HeroPosition, 0, false);
        Assert.Empty(hits);
    }

    [Fact]
    public void AnotherLanternKnowsNothingOfTheLast()
    {
        Wear("lava");
        lantern.AfterHit(SpawnIdleMonster(1), 1, false);
        Wear("star-candy");
        SpawnIdleMonster(1, hp: 1).Damage(1, false, HeroPosition, 0, false);
        RunFrames();
        Assert.Equal(1.06f, combat.BonusRate, 0.001f);
        Wear("moss");
        Assert.Equal(1, combat.BonusRate);
        Wear("star-candy");
        hits.Clear();
        Game.RunSeconds(1);
        Assert.Equal((1f, 0), (combat.BonusRate, hits.Count));
    }

    [Fact]
    public void NothingGoesOnInAFrozenField()
    {
        Wear("mushroom");
        SpawnIdleMonster(1);
        for (var i = 0; i < 3; i++) lantern.OnStaffCast(HeroPosition);
        Wear("lava");
        lantern.AfterHit(SpawnIdleMonster(1.2f), 1, false);
        GameField.Freeze(this);
        Game.RunSeconds(5);
        Assert.Empty(hits);
        GameField.Freeze(this, false);
        Game.RunSeconds(0.6f);
        Assert.Equal(3, hits.Count);

        Wear("star-candy");
        SpawnIdleMonster(1, hp: 1).Damage(1, false, HeroPosition, 0, false);
        GameField.Freeze(this);
        Game.RunSeconds(Row.AbTime + 1);
        GameField.Freeze(this, false);
        RunFrames();
        Assert.Equal(1.06f, combat.BonusRate, 0.001f);
    }

    [Fact]
    public void MossTakesOneBlowAndGrowsBack()
    {
        Wear("moss");
        var full = Health.Hp;
        Blow();
        Assert.Equal(full, Health.Hp);
        Blow();
        Assert.Equal(full - 10, Health.Hp);
        Game.RunSeconds(Row.AbTime + 0.1f);
        Blow();
        Assert.Equal(full - 10, Health.Hp);
        Health.ClearInvincible();
        Health.Smite(HeroPosition);
        Assert.True(Health.IsDown);

        static void Blow()
        {
            Health.ClearInvincible();
            Health.Hurt(10, HeroPosition);
        }
    }

    [Fact]
    public void WhoRestsIsHiddenAndStrikesFromAmbush()
    {
        Wear("ghost");
        Game.RunSeconds(Row.AbTime + 0.1f);
        Assert.True(HeroLanternPower.Stealth);
        CheatFlags.NoAttack = false;
        SpawnIdleMonster(1);
        Game.RunSeconds(0.8f);
        // Half as much again for a critical hit, and the ambush; the second blow is a plain one.
        Assert.Equal([300, 100], hits.Select(static h => h.Amount).Take(2));
        Assert.False(HeroLanternPower.Stealth);
    }

    [Fact]
    public void AHiddenHeroHoldsAHiddenStaff()
    {
        Wear("ghost");
        Hero.Object.Get<HeroStaff>()!.Kind = "drop";
        Game.RunSeconds(Row.AbTime + 0.1f);
        var figure = new List<Drawable>();
        Hero.Object.Find("Visual")!.GetAllInSelfOrChildren(figure);
        Assert.All(figure, static one => Assert.InRange(one.Color.A, 0.3f, 0.5f));
        Wear("moss");
        Assert.All(figure, static one => Assert.Equal(1, one.Color.A));
    }

    [Fact]
    public void CriticalHitsFreezeAheadAndHeal()
    {
        Wear("frost");
        var (ahead, behind) = (SpawnIdleMonster(3), SpawnIdleMonster(-1));
        for (var i = 0; i < Row.AbEvery; i++) lantern.AfterHit(behind, 1, true);
        Game.RunSeconds(0.2f);
        Assert.Equal([(ahead, 150)], hits);
        Assert.Equal((true, false), (ahead.IsFrozen, behind.IsFrozen));

        Wear("rose");
        Health.Restore(50);
        lantern.AfterHit(ahead, 300, false);
        lantern.AfterHit(ahead, 300, true);
        Assert.Equal(80, Health.Hp);
    }

    [Fact]
    public void SnowSlowsWhoeverStandsInIt()
    {
        Wear("snowflake");
        Monster[] foes = [SpawnIdleMonster(2.1f), SpawnIdleMonster(0, 1.5f, asleep: true), SpawnIdleMonster(2.3f), SpawnIdleMonster(0, 1.7f)];
        RunFrames();
        Assert.Equal([true, true, false, false], foes.Select(static f => f.InAura));
        Wear("moss");
        Game.RunSeconds(0.2f);
        Assert.DoesNotContain(foes, static f => f.InAura);
    }

    [Fact]
    public void ASeedHealsWhoWalksOverIt()
    {
        Wear("pumpkin");
        Health.Restore(10);
        PutHeroOnOpenGround(1040, 1040, 9);
        for (var i = 0; i < 40; i++) SpawnIdleMonster(3, hp: 1).Damage(1, false, HeroPosition, 0, false);
        Game.RunSeconds(1);
        Assert.Equal(10, Health.Hp);
        HeroPosition += new Vector2(3, 0);
        Game.RunSeconds(1);
        Assert.True(Health.Hp > 10);
    }

    [Fact]
    public void ASpellCountsOnceForEachFoe()
    {
        Wear("lava");
        var foe = SpawnIdleMonster(1);
        bool[] answers = [lantern.StaffHitAllowed(foe, false), lantern.StaffHitAllowed(foe, false), lantern.StaffHitAllowed(foe, true)];
        Game.RunSeconds(0.45f);
        Assert.Equal([true, false, false, true], [.. answers, lantern.StaffHitAllowed(foe, false)]);
    }

    [Fact]
    public void BossesAreHurtAsOthersAre()
    {
        var boss = IdleBoss.StartFight();
        HeroPosition = boss.HitPos - new Vector2(1.5f, 0);
        var full = boss.Hp;
        Wear("honey");
        Game.RunSeconds(Row.AbTime + 0.3f);
        Assert.Equal(full - 60 * 2, boss.Hp);
        Wear("lava");
        lantern.AfterHit(boss, 1, false);
        Game.RunSeconds(0.55f);
        Assert.Equal(full - 120 - 8, boss.Hp);
        Wear("frost");
        for (var i = 0; i < Row.AbEvery; i++) lantern.AfterHit(boss, 1, true);
        Game.RunSeconds(0.2f);
        Assert.True(boss.LanternSlowed);
        Wear("pearl-shell");
        full = boss.Hp;
        for (var i = 0; i < Row.AbEvery; i++)
        {
            Health.ClearInvincible();
            boss.Hurt(1, boss.X, boss.Y);
        }
        HeroPosition = boss.HitPos - new Vector2(1.5f, 0);
        lantern.OnStaffCast(HeroPosition);
        Assert.Equal(full - 200, boss.Hp);
        Wear("moss");
        Health.ClearInvincible();
        Assert.False(boss.Hurt(10, boss.X, boss.Y));
        // He isn't hidden from a boss, yet lies in ambush.
        Wear("ghost");
        Game.RunSeconds(Row.AbTime + 0.1f);
        Assert.Equal((false, true), (HeroLanternPower.Stealth, lantern.AmbushReady));
        full = boss.Hp;
        HeroPosition = boss.HitPos - Vector2.UnitX;
        CheatFlags.NoAttack = false;
        Assert.True(Game.RunUntil(() => boss.Hp < full, 2));
        Assert.Equal(full - 300, boss.Hp);
    }

    private void Wear(string id)
    {
        LanternBalance.Give(id);
        LanternBalance.Equip(id);
        RunFrames();
    }
}
