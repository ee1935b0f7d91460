using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Drops;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Monsters;

// Creates monsters for nests, shrines, elites and bosses. These owners can count and remove their monsters.
public sealed partial class MonsterSpawner
{
    /// <summary>Creates a random monster of a region. It is awake.</summary>
    /// <param name="owner">Object to which the monster belongs. Pass it to <see cref="CountOwned"/> to find the monster again.</param>
    public Monster? SpawnKid(RegionId regionId, Vector2 pos, CellPos chunk, object? owner)
    {
        var region = FindRegion(regionId);
        return SpawnAwake(PickMonsterTemplate(region, isNearJellyPools: false), region, pos, chunk, owner);
    }

    /// <summary>Creates one of the named kinds if any of them lives in the region, otherwise a random monster of the region.</summary>
    public Monster? SpawnKidOf(string[] mobNames, RegionId regionId, Vector2 pos, CellPos chunk, object? owner)
    {
        var region = FindRegion(regionId);
        var matching = Array.FindAll(region?.mobs ?? [], t => Array.IndexOf(mobNames, MobDropBalance.MobName(t.Name)) >= 0);
        if (matching.Length == 0) return SpawnKid(regionId, pos, chunk, owner);
        return SpawnAwake(PickRandom(matching), region, pos, chunk, owner);
    }

    /// <summary>
    /// Creates a monster of a certain kind with the strength of the given region, even if the kind lives elsewhere. Returns null if there
    /// is no such kind. Slimes can't be created in this way.
    /// </summary>
    public Monster? SpawnRig(string kind, bool elite, RegionId regionId, Vector2 pos, object? owner)
    {
        var name = elite ? $"Monster_{kind}_Elite" : "Monster_" + kind;
        foreach (var homeRegion in regions)
        {
            var found = FindByName(homeRegion.mobs, name) ?? (homeRegion.elite?.Name == name ? homeRegion.elite : null);
            if (found != null) return SpawnAwake(found, FindRegion(regionId), pos, GetChunk(pos), owner);
        }
        return null;
    }

    /// <summary>Creates a helper of a boss or an elite. If there is no template with this name, the helper is a slime of the region.</summary>
    public Monster? SpawnMinion(string templateName, RegionId regionId, Vector2 pos, object? owner)
    {
        Template? found = null;
        // The kind may live in another region than the one in which the helper appears.
        foreach (var homeRegion in regions)
        {
            found = FindByName(homeRegion.slimes, templateName) ?? FindByName(homeRegion.mobs, templateName);
            if (found != null) break;
        }
        var region = FindRegion(regionId);
        var template = found ?? region?.slimes.FirstOrDefault();
        return SpawnAwake(template, region, pos, GetChunk(pos), owner, isMinion: true);
    }

    public void RemoveOwned(object owner)
    {
        // Removing a monster may remove others from the list, too. Math.Min keeps the index within the list.
        for (var i = records.Count - 1; i >= 0; i = Math.Min(i, records.Count) - 1)
            if (records[i].Owner == owner && records[i].Instance is not { IsDead: true }) RemoveRecordAndMonster(i);
    }

    public void OwnedPositions(object owner, List<Vector2> positions)
    {
        positions.Clear();
        foreach (var record in records)
            if (record.Owner == owner) positions.Add(record.CurrentPosition);
    }

    /// <summary>Returns the number of monsters that belong to this owner, including those far from the hero.</summary>
    public int CountOwned(object owner)
    {
        var count = 0;
        foreach (var record in records)
            if (record.Owner == owner) count++;
        return count;
    }

    internal int SummonedMonsterCount => records.Count(static r => r.Owner != null);

    /// <summary>Removes the monsters in an area. New ones appear there when the hero has left. Guards of houses and dens stay.</summary>
    public void ClearNear(Func<Vector2, bool> isNear)
    {
        for (var i = records.Count - 1; i >= 0; i--)
        {
            var record = records[i];
            if (record.IsHouseOrDenGuard || record.Instance is { IsDead: true } || !isNear(record.CurrentPosition)) continue;
            // Monsters come back as soon as the hero has left, unless other code has created them. Those have no id.
            if (!string.IsNullOrEmpty(record.Id)) ScheduleRespawn(record, Clock.Time);
            RemoveRecordAndMonster(i);
        }
    }

    /// <summary>For developers: creates an awake monster beside the hero. An index that is too large means the last region or monster.</summary>
    public Monster? DebugSpawn(Vector2 offset, int regionIndex, int mobIndex)
    {
        if (GameField.Instance?.Hero is not { } hero || regions.Length == 0) return null;
        var region = regions[Math.Clamp(regionIndex, 0, regions.Length - 1)];
        if (region.mobs.Length == 0) return null;
        var position = hero.Object.WorldPosition + offset;
        return SpawnAwake(region.mobs[Math.Clamp(mobIndex, 0, region.mobs.Length - 1)], region, position, GetChunk(position), owner: null);
    }

    private static Template? FindByName(Template[] templates, string name) => Array.FindLast(templates, t => t.Name == name);

    private Monster? SpawnAwake(Template? template, Region? region, Vector2 pos, CellPos chunk, object? owner, bool isMinion = false)
    {
        if (template == null || world == null) return null;
        var record = AddRecord(template, pos, chunk, null, region, isAsleep: false);
        record.Owner = owner;
        record.IsMinion = isMinion;
        return CreateMonsterFor(record);
    }
}
