namespace Lampwarren.Game.Core.Pools;

/// <summary>A component that is told when its object is taken from a pool and when it is returned.</summary>
public interface IPoolable
{
    void OnSpawn();

    void OnDespawn();
}
