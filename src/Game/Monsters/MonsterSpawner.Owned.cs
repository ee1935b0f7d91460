using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Drops;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Monsters;

// Monsters that somebody calls up and keeps an eye on: nests, shrines, elites, bosses.
public sealed partial class MonsterSpawner
{
    /// <summary>Any monster of a region.</summary>
    /// <param name="owner">Finds it again; see <see cref="CountOwned"/>.</param>
    public Monster? SpawnKid(RegionId regionId, Vector2 pos, CellPos chunk, object? owner)
    {
        var region = RegionByKey(WorldRegions.Get(regionId).Key);
        return SpawnAwake(PickMob(region, FarFromJellyPools), region, pos, chunk, owner);
    }

    /// <summary>One of these kinds if the region has any of them, else any of the region's.</summary>
    public Monster? SpawnKidOf(string[] mobNames, RegionId regionId, Vector2 pos, CellPos chunk, object? owner)
    {
        var region = RegionByKey(WorldRegions.Get(regionId).Key);
        var some = Array.FindAll(region?.mobs ?? [], t => Array.IndexOf(mobNames, MobDropBalance.MobName(t.Name)) >= 0);
        if (some.Length == 0) return SpawnKid(regionId, pos, chunk, owner);
        return SpawnAwake(PickRandom(some), region, pos, chunk, owner);
    }

    /// <summary>A certain kind, wherever it lives, as strong as the region given. Slimes aren't found.</summary>
    public Monster? SpawnRig(string rig, bool elite, RegionId regionId, Vector2 pos, object? owner)
    {
        var name = elite ? $"Monster_{rig}_Elite" : "Monster_" + rig;
        foreach (var region in regions)
        {
            var found = FindByName(region.mobs, name) ?? (region.elite?.Name == name ? region.elite : null);
            if (found != null) return SpawnAwake(found, RegionByKey(WorldRegions.Get(regionId).Key), pos, ChunkOf(pos), owner);
        }
        return null;
    }

    /// <summary>A helper of a boss or an elite, by its template's name; a slime of the region when there is none.</summary>
    public Monster? SpawnMinion(string templateName, RegionId regionId, Vector2 pos, object? owner)
    {
        var home = RegionByKey(WorldRegions.Get(regionId).Key);
        Template? found = null;
        foreach (var region in regions)
        {
            found = FindByName(region.slimes, templateName) ?? FindByName(region.mobs, templateName);
            if (found != null) break;
        }
        return SpawnAwake(found ?? home?.slimes.FirstOrDefault(), home, pos, ChunkOf(pos), owner, noLoot: true);
    }

    public void RemoveOwned(object owner)
    {
        for (var i = records.Count - 1; i >= 0; i = Math.Min(i, records.Count) - 1)
            if (records[i].Owner == owner && records[i].Instance is not { IsDead: true }) Remove(i);
    }

    public void OwnedPositions(object owner, List<Vector2> positions)
    {
        positions.Clear();
        foreach (var record in records)
            if (record.Owner == owner) positions.Add(record.CurrentPosition);
    }

    /// <summary>Those far away count too.</summary>
    public int CountOwned(object owner)
    {
        var count = 0;
        foreach (var record in records)
            if (record.Owner == owner) count++;
        return count;
    }

    /// <summary>All that somebody called up.</summary>
    internal int TotalOwnedCount => records.Count(static r => r.Owner != null);

    /// <summary>Sends away whoever stands there. They come back when the hero has left.</summary>
    public void ClearNear(Func<Vector2, bool> isNear)
    {
        for (var i = records.Count - 1; i >= 0; i--)
        {
            var record = records[i];
            if (record.Site || record.Instance is { IsDead: true } || !isNear(record.CurrentPosition)) continue;
            if (!string.IsNullOrEmpty(record.Id)) ScheduleRespawn(record, Clock.Time);
            Remove(i);
        }
    }

    /// <summary>For developers: an awake monster beside the hero. Numbers beyond the lists give the last one.</summary>
    public Monster? DebugSpawn(Vector2 offset, int regionIndex, int mobIndex)
    {
        if (GameField.Instance?.Hero is not { } hero || regions.Length == 0) return null;
        var region = regions[Math.Clamp(regionIndex, 0, regions.Length - 1)];
        if (region.mobs.Length == 0) return null;
        var at = hero.Object.WorldPosition + offset;
        return SpawnAwake(region.mobs[Math.Clamp(mobIndex, 0, region.mobs.Length - 1)], region, at, ChunkOf(at), null);
    }

    private static Template? FindByName(Template[] templates, string name) => Array.FindLast(templates, t => t.Name == name);

    private Monster? SpawnAwake(Template? template, Region? region, Vector2 pos, CellPos chunk, object? owner, bool noLoot = false)
    {
        if (template == null || world == null) return null;
        var record = AddRecord(template, pos, chunk, null, region, isAsleep: false);
        record.Owner = owner;
        record.NoLoot = noLoot;
        return Attach(record);
    }
}
