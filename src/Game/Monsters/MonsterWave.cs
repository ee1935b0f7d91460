using Lampwarren.Game.World;

namespace Lampwarren.Game.Monsters;

/// <summary>
/// Monsters that are called up together and must be beaten. They know when the last of them fell, and when the last was only
/// put away.
/// </summary>
public sealed class MonsterWave(MonsterSpawner? spawner)
{
    private int spawnedCount, killedCount;

    /// <summary>Some came, and none of them is left.</summary>
    public bool IsGone => spawnedCount > 0 && spawner!.CountOwned(this) == 0;

    /// <summary>The hero has beaten every one.</summary>
    public bool IsBeaten => IsGone && killedCount == spawnedCount;

    public void Call(string rig, bool elite, RegionId region, Vector2 at)
    {
        if (spawner?.SpawnRig(rig, elite, region, at, this) != null) spawnedCount++;
    }

    /// <summary>Puts away who is left; the next to be called are a new wave.</summary>
    public void End()
    {
        spawner?.RemoveOwned(this);
        spawnedCount = killedCount = 0;
    }

    internal void CountKill() => killedCount++;
}
