using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Tests.Monsters;

public sealed class MonsterTests : MonsterTest
{
    [Fact]
    public void WhoSeesTheHeroWakesAndRousesThoseBesideHim()
    {
        var first = Mob("Worm", 7, asleep: true);
        var beside = Mob("Worm", 8.5f, 2.5f, asleep: true);
        var apart = Mob("Worm", 8.5f, -5, asleep: true);
        var elite = Mob("Bug", 9, asleep: true, elite: true);
        var hidden = Mob("Worm", -5, asleep: true);
        for (var y = 1038; y <= 1042; y++) PlaceWalls((1037, y));
        Game.RunSeconds(0.3f);
        Assert.Equal((false, false), (first.IsAsleep, beside.IsAsleep));
        Assert.Equal((true, true, true), (apart.IsAsleep, elite.IsAsleep, hidden.IsAsleep));
        Game.RunSeconds(2);
        Assert.True(hidden.IsAsleep);
    }

    [Fact]
    public void ItComesRoundCorners()
    {
        for (var y = 1037; y <= 1044; y++) PlaceWalls((1043, y));
        var mob = Mob("Bug", 5);
        Game.RunSeconds(12);
        Assert.True(Monster.FlatDistance(mob.Position, HeroPosition) < 1);
    }

    [Fact]
    public void ABlowIsSeenComingLandsOnceAndIsFollowedByARest()
    {
        var hurts = new List<int>();
        Health.Hurted += (amount, _) => hurts.Add(amount);
        var mob = Mob("Worm", 0.7f);
        Assert.True(Game.RunUntil(() => mob.Brain!.Winding, 10));
        Game.RunSeconds(mob.Stats.windup - 0.05f);
        Assert.Empty(hurts);
        Game.RunSeconds(0.1f);
        Assert.Equal([(int)mob.Stats.attack], hurts);
        Game.RunSeconds(0.5f);
        Assert.False(mob.Brain!.Winding);
        Assert.Single(hurts);
    }

    [Fact]
    public void WhoStepsAwayInTimeIsMissed()
    {
        var mob = Mob("Worm", 0.7f);
        Assert.True(Game.RunUntil(() => mob.Brain!.Winding, 10));
        HeroPosition -= new Vector2(0.4f, 0);
        Game.RunSeconds(mob.Stats.windup + 0.05f);
        Assert.Equal((MonsterAttackPose.Strike, Health.MaxHp), (mob.Brain!.AttackPose, Health.Hp));
    }

    [Theory]
    [InlineData(20, 1.5f, 30)]
    [InlineData(5, 1.5f, 8)]
    [InlineData(5, 0.5f, 2)]
    // Nobody is born dead.
    [InlineData(1, 0.1f, 1)]
    public void ARegionMakesItStronger(int hp, float times, int expected)
    {
        var foe = SpawnIdleMonster(3, hp: hp);
        foe.Setup(false, times, 2);
        Assert.Equal((expected, expected, 20f), (foe.Hp, foe.MaxHp, foe.Stats.attack));
    }

    [Fact]
    public void AHitPushesWakesAndKills()
    {
        var mob = Mob("Worm", 3, asleep: true);
        var elite = Mob("Bug", -6, asleep: true, elite: true);
        mob.NoWakeUntil = elite.NoWakeUntil = new Instant(double.MaxValue);
        var at = mob.Position;
        mob.Damage(1, false, HeroPosition, 1, false);
        elite.Damage(1, false, HeroPosition, 1, false);
        Assert.Equal((false, true), (mob.IsAsleep, elite.IsAsleep));
        RunFrames(2);
        Assert.InRange(mob.Position.X - at.X, 0.05f, 0.2f);

        var killed = 0;
        Monster.Killed += _ => killed++;
        mob.Damage(mob.Hp, false, HeroPosition, 1, false);
        mob.Damage(5, false, HeroPosition, 1, false);
        Assert.Equal((1, 0, true), (killed, mob.Hp, mob.IsDead));
        Assert.Contains(mob, Monster.Active);
        Game.RunSeconds(0.6f);
        Assert.DoesNotContain(mob, Monster.Active);
    }

    [Fact]
    public void WhoFallsWhileTheHeroIsCarriedOffLeavesNothingBehind()
    {
        var mob = Mob("Worm", 3);
        mob.Damage(mob.Hp, false, HeroPosition, 1, false);
        HeroPosition = Field.HomeSpot;
        RunFrames(2);
        Assert.DoesNotContain(mob, Monster.Active);
    }

    [Fact]
    public void NobodyFollowsIntoTheCamp()
    {
        PutHeroOnOpenGround(1012, 1000, 8);
        HeroPosition = new Vector2(1005.5f, 1000.5f);
        var mob = Mob("Bug", 3);
        var home = mob.Position;
        Game.RunSeconds(1);
        Assert.NotEqual(home, mob.Position);
        HeroPosition = Field.HomeSpot;
        Game.RunSeconds(3);
        Assert.InRange(Vector2.Distance(mob.Position, home), 0, 0.35f);
        Assert.Equal(Health.MaxHp, Health.Hp);
        // Pushed at the fence, it stays outside; who is inside may leave.
        mob.Object.WorldPosition = new Vector2(1000 + Field.CampSize / 2f + mob.Radius + 0.01f, 1000.5f);
        Assert.Equal(default, mob.Move(new Vector2(-0.5f, 0)));
        mob.Object.WorldPosition = new Vector2(1003, 1000.5f);
        Assert.Equal(0.5f, mob.Move(new Vector2(0.5f, 0)).X, 0.001f);
    }

    [Fact]
    public void StatusesHoldItOrSlowItDown()
    {
        var (free, slow, aura, stunned) = (Mob("Worm", 8, 3), Mob("Worm", 8, 1), Mob("Worm", 8, -1), Mob("Worm", 8, -3));
        var all = new[] { free, slow, aura, stunned };
        var began = all.Select(static m => m.Position).ToArray();
        slow.SlowFor(5);
        stunned.StunFor(0.5f);
        stunned.StunFor(0.1f);
        for (var i = 0; i < 30; i++)
        {
            aura.AuraSlow(0.5f, 0.2f);
            RunFrames();
        }
        var ways = all.Select((m, i) => Vector2.Distance(m.Position, began[i])).ToArray();
        Assert.Equal(0.3f, ways[1] / ways[0], 0.03f);
        Assert.Equal(0.5f, ways[2] / ways[0], 0.05f);
        Assert.Equal(0, ways[3]);
    }
}
