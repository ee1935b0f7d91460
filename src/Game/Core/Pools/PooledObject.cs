using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Pools;

/// <summary>Belongs to every instance of a pool and knows that pool.</summary>
public sealed class PooledObject : Component
{
    private readonly List<IPoolable> poolables = [];

    public ObjectPool? Pool { get; internal set; }

    public bool IsInPool { get; internal set; }

    /// <summary>Returns the instance to its pool, or destroys it if it has none.</summary>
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

    internal void NotifySpawned()
    {
        for (var i = 0; i < poolables.Count; i++) poolables[i].OnSpawn();
    }

    internal void NotifyDespawned()
    {
        for (var i = 0; i < poolables.Count; i++) poolables[i].OnDespawn();
    }
}
