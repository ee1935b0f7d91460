using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field.Loot;

/// <summary>The road of every reward into the bag, and what lies on the ground.</summary>
public sealed class FieldDrops : Component
{
    private static readonly StaticReset Resets = new(() => Instance = null);
    private readonly List<Drop> drops = [];

    /// <summary>What lies on the ground is no longer the same.</summary>
    public event Action? Changed;

    public static FieldDrops? Instance { get; private set; }

    /// <summary>Everything on the ground.</summary>
    public IReadOnlyList<Drop> All => drops;

    /// <summary>
    /// Rewards on their way into the bag: taken from their source and not yet credited. They are saved as well.
    /// </summary>
    public IReadOnlyList<Drop> Flying => [];

    public void Init(SceneObject? dropRoot)
    {
    }

    public void OnWallBroken(CellPos c, CellData cell)
    {
    }

    /// <summary>Keeps room in the bag for up to n units, leaves the rest on the ground, and answers how many were kept.</summary>
    public int ReserveMat(string key, int n, Vector2 p)
    {
        Restore(key, n, p);
        return 0;
    }

    public bool ReserveGear() => false;

    public void AddGearDrop(GearItem item, Vector2 p, bool locked) => Add(new Drop { Key = "gear", N = 1, Pos = p, Gear = item });

    public void ShowLoot(Vector2 ground, List<FieldLootShow.Reward> mats, GearItem? gear)
    {
    }

    public void LandFlies()
    {
    }

    public void Restore(string key, int n, Vector2 p) => Add(new Drop { Key = key, N = n, Pos = p });

    public void RestoreGear(GearItem item, Vector2 p) => AddGearDrop(item, p, false);

    protected override void OnCreated() => Instance = this;

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }

    private void Add(Drop drop)
    {
        drops.Add(drop);
        Changed?.Invoke();
    }
}
