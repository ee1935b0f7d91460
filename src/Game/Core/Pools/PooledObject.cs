using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Pools;

/// <summary>Ties an instance to its pool.</summary>
public sealed class PooledObject : Component
{
    private readonly List<IPoolable> poolables = [];

    public ObjectPool? Pool { get; internal set; }

    /// <summary>True while the instance waits in its pool.</summary>
    public bool IsInPool { get; internal set; }

    /// <summary>Back to the pool, or destroyed when there is none.</summary>
    public void Release()
    {
        if (Pool != null) Pool.Release(this);
        else Object.Destroy();
    }

    internal void FindPoolables()
    {
        poolables.Clear();
        Object.GetAllInSelfOrChildren(poolables);
    }

    internal void TellSpawned()
    {
        for (var i = 0; i < poolables.Count; i++) poolables[i].OnSpawn();
    }

    internal void TellDespawned()
    {
        for (var i = 0; i < poolables.Count; i++) poolables[i].OnDespawn();
    }
}
