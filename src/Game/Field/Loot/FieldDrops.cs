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

/// <summary>
/// The road of every reward into the bag. Room is kept first, what finds none lies on the ground; the rest flies to the
/// bag and belongs to the player once it lands. At every moment each unit is in exactly one place that is saved.
/// </summary>
public sealed partial class FieldDrops : Component
{
    private static readonly StaticReset Resets = new(() => Instance = null);

    /// <summary>Materials on their way into the bag.</summary>
    private readonly Dictionary<string, int> pending = [];

    private SceneObject? root;
    private int gearPending;

    /// <summary>What lies on the ground is no longer the same.</summary>
    public event Action? Changed;

    public static FieldDrops? Instance { get; private set; }

    private static Vector2? AtHero =>
        GameField.Instance?.Hero is { } hero ? hero.Object.WorldPosition - new Vector2(0, 0.3f) : null;

    private bool HasGearRoom => Inventory.GearRoom > gearPending;

    public void Init(SceneObject? dropRoot) => root = dropRoot;

    /// <summary>What a broken wall gives; with the cell as it was before.</summary>
    public void OnWallBroken(CellPos c, CellData cell)
    {
        if (cell.IsOre && MaterialCatalog.Ore(cell.Ore)?.Key is { } ore)
        {
            var n = Rand.Rules.NextInt(1, 3);
            if (LanternBalance.WornId == LanternBalance.Miner && Rand.Rules.RollChance(LanternBalance.MinerOre)) n++;
            if (GameField.Instance?.Hero?.Object.Get<HeroPets>()?.DoubleOre() != true) MatFly(ore, n, c.Center);
            else if (ReserveMat(ore, 2 * n, c.Center) is > 0 and var kept)
                ShowLoot(new Vector2(c.X + 0.5f, c.Y), [FieldLootShow.Reward.Mat(ore, kept)], []);
        }
        if (MaterialCatalog.FromWall(cell.Type) is { } key) MatFly(key, 1, c.Center);
    }

    /// <summary>
    /// Keeps room in the bag for up to n units and leaves the rest on the ground. So many as it answers must later come
    /// in through <see cref="Arrive"/>.
    /// </summary>
    public int ReserveMat(string key, int n, Vector2 p)
    {
        if (n <= 0 || !MaterialCatalog.Has(key)) return 0;
        var give = Math.Clamp(Inventory.MatRoom(key, pending), 0, n);
        if (give > 0) pending[key] = pending.GetValueOrDefault(key) + give;
        AddDrop(key, n - give, p, locked: false);
        return give;
    }

    /// <summary>Sends a reward from a point of the world into the bag.</summary>
    public void MatFly(string key, int n, Vector2 p)
    {
        var give = ReserveMat(key, n, p);
        if (give <= 0) return;
        if (HudMatFly.Instance is { IsRunning: true } fly) fly.Launch(key, give, p);
        else Arrive(key, give);
    }

    /// <summary>Shows rewards that were reserved before, then sends them into the bag.</summary>
    /// <param name="ground">Where they rise.</param>
    /// <param name="mats">The materials, and what is only shown.</param>
    /// <param name="gear">Pieces whose places were kept by <see cref="ReserveGear"/>.</param>
    public void ShowLoot(Vector2 ground, List<FieldLootShow.Reward> mats, List<GearItem> gear)
    {
        if (gear.Count == 0 && mats.Count == 0) return;
        if (FieldLootShow.Instance is { IsRunning: true } show)
        {
            show.Show(ground, mats, gear);
            return;
        }
        foreach (var reward in mats)
            if (reward is { Given: false, Key: { } key }) Arrive(key, reward.N);
        foreach (var item in gear) ArriveGear(item, ground);
    }

    /// <summary>Puts reserved units into the bag. When it has filled up meanwhile, the rest falls at the hero's feet.</summary>
    public void Arrive(string key, int n)
    {
        var left = pending.GetValueOrDefault(key) - n;
        if (left > 0) pending[key] = left;
        else pending.Remove(key);

        // Adding may write the save: the rest must lie on the ground by then.
        var fits = Math.Min(n, Inventory.MatRoom(key));
        if (fits < n && AtHero is { } feet) AddDrop(key, n - fits, feet, locked: false);
        if (Inventory.AddMat(key, fits) > 0) FieldHud.Instance?.BumpBag();
    }

    /// <summary>Keeps a place for one piece; when there is none, put it on the ground.</summary>
    public bool ReserveGear()
    {
        if (!HasGearRoom) return false;
        gearPending++;
        return true;
    }

    /// <summary>Puts a piece whose place was kept into the bag.</summary>
    public void ArriveGear(GearItem item, Vector2 at)
    {
        gearPending = Math.Max(0, gearPending - 1);
        if (Inventory.GearRoom <= 0)
        {
            AddGearDrop(item, AtHero ?? at, locked: false);
            return;
        }
        ListOf(item).Add(item);
        Inventory.NotifyChanged();
        FieldHud.Instance?.BumpGear();
    }

    /// <summary>Gives a piece for which no place was kept.</summary>
    public void GiveGear(GearItem? item, Vector2 p)
    {
        if (item == null) return;
        if (ReserveGear()) Launch(item, p);
        else AddGearDrop(item, p, locked: false);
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
        var dt = Clock.Delta;
        PickUp(dt);
        MoveFlies(dt);
        DrawDrops();
    }

    private static List<GearItem> ListOf(GearItem item)
    {
        var bag = UserDataManager.Instance.Data.Inventory;
        if (item.Lantern != null) return bag.Lanterns;
        if (item.Acc != null) return bag.Accs;
        return (item.Cat ?? item.Def?.type) switch
        {
            GearDB.Armor => bag.Armors,
            GearDB.Pick => bag.Picks,
            _ => bag.Weapons,
        };
    }
}
