using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Fights;

/// <summary>The hero box: in a fight, the hero can leave it only through the gate.</summary>
public sealed class ArenaEdgeTests : ArenaTest
{
    private static readonly (Key Key, Vector2 Way)[] Sides =
        [(Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY), (Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX)];

    /// <param name="id">The boss.</param>
    /// <param name="out">The key that leads out through the gate.</param>
    /// <param name="x">Where the gate is, in cells from the middle of the arena.</param>
    /// <param name="y">The same.</param>
    [Theory]
    [InlineData("slime", Key.Down, 0, -6)]
    [InlineData("penguin", Key.Down, 2, -6)]
    [InlineData("sanctuary", Key.Down, 0, -6)]
    [InlineData("hellbat", Key.Right, 5, 6)]
    [InlineData("helldragon", Key.Left, -5, 0)]
    public void TheHeroWalksOutOnlyThroughTheGate(string id, Key @out, int x, int y)
    {
        OpenField();
        GiveHeroManyHp();
        var lair = FieldLairs.All.Concat(FieldLairs.Hell).First(l => l.Battle == id);
        OpenWayIn(lair);
        foreach (var (key, way) in Sides)
        {
            Meet(lair);
            // At each wall, away from the gate and from the boss.
            var at = BossBrain.Center + way * new Vector2(430, 540) + new Vector2(MathF.Abs(way.Y) * 330, MathF.Abs(way.X) * -330);
            HeroPosition = Boss.Paint.U(at.X, at.Y);
            HoldKeys(1, key);
            Assert.True(BossFight.Fighting && !Hero.IsMoving);
            Assert.True(BossBrain.Area.Grow(0.1f).Contains(new Vector2(Boss.HeroX, Boss.HeroY)), $"{key}: {Boss.HeroX}, {Boss.HeroY}");
        }
        HeroPosition = lair.Center + new Vector2(x, y);
        HoldKeys(1, @out);
        Assert.False(BossFight.Fighting);
    }

    [Fact]
    public void AHeroWhoIsOutsideWhenTheFightBeginsIsMovedInGently()
    {
        OpenField();
        GiveHeroManyHp();
        var lair = FieldLairs.Get("slime")!;
        HeroPosition = new Vector2(lair.X + 0.5f, lair.Y + 8.5f);
        Assert.True(Game.RunUntil(static () => BossFight.Fighting));
        Assert.True(Boss.HeroY > BossBrain.Area.Top + 50);
        while (Boss.WakeT > 0)
        {
            var before = HeroPosition;
            RunFrames();
            Assert.True(Vector2.Distance(before, HeroPosition) < 0.05f);
        }
        Assert.Equal(BossBrain.Area.Top, Boss.HeroY, 0.1f);
    }

    /// <summary>Otherwise a hero who stands there and strikes would win without stepping aside.</summary>
    [Fact]
    public void TheKingLandsOnAHeroAtEachWall()
    {
        Fight("slime", 1);
        foreach (var (key, way) in Sides)
        {
            Health.CancelKnock();
            var at = BossBrain.Center + way * new Vector2(470, 570) + new Vector2(MathF.Abs(way.Y) * 300, 0);
            HeroPosition = Boss.Paint.U(at.X, at.Y);
            HoldKeys(0.5f, key);
            Boss.Brain.Cycle();
            Hits.Clear();
            Assert.True(Game.RunUntil(static () => Boss.State == "land"));
            Assert.Contains("jump", Hits);
        }
    }

    private void Meet(FieldLairs.Lair lair)
    {
        Field.Teleport(lair.Center);
        Assert.True(Game.RunUntil(static () => BossFight.Fighting && Boss.WakeT <= 0));
        (Boss.State, Boss.T) = ("breath", 1000);
    }

    /// <summary>In hell, a puzzle opens the door to the dragon. The door behind a boss stays shut while he is there.</summary>
    private static void OpenWayIn(FieldLairs.Lair lair)
    {
        if (FieldShrineMaps.HellGet(lair.Id) is not { } site) return;
        var cells = new List<CellPos>();
        foreach (var door in site.Doors.Where(door => door.Group != site.BossDoor))
        {
            FieldShrineMaps.DoorCells(site, door.Group, cells);
            foreach (var cell in cells) World.Set(cell.X, cell.Y, CellData.Floor);
        }
    }
}
