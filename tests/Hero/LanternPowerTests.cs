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
    private readonly List<(Monster Monster, int Amount)> hits = [];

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
        Monster.Damaged += (monster, amount, _) => hits.Add((monster, amount));
    }

    private static LanternBalance.Lantern WornLantern => LanternBalance.Worn!;

    [Theory]
    // The position of a monster relative to the hero, and the damage it takes: inside and just outside of each lantern's range.
    [InlineData("waterdrop", 2.45f, 0, 80)]
    [InlineData("waterdrop", 2.55f, 0, 0)]
    [InlineData("waterdrop", 0, 1.95f, 0)]
    [InlineData("acorn", 4.5f, 0.85f, 80)]
    [InlineData("acorn", 4.5f, 0.95f, 0)]
    [InlineData("acorn", -0.5f, 0, 0)]
    [InlineData("moon", 5.6f, -1.05f, 100)]
    [InlineData("moon", 5.8f, 0, 0)]
    // The spores hit twice a second, for three seconds.
    [InlineData("mushroom", 1.7f, 0, 180)]
    [InlineData("mushroom", 1.8f, 0, 0)]
    public void EveryThirdAttackTriggersTheLantern(string id, float x, float y, int damage)
    {
        Wear(id);
        var monster = SpawnIdleMonster(x, y);
        lantern.OnStaffCast(HeroPosition);
        lantern.OnStaffCast(HeroPosition);
        Game.RunSeconds(0.2f);
        Assert.Empty(hits);
        lantern.OnStaffCast(HeroPosition);
        Game.RunSeconds(0.9f);
        Assert.Equal(id == "acorn" && damage > 0, monster.Stunned);
        Game.RunSeconds(2.3f);
        Assert.Equal(1000 - damage, monster.Hp);
    }

    [Fact]
    public void AChargedPearlShellBurstsWithTheNextAttack()
    {
        Wear("pearl-shell");
        SpawnIdleMonster(1);
        for (var i = 0; i < WornLantern.AbEvery; i++)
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
    public void TheLastFireStackExplodesAndSpreadsButTriggersNoOtherExplosion()
    {
        Wear("lava");
        var (first, second) = (SpawnIdleMonster(1), SpawnIdleMonster(1.8f));
        for (var i = 1; i < WornLantern.AbEvery; i++)
        {
            lantern.AfterHit(first, 1, false);
            lantern.AfterHit(second, 1, false);
        }
        Assert.Empty(hits);
        lantern.AfterHit(first, 1, false);
        Assert.Equal([(first, 150), (second, 150)], hits.OrderBy(h => h.Monster == second));
        hits.Clear();
        // The first monster no longer burns. The second burns with all its stacks: each deals 8 % of the attack, twice a second for three seconds.
        Game.RunSeconds(WornLantern.AbTime + 0.6f);
        Assert.All(hits, h => Assert.Equal((second, 40), h));
        Assert.Equal(6, hits.Count);
    }

    [Fact]
    public void ADespawnedMonsterStopsBurning()
    {
        Wear("lava");
        var monster = SpawnIdleMonster(1);
        lantern.AfterHit(monster, 1, false);
        monster.OnDespawn();
        Game.RunSeconds(1);
        monster.Damage(5, false, HeroPosition, 0, false);
        Assert.Empty(hits);
    }

    [Fact]
    public void ChangingTheLanternEndsTheEffectsOfThePreviousOne()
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
    public void LanternEffectsPauseWhileTheFieldIsFrozen()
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
        Game.RunSeconds(WornLantern.AbTime + 1);
        GameField.Freeze(this, false);
        RunFrames();
        Assert.Equal(1.06f, combat.BonusRate, 0.001f);
    }

    [Fact]
    public void MossBlocksOneHitAndGrowsBack()
    {
        Wear("moss");
        var full = Health.Hp;
        HurtHero();
        Assert.Equal(full, Health.Hp);
        HurtHero();
        Assert.Equal(full - 10, Health.Hp);
        Game.RunSeconds(WornLantern.AbTime + 0.1f);
        HurtHero();
        Assert.Equal(full - 10, Health.Hp);
        Health.ClearInvincible();
        Health.Smite(HeroPosition);
        Assert.True(Health.IsDown);

        static void HurtHero()
        {
            Health.ClearInvincible();
            Health.Hurt(10, HeroPosition);
        }
    }

    [Fact]
    public void ARestingHeroIsHiddenAndHitsHarderFromAmbush()
    {
        Wear("ghost");
        Game.RunSeconds(WornLantern.AbTime + 0.1f);
        Assert.True(HeroLanternPower.Stealth);
        CheatFlags.NoAttack = false;
        SpawnIdleMonster(1);
        Game.RunSeconds(0.8f);
        // The ambush is a critical hit (150 %) with double damage. The second hit is a normal one.
        Assert.Equal([300, 100], hits.Select(static h => h.Amount).Take(2));
        Assert.False(HeroLanternPower.Stealth);
    }

    [Fact]
    public void TheStaffOfAHiddenHeroIsTransparentToo()
    {
        Wear("ghost");
        Hero.Object.Get<HeroStaff>()!.Kind = "drop";
        Game.RunSeconds(WornLantern.AbTime + 0.1f);
        var drawables = new List<Drawable>();
        Hero.Object.Find("Visual")!.GetAllInSelfOrChildren(drawables);
        Assert.All(drawables, static drawable => Assert.InRange(drawable.Color.A, 0.3f, 0.5f));
        Wear("moss");
        Assert.All(drawables, static drawable => Assert.Equal(1, drawable.Color.A));
    }

    [Fact]
    public void CriticalHitsFreezeMonstersAheadOrHealTheHero()
    {
        Wear("frost");
        var (ahead, behind) = (SpawnIdleMonster(3), SpawnIdleMonster(-1));
        for (var i = 0; i < WornLantern.AbEvery; i++) lantern.AfterHit(behind, 1, true);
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
    public void SnowSlowsMonstersInsideItsArea()
    {
        Wear("snowflake");
        Monster[] monsters = [SpawnIdleMonster(2.1f), SpawnIdleMonster(0, 1.5f, asleep: true), SpawnIdleMonster(2.3f), SpawnIdleMonster(0, 1.7f)];
        RunFrames();
        Assert.Equal([true, true, false, false], monsters.Select(static f => f.InAura));
        Wear("moss");
        Game.RunSeconds(0.2f);
        Assert.DoesNotContain(monsters, static f => f.InAura);
    }

    [Fact]
    public void SeedsHealTheHeroWhenHeWalksOverThem()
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
    public void ASpellCountsOnceForEachMonster()
    {
        Wear("lava");
        var monster = SpawnIdleMonster(1);
        bool[] isAllowed = [lantern.StaffHitAllowed(monster, false), lantern.StaffHitAllowed(monster, false), lantern.StaffHitAllowed(monster, true)];
        Game.RunSeconds(0.45f);
        Assert.Equal([true, false, false, true], [.. isAllowed, lantern.StaffHitAllowed(monster, false)]);
    }

    [Fact]
    public void LanternPowersWorkOnBossesToo()
    {
        var boss = IdleBoss.StartFight();
        HeroPosition = boss.HitPos - new Vector2(1.5f, 0);
        var full = boss.Hp;
        Wear("honey");
        Game.RunSeconds(WornLantern.AbTime + 0.3f);
        Assert.Equal(full - 60 * 2, boss.Hp);
        Wear("lava");
        lantern.AfterHit(boss, 1, false);
        Game.RunSeconds(0.55f);
        Assert.Equal(full - 120 - 8, boss.Hp);
        Wear("frost");
        for (var i = 0; i < WornLantern.AbEvery; i++) lantern.AfterHit(boss, 1, true);
        Game.RunSeconds(0.2f);
        Assert.True(boss.LanternSlowed);
        Wear("pearl-shell");
        full = boss.Hp;
        for (var i = 0; i < WornLantern.AbEvery; i++)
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
        // The hero can't hide from a boss, but he still gets the ambush bonus.
        Wear("ghost");
        Game.RunSeconds(WornLantern.AbTime + 0.1f);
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
