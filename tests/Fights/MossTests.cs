using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hero;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Fights;

public sealed class MossTests : ArenaTest
{
    /// <summary>Beside the middle, where it raises one of its walls; the shelter is beyond.</summary>
    private static readonly Vector2 Shelter = BossBrain.Center with { X = BossBrain.Area.Left + 60 };

    [Fact]
    public void WhoStepsAsideOnceItHasAimedIsMissed()
    {
        Fight("moss", 1);
        var before = BossBrain.Center - new Vector2(0, 120);
        Stand(before, "aim");
        Stand(before, static () => Boss.T < 0.7f);
        Stand(before + new Vector2(110, 0), "thrustGap");
        Assert.Empty(Hits);
        Stand(before, "aim");
        Stand(before, "thrustGap");
        Assert.Equal(["thrust"], Hits);
    }

    /// <summary>A darker red is as bright as the ground for who can't see red, and the path has no rim.</summary>
    [Fact]
    public void ThePathOfItsRootsIsLighterThanTheGround()
    {
        Fight("moss", 1);
        Stand(Corner, "rootWait");
        var ahead = Vector2.Lerp(new Vector2(Boss.X, Boss.Y), Corner, 0.6f);
        Assert.True(Boss.Paint.Floor.Covers(ahead, static c => c is { R: > 0.8f, G: > 0.4f and < 0.5f }));
    }

    [Fact]
    public void ItsStepAfterTheLanceTouchesNobodyOnUnmarkedGround()
    {
        Fight("moss", 1);
        var before = BossBrain.Center - new Vector2(0, 120);
        Stand(before, "aim");
        Stand(before, static () => Boss.T < 0.7f);
        // Beside the lance, as near to the body as the marks allow.
        var at = Enumerable.Range(0, 50).Select(i => before + new Vector2(8 * i, 170)).First(static p =>
            !Boss.Paint.Floor.Covers(p - new Vector2(BossBrain.HeroFoot, 0), static c => c is { R: > 0.8f, G: < 0.5f }));
        Stand(at, "thrustGap");
        Stand(at, "aim");
        Assert.Empty(Hits);
    }

    [Theory]
    [InlineData(-4, 1)]
    [InlineData(4, 0)]
    public void TheLanceReachesAsFarAsItIsRed(float beyond, int hits)
    {
        Fight("moss", 1);
        var before = BossBrain.Center - new Vector2(0, 120);
        Stand(before, "aim");
        Stand(before, static () => Boss.T < 0.7f);
        var ahead = Vector2.Normalize(before - new Vector2(Boss.X, Boss.Y));
        var at = before;
        while (Boss.Paint.Floor.Covers(at, static c => c is { R: > 0.8f, G: < 0.5f })) at += ahead;
        Stand(at + beyond * ahead, "thrustGap");
        Assert.Equal(hits, Hits.Count);
    }

    [Theory]
    [InlineData(-0.9f, 0)]
    [InlineData(-0.7f, 0.7f)]
    [InlineData(0.1f, -0.88f)]
    public void ARisingWallHoldsNobody(float x, float y)
    {
        Fight("moss", 2, rage: 2);
        var wall = BossBrain.Center - new Vector2(0, 5 * 86.4f);
        Stand(wall + 86.4f * new Vector2(x, y), "wallHide");
        Assert.True(World.Get(CellPos.FromPoint(Boss.Paint.U(wall.X, wall.Y))).IsSolid);
        Assert.False(Field.Hero!.HitsTerrain(HeroPosition));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlyAWallHelpsAgainstTheStorm(bool behind)
    {
        Fight("moss", 2, rage: 2);
        // Else he digs away the soft wall that he hides behind.
        Hero.Object.Get<HeroMiner>()!.Power = 0;
        var at = behind ? Shelter : BossBrain.Center - new Vector2(300, 300);
        Stand(at, "wallEmit");
        Stand(at, "wallEnd");
        Assert.Equal(behind ? 0 : 6, Hits.Count);
    }

    [Theory]
    [InlineData("won")]
    [InlineData("left")]
    [InlineData("lost")]
    [InlineData("again")]
    public void TheArenaIsAsBeforeAlsoWhereTheHeroMined(string end)
    {
        Fight("moss", 2);
        var lair = FieldLairs.Get("moss")!;
        var before = Arena().ToArray();
        var broken = World.BrokenCells.Count;
        Boss.Brain.Phase2();
        Boss.Brain.Phase2();
        Stand(Corner, "wallHide");
        Assert.Equal(8, Arena().Count(static c => c.IsSolid));
        var soft = Cells().First(c => World.Get(c).IsBreakable);
        World.Damage(soft.X, soft.Y, 1000);
        // The game may be closed, or die, at any moment: what he mines there is never written down as dug.
        Assert.Equal(broken, World.BrokenCells.Count);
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
        Assert.Equal(before, Arena());
        Assert.Equal(broken, World.BrokenCells.Count);
        Assert.False(BossFight.AllowMine);

        IEnumerable<CellPos> Cells() => from y in Enumerable.Range(lair.Y - 7, 16) from x in Enumerable.Range(lair.X - 6, 13) select new CellPos(x, y);

        IEnumerable<CellData> Arena() => Cells().Select(World.Get);
    }
}
