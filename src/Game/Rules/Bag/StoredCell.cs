using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Rules.Bag;

/// <summary>What lies in one cell: a piece of gear, or so many units of a material.</summary>
public readonly record struct StoredCell(GearItem? Gear, string? Key, int N)
{
    /// <summary>Which stack of its material, from 0.</summary>
    public int Stack { get; init; }

    /// <summary>The same piece or stack, though units may have come or gone.</summary>
    public static bool Same(StoredCell a, StoredCell b) => (a.Gear, a.Key, a.Stack) == (b.Gear, b.Key, b.Stack);
}
