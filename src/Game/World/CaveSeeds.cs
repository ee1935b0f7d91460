using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World;

/// <summary>
/// Chooses the caves of new games. In one of six worlds, rock or the hardest ore lies right before the only way into a
/// place that the player must reach.
/// </summary>
public static class CaveSeeds
{
    /// <summary>Who gets so many cells away from a place gets anywhere.</summary>
    private const int Away = 60;

    private static readonly CellPos[] Sides = [new(1, 0), new(0, 1), new(-1, 0), new(0, -1)];

    /// <summary>What the player must reach. The last two lairs lie behind gates that open from the plazas.</summary>
    private static readonly CellPos[] Places =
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

    public static int New()
    {
        while (true)
        {
            var seed = Rand.Rules.NextInt(1, int.MaxValue);
            if (CanBePlayed(seed)) return seed;
        }
    }

    /// <summary>Whether ways that can be walked or dug lead from every place out into the cave.</summary>
    public static bool CanBePlayed(int seed)
    {
        var world = new WorldGenerator(seed, CellPos.FromPoint(WorldGenerator.CampCenter), 0);
        return Array.TrueForAll(Places, place => LeadsAway(world, place));
    }

    private static bool LeadsAway(WorldGenerator world, CellPos from)
    {
        var seen = new HashSet<CellPos> { from };
        var next = new PriorityQueue<CellPos, int>();
        next.Enqueue(from, 0);
        while (next.TryDequeue(out var at, out var gone))
        {
            if (gone <= -Away) return true;
            foreach (var side in Sides)
            {
                var to = at + side;
                if (seen.Add(to) && IsPassable(world.BaseCell(to.X, to.Y)))
                    next.Enqueue(to, -Math.Max(Math.Abs(to.X - from.X), Math.Abs(to.Y - from.Y)));
            }
        }
        return false;
    }

    /// <summary>Open ground, or a wall that the region's pick breaks; some ore needs a better one.</summary>
    private static bool IsPassable(CellData cell) => cell.IsSolid ? cell.IsBreakable && !cell.IsOre : !cell.IsPool;
}
