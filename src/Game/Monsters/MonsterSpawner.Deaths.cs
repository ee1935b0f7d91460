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
    private readonly Dictionary<string, Dead> dead = [];
    private readonly List<string> due = [];
    private float respawnTimer;

    private void OnKilled(Monster monster)
    {
        if (!byInstance.Remove(monster, out var record)) return;
        records.Remove(record);
        (record.Owner as MonsterWave)?.Fell();
        if (string.IsNullOrEmpty(record.Id)) return;
        if (record.Site) GameField.Instance?.Save?.AddDead(record.Id);
        else Bury(record, Clock.Time + (monster.grade == Grade.Elite ? eliteRespawn : respawn));
    }

    private void Bury(MonsterRecord record, Instant until) =>
        dead[record.Id!] = new Dead(until, record.Home, record.Chunk, record.Template);

    /// <summary>Whether somebody may stand at this place when its chunk is filled.</summary>
    private bool IsBack(string id)
    {
        if (dead.TryGetValue(id, out var one) && Clock.Time < one.At) return false;
        dead.Remove(id);
        return true;
    }

    private void RespawnDead(GameField field, Vector2 heroAt)
    {
        if (dead.Count == 0) return;
        var seen = field.FieldCamera?.GetVisibleCells(2) ?? default;
        due.Clear();
        foreach (var (id, one) in dead)
        {
            if (Clock.Time < one.At || !spawnedChunks.Contains(one.Chunk)) continue;
            var cell = CellPos.FromPoint(one.Pos);
            if (seen.Contains(cell.X, cell.Y) || Vector2.Distance(one.Pos, heroAt) < far) continue;
            if (!BossFight.NearAwakeArena(one.Pos)) due.Add(id);
        }
        foreach (var id in due)
        {
            dead.Remove(id, out var one);
            var region = RegionAt(one.Pos);
            var template = IsElite(one.Template) ? one.Template : PickMob(region, one.Pos) ?? one.Template;
            AddRecord(template, one.Pos, one.Chunk, id, region, sleep: true);
        }
    }

    private static bool IsElite(Template template) => template.Sample.Get<Monster>()?.grade == Grade.Elite;

    /// <param name="At">The game time from which somebody may stand there again.</param>
    private readonly record struct Dead(Instant At, Vector2 Pos, CellPos Chunk, Template Template);
}
