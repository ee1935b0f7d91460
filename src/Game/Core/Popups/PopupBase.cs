using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Core.Popups;

/// <summary>What the popup manager needs of a popup: its place among the canvases, its switches and its hooks.</summary>
public abstract class PopupBase : UiElement
{
    public const string AddressPrefix = "Popup/";
    public const int BaseSortingOrder = 10;

    private Canvas? canvas;

    /// <summary>The back key doesn't close this popup.</summary>
    public bool blockBackKey;

    /// <summary>The heads-up display is hidden while this popup is open.</summary>
    public bool hidesHud;

    public Canvas Canvas
    {
        get
        {
            if (canvas != null) return canvas;
            canvas = Object.GetOrAdd<Canvas>();
            canvas.HasOwnOrder = true;
            return canvas;
        }
    }

    public int SortingOrder
    {
        get => Canvas.Order;
        set => Canvas.Order = value;
    }

    public bool BlockBackKey
    {
        get => blockBackKey;
        set => blockBackKey = value;
    }

    public bool HidesHud => hidesHud;

    /// <summary>What lies on it, the uppermost last.</summary>
    internal List<ClosedFirst> Covers { get; } = [];

    public static string GetAddress(Type popupType) => AddressPrefix + popupType.Name;

    [Closes]
    public void CloseSelf() => PopupManager.Instance.ClosePopup(this);

    /// <summary>The popup stands, has its order and is in the list.</summary>
    public virtual void OnOpen() { }

    /// <summary>Something else may have changed what it shows: a popup that lay on it, or a purchase that took its time.</summary>
    public virtual void OnStale() { }

    /// <summary>The popup left the list but is still alive.</summary>
    public virtual void OnClose() { }

    internal void InvokeOpen() => Guard(OnOpen);

    internal void InvokeStale() => Guard(OnStale);

    internal void InvokeClose() => Guard(OnClose);

    // A screen that fails to draw itself must still be in the list, and one that fails to close must still go.
    private void Guard(Action hook)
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
