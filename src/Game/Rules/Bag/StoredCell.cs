using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Rules.Bag;

/// <summary>The content of one cell in the storage or the bag: either a piece of gear, or a stack of a material.</summary>
/// <param name="Count">Number of units in the stack, 0 for gear.</param>
public readonly record struct StoredCell(GearItem? Gear, string? MaterialKey, int Count)
{
    /// <summary>Index of this stack among the stacks of the same material.</summary>
    public int MaterialStackIndex { get; init; }

    /// <summary>Whether two cells show the same piece of gear or the same stack of a material. The number of units may differ.</summary>
    public static bool IsSameItem(StoredCell a, StoredCell b) => (a.Gear, a.MaterialKey, a.MaterialStackIndex) == (b.Gear, b.MaterialKey, b.MaterialStackIndex);
}
