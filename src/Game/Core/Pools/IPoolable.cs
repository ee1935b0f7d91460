namespace Lampwarren.Game.Core.Pools;

/// <summary>A component that wants to know when its pooled instance is handed out and when it goes back.</summary>
public interface IPoolable
{
    void OnSpawn();

    void OnDespawn();
}
