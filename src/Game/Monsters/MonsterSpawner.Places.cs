using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Monsters;

// Decides which monsters a chunk contains, and where.
public sealed partial class MonsterSpawner
{
    private const int MinFloorCellsToSpawn = 6;
    private const int MaxPackPlacementTries = 16;
    private const int PackTriesAtRandomPositions = 12;
    private const double MinCellsFromPackCenter = 1.3;
    private const int MaxElitePlacementTries = 8;
    private const float SlimeChance = 0.35f;
    private const float JellyPoolSlimeChance = 0.5f;
    private const float MaxJellyPoolDistanceCells = 100;
    private const float GroupCountFactorNearJellyPools = 1.3f;
    private const float MinCellsBetweenPackMembers = 0.8f;
    // A player who continues the game beside a guarded site gets time to look around: guards near the hero sleep at first.
    private const float GameStartPhaseSeconds = 5;
    private const float GuardSleepAtStartSeconds = 3;
    private const float MaxCellsFromHeroToSleepingGuard = 10;

    // Seeds for GetRandomFraction. Groups and attempts add their own number to them, so that each gets another random number.
    private const int EliteChanceSeed = 40, ElitePositionSeed = 41, PackChanceSeed = 200, PackSizeSeed = 300, PackAngleSeed = 400,
        PackShiftXSeed = 500, PackShiftYSeed = 600, PackDistanceSeed = 700;

    private static readonly Vector2 JellyPoolCenter = FieldLairs.Get("slime")!.Center;

    private static readonly CellPos[] NeighbourOffsets = [new(1, 0), new(-1, 0), new(0, 1), new(0, -1), new(1, 1), new(-1, 1), new(1, -1), new(-1, -1)];

    /// <summary>Open cells of the current chunk, each as x + y * ChunkSize. X and y count from the chunk's lower left corner.</summary>
    private readonly List<int> floorCellIndexes = [];
    private readonly List<Vector2> packPositions = [];
    private readonly List<FieldSites.Site> sitesNearChunk = [];

    // The public settings have short names, such as perFloor. This file uses the following clearer names for them.
    private int FloorCellsPerGroup { get => perFloor; set => perFloor = value; }

    private int MaxGroupsPerChunk { get => maxPerChunk; set => maxPerChunk = value; }

    private float PackChance { get => pack; set => pack = value; }

    private float MaxCellsFromPackCenter => spread;

    private float EmptyRadiusAroundCampCells => campFree;

    private void PlaceMonstersOfChunk(CellPos chunk)
    {
        int x0 = chunk.X * WorldGrid.ChunkSize, y0 = chunk.Y * WorldGrid.ChunkSize;
        var middle = new Vector2(x0 + WorldGrid.ChunkSize / 2, y0 + WorldGrid.ChunkSize / 2);
        if (Vector2.Distance(middle, WorldGenerator.CampCenter) < EmptyRadiusAroundCampCells) return;
        floorCellIndexes.Clear();
        for (var index = 0; index < WorldGrid.ChunkSize * WorldGrid.ChunkSize; index++)
            if (IsOpenFloor(x0 + index % WorldGrid.ChunkSize, y0 + index / WorldGrid.ChunkSize)) floorCellIndexes.Add(index);
        if (floorCellIndexes.Count < MinFloorCellsToSpawn) return;

        SetDensityByCampLevel();
        var groupFactor = IsNearJellyPools(middle) ? GroupCountFactorNearJellyPools : 1;
        var maxGroups = (int)MathF.Round(groupFactor * MaxGroupsPerChunk);
        var groups = Math.Min(maxGroups, (int)MathF.Round(groupFactor * (floorCellIndexes.Count / FloorCellsPerGroup)));
        for (var i = 0; i < groups; i++) SpawnGroup(chunk, i);
        SpawnElite(chunk);
        SpawnSiteGuards(chunk);
    }

    /// <summary>Sets how many monsters appear. The higher the level of the camp, the more there are.</summary>
    private void SetDensityByCampLevel()
    {
        var level = UserDataManager.Instance.IsLoaded ? UserDataManager.Instance.Data.Camp.Lv : 1;
        (FloorCellsPerGroup, MaxGroupsPerChunk, PackChance, packSize) = level switch
        {
            <= 3 => (30, 10, 0.15f, (2, 2)),
            <= 6 => (22, 14, 0.3f, (2, 3)),
            <= 9 => (16, 20, 0.4f, (2, 3)),
            _ => (13, 24, 0.5f, (2, 4)),
        };
    }

    /// <summary>Returns a random number from 0 to 1. In the same world, a chunk always gets the same number for the same seed.</summary>
    private double GetRandomFraction(CellPos chunk, int seed) => world!.Generator.Noise.Hash(chunk.X, chunk.Y, 100 + seed);

    private Vector2 PickFloorPosition(CellPos chunk, int seed) =>
        GetCellCenter(chunk, floorCellIndexes[(int)(GetRandomFraction(chunk, seed) * floorCellIndexes.Count) % floorCellIndexes.Count]);

    private static Vector2 GetCellCenter(CellPos chunk, int cellInChunk) =>
        new(chunk.X * WorldGrid.ChunkSize + cellInChunk % WorldGrid.ChunkSize + 0.5f, chunk.Y * WorldGrid.ChunkSize + cellInChunk / WorldGrid.ChunkSize + 0.5f);

    private void SpawnGroup(CellPos chunk, int groupIndex)
    {
        var center = PickFloorPosition(chunk, seed: groupIndex);
        if (!IsSpawnAllowed(center)) return;
        // A group is usually a single monster, and sometimes a pack.
        var size = 1;
        var isPack = GetRandomFraction(chunk, PackChanceSeed + groupIndex) < PackChance;
        if (isPack) size = packSize.Min + (int)(GetRandomFraction(chunk, PackSizeSeed + groupIndex) * (packSize.Max - packSize.Min + 1));
        packPositions.Clear();
        packPositions.Add(center);
        for (var attempt = 0; attempt < MaxPackPlacementTries && packPositions.Count < size; attempt++)
            TryAddToPack(chunk, center, groupIndex, attempt);
        for (var i = 0; i < packPositions.Count; i++)
        {
            var id = $"{chunk.X},{chunk.Y}:m{groupIndex}_{i}";
            if (MustStayDead(id)) continue;
            deadMonsters.Remove(id);
            var region = GetRegionAt(packPositions[i]);
            if (PickMonsterTemplate(region, IsNearJellyPools(packPositions[i])) is not { } mob) continue;
            AddRecord(mob, packPositions[i], chunk, id, region, isAsleep: true);
        }
    }

    private void TryAddToPack(CellPos chunk, Vector2 packCenter, int groupIndex, int attempt)
    {
        // Each attempt in a chunk has its own number, so that it gets other random numbers.
        var attemptSeed = MaxPackPlacementTries * groupIndex + attempt;
        var position = packCenter + (attempt < PackTriesAtRandomPositions ? GetRandomPackOffset(chunk, attemptSeed) : GetOffsetBesidePackCenter(attempt));
        var cell = CellPos.FromPoint(position);
        if (GetChunk(position) != chunk || !IsOpenFloor(cell.X, cell.Y) || !IsSpawnAllowed(position)) return;
        foreach (var other in packPositions)
            if (Vector2.DistanceSquared(position, other) < MinCellsBetweenPackMembers * MinCellsBetweenPackMembers) return;
        // Shift the monster a little, so that packs look less regular.
        var shift = new Vector2((float)(GetRandomFraction(chunk, PackShiftXSeed + attemptSeed) - 0.5),
            (float)(GetRandomFraction(chunk, PackShiftYSeed + attemptSeed) - 0.5));
        packPositions.Add(position + shift * 0.3f);
    }

    private Vector2 GetRandomPackOffset(CellPos chunk, int attemptSeed)
    {
        var (sin, cos) = Math.SinCos(GetRandomFraction(chunk, PackAngleSeed + attemptSeed) * Math.Tau);
        var randomDistance = GetRandomFraction(chunk, PackDistanceSeed + attemptSeed) * (MaxCellsFromPackCenter - MinCellsFromPackCenter);
        var distance = MinCellsFromPackCenter + randomDistance;
        return new Vector2((float)(cos * distance), (float)(sin * distance));
    }

    private static Vector2 GetOffsetBesidePackCenter(int attempt)
    {
        var neighbour = NeighbourOffsets[attempt % NeighbourOffsets.Length];
        return new Vector2(neighbour.X, neighbour.Y) * 0.9f;
    }

    private void SpawnElite(CellPos chunk)
    {
        if (GetRandomFraction(chunk, EliteChanceSeed) >= eliteChance) return;
        // The first open cell decides to which region the elite belongs.
        var region = GetRegionAt(GetCellCenter(chunk, floorCellIndexes[0]));
        if (region?.elite is not { } elite) return;
        for (var attempt = 0; attempt < MaxElitePlacementTries; attempt++)
        {
            // Each attempt uses another seed, and so gets another random cell. Don't change the 7: it would move the elites of all existing caves.
            var position = PickFloorPosition(chunk, ElitePositionSeed + 7 * attempt);
            if (!IsSpawnAllowed(position) || FindFreeSpot(position, GetRadius(elite)) is not { } spot) continue;
            var id = $"{chunk.X},{chunk.Y}:e";
            if (MustStayDead(id)) return;
            deadMonsters.Remove(id);
            AddRecord(elite, spot, chunk, id, region, isAsleep: true);
            return;
        }
    }

    private void SpawnSiteGuards(CellPos chunk)
    {
        int x0 = chunk.X * WorldGrid.ChunkSize, y0 = chunk.Y * WorldGrid.ChunkSize;
        world!.Generator.Sites.SitesNear(x0, y0, x0 + WorldGrid.ChunkSize - 1, y0 + WorldGrid.ChunkSize - 1, sitesNearChunk);
        var field = GameField.Instance!;
        foreach (var site in sitesNearChunk)
        {
            if (FindRegion(site.Region) is not { } region) continue;
            // The things of a site are marked by letters on its map. Those with one of these two letters are monsters that guard the site.
            const char EliteLetter = 'E', MonsterLetter = 'o';
            foreach (var thing in site.Objs)
            {
                var letter = thing.Ch;
                if (letter is not (EliteLetter or MonsterLetter) || field.Save!.IsDead(thing.Id)) continue;
                // A site can reach into several chunks. Each chunk creates only its own monsters.
                var position = new CellPos(thing.X, thing.Y).Center;
                if (GetChunk(position) != chunk) continue;
                var template = letter == EliteLetter ? region.elite : PickMonsterTemplate(region, isNearJellyPools: false);
                if (template == null) continue;
                var record = AddRecord(template, position, chunk, thing.Id, region, isAsleep: true);
                record.IsHouseOrDenGuard = true;
                if (IsNearHeroAtGameStart(position)) record.NoWakeUntil = Clock.Time + GuardSleepAtStartSeconds;
            }
        }
    }

    private static bool IsNearHeroAtGameStart(Vector2 position) => Clock.UnscaledTime - SceneTree.SceneOpenedAt < GameStartPhaseSeconds
        && GameField.Instance?.Hero is { } hero && Vector2.Distance(hero.Object.WorldPosition, position) < MaxCellsFromHeroToSleepingGuard;

    private static bool IsNearJellyPools(Vector2 position) =>
        Vector2.DistanceSquared(position, JellyPoolCenter) < MaxJellyPoolDistanceCells * MaxJellyPoolDistanceCells;

    private static Template? PickMonsterTemplate(Region? region, bool isNearJellyPools)
    {
        if (region == null) return null;
        // Slimes are more frequent near the jelly pools.
        var slimeChance = isNearJellyPools ? JellyPoolSlimeChance : SlimeChance;
        return PickRandom(region.slimes.Length > 0 && Rand.Gameplay.RollChance(slimeChance) ? region.slimes : region.mobs);
    }

    private static Template? PickRandom(Template[] templates) => templates.Length > 0 ? templates[Rand.Gameplay.NextInt(0, templates.Length)] : null;

    private Region? GetRegionAt(Vector2 position)
    {
        var cell = CellPos.FromPoint(position);
        return FindRegion(world!.Generator.RegionAt(cell.X, cell.Y));
    }

    private Region? FindRegion(RegionId id)
    {
        var key = WorldRegions.Get(id).Key;
        foreach (var region in regions)
            if (region.id == key) return region;
        return regions.Length > 0 ? regions[0] : null;
    }

    private bool IsSpawnAllowed(Vector2 position) => Vector2.Distance(position, WorldGenerator.CampCenter) >= nearCamp
        && !FieldLairs.NearLair(position) && !world!.Generator.Sites.InSite(position.X, position.Y) && !FieldShrineMaps.InShrine(position.X, position.Y);

    private bool IsOpenFloor(int x, int y) => world!.TryPeek(x, y, out var cell) && !cell.IsSolid && !cell.IsPool;

    private bool IsSolidOrUnloaded(int x, int y) => !world!.TryPeek(x, y, out var cell) || cell.IsSolid;

    /// <summary>Returns a position close to a point where a body of this radius has room, or null if there is none.</summary>
    /// <param name="ignored">The monster that looks for room. It doesn't block itself.</param>
    private Vector2? FindFreeSpot(Vector2 position, float radius, MonsterRecord? ignored = null)
    {
        if (HasRoom(position, radius, ignored)) return position;
        // Try 16 directions on each ring around the position, from the smallest ring to the largest.
        for (var ring = 1; ring <= 14; ring++)
        {
            for (var step = 0; step < 16; step++)
            {
                var (sin, cos) = MathF.SinCos(step * MathF.Tau / 16);
                var candidate = position + new Vector2(cos, sin) * (ring * 0.1f);
                if (HasRoom(candidate, radius, ignored) && IsPathClear(position, candidate)) return candidate;
            }
        }
        return null;
    }

    /// <summary>Whether a body at this position touches neither a wall nor another monster nor the hero.</summary>
    private bool HasRoom(Vector2 position, float bodyRadius, MonsterRecord? ignored)
    {
        if (world!.IsBodyBlocked(position, bodyRadius)) return false;
        if (GameField.Instance?.Hero is { } hero && Overlap(hero.Object.WorldPosition, Monster.HeroRadius)) return false;
        foreach (var other in records)
            if (other != ignored && Overlap(other.CurrentPosition, other.BodyRadiusCells)) return false;
        return true;

        bool Overlap(Vector2 at, float radius) => Vector2.DistanceSquared(at, position) < (radius + bodyRadius) * (radius + bodyRadius);
    }

    private bool IsPathClear(Vector2 from, Vector2 to)
    {
        // Look for walls at eight points per cell of the path. With fewer points, the path could cut the corner of a wall.
        var steps = (int)MathF.Ceiling(8 * Vector2.Distance(from, to));
        for (var step = 1; step <= steps; step++)
        {
            var cell = CellPos.FromPoint(from + (to - from) * ((float)step / steps));
            if (IsSolidOrUnloaded(cell.X, cell.Y)) return false;
        }
        return true;
    }
}
