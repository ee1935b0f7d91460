using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field.Things;

// Where nests and chests stand: a function of the world's seed and the ground of the chunk before anybody dug there.
public sealed partial class FieldThings
{
    private const int ChunksPerFrame = 4, LeastFloor = 6, Channel = 100;
    private const float CampChunks = 24, CampSpots = 16;

    private const float NestChance = 0.14f, ChestChance = 0.12f;

    /// <summary>How many beehives a chunk of the hive has, how often each looks for a place, and how far apart they are.</summary>
    private const int BeeNests = 2, BeeTries = 10;
    private const float BeeGap = 4;

    /// <summary>Chunks that wait for their things.</summary>
    private readonly Queue<CellPos> pending = new();
    private readonly HashSet<CellPos> spawned = [];
    private readonly List<int> floors = [];
    private readonly List<FieldSites.Site> siteScratch = [];

    private void InitPlacement()
    {
        world.ChunkLoaded += OnChunkLoaded;
        world.ChunkUnloaded += OnChunkUnloaded;
        for (var cy = WorldGrid.ChunkMin; cy <= WorldGrid.ChunkMax; cy++)
            for (var cx = WorldGrid.ChunkMin; cx <= WorldGrid.ChunkMax; cx++)
                if (world.IsChunkLoaded(cx, cy)) OnChunkLoaded(cx, cy);
    }

    private void EndPlacement()
    {
        if (field == null) return;
        world.ChunkLoaded -= OnChunkLoaded;
        world.ChunkUnloaded -= OnChunkUnloaded;
    }

    private void OnChunkLoaded(int cx, int cy) => pending.Enqueue(new CellPos(cx, cy));

    private void OnChunkUnloaded(int cx, int cy)
    {
        var chunk = new CellPos(cx, cy);
        spawned.Remove(chunk);
        Remove(nests, nest => nest.Chunk == chunk);
        Remove(chests, chest => chest.Chunk == chunk && chest.Boss == null);
    }

    private void PlaceNew()
    {
        for (var i = 0; i < ChunksPerFrame && pending.TryDequeue(out var chunk); i++)
            if (world.IsChunkLoaded(chunk.X, chunk.Y) && spawned.Add(chunk)) Place(chunk);
    }

    private void Place(CellPos chunk)
    {
        int x0 = chunk.X * WorldGrid.ChunkSize, y0 = chunk.Y * WorldGrid.ChunkSize;
        if (Vector2.Distance(new Vector2(x0 + 16, y0 + 16), WorldGenerator.CampCenter) < CampChunks) return;
        floors.Clear();
        for (var i = 0; i < WorldGrid.ChunkSize * WorldGrid.ChunkSize; i++)
        {
            var (x, y) = (x0 + i % WorldGrid.ChunkSize, y0 + i / WorldGrid.ChunkSize);
            // What was dug doesn't count: an opened chest would be back under another name.
            if (world.TryPeek(x, y, out var cell) && !cell.IsSolid && !cell.IsPool && !world.IsBroken(x, y)) floors.Add(i);
        }
        if (floors.Count < LeastFloor) return;

        // Saves know nests and chests by these ids.
        var size = Math.Min((int)MathF.Floor(floors.Count / 55f + 0.5f), 7);
        var name = $"{chunk.X},{chunk.Y}";
        var nest = Draw(chunk, 50) < NestChance ? Spot(chunk, 51) : null;
        if (nest is { } here) AddNest($"{name}:{size + 1}", here, RegionAt(here), bee: false);
        PlaceBees(chunk, name, nest);
        if (Draw(chunk, 60) < ChestChance && Spot(chunk, 61) is { } chest)
            AddChest(new Chest { Id = $"{name}:{size + 2}", Pos = chest });
        PlaceSites(chunk, x0, y0);
    }

    private void PlaceBees(CellPos chunk, string name, Vector2? nest)
    {
        // Places that are gone for good count too, or hives would move when one is broken.
        Span<Vector2> taken = stackalloc Vector2[BeeNests + 1];
        var (count, draw) = (0, 70);
        if (nest is { } there) taken[count++] = there;
        for (var bee = 0; bee < BeeNests; bee++)
        {
            for (var i = 0; i < BeeTries; i++, draw++)
            {
                if (Spot(chunk, draw) is not { } spot || RegionAt(spot) != RegionId.Hive || !IsFree(spot, taken[..count])) continue;
                taken[count++] = spot;
                AddNest($"{name}:bee{bee}", spot, RegionId.Hive, bee: true);
                break;
            }
        }
    }

    private static bool IsFree(Vector2 spot, ReadOnlySpan<Vector2> taken)
    {
        foreach (var other in taken)
            if (Vector2.Distance(other, spot) < BeeGap) return false;
        return true;
    }

    private void PlaceSites(CellPos chunk, int x0, int y0)
    {
        world.Generator.Sites.SitesNear(x0, y0, x0 + WorldGrid.ChunkSize - 1, y0 + WorldGrid.ChunkSize - 1, siteScratch);
        foreach (var site in siteScratch)
        {
            string[]? guards = null, last = null;
            foreach (var thing in site.Objs)
            {
                var at = new CellPos(thing.X, thing.Y).Center;
                if (thing.Ch is 'E' or 'o' || ChunkOf(at) != chunk) continue;
                if (thing.Ch == 'n')
                {
                    AddNest(thing.Id, at, site.Region, bee: false);
                    continue;
                }
                AddChest(new Chest
                {
                    Id = thing.Id,
                    Pos = at,
                    Kind = thing.Ch is 'J' or 'B' ? thing.Ch : 'C',
                    Hp = thing.Ch == 'J' ? 1 : 2,
                    Rich = thing.Ch == 'c',
                    BigDen = site.Big,
                    House = thing.Ch == 'C' && site.Type == FieldSites.Kind.House,
                    Need = thing.Ch switch
                    {
                        'B' => last ??= [.. Guards('E').TakeLast(1)],
                        'c' => guards ??= [.. Guards('o')],
                        _ => null,
                    },
                });
            }

            IEnumerable<string> Guards(char kind) => site.Objs.Where(o => o.Ch == kind).Select(static o => o.Id);
        }
    }

    private void AddNest(string id, Vector2 spot, RegionId region, bool bee)
    {
        if (!IsDone(id)) Add(new Nest { Id = id, Pos = spot, Region = region, Bee = bee });
    }

    private void AddChest(Chest chest)
    {
        if (!IsDone(chest.Id)) Add(chest);
    }

    private bool IsDone(string? id) => field!.Save?.IsDone(id) == true;

    /// <summary>A decision about a chunk.</summary>
    private double Draw(CellPos chunk, int k) => world.Generator.Noise.Hash(chunk.X, chunk.Y, Channel + k);

    /// <summary>Some open cell of the chunk, or null when nothing may stand there.</summary>
    private Vector2? Spot(CellPos chunk, int k)
    {
        var cell = floors[(int)(Draw(chunk, k) * floors.Count) % floors.Count];
        var spot = new Vector2(chunk.X * WorldGrid.ChunkSize + cell % WorldGrid.ChunkSize + 0.5f,
            chunk.Y * WorldGrid.ChunkSize + cell / WorldGrid.ChunkSize + 0.5f);
        return FieldLairs.NearLair(spot) || Vector2.Distance(spot, WorldGenerator.CampCenter) < CampSpots
            || world.Generator.Sites.InSite(spot.X, spot.Y) || FieldShrineMaps.InShrine(spot.X, spot.Y) ? null : spot;
    }
}
