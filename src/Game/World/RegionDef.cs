using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.World;

/// <summary>What one region is made of and how tough it is.</summary>
public sealed class RegionDef
{
    public required RegionId Id { get; init; }
    /// <summary>The name by which missions and monster tables know the region.</summary>
    public required string Key { get; init; }
    public required string NameKey { get; init; }
    public string Name => Loc.Get(NameKey);
    public WallType WallA { get; init; }
    public WallType WallB { get; init; }
    /// <summary>Share of <see cref="WallB"/> among the region's walls.</summary>
    public double Mix { get; init; }
    /// <summary>Pick tier needed for the region's ordinary walls.</summary>
    public int Need { get; init; }
    public int OreOuter { get; init; }
    public int OreDeep { get; init; }
    /// <summary>Depth from which veins hold <see cref="OreDeep"/>.</summary>
    public double DeepStart { get; init; }
    public Color Tint { get; init; }
    public float Hp { get; init; } = 1;
    public float Atk { get; init; } = 1;
}
