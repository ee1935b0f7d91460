using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Pools;

/// <summary>Keeps one pool for each template of which the field needs many instances, such as monsters and drops.</summary>
public sealed class PoolManager
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Instance = new PoolManager());
    private readonly Dictionary<Template, ObjectPool> pools = [];
    private readonly Dictionary<string, Template> loadedTemplates = [];
    private readonly Dictionary<string, List<Action<Template?>?>> waitingCallbacks = [];
    private SceneObject? idleObjectsParent;

    public static PoolManager Instance { get; private set; } = new();

    /// <summary>Begins a new scene with empty pools. The instances of the old scene were destroyed together with it.</summary>
    /// <param name="storageRoot">The parent of unused instances.</param>
    public void Init(SceneObject? storageRoot)
    {
        pools.Clear();
        idleObjectsParent = storageRoot;
        // "There is no parent for idle objects, so this scene can't use pools."
        if (storageRoot == null) Log.Warn("[PoolManager] 대기 루트가 비어 있습니다. 이 씬에서는 풀을 쓸 수 없습니다.");
    }

    public ObjectPool? GetPool(Template? template)
    {
        if (template == null)
        {
            // "There is no template."
            Log.Error("[PoolManager] 템플릿이 비어 있습니다.");
            return null;
        }
        if (pools.TryGetValue(template, out var existing)) return existing;
        var created = new ObjectPool(template, idleObjectsParent);
        pools[template] = created;
        return created;
    }

    public void Prewarm(Template? template, int count) => GetPool(template)?.Prewarm(count);

    public SceneObject? Spawn(Template? template, Vector2 position, SceneObject? parent) => GetPool(template)?.Get(position, parent);

    public T? Spawn<T>(Template? template, Vector2 position, SceneObject? parent) where T : Component => Spawn(template, position, parent)?.Get<T>();

    /// <summary>Returns an object to its pool, or destroys it if it comes from none.</summary>
    public void Despawn(SceneObject? item)
    {
        if (item is not { IsAlive: true }) return;
        if (item.Get<PooledObject>() is { } pooled) pooled.Release();
        else item.Destroy();
    }

    /// <summary>Loads a template once, however often it is requested. The callback gets null if loading fails.</summary>
    public void Load(string address, Action<Template?>? onLoaded)
    {
        if (string.IsNullOrEmpty(address))
        {
            // "The template's address is empty."
            Log.Error("[PoolManager] 템플릿 주소가 비어 있습니다.");
            onLoaded?.Invoke(null);
            return;
        }
        if (loadedTemplates.TryGetValue(address, out var template))
        {
            onLoaded?.Invoke(template);
            return;
        }
        if (waitingCallbacks.TryGetValue(address, out var others))
        {
            // Another caller is already loading this template. Wait for it, too.
            others.Add(onLoaded);
            return;
        }
        waitingCallbacks[address] = [onLoaded];
        AssetLoader.Load<Template>(address, request =>
        {
            if (request.Result != null)
            {
                loadedTemplates[address] = request.Result;
            }
            else
            {
                // "The template can't be loaded."
                Log.Error("[PoolManager] 템플릿 로드에 실패했습니다. address: " + address);
                request.Release();
            }
            waitingCallbacks.Remove(address, out var all);
            foreach (var callback in all ?? []) callback?.Invoke(request.Result);
        });
    }

    public bool TryGetLoaded(string address, out Template? template) => loadedTemplates.TryGetValue(address, out template);
}
