using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Pools;

/// <summary>One pool for each template that the field makes in large numbers.</summary>
public sealed class PoolManager
{
    private static readonly StaticReset Resets = new(() => Instance = new PoolManager());
    private readonly Dictionary<Template, ObjectPool> pools = [];
    private readonly Dictionary<string, Template> loaded = [];
    private readonly Dictionary<string, List<Action<Template?>?>> waiting = [];
    private SceneObject? storage;

    public static PoolManager Instance { get; private set; } = new();

    /// <summary>A new scene begins: the old instances went with the old one.</summary>
    public void Init(SceneObject? storageRoot)
    {
        pools.Clear();
        storage = storageRoot;
        if (storageRoot == null) Log.Warn("[PoolManager] 대기 루트가 비어 있습니다. 이 씬에서는 풀을 쓸 수 없습니다.");
    }

    public ObjectPool? GetPool(Template? template)
    {
        if (template == null)
        {
            Log.Error("[PoolManager] 템플릿이 비어 있습니다.");
            return null;
        }
        if (!pools.TryGetValue(template, out var pool)) pools[template] = pool = new ObjectPool(template, storage);
        return pool;
    }

    public void Prewarm(Template? template, int count) => GetPool(template)?.Prewarm(count);

    public SceneObject? Spawn(Template? template, Vector2 position, SceneObject? parent) =>
        GetPool(template)?.Get(position, parent);

    public T? Spawn<T>(Template? template, Vector2 position, SceneObject? parent) where T : Component =>
        Spawn(template, position, parent)?.Get<T>();

    public void Despawn(SceneObject? item)
    {
        if (item is not { IsAlive: true }) return;
        if (item.Get<PooledObject>() is { } pooled) pooled.Release();
        else item.Destroy();
    }

    /// <summary>Loads a template once; the caller gets null when that fails.</summary>
    public void Load(string address, Action<Template?>? onLoaded)
    {
        if (string.IsNullOrEmpty(address))
        {
            Log.Error("[PoolManager] 템플릿 주소가 비어 있습니다.");
            onLoaded?.Invoke(null);
            return;
        }
        if (loaded.TryGetValue(address, out var template))
        {
            onLoaded?.Invoke(template);
            return;
        }
        if (waiting.TryGetValue(address, out var others))
        {
            others.Add(onLoaded);
            return;
        }
        waiting[address] = [onLoaded];
        AssetLoader.Load<Template>(address, request =>
        {
            if (request.Result != null)
            {
                loaded[address] = request.Result;
            }
            else
            {
                Log.Error("[PoolManager] 템플릿 로드에 실패했습니다. address: " + address);
                request.Release();
            }
            waiting.Remove(address, out var all);
            foreach (var callback in all ?? []) callback?.Invoke(request.Result);
        });
    }

    public bool TryGetLoaded(string address, out Template? template) => loaded.TryGetValue(address, out template);
}
