using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Fights;

/// <summary>Tests that the hero can leave the arena during a fight only through the gate.</summary>
public sealed class ArenaEdgeTests : ArenaTest
{
    [Theory]
    [InlineData("slime", Key.Down, 0, -6)]
    [InlineData("penguin", Key.Down, 2, -6)]
    [InlineData("sanctuary", Key.Down, 0, -6)]
    [InlineData("hellbat", Key.Right, 5, 6)]
    [InlineData("helldragon", Key.Left, -5, 0)]
    public void TheHeroLeavesTheArenaOnlyThroughTheGate(string bossId, Key exitKey, int gateCellsRightOfMiddle, int gateCellsAboveMiddle)
    {
        OpenField();
        GiveHeroManyHp();
        var lair = FieldLairs.All.Concat(FieldLairs.Hell).First(l => l.Battle == bossId);
        OpenPuzzleDoors(lair);

        // For each wall: the key with which the hero walks against it, and where he starts, away from the gate and from the boss.
        (Key Key, Vector2 OffsetFromMiddle)[] walls =
            [(Key.Up, new(330, 540)), (Key.Down, new(330, -540)), (Key.Left, new(-430, -330)), (Key.Right, new(430, -330))];
        foreach (var (key, offset) in walls)
        {
            StartFightWithIdleBoss(lair);
            HeroPosition = Boss.ArenaToWorld(BossBrain.ArenaCenter + offset);
            HoldKeys(1, key);
            Assert.True(BossFight.Fighting);
            Assert.False(Hero.IsMoving);
            Assert.True(BossBrain.Area.Grow(0.1f).Contains(new Vector2(Boss.HeroX, Boss.HeroY)), $"{key}: {Boss.HeroX}, {Boss.HeroY}");
        }

        // In front of the gate, the hero can walk out. That ends the fight.
        HeroPosition = lair.Center + new Vector2(gateCellsRightOfMiddle, gateCellsAboveMiddle);
        HoldKeys(1, exitKey);
        Assert.False(BossFight.Fighting);
    }

    [Fact]
    public void AHeroWhoIsOutsideWhenTheFightBeginsIsMovedInGently()
    {
        OpenField();
        GiveHeroManyHp();
        var lair = FieldLairs.Get("slime")!;
        // The hero starts the fight in the uppermost row of cells. This row is above BossBrain.Area, where he must stay until the fight ends.
        HeroPosition = new Vector2(lair.X + 0.5f, lair.Y + 8.5f);
        Assert.True(Game.RunUntil(static () => BossFight.Fighting));
        Assert.True(Boss.HeroY > BossBrain.Area.Top + 50);
        // While the boss wakes up, the hero is moved down in small steps.
        while (Boss.IsWakingUp)
        {
            var before = HeroPosition;
            RunFrames();
            Assert.True(Vector2.Distance(before, HeroPosition) < 0.05f);
        }
        Assert.Equal(BossBrain.Area.Top, Boss.HeroY, 0.1f);
    }

    [Fact]
    public void TheSlimeKingHitsAHeroAtEachWall()
    {
        // A hero at a wall must not be safe. Otherwise he could stand there, attack all the time, and win without ever stepping aside.
        StartFight("slime", diff: 1);
        // For each wall: the key with which the hero walks against it, and a point close to it.
        (Key Key, Vector2 OffsetFromMiddle)[] walls =
            [(Key.Up, new(300, 570)), (Key.Down, new(300, -570)), (Key.Left, new(-470, 0)), (Key.Right, new(470, 0))];
        foreach (var (key, offset) in walls)
        {
            Health.CancelKnock();
            HeroPosition = Boss.ArenaToWorld(BossBrain.ArenaCenter + offset);
            HoldKeys(0.5f, key);
            // The first attack of a normal round is a jump at the hero.
            Boss.BeginNextNormalRound();
            BossStatesThatHitHero.Clear();
            Assert.True(Game.RunUntil(static () => Boss.State == "land"));
            Assert.Contains("jump", BossStatesThatHitHero);
        }
    }

    private void StartFightWithIdleBoss(FieldLairs.Lair lair)
    {
        Field.Teleport(lair.Center);
        Assert.True(Game.RunUntil(static () => BossFight.Fighting && !Boss.IsWakingUp));
        (Boss.State, Boss.StateSecondsLeft) = ("breath", 1000);
    }

    /// <summary>Opens the doors on the way to a boss of hell, as if the player had solved their puzzles.</summary>
    private static void OpenPuzzleDoors(FieldLairs.Lair lair)
    {
        if (FieldShrineMaps.HellGet(lair.Id) is not { } siteInHell) return; // All other lairs have no doors.
        var cells = new List<CellPos>();
        // The boss guards the last door. It stays closed until the boss is beaten.
        foreach (var door in siteInHell.Doors.Where(door => door.Group != siteInHell.BossDoor))
        {
            FieldShrineMaps.DoorCells(siteInHell, door.Group, cells);
            foreach (var cell in cells) World.Set(cell.X, cell.Y, CellData.Floor);
        }
    }
}
