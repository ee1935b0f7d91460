using Lampwarren.Game.World;

namespace Lampwarren.Game.Monsters;

/// <summary>
/// Monsters that are created together and must all be beaten. The wave knows whether the hero has killed all of them, or whether some were
/// only removed.
/// </summary>
public sealed class MonsterWave(MonsterSpawner? spawner)
{
    private int spawnedCount, killedCount;

    /// <summary>True when monsters have been created and none of them is left.</summary>
    public bool IsGone => spawnedCount > 0 && spawner!.CountOwned(this) == 0;

    /// <summary>True when the hero has killed all of them.</summary>
    public bool IsBeaten => IsGone && killedCount == spawnedCount;

    public void SpawnMonster(string kind, bool elite, RegionId region, Vector2 at)
    {
        if (spawner?.SpawnRig(kind, elite, region, at, this) != null) spawnedCount++;
    }

    /// <summary>Removes the monsters that are left. Monsters that are created afterwards form a new wave.</summary>
    public void RemoveMonsters()
    {
        spawner?.RemoveOwned(this);
        spawnedCount = killedCount = 0;
    }

    internal void CountKill() => killedCount++;
}
