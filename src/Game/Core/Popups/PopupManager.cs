using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Popups;

/// <summary>Opens and closes popups and keeps the list of open ones. The templates of popups are loaded one at a time and then kept.</summary>
public sealed partial class PopupManager
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Instance = new PopupManager());
    private readonly List<PopupBase> openPopups = [];
    private readonly Dictionary<Type, Template> templates = [];
    private readonly List<OpenRequest> pendingQueue = [];
    private OpenRequest? loadingRequest;
    private SceneObject? popupRoot;
    /// <summary>Increased for each new scene, so that popups that the old scene requested don't open in it.</summary>
    private int startedSceneCount;

    public static PopupManager Instance { get; private set; } = new();

    /// <summary>The open popups, the lowest one first.</summary>
    public IReadOnlyList<PopupBase> OpenPopups => openPopups;

    public int OpenCount => openPopups.Count;

    public bool IsAnyOpen => openPopups.Count > 0;

    private int NextSortingOrder => openPopups.Count == 0 ? PopupBase.BaseSortingOrder : openPopups[^1].SortingOrder + 1;

    /// <summary>Begins a new scene. The popups of the old scene were destroyed together with it.</summary>
    /// <param name="root">The parent of all new popups.</param>
    public void Init(SceneObject? root)
    {
        startedSceneCount++;
        openPopups.Clear();
        pendingQueue.Clear();
        loadingRequest = null;
        popupRoot = root;
        // "There is no root for popups, so none can be opened in this scene."
        if (root == null) Log.Warn("[PopupManager] 팝업 루트가 비어 있습니다. 이 씬에서는 팝업을 열 수 없습니다.");
    }

    /// <summary>Opens a popup. If it is open already, it is brought to the front.</summary>
    public void OpenPopup<T>(Action<T>? onOpened = null) where T : PopupBase =>
        OpenPopupOfType(typeof(T), onOpened == null ? null : popup => onOpened((T)popup));

    public void ClosePopup(PopupBase? popup)
    {
        var wasTop = IsAnyOpen && openPopups[^1] == popup;
        if (popup == null || !openPopups.Remove(popup)) return;
        CloseAndDestroy(popup);
        RefreshHud();
        if (wasTop && IsAnyOpen) openPopups[^1].InvokeContentOutdated();
    }

    public void ClosePopup<T>() where T : PopupBase => ClosePopup(FindOpen<T>());

    /// <summary>Closes all popups and cancels those that have been requested but aren't open yet.</summary>
    public void CloseAll()
    {
        pendingQueue.Clear();
        if (loadingRequest != null) loadingRequest.IsCanceled = true;
        while (openPopups.Count > 0)
        {
            var top = openPopups[^1];
            openPopups.RemoveAt(openPopups.Count - 1);
            CloseAndDestroy(top);
        }
        RefreshHud();
    }

    /// <summary>Makes all open popups refresh what they show. Call this after a change that they can't notice themselves.</summary>
    public void RefreshOpenPopups()
    {
        foreach (var popup in openPopups.ToArray()) popup.InvokeContentOutdated();
    }

    /// <summary>Returns true if a popup was open, even if it can't be closed, because the key press is used up in both cases.</summary>
    public bool TryCloseTopByBackKey()
    {
        if (openPopups.Count == 0) return false;
        var top = openPopups[^1];
        if (top.BlockBackKey) return true;
        // A bubble or list that is open on the popup closes first.
        if (top.BackKeyTargets is [.., var newest]) newest.Close();
        else ClosePopup(top);
        return true;
    }

    public T? FindOpen<T>() where T : PopupBase => (T?)FindOpen(typeof(T));

    public bool IsOpen<T>() where T : PopupBase => FindOpen(typeof(T)) != null;

    /// <summary>True if the popup is open, or will open as soon as its template is loaded.</summary>
    public bool IsOpenOrLoading<T>() where T : PopupBase =>
        IsOpen<T>() || loadingRequest is { IsCanceled: false } loading && loading.Type == typeof(T)
        || pendingQueue.Exists(static r => r.Type == typeof(T));

    private static void RefreshHud() => MainUI.Instance?.RefreshHud();

    private static void CloseAndDestroy(PopupBase popup)
    {
        popup.InvokeClose();
        popup.Object.Destroy();
    }

    private PopupBase? FindOpen(Type type)
    {
        for (var i = openPopups.Count - 1; i >= 0; i--)
            if (openPopups[i].GetType() == type) return openPopups[i];
        return null;
    }

    private void OpenPopupOfType(Type type, Action<PopupBase>? callback)
    {
        if (popupRoot is not { IsAlive: true })
        {
            // "There is no root for popups."
            Log.Error("[PopupManager] 팝업 루트가 없어 팝업을 열 수 없습니다. type: " + type.Name);
            return;
        }
        if (FindOpen(type) is { } open)
        {
            BringToFront(open);
            callback?.Invoke(open);
            return;
        }
        // The same popup may have been requested before, and its template is still loading or waits for others.
        var waiting = loadingRequest?.Type == type ? loadingRequest : pendingQueue.Find(r => r.Type == type);
        if (waiting != null)
        {
            waiting.Callback = callback;
            waiting.IsCanceled = false;
            return;
        }
        pendingQueue.Add(new OpenRequest(type, callback, startedSceneCount));
        OpenQueuedPopups();
    }

    private void OpenQueuedPopups()
    {
        while (loadingRequest == null && pendingQueue.Count > 0)
        {
            var request = pendingQueue[0];
            pendingQueue.RemoveAt(0);
            // LoadTemplate ends this loop, because it sets loadingRequest. It calls this method again when the template is loaded.
            if (templates.TryGetValue(request.Type, out var template)) TryCreatePopup(request, template);
            else LoadTemplate(request);
        }
    }

    private void LoadTemplate(OpenRequest request)
    {
        loadingRequest = request;
        var address = PopupBase.GetAddress(request.Type);
        AssetLoader.Load<Template>(address, loaded =>
        {
            // "The template can't be loaded."
            if (loaded.Result == null) Log.Error("[PopupManager] 팝업 템플릿 로드에 실패했습니다. address: " + address);
            // If a new scene has begun meanwhile and loaded the same template already, this copy isn't needed.
            else if (!templates.TryAdd(request.Type, loaded.Result)) loaded.Release();
            if (loadingRequest == request) loadingRequest = null;
            var isSameScene = request.SceneCountWhenRequested == startedSceneCount;
            if (isSameScene && !request.IsCanceled && templates.TryGetValue(request.Type, out var template))
                TryCreatePopup(request, template);
            OpenQueuedPopups();
        });
    }

    /// <summary>Creates a popup and logs exceptions, so that the popups that wait behind it still open.</summary>
    private void TryCreatePopup(OpenRequest request, Template template)
    {
        try
        {
            CreatePopup(request, template);
        }
        catch (Exception e)
        {
            Log.Exception(e, request.Type.Name);
        }
    }

    private void CreatePopup(OpenRequest request, Template template)
    {
        if (popupRoot is not { IsAlive: true })
        {
            // "There is no root for popups."
            Log.Error("[PopupManager] 팝업 루트가 없어 팝업을 생성할 수 없습니다. type: " + request.Type.Name);
            return;
        }
        var made = template.Spawn(popupRoot);
        if (made.Get<PopupBase>() is not { } popup)
        {
            // "The template has no PopupBase."
            Log.Error("[PopupManager] 팝업 템플릿에 PopupBase가 없습니다. type: " + request.Type.Name);
            made.Destroy();
            return;
        }
        popup.SortingOrder = NextSortingOrder;
        openPopups.Add(popup);
        RefreshHud();
        popup.InvokeOpen();
        request.Callback?.Invoke(popup);
    }

    private void BringToFront(PopupBase popup)
    {
        if (openPopups[^1] == popup) return;
        openPopups.Remove(popup);
        popup.SortingOrder = NextSortingOrder;
        openPopups.Add(popup);
    }
}
