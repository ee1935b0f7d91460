using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Monsters;

public sealed class BrainTests : MonsterTest
{
    [Theory]
    // A charge and a pounce hit who stands still; a leap shakes the ground around it.
    [InlineData("Bat", 0, true)]
    [InlineData("Spider", 0, true)]
    [InlineData("Toad", 0.9f, true)]
    // Two steps aside are enough for all.
    [InlineData("Bat", 1.6f, false)]
    [InlineData("Spider", 1.6f, false)]
    [InlineData("Toad", 1.6f, false)]
    public void AnAttackGoesWhereTheHeroWas(string kind, float aside, bool hit)
    {
        var mob = Mob(kind, 3);
        Assert.True(Game.RunUntil(() => mob.Brain!.Winding, 10));
        HeroPosition += new Vector2(0, aside * Monster.FloorY);
        Assert.True(Game.RunUntil(() => mob.Brain!.AttackPose == MonsterAttackPose.Strike, 10));
        Assert.True(Game.RunUntil(() => mob.Ghosts.Count > 0, 10));
        Game.RunUntil(() => mob.Brain!.AttackPose != MonsterAttackPose.Strike, 10);
        Assert.Equal(hit ? mob.Stats.attack : 0, Health.MaxHp - Health.Hp);
        Assert.Empty(mob.Ghosts);
    }

    /// <summary>It comes from above, where its body reaches farther than its blow.</summary>
    [Theory]
    [InlineData("Bat", false)]
    [InlineData("Tortoise", true)]
    [InlineData("Bug", true)]
    public void WhoChargesHitsWithItsWholeWeightHoweverLongAFrameIs(string kind, bool elite)
    {
        Health.SetMax(100_000, fill: true);
        foreach (var framesPerSecond in (int[])[30, 60, 144])
        {
            var (mob, hits) = (Mob(kind, 0, 2.5f, elite: elite), new List<int>());
            void Count(int amount, Vector2 from) => hits.Add(amount);
            Assert.True(Game.RunUntil(() => mob.Brain!.Winding, 10));
            Health.ClearInvincible();
            Health.Hurted += Count;
            for (var frame = 0; hits.Count == 0 && frame < 3 * framesPerSecond; frame++) RunFrames(1, 1f / framesPerSecond);
            Health.Hurted -= Count;
            Assert.True(hits[0] > MathF.Round(mob.Stats.attack * mob.Stats.contact), $"{hits[0]} at {framesPerSecond}");
            mob.Object.Destroy();
            Game.RunSeconds(2);
        }
    }

    /// <summary>Its body reaches a little farther up and down than its blow.</summary>
    [Theory]
    [InlineData("Bat", false)]
    [InlineData("Tortoise", true)]
    [InlineData("Bug", true)]
    public void WhoIsPassedByAChargeIsOnlyTouched(string kind, bool elite)
    {
        Health.SetMax(100_000, fill: true);
        var (mob, hits) = (Mob(kind, 2.5f, elite: elite), new List<int>());
        Assert.True(Game.RunUntil(() => mob.Brain!.Dashing, 10));
        Health.ClearInvincible();
        Health.Hurted += (amount, _) => hits.Add(amount);
        var beside = (mob.Stats.radius + Monster.HeroRadius + mob.ChargeHitDistance * Monster.FloorY) / 2;
        for (var frame = 0; hits.Count == 0 && frame < 30; frame++)
        {
            HeroPosition = mob.Position + new Vector2(0, beside);
            RunFrames();
        }
        Assert.Equal([(int)MathF.Round(mob.Stats.attack * mob.Stats.contact)], hits);
    }

    [Theory]
    [InlineData("Bat")]
    [InlineData("Spider")]
    public void NobodyAttacksThroughAWall(string kind)
    {
        for (var y = 1030; y <= 1050; y++) PlaceWalls((1042, y));
        var mob = Mob(kind, 2.9f);
        Assert.False(Game.RunUntil(() => mob.Brain!.Winding, 10));
    }

    [Fact]
    public void AChargeIntoAWallIsThrownBack()
    {
        var mob = Mob("Bat", 2.5f);
        var dash = (DashBrain)mob.Brain!;
        Assert.True(Game.RunUntil(() => dash.Winding, 10));
        HeroPosition -= new Vector2(0, 4);
        for (var y = 1037; y <= 1043; y++) PlaceWalls((1040, y));
        Assert.True(Game.RunUntil(() => dash.Dashing, 60));
        Assert.True(Game.RunUntil(() => mob.Z > 0, 60));
        Assert.True(mob.Position.X > 1041 && Health.Hp == Health.MaxHp);
    }

    [Fact]
    public void ABurrowerIsInTheGroundAsSoonAsItHunts()
    {
        var mole = Mob("Mole", 6, asleep: true);
        mole.Wake();
        RunFrames();
        Assert.True(mole.Under);
        var hunted = HeroPosition;
        HeroPosition = WorldGenerator.CampCenter;
        mole.Object.WorldPosition = HeroPosition + new Vector2(18, 0);
        RunFrames();
        Assert.False(mole.Under);
        mole.Object.WorldPosition = hunted + new Vector2(6, 0);
        HeroPosition = hunted;
        RunFrames();
        Assert.True(mole.Under);
    }

    [Fact]
    public void WhoComesUpBesideAWallGetsAwayFromIt()
    {
        for (var x = 1030; x <= 1050; x++) PlaceWalls((x, 1042));
        // The hero is less high than a mole.
        HeroPosition = new Vector2(1040.5f, 1042 - Monster.HeroRadius - 0.01f);
        var mole = Mob("Mole", 3, -1);
        Assert.True(Game.RunUntil(() => mole.Brain!.Winding, 200));
        Assert.True(Game.RunUntil(() => !mole.Under, 100));
        var before = mole.Position;
        HeroPosition += new Vector2(-7, -2);
        Game.RunSeconds(5);
        Assert.True(mole.Position.X < before.X - 1);
    }

    [Fact]
    public void ALeapIntoThePeaceOfTheCampLeavesNoWarning()
    {
        var toad = Mob("Toad", 3);
        Assert.True(Game.RunUntil(() => toad.Z > 0, 200));
        var warn = Field.FxRoot!.GetInSelfOrChildren<GroundWarn>()!;
        Assert.True(warn.Object.IsActive);
        HeroPosition = WorldGenerator.CampCenter;
        toad.Object.WorldPosition = HeroPosition + new Vector2(18, 0);
        RunFrames();
        Assert.False(warn.Object.IsActive);
    }
}
