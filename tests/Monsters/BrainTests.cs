using Lampwarren.Game.Core;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Monsters;

public sealed class BrainTests : MonsterTest
{
    /// <summary>Bats charge, spiders pounce, and toads leap. A leap also hits a little around its target.</summary>
    [Theory]
    [InlineData("Bat", 0, true)]
    [InlineData("Spider", 0, true)]
    [InlineData("Toad", 0.9f, true)]
    [InlineData("Bat", 1.6f, false)]
    [InlineData("Spider", 1.6f, false)]
    [InlineData("Toad", 1.6f, false)]
    public void AnAttackHitsWhereTheHeroStoodWhenItBegan(string kind, float sideStep, bool isHit)
    {
        var monster = SpawnMonster(kind, 3);
        WaitUntilAttackIsAnnounced(monster, maxSeconds: 10);
        // The ground is seen at an angle, so distances up and down are shorter.
        HeroPosition += new Vector2(0, sideStep * GameUnits.GroundYScale);
        Assert.True(Game.RunUntil(() => monster.Brain!.AttackPose == MonsterAttackPose.Strike, maxSeconds: 10));
        // While the monster moves fast, it leaves afterimages. They disappear at the end of the attack.
        Assert.True(Game.RunUntil(() => monster.AfterimagePositionsWithHeight.Count > 0, maxSeconds: 10));
        Game.RunUntil(() => monster.Brain!.AttackPose != MonsterAttackPose.Strike, maxSeconds: 10);
        Assert.Equal(isHit ? monster.Stats.attack : 0, Health.MaxHp - Health.Hp);
        Assert.Empty(monster.AfterimagePositionsWithHeight);
    }

    /// <summary>The monster comes from above, where its body reaches the hero first. It must still deal the full damage of a charge.</summary>
    [Theory]
    [InlineData("Bat", false)]
    [InlineData("Tortoise", true)]
    [InlineData("Bug", true)]
    public void AChargeDealsItsFullDamageAtAnyFrameRate(string kind, bool elite)
    {
        Health.SetMax(100_000, fill: true);
        foreach (var framesPerSecond in (int[])[30, 60, 144])
        {
            var monster = SpawnMonster(kind, 0, 2.5f, elite: elite);
            var hits = new List<int>();
            void AddHit(int amount, Vector2 from) => hits.Add(amount);
            WaitUntilAttackIsAnnounced(monster, maxSeconds: 10);
            Health.ClearInvincible();
            Health.Hurted += AddHit;
            for (var frame = 0; hits.Count == 0 && frame < 3 * framesPerSecond; frame++) RunFrames(1, 1f / framesPerSecond);
            Health.Hurted -= AddHit;
            // A mere touch deals less damage than the charge.
            var contactDamage = MathF.Round(monster.Stats.attack * monster.Stats.contact);
            Assert.True(hits[0] > contactDamage, $"{hits[0]} at {framesPerSecond}");
            monster.Object.Destroy();
            Game.RunSeconds(2);
        }
    }

    /// <summary>A hero who is just above a charging monster touches its body, but the charge misses him.</summary>
    [Theory]
    [InlineData("Bat", false)]
    [InlineData("Tortoise", true)]
    [InlineData("Bug", true)]
    public void AChargePastTheHeroDealsOnlyContactDamage(string kind, bool elite)
    {
        Health.SetMax(100_000, fill: true);
        var monster = SpawnMonster(kind, 2.5f, elite: elite);
        var hits = new List<int>();
        Assert.True(Game.RunUntil(() => monster.Brain!.Dashing, maxSeconds: 10));
        Health.ClearInvincible();
        Health.Hurted += (amount, _) => hits.Add(amount);
        // Keep the hero above the charging monster: near enough to touch its body, but too far away for the charge.
        var touchDistance = monster.Stats.radius + Monster.HeroRadius;
        // Only the charge is measured on the ground, which is seen at an angle. So it reaches less far up and down.
        var chargeHitDistance = monster.ChargeHitDistance * GameUnits.GroundYScale;
        var distance = (touchDistance + chargeHitDistance) / 2;
        for (var frame = 0; hits.Count == 0 && frame < 30; frame++)
        {
            HeroPosition = monster.Position + new Vector2(0, distance);
            RunFrames();
        }
        Assert.Equal([(int)MathF.Round(monster.Stats.attack * monster.Stats.contact)], hits);
    }

    [Theory]
    [InlineData("Bat")]
    [InlineData("Spider")]
    public void MonstersDoNotAttackThroughAWall(string kind)
    {
        for (var y = 1030; y <= 1050; y++) PlaceWalls((1042, y));
        var monster = SpawnMonster(kind, 2.9f);
        Assert.False(Game.RunUntil(() => monster.Brain!.Winding, maxSeconds: 10));
    }

    [Fact]
    public void AMonsterThatChargesIntoAWallIsThrownBack()
    {
        var monster = SpawnMonster("Bat", 2.5f);
        var dash = (DashBrain)monster.Brain!;
        WaitUntilAttackIsAnnounced(monster, maxSeconds: 10);
        // The monster charges to where the hero was. Now there is a wall instead.
        HeroPosition -= new Vector2(0, 4);
        for (var y = 1037; y <= 1043; y++) PlaceWalls((1040, y));
        Assert.True(Game.RunUntil(() => dash.Dashing, maxSeconds: 60));
        // The monster bounces off the wall, and is in the air for a moment.
        Assert.True(Game.RunUntil(() => monster.Z > 0, maxSeconds: 60));
        Assert.True(monster.Position.X > 1041);
        Assert.Equal(Health.MaxHp, Health.Hp);
    }

    [Fact]
    public void AMoleIsUndergroundAsSoonAsItHunts()
    {
        var mole = SpawnMonster("Mole", 6, asleep: true);
        mole.Wake();
        RunFrames();
        Assert.True(mole.IsUnderground);
        // The mole stops hunting and comes up when the hero is in the camp. Put it near the camp, because monsters far from him do nothing.
        var huntPosition = HeroPosition;
        HeroPosition = WorldGenerator.CampCenter;
        mole.Object.WorldPosition = HeroPosition + new Vector2(18, 0);
        RunFrames();
        Assert.False(mole.IsUnderground);
        mole.Object.WorldPosition = huntPosition + new Vector2(6, 0);
        HeroPosition = huntPosition;
        RunFrames();
        Assert.True(mole.IsUnderground);
    }

    [Fact]
    public void AMoleThatSurfacesBesideAWallCanLeaveIt()
    {
        for (var x = 1030; x <= 1050; x++) PlaceWalls((x, 1042));
        // The hero can stand closer to the wall than a mole, because he is smaller.
        HeroPosition = new Vector2(1040.5f, 1042 - Monster.HeroRadius - 0.01f);
        // The mole comes up beside the hero when it attacks.
        var mole = SpawnMonster("Mole", 3, -1);
        WaitUntilAttackIsAnnounced(mole, maxSeconds: 200);
        Assert.True(Game.RunUntil(() => !mole.IsUnderground, maxSeconds: 100));
        // The hero goes away, and the mole must be able to follow him.
        var surfacePosition = mole.Position;
        HeroPosition += new Vector2(-7, -2);
        Game.RunSeconds(5);
        Assert.True(mole.Position.X < surfacePosition.X - 1);
    }

    [Fact]
    public void TheWarningOfALeapDisappearsWhenTheHeroReachesTheCamp()
    {
        var toad = SpawnMonster("Toad", 3);
        Assert.True(Game.RunUntil(() => toad.Z > 0, maxSeconds: 200));
        var warning = Field.FxRoot!.GetInSelfOrChildren<GroundWarn>()!;
        Assert.True(warning.Object.IsActive);
        // The hero goes to the camp. Put the toad near the camp, because monsters far from the hero do nothing.
        HeroPosition = WorldGenerator.CampCenter;
        toad.Object.WorldPosition = HeroPosition + new Vector2(18, 0);
        RunFrames();
        Assert.False(warning.Object.IsActive);
    }
}
