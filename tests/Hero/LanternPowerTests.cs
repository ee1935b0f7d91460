using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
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
    private const int HeroAttack = 100;

    /// <summary>With the ghost lantern, the first hit after a rest is critical (150 %), and does twice the damage of other critical hits.</summary>
    private const int AmbushDamage = 2 * HeroAttack * 150 / 100;

    private readonly HeroCombat combat;
    private readonly HeroLanternPower lantern;
    private readonly List<(Monster Monster, int Amount)> hits = [];

    public LanternPowerTests()
    {
        LoadTablesAndAtlases();
        OpenField(new UserData());
        PutHeroOnOpenGround(1040, 1040, radius: 9);
        combat = Hero.Object.Get<HeroCombat>()!;
        lantern = Hero.Object.Get<HeroLanternPower>()!;
        // HeroStats would replace this attack with that of the hero's gear.
        Hero.Object.Get<HeroStats>()!.IsEnabled = false;
        combat.Attack = HeroAttack;
        // The hero doesn't attack by himself. The tests call the lantern as his attacks would.
        CheatFlags.NoAttack = true;
        Monster.Damaged += (monster, amount, _) => hits.Add((monster, amount));
    }

    // For ghost, moss and honey, AbTime is the time until their power works. For other lanterns, it is how long the power lasts.
    private static float PowerDurationSeconds => LanternBalance.Worn!.AbTime;
    private static float SecondsUntilPower => LanternBalance.Worn!.AbTime;

    /// <summary>The pearl shell counts the hits that the hero takes, and other lanterns those that he deals.</summary>
    private static int HitsToTriggerPower => LanternBalance.Worn!.AbEvery;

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
    public void EveryThirdAttackTriggersTheLantern(string lanternId, float monsterOffsetX, float monsterOffsetY, int damage)
    {
        WearLantern(lanternId);
        var monster = SpawnIdleMonster(monsterOffsetX, monsterOffsetY);
        lantern.OnStaffCast(HeroPosition);
        lantern.OnStaffCast(HeroPosition);
        Game.RunSeconds(0.2f);
        Assert.Empty(hits);
        lantern.OnStaffCast(HeroPosition);
        Game.RunSeconds(0.9f);
        // Only the acorn also stuns a monster that it hits. At this moment, the stun isn't over yet.
        Assert.Equal(lanternId == "acorn" && damage > 0, monster.Stunned);
        // The mushroom leaves spores, which go on hitting. Wait for their last hit.
        Game.RunSeconds(2.3f);
        Assert.Equal(1000 - damage, monster.Hp);
    }

    [Fact]
    public void AChargedPearlShellLanternAddsAHitToTheNextAttack()
    {
        WearLantern("pearl-shell");
        SpawnIdleMonster(x: 1);
        // Each hit that the hero takes charges the shell. Until it is full, his attacks have no additional effect.
        for (var i = 0; i < HitsToTriggerPower; i++)
        {
            lantern.OnStaffCast(HeroPosition);
            Assert.Empty(hits);
            HurtHero();
        }
        // The next attack bursts the shell, and the one after it doesn't.
        lantern.OnStaffCast(HeroPosition);
        lantern.OnStaffCast(HeroPosition);
        Assert.Equal([2 * HeroAttack], hits.Select(static h => h.Amount));
    }

    [Fact]
    public void TheLastFireStackExplodesAndSpreadsButTriggersNoOtherExplosion()
    {
        WearLantern("lava");
        // Each hit adds a stack to a monster's fire. Both monsters lack only the last stack.
        var (first, second) = (SpawnIdleMonster(x: 1), SpawnIdleMonster(x: 1.8f));
        var maxStacks = HitsToTriggerPower;
        for (var i = 1; i < maxStacks; i++)
        {
            SetOnFire(first);
            SetOnFire(second);
        }
        Assert.Empty(hits);
        // The first monster explodes, which hurts both and gives the second one its last stack. Only a hit of the hero could make that one explode.
        SetOnFire(first);
        const int ExplosionDamage = HeroAttack * 150 / 100, DamagePerStack = HeroAttack * 8 / 100;
        Assert.Equal([(first, ExplosionDamage), (second, ExplosionDamage)], hits.OrderBy(h => h.Monster == second));
        hits.Clear();
        // The first monster no longer burns. The second burns with all its stacks, twice a second for three seconds.
        Game.RunSeconds(PowerDurationSeconds + 0.6f);
        Assert.All(hits, h => Assert.Equal((second, maxStacks * DamagePerStack), h));
        Assert.Equal(6, hits.Count);
    }

    [Fact]
    public void ADespawnedMonsterStopsBurning()
    {
        WearLantern("lava");
        var monster = SpawnIdleMonster(x: 1);
        SetOnFire(monster);
        monster.OnDespawn();
        Game.RunSeconds(1);
        // Direct hits can't hurt a despawned monster either.
        monster.Damage(5, isHeavy: false, HeroPosition, knockbackFactor: 0, isCritical: false);
        Assert.Empty(hits);
    }

    [Fact]
    public void AFireGoesOutWhenTheHeroPutsOnAnotherLantern()
    {
        WearLantern("lava");
        SetOnFire(SpawnIdleMonster(x: 1));
        WearLantern("star-candy");
        Game.RunSeconds(1);
        Assert.Empty(hits);
    }

    [Fact]
    public void TheBonusOfTheStarCandyLanternEndsWhenTheHeroPutsOnAnotherOne()
    {
        WearLantern("star-candy");
        KillMonster();
        RunFrames();
        // Each kill makes his attacks 6 % faster for some seconds.
        Assert.Equal(1.06f, combat.BonusRate, 0.001f);
        WearLantern("moss");
        Assert.Equal(1, combat.BonusRate);
        WearLantern("star-candy");
        Game.RunSeconds(1);
        Assert.Equal(1, combat.BonusRate);
    }

    [Fact]
    public void LanternEffectsPauseWhileTheFieldIsFrozen()
    {
        // After three attacks, this lantern leaves a cloud of spores, which damages all monsters in it.
        WearLantern("mushroom");
        SpawnIdleMonster(x: 1);
        for (var i = 0; i < 3; i++) lantern.OnStaffCast(HeroPosition);
        WearLantern("lava");
        SetOnFire(SpawnIdleMonster(x: 1.2f));
        GameField.Freeze(this);
        Game.RunSeconds(5);
        Assert.Empty(hits);
        // The spores hit both monsters. The fire of the lava lantern hurts only the second one.
        GameField.Freeze(this, isFrozen: false);
        Game.RunSeconds(0.6f);
        Assert.Equal(2 + 1, hits.Count);
    }

    [Fact]
    public void TheBonusOfTheStarCandyLanternDoesNotRunOutWhileTheFieldIsFrozen()
    {
        WearLantern("star-candy");
        KillMonster();
        GameField.Freeze(this);
        Game.RunSeconds(PowerDurationSeconds + 1);
        GameField.Freeze(this, isFrozen: false);
        RunFrames();
        Assert.Equal(1.06f, combat.BonusRate, 0.001f);
    }

    [Fact]
    public void TheMossLanternBlocksOneHitAndRecovers()
    {
        WearLantern("moss");
        var full = Health.Hp;
        HurtHero();
        Assert.Equal(full, Health.Hp);
        HurtHero();
        Assert.Equal(full - 10, Health.Hp);
        Game.RunSeconds(SecondsUntilPower + 0.1f);
        HurtHero();
        Assert.Equal(full - 10, Health.Hp);
        // The lantern can't block a smite, which makes the hero faint at once.
        Health.ClearInvincible();
        Health.Smite(HeroPosition);
        Assert.True(Health.IsDown);
    }

    [Fact]
    public void ARestingHeroIsHiddenAndHitsHarderFromAmbush()
    {
        WearLantern("ghost");
        Game.RunSeconds(SecondsUntilPower + 0.1f);
        Assert.True(HeroLanternPower.Stealth);
        CheatFlags.NoAttack = false;
        SpawnIdleMonster(x: 1);
        Game.RunSeconds(0.8f);
        Assert.Equal([AmbushDamage, HeroAttack], hits.Select(static h => h.Amount).Take(2));
        Assert.False(HeroLanternPower.Stealth);
    }

    [Fact]
    public void TheStaffOfAHiddenHeroIsTransparentToo()
    {
        WearLantern("ghost");
        // The hero holds a staff, no matter which.
        Hero.Object.Get<HeroStaff>()!.Kind = "drop";
        Game.RunSeconds(SecondsUntilPower + 0.1f);
        var drawables = new List<Drawable>();
        Hero.Object.Find("Visual")!.GetAllInSelfOrChildren(drawables);
        Assert.All(drawables, static drawable => Assert.InRange(drawable.Color.A, 0.3f, 0.5f));
        WearLantern("moss");
        Assert.All(drawables, static drawable => Assert.Equal(1, drawable.Color.A));
    }

    [Fact]
    public void CriticalHitsFreezeMonstersAhead()
    {
        WearLantern("frost");
        // The lantern's beam flies to the right, because the hero looks there.
        var (ahead, behind) = (SpawnIdleMonster(x: 3), SpawnIdleMonster(x: -1));
        for (var i = 0; i < HitsToTriggerPower; i++) lantern.AfterHit(behind, damage: 1, isCritical: true);
        Game.RunSeconds(0.2f);
        Assert.Equal([(ahead, HeroAttack * 150 / 100)], hits);
        Assert.Equal((true, false), (ahead.IsFrozen, behind.IsFrozen));
    }

    [Fact]
    public void CriticalHitsHealTheHeroByATenthOfTheirDamage()
    {
        WearLantern("rose");
        SetHeroHp(50);
        var monster = SpawnIdleMonster(x: 3);
        lantern.AfterHit(monster, damage: 300, isCritical: false);
        lantern.AfterHit(monster, damage: 300, isCritical: true);
        Assert.Equal(50 + 30, Health.Hp);
    }

    [Fact]
    public void SnowSlowsMonstersInsideItsArea()
    {
        WearLantern("snowflake");
        // The lantern slows monsters within 2.2 cells. Up and down it reaches less far, because the ground is seen at an angle.
        // Sleeping monsters get slower, too.
        Monster[] inside = [SpawnIdleMonster(x: 2.1f), SpawnIdleMonster(x: 0, y: 1.5f, asleep: true)];
        Monster[] outside = [SpawnIdleMonster(x: 2.3f), SpawnIdleMonster(x: 0, y: 1.7f)];
        RunFrames();
        Assert.All(inside, static monster => Assert.True(monster.InAura));
        Assert.All(outside, static monster => Assert.False(monster.InAura));
        WearLantern("moss");
        Game.RunSeconds(0.2f);
        Assert.All([.. inside, .. outside], static monster => Assert.False(monster.InAura));
    }

    [Fact]
    public void SeedsHealTheHeroWhenHeWalksOverThem()
    {
        WearLantern("pumpkin");
        SetHeroHp(10);
        // Only some killed monsters leave a seed that can heal the hero, so kill many.
        for (var i = 0; i < 40; i++) KillMonster(distanceFromHero: 3);
        Game.RunSeconds(1);
        Assert.Equal(10, Health.Hp);
        HeroPosition += new Vector2(3, 0);
        Game.RunSeconds(1);
        Assert.True(Health.Hp > 10);
    }

    [Fact]
    public void TheLanternReactsOnlyOnceToQuickSpellHitsOnTheSameMonster()
    {
        WearLantern("lava");
        var monster = SpawnIdleMonster(x: 1);
        // StaffHitAllowed returns whether the lantern reacts to a spell's hit, and remembers the hit.
        Assert.True(lantern.StaffHitAllowed(monster, isMinor: false));
        // Within 0.4 seconds, no other hit counts. Side hits of a spell (isMinor) never do.
        Assert.False(lantern.StaffHitAllowed(monster, isMinor: false));
        Game.RunSeconds(0.45f);
        Assert.False(lantern.StaffHitAllowed(monster, isMinor: true));
        Assert.True(lantern.StaffHitAllowed(monster, isMinor: false));
    }

    [Fact]
    public void TheBeeStingsABossEveryTwoSeconds()
    {
        var boss = StartBossFight(lantern: "honey");
        Game.RunSeconds(SecondsUntilPower + 0.3f);
        Assert.Equal(boss.Max - 2 * HeroAttack * 60 / 100, boss.Hp);
    }

    [Fact]
    public void ABossCanBurn()
    {
        var boss = StartBossFight(lantern: "lava");
        SetOnFire(boss);
        Game.RunSeconds(0.55f);
        // A single stack of fire does 8 % of the hero's damage every half a second.
        Assert.Equal(boss.Max - HeroAttack * 8 / 100, boss.Hp);
    }

    [Fact]
    public void FrostSlowsABoss()
    {
        var boss = StartBossFight(lantern: "frost");
        for (var i = 0; i < HitsToTriggerPower; i++) lantern.AfterHit(boss, damage: 1, isCritical: true);
        Game.RunSeconds(0.2f);
        Assert.True(boss.LanternSlowed);
    }

    [Fact]
    public void BeingHitByABossChargesThePearlShellLantern()
    {
        // When enough hits have charged the shell, it bursts with the hero's next attack and does double damage.
        var boss = StartBossFight(lantern: "pearl-shell");
        for (var i = 0; i < HitsToTriggerPower; i++)
        {
            Health.ClearInvincible();
            boss.HurtHero(amount: 1, boss.X, boss.Y);
        }
        lantern.OnStaffCast(HeroPosition);
        Assert.Equal(boss.Max - 2 * HeroAttack, boss.Hp);
    }

    [Fact]
    public void TheMossLanternBlocksAHitOfABoss()
    {
        var boss = StartBossFight(lantern: "moss");
        // HurtHero returns false when the hero has lost no hit points.
        Assert.False(boss.HurtHero(amount: 10, boss.X, boss.Y));
    }

    [Fact]
    public void ABossCanBeHitFromAmbush()
    {
        // With the ghost lantern, a hero who hasn't fought for some time is hidden and hits harder. A boss still sees him, but he gets the bonus.
        var boss = StartBossFight(lantern: "ghost");
        Game.RunSeconds(SecondsUntilPower + 0.1f);
        Assert.False(HeroLanternPower.Stealth);
        Assert.True(lantern.AmbushReady);
        HeroPosition = boss.HitPos - Vector2.UnitX;
        CheatFlags.NoAttack = false;
        Assert.True(Game.RunUntil(() => boss.Hp < boss.Max, maxSeconds: 2));
        Assert.Equal(boss.Max - AmbushDamage, boss.Hp);
    }

    /// <summary>Starts a fight against a boss that does nothing. The hero stands beside it and wears this lantern.</summary>
    private BossCore StartBossFight(string lantern)
    {
        var boss = IdleBoss.StartFight();
        HeroPosition = boss.HitPos - new Vector2(1.5f, 0);
        WearLantern(lantern);
        return boss;
    }

    private void WearLantern(string id)
    {
        LanternBalance.Give(id);
        LanternBalance.Equip(id);
        RunFrames();
    }

    private static void HurtHero()
    {
        Health.ClearInvincible();
        Health.Hurt(10, HeroPosition);
    }

    /// <summary>While the hero wears the lava lantern, each of his hits sets an enemy on fire, or makes its fire stronger.</summary>
    private void SetOnFire(IEnemy enemy) => lantern.AfterHit(enemy, damage: 1, isCritical: false);

    private static void KillMonster(float distanceFromHero = 1) =>
        SpawnIdleMonster(distanceFromHero, hp: 1).Damage(1, isHeavy: false, HeroPosition, knockbackFactor: 0, isCritical: false);
}
