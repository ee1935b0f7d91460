using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Field;

public sealed class CaveSaveTests : FieldTest
{
    private readonly TestFolder folder = new();

    private static UserData Data => UserDataManager.Instance.Data;

    public override void Dispose()
    {
        base.Dispose();
        folder.Dispose();
        GC.SuppressFinalize(this);
    }

    [Theory]
    [InlineData(3, 42, 0, 42)]
    [InlineData(3, 42, 42, 42)]
    [InlineData(3, 7, 42, 42)]
    [InlineData(2, 42, 0, null)]
    [InlineData(3, 0, 0, null)]
    public void OnlyACaveOfThisVersionAndSeedIsContinued(int savedVersion, int savedSeed, int requestedSeed, int? expectedSeed)
    {
        TestSave.CreateInMemory().Cave =
            new CaveData { V = savedVersion, Seed = savedSeed, Kills = 5, Broke = [1], Seen = { [1] = "" }, Dead = ["a"], Done = ["b"] };
        // Developers can ask for a certain seed. 0 means that they don't.
        var save = CaveSave.Open(requestedSeed);
        Assert.Same(Data.Cave, save.Data);
        var isContinued = expectedSeed == savedSeed;
        var expectedCount = isContinued ? 1 : 0; // A new cave has empty lists.
        Assert.Equal(expectedCount, save.Data.Broke.Count);
        Assert.Equal(expectedCount, save.Data.Seen.Count);
        Assert.Equal(expectedCount, save.Data.Dead.Count);
        Assert.Equal(expectedCount, save.Data.Done.Count);
        Assert.Equal(isContinued, save.IsDead("a") && save.IsDone("b"));
        // The number of killed monsters belongs to the player, not to the cave.
        Assert.Equal(5, save.Data.Kills);
        Assert.Equal(CaveData.Version, save.Data.V);
        // Without an expected seed, the new cave has any seed except 0.
        if (expectedSeed != null) Assert.Equal(expectedSeed, save.Data.Seed);
        else Assert.NotEqual(0, save.Data.Seed);
    }

    [Fact]
    public void InANewCaveThePlayersDropsLieAroundTheFire()
    {
        LoadTablesAndAtlases();
        TestSave.CreateInMemory();
        // Find the rightmost rock in the ring around a lair.
        var rock = 800;
        while (!FieldLairs.RingRock(rock, 1079)) rock--;
        // This save contains the cave of an older version, so the game generates a new one. What the player owns in the old cave must not be lost.
        OpenField(new UserData
        {
            Cave = new CaveData
            {
                V = CaveData.Version - 1, Seed = 7, HasHero = true, HeroX = 1100, HeroY = 1100,
                Drops =
                [
                    new CaveDrop { K = "stone", N = 3, X = 640, Y = 1380 },
                    new CaveDrop { K = Drop.KeyOfEveryGearDrop, N = 1, X = 1300, Y = 700, Gear = CreateStonePick() },
                    new CaveDrop { K = "dirt", N = 5, X = 999, Y = 999, Laid = true },
                ],
                LostBag = new LostBagSave { X = 1000, Y = 600, Mats = { ["sand"] = 7 } },
                BossDown = ["twins"],
                BossChests = [new BossChestSave { Id = "twins", X = 1002, Y = 1400, Loot = new BossLoot { Battle = "twins", Diff = 1 } }],
            },
            Camp =
            {
                Waypoints =
                [
                    new Waypoint { Name = "rock", X = 1100.5f, Y = 1100.5f },
                    new Waypoint { Name = "lair", X = 800.5f, Y = 1079.5f },
                    // The cell is open, but the hero's body would be in the rock beside it.
                    new Waypoint { Name = "beside rock", X = rock + 1.3f, Y = 1079.5f },
                ],
            },
        });
        Assert.Equal(Field.HomeSpot, HeroPosition);
        // The twins still count as beaten in the new cave. Otherwise their fight would be shut in the camp.
        Assert.False(BossBalance.Shut("twins"));
        Assert.Equal([null, "lair", null], Data.Camp.Waypoints.Take(3).Select(static place => place?.Name));
        Assert.Equal([false, false, true], Field.Drops!.All.Select(static drop => drop.IsLockedUntilHeroLeaves));
        // The hero walks to each drop and to his lost bag, and picks up everything.
        foreach (var position in (Vector2[])[.. Field.Drops.All.Select(static drop => drop.Pos), Field.LostBag!.Pos])
        {
            HeroPosition = position;
            Game.RunSeconds(1);
        }
        var bag = Data.Inventory;
        Assert.Equal((3, 5, 7, 1), (bag.Mats["stone"], bag.Mats["dirt"], bag.Mats["sand"], bag.Picks.Count));
        // The boss's chest was also moved next to the camp's fire. The hero opens the chest without any input.
        HeroPosition = WorldGenerator.CampCenter + new Vector2(0, 2.5f);
        Assert.True(Game.RunUntil(static () => BossRewardPopup.Waiting, maxSeconds: 5));
    }

    [Fact]
    public void EachOpenedOrKilledThingIsSavedOnce()
    {
        // "Done" has the ids of opened chests and destroyed nests, "Dead" those of killed monsters.
        TestSave.CreateInMemory().Cave = new CaveData { V = CaveData.Version, Seed = 1, Done = ["a"] };
        var save = CaveSave.Open(debugSeed: 0);
        // Ids that are saved already, empty or null aren't added.
        foreach (var id in (string?[])["b", "a", "b", "", null]) save.AddDone(id);
        save.AddDead("m");
        Assert.Equal(["a", "b"], save.Data.Done);
        Assert.True(save.IsDone("a"));
        Assert.False(save.IsDead("a"));
        Assert.True(save.IsDead("m"));
        Assert.False(save.IsDone(null));
    }

    [Fact]
    public void TheFieldIsRestoredAsItWasLeft()
    {
        OpenField();
        PutHeroOnOpenGround(1040, 1040, radius: 3);
        World.Clear(1045, 1040, out _);
        HeroPosition = new Vector2(1040.125f, 1040.375f);
        DamageHero(47);
        Field.Mana.Use(30);
        Field.Drops!.Restore("stone", count: 3, new Vector2(1041.25f, 1040));
        Field.Drops.RestoreGear(new GearItem { Idx = 30001 }, new Vector2(1042, 1040));
        SceneTree.NotifyQuit();
        // Convert the save to JSON and back, as if the next game had loaded it from the file.
        var saved = UserDataJson.Deserialize<UserData>(UserDataJson.Serialize(Data))!;
        // Positions are saved with two decimals.
        Assert.Equal((1040.12f, 1040.38f), (Data.Cave.HeroX, Data.Cave.HeroY));

        // PutHeroOnOpenGround removes walls without breaking them, so they would be back in the next field. Save two cells as broken: the hero's
        // own, and the next one. A wall there would push the drops towards the hero, and he would pick them up.
        saved.Cave.Broke.AddRange([WorldGrid.CellKey(1040, 1040), WorldGrid.CellKey(1041, 1040)]);
        OpenField(saved);
        AssertNear(new Vector2(1040.12f, 1040.38f), HeroPosition, 0.0001f);
        // He had 100 hit points and lost 47.
        Assert.Equal(53, Health.Exact);
        Assert.InRange(Field.Mana.Cur, 70, 70.1f);
        Assert.False(World.IsSolid(1045, 1040));
        Assert.True(Field.Sight!.IsSeen(1040, 1040));
        Assert.Equal([("stone", 3, 0), ("gear", 1, 30001)], Field.Drops!.All.Select(d => (d.Key, d.Count, d.Gear?.Idx ?? 0)));
    }

    [Fact]
    public void AfterLoadingTheHeroPicksUpThrownAwayItemsOnlyWhenHeHasWalkedAwayFromThem()
    {
        LoadTablesAndAtlases();
        OpenField();
        Field.Drops!.AddDrop("stone", count: 3, HeroPosition, isPlacedByPlayer: true);
        Field.Drops.AddGearDrop(CreateStonePick(), HeroPosition, isPlacedByPlayer: true);
        SceneTree.NotifyQuit();
        OpenField(UserDataJson.Deserialize<UserData>(UserDataJson.Serialize(Data))!);
        Game.RunSeconds(2);
        // The hero leaves the drops where they are, because the player put them there and he hasn't walked away yet.
        Assert.Equal((2, 0), (Field.Drops!.All.Count, Data.Inventory.Mats.Count));
        var home = HeroPosition;
        HeroPosition += new Vector2(3, 0);
        RunFrames(2);
        HeroPosition = home;
        Game.RunSeconds(3);
        Assert.Equal((0, 3, 1), (Field.Drops.All.Count, Data.Inventory.Mats["stone"], Data.Inventory.Picks.Count));
    }

    [Theory]
    // The position is inside a wall.
    [InlineData(1040.5f, 0, 100)]
    [InlineData(float.NaN, -1, 100)]
    public void AHeroWithInvalidSavedValuesStartsHealthyAtHome(float x, float hp, int expectedHp)
    {
        // The hero can't be in the saved position, and has no hit points left. He has more mana than the possible 100.
        var save = new UserData { Cave = new CaveData { V = CaveData.Version, Seed = 7, HasHero = true, HeroX = x, HeroY = 1040.5f, Hp = hp, Mp = 500 } };
        OpenField(save);
        Assert.Equal((Field.HomeSpot, expectedHp, 100f), (HeroPosition, Health.Hp, Field.Mana.Cur));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void HeroAndDropsStayInAGateOnlyIfItIsOpen(bool open)
    {
        // A closed gate or door consists of walls, so the hero and the drops in it must move. The crystal gate is five cells wide.
        Vector2 crystalGate = new(1334.5f, 1260.5f), hellGate = new(1000.5f, 588.5f), doorInHell = new(640.5f, 665.5f);
        Vector2[] dropPositions = [crystalGate - new Vector2(2, 0), hellGate, doorInHell];
        OpenField(new UserData
        {
            Cave = new CaveData
            {
                V = CaveData.Version, Seed = 7, HasHero = true, HeroX = crystalGate.X, HeroY = crystalGate.Y, GateOpen = open, HellGateOpen = open,
                HellDoors = open ? ["h1:1"] : [], // The doors of group 1 in the site h1.
                Drops = [.. dropPositions.Select(static p => new CaveDrop { K = "stone", N = 1, X = p.X, Y = p.Y })],
            },
        });
        AssertNear(open ? crystalGate : Field.HomeSpot, HeroPosition);
        var haveDropsStayed = dropPositions.Zip(Field.Drops!.All, static (savedPosition, drop) => savedPosition == drop.Pos);
        Assert.All(haveDropsStayed, hasStayed => Assert.Equal(open, hasStayed));
    }

    [Fact]
    public void ChangesMarkedAsDirtyAreWrittenSoonerThanOthers()
    {
        OpenFieldWithSaveFile();
        Field.Save!.Write(Field);
        var writes = Data.Common.SaveCount;
        Game.RunSeconds(0.2f);
        // A marked change is written as soon as the last write is 1.5 seconds old.
        Field.Save.MarkDirty();
        Game.RunSeconds(1.2f);
        Assert.Equal(writes, Data.Common.SaveCount);
        Game.RunSeconds(0.2f);
        Assert.Equal(writes + 1, Data.Common.SaveCount);
        // Without a marked change, the next write comes after five seconds.
        Game.RunSeconds(4.8f);
        Assert.Equal(writes + 1, Data.Common.SaveCount);
        Game.RunSeconds(0.3f);
        Assert.Equal(writes + 2, Data.Common.SaveCount);
    }

    /// <summary>What the field does by itself doesn't count as a change.</summary>
    [Fact]
    public void AGameWithoutInputWritesNothing()
    {
        OpenFieldWithSaveFile();
        Field.Save!.Write(Field);
        var written = File.ReadAllBytes(UserDataManager.SavePath);
        Game.RunSeconds(60);
        SceneTree.NotifyPause(true);
        SceneTree.NotifyQuit();
        Assert.Equal(written, File.ReadAllBytes(UserDataManager.SavePath));
    }

    [Fact]
    public void ARestedHeroIsHealthyAfterTheNextStart()
    {
        OpenFieldWithSaveFile();
        DamageHero(80);
        UserDataManager.Instance.SaveImmediate();
        var written = File.ReadAllBytes(UserDataManager.SavePath);
        Game.RunSeconds(60);
        // The hero has regained his hit points, but the file still has the old number. Only the end of the game writes the new one.
        Assert.Equal(written, File.ReadAllBytes(UserDataManager.SavePath));
        SceneTree.NotifyQuit();
        UserDataManager.Instance.Load();
        OpenField(Data);
        Assert.Equal(Health.MaxHp, Health.Hp);
    }

    [Fact]
    public void OpeningTheGatesAgainAtTheStartCausesNoNewSave()
    {
        OpenFieldWithSaveFile(new UserData
        {
            Cave = new CaveData { V = CaveData.Version, Seed = 7, GateOpen = true, HellGateOpen = true, HellDoors = ["h1:1"] },
        });
        // The save lists broken cells in the order in which they were broken: first the gates, then this wall. The next start opens the gates again,
        // which moves them to the end of the list. This new order alone must not cause a save.
        World.Clear(1010, 1000, out _);
        UserDataManager.Instance.SaveImmediate();
        var written = File.ReadAllBytes(UserDataManager.SavePath);
        UserDataManager.Instance.Load();
        OpenFieldWithSaveFile(Data);
        Game.RunSeconds(20); // Long enough for some regular writes.
        SceneTree.NotifyQuit();
        Assert.Equal(written, File.ReadAllBytes(UserDataManager.SavePath));
    }

    /// <summary>Positions are saved with two decimals, so rounding could move the hero into a wall.</summary>
    [Fact]
    public void TheSavedPositionNeverTouchesAWall()
    {
        OpenField();
        // On ice, a hero who touches a wall can't move along it. So the test notices even the slightest touch.
        PutHeroOnOpenGround(1040, 1040, radius: 5, FloorKind.Ice);
        PlaceWalls([.. Enumerable.Range(1035, 11).Select(static x => (x, 1041))]);
        for (var gap = 0.0001f; gap < 0.02f; gap += 0.001f)
        {
            HeroPosition = new Vector2(1040.5f, 1041 - Hero.BodyRadius.Y - gap);
            Field.Save!.CopyFromField(Field);
            var saved = new Vector2(Data.Cave.HeroX, Data.Cave.HeroY);
            AssertNear(HeroPosition, saved, 0.011f);
            HeroPosition = saved;
            HoldKeys(0.5f, Key.Right);
            Assert.True(HeroPosition.X > saved.X + 0.1f, $"{gap} cells from the wall, he is stuck");
            // Let him slide to a halt.
            Game.RunSeconds(3);
        }
    }

    [Fact]
    public void EverySaveContainsTheCurrentStateOfTheCave()
    {
        OpenFieldWithSaveFile();
        World.Clear(1010, 1000, out _);
        Data.Inventory.Mats["dirt"] = 1;
        UserDataManager.Instance.SaveImmediate();
        UserDataManager.Instance.Data = null!;
        UserDataManager.Instance.Load();
        Assert.Equal((1, true), (Data.Inventory.Mats["dirt"], Data.Cave.Broke.Contains(WorldGrid.CellKey(1010, 1000))));
    }

    // Picks have no grade, only staffs do.
    private static GearItem CreateStonePick() => GearDB.Make(GearDB.IdxOf(GearDB.Pick, "stone"), staffGrade: 0);

    private static void DamageHero(int amount) => Health.Dot(amount);

    private void OpenFieldWithSaveFile(UserData? save = null)
    {
        OpenField(save);
        CheatFlags.NoSave = false;
        UserDataManager.SaveDirectory = folder.Path;
    }
}
