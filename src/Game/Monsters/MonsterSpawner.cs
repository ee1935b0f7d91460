using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Pools;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Monsters;

/// <summary>Fills the cave with monsters. The world's seed decides where they are, and their kinds are random.</summary>
// Every monster in the loaded chunks has a record. Only those near the hero also have an object in the scene, which is created and
// removed while the hero walks around. A killed monster loses its record and gets a new one after some time.
public sealed partial class MonsterSpawner : Component
{
    /// <summary>Monsters disappear this many cells beyond Monster.ActiveX and ActiveY. Otherwise small steps could make them come and go.</summary>
    public const float DetachMargin = 2;

    private const int MaxChunksFilledPerFrame = 4;

    public Region[] regions = [];
    /// <summary>Number of open cells for each group of monsters.</summary>
    public int perFloor = 30;
    /// <summary>Largest number of groups in a chunk.</summary>
    public int maxPerChunk = 10;
    /// <summary>Chance that a group is a pack of several monsters.</summary>
    public float pack = 0.15f;
    public (int Min, int Max) packSize = (2, 2);
    /// <summary>Largest distance between the centre of a pack and its members. In cells.</summary>
    public float spread = 3.5f;
    /// <summary>A chunk stays empty when its middle is nearer to the middle of the camp than this. In cells.</summary>
    public float campFree = 24;
    /// <summary>No monster appears nearer to the middle of the camp than this. In cells.</summary>
    public float nearCamp = 16;
    public float eliteChance = 0.16f;
    /// <summary>Seconds until a killed monster is replaced.</summary>
    public float respawn = 40;
    /// <summary>Seconds until a killed elite is replaced.</summary>
    public float eliteRespawn = 180;
    /// <summary>A killed monster is replaced only while the hero is farther away than this. In cells.</summary>
    public float far = 8;
    /// <summary>Number of chunks that are kept loaded on each side of the hero's chunk.</summary>
    public int loadRadius = 2;

    private readonly Queue<CellPos> chunksToFill = new();
    private readonly HashSet<CellPos> spawnedChunks = [];
    private readonly List<MonsterRecord> records = [];
    private readonly Dictionary<Monster, MonsterRecord> recordsByMonster = [];
    private WorldGrid? world;
    private SceneObject? monsterRoot;

    public int RecordCount => records.Count;

    public int AttachedCount => recordsByMonster.Count;

    public void Init(WorldGrid worldGrid, SceneObject? unitRoot)
    {
        Unsubscribe();
        (world, monsterRoot) = (worldGrid, unitRoot);
        world.ChunkLoaded += OnChunkLoaded;
        world.ChunkUnloaded += OnChunkUnloaded;
        Monster.Killed += OnKilled;
        for (var cy = WorldGrid.ChunkMin; cy <= WorldGrid.ChunkMax; cy++)
            for (var cx = WorldGrid.ChunkMin; cx <= WorldGrid.ChunkMax; cx++)
                if (world.IsChunkLoaded(cx, cy)) chunksToFill.Enqueue(new CellPos(cx, cy));
    }

    protected override void OnUpdate()
    {
        if (world == null || GameField.Frozen || GameField.Instance is not { Hero: { } hero } field) return;
        var heroAt = hero.Object.WorldPosition;
        LoadChunksAround(heroAt);
        for (var i = 0; i < MaxChunksFilledPerFrame && chunksToFill.TryDequeue(out var chunk); i++)
            // A chunk may have been unloaded again while it waited.
            if (world.IsChunkLoaded(chunk.X, chunk.Y) && spawnedChunks.Add(chunk)) PlaceMonstersOfChunk(chunk);
        secondsUntilRespawnCheck -= Clock.DeltaSeconds;
        if (secondsUntilRespawnCheck <= 0)
        {
            secondsUntilRespawnCheck = 1;
            RespawnDead(field, heroAt);
        }
        CreateAndRemoveMonstersAround(heroAt);
    }

    protected override void OnDestroyed() => Unsubscribe();

    private void Unsubscribe()
    {
        Monster.Killed -= OnKilled;
        if (world == null) return;
        world.ChunkLoaded -= OnChunkLoaded;
        world.ChunkUnloaded -= OnChunkUnloaded;
    }

    private void LoadChunksAround(Vector2 heroAt)
    {
        var (heroChunkX, heroChunkY) = GetChunk(heroAt);
        var hasLoadedDistantChunk = false;
        for (var dy = -loadRadius; dy <= loadRadius; dy++)
        {
            for (var dx = -loadRadius; dx <= loadRadius; dx++)
            {
                var isBesideHero = Math.Abs(dx) < 2 && Math.Abs(dy) < 2;
                // Load only one distant chunk in each frame, so that the game doesn't stutter.
                if (!isBesideHero)
                {
                    if (hasLoadedDistantChunk || world!.IsChunkLoaded(heroChunkX + dx, heroChunkY + dy)) continue;
                    hasLoadedDistantChunk = true;
                }
                world!.EnsureChunk(heroChunkX + dx, heroChunkY + dy);
            }
        }
    }

    private static CellPos GetChunk(Vector2 position)
    {
        var cell = CellPos.FromPoint(position);
        var (cx, cy) = WorldGrid.GetChunkPosition(cell.X, cell.Y);
        return new CellPos(cx, cy);
    }

    private void OnChunkLoaded(int cx, int cy) => chunksToFill.Enqueue(new CellPos(cx, cy));

    private void OnChunkUnloaded(int cx, int cy)
    {
        var chunk = new CellPos(cx, cy);
        spawnedChunks.Remove(chunk);
        for (var i = records.Count - 1; i >= 0; i--)
            if (records[i].Chunk == chunk) RemoveRecordAndMonster(i);
    }

    private MonsterRecord AddRecord(Template template, Vector2 position, CellPos chunk, string? id, Region? region, bool isAsleep)
    {
        var radius = GetRadius(template);
        var spot = FindFreeSpot(position, radius) ?? position;
        var record = new MonsterRecord
        {
            Template = template,
            Region = region,
            Id = id,
            Chunk = chunk,
            BodyRadiusCells = radius,
            Home = spot,
            Pos = spot,
            Asleep = isAsleep,
        };
        records.Add(record);
        return record;
    }

    private void CreateAndRemoveMonstersAround(Vector2 heroAt)
    {
        for (var i = 0; i < records.Count; i++)
        {
            var record = records[i];
            // If other code has removed the monster's object, forget it. The following lines create a new one if the hero is near.
            if (record.Instance is { } monster && !monster.Object.IsActiveInScene)
            {
                recordsByMonster.Remove(monster);
                record.Instance = null;
            }
            var distance = Vector2.Abs(record.CurrentPosition - heroAt);
            if (record.Instance == null)
            {
                if (distance.X < Monster.ActiveX && distance.Y < Monster.ActiveY) CreateMonsterFor(record);
            }
            else if (distance.X > Monster.ActiveX + DetachMargin || distance.Y > Monster.ActiveY + DetachMargin)
            {
                var brain = record.Instance.Brain;
                RemoveMonsterOf(record, keepState: true);
                // An elite can have helpers. Remove them, too: a new object will replace the elite when the hero comes back, and it wouldn't own them.
                // This shortens the list, so the loop may skip a record. It gets its turn in the next frame.
                if (brain != null) RemoveOwned(brain);
            }
        }
    }

    private Monster? CreateMonsterFor(MonsterRecord record)
    {
        // The monster may have disappeared in the middle of a jump, where there is no room for it on the ground. So look for a free spot near that position.
        record.Pos = FindFreeSpot(record.Pos, record.BodyRadiusCells, record) ?? record.Pos;
        var monster = PoolManager.Instance.Spawn<Monster>(record.Template, record.Pos, monsterRoot);
        if (monster == null) return null;
        monster.SpawnId = record.Id;
        monster.Chunk = record.Chunk;
        monster.Setup(record.Asleep, record.Region?.hpMul ?? 1, record.Region?.atkMul ?? 1);
        monster.Restore(record.Home, record.Hp);
        record.Instance = monster;
        monster.IsHouseOrDenGuard = record.IsHouseOrDenGuard;
        monster.NoWakeUntil = record.NoWakeUntil;
        monster.IsMinion = record.IsMinion;
        // The player shouldn't have to search for the last monsters of a wave.
        if (record.Owner is MonsterWave) monster.ChaseAcrossActiveArea();
        recordsByMonster[monster] = record;
        return monster;
    }

    // Removes the monster from the scene. Its record stays, and remembers the monster's state if keepState is true.
    private void RemoveMonsterOf(MonsterRecord record, bool keepState)
    {
        if (record.Instance is not { } monster) return;
        if (keepState) (record.Pos, record.Hp, record.Asleep) = (monster.Position, monster.Hp, monster.IsAsleep);
        recordsByMonster.Remove(monster);
        record.Instance = null;
        if (monster.Object.IsActive) PoolManager.Instance.Despawn(monster.Object);
    }

    /// <summary>Removes a monster together with its record.</summary>
    private void RemoveRecordAndMonster(int index)
    {
        var record = records[index];
        records.RemoveAt(index);
        RemoveMonsterOf(record, keepState: false);
    }

    private static float GetRadius(Template template) => template.ReadOnlyInstance.Get<Monster>()?.stats.radius ?? 0.3f;
}
