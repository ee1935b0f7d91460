using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Pools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Monsters;

public sealed class ShotTests : MonsterTest
{
    private static Template ShotTemplate => AssetLoader.LoadNow<Template>(MonsterShotTemplate.Address)!;

    private static int FlyingCount => PoolManager.Instance.GetPool(ShotTemplate)!.ActiveCount;

    /// <summary>Most shots aim when they are thrown. Beams and attacks from the sky aim when the warning begins.</summary>
    /// <param name="stepX">How far the hero steps to the right, where the monster is. He always steps up, too.</param>
    [Theory]
    [InlineData("Wasp", 3, 0.5f, false, -1)]
    [InlineData("Flower", 2.5f, 2, false, -1)]
    // The cactus throws needles in eight directions. The hero steps between two of them.
    [InlineData("Cactus", 3, 0, false, 0.6f)]
    [InlineData("Ghost", 3, 0, false, -1)]
    [InlineData("Skel", 3, 1, false, -1)]
    [InlineData("Iwisp", 3, 1, true, -1)]
    [InlineData("Eye", 3, 2, true, -1)]
    public void AShotHitsAHeroWhoStandsStillAndMissesOneWhoStepsAside(string kind, float x, float y, bool aimsWhenWarningBegins, float stepX)
    {
        foreach (var stepsAside in new[] { false, true })
        {
            var monster = SpawnMonster(kind, x, y);
            var (hpBefore, startPosition) = (Health.Hp, HeroPosition);
            WaitUntilAttackIsAnnounced(monster, maxSeconds: 120);
            // The hero steps aside after the monster has aimed.
            if (!aimsWhenWarningBegins) Assert.True(Game.RunUntil(() => !monster.Brain!.Winding, maxSeconds: 120));
            if (stepsAside) HeroPosition += new Vector2(stepX, 1.2f);
            // The ghost's flame follows the hero, so he has to run away from it.
            var mustKeepRunning = stepsAside && kind == "Ghost";
            for (var i = 0; i < 90; i++)
            {
                if (mustKeepRunning) HeroPosition -= new Vector2(0.045f, 0);
                RunFrames();
            }
            // A shot deals 80 % of the damage that the monster deals at close range.
            var shotDamage = Math.Max(1, (int)MathF.Round(monster.Stats.attack * 0.8f));
            Assert.Equal(stepsAside ? 0 : shotDamage, hpBefore - Health.Hp);

            // Begin again with the hero in his old position, and with nothing in the air.
            Spawner.ClearNear(static _ => true);
            Game.RunUntil(() => FlyingCount == 0 && Health.InvLeft <= 0, maxSeconds: 300);
            HeroPosition = startPosition;
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AShotIsRemovedWithItsMonsterButFliesOnWhenTheMonsterIsKilled(bool isMonsterRemoved)
    {
        var monster = SpawnMonster("Wasp", 3);
        Assert.True(Game.RunUntil(static () => FlyingCount > 0, maxSeconds: 120));
        // The hero is out of the way.
        HeroPosition += new Vector2(0, 4);
        if (isMonsterRemoved)
        {
            Spawner.ClearNear(static _ => true);
            // Freeze the field, as a story scene does. The shot must vanish even then. If it only stopped, it would hit the hero after the scene.
            GameField.Freeze(this);
        }
        else
        {
            monster.Damage(monster.MaxHp, isHeavy: false, HeroPosition, knockbackFactor: 0, isCritical: false);
        }
        Game.RunSeconds(Monster.DieTime + 0.2f);
        Assert.Equal(isMonsterRemoved ? 0 : 1, FlyingCount);
    }

    [Fact]
    public void AShotBouncesOffAWallAndThenBreaks()
    {
        for (var y = 1035; y <= 1045; y++) PlaceWalls((1043, y));
        // The shot flies to the upper right, and bounces back from the wall.
        var start = HeroPosition + new Vector2(1, -2);
        var shot = SpawnShot(start);
        shot.Line(shotArt: null, start, startHeight: 0.5f, Vector2.Normalize(new Vector2(1, 1)), speedPx: 360, isFollowing: false, damage: 5,
            holdSeconds: 0, bounces: 1);
        var largestX = 0f;
        Assert.True(Game.RunUntil(IsFlyingBack, maxSeconds: 60));
        Assert.InRange(largestX, 1042.8f, 1043);
        Assert.True(shot.Object.WorldPosition.Y > start.Y + 1);
        // The shot may bounce only once, so it breaks at the next wall. Build this wall on the left, where the shot is flying to.
        for (var y = 1035; y <= 1048; y++) PlaceWalls((1040, y));
        Assert.True(Game.RunUntil(static () => FlyingCount == 0, maxSeconds: 60));

        bool IsFlyingBack()
        {
            largestX = MathF.Max(largestX, shot.Object.WorldPosition.X);
            return largestX > shot.Object.WorldPosition.X + 0.5f;
        }
    }

    [Fact]
    public void TheStartOfABossFightRemovesAllShots()
    {
        for (var i = 0; i < 5; i++)
        {
            SpawnShot(HeroPosition).Lob(shotArt: null, HeroPosition, startHeight: 1, HeroPosition, arcHeightArtPixels: 30, seconds: 0.4f, isLarge: true,
                splashColors: [], damage: 50);
        }
        RunFrames();
        IdleBoss.StartFight();
        RunFrames();
        IdleBoss.EndFight();
        Assert.Equal(0, FlyingCount);
        // By now, the shots would have landed on the hero.
        Game.RunSeconds(0.5f);
        Assert.Equal(Health.MaxHp, Health.Hp);
    }

    [Fact]
    public void ALobbedShotLeavesItsPuddleWhereItLands()
    {
        var start = HeroPosition + new Vector2(3, 0);
        var shot = SpawnShot(start);
        // The shot itself deals no damage, only its puddle does.
        shot.Lob(shotArt: null, start, startHeight: 0, HeroPosition, arcHeightArtPixels: 30, seconds: 0.3f, isLarge: false, splashColors: [], damage: 0);
        shot.Puddle(FieldPools.Kind.Fire, seconds: 2, damage: 7, fillColor: default, edgeColor: default);
        Game.RunSeconds(0.2f);
        Assert.Equal((0, Health.MaxHp), (FieldPools.Instance!.PoolCount, Health.Hp));
        Game.RunSeconds(0.2f);
        Assert.Equal((1, Health.MaxHp - 7), (FieldPools.Instance.PoolCount, Health.Hp));
    }

    [Fact]
    public void ABeamEndsAtAWall()
    {
        // The hero is to the left of the wall. The first beam comes from the other side, so it doesn't reach him.
        for (var y = 1035; y <= 1045; y++) PlaceWalls((1042, y));
        var laser = new LaserView(Field.FxRoot);
        laser.Fire(new Vector2(1044.5f, HeroPosition.Y), startHeight: 0.5f, direction: -Vector2.UnitX, damage: 20);
        Assert.Equal(Health.MaxHp, Health.Hp);
        // A lasting beam from the hero to the right ends at the wall.
        var end = laser.Hold(HeroPosition, startHeight: 0.5f, Vector2.UnitX, widthDots: 4);
        Assert.InRange(end.X, 1041.9f, 1042);
        // This beam begins on the hero's side.
        laser.Fire(new Vector2(1041.5f, HeroPosition.Y), startHeight: 0.5f, direction: -Vector2.UnitX, damage: 20);
        Assert.Equal(Health.MaxHp - 20, Health.Hp);
    }

    [Fact]
    public void ASurfacingMoleMissesAHeroWhoWalksOn()
    {
        var mole = SpawnMonster("Mole", 3);
        RunFrames(2);
        // Nothing hurts a mole underground.
        mole.Damage(5, isHeavy: false, HeroPosition, knockbackFactor: 1, isCritical: false);
        Assert.Equal((true, mole.MaxHp), (mole.IsUnderground, mole.Hp));
        WaitUntilAttackIsAnnounced(mole, maxSeconds: 200);
        // The mole will come up where the hero is now.
        var markedPosition = HeroPosition;
        HeroPosition -= new Vector2(2, 0);
        Assert.True(Game.RunUntil(() => !mole.IsUnderground, maxSeconds: 100));
        AssertNear(markedPosition, mole.Position);
        Assert.Equal(Health.MaxHp, Health.Hp);
        mole.Damage(5, isHeavy: false, HeroPosition, knockbackFactor: 1, isCritical: false);
        Assert.Equal(mole.MaxHp - 5, mole.Hp);
        // The next time the hero stays where he is, and the mole hits him.
        Assert.True(Game.RunUntil(() => mole.IsUnderground, maxSeconds: 300));
        Assert.True(Game.RunUntil(() => !mole.IsUnderground, maxSeconds: 600));
        Assert.Equal(Health.MaxHp - (int)mole.Stats.attack, Health.Hp);
    }

    [Fact]
    public void AShotBouncesAsOftenAsItsLimitAllows()
    {
        PutHeroOnOpenGround(1040, 1040, radius: 2);
        PlaceWalls((1037, 1042), (1043, 1042));
        var shot = SpawnShot(HeroPosition);
        shot.Line(shotArt: null, HeroPosition + new Vector2(0, 1.5f), startHeight: 0.5f, Vector2.UnitX, speedPx: 720, isFollowing: false, damage: 1,
            holdSeconds: 0, bounces: 2);
        var (bounceCount, x, direction) = (0, shot.Object.WorldPosition.X, 1);
        while (FlyingCount > 0)
        {
            RunFrames();
            var newDirection = MathF.Sign(shot.Object.WorldPosition.X - x);
            if (newDirection == -direction) (bounceCount, direction) = (bounceCount + 1, newDirection);
            x = shot.Object.WorldPosition.X;
        }
        Assert.Equal(2, bounceCount);
    }

    private static MonsterShot SpawnShot(Vector2 at) => PoolManager.Instance.Spawn<MonsterShot>(ShotTemplate, at, Field.FxRoot)!;
}
