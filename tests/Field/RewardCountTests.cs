using System.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Field;

/// <summary>
/// Plays at random and counts rewards. Whenever the save may be written, it must contain each unit that the player ever got exactly once:
/// in the bag, on the ground or in the lost bag.
/// </summary>
public sealed class RewardCountTests : FieldTest
{
    private static readonly WallType[] Walls =
        [WallType.Dirt, WallType.Stone, WallType.Moss, WallType.Honey, WallType.Sand, WallType.Ice, WallType.Lava, WallType.Quartz];

    private readonly Random random = new(5);
    private SortedDictionary<string, int> given = [], givenAtLastWrite = [];
    private string lastSave = "";
    private string? error;
    private double lastWriteTime;
    private bool isGiving;
    private int writeCount;

    private static UserData Data => UserDataManager.Instance.Data;

    [Fact]
    public void NoRewardIsLostOrDoubled()
    {
        LoadTablesAndAtlases();
        StartGame(null);
        var (brokenWalls, restarts) = (0, 0);
        while (brokenWalls < 10_000)
        {
            Assert.True(error == null, error);
            switch (random.Next(1000))
            {
                case < 750:
                    GiveAndCount(BreakWall);
                    brokenWalls++;
                    break;
                case < 790:
                    GiveAndCount(GetGear);
                    break;
                case < 800:
                    GiveAndCount(OpenChest);
                    break;
                case < 850:
                    SpendMaterials();
                    break;
                case < 900:
                    HeroPosition = Field.Drops!.All is { Count: > 0 } all ? all[random.Next(all.Count)].Pos : Field.HomeSpot;
                    break;
                case < 988:
                    RunFrames(random.Next(1, 30));
                    break;
                case < 994:
                    Faint();
                    break;
                case < 997:
                    // The player closes the game.
                    SceneTree.NotifyQuit();
                    StartGame(UserDataJson.Serialize(Data));
                    restarts++;
                    break;
                default:
                    // The process is killed, so nothing that the old field still does reaches the file.
                    UserDataManager.Instance.Saving -= CheckSave;
                    SceneTree.Open(new SceneObject("Nothing"));
                    given = new(givenAtLastWrite);
                    StartGame(lastSave);
                    restarts++;
                    break;
            }
        }
        Assert.True(writeCount > 10_000 && restarts > 20, $"{writeCount} writes, {restarts} restarts");
    }

    private static SortedDictionary<string, int> CountRewards()
    {
        var all = new SortedDictionary<string, int>();
        var bag = Data.Inventory;
        foreach (var (key, n) in bag.Mats) Add(key, n);
        foreach (var drop in Data.Cave.Drops) AddDrop(drop);
        foreach (var item in bag.Weapons.Concat(bag.Armors).Concat(bag.Picks).Concat(bag.Accs).Concat(bag.Lanterns)) Add("#" + item.Id, 1);
        foreach (var (key, n) in Data.Cave.LostBag?.Mats ?? []) Add(key, n);
        foreach (var item in Data.Cave.LostBag?.Gear ?? []) Add("#" + item.Id, 1);
        return all;

        void AddDrop(CaveDrop drop) => Add(drop.Gear == null ? drop.K : "#" + drop.Gear.Id, drop.N);

        void Add(string key, int n)
        {
            if (n > 0) all[key] = all.GetValueOrDefault(key) + n;
        }
    }

    private void StartGame(string? saved)
    {
        OpenField(saved == null ? null : UserDataJson.Deserialize<UserData>(saved));
        // Subscribe after the field, which updates the save record first.
        UserDataManager.Instance.Saving -= CheckSave;
        UserDataManager.Instance.Saving += CheckSave;
        if (saved == null) given = CountRewards();
        lastWriteTime = 0;
        UserDataManager.Instance.SaveImmediate();
    }

    /// <summary>Runs at every write of the save, after the field has updated the record.</summary>
    private void CheckSave()
    {
        writeCount++;
        if (isGiving || error != null) return;
        var now = CountRewards();
        if (!now.SequenceEqual(given))
            error = $"given {string.Join(' ', given.Except(now))}, saved {string.Join(' ', now.Except(given))}: {new StackTrace(2)}";
        if (Clock.RealTime - lastWriteTime < 1.5 && lastWriteTime > 0) return;
        lastWriteTime = Clock.RealTime;
        givenAtLastWrite = new(given);
        lastSave = UserDataJson.Serialize(Data);
    }

    /// <summary>Lets a source give rewards, and checks that the save would contain them at once.</summary>
    private void GiveAndCount(Action<Action<string, int, int>> source)
    {
        isGiving = true;
        var expected = new List<(string Key, int Least, int Most)>();
        source((key, least, most) => expected.Add((key, least, most)));
        isGiving = false;
        Field.Save!.UpdateData(Field);
        var now = CountRewards();
        foreach (var (key, least, most) in expected)
        {
            var more = now.GetValueOrDefault(key) - given.GetValueOrDefault(key);
            Assert.InRange(more, least, most);
            if (more > 0) given[key] = given.GetValueOrDefault(key) + more;
        }
        Assert.Equal(given, now);
    }

    private void BreakWall(Action<string, int, int> expect)
    {
        var type = Walls[random.Next(Walls.Length)];
        var ore = random.Next(4) == 0 ? random.Next(2, 11) : 0;
        expect(MaterialCatalog.FromWall(type)!, 1, 1);
        if (ore > 0) expect(MaterialCatalog.Ore(ore)!.Key, 1, 2);
        var cell = new CellPos(random.Next(997, 1003), random.Next(997, 1003));
        Field.Drops!.OnWallBroken(cell, ore > 0 ? CellData.OreCell(ore, type, 0) : CellData.Wall(type, 0));
    }

    private void GetGear(Action<string, int, int> expect)
    {
        var drops = Field.Drops!;
        var (mat, item) = (drops.ReserveMat("mob-jelly", 3, Field.HomeSpot), Inventory.NewItem(GearDB.IdxOf(GearDB.Pick, "stone")));
        expect("mob-jelly", 3, 3);
        expect("#" + item.Id, 1, 1);
        var shown = random.Next(2) == 0 && drops.ReserveGear();
        if (!shown) drops.GiveGear(item, Field.HomeSpot);
        drops.ShowLoot(Field.HomeSpot, mat > 0 ? [FieldLootShow.Reward.Mat("mob-jelly", mat)] : [], shown ? [item] : []);
    }

    private void OpenChest(Action<string, int, int> expect)
    {
        expect("dirt", 3, 5);
        expect("copper", 0, 4);
        expect("iron", 0, 4);
        var chest = Field.Things!.DebugChest(new Vector2(0, 1), 'C')!;
        chest.Hit(1, false, HeroPosition);
        chest.Hit(1, false, HeroPosition);
    }

    private void SpendMaterials()
    {
        foreach (var key in Data.Inventory.Mats.Keys.ToArray())
        {
            var n = Data.Inventory.Mats[key] / 2;
            if (n == 0) continue;
            given[key] -= n;
            Inventory.RemoveMat(key, n);
        }
        // Sell half of the picks, so that the bag doesn't stay full for ever.
        var picks = Data.Inventory.Picks;
        foreach (var item in picks.Take(picks.Count / 2).ToArray())
        {
            picks.Remove(item);
            given.Remove("#" + item.Id);
        }
    }

    /// <summary>Lets the hero faint and leave his bag. If he had left another one before, that is lost as intended.</summary>
    private void Faint()
    {
        var lost = Data.Cave.LostBag;
        Health.ClearInvincible();
        Health.Smite(HeroPosition);
        if (!FaintPopup.Waiting) return;
        foreach (var (key, n) in lost?.Mats ?? [])
            if ((given[key] -= n) == 0) given.Remove(key);
        foreach (var item in lost?.Gear ?? []) given.Remove("#" + item.Id);
        PopupManager.Instance.CloseAll();
        RunFrames(140);
        if (random.Next(2) == 0 && Field.LostBag!.Has) HeroPosition = Field.LostBag.Pos;
    }
}
