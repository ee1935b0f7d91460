using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Monsters;

// Remembers killed and removed monsters, and creates new ones in their place after a while.
public sealed partial class MonsterSpawner
{
    private readonly Dictionary<string, DeadMonster> deadMonsters = [];
    private readonly List<string> idsToRespawn = [];
    private float secondsUntilRespawnCheck;

    private void OnKilled(Monster monster)
    {
        if (!recordsByMonster.Remove(monster, out var record)) return;
        records.Remove(record);
        (record.Owner as MonsterWave)?.CountKill();
        // Monsters that other classes have created, for example for a wave, have no id and don't come back.
        if (string.IsNullOrEmpty(record.Id)) return;
        if (record.IsHouseOrDenGuard) GameField.Instance?.Save?.AddDead(record.Id);
        else ScheduleRespawn(record, Clock.Time + (monster.grade == Grade.Elite ? eliteRespawn : respawn));
    }

    private float MinRespawnCellsFromHero => far;

    private void ScheduleRespawn(MonsterRecord record, Instant respawnAt) =>
        deadMonsters[record.Id!] = new DeadMonster(respawnAt, record.Home, record.Chunk, record.Template);

    private bool MustStayDead(string id) => deadMonsters.TryGetValue(id, out var death) && Clock.Time < death.RespawnAt;

    // New monsters appear outside of the view, away from the hero and from arenas in which a boss is awake.
    private void RespawnDead(GameField field, Vector2 heroAt)
    {
        if (deadMonsters.Count == 0) return;
        var visibleCells = field.FieldCamera?.GetVisibleCells(margin: 2) ?? default;
        idsToRespawn.Clear();
        foreach (var (id, death) in deadMonsters)
        {
            if (Clock.Time < death.RespawnAt || !spawnedChunks.Contains(death.Chunk)) continue;
            var cell = CellPos.FromPoint(death.Position);
            if (visibleCells.Contains(cell.X, cell.Y) || Vector2.Distance(death.Position, heroAt) < MinRespawnCellsFromHero) continue;
            if (!BossFight.NearAwakeArena(death.Position)) idsToRespawn.Add(id);
        }
        foreach (var id in idsToRespawn)
        {
            deadMonsters.Remove(id, out var death);
            var region = GetRegionAt(death.Position);
            // An elite is replaced by the same elite, other monsters by a random one of the region.
            var template = IsElite(death.Template) ? death.Template : PickMonsterTemplate(region, IsNearJellyPools(death.Position)) ?? death.Template;
            AddRecord(template, death.Position, death.Chunk, id, region, isAsleep: true);
        }
    }

    private static bool IsElite(Template template) => template.ReadOnlyInstance.Get<Monster>()?.grade == Grade.Elite;

    private readonly record struct DeadMonster(Instant RespawnAt, Vector2 Position, CellPos Chunk, Template Template);
}
