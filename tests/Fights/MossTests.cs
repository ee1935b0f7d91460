using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hero;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Fights;

public sealed class MossTests : ArenaTest
{
    /// <summary>A point that is protected from the storm, because the boss raises a wall between this point and the middle.</summary>
    private static readonly Vector2 PointShelteredFromStorm = BossBrain.ArenaCenter with { X = BossBrain.Area.Left + 60 };

    /// <summary>A point in reach of the lance. The boss stands above it, and thrusts downwards.</summary>
    private static readonly Vector2 PointInFrontOfBoss = BossBrain.ArenaCenter - new Vector2(0, 120);

    /// <summary>On hard, walls rise in the second round of the rage. Then a storm hits everybody who isn't behind one.</summary>
    private const int StormRageRound = 2;

    [Fact]
    public void TheLanceMissesAHeroWhoStepsAsideAfterTheBossHasAimed()
    {
        StartFight("moss", diff: 1);
        LetBossAimAtHero();
        HoldHeroAt(PointInFrontOfBoss + new Vector2(110, 0), until: "thrustGap");
        Assert.Empty(BossStatesThatHitHero);
        // The next thrust hits him, because he doesn't step aside.
        HoldHeroAt(PointInFrontOfBoss, until: "aim");
        HoldHeroAt(PointInFrontOfBoss, until: "thrustGap");
        Assert.Equal(["thrust"], BossStatesThatHitHero);
    }

    [Fact]
    public void TheWarningOfRootsIsLighterThanTheGround()
    {
        StartFight("moss", diff: 1);
        HoldHeroAt(LowerLeftCorner, until: "rootWait");
        var pointOnPath = Vector2.Lerp(new Vector2(Boss.X, Boss.Y), LowerLeftCorner, 0.6f);
        Assert.True(Boss.Paint.Floor.Covers(pointOnPath, IsLightRed));
    }

    [Fact]
    public void TheBossHurtsNobodyOutsideOfItsWarningWhenItStepsForward()
    {
        // The boss steps forward while it thrusts its lance, so it could touch a hero beside the lance.
        StartFight("moss", diff: 1);
        LetBossAimAtHero();
        // Begin about where the boss's step ends. Go right until the left edge of the hero's feet is just outside of the warnings.
        var endOfStep = PointInFrontOfBoss + new Vector2(0, 170);
        var toLeftEdgeOfFeet = new Vector2(-BossBrain.HeroFoot, 0);
        var pointsFromLeftToRight = Enumerable.Range(0, 50).Select(i => endOfStep + new Vector2(8 * i, 0));
        var point = pointsFromLeftToRight.First(p => !Boss.Paint.Floor.Covers(p + toLeftEdgeOfFeet, IsWarningColor));
        // "thrustGap" is the pause after the thrust, and "aim" begins the next one.
        HoldHeroAt(point, until: "thrustGap");
        HoldHeroAt(point, until: "aim");
        Assert.Empty(BossStatesThatHitHero);
    }

    [Theory]
    [InlineData(-4, 1)]
    [InlineData(4, 0)]
    public void TheLanceReachesExactlyAsFarAsItsWarning(float distancePastWarning, int hits)
    {
        StartFight("moss", diff: 1);
        LetBossAimAtHero();
        var awayFromBoss = Vector2.Normalize(PointInFrontOfBoss - new Vector2(Boss.X, Boss.Y));
        var edge = FindEdgeOfWarning(PointInFrontOfBoss, awayFromBoss, IsWarningColor);
        HoldHeroAt(edge + distancePastWarning * awayFromBoss, until: "thrustGap");
        Assert.Equal(hits, BossStatesThatHitHero.Count);
    }

    [Theory]
    [InlineData(-0.9f, 0)]
    [InlineData(-0.7f, 0.7f)]
    [InlineData(0.1f, -0.88f)]
    public void ARisingWallDoesNotTrapTheHero(float cellsRightOfWall, float cellsAboveWall)
    {
        StartFight("moss", diff: 2, rageRound: StormRageRound);
        const float PxPerCell = GameUnits.HtmlCellPx;
        // One of the walls rises five cells below the middle. In the state "wallHide", it has grown.
        var wall = BossBrain.ArenaCenter - new Vector2(0, 5 * PxPerCell);
        HoldHeroAt(wall + PxPerCell * new Vector2(cellsRightOfWall, cellsAboveWall), until: "wallHide");
        Assert.True(World.Get(CellPos.FromPoint(Boss.ArenaToWorld(wall))).IsSolid);
        Assert.False(Field.Hero!.HitsTerrain(HeroPosition));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlyAWallProtectsTheHeroFromTheStorm(bool isBehindWall)
    {
        StartFight("moss", diff: 2, rageRound: StormRageRound);
        // Otherwise the hero would mine the soft wall that he hides behind.
        Hero.Object.Get<HeroMiner>()!.Power = 0;
        var point = isBehindWall ? PointShelteredFromStorm : BossBrain.ArenaCenter - new Vector2(300, 300);
        // Wait for the storm, and stay until it ends. It lasts from "wallEmit" to "wallEnd", and hits twice a second, for three seconds.
        HoldHeroAt(point, until: "wallEmit");
        HoldHeroAt(point, until: "wallEnd");
        Assert.Equal(isBehindWall ? 0 : 6, BossStatesThatHitHero.Count);
    }

    [Theory]
    [InlineData("won")]
    [InlineData("left")]
    [InlineData("lost")]
    [InlineData("restarted")]
    public void AfterTheFightTheArenaIsRestoredAlsoWhereTheHeroMined(string howFightEnds)
    {
        StartFight("moss", diff: 2);
        var lair = FieldLairs.Get("moss")!;
        var before = ReadArena().ToArray();
        var brokenCount = World.BrokenCells.Count;
        // Eight walls rise before the storm. In the state "wallHide", they have grown.
        Boss.SkipToRageAttackRound(StormRageRound);
        HoldHeroAt(LowerLeftCorner, until: "wallHide");
        Assert.Equal(8, ReadArena().Count(static c => c.IsSolid));
        var softWall = ArenaCells().First(c => World.Get(c).IsBreakable);
        World.Damage(softWall.X, softWall.Y, 1000);
        // The game may be closed or crash at any moment, so the walls that the hero mines here must never be saved as broken.
        Assert.Equal(brokenCount, World.BrokenCells.Count);
        switch (howFightEnds)
        {
            case "won":
                BossFight.Instance!.DebugKill();
                break;
            case "left":
                Boss.Retreat();
                break;
            case "lost":
                Health.Smite(HeroPosition);
                Game.RunSeconds(3);
                break;
            case "restarted":
                BossFight.Instance!.TestFight("moss", difficulty: 2);
                break;
        }
        Assert.Equal(before, ReadArena());
        Assert.Equal(brokenCount, World.BrokenCells.Count);
        Assert.False(BossFight.AllowMine);

        IEnumerable<CellPos> ArenaCells() => from y in Enumerable.Range(lair.Y - 7, 16) from x in Enumerable.Range(lair.X - 6, 13) select new CellPos(x, y);

        IEnumerable<CellData> ReadArena() => ArenaCells().Select(World.Get);
    }

    /// <summary>Holds the hero in front of the boss until it has aimed at him. The boss doesn't turn during the last 0.7 seconds before the thrust.</summary>
    private void LetBossAimAtHero()
    {
        HoldHeroAt(PointInFrontOfBoss, until: "aim");
        HoldHeroAt(PointInFrontOfBoss, until: static () => Boss.StateSecondsLeft < 0.7f);
    }

    private static bool IsWarningColor(Color c) => c is { R: > 0.8f, G: < 0.5f };
}
