using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hero;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Fights;

public sealed class MossTests : ArenaTest
{
    /// <summary>A point that is protected from the storm, because the boss raises a wall between this point and the middle.</summary>
    private static readonly Vector2 Shelter = BossBrain.ArenaCenter with { X = BossBrain.Area.Left + 60 };

    [Fact]
    public void TheLanceMissesAHeroWhoStepsAsideAfterTheBossHasAimed()
    {
        StartFight("moss", 1);
        var inFront = BossBrain.ArenaCenter - new Vector2(0, 120);
        HoldHeroAt(inFront, "aim");
        HoldHeroAt(inFront, static () => Boss.T < 0.7f);
        HoldHeroAt(inFront + new Vector2(110, 0), "thrustGap");
        Assert.Empty(HitStates);
        HoldHeroAt(inFront, "aim");
        HoldHeroAt(inFront, "thrustGap");
        Assert.Equal(["thrust"], HitStates);
    }

    /// <summary>To players who can't see red, a darker red looks like the ground. The path also has no border that they could see.</summary>
    [Fact]
    public void TheWarningOfItsRootsIsLighterThanTheGround()
    {
        StartFight("moss", 1);
        HoldHeroAt(Corner, "rootWait");
        var pointOnPath = Vector2.Lerp(new Vector2(Boss.X, Boss.Y), Corner, 0.6f);
        Assert.True(Boss.Paint.Floor.Covers(pointOnPath, static c => c is { R: > 0.8f, G: > 0.4f and < 0.5f }));
    }

    [Fact]
    public void ItsStepAfterTheLanceHurtsNobodyOnUnmarkedGround()
    {
        StartFight("moss", 1);
        var inFront = BossBrain.ArenaCenter - new Vector2(0, 120);
        HoldHeroAt(inFront, "aim");
        HoldHeroAt(inFront, static () => Boss.T < 0.7f);
        // Stand beside the lance, as near to the boss's body as the warnings allow.
        var point = Enumerable.Range(0, 50).Select(i => inFront + new Vector2(8 * i, 170)).First(static p =>
            !Boss.Paint.Floor.Covers(p - new Vector2(BossBrain.HeroFoot, 0), static c => c is { R: > 0.8f, G: < 0.5f }));
        HoldHeroAt(point, "thrustGap");
        HoldHeroAt(point, "aim");
        Assert.Empty(HitStates);
    }

    [Theory]
    [InlineData(-4, 1)]
    [InlineData(4, 0)]
    public void TheLanceReachesExactlyAsFarAsItsWarning(float distancePastWarning, int hits)
    {
        StartFight("moss", 1);
        var inFront = BossBrain.ArenaCenter - new Vector2(0, 120);
        HoldHeroAt(inFront, "aim");
        HoldHeroAt(inFront, static () => Boss.T < 0.7f);
        var direction = Vector2.Normalize(inFront - new Vector2(Boss.X, Boss.Y));
        var point = inFront;
        while (Boss.Paint.Floor.Covers(point, static c => c is { R: > 0.8f, G: < 0.5f })) point += direction;
        HoldHeroAt(point + distancePastWarning * direction, "thrustGap");
        Assert.Equal(hits, HitStates.Count);
    }

    [Theory]
    [InlineData(-0.9f, 0)]
    [InlineData(-0.7f, 0.7f)]
    [InlineData(0.1f, -0.88f)]
    public void ARisingWallDoesNotTrapTheHero(float x, float y)
    {
        StartFight("moss", 2, ragePattern: 2);
        var wall = BossBrain.ArenaCenter - new Vector2(0, 5 * 86.4f);
        HoldHeroAt(wall + 86.4f * new Vector2(x, y), "wallHide");
        Assert.True(World.Get(CellPos.FromPoint(Boss.Paint.U(wall.X, wall.Y))).IsSolid);
        Assert.False(Field.Hero!.HitsTerrain(HeroPosition));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlyAWallProtectsTheHeroFromTheStorm(bool isBehindWall)
    {
        StartFight("moss", 2, ragePattern: 2);
        // Otherwise the hero would mine the soft wall that he hides behind.
        Hero.Object.Get<HeroMiner>()!.Power = 0;
        var point = isBehindWall ? Shelter : BossBrain.ArenaCenter - new Vector2(300, 300);
        HoldHeroAt(point, "wallEmit");
        HoldHeroAt(point, "wallEnd");
        Assert.Equal(isBehindWall ? 0 : 6, HitStates.Count);
    }

    [Theory]
    [InlineData("won")]
    [InlineData("left")]
    [InlineData("lost")]
    [InlineData("again")]
    public void AfterTheFightTheArenaIsRestoredAlsoWhereTheHeroMined(string end)
    {
        StartFight("moss", 2);
        var lair = FieldLairs.Get("moss")!;
        var before = ReadArena().ToArray();
        var brokenCount = World.BrokenCells.Count;
        Boss.Brain.Phase2();
        Boss.Brain.Phase2();
        HoldHeroAt(Corner, "wallHide");
        Assert.Equal(8, ReadArena().Count(static c => c.IsSolid));
        var softWall = ArenaCells().First(c => World.Get(c).IsBreakable);
        World.Damage(softWall.X, softWall.Y, 1000);
        // The game may be closed or crash at any moment, so the walls that the hero mines here must never be saved as broken.
        Assert.Equal(brokenCount, World.BrokenCells.Count);
        switch (end)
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
            default:
                BossFight.Instance!.TestFight("moss", 2);
                break;
        }
        Assert.Equal(before, ReadArena());
        Assert.Equal(brokenCount, World.BrokenCells.Count);
        Assert.False(BossFight.AllowMine);

        IEnumerable<CellPos> ArenaCells() => from y in Enumerable.Range(lair.Y - 7, 16) from x in Enumerable.Range(lair.X - 6, 13) select new CellPos(x, y);

        IEnumerable<CellData> ReadArena() => ArenaCells().Select(World.Get);
    }
}
