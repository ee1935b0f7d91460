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
/// Plays at random and counts: at every moment at which a save may be written, each unit that was ever given must stand
/// in it exactly once, in the bag, on the ground or in the lost bag.
/// </summary>
public sealed class RewardCountTests : FieldTest
{
    private static readonly WallType[] Walls =
        [WallType.Dirt, WallType.Stone, WallType.Moss, WallType.Honey, WallType.Sand, WallType.Ice, WallType.Lava, WallType.Quartz];

    private readonly Random random = new(5);
    private SortedDictionary<string, int> given = [], givenAtWrite = [];
    private string file = "";
    private string? fault;
    private double lastWrite;
    private bool giving;
    private int writes;

    private static UserData Data => UserDataManager.Instance.Data;

    [Fact]
    public void NoUnitIsLostOrDoubled()
    {
        LoadTablesAndAtlases();
        Open(null);
        var (breaks, ends) = (0, 0);
        while (breaks < 10_000)
        {
            Assert.True(fault == null, fault);
            switch (random.Next(1000))
            {
                case < 750:
                    Give(BreakWall);
                    breaks++;
                    break;
                case < 790:
                    Give(GetGear);
                    break;
                case < 800:
                    Give(OpenChest);
                    break;
                case < 850:
                    Spend();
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
                    // The game is closed.
                    SceneTree.NotifyQuit();
                    Open(UserDataJson.Serialize(Data));
                    ends++;
                    break;
                default:
                    // The process is killed: whatever the old field still does reaches no file.
                    UserDataManager.Instance.Saving -= Check;
                    SceneTree.Open(new SceneObject("Nothing"));
                    given = new(givenAtWrite);
                    Open(file);
                    ends++;
                    break;
            }
        }
        Assert.True(writes > 10_000 && ends > 20, $"{writes} writes, {ends} ends");
    }

    private static SortedDictionary<string, int> Count()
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

    private void Open(string? saved)
    {
        OpenField(saved == null ? null : UserDataJson.Deserialize<UserData>(saved));
        // After the field's own hook.
        UserDataManager.Instance.Saving -= Check;
        UserDataManager.Instance.Saving += Check;
        if (saved == null) given = Count();
        lastWrite = 0;
        UserDataManager.Instance.SaveImmediate();
    }

    /// <summary>Runs at every write, after the field has brought the record up to date.</summary>
    private void Check()
    {
        writes++;
        if (giving || fault != null) return;
        var now = Count();
        if (!now.SequenceEqual(given))
            fault = $"given {string.Join(' ', given.Except(now))}, saved {string.Join(' ', now.Except(given))}: {new StackTrace(2)}";
        if (Clock.RealTime - lastWrite < 1.5 && lastWrite > 0) return;
        lastWrite = Clock.RealTime;
        givenAtWrite = new(given);
        file = UserDataJson.Serialize(Data);
    }

    /// <summary>What a source gives is there as soon as it has given.</summary>
    private void Give(Action<Action<string, int, int>> source)
    {
        giving = true;
        var due = new List<(string Key, int Least, int Most)>();
        source((key, least, most) => due.Add((key, least, most)));
        giving = false;
        Field.Save!.Take(Field);
        var now = Count();
        foreach (var (key, least, most) in due)
        {
            var more = now.GetValueOrDefault(key) - given.GetValueOrDefault(key);
            Assert.InRange(more, least, most);
            if (more > 0) given[key] = given.GetValueOrDefault(key) + more;
        }
        Assert.Equal(given, now);
    }

    private void BreakWall(Action<string, int, int> due)
    {
        var type = Walls[random.Next(Walls.Length)];
        var ore = random.Next(4) == 0 ? random.Next(2, 11) : 0;
        due(MaterialCatalog.FromWall(type)!, 1, 1);
        if (ore > 0) due(MaterialCatalog.Ore(ore)!.Key, 1, 2);
        var cell = new CellPos(random.Next(997, 1003), random.Next(997, 1003));
        Field.Drops!.OnWallBroken(cell, ore > 0 ? CellData.OreCell(ore, type, 0) : CellData.Wall(type, 0));
    }

    private void GetGear(Action<string, int, int> due)
    {
        var drops = Field.Drops!;
        var (mat, item) = (drops.ReserveMat("mob-jelly", 3, Field.HomeSpot), Inventory.NewItem(GearDB.IdxOf(GearDB.Pick, "stone")));
        due("mob-jelly", 3, 3);
        due("#" + item.Id, 1, 1);
        var shown = random.Next(2) == 0 && drops.ReserveGear();
        if (!shown) drops.GiveGear(item, Field.HomeSpot);
        drops.ShowLoot(Field.HomeSpot, mat > 0 ? [FieldLootShow.Reward.Mat("mob-jelly", mat)] : [], shown ? [item] : []);
    }

    private void OpenChest(Action<string, int, int> due)
    {
        due("dirt", 3, 5);
        due("copper", 0, 4);
        due("iron", 0, 4);
        var chest = Field.Things!.DebugChest(new Vector2(0, 1), 'C')!;
        chest.Hit(1, false, HeroPosition);
        chest.Hit(1, false, HeroPosition);
    }

    private void Spend()
    {
        foreach (var key in Data.Inventory.Mats.Keys.ToArray())
        {
            var n = Data.Inventory.Mats[key] / 2;
            if (n == 0) continue;
            given[key] -= n;
            Inventory.RemoveMat(key, n);
        }
        // Sold: the bag mustn't stay full for ever.
        var picks = Data.Inventory.Picks;
        foreach (var item in picks.Take(picks.Count / 2).ToArray())
        {
            picks.Remove(item);
            given.Remove("#" + item.Id);
        }
    }

    /// <summary>Leaves the bag; an older one is gone, as it should be.</summary>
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
