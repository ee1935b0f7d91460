using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hero.Pets;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field.Loot;

/// <summary>Brings every reward into the bag, or puts it on the ground when the bag is full.</summary>
public sealed partial class FieldDrops : Component
{
    // The way of a reward:
    // 1. Its source reserves space in the bag with ReserveMat or ReserveGear. What doesn't fit lies on the ground.
    // 2. The rest flies to the bag: started by MatFly or GiveGear, or by ShowLoot, which shows it first.
    // 3. When it lands, Arrive or ArriveGear puts it into the bag.
    // At every moment, the save contains each unit exactly once: in the bag, on the ground or on its way.
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Instance = null);

    /// <summary>Units of each material, and pieces of gear, that are on their way into the bag.</summary>
    private readonly Dictionary<string, int> reservedRoomByMaterial = [];
    private int reservedGearRoom;
    private SceneObject? root;

    /// <summary>Raised when the drops on the ground have changed.</summary>
    public event Action? Changed;

    public static FieldDrops? Instance { get; private set; }

    private static Vector2? DropPositionAtHero =>
        GameField.Instance?.Hero is { } hero ? hero.Object.WorldPosition - new Vector2(0, 0.3f) : null;

    private bool HasGearRoom => Inventory.GearRoom > reservedGearRoom;

    public void Init(SceneObject? dropRoot) => root = dropRoot;

    public void OnWallBroken(CellPos position, CellData cell)
    {
        if (cell.IsOre && MaterialCatalog.Ore(cell.Ore)?.Key is { } ore)
        {
            var count = Rand.Gameplay.NextInt(1, 3); // 1 or 2
            if (LanternBalance.WornId == LanternBalance.MinerLanternId && Rand.Gameplay.RollChance(LanternBalance.MinerExtraOreChance)) count++;
            var isDoubledByCompanion = GameField.Instance?.Hero?.Object.Get<HeroPets>()?.DoubleOre() == true;
            if (isDoubledByCompanion) ShowAndGiveDoubledOre(ore, doubledCount: 2 * count, position);
            else MatFly(ore, count, position.Center);
        }
        if (MaterialCatalog.FromWall(cell.Type) is { } key) MatFly(key, count: 1, position.Center);
    }

    /// <summary>Shows the ore above the broken wall, because a companion has doubled it. Then the ore flies into the bag.</summary>
    private void ShowAndGiveDoubledOre(string ore, int doubledCount, CellPos wall)
    {
        var countWithRoom = ReserveMat(ore, doubledCount, wall.Center);
        if (countWithRoom > 0) ShowLoot(new Vector2(wall.X + 0.5f, wall.Y), [FieldLootShow.Reward.Mat(ore, countWithRoom)], []);
    }

    /// <summary>
    /// Reserves space in the bag for a material. Units without room lie on the ground. The caller must pass the returned number to <see cref="Arrive"/>.
    /// </summary>
    public int ReserveMat(string key, int count, Vector2 position)
    {
        if (count <= 0 || !MaterialCatalog.Has(key)) return 0;
        var reserved = Math.Clamp(Inventory.MatRoom(key, reservedRoomByMaterial), 0, count);
        if (reserved > 0) reservedRoomByMaterial[key] = reservedRoomByMaterial.GetValueOrDefault(key) + reserved;
        AddDrop(key, count - reserved, position, isPlacedByPlayer: false);
        return reserved;
    }

    /// <summary>Lets a material fly from a position in the field into the bag.</summary>
    public void MatFly(string key, int count, Vector2 position)
    {
        var reserved = ReserveMat(key, count, position);
        if (reserved <= 0) return;
        if (HudMatFly.Instance is { IsRunning: true } fly) fly.Launch(key, reserved, position);
        else Arrive(key, reserved);
    }

    /// <summary>Shows rewards for which space is reserved already, then sends them into the bag.</summary>
    /// <param name="ground">Position on the ground from which they rise.</param>
    /// <param name="mats">Materials. Also feathers and gems: the player has got them already, so they are only shown.</param>
    public void ShowLoot(Vector2 ground, List<FieldLootShow.Reward> mats, List<GearItem> gear)
    {
        if (gear.Count == 0 && mats.Count == 0) return;
        if (FieldLootShow.Instance is { IsRunning: true } show)
        {
            show.Show(ground, mats, gear);
            return;
        }
        // If rewards can't be shown, put them into the bag at once. The player already has those that are marked as Given.
        foreach (var reward in mats)
            if (reward is { Given: false, Key: { } key }) Arrive(key, reward.N);
        foreach (var item in gear) ArriveGear(item, ground);
    }

    /// <summary>Puts reserved units of a material into the bag. When it has filled up meanwhile, the rest falls at the hero's feet.</summary>
    public void Arrive(string key, int count)
    {
        var stillIncoming = reservedRoomByMaterial.GetValueOrDefault(key) - count;
        if (stillIncoming > 0) reservedRoomByMaterial[key] = stillIncoming;
        else reservedRoomByMaterial.Remove(key);

        // Put what doesn't fit on the ground first. Adding to the bag may write the save, which must contain these units as well.
        var fits = Math.Min(count, Inventory.MatRoom(key));
        if (fits < count && DropPositionAtHero is { } feet) AddDrop(key, count - fits, feet, isPlacedByPlayer: false);
        if (Inventory.AddMat(key, fits) > 0) FieldHud.Instance?.BumpBag();
    }

    /// <summary>Reserves a place in the bag for a piece of gear. When it returns false, the caller must put the piece on the ground.</summary>
    public bool ReserveGear()
    {
        if (!HasGearRoom) return false;
        reservedGearRoom++;
        return true;
    }

    /// <summary>Puts a piece of gear into its reserved place in the bag.</summary>
    public void ArriveGear(GearItem item, Vector2 position)
    {
        reservedGearRoom = Math.Max(0, reservedGearRoom - 1);
        // The bag has filled up meanwhile. The piece falls at the hero's feet, where he can pick it up later.
        if (Inventory.GearRoom <= 0)
        {
            AddGearDrop(item, DropPositionAtHero ?? position, isPlacedByPlayer: false);
            return;
        }
        GetInventoryListFor(item).Add(item);
        Inventory.NotifyChanged();
        FieldHud.Instance?.BumpGear();
    }

    /// <summary>Lets a piece of gear fly into the bag, or puts it on the ground when the bag is full.</summary>
    public void GiveGear(GearItem? item, Vector2 position)
    {
        if (item == null) return;
        if (ReserveGear()) LaunchGear(item, position);
        else AddGearDrop(item, position, isPlacedByPlayer: false);
    }

    protected override void OnCreated()
    {
        Instance = this;
        shadowSprite ??= AtlasManager.Instance.Find("shadow");
    }

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }

    protected override void OnUpdate()
    {
        var dt = Clock.DeltaSeconds;
        PickUpDrops(dt);
        MoveFlyingGear(dt);
        DrawDrops();
    }

    private static List<GearItem> GetInventoryListFor(GearItem item)
    {
        var bag = UserDataManager.Instance.Data.Inventory;
        if (item.LanternKey != null) return bag.Lanterns;
        if (item.AccessoryKey != null) return bag.Accs;
        // Cat names the list of the bag to which a piece belongs. If Cat is null, the type of the piece decides.
        return (item.Cat ?? item.Def?.type) switch
        {
            GearDB.Armor => bag.Armors,
            GearDB.Pick => bag.Picks,
            _ => bag.Weapons,
        };
    }
}
