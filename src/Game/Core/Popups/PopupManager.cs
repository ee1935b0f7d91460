using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Popups;

/// <summary>The one stack of open popups. Templates load one at a time and are kept.</summary>
public sealed partial class PopupManager
{
    private static readonly StaticReset Resets = new(() => Instance = new PopupManager());
    private readonly List<PopupBase> openPopups = [];
    private readonly Dictionary<Type, Template> templates = [];
    private readonly List<OpenRequest> pendingQueue = [];
    private OpenRequest? loadingRequest;
    private SceneObject? popupRoot;
    private int generation;

    public static PopupManager Instance { get; private set; } = new();

    /// <summary>Bottom first.</summary>
    public IReadOnlyList<PopupBase> OpenPopups => openPopups;

    public int OpenCount => openPopups.Count;

    public bool IsAnyOpen => openPopups.Count > 0;

    private int NextOrder => openPopups.Count == 0 ? PopupBase.BaseSortingOrder : openPopups[^1].SortingOrder + 1;

    /// <summary>A new scene brings a new root; the old popups went with the old scene.</summary>
    public void Init(SceneObject? root)
    {
        generation++;
        openPopups.Clear();
        pendingQueue.Clear();
        loadingRequest = null;
        popupRoot = root;
        if (root == null) Log.Warn("[PopupManager] 팝업 루트가 비어 있습니다. 이 씬에서는 팝업을 열 수 없습니다.");
    }

    /// <summary>Opens a popup, or brings the open one to the front.</summary>
    public void OpenPopup<T>(Action<T>? onOpened = null) where T : PopupBase =>
        Open(typeof(T), onOpened == null ? null : popup => onOpened((T)popup));

    public void ClosePopup(PopupBase? popup)
    {
        var wasTop = IsAnyOpen && openPopups[^1] == popup;
        if (popup == null || !openPopups.Remove(popup)) return;
        End(popup);
        RefreshHud();
        if (wasTop && IsAnyOpen) openPopups[^1].InvokeStale();
    }

    public void ClosePopup<T>() where T : PopupBase => ClosePopup(Find<T>());

    /// <summary>Also drops what was asked for and isn't open yet.</summary>
    public void CloseAll()
    {
        pendingQueue.Clear();
        if (loadingRequest != null) loadingRequest.IsCanceled = true;
        while (openPopups.Count > 0)
        {
            var top = openPopups[^1];
            openPopups.RemoveAt(openPopups.Count - 1);
            End(top);
        }
        RefreshHud();
    }

    /// <summary>For a change that none of the open popups may know of.</summary>
    public void Redraw()
    {
        foreach (var popup in openPopups.ToArray()) popup.InvokeStale();
    }

    /// <summary>Closes what lies on the top popup, else the popup. True when one was open, also when it stays.</summary>
    public bool TryCloseTopByBackKey()
    {
        if (openPopups.Count == 0) return false;
        var top = openPopups[^1];
        if (top.BlockBackKey) return true;
        if (top.Covers is [.., var cover]) cover.Close();
        else ClosePopup(top);
        return true;
    }

    public T? Find<T>() where T : PopupBase => (T?)Find(typeof(T));

    public bool IsOpen<T>() where T : PopupBase => Find(typeof(T)) != null;

    /// <summary>It is open, or it will be once its template is there.</summary>
    public bool IsComing<T>() where T : PopupBase =>
        IsOpen<T>() || loadingRequest is { IsCanceled: false } loading && loading.Type == typeof(T)
        || pendingQueue.Exists(static r => r.Type == typeof(T));

    private static void RefreshHud() => MainUI.Instance?.RefreshHud();

    private static void End(PopupBase popup)
    {
        popup.InvokeClose();
        popup.Object.Destroy();
    }

    private PopupBase? Find(Type type)
    {
        for (var i = openPopups.Count - 1; i >= 0; i--)
            if (openPopups[i].GetType() == type) return openPopups[i];
        return null;
    }

    private void Open(Type type, Action<PopupBase>? callback)
    {
        if (popupRoot is not { IsAlive: true })
        {
            Log.Error("[PopupManager] 팝업 루트가 없어 팝업을 열 수 없습니다. type: " + type.Name);
            return;
        }
        if (Find(type) is { } open)
        {
            BringToFront(open);
            callback?.Invoke(open);
            return;
        }
        var waiting = loadingRequest?.Type == type ? loadingRequest : pendingQueue.Find(r => r.Type == type);
        if (waiting != null)
        {
            waiting.Callback = callback;
            waiting.IsCanceled = false;
            return;
        }
        pendingQueue.Add(new OpenRequest(type, callback, generation));
        RunQueue();
    }

    private void RunQueue()
    {
        while (loadingRequest == null && pendingQueue.Count > 0)
        {
            var request = pendingQueue[0];
            pendingQueue.RemoveAt(0);
            if (templates.TryGetValue(request.Type, out var template)) TryCreate(request, template);
            else LoadTemplate(request);
        }
    }

    private void LoadTemplate(OpenRequest request)
    {
        loadingRequest = request;
        var address = PopupBase.GetAddress(request.Type);
        AssetLoader.Load<Template>(address, loaded =>
        {
            if (loaded.Result == null) Log.Error("[PopupManager] 팝업 템플릿 로드에 실패했습니다. address: " + address);
            else if (!templates.TryAdd(request.Type, loaded.Result)) loaded.Release();
            if (loadingRequest == request) loadingRequest = null;
            if (request.Generation == generation && !request.IsCanceled && templates.TryGetValue(request.Type, out var template))
                TryCreate(request, template);
            RunQueue();
        });
    }

    /// <summary>A popup that breaks must not keep those that wait behind it from opening.</summary>
    private void TryCreate(OpenRequest request, Template template)
    {
        try
        {
            Create(request, template);
        }
        catch (Exception e)
        {
            Log.Exception(e, request.Type.Name);
        }
    }

    private void Create(OpenRequest request, Template template)
    {
        if (popupRoot is not { IsAlive: true })
        {
            Log.Error("[PopupManager] 팝업 루트가 없어 팝업을 생성할 수 없습니다. type: " + request.Type.Name);
            return;
        }
        var made = template.Spawn(popupRoot);
        if (made.Get<PopupBase>() is not { } popup)
        {
            Log.Error("[PopupManager] 팝업 템플릿에 PopupBase가 없습니다. type: " + request.Type.Name);
            made.Destroy();
            return;
        }
        popup.SortingOrder = NextOrder;
        openPopups.Add(popup);
        RefreshHud();
        popup.InvokeOpen();
        request.Callback?.Invoke(popup);
    }

    private void BringToFront(PopupBase popup)
    {
        if (openPopups[^1] == popup) return;
        openPopups.Remove(popup);
        popup.SortingOrder = NextOrder;
        openPopups.Add(popup);
    }
}
