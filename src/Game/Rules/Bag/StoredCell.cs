using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Rules.Bag;

/// <summary>What lies in one cell: a piece of gear, or so many units of a material.</summary>
public readonly record struct StoredCell(GearItem? Gear, string? Key, int N);
