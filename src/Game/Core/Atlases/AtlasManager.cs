using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;

namespace Lampwarren.Game.Core.Atlases;

/// <summary>Loads all sprite atlases when the game starts, and finds sprites by name in all of them.</summary>
public sealed class AtlasManager
{
    public const string AtlasLabel = "Atlas";

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => instance = null);
    private static AtlasManager? instance;

    private readonly Dictionary<string, Atlas> atlases = [];
    private readonly Dictionary<string, Sprite> cachedSprites = [];
    private AssetRequest<Atlas>? request;

    private AtlasManager()
    {
    }

    public static AtlasManager Instance => instance ??= new AtlasManager();

    public bool IsLoaded { get; private set; }

    public int AtlasCount => atlases.Count;

    /// <summary>Loads all atlases. The game also runs without any; it then uses the sprites that it generates itself.</summary>
    public IEnumerator<Wait> Load(Action<bool>? onComplete = null)
    {
        if (IsLoaded)
        {
            onComplete?.Invoke(true);
            yield break;
        }
        atlases.Clear();
        cachedSprites.Clear();
        if (AssetLoader.CountWithLabel(AtlasLabel) == 0)
        {
            // "There are no atlases."
            Log.Warn("[AtlasManager] 'Atlas' 라벨이 붙은 아틀라스가 없어 빈 상태로 시작합니다.");
            IsLoaded = true;
            onComplete?.Invoke(true);
            yield break;
        }
        request = AssetLoader.LoadAll<Atlas>(AtlasLabel);
        while (!request.IsFinished) yield return Wait.NextFrame;
        if (request.Status == AssetStatus.Failed)
        {
            // "The atlases can't be loaded."
            Log.Error("[AtlasManager] 아틀라스 로드에 실패했습니다. label: Atlas");
            onComplete?.Invoke(false);
            yield break;
        }
        foreach (var atlas in request.Results) atlases[atlas.Name] = atlas;
        // The label has atlases, as checked above. So it is an error if none was loaded.
        IsLoaded = atlases.Count > 0;
        InlineImages.SetSource(GetSprite);
        // "Loaded ... atlases", or "No atlas has this label."
        if (IsLoaded) Log.Info($"[AtlasManager] 아틀라스 {atlases.Count}개 로드 완료.");
        else Log.Error("[AtlasManager] 'Atlas' 라벨이 붙은 아틀라스가 없습니다. 에셋 로더에 등록된 라벨을 확인하세요.");
        onComplete?.Invoke(IsLoaded);
    }

    /// <summary>Returns the first sprite with this name in any atlas. Returns null, without a warning, if there is none or nothing is loaded yet.</summary>
    public Sprite? Find(string? spriteName)
    {
        if (string.IsNullOrEmpty(spriteName)) return null;
        if (cachedSprites.TryGetValue(spriteName, out var known)) return known;
        foreach (var atlas in atlases.Values)
            if (atlas.Find(spriteName) is { } found) return cachedSprites[spriteName] = found;
        return null;
    }

    /// <summary>Like <see cref="Find"/>, but logs a warning if no atlas contains the sprite.</summary>
    public Sprite? GetSprite(string? spriteName)
    {
        if (string.IsNullOrEmpty(spriteName)) return null;
        var found = Find(spriteName);
        if (found == null)
            // "No atlas contains this sprite."
            Log.Warn($"[AtlasManager] '{spriteName}' 스프라이트를 아틀라스에서 찾지 못했습니다. 로드된 아틀라스: {AtlasCount}개");
        return found;
    }

    public Sprite? GetSprite(string? atlasName, string? spriteName)
    {
        if (string.IsNullOrEmpty(atlasName) || string.IsNullOrEmpty(spriteName)) return null;
        // Sprite names are unique, so the sprites of all atlases share one cache.
        if (cachedSprites.TryGetValue(spriteName, out var known)) return known;
        if (!atlases.TryGetValue(atlasName, out var atlas))
        {
            // "This atlas isn't loaded."
            Log.Warn($"[AtlasManager] '{atlasName}' 아틀라스가 로드되어 있지 않습니다.");
            return null;
        }
        if (atlas.Find(spriteName) is { } found) return cachedSprites[spriteName] = found;
        // "This atlas doesn't contain the sprite." Missing sprites aren't cached, because an atlas that is loaded later may contain them.
        Log.Warn($"[AtlasManager] '{atlasName}' 에 '{spriteName}' 스프라이트가 없습니다.");
        return null;
    }

    public bool HasAtlas(string atlasName) => atlases.ContainsKey(atlasName);

    /// <summary>
    /// Frees spare memory, and the graphics memory of all atlases that weren't loaded with <see cref="AtlasUseFrequency.Always"/>. Call it while
    /// nothing moves, because it takes some milliseconds and textures that are still visible have to be loaded again.
    /// </summary>
    public void FreeMemory()
    {
        foreach (var atlas in atlases.Values) atlas.UnloadFromDevice();
        SpareMemory.ReturnToSystem();
    }
}
