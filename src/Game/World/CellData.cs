namespace Lampwarren.Game.World;

/// <summary>Everything the world knows about one cell. The default value is open ground.</summary>
public readonly record struct CellData
{
    public WallType Type { get; init; }
    /// <summary>Hit points that are left.</summary>
    public int Hp { get; init; }
    public int MaxHp { get; init; }
    /// <summary>Tier of the weakest pick that damages the wall.</summary>
    public byte Need { get; init; }
    /// <summary>Tier of the ore in the wall; 0 means no ore.</summary>
    public byte Ore { get; init; }
    /// <summary>Kind of floor that is seen while the cell is open.</summary>
    public FloorKind FloorKind { get; init; }

    public bool IsSolid => Type != WallType.None;
    public bool IsBreakable => Type != WallType.None && Type != WallType.Rock;
    public bool IsOre => Ore != 0;
    public bool IsPool => Type == WallType.None && FloorKind is FloorKind.Water or FloorKind.Lava;

    public static CellData Floor => default;

    public static CellData Wall(WallType type, int need)
    {
        if (type == WallType.Stone) need = 0;
        var hp = WallMaterials.Hp(type, need);
        return new CellData { Type = type, Hp = hp, MaxHp = hp, Need = (byte)need };
    }

    /// <summary>Creates a wall that holds ore. It is as tough as the region's wall and needs a pick one tier below the ore.</summary>
    public static CellData OreCell(int ore, WallType baseType, int regionNeed)
    {
        var hp = WallMaterials.Hp(baseType, regionNeed);
        return new CellData { Type = baseType, Hp = hp, MaxHp = hp, Need = (byte)(ore - 1), Ore = (byte)ore };
    }
}
