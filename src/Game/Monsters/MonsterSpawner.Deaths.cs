using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Monsters;

// Who was killed or sent away, and when somebody stands there again.
public sealed partial class MonsterSpawner
{
    private readonly Dictionary<string, DeadMonster> deadMonsters = [];
    private readonly List<string> idsToRespawn = [];
    private float respawnTimer;

    private void OnKilled(Monster monster)
    {
        if (!byInstance.Remove(monster, out var record)) return;
        records.Remove(record);
        (record.Owner as MonsterWave)?.CountKill();
        if (string.IsNullOrEmpty(record.Id)) return;
        if (record.Site) GameField.Instance?.Save?.AddDead(record.Id);
        else ScheduleRespawn(record, Clock.Time + (monster.grade == Grade.Elite ? eliteRespawn : respawn));
    }

    private void ScheduleRespawn(MonsterRecord record, Instant until) =>
        deadMonsters[record.Id!] = new DeadMonster(until, record.Home, record.Chunk, record.Template);

    /// <summary>Whether somebody may stand at this place when its chunk is filled.</summary>
    private bool TryForgetDeath(string id)
    {
        if (deadMonsters.TryGetValue(id, out var one) && Clock.Time < one.RespawnAt) return false;
        deadMonsters.Remove(id);
        return true;
    }

    private void RespawnDead(GameField field, Vector2 heroAt)
    {
        if (deadMonsters.Count == 0) return;
        var seen = field.FieldCamera?.GetVisibleCells(2) ?? default;
        idsToRespawn.Clear();
        foreach (var (id, one) in deadMonsters)
        {
            if (Clock.Time < one.RespawnAt || !spawnedChunks.Contains(one.Chunk)) continue;
            var cell = CellPos.FromPoint(one.Position);
            if (seen.Has(cell.X, cell.Y) || Vector2.Distance(one.Position, heroAt) < far) continue;
            if (!BossFight.NearAwakeArena(one.Position)) idsToRespawn.Add(id);
        }
        foreach (var id in idsToRespawn)
        {
            deadMonsters.Remove(id, out var one);
            var region = RegionAt(one.Position);
            var template = IsElite(one.Template) ? one.Template : PickMob(region, one.Position) ?? one.Template;
            AddRecord(template, one.Position, one.Chunk, id, region, isAsleep: true);
        }
    }

    private static bool IsElite(Template template) => template.Sample.Get<Monster>()?.grade == Grade.Elite;

    /// <param name="RespawnAt">The game time from which somebody may stand there again.</param>
    private readonly record struct DeadMonster(Instant RespawnAt, Vector2 Position, CellPos Chunk, Template Template);
}
