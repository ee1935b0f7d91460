using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Monsters;

// Who stands where in a chunk.
public sealed partial class MonsterSpawner
{
    private const int LeastFloor = 6, PackTries = 16, EliteTries = 8;
    private const float SlimeRate = 0.35f, JellySlimeRate = 0.5f, JellyRange = 100, JellyTimes = 1.3f, Apart = 0.8f;
    /// <summary>Who goes on in a site may look round: for so long after the start, those that appear so near him sleep on.</summary>
    private const float Grace = 5, GraceSleep = 3, GraceRange = 10;

    private static readonly Vector2 JellyAt = FieldLairs.Get("slime")!.Center;

    /// <summary>For places that have nothing to do with the jelly pools.</summary>
    private static readonly Vector2 Nowhere = new(-9999);

    private static readonly CellPos[] Near =
        [new(1, 0), new(-1, 0), new(0, 1), new(0, -1), new(1, 1), new(-1, 1), new(1, -1), new(-1, -1)];

    private readonly List<int> floor = [];
    private readonly List<Vector2> points = [];
    private readonly List<FieldSites.Site> sites = [];

    private void SpawnChunk(CellPos chunk)
    {
        int x0 = chunk.X * WorldGrid.ChunkSize, y0 = chunk.Y * WorldGrid.ChunkSize;
        var middle = new Vector2(x0 + WorldGrid.ChunkSize / 2, y0 + WorldGrid.ChunkSize / 2);
        if (Vector2.Distance(middle, WorldGenerator.CampCenter) < campFree) return;
        floor.Clear();
        for (var n = 0; n < WorldGrid.ChunkSize * WorldGrid.ChunkSize; n++)
            if (Open(x0 + n % WorldGrid.ChunkSize, y0 + n / WorldGrid.ChunkSize)) floor.Add(n);
        if (floor.Count < LeastFloor) return;

        ApplyCampStage();
        var more = InJelly(middle) ? JellyTimes : 1;
        var groups = Math.Min((int)MathF.Round(more * maxPerChunk), (int)MathF.Round(more * (floor.Count / perFloor)));
        for (var j = 0; j < groups; j++) SpawnGroup(chunk, j);
        SpawnElite(chunk);
        SpawnSiteMobs(chunk);
    }

    /// <summary>The caves fill up as the camp grows.</summary>
    private void ApplyCampStage()
    {
        var level = UserDataManager.Instance.IsLoaded ? UserDataManager.Instance.Data.Camp.Lv : 1;
        (perFloor, maxPerChunk, pack, packCount) = level switch
        {
            <= 3 => (30, 10, 0.15f, (2, 2)),
            <= 6 => (22, 14, 0.3f, (2, 3)),
            <= 9 => (16, 20, 0.4f, (2, 3)),
            _ => (13, 24, 0.5f, (2, 4)),
        };
    }

    /// <summary>A decision about a chunk: the same for ever in a world.</summary>
    private double Draw(CellPos chunk, int k) => world!.Generator.Noise.Hash(chunk.X, chunk.Y, 100 + k);

    private Vector2 FloorCell(CellPos chunk, int k)
    {
        var n = floor[(int)(Draw(chunk, k) * floor.Count) % floor.Count];
        return new Vector2(chunk.X * WorldGrid.ChunkSize + n % WorldGrid.ChunkSize + 0.5f,
            chunk.Y * WorldGrid.ChunkSize + n / WorldGrid.ChunkSize + 0.5f);
    }

    private void SpawnGroup(CellPos chunk, int j)
    {
        var center = FloorCell(chunk, j);
        if (!MayStand(center)) return;
        var size = 1;
        if (Draw(chunk, 200 + j) < pack)
            size = packCount.Min + (int)(Draw(chunk, 300 + j) * (packCount.Max - packCount.Min + 1));
        points.Clear();
        points.Add(center);
        for (var i = 0; i < PackTries && points.Count < size; i++) AddToPack(chunk, center, 16 * j + i, i);
        for (var k = 0; k < points.Count; k++)
        {
            var id = $"{chunk.X},{chunk.Y}:m{j}_{k}";
            if (!IsBack(id)) continue;
            var region = RegionAt(points[k]);
            if (PickMob(region, points[k]) is not { } mob) continue;
            AddRecord(mob, points[k], chunk, id, region, sleep: true);
        }
    }

    private void AddToPack(CellPos chunk, Vector2 center, int channel, int i)
    {
        Vector2 offset;
        if (i < 12)
        {
            var (sin, cos) = Math.SinCos(Draw(chunk, 400 + channel) * Math.Tau);
            var away = 1.3 + Draw(chunk, 700 + channel) * (spread - 1.3);
            offset = new Vector2((float)(cos * away), (float)(sin * away));
        }
        else
        {
            offset = new Vector2(Near[i % 8].X, Near[i % 8].Y) * 0.9f;
        }
        var q = center + offset;
        var cell = CellPos.FromPoint(q);
        if (ChunkOf(q) != chunk || !Open(cell.X, cell.Y) || !MayStand(q)) return;
        foreach (var other in points)
            if (Vector2.DistanceSquared(q, other) < Apart * Apart) return;
        points.Add(q + new Vector2((float)(Draw(chunk, 500 + channel) - 0.5), (float)(Draw(chunk, 600 + channel) - 0.5)) * 0.3f);
    }

    private void SpawnElite(CellPos chunk)
    {
        if (Draw(chunk, 40) >= eliteChance) return;
        var x0 = chunk.X * WorldGrid.ChunkSize + floor[0] % WorldGrid.ChunkSize;
        var y0 = chunk.Y * WorldGrid.ChunkSize + floor[0] / WorldGrid.ChunkSize;
        var region = RegionAt(new CellPos(x0, y0).Center);
        if (region?.elite is not { } elite) return;
        for (var t = 0; t < EliteTries; t++)
        {
            var p = FloorCell(chunk, 41 + 7 * t);
            if (!MayStand(p) || FreeSpot(p, RadiusOf(elite)) is not { } spot) continue;
            var id = $"{chunk.X},{chunk.Y}:e";
            if (IsBack(id)) AddRecord(elite, spot, chunk, id, region, sleep: true);
            return;
        }
    }

    private void SpawnSiteMobs(CellPos chunk)
    {
        int x0 = chunk.X * WorldGrid.ChunkSize, y0 = chunk.Y * WorldGrid.ChunkSize;
        world!.Generator.Sites.SitesNear(x0, y0, x0 + WorldGrid.ChunkSize - 1, y0 + WorldGrid.ChunkSize - 1, sites);
        var field = GameField.Instance!;
        foreach (var site in sites)
        {
            if (RegionByKey(WorldRegions.Get(site.Region).Key) is not { } region) continue;
            foreach (var thing in site.Objs)
            {
                if (thing.Ch is not ('E' or 'o') || field.Save!.IsDead(thing.Id)) continue;
                var at = new CellPos(thing.X, thing.Y).Center;
                if (ChunkOf(at) != chunk) continue;
                if ((thing.Ch == 'E' ? region.elite : PickMob(region, Nowhere)) is not { } template) continue;
                var record = AddRecord(template, at, chunk, thing.Id, region, sleep: true);
                record.Site = true;
                if (Begins(at)) record.NoWakeUntil = Clock.Time + GraceSleep;
            }
        }
    }

    /// <summary>The game has just begun, with the hero near this place.</summary>
    private static bool Begins(Vector2 at) => Clock.UnscaledTime - SceneTree.SceneOpenedAt < Grace
        && GameField.Instance?.Hero is { } hero && Vector2.Distance(hero.Object.WorldPosition, at) < GraceRange;

    private static bool InJelly(Vector2 p) => Vector2.DistanceSquared(p, JellyAt) < JellyRange * JellyRange;

    private static Template? PickMob(Region? region, Vector2 home)
    {
        if (region == null) return null;
        if (region.slimes.Length > 0 && Rand.Rules.RollChance(InJelly(home) ? JellySlimeRate : SlimeRate)) return AnyOf(region.slimes);
        return AnyOf(region.mobs);
    }

    private static Template? AnyOf(Template[] some) => some.Length > 0 ? some[Rand.Rules.NextInt(0, some.Length)] : null;

    private Region? RegionAt(Vector2 p)
    {
        var cell = CellPos.FromPoint(p);
        return RegionByKey(WorldRegions.Get(world!.Generator.RegionAt(cell.X, cell.Y)).Key);
    }

    private Region? RegionByKey(string key)
    {
        foreach (var region in regions)
            if (region.id == key) return region;
        return regions.Length > 0 ? regions[0] : null;
    }

    // Ground.

    private bool MayStand(Vector2 p) => Vector2.Distance(p, WorldGenerator.CampCenter) >= nearCamp
        && !FieldLairs.NearLair(p) && !world!.Generator.Sites.InSite(p.X, p.Y) && !FieldShrineMaps.InShrine(p.X, p.Y);

    private bool Open(int x, int y) => world!.TryPeek(x, y, out var cell) && !cell.IsSolid && !cell.IsPool;

    private bool Block(int x, int y) => !world!.TryPeek(x, y, out var cell) || cell.IsSolid;

    /// <summary>The nearest place around a point where a body of this radius has room.</summary>
    /// <param name="who">Isn't in its own way.</param>
    private Vector2? FreeSpot(Vector2 p, float r, MonsterRecord? who = null)
    {
        if (HasRoom(p, r, who)) return p;
        for (var ring = 1; ring <= 14; ring++)
        {
            for (var step = 0; step < 16; step++)
            {
                var (sin, cos) = MathF.SinCos(step * MathF.Tau / 16);
                var q = p + new Vector2(cos, sin) * (ring * 0.1f);
                if (HasRoom(q, r, who) && PathClear(p, q)) return q;
            }
        }
        return null;
    }

    /// <summary>No wall is in its way, and nobody stands there, neither another monster nor the hero.</summary>
    private bool HasRoom(Vector2 p, float r, MonsterRecord? who)
    {
        if (world!.IsBodyBlocked(p, r)) return false;
        if (GameField.Instance?.Hero is { } hero && Overlap(hero.Object.WorldPosition, Monster.HeroRadius)) return false;
        foreach (var other in records)
            if (other != who && Overlap(other.Place, other.Radius)) return false;
        return true;

        bool Overlap(Vector2 at, float radius) => Vector2.DistanceSquared(at, p) < (radius + r) * (radius + r);
    }

    private bool PathClear(Vector2 a, Vector2 b)
    {
        var n = (int)MathF.Ceiling(8 * Vector2.Distance(a, b));
        for (var s = 1; s <= n; s++)
        {
            var cell = CellPos.FromPoint(a + (b - a) * ((float)s / n));
            if (Block(cell.X, cell.Y)) return false;
        }
        return true;
    }
}
