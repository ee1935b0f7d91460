using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;

namespace Lampwarren.Game.Core.Atlases;

/// <summary>Loads every sprite atlas at start-up and finds sprites by name across all of them.</summary>
public sealed class AtlasManager
{
    public const string AtlasLabel = "Atlas";

    private static readonly StaticReset Resets = new(() => instance = null);
    private static AtlasManager? instance;

    private readonly Dictionary<string, Atlas> atlases = [];
    private readonly Dictionary<string, Sprite> cache = [];
    private AssetRequest<Atlas>? request;

    private AtlasManager()
    {
    }

    public static AtlasManager Instance => instance ??= new AtlasManager();

    public bool IsLoaded { get; private set; }

    public int AtlasCount => atlases.Count;

    /// <summary>Loads all atlases; having none is allowed, the game then runs on generated pictures.</summary>
    public IEnumerator<Wait> Load(Action<bool>? onComplete = null)
    {
        if (IsLoaded)
        {
            onComplete?.Invoke(true);
            yield break;
        }
        atlases.Clear();
        cache.Clear();
        if (AssetLoader.CountWithLabel(AtlasLabel) == 0)
        {
            Log.Warn("[AtlasManager] 'Atlas' 라벨이 붙은 아틀라스가 없어 빈 상태로 시작합니다.");
            IsLoaded = true;
            onComplete?.Invoke(true);
            yield break;
        }
        request = AssetLoader.LoadAll<Atlas>(AtlasLabel);
        while (!request.IsFinished) yield return Wait.NextFrame;
        if (request.Status == AssetStatus.Failed)
        {
            Log.Error("[AtlasManager] 아틀라스 로드에 실패했습니다. label: Atlas");
            onComplete?.Invoke(false);
            yield break;
        }
        foreach (var atlas in request.Results) atlases[atlas.Name] = atlas;
        IsLoaded = atlases.Count > 0;
        InlineImages.SetSource(GetSprite);
        if (IsLoaded) Log.Info($"[AtlasManager] 아틀라스 {atlases.Count}개 로드 완료.");
        else Log.Error("[AtlasManager] 'Atlas' 라벨이 붙은 아틀라스가 없습니다. 에셋 로더에 등록된 라벨을 확인하세요.");
        onComplete?.Invoke(IsLoaded);
    }

    /// <summary>The sprite of that name from the first atlas that has one; silently null otherwise, and while they load.</summary>
    public Sprite? Find(string? spriteName)
    {
        if (string.IsNullOrEmpty(spriteName)) return null;
        if (cache.TryGetValue(spriteName, out var known)) return known;
        foreach (var atlas in atlases.Values)
            if (atlas.Find(spriteName) is { } found) return cache[spriteName] = found;
        return null;
    }

    /// <summary>As <see cref="Find"/>, with a warning when no atlas has the sprite.</summary>
    public Sprite? GetSprite(string? spriteName)
    {
        if (string.IsNullOrEmpty(spriteName)) return null;
        var found = Find(spriteName);
        if (found == null)
            Log.Warn($"[AtlasManager] '{spriteName}' 스프라이트를 아틀라스에서 찾지 못했습니다. 로드된 아틀라스: {AtlasCount}개");
        return found;
    }

    public Sprite? GetSprite(string? atlasName, string? spriteName)
    {
        if (string.IsNullOrEmpty(atlasName) || string.IsNullOrEmpty(spriteName)) return null;
        if (cache.TryGetValue(spriteName, out var known)) return known;
        if (!atlases.TryGetValue(atlasName, out var atlas))
        {
            Log.Warn($"[AtlasManager] '{atlasName}' 아틀라스가 로드되어 있지 않습니다.");
            return null;
        }
        if (atlas.Find(spriteName) is { } found) return cache[spriteName] = found;
        Log.Warn($"[AtlasManager] '{atlasName}' 에 '{spriteName}' 스프라이트가 없습니다.");
        return null;
    }

    public bool HasAtlas(string atlasName) => atlases.ContainsKey(atlasName);

    /// <summary>
    /// What was shown goes, and what it left in memory. Pictures that are still shown are read again, so this is for moments
    /// when nothing moves.
    /// </summary>
    public void Rest()
    {
        foreach (var atlas in atlases.Values) atlas.UnloadFromDevice();
        SpareMemory.ReturnToSystem();
    }
}
