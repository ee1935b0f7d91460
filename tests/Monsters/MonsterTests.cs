using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Tests.Monsters;

public sealed class MonsterTests : MonsterTest
{
    [Fact]
    public void AMonsterThatSeesTheHeroWakesItsNeighbours()
    {
        // A monster sees eight cells far. When it sees the hero, it also wakes those within four cells, except for elites.
        var first = SpawnMonster("Worm", 7, asleep: true);
        var neighbour = SpawnMonster("Worm", 8.5f, 2.5f, asleep: true);
        var tooFarAway = SpawnMonster("Worm", 8.5f, -5, asleep: true);
        var elite = SpawnMonster("Bug", 9, asleep: true, elite: true);
        var behindWall = SpawnMonster("Worm", -5, asleep: true);
        // The hero is at (1040, 1040). This wall separates him from the last monster.
        for (var y = 1038; y <= 1042; y++) PlaceWalls((1037, y));
        Game.RunSeconds(0.3f);
        Assert.False(first.IsAsleep);
        Assert.False(neighbour.IsAsleep);
        Assert.True(tooFarAway.IsAsleep);
        Assert.True(elite.IsAsleep);
        Assert.True(behindWall.IsAsleep);
        Game.RunSeconds(2);
        Assert.True(behindWall.IsAsleep);
    }

    [Fact]
    public void AMonsterFindsItsWayAroundAWall()
    {
        for (var y = 1037; y <= 1044; y++) PlaceWalls((1043, y));
        var monster = SpawnMonster("Bug", 5);
        Game.RunSeconds(12);
        Assert.True(Monster.FlatDistance(monster.Position, HeroPosition) < 1);
    }

    [Fact]
    public void AnAttackIsAnnouncedHitsOnceAndIsFollowedByARest()
    {
        var hits = new List<int>();
        Health.Hurted += (amount, _) => hits.Add(amount);
        var monster = SpawnMonster("Worm", 0.7f);
        WaitUntilAttackIsAnnounced(monster, maxSeconds: 10);
        // The windup is the time between the announcement and the hit, in seconds.
        Game.RunSeconds(monster.Stats.windup - 0.05f);
        Assert.Empty(hits);
        Game.RunSeconds(0.1f);
        Assert.Equal([(int)monster.Stats.attack], hits);
        Game.RunSeconds(0.5f);
        Assert.False(monster.Brain!.Winding);
        Assert.Single(hits);
    }

    [Fact]
    public void AnAttackMissesAHeroWhoStepsAwayInTime()
    {
        var monster = SpawnMonster("Worm", 0.7f);
        WaitUntilAttackIsAnnounced(monster, maxSeconds: 10);
        HeroPosition -= new Vector2(0.4f, 0);
        Game.RunSeconds(monster.Stats.windup + 0.05f);
        Assert.Equal(MonsterAttackPose.Strike, monster.Brain!.AttackPose);
        Assert.Equal(Health.MaxHp, Health.Hp);
    }

    [Theory]
    [InlineData(20, 1.5f, 30)]
    [InlineData(5, 1.5f, 8)]
    [InlineData(5, 0.5f, 2)]
    // Even the weakest monster has one hit point.
    [InlineData(1, 0.1f, 1)]
    public void ARegionMultipliesHitPointsAndAttack(int hp, float hpFactor, int expected)
    {
        var monster = SpawnIdleMonster(3, hp: hp);
        // Without a factor, the attack is 10.
        monster.Setup(startsAsleep: false, hpFactor, attackFactor: 2);
        Assert.Equal((expected, expected, 20f), (monster.Hp, monster.MaxHp, monster.Stats.attack));
    }

    [Fact]
    public void AHitPushesWakesAndKillsAMonster()
    {
        var monster = SpawnMonster("Worm", 3, asleep: true);
        var elite = SpawnMonster("Bug", -6, asleep: true, elite: true);
        // Keep both from waking at the sight of the hero, so that only a hit can wake them.
        monster.NoWakeUntil = elite.NoWakeUntil = new Instant(double.MaxValue);
        var oldPosition = monster.Position;
        monster.Damage(1, isHeavy: false, HeroPosition, knockbackFactor: 1, isCritical: false);
        elite.Damage(1, isHeavy: false, HeroPosition, knockbackFactor: 1, isCritical: false);
        Assert.False(monster.IsAsleep);
        // An elite is different: it wakes only when it sees the hero.
        Assert.True(elite.IsAsleep);
        RunFrames(2);
        Assert.InRange(monster.Position.X - oldPosition.X, 0.05f, 0.2f);

        // The first of these hits kills it, and the second one no longer counts. Its body disappears after a moment.
        var killCount = 0;
        Monster.Killed += _ => killCount++;
        monster.Damage(monster.Hp, isHeavy: false, HeroPosition, knockbackFactor: 1, isCritical: false);
        monster.Damage(5, isHeavy: false, HeroPosition, knockbackFactor: 1, isCritical: false);
        Assert.Equal(1, killCount);
        Assert.Equal(0, monster.Hp);
        Assert.True(monster.IsDead);
        Assert.Contains(monster, Monster.Active);
        Game.RunSeconds(0.6f);
        Assert.DoesNotContain(monster, Monster.Active);
    }

    [Fact]
    public void ADeadMonsterFarFromTheHeroDisappearsAtOnce()
    {
        var monster = SpawnMonster("Worm", 3);
        monster.Damage(monster.Hp, isHeavy: false, HeroPosition, knockbackFactor: 1, isCritical: false);
        HeroPosition = Field.HomeSpot;
        RunFrames(2);
        Assert.DoesNotContain(monster, Monster.Active);
    }

    [Fact]
    public void MonstersDoNotFollowTheHeroIntoTheCamp()
    {
        // The hero stands just outside the camp, which is to his left.
        PutHeroOnOpenGround(1012, 1000, radius: 8);
        HeroPosition = new Vector2(1005.5f, 1000.5f);
        var monster = SpawnMonster("Bug", 3);
        var home = monster.Position;
        Game.RunSeconds(1);
        Assert.NotEqual(home, monster.Position);
        // He goes into the camp, and the monster returns to where it came from.
        HeroPosition = Field.HomeSpot;
        Game.RunSeconds(3);
        Assert.InRange(Vector2.Distance(monster.Position, home), 0, 0.35f);
        Assert.Equal(Health.MaxHp, Health.Hp);

        // A monster that is pushed against the fence stays outside.
        monster.Object.WorldPosition = new Vector2(1000 + Field.CampSize / 2f + monster.Radius + 0.01f, 1000.5f);
        // Move returns how far the monster has really moved.
        Assert.Equal(default, monster.Move(new Vector2(-0.5f, 0)));
        // If one is inside nevertheless, it can walk out.
        monster.Object.WorldPosition = new Vector2(1003, 1000.5f);
        Assert.Equal(0.5f, monster.Move(new Vector2(0.5f, 0)).X, 0.001f);
    }

    [Fact]
    public void StatusesStopAMonsterOrSlowItDown()
    {
        var unhindered = SpawnMonster("Worm", 8, 3);
        var slowed = SpawnMonster("Worm", 8, 1);
        var inAura = SpawnMonster("Worm", 8, -1);
        var stunned = SpawnMonster("Worm", 8, -3);
        var all = new[] { unhindered, slowed, inAura, stunned };
        var startPositions = all.Select(static m => m.Position).ToArray();
        slowed.SlowFor(5);
        stunned.StunFor(0.5f);
        stunned.StunFor(0.1f); // doesn't replace the longer time
        for (var i = 0; i < 30; i++)
        {
            inAura.SlowInAura(moveMul: 0.5f, atkMul: 0.2f);
            RunFrames();
        }
        // SlowFor leaves a monster 30 % of its speed. The aura of the hero's lantern leaves it the share moveMul, here 50 %.
        var normalDistance = GetWalkedDistance(unhindered);
        Assert.Equal(0.3f, GetWalkedDistance(slowed) / normalDistance, 0.03f);
        Assert.Equal(0.5f, GetWalkedDistance(inAura) / normalDistance, 0.05f);
        Assert.Equal(0, GetWalkedDistance(stunned));

        float GetWalkedDistance(Monster monster) => Vector2.Distance(monster.Position, startPositions[Array.IndexOf(all, monster)]);
    }
}
