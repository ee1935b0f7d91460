using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Pools;

/// <summary>Keeps unused instances of one template, so that they can be used again. Get returns the instance that was released last.</summary>
/// <param name="storage">The parent of unused instances.</param>
public sealed class ObjectPool(Template template, SceneObject? storage)
{
    private readonly Stack<PooledObject> idle = new();

    public Template Template { get; } = template;

    public int ActiveCount { get; private set; }

    public int IdleCount => idle.Count;

    /// <param name="parent">Null for the scene itself.</param>
    public SceneObject Get(Vector2 position, SceneObject? parent)
    {
        PooledObject? item = null;
        // Skip instances that were destroyed together with their scene.
        while (item == null && idle.TryPop(out var waiting))
            if (waiting.IsAlive) item = waiting;
        item ??= CreateInstance();

        var made = item.Object;
        made.SetParent(parent ?? SceneTree.SceneRoot);
        made.WorldPosition = position;
        item.IsInPool = false;
        ActiveCount++;
        made.IsActive = true;
        item.NotifySpawned();
        return made;
    }

    public void Release(PooledObject item)
    {
        if (item.IsInPool)
        {
            // "The object was returned to the pool twice."
            Log.Warn("[ObjectPool] 이미 풀에 있는 오브젝트를 다시 반환했습니다: " + item.Object.Name);
            return;
        }
        item.NotifyDespawned();
        // When a scene ends, "storage", the parent of the pooled objects, may be destroyed first. The pool isn't used any more then, so destroy the
        // object instead of keeping it.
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

    /// <summary>Creates instances until this many are unused.</summary>
    public void Prewarm(int count)
    {
        while (idle.Count < count)
        {
            var item = CreateInstance();
            item.IsInPool = true;
            idle.Push(item);
        }
    }

    public void ClearIdle()
    {
        while (idle.TryPop(out var item)) item.Object.Destroy();
    }

    private PooledObject CreateInstance()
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
