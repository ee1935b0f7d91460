using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Monsters;

public sealed class BrainTests : MonsterTest
{
    [Theory]
    // A charge and a pounce hit a hero who stands still. A leap also hits a little around its target.
    [InlineData("Bat", 0, true)]
    [InlineData("Spider", 0, true)]
    [InlineData("Toad", 0.9f, true)]
    // Two steps to the side are enough to avoid each attack.
    [InlineData("Bat", 1.6f, false)]
    [InlineData("Spider", 1.6f, false)]
    [InlineData("Toad", 1.6f, false)]
    public void AnAttackHitsWhereTheHeroStoodWhenItBegan(string kind, float sideStep, bool hit)
    {
        var monster = SpawnMonster(kind, 3);
        Assert.True(Game.RunUntil(() => monster.Brain!.Winding, 10));
        HeroPosition += new Vector2(0, sideStep * Monster.FloorY);
        Assert.True(Game.RunUntil(() => monster.Brain!.AttackPose == MonsterAttackPose.Strike, 10));
        Assert.True(Game.RunUntil(() => monster.Ghosts.Count > 0, 10));
        Game.RunUntil(() => monster.Brain!.AttackPose != MonsterAttackPose.Strike, 10);
        Assert.Equal(hit ? monster.Stats.attack : 0, Health.MaxHp - Health.Hp);
        Assert.Empty(monster.Ghosts);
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
            var (monster, hits) = (SpawnMonster(kind, 0, 2.5f, elite: elite), new List<int>());
            void AddHit(int amount, Vector2 from) => hits.Add(amount);
            Assert.True(Game.RunUntil(() => monster.Brain!.Winding, 10));
            Health.ClearInvincible();
            Health.Hurted += AddHit;
            for (var frame = 0; hits.Count == 0 && frame < 3 * framesPerSecond; frame++) RunFrames(1, 1f / framesPerSecond);
            Health.Hurted -= AddHit;
            Assert.True(hits[0] > MathF.Round(monster.Stats.attack * monster.Stats.contact), $"{hits[0]} at {framesPerSecond}");
            monster.Object.Destroy();
            Game.RunSeconds(2);
        }
    }

    /// <summary>Up and down, the monster's body reaches a little farther than its attack.</summary>
    [Theory]
    [InlineData("Bat", false)]
    [InlineData("Tortoise", true)]
    [InlineData("Bug", true)]
    public void AChargePastTheHeroDealsOnlyContactDamage(string kind, bool elite)
    {
        Health.SetMax(100_000, fill: true);
        var (monster, hits) = (SpawnMonster(kind, 2.5f, elite: elite), new List<int>());
        Assert.True(Game.RunUntil(() => monster.Brain!.Dashing, 10));
        Health.ClearInvincible();
        Health.Hurted += (amount, _) => hits.Add(amount);
        var beside = (monster.Stats.radius + Monster.HeroRadius + monster.ChargeHitDistance * Monster.FloorY) / 2;
        for (var frame = 0; hits.Count == 0 && frame < 30; frame++)
        {
            HeroPosition = monster.Position + new Vector2(0, beside);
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
        Assert.False(Game.RunUntil(() => monster.Brain!.Winding, 10));
    }

    [Fact]
    public void AMonsterThatChargesIntoAWallIsThrownBack()
    {
        var monster = SpawnMonster("Bat", 2.5f);
        var dash = (DashBrain)monster.Brain!;
        Assert.True(Game.RunUntil(() => dash.Winding, 10));
        HeroPosition -= new Vector2(0, 4);
        for (var y = 1037; y <= 1043; y++) PlaceWalls((1040, y));
        Assert.True(Game.RunUntil(() => dash.Dashing, 60));
        Assert.True(Game.RunUntil(() => monster.Z > 0, 60));
        Assert.True(monster.Position.X > 1041 && Health.Hp == Health.MaxHp);
    }

    [Fact]
    public void AMoleIsUndergroundAsSoonAsItHunts()
    {
        var mole = SpawnMonster("Mole", 6, asleep: true);
        mole.Wake();
        RunFrames();
        Assert.True(mole.Under);
        var huntPosition = HeroPosition;
        HeroPosition = WorldGenerator.CampCenter;
        mole.Object.WorldPosition = HeroPosition + new Vector2(18, 0);
        RunFrames();
        Assert.False(mole.Under);
        mole.Object.WorldPosition = huntPosition + new Vector2(6, 0);
        HeroPosition = huntPosition;
        RunFrames();
        Assert.True(mole.Under);
    }

    [Fact]
    public void AMoleThatSurfacesBesideAWallCanLeaveIt()
    {
        for (var x = 1030; x <= 1050; x++) PlaceWalls((x, 1042));
        // The hero can stand closer to the wall than a mole, because he is smaller.
        HeroPosition = new Vector2(1040.5f, 1042 - Monster.HeroRadius - 0.01f);
        var mole = SpawnMonster("Mole", 3, -1);
        Assert.True(Game.RunUntil(() => mole.Brain!.Winding, 200));
        Assert.True(Game.RunUntil(() => !mole.Under, 100));
        var before = mole.Position;
        HeroPosition += new Vector2(-7, -2);
        Game.RunSeconds(5);
        Assert.True(mole.Position.X < before.X - 1);
    }

    [Fact]
    public void TheWarningOfALeapDisappearsWhenTheHeroReachesTheCamp()
    {
        var toad = SpawnMonster("Toad", 3);
        Assert.True(Game.RunUntil(() => toad.Z > 0, 200));
        var warning = Field.FxRoot!.GetInSelfOrChildren<GroundWarn>()!;
        Assert.True(warning.Object.IsActive);
        HeroPosition = WorldGenerator.CampCenter;
        toad.Object.WorldPosition = HeroPosition + new Vector2(18, 0);
        RunFrames();
        Assert.False(warning.Object.IsActive);
    }
}
