namespace Lampwarren.Game.Field.Loot;

// Nothing on the ground is ever lost, however much lies there: what was left behind moves together.
public sealed partial class FieldDrops
{
    /// <summary>Stacks of materials that were left behind. Gear and what the player laid down aren't counted and never move.</summary>
    public const int Cap = 200;

    /// <summary>How near the hero nothing moves: he may be making room in the bag for it.</summary>
    private const float StayNear = 6;

    /// <summary>
    /// Of the two stacks of one kind that lie nearest to each other, the smaller goes to the larger: that's the one he comes
    /// back for.
    /// </summary>
    private void JoinNeighbours()
    {
        var over = -Cap;
        foreach (var drop in drops)
            if (WasLeft(drop)) over++;
        for (; over > 0 && Neighbours() is var (small, large); over--)
        {
            large.N += small.N;
            Remove(drops.IndexOf(small));
        }
    }

    private (Drop Small, Drop Large)? Neighbours()
    {
        (Drop, Drop)? found = null;
        var least = float.MaxValue;
        foreach (var drop in drops)
        {
            if (!MayMove(drop)) continue;
            foreach (var older in drops)
            {
                if (older == drop) break;
                if (older.Key != drop.Key) continue;
                var away = Vector2.DistanceSquared(older.Pos, drop.Pos);
                if (away >= least || !MayMove(older)) continue;
                least = away;
                found = older.N < drop.N ? (older, drop) : (drop, older);
            }
        }
        return found;
    }

    private static bool WasLeft(Drop drop) => drop is { Gear: null, Laid: false };

    private static bool MayMove(Drop drop) =>
        WasLeft(drop) && !(GameField.Instance?.Hero is { } hero && Vector2.Distance(drop.Pos, hero.Object.WorldPosition) < StayNear);
}
