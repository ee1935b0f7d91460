using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Fights;

/// <summary>Tests that the hero can leave the arena during a fight only through the gate.</summary>
public sealed class ArenaEdgeTests : ArenaTest
{
    private static readonly (Key Key, Vector2 Direction)[] Sides =
        [(Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY), (Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX)];

    /// <param name="id">The boss.</param>
    /// <param name="exitKey">The key with which the hero walks out through the gate.</param>
    /// <param name="x">Horizontal distance from the middle of the arena to the gate, in cells.</param>
    /// <param name="y">Vertical distance from the middle of the arena to the gate, in cells.</param>
    [Theory]
    [InlineData("slime", Key.Down, 0, -6)]
    [InlineData("penguin", Key.Down, 2, -6)]
    [InlineData("sanctuary", Key.Down, 0, -6)]
    [InlineData("hellbat", Key.Right, 5, 6)]
    [InlineData("helldragon", Key.Left, -5, 0)]
    public void TheHeroLeavesTheArenaOnlyThroughTheGate(string id, Key exitKey, int x, int y)
    {
        OpenField();
        GiveHeroManyHp();
        var lair = FieldLairs.All.Concat(FieldLairs.Hell).First(l => l.Battle == id);
        OpenDoorsToBoss(lair);
        foreach (var (key, direction) in Sides)
        {
            StartFightWithIdleBoss(lair);
            // Start beside each wall, away from the gate and from the boss.
            var position = BossBrain.ArenaCenter + direction * new Vector2(430, 540) + new Vector2(MathF.Abs(direction.Y) * 330, MathF.Abs(direction.X) * -330);
            HeroPosition = Boss.Paint.U(position.X, position.Y);
            HoldKeys(1, key);
            Assert.True(BossFight.Fighting && !Hero.IsMoving);
            Assert.True(BossBrain.Area.Grow(0.1f).Contains(new Vector2(Boss.HeroX, Boss.HeroY)), $"{key}: {Boss.HeroX}, {Boss.HeroY}");
        }
        HeroPosition = lair.Center + new Vector2(x, y);
        HoldKeys(1, exitKey);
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

    /// <summary>Otherwise a hero could stand at a wall, attack all the time, and win without ever stepping aside.</summary>
    [Fact]
    public void TheSlimeKingHitsAHeroAtEachWall()
    {
        StartFight("slime", 1);
        foreach (var (key, direction) in Sides)
        {
            Health.CancelKnock();
            var position = BossBrain.ArenaCenter + direction * new Vector2(470, 570) + new Vector2(MathF.Abs(direction.Y) * 300, 0);
            HeroPosition = Boss.Paint.U(position.X, position.Y);
            HoldKeys(0.5f, key);
            Boss.Brain.Cycle();
            HitStates.Clear();
            Assert.True(Game.RunUntil(static () => Boss.State == "land"));
            Assert.Contains("jump", HitStates);
        }
    }

    private void StartFightWithIdleBoss(FieldLairs.Lair lair)
    {
        Field.Teleport(lair.Center);
        Assert.True(Game.RunUntil(static () => BossFight.Fighting && Boss.WakeT <= 0));
        (Boss.State, Boss.T) = ("breath", 1000);
    }

    /// <summary>Opens the doors that the puzzles of hell would open. The door behind a boss stays closed while the boss is there.</summary>
    private static void OpenDoorsToBoss(FieldLairs.Lair lair)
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
