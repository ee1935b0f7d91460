using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Brains;
using Lampwarren.Game.Monsters.Elites;

namespace Lampwarren.Tests.Monsters;

public sealed class EliteTests : MonsterTest
{
    /// <summary>What the skills did, such as "A warns" and "A strikes".</summary>
    private readonly List<string> skillLog = [];

    [Fact]
    public void AnEliteAlternatesItsSkillsAndIsFasterInRage()
    {
        var elite = SpawnElite(new LoggingSkill("A", skillLog), new LoggingSkill("B", skillLog));
        Game.RunSeconds(1.1f);
        Assert.Empty(skillLog);
        Game.RunSeconds(8);
        // The elite first waits for 1.2 seconds. Then each skill has one second of warning and two seconds of rest.
        Assert.Equal(["A warns", "A strikes", "B warns", "B strikes", "A warns", "A strikes"], skillLog);
        skillLog.Clear();
        // Below half of its hit points, the elite is in rage. Then its warnings last only 0.8 seconds, and its rests 1.4.
        elite.Damage(elite.Hp / 2 + 1, isHeavy: false, HeroPosition, knockbackFactor: 0, isCritical: false);
        Assert.Equal(0.8f, ((EliteBrain)elite.Brain!).WarnMul);
        Game.RunSeconds(4.4f);
        Assert.Equal(["B warns", "B strikes", "A warns", "A strikes"], skillLog);
    }

    [Fact]
    public void AnEliteUsesItsSkillsOnlyWhileItSeesTheHero()
    {
        for (var y = 1035; y <= 1045; y++) PlaceWalls((1042, y));
        SpawnElite(new LoggingSkill("A", skillLog), secondSkill: null);
        Game.RunSeconds(3);
        Assert.Empty(skillLog);
        for (var y = 1035; y <= 1045; y++) World.Clear(1042, y, out _);
        Game.RunSeconds(5);
        Assert.Equal(["A warns", "A strikes", "A warns", "A strikes"], skillLog);
    }

    [Fact]
    public void TheDeathOfAnEliteCancelsItsAttackAndRemovesItsMinions()
    {
        var elite = SpawnElite(new LoggingSkill("A", skillLog), secondSkill: null);
        var brain = elite.Brain!;
        for (var i = 0; i < 3; i++) Spawner.SpawnMinion("Monster_Bug", regionId: default, HeroPosition + new Vector2(3, i), brain);
        Assert.True(Game.RunUntil(() => skillLog.Count == 1, maxSeconds: 120));
        // The elite dies half a second before its skill would strike.
        Game.RunSeconds(0.5f);
        elite.Damage(elite.Hp, isHeavy: false, HeroPosition, knockbackFactor: 0, isCritical: false);
        Assert.Equal(0, Spawner.CountOwned(brain));
        Game.RunSeconds(2);
        Assert.Equal(["A warns"], skillLog);
    }

    [Fact]
    public void AnEliteThatIsLeftBehindDisappearsWithItsMinions()
    {
        Spawner.IsEnabled = true;
        var elite = SpawnMonster("Bug", 4, elite: true);
        var brain = elite.Brain!;
        Spawner.SpawnMinion("Monster_Bug", regionId: default, HeroPosition + new Vector2(-5, 0), brain);
        RunFrames(2);
        Assert.Equal(1, Spawner.CountOwned(brain));
        HeroPosition -= new Vector2(25, 0);
        RunFrames(2);
        Assert.Equal(0, Spawner.CountOwned(brain));
    }

    [Theory]
    [InlineData("Bug")]
    [InlineData("Mush")]
    [InlineData("Wasp")]
    [InlineData("Scorp")]
    [InlineData("Tortoise")]
    [InlineData("Golem")]
    [InlineData("Ash")]
    public void EachEliteHurtsAHeroWhoStandsStillAndLeavesNothingBehind(string kind)
    {
        GiveHeroManyHp();
        var elite = SpawnMonster(kind, 4, elite: true);
        // The elite must hurt the hero in its normal state, and then again in rage.
        for (var phase = 0; phase < 2; phase++)
        {
            var before = Health.Exact;
            Game.RunSeconds(14);
            Assert.True(Health.Exact < before);
            if (phase == 0) elite.Damage(elite.Hp / 2 + 1, isHeavy: false, HeroPosition, knockbackFactor: 0, isCritical: false);
        }
        // After its death, puddles and shots may go on for a while. Then nothing may hurt the hero any more.
        elite.Damage(elite.Hp, isHeavy: false, HeroPosition, knockbackFactor: 0, isCritical: false);
        Game.RunSeconds(8);
        Assert.Empty(Monster.Active);
        var hpLeft = Health.Exact;
        Game.RunSeconds(3);
        Assert.Equal(hpLeft, Health.Exact);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALeapEndsAtItsTargetOrAtAWall(bool hasWall)
    {
        var elite = SpawnElite(new EliteJump(), secondSkill: null);
        WaitUntilAttackIsAnnounced(elite, maxSeconds: 200);
        for (var y = 1029; hasWall && y <= 1051; y++) PlaceWalls((1042, y));
        Assert.True(Game.RunUntil(() => elite.Z > 0, maxSeconds: 60));
        // A hit in the air doesn't push it off its course.
        elite.Damage(1, isHeavy: true, elite.Position + new Vector2(0, 1), knockbackFactor: 1, isCritical: false);
        Assert.True(Game.RunUntil(() => elite.Z <= 0, maxSeconds: 60));
        // The hero is at x = 1040.5, and the elite comes from the right. With a wall in between, it lands on its own side.
        if (hasWall) Assert.InRange(elite.Position.X, 1043, 1044);
        else AssertNear(HeroPosition, elite.Position);
    }

    private static Monster SpawnElite(EliteSkill firstSkill, EliteSkill? secondSkill)
    {
        // The object becomes active when it is complete. Otherwise its components would start before they can find each other.
        var eliteObject = new SceneObject("Elite", Field.UnitRoot) { Position = HeroPosition + new Vector2(4, 0), IsActive = false };
        eliteObject.Add(firstSkill);
        if (secondSkill != null) eliteObject.Add(secondSkill);
        eliteObject.Add(new EliteBrain { skillA = firstSkill, skillB = secondSkill });
        var elite = eliteObject.Add(new Monster { grade = Grade.Elite, stats = new MonsterStats { hp = 1000, speed = 0 } });
        eliteObject.IsActive = true;
        elite.Setup(startsAsleep: false, hpFactor: 1, attackFactor: 1);
        elite.OnSpawn();
        return elite;
    }

    /// <summary>A skill that warns for a second.</summary>
    private sealed class LoggingSkill(string name, List<string> log) : EliteSkill
    {
        public override void Begin(in MonsterSense s)
        {
            log.Add(name + " warns");
            Warn(s.HeroPos, radiusPx: 50, W, _ => log.Add(name + " strikes"), isBlinking: false);
        }

        public override bool Tick(float dt, in MonsterSense s)
        {
            TickWarns(dt);
            return !WarnsBusy;
        }
    }
}
