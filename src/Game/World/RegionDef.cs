using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.World;

/// <summary>The walls, the ores and the difficulty of one region.</summary>
public sealed class RegionDef
{
    public required RegionId Id { get; init; }
    /// <summary>Name of the region in missions and monster tables.</summary>
    public required string Key { get; init; }
    public required string NameKey { get; init; }
    public string Name => Loc.Get(NameKey);
    public WallType WallA { get; init; }
    public WallType WallB { get; init; }
    /// <summary>Share of the region's walls that are made of <see cref="WallB"/>, 0 to 1.</summary>
    public double Mix { get; init; }
    /// <summary>Tier of the weakest pick that breaks the region's ordinary walls.</summary>
    public int Need { get; init; }
    /// <summary>Tier of the region's ordinary ore, up to <see cref="DeepStart"/>; 0 means none.</summary>
    public int OreOuter { get; init; }
    /// <summary>Tier of the better ore beyond <see cref="DeepStart"/>; 0 means that there is only the ordinary ore.</summary>
    public int OreDeep { get; init; }
    /// <summary>Depth from which walls hold <see cref="OreDeep"/>: 0 is the region's inner border, 1 the outer one.</summary>
    public double DeepStart { get; init; }
    public Color Tint { get; init; }
    /// <summary>Factor for the hit points of monsters and nests.</summary>
    public float Hp { get; init; } = 1;
    /// <summary>Factor for the damage that monsters deal.</summary>
    public float Atk { get; init; } = 1;
}
