using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Core.Popups;

/// <summary>The base class of all popups. <see cref="PopupManager"/> opens and closes them.</summary>
public abstract class PopupBase : UiElement
{
    public const string AddressPrefix = "Popup/";
    public const int BaseSortingOrder = 10;

    private Canvas? canvas;

    public bool blockBackKey;

    public bool hidesHud;

    public Canvas Canvas
    {
        get
        {
            if (canvas != null) return canvas;
            canvas = Object.GetOrAdd<Canvas>();
            canvas.HasOwnDrawingOrder = true;
            return canvas;
        }
    }

    public int SortingOrder
    {
        get => Canvas.DrawOrder;
        set => Canvas.DrawOrder = value;
    }

    public bool BlockBackKey
    {
        get => blockBackKey;
        set => blockBackKey = value;
    }

    public bool HidesHud => hidesHud;

    /// <summary>Things that lie on this popup and that the back key closes first. The newest one is the last.</summary>
    internal List<BackKeyTarget> BackKeyTargets { get; } = [];

    public static string GetAddress(Type popupType) => AddressPrefix + popupType.Name;

    [Closes]
    public void CloseSelf() => PopupManager.Instance.ClosePopup(this);

    /// <summary>Called when the popup is complete, has its drawing order and is in the list of open popups.</summary>
    public virtual void OnOpen() { }

    /// <summary>Called when the popup may show outdated values, for example after a popup above it was closed or a purchase was completed.</summary>
    public virtual void OnContentOutdated() { }

    /// <summary>Called when the popup is no longer in the list of open popups, right before it is destroyed.</summary>
    public virtual void OnClose() { }

    internal void InvokeOpen() => CallHook(OnOpen);

    internal void InvokeContentOutdated() => CallHook(OnContentOutdated);

    internal void InvokeClose() => CallHook(OnClose);

    // Log exceptions here, so that a popup that fails to open stays in the list and one that fails to close is still destroyed.
    private void CallHook(Action hook)
    {
        try
        {
            hook();
        }
        catch (Exception e)
        {
            Log.Exception(e, GetType().Name);
        }
    }
}
