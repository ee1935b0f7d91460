using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World;

/// <summary>
/// Chooses the seeds of new caves. About one seed in six is unusable, because rock or the hardest ore blocks the only way
/// into a place that the player must reach.
/// </summary>
public static class CaveSeeds
{
    /// <summary>A place counts as open, not walled in, if the player can get this many cells away from it.</summary>
    private const int MinReachableDistanceCells = 60;

    private static readonly CellPos[] Sides = [new(1, 0), new(0, 1), new(-1, 0), new(0, -1)];

    /// <summary>
    /// Places that the player must reach. The last two lairs lie behind closed gates, so the plazas in front of these gates are included instead.
    /// </summary>
    private static readonly CellPos[] PlacesHeroMustReach =
    [
        .. from lair in FieldLairs.All
           where lair.Id is not ("sanctuary" or "twins")
           select new CellPos(lair.X, lair.Y),
        .. from map in (FieldShrineMaps.Map[])
           [
               .. FieldShrineMaps.Shrines, .. FieldShrineMaps.Frosts, .. FieldShrineMaps.Altars,
               FieldShrineMaps.Plaza, FieldShrineMaps.HellPlaza,
           ]
           select CellPos.FromPoint(new(map.Ax, map.Ay)),
        .. from site in FieldShrineMaps.HellSites select new CellPos(site.X0 + site.Rooms[0].X, site.Y0 + site.Rooms[0].Y),
    ];

    public static int PickPlayableSeed()
    {
        while (true)
        {
            var seed = Rand.Gameplay.NextInt(1, int.MaxValue);
            if (CanBePlayed(seed)) return seed;
        }
    }

    /// <summary>Whether the player can walk or dig from every required place out into the cave.</summary>
    public static bool CanBePlayed(int seed)
    {
        var world = new WorldGenerator(seed, CellPos.FromPoint(WorldGenerator.CampCenter), 0);
        return Array.TrueForAll(PlacesHeroMustReach, place => CanGetFarFrom(world, place));
    }

    private static bool CanGetFarFrom(WorldGenerator world, CellPos start)
    {
        var seen = new HashSet<CellPos> { start };
        // The queue returns the lowest priority first. Use negative distances, so that the cell farthest from the start comes first.
        var open = new PriorityQueue<CellPos, int>();
        open.Enqueue(start, 0);
        while (open.TryDequeue(out var cell, out var negativeDistance))
        {
            if (negativeDistance <= -MinReachableDistanceCells) return true;
            foreach (var side in Sides)
            {
                var next = cell + side;
                if (seen.Add(next) && IsPassable(world.BaseCell(next.X, next.Y)))
                    open.Enqueue(next, -Math.Max(Math.Abs(next.X - start.X), Math.Abs(next.Y - start.Y)));
            }
        }
        return false;
    }

    /// <summary>
    /// Whether the cell is open ground or a breakable wall. Ore doesn't count, because some of it needs a better pick than the walls around it.
    /// </summary>
    private static bool IsPassable(CellData cell) => cell.IsSolid ? cell.IsBreakable && !cell.IsOre : !cell.IsPool;
}
