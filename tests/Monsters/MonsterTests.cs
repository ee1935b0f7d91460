using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Tests.Monsters;

public sealed class MonsterTests : MonsterTest
{
    [Fact]
    public void AMonsterThatSeesTheHeroWakesItsNeighbours()
    {
        var first = SpawnMonster("Worm", 7, asleep: true);
        var beside = SpawnMonster("Worm", 8.5f, 2.5f, asleep: true);
        var apart = SpawnMonster("Worm", 8.5f, -5, asleep: true);
        var elite = SpawnMonster("Bug", 9, asleep: true, elite: true);
        var hidden = SpawnMonster("Worm", -5, asleep: true);
        for (var y = 1038; y <= 1042; y++) PlaceWalls((1037, y));
        Game.RunSeconds(0.3f);
        Assert.Equal((false, false), (first.IsAsleep, beside.IsAsleep));
        Assert.Equal((true, true, true), (apart.IsAsleep, elite.IsAsleep, hidden.IsAsleep));
        Game.RunSeconds(2);
        Assert.True(hidden.IsAsleep);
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
        Assert.True(Game.RunUntil(() => monster.Brain!.Winding, 10));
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
        Assert.True(Game.RunUntil(() => monster.Brain!.Winding, 10));
        HeroPosition -= new Vector2(0.4f, 0);
        Game.RunSeconds(monster.Stats.windup + 0.05f);
        Assert.Equal((MonsterAttackPose.Strike, Health.MaxHp), (monster.Brain!.AttackPose, Health.Hp));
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
        monster.Setup(startsAsleep: false, hpFactor, attackFactor: 2);
        Assert.Equal((expected, expected, 20f), (monster.Hp, monster.MaxHp, monster.Stats.attack));
    }

    [Fact]
    public void AHitPushesWakesAndKillsAMonster()
    {
        var monster = SpawnMonster("Worm", 3, asleep: true);
        var elite = SpawnMonster("Bug", -6, asleep: true, elite: true);
        monster.NoWakeUntil = elite.NoWakeUntil = new Instant(double.MaxValue);
        var oldPosition = monster.Position;
        monster.Damage(1, isHeavy: false, HeroPosition, knockbackFactor: 1, isCritical: false);
        elite.Damage(1, isHeavy: false, HeroPosition, knockbackFactor: 1, isCritical: false);
        Assert.Equal((false, true), (monster.IsAsleep, elite.IsAsleep));
        RunFrames(2);
        Assert.InRange(monster.Position.X - oldPosition.X, 0.05f, 0.2f);

        var killCount = 0;
        Monster.Killed += _ => killCount++;
        monster.Damage(monster.Hp, isHeavy: false, HeroPosition, knockbackFactor: 1, isCritical: false);
        monster.Damage(5, isHeavy: false, HeroPosition, knockbackFactor: 1, isCritical: false);
        Assert.Equal((1, 0, true), (killCount, monster.Hp, monster.IsDead));
        Assert.Contains(monster, Monster.Active);
        Game.RunSeconds(0.6f);
        Assert.DoesNotContain(monster, Monster.Active);
    }

    [Fact]
    public void ADyingMonsterDisappearsWhenTheHeroIsTakenAway()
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
        PutHeroOnOpenGround(1012, 1000, radius: 8);
        HeroPosition = new Vector2(1005.5f, 1000.5f);
        var monster = SpawnMonster("Bug", 3);
        var home = monster.Position;
        Game.RunSeconds(1);
        Assert.NotEqual(home, monster.Position);
        HeroPosition = Field.HomeSpot;
        Game.RunSeconds(3);
        Assert.InRange(Vector2.Distance(monster.Position, home), 0, 0.35f);
        Assert.Equal(Health.MaxHp, Health.Hp);
        // A monster that is pushed against the fence stays outside. A monster inside the camp may leave.
        monster.Object.WorldPosition = new Vector2(1000 + Field.CampSize / 2f + monster.Radius + 0.01f, 1000.5f);
        Assert.Equal(default, monster.Move(new Vector2(-0.5f, 0)));
        monster.Object.WorldPosition = new Vector2(1003, 1000.5f);
        Assert.Equal(0.5f, monster.Move(new Vector2(0.5f, 0)).X, 0.001f);
    }

    [Fact]
    public void StatusesStopAMonsterOrSlowItDown()
    {
        var (free, slow, aura, stunned) = (SpawnMonster("Worm", 8, 3), SpawnMonster("Worm", 8, 1), SpawnMonster("Worm", 8, -1), SpawnMonster("Worm", 8, -3));
        var all = new[] { free, slow, aura, stunned };
        var startPositions = all.Select(static m => m.Position).ToArray();
        slow.SlowFor(5);
        stunned.StunFor(0.5f);
        stunned.StunFor(0.1f);
        for (var i = 0; i < 30; i++)
        {
            aura.SlowByAura(0.5f, 0.2f);
            RunFrames();
        }
        var distances = all.Select((m, i) => Vector2.Distance(m.Position, startPositions[i])).ToArray();
        Assert.Equal(0.3f, distances[1] / distances[0], 0.03f);
        Assert.Equal(0.5f, distances[2] / distances[0], 0.05f);
        Assert.Equal(0, distances[3]);
    }
}
