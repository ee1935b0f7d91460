namespace Lampwarren.Game.Field.Loot;

// Keeps the number of stacks on the ground small without losing anything: stacks that were left behind are merged.
public sealed partial class FieldDrops
{
    /// <summary>Allowed number of stacks on the ground. Gear, and stacks that the player put there, don't count and are never merged.</summary>
    public const int Cap = 200;

    /// <summary>Stacks nearer to the hero than this aren't merged, because the player may be making room in the bag for them.</summary>
    private const float MinMergeDistanceFromHeroCells = 6;

    private void MergeExcessStacks()
    {
        // Merge the two nearest stacks of one material. The larger stack stays in its place, because the player is more likely to fetch it.
        var stackCount = 0;
        foreach (var drop in drops)
            if (CountsTowardsCap(drop)) stackCount++;
        while (stackCount > Cap && FindNearestPair() is { } pair)
        {
            pair.Large.Count += pair.Small.Count;
            RemoveDropAt(drops.IndexOf(pair.Small));
            stackCount--;
        }
    }

    private (Drop Small, Drop Large)? FindNearestPair()
    {
        (Drop, Drop)? found = null;
        var leastDistance = float.MaxValue;
        foreach (var drop in drops)
        {
            if (!CanMerge(drop)) continue;
            foreach (var older in drops)
            {
                // Compare each drop only with the older ones before it, so that each pair is compared once.
                if (older == drop) break;
                if (older.Key != drop.Key) continue;
                var distance = Vector2.DistanceSquared(older.Pos, drop.Pos);
                if (distance >= leastDistance || !CanMerge(older)) continue;
                leastDistance = distance;
                found = older.Count < drop.Count ? (older, drop) : (drop, older);
            }
        }
        return found;
    }

    private static bool CountsTowardsCap(Drop drop) => drop is { Gear: null, IsPlacedByPlayer: false };

    private static bool CanMerge(Drop drop)
    {
        if (!CountsTowardsCap(drop)) return false;
        return GameField.Instance?.Hero is not { } hero || Vector2.Distance(drop.Pos, hero.Object.WorldPosition) >= MinMergeDistanceFromHeroCells;
    }
}
