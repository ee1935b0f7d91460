using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Pools;

/// <summary>Idle instances of one template wait here, switched off; the last one returned is handed out first.</summary>
public sealed class ObjectPool(Template template, SceneObject? storage)
{
    private readonly Stack<PooledObject> idle = new();

    public Template Template { get; } = template;

    public int ActiveCount { get; private set; }

    public int IdleCount => idle.Count;

    public SceneObject Get(Vector2 position, SceneObject? parent)
    {
        PooledObject? item = null;
        // Some may have gone with their scene.
        while (item == null && idle.TryPop(out var waiting))
            if (waiting.IsAlive) item = waiting;
        item ??= Make();

        var made = item.Object;
        made.SetParent(parent ?? SceneTree.Scene);
        made.WorldPosition = position;
        item.IsInPool = false;
        ActiveCount++;
        made.IsActive = true;
        item.TellSpawned();
        return made;
    }

    public void Release(PooledObject item)
    {
        if (item.IsInPool)
        {
            Log.Warn("[ObjectPool] 이미 풀에 있는 오브젝트를 다시 반환했습니다: " + item.Object.Name);
            return;
        }
        item.TellDespawned();
        // At the end of a scene, things may still be given back after the storage has gone.
        if (storage is { IsAlive: false })
        {
            item.Object.Destroy();
            return;
        }
        item.Object.IsActive = false;
        item.Object.SetParent(storage);
        item.IsInPool = true;
        ActiveCount--;
        idle.Push(item);
    }

    /// <summary>Makes instances until so many are idle.</summary>
    public void Prewarm(int count)
    {
        while (idle.Count < count)
        {
            var item = Make();
            item.IsInPool = true;
            idle.Push(item);
        }
    }

    public void ClearIdle()
    {
        while (idle.TryPop(out var item)) item.Object.Destroy();
    }

    private PooledObject Make()
    {
        var made = Template.Create();
        made.IsActive = false;
        made.SetParent(storage);
        var item = made.GetOrAdd<PooledObject>();
        item.Pool = this;
        item.FindPoolables();
        return item;
    }
}
