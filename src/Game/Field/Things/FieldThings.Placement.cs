using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field.Things;

// Chooses where nests and chests stand. This depends only on the world's seed, and on the ground before anybody dug there. Distances are in cells.
public sealed partial class FieldThings
{
    private const int MaxChunksFilledPerFrame = 4;

    private const int MinOpenCellsInChunk = 6;

    /// <summary>
    /// Each decision has its own channel of random numbers, which the generator of the cave doesn't use. Never change the channels.
    /// Otherwise, the saved id of a broken nest would remove a nest that stands elsewhere.
    /// </summary>
    private const int NestChanceRandomChannel = 150, NestSpotRandomChannel = 151, ChestChanceRandomChannel = 160, ChestSpotRandomChannel = 161,
        FirstHiveSpotRandomChannel = 170;

    /// <summary>Letters on the plans of sites. <see cref="Chest"/> contains the letters of barrels and other chests.</summary>
    private const char EliteMonster = 'E', OrdinaryMonster = 'o', MonsterNest = 'n', RichChest = 'c';

    /// <summary>Chunks whose middle is nearer to the camp than this stay empty.</summary>
    private const float MinCampToChunkCells = 24;

    private const float MinCampToThingCells = 16;

    private const float NestChance = 0.14f, ChestChance = 0.12f;

    private const int BeehivesPerChunk = 2, TriesPerBeehive = 10;
    private const float MinCellsBetweenBeehives = 4;

    /// <summary>Loaded chunks whose nests and chests have yet to be placed.</summary>
    private readonly Queue<CellPos> newChunks = new();
    private readonly HashSet<CellPos> placedChunks = [];
    private readonly List<int> openCells = [];
    private readonly List<FieldSites.Site> sitesInChunk = [];

    private void StartPlacement()
    {
        world.ChunkLoaded += OnChunkLoaded;
        world.ChunkUnloaded += OnChunkUnloaded;
        for (var cy = WorldGrid.ChunkMin; cy <= WorldGrid.ChunkMax; cy++)
            for (var cx = WorldGrid.ChunkMin; cx <= WorldGrid.ChunkMax; cx++)
                if (world.IsChunkLoaded(cx, cy)) OnChunkLoaded(cx, cy);
    }

    private void StopPlacement()
    {
        if (field == null) return;
        world.ChunkLoaded -= OnChunkLoaded;
        world.ChunkUnloaded -= OnChunkUnloaded;
    }

    private void OnChunkLoaded(int cx, int cy) => newChunks.Enqueue(new CellPos(cx, cy));

    private void OnChunkUnloaded(int cx, int cy)
    {
        var chunk = new CellPos(cx, cy);
        placedChunks.Remove(chunk);
        Remove(nests, nest => nest.Chunk == chunk);
        Remove(chests, chest => chest.Chunk == chunk && chest.Boss == null);
    }

    private void PlaceThingsInNewChunks()
    {
        for (var i = 0; i < MaxChunksFilledPerFrame && newChunks.TryDequeue(out var chunk); i++)
            if (world.IsChunkLoaded(chunk.X, chunk.Y) && placedChunks.Add(chunk)) PlaceThingsInChunk(chunk);
    }

    private void PlaceThingsInChunk(CellPos chunk)
    {
        int x0 = chunk.X * WorldGrid.ChunkSize, y0 = chunk.Y * WorldGrid.ChunkSize;
        var chunkCenter = new Vector2(x0 + WorldGrid.ChunkSize / 2, y0 + WorldGrid.ChunkSize / 2);
        if (Vector2.Distance(chunkCenter, WorldGenerator.CampCenter) < MinCampToChunkCells) return;
        CollectOpenCells(x0, y0);
        if (openCells.Count < MinOpenCellsInChunk) return;

        var chunkId = $"{chunk.X},{chunk.Y}";
        // nestNumber only makes the ids of the nest and the chest differ. But saves contain these ids, so its formula must never change.
        var nestNumber = Math.Min((int)MathF.Floor(openCells.Count / 55f + 0.5f), 7) + 1;
        var nest = GetChunkRandom(chunk, NestChanceRandomChannel) < NestChance ? FindFreeSpot(chunk, NestSpotRandomChannel) : null;
        if (nest is { } here) AddNest($"{chunkId}:{nestNumber}", here, GetRegion(here), isBeehive: false);
        PlaceBeehives(chunk, chunkId, nest);
        if (GetChunkRandom(chunk, ChestChanceRandomChannel) < ChestChance && FindFreeSpot(chunk, ChestSpotRandomChannel) is { } chest)
            AddChest(new Chest { Id = $"{chunkId}:{nestNumber + 1}", Pos = chest });
        PlaceSites(chunk, x0, y0);
    }

    private void CollectOpenCells(int x0, int y0)
    {
        openCells.Clear();
        for (var indexInChunk = 0; indexInChunk < WorldGrid.ChunkSize * WorldGrid.ChunkSize; indexInChunk++)
        {
            var (x, y) = (x0 + indexInChunk % WorldGrid.ChunkSize, y0 + indexInChunk / WorldGrid.ChunkSize);
            // Dug cells don't count. Otherwise, an opened chest would come back under another id.
            if (world.TryPeek(x, y, out var cell) && !cell.IsSolid && !cell.IsPool && !world.IsBroken(x, y)) openCells.Add(indexInChunk);
        }
    }

    private void PlaceBeehives(CellPos chunk, string chunkId, Vector2? nest)
    {
        // Each hive needs a spot in the hive region, far from the nest and the other hives. Each attempt uses the next channel, to get another spot.
        Span<Vector2> taken = stackalloc Vector2[BeehivesPerChunk + 1];
        var (takenCount, randomChannel) = (0, FirstHiveSpotRandomChannel);
        if (nest is { } nestPosition) taken[takenCount++] = nestPosition;
        for (var bee = 0; bee < BeehivesPerChunk; bee++)
        {
            for (var i = 0; i < TriesPerBeehive; i++, randomChannel++)
            {
                if (FindFreeSpot(chunk, randomChannel) is not { } spot) continue;
                if (GetRegion(spot) != RegionId.Hive || !IsFarFromOtherNests(spot, taken[..takenCount])) continue;
                // Reserve the spot even if the hero has broken this hive. Otherwise, the next hive would move here when the chunk is loaded again.
                taken[takenCount++] = spot;
                AddNest($"{chunkId}:bee{bee}", spot, RegionId.Hive, isBeehive: true);
                break;
            }
        }
    }

    private static bool IsFarFromOtherNests(Vector2 spot, ReadOnlySpan<Vector2> taken)
    {
        foreach (var other in taken)
            if (Vector2.Distance(other, spot) < MinCellsBetweenBeehives) return false;
        return true;
    }

    private void PlaceSites(CellPos chunk, int x0, int y0)
    {
        // Dens, houses and other sites are built from small maps. Each letter on such a map (thing.Ch) is a monster, nest or chest.
        world.Generator.Sites.SitesNear(x0, y0, x0 + WorldGrid.ChunkSize - 1, y0 + WorldGrid.ChunkSize - 1, sitesInChunk);
        foreach (var site in sitesInChunk)
        {
            string[]? monsters = null, lastElite = null;
            foreach (var thing in site.Objs)
            {
                var position = new CellPos(thing.X, thing.Y).Center;
                var isMonster = thing.Ch is EliteMonster or OrdinaryMonster;
                // MonsterSpawner creates the monsters. Things in other chunks are placed when those chunks are loaded.
                if (isMonster || GetChunk(position) != chunk) continue;
                if (thing.Ch == MonsterNest)
                {
                    AddNest(thing.Id, position, site.Region, isBeehive: false);
                    continue;
                }
                // The monsters that must die before the chest appears: all ordinary ones for a rich chest, the last elite monster for that of a den.
                var guardIds = thing.Ch switch
                {
                    Chest.DenOrBossChest => lastElite ??= [.. GetIds(EliteMonster).TakeLast(1)],
                    RichChest => monsters ??= [.. GetIds(OrdinaryMonster)],
                    _ => null,
                };
                AddChest(new Chest
                {
                    Id = thing.Id,
                    Pos = position,
                    // Rich chests have no kind of their own, because Rich marks them.
                    Kind = thing.Ch is Chest.Barrel or Chest.DenOrBossChest ? thing.Ch : Chest.OrdinaryChest,
                    Hp = thing.Ch == Chest.Barrel ? 1 : 2,
                    Rich = thing.Ch == RichChest,
                    BigDen = site.Big,
                    House = thing.Ch == Chest.OrdinaryChest && site.Type == FieldSites.Kind.House,
                    Need = guardIds,
                });
            }

            IEnumerable<string> GetIds(char kind) => site.Objs.Where(o => o.Ch == kind).Select(static o => o.Id);
        }
    }

    private void AddNest(string id, Vector2 spot, RegionId region, bool isBeehive)
    {
        if (!IsGoneForGood(id)) Add(new Nest { Id = id, Pos = spot, Region = region, Bee = isBeehive });
    }

    private void AddChest(Chest chest)
    {
        if (!IsGoneForGood(chest.Id)) Add(chest);
    }

    private bool IsGoneForGood(string? id) => field!.Save?.IsDone(id) == true;

    /// <summary>Returns a random number from 0 to 1 that never changes for a chunk and a channel.</summary>
    private double GetChunkRandom(CellPos chunk, int channel) => world.Generator.Noise.Hash(chunk.X, chunk.Y, channel);

    /// <summary>Returns the middle of a random open cell of the chunk, or null when no nest or chest may stand there.</summary>
    private Vector2? FindFreeSpot(CellPos chunk, int randomChannel)
    {
        var cell = openCells[(int)(GetChunkRandom(chunk, randomChannel) * openCells.Count) % openCells.Count];
        var spot = new Vector2(chunk.X * WorldGrid.ChunkSize + cell % WorldGrid.ChunkSize + 0.5f,
            chunk.Y * WorldGrid.ChunkSize + cell / WorldGrid.ChunkSize + 0.5f);
        return FieldLairs.NearLair(spot) || Vector2.Distance(spot, WorldGenerator.CampCenter) < MinCampToThingCells
            || world.Generator.Sites.InSite(spot.X, spot.Y) || FieldShrineMaps.InShrine(spot.X, spot.Y) ? null : spot;
    }
}
